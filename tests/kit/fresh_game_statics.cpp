// Resets static variables of entry, world, stage and features before each game, as fresh_statics.cpp does for
// the others.
#include "features/shop/store_data.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "hud/small_buttons.h"
#include "kit/headless_game.h"
#include "player/account/mission_progress.h"
#include "player/account/played_stage.h"
#include "player/social/guild_data.h"
#include "player/social/guild_raids.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/pve_data.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/main.h"
#include "tables/stage_event_info.h"

namespace {

// Each assignment replaces a whole value with a freshly constructed one or its starting value, so
// nothing that an earlier test left behind remains.
void PutBackGame() {
  Main::SetStageInfo(StageEventInfo());
  PlayedStage::type = E_StageEventType::NONE;
  PVE_Data::player_start_position = {};
  UI_Shortcut_MMO::openSurveys = {};
  UI_Shortcut_MMO::toldOfMail = false;
  UI_BtnCamera::currMainCameraModeType = MainCameraModeType::NOT_SETTED;
  UI_GuildWarData::ClickedMember = {};
  MissionProgress::instance() = {};
  StoreData::Init();
  // A message built from nothing but its id stands in for a server's answer and replaces the raids
  // of the game before.
  GuildRaids::Set(Receive_GuildRaidInfo(WorldMap_SM_Protocol::SM_GUILD_RAID_INFO));
}

// Initialising this constant adds the function to the list before any test runs. It appends, while
// fresh_statics.cpp inserts at the front, so PutBackGame runs after those functions, whichever
// file is initialised first.
[[maybe_unused]] const bool listed = [] {
  HeadlessGame::putBackStatics.push_back(PutBackGame);
  return true;
}();

} // namespace
