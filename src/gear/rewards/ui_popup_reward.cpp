/*
 * Shows a received item in a popup that events open and close. Opening fills the slot, restarts
 * the growth of the frame and registers CloseEvent as the way to close the popup.
 */
#include "gear/rewards/ui_popup_reward.h"

#include "gear/items/ui_item_object_slot.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "ui/widgets/ui_direct_tween_scale.h"

COMPONENT(UI_PopupReward);

void UI_PopupReward::Describe(Kind<UI_PopupReward>& kind) {
  kind.Widget("Frame", &UI_PopupReward::growth);
  kind.Widget("Frame/Item_Parent", &UI_PopupReward::itemParent);
  kind.Operation("CreateEventClickedClosebutton", &UI_PopupReward::CreateEventClickedClosebutton);
}

void UI_PopupReward::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_Reward, &UI_PopupReward::Open);
  Listen(CommonEvent::ClosePopup_Reward, &CommonPopup::Close);
}

void UI_PopupReward::Open(const EventParam& payload) {
  // A payload that doesn't hold an item is ignored before anything is shown.
  if (payload.param.FitFor<SharedItem>() == Value::Fit::None) return;
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Big);
  ShowUnderCover();
  // The tween is reset before it is enabled, so the frame grows anew each time.
  growth->InitTween();
  growth->SetEnabled(true);
  slot->ShowViewOnly(payload.param.As<SharedItem>(), ItemSlotSize::Big);
  Stack(UI_POPUP_STATE::ITEM_REWARD_POPUP, {this, &UI_PopupReward::CloseEvent});
}

void UI_PopupReward::CreateEventClickedClosebutton() {
  CommonMethod::CreateEventClosePopupReward();
}

void UI_PopupReward::CloseEvent() {
  Close();
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
}
