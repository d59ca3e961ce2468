// Which windows are open, and closing them in bulk.
#include "ui/hub/open_windows.h"
#include "combat/cameras/hero_camera.h"
#include "combat/heroes/character_view_manager.h"
#include "core/common_method.h"
#include "engine/scene/assets.h"
#include "features/chat/ui_chatting.h"
#include "features/gacha/ui_world_map_inventory.h"
#include "features/guild/ui_guild_manager.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/quest/ui_quest_category.h"
#include "features/quest/ui_quest_grade_pop_up.h"
#include "features/quest/ui_world_quest_info.h"
#include "features/rankings/ui_rank_board.h"
#include "features/tutorial/tutorial_manager.h"
#include "tables/local_text.h"
#include "ui/hub/opening.h"
#include "ui/hub/page.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/ui_common.h"
#include "ui/popups/ui_common_move_popup.h"
#include "ui/rewards/ui_reward_tooltip.h"
#include "world/maps/way_point_window.h"
#include "world/windows/ui_world_map.h"

namespace {

// A window that doesn't exist is closed.
template <class Window>
bool IsOpen(bool Window::* flag) {
  // The instance is tested first, because the flag is read through its pointer.
  return Window::instance && Window::instance.Get()->*flag;
}

bool IsChatOpen() {
  return UI_Chatting::instance && UI_Chatting::instance->IsOpenDetailChatting();
}

void CloseCharacterView() {
  if (CharacterViewManager::instance) CharacterViewManager::instance->CloseCharacterView();
}

} // namespace

Ref<SceneObject> SupportManager::CreateWindow(std::string_view path) {
  const Ref<SceneObject> window = LoadTemplate(path);
  // The copy hangs under the hub's own object, where OpenWarpMovePopup looks for an earlier one.
  return window ? window->CopyUnder(Object()) : nullptr;
}

void SupportManager::OpenWarpMovePopup(const std::string& value, int baseMapObjID, int elapsedTimeToClose) {
  // A popup that is already there stays as it is, and the values of the second call are dropped.
  // The name is the last part of the template's path plus "(Clone)", so both have to change
  // together.
  if (Object().Find("UI_CommonMovePopup(Clone)")) return;
  const Ref<SceneObject> popup = CreateWindow("Prefabs/OutGame/OutGame_Common/UI_CommonMovePopup");
  if (popup) popup->Get<UI_CommonMovePopup>()->Init(value, baseMapObjID, elapsedTimeToClose);
}

// Unlike AllClose, keeps a running tutorial alive, and calls CloseUIAll only if a registered page
// is open.
void SupportManager::SupportUIClose() {
  if (IsAnyPageOpen()) CloseUIAll();
  if (WayPointWindow::instance) WayPointWindow::instance->CloseWayPoint();
  if (const auto boxes = UI_WorldMap_Inventory::instance; boxes && boxes->isInventoryOpen())
    boxes->OnClickInventory();
  CloseCharacterView();
}

void SupportManager::AllClose() {
  CloseUIAll();
  CloseCharacterView();
  if (UI_Reward_Tooltip::instance) UI_Reward_Tooltip::instance->Visible(false);
  if (TutorialManager::IsRunning()) TutorialManager::instance->TutorialCriticalExit();
}

// Joins the registered pages with windows that keep a flag of their own, the chat, two states of
// the tutorial and the captcha. A window that is neither a page nor listed here goes unnoticed by
// IsWindowOpen. IsExit counts as well, until ResetIsSupport clears it.
bool SupportManager::IsSupport() const {
  return IsAnyPageOpen() || IsExit || IsOpen(&UI_GuildManager::isOpen) ||
         IsOpen(&UI_WorldQuest_Info::IsQuestInfo) || IsOpen(&UI_QuestListAll::IsAchievement) ||
         IsOpen(&UI_QuestGrade_PopUp::IsQuestGrade) || IsOpen(&UI_MainCategory::IsUIMainCategory) ||
         IsOpen(&UI_QuestCategory::IsQuestCategory_PopUp) || IsOpen(&UI_Rank_Board::IsRankBoard) ||
         IsChatOpen() || IsOpen(&TutorialManager::TouchTutorialState) ||
         IsOpen(&TutorialManager::TalkState) || IsCaptcha();
}

// This function and the free ones below also work without a hub: then nothing is created or
// closed, and nothing counts as open.
Ref<SceneObject> CreateWindow(std::string_view path) {
  return SupportManager::instance ? SupportManager::instance->CreateWindow(path) : nullptr;
}

void AllClose() {
  if (SupportManager::instance) SupportManager::instance->AllClose();
}

bool IsWindowOpen() {
  return SupportManager::instance && SupportManager::instance->IsSupport();
}

bool IsAnythingOpen() {
  return IsWindowOpen() || (SupportManager::instance && SupportManager::instance->IsPopup());
}

bool IsPageOpen() {
  using enum UI_POPUP_STATE;
  const auto comesUnasked = [](const auto& popup) {
    const UI_POPUP_STATE state = popup->_uiPopupState;
    return state == POPUP_STORE || state == WAY_POINT || state == NONE;
  };
  const auto hub = SupportManager::instance;
  // Entries in UI_STACK count whatever they are, while popups count only if their state isn't one
  // of the three above. A popup stack of POPUP_STORE and WAY_POINT gives false; one more popup in
  // another state gives true. An empty popup stack gives false, since all_of holds for no
  // elements.
  return hub && (hub->IsMainCategoryOpen || !hub->UI_STACK.empty() ||
                 !std::ranges::all_of(hub->UI_POPUP_STACK, comesUnasked));
}

bool SupportManager::IsCaptcha() const {
  return UI_Common::instance && UI_Common::instance->IsOpenedCaptcha();
}

// Also lets OpenExitPopup work again, which refuses while IsReconnectFail is set.
void SupportManager::ResetIsSupport() {
  IsExit = IsReconnectFail = false;
}

void SupportManager::CameraMove(bool value) {
  // Without a current hero camera the call is lost; the value isn't kept for a later one.
  if (const Ref<HeroCamera> camera = HeroCamera::Current()) camera->SetChatMovePos(value);
}
