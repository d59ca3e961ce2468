// Static variables of the game survive a test. This file resets them before each game, as in a new process.
#include "core/events/event_manager.h"
#include "core/helpers/scene_name.h"
#include "core/helpers/ui_server_time.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/scene/assets.h"
#include "kit/headless_game.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/wallet_board.h"
#include "player/records_of.h"
#include "player/stats/team_statuses.h"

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
  bus.Update(); // drops the remaining events, which nobody receives any more
}

void PutBackPlay() {
  UI_ServerTime::SetServerTime(0, 0);
  CommonMethod::sceneName.clear();
  PlayedStage::type = E_StageEventType::NONE;
  TeamStatuses::instance() = {};
  ThisAccount().Forget();
  ThisHero().Forget();
  KestrixBlackboard::walletAddress.clear();
  KestrixBlackboard::Ask(0, "");
}

[[maybe_unused]] const bool listed = [] {
  // Insert these at the front, because the functions that reset the game's own data need them.
  HeadlessGame::putBackStatics.insert(HeadlessGame::putBackStatics.begin(),
                                      {PutBackSettings, PutBackEvents, PutBackPlay});
  return true;
}();

} // namespace
