// What the game keeps in statics outlives a test. Each game begins with them as a new process has them.
#include "core/events/event_manager.h"
#include "core/helpers/ui_server_time.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/scene/assets.h"
#include "entry/steps/scene_change.h"
#include "features/arena/pve_data.h"
#include "features/guild_war/ui_guild_war_data.h"
#include "features/missions/mission_progress.h"
#include "features/raid/guild_raids.h"
#include "features/shop/store_data.h"
#include "features/shortcuts/small_buttons.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/headless_game.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/wallet_board.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/stats/team_statuses.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/main.h"
#include "tables/stage_event_info.h"

namespace {

void PutBackSettings() {
  GameSetting::GetInstance() = {};
  GameSetting::GetInstance().Read(ReadTextFile(ASSETS "/NotBundle/GameSettingData.json").value());
  GameOption::appliedLanguage = e_Game_language::KOREA;
  WorldMap_PacketManager::maxKeepAliveTime = 30;
}

void PutBackEvents() {
  EventManager& bus = EventManager::instance();
  bus.ReleaseEventObject();
  bus.ReleaseEventState();
  bus.Update(); // nobody hears what is still posted
}

void PutBackPlay() {
  UI_ServerTime::SetServerTime(0, 0);
  CommonMethod::sceneName.clear();
  Main::SetStageInfo(StageEventInfo());
  PlayedStage::type = E_StageEventType::NONE;
  PVE_Data::player_start_position = {};
  TeamStatuses::instance() = {};
  UI_Shortcut_MMO::openSurveys = {};
  UI_Shortcut_MMO::toldOfMail = false;
  UI_BtnCamera::currMainCameraModeType = MainCameraModeType::NOT_SETTED;
  UI_GuildWarData::ClickedMember = {};
  MissionProgress::instance() = {};
  StoreData::Init();
  ThisAccount().Forget();
  ThisHero().Forget();
  GuildRaids::Set(Receive_GuildRaidInfo(WorldMap_SM_Protocol::SM_GUILD_RAID_INFO));
  KestrixBlackboard::walletAddress.clear();
  KestrixBlackboard::Ask(0, "");
}

[[maybe_unused]] const auto hook = HeadlessGame::putBackStatics = [] {
  PutBackSettings();
  PutBackEvents();
  PutBackPlay();
};

} // namespace
