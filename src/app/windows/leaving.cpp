// Handles the back key when no window is left to close.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/scene/scene.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/bag/ui_char_management.h"
#include "gear/skills/ui_skill_management.h"
#include "stage/results/result_window.h"
#include "stage/run/in_game_manager.h"
#include "stage/top_menu/ui_top_menu.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/ui_popup_exit.h"

namespace {

// Logs an error in the code: a window is open, but isn't on the back stack.
bool ComplainOfUnstacked(std::string_view window) {
  const auto line = fmt::format("ERROR!!!!!!!!!!!!! {} BACK!!!!!!!!!!!!!!!!!!!!!!!", window);
  LogMgr::Log(LogEnum::UILogs, line);
  LogMgr::LogWarning(LogEnum::UILogs, line);
  return true;
}

bool CloseUnstackedWindow() {
  if (const auto inventory = UI_CharManagement::instance; inventory && inventory->IsInventory) {
    inventory->BackButton();
    return ComplainOfUnstacked("INVEN");
  }
  if (const auto skills = UI_SkillManagement::instance; skills && skills->IsSkillManagement) {
    skills->CloseSkillManagement();
    return ComplainOfUnstacked("SKILL");
  }
  if (SupportManager::instance && SupportManager::instance->IsMainCategoryOpen)
    return ComplainOfUnstacked("MAIN CATEGORY");
  if (const auto achievements = UI_QuestListAll::instance; achievements && achievements->IsAchievement) {
    achievements->CloseEvent();
    return ComplainOfUnstacked("UI_QuestListAll");
  }
  return false;
}

void ExitSharedScene(bool isGuildLobby) {
  if (CloseUnstackedWindow()) return;
  if (isGuildLobby || GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE) {
    if (SupportManager::instance) SupportManager::instance->ExceptionCloseUI();
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickSpecialMapLeave();
    return;
  }
  LogMgr::Log(LogEnum::Default, "EXIT BASE Scene");
  UI_PopupExit::Open(EXIT_POPUP_TYPE::EXIT);
}

void Exit() {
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
    UI_PopupExit::Open(EXIT_POPUP_TYPE::EXIT);
  } else if (scene == SceneName::TUTORIAL) {
    LogMgr::Log(LogEnum::Default, "EXIT Tutorial Scene");
    UI_PopupExit::Open(EXIT_POPUP_TYPE::EXIT);
  } else if (scene == SceneName::GUILD_WAR) {
    if (UI_TopMenu::instance) UI_TopMenu::instance->ExitScene(); // the window may refuse to leave
  } else if (InGameManager::instance) {
    ResultWindow::GoBack();
  }
}

const DefineHook leaving(LeaveByBackKey, Exit);

} // namespace
