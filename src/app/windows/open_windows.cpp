// Checks which windows are open, and closes many at once.
#include "ui/hub/open_windows.h"

#include "features/chat/ui_chatting.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "features/guild/ui_guild_manager.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/quest/windows/ui_quest_category.h"
#include "features/quest/windows/ui_quest_grade_pop_up.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/rankings/ui_rank_board.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/hero/character_view_manager.h"
#include "ui/hub/page.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/ui_common.h"
#include "ui/rewards/ui_reward_tooltip.h"
#include "world/maps/way_point_window.h"
#include "world/windows/ui_world_map.h"

namespace {

// Returns the window's flag that says whether it is open, or false if the window doesn't exist.
template <class Window>
bool IsOpen(bool Window::* flag) {
  // The test of instance comes first, because && then skips the read of the flag when there is no
  // window to read it from.
  return Window::instance && Window::instance.Get()->*flag;
}

bool IsChatOpen() {
  return UI_Chatting::instance && UI_Chatting::instance->IsOpenDetailChatting();
}

bool IsCaptchaOpen() {
  return UI_Common::instance && UI_Common::instance->IsOpenedCaptcha();
}

void CloseCharacterView() {
  if (CharacterViewManager::instance) CharacterViewManager::instance->CloseCharacterView();
}

const DefineHook windowOpen(IsWindowOpen, [] {
  // One true test is enough, and || stops there. UI_PopupExit counts as open as soon as it has an
  // instance, whereas the windows passed to IsOpen must also have their flag set. For the
  // tutorial, either of two flags will do.
  return IsAnyPageOpen() || UI_PopupExit::instance || IsOpen(&UI_GuildManager::isOpen) ||
         IsOpen(&UI_WorldQuest_Info::IsQuestInfo) || IsOpen(&UI_QuestListAll::IsAchievement) ||
         IsOpen(&UI_QuestGrade_PopUp::IsQuestGrade) || IsOpen(&UI_MainCategory::IsUIMainCategory) ||
         IsOpen(&UI_QuestCategory::IsQuestCategory_PopUp) || IsOpen(&UI_Rank_Board::IsRankBoard) ||
         IsChatOpen() || IsOpen(&TutorialManager::TouchTutorialState) ||
         IsOpen(&TutorialManager::TalkState) || IsCaptchaOpen();
});

} // namespace

void SupportUIClose() {
  CloseUIAll();
  if (WayPointWindow::instance) WayPointWindow::instance->CloseWayPoint();
  // OpenGachaInventory also calls OnClickInventory, to show a new window, so the call works as a
  // switch. Without the isInventoryOpen test, a closed inventory would open here.
  if (const auto boxes = UI_WorldMap_Inventory::instance; boxes && boxes->isInventoryOpen())
    boxes->OnClickInventory();
  CloseCharacterView();
}

void AllClose() {
  CloseUIAll();
  CloseCharacterView();
  if (UI_Reward_Tooltip::instance) UI_Reward_Tooltip::instance->Visible(false);
  // IsRunning stands in for the null test of the lines above: instance is used on the strength of
  // its answer.
  if (TutorialManager::IsRunning()) TutorialManager::instance->TutorialCriticalExit();
}
