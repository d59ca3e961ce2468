/*
 * Fills one reward slot and toggles the bubble with the reward's name. Show and Clear set
 * isUseSlot, which decides whether touches count, and both leave the bubble closed. All slots
 * share the static `open`, the slot touched last, so a touch on one can close the bubble of
 * another.
 */
#include "ui/rewards/named_reward_slot.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(NamedRewardSlot);

namespace {

constexpr float bubbleMargin = 30;

} // namespace

void NamedRewardSlot::Describe(Kind<NamedRewardSlot>& kind) {
  kind.Widget("spt_Grade_Line", &NamedRewardSlot::bg);
  kind.Widget("spt_Item_Box", &NamedRewardSlot::icon);
  kind.Widget("frame_touch_name", &NamedRewardSlot::infoObject);
  kind.Widget("frame_touch_name/lb_name", &NamedRewardSlot::itemNameLabel);
  kind.Widget("lb_amount", &NamedRewardSlot::itemAmountLabel);
  kind.Operation("OnClick_TouchInfo", &NamedRewardSlot::OnClick_TouchInfo);
}

void NamedRewardSlot::Show(std::string_view iconPath, std::string_view background, std::string_view name,
                           int amount) {
  isUseSlot = true;
  SetShown(icon, true);
  CommonMethod::SetSprite(icon, iconPath);
  CommonMethod::SetSprite(bg, background);
  itemNameLabel->SetText(name);
  // Measured after the text is set: a name 120 wide gives a bubble of 150.
  infoObject->Get<Sprite>()->SetWidth(itemNameLabel->NaturalSize().x + bubbleMargin);
  SetShown(itemAmountLabel, amount > 0);
  itemAmountLabel->SetText(CommonMethod::GetCommaText(amount));
  EnableTouchInfo(false);
}

void NamedRewardSlot::Clear() {
  isUseSlot = false;
  SetShown(icon, false);
  SetShown(itemAmountLabel, false);
  CommonMethod::SetSprite(bg, " ");
  EnableTouchInfo(false);
}

void NamedRewardSlot::EnableTouchInfo(bool isEnable) {
  infoObject->SetActive(isEnable);
}

void NamedRewardSlot::OnClick_TouchInfo() {
  if (!isUseSlot) return;
  // Has to be read before the line below closes the last bubble, which may be this slot's own;
  // otherwise a second touch would open it again.
  const bool opens = !infoObject->Active();
  if (open) open->EnableTouchInfo(false);
  open = *this;
  EnableTouchInfo(opens);
}
