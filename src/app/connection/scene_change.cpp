#include "ui/hub/scene_change.h"

#include "app/connection/settings_file.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/resources/resource_manager.h"
#include "core/settings/present_region.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "entry/resources/ui_loading.h"
#include "entry/steps/create_dont_destroy.h"
#include "entry/steps/entry_manager.h"
#include "features/chat/ui_chatting.h"
#include "features/quest/quest_guide_manager.h"
#include "net/answer_watch.h"
#include "net/ask_once.h"
#include "net/connection_hooks.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/known_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/ui_common.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"

namespace {

using namespace CommonMethod;

// Returns true if the scene can contain other players.
bool IsShared(E_SceneType type) {
  return IsTown(type) || IsField(type) || type == E_SceneType::PRIVATELOBBY || type == E_SceneType::GUILD;
}

void KeepWindowsFor(E_SceneType type) {
  if (!IsShared(type)) return CreateDontDestroy::Destroy_MMOUI();
  if (!CreateDontDestroy::joystick_mmo) CreateDontDestroy::Load_MMOUI();
  if (!UI_WorldMap::instance) return;
  UI_WorldMap::instance->VisibleOff();
  UI_WorldMap::instance->ClearUI();
}

const DefineHook signIn(LoadSignIn, [] {
  UserInfo::instance().SetCurrentQuestID(-1);
  CommonMethod::LoadLevel(SceneName::LOGIN, true);
});

const DefineHook loadLevel(CommonMethod::LoadLevel, [](std::string_view scene, bool showLoadingPage) {
  const std::string next(scene);
  LogMgr::Log(LogEnum::Default, "LoadLevel : {}, isShowLoadPage : {}", next, showLoadingPage);
  LogInformation("Scene: {}", next);
  static int waysToTitle = 0;
  const int before = next == SceneName::LOGIN ? ++waysToTitle : waysToTitle;
  AllClose();
  CloseForNextScene();
  // The title signs in again, so close the question whether to reconnect.
  if (next == SceneName::LOGIN && UI_PopupExit::instance) UI_PopupExit::instance->RightButtonClick();
  // A message that was closed here may already have loaded the title, so don't load another scene.
  if (waysToTitle != before) return;
  AlarmMessageManager::instance().AllStopAlarm(next != SceneName::LOGIN &&
                                               next != SceneName::CHARACTER_SELECT);
  CreateEventCloseAnyButtons(ButtonType::All); // or the next scene still shows the buttons of NPCs
  if (next == SceneName::LOGIN) RenewSettings();
  // Set the region of the private lobby here, because no server sends it. The next line needs it to find the
  // scene's type.
  if (next == SceneName::LOBBY) SetPresentRegion(privateLobbyRegion);
  const E_SceneType type = GlobalUtil::GetApplicationLoaded_SceneType(next);
  KeepWindowsFor(type);
  if (UI_Common::instance) UI_Common::instance->AllClosePopUp();
  sceneName = next;
  ResourceManager::instance().AllDeletePool();
  if (showLoadingPage) return UI_Loading::LoadLevel(next, type);
  if (UI_Chatting::instance) UI_Chatting::instance->ShowChat(next);
  UnloadUnusedAssets();
  LoadScene(next);
});

const DefineHook gotoLobby(CommonMethod::GotoLobby, []() {
  if (UI_TopMenu::instance) return UI_TopMenu::instance->OnClickGotoLobby();
  // Only the server can lead the player out of single play. A guild war is different: there the client is
  // still connected to the town.
  if (WorldMap_PacketManager::instance && PlayedStage::type != E_StageEventType::NONE &&
      PlayedStage::type != E_StageEventType::GUILD)
    return LeaveSinglePlay();
  LoadLevel(UserInfo::instance().beforeLobbyName, false);
});

const DefineHook leaveSinglePlay(CommonMethod::LeaveSinglePlay, []() {
  using enum WorldMap_SM_Protocol;
  // The server starts the stage first, and the player would be thrown out of it.
  if (AnswerWatch::Instance().AwaitsStage()) return;
  AskOnce(Request_Dungeon_Leave(WorldMap_CM_Protocol::CM_DUNGEON_LEAVE), NoCallbacks(),
          {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP});
});

const DefineHook goPreScene(CommonMethod::GoPreScene, []() {
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  const std::string previous = connection->preSceneName;
  if (previous == ActiveScene()) return; // the previous scene is loaded already, or is being loaded
  if (previous == SceneName::LOGIN) return EntryManager::GoToLogin();
  connection->SetPreScene();
  connection->PacketProcessLock(true);
  LoadLevel(previous, true);
});

const DefineHook goToLogin(CommonMethod::GoToLogin, []() {
  UserInfo::instance().SetCurrentQuestID(-1);
  LoadLevel(SceneName::LOGIN, true);
  NetworkManager::instance().isReconnecting = false;
});

const DefineHook resetNavController(CommonMethod::ResetNavController, []() {
  if (QuestGuideManager::instance)
    QuestGuideManager::instance->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::SCENE_CHANGE, {.keepsQuest = true});
});

} // namespace
