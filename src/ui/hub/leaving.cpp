// What the back key means when nothing is left to close, and the ways out of the game.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/scene/scene.h"
#include "features/bag/ui_char_management.h"
#include "features/chat/chat_display.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/shop/ui_store_manager.h"
#include "features/skills/ui_skill_management.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "hud/top_menu/ui_top_menu.h"
#include "net/client_network.h"
#include "net/world_map_packet_manager.h"
#include "stage/results/result_window.h"
#include "stage/run/in_game_manager.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/tap_reply.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/popups/common_events.h"

namespace {

// A window that is open without an entry on the stack is somebody's mistake.
bool ComplainOfUnstacked(std::string_view window) {
  const auto line = fmt::format("ERROR!!!!!!!!!!!!! {} BACK!!!!!!!!!!!!!!!!!!!!!!!", window);
  LogMgr::Log(LogEnum::UILogs, line);
  LogMgr::LogWarning(LogEnum::UILogs, line);
  // Always true, so that CloseUnstackedWindow can log and report success in one return statement.
  return true;
}

// The menu serves only while the client plays online.
Ref<UI_Shortcut_MMO> OnlineShortcutMenu() {
  return WorldMap_PacketManager::instance ? UI_Shortcut_MMO::instance : nullptr;
}

} // namespace

// Sorts the scenes in two passes. The loaded scene type decides first: shared scenes may still
// close a window or leave a sub scene, while the listed single stages go straight to the lobby.
// Types that the switch doesn't list are compared by scene name, and at last by whether an
// InGameManager exists. If nothing matches, nothing happens.
void SupportManager::Exit() {
  using enum E_SceneType;
  switch (const E_SceneType type = GlobalUtil::GetApplicationLoaded_SceneType(ActiveScene())) {
    case LOBBY:
    case PRIVATELOBBY:
    case BASE:
    case FIELD:
    case DUNGEON:
    case GUILDLOBBY:
      return ExitSharedScene(type == GUILDLOBBY);
    case ADEVENTURE:
    case PERFORM:
    case MUTU:
    case INFERNO:
    case SEALSTONE:
      LogMgr::Log(LogEnum::Default, "EXIT SINGLE");
      return CommonMethod::GotoLobby();
    default:
      break;
  }
  const std::string& scene = ActiveScene();
  if (scene == SceneName::CHARACTER_SELECT) {
    OpenExitPopup(EXIT_POPUP_TYPE::EXIT);
  } else if (scene == SceneName::TUTORIAL) {
    LogMgr::Log(LogEnum::Default, "EXIT Tutorial Scene");
    OpenExitPopup(EXIT_POPUP_TYPE::EXIT);
  } else if (scene == SceneName::GUILD_WAR) {
    if (UI_TopMenu::instance) UI_TopMenu::instance->ExitScene(); // which the window may refuse
  } else if (InGameManager::instance) {
    ResultWindow::GoBack();
  }
}

// Takes one step per call: closes a window without a stack entry, or leaves the guild lobby or a
// sub scene through the shortcut menu, or else asks about the exit. In a sub scene the exit popup
// is therefore never reached, even if the menu doesn't exist.
void SupportManager::ExitSharedScene(bool isGuildLobby) {
  if (CloseUnstackedWindow()) return;
  if (isGuildLobby || GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE) {
    ExceptionCloseUI();
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickSpecialMapLeave();
    return;
  }
  LogMgr::Log(LogEnum::Default, "EXIT BASE Scene");
  OpenExitPopup(EXIT_POPUP_TYPE::EXIT);
}

// Handles at most one window per call, the first in this order that is open. With inventory and
// shop both open, the inventory gets the call, and the function returns before it looks at the
// shop.
bool SupportManager::CloseUnstackedWindow() {
  if (const auto inventory = UI_CharManagement::instance; inventory && inventory->IsInventory) {
    inventory->BackButton();
    return ComplainOfUnstacked("INVEN");
  }
  if (const auto shop = UI_StoreManager::instance; shop && shop->IsShop) {
    shop->CloseEvent();
    return ComplainOfUnstacked("SHOP");
  }
  if (const auto skills = UI_SkillManagement::instance; skills && skills->IsSkillManagement) {
    skills->CloseSkillManagement();
    return ComplainOfUnstacked("SKILL");
  }
  if (IsMainCategoryOpen) return ComplainOfUnstacked("MAIN CATEGORY");
  if (const auto achievements = UI_QuestListAll::instance; achievements && achievements->IsAchievement) {
    achievements->CloseEvent();
    return ComplainOfUnstacked("UI_QuestListAll");
  }
  return false;
}

void SupportManager::OpenExitPopup(EXIT_POPUP_TYPE type) {
  TapReply::Note();
  // ResetIsSupport clears this flag; until then no exit popup opens.
  if (IsReconnectFail) return;
  // A stage waits below as it is: it may be paused, or offer a revival.
  if (!InGameManager::instance) ExceptionCloseUI();
  // Reuses the popup that exists, so that no second copy is created. The second argument tells
  // Init which case it is.
  if (exitPopupCom) return exitPopupCom->Init(type, true);
  const Ref<SceneObject> popup = CreateWindow("Prefabs/ETC/UI_PopupExit");
  if (popup) exitPopupCom = popup->Get<UI_PopupExit>();
  if (exitPopupCom) exitPopupCom->Init(type, false);
}

void SupportManager::GoToLogin() {
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->Disconnect();
  // Set before the load, so that whatever runs during the change of scene already sees the logout.
  IsLogout = true;
  CommonMethod::LoadLevel(SceneName::LOGIN, true);
  StopChat();
  ClientNetwork::Instance().ResetReconnect();
}

bool SupportManager::OnClick_Exception() const {
  const auto menu = OnlineShortcutMenu();
  return menu && menu->OnClick_Exception();
}

void SupportManager::ExceptionOpenClose_SmithUI(bool visible) const {
  // One valid id is enough: with makeNPCId 0 and bossInfoNPCId 7 the event is posted, with 0 and 0
  // it isn't.
  if (makeNPCId < 1 && bossInfoNPCId < 1) return;
  PostCommonEvent(CommonEvent::OnoffMakeNPCPush, visible);
}
