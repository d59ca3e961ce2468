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
  kind.Widget("frame_touch_name", &NamedRewardSlot::obj_info);
  kind.Widget("frame_touch_name/lb_name", &NamedRewardSlot::lb_item_name);
  kind.Widget("lb_amount", &NamedRewardSlot::lb_item_amount);
  kind.Operation("OnClick_TouchInfo", &NamedRewardSlot::OnClick_TouchInfo);
}

void NamedRewardSlot::Show(std::string_view iconPath, std::string_view background, std::string_view name,
                           int amount) {
  isUseSlot = true;
  SetShown(icon, true);
  CommonMethod::SetSprite(icon, iconPath);
  CommonMethod::SetSprite(bg, background);
  lb_item_name->SetText(name);
  obj_info->Get<Sprite>()->SetWidth(lb_item_name->NaturalSize().x + bubbleMargin);
  SetShown(lb_item_amount, amount > 0);
  lb_item_amount->SetText(CommonMethod::GetCommaText(amount));
  EnableTouchInfo(false);
}

void NamedRewardSlot::Clear() {
  isUseSlot = false;
  SetShown(icon, false);
  SetShown(lb_item_amount, false);
  CommonMethod::SetSprite(bg, " ");
  EnableTouchInfo(false);
}

void NamedRewardSlot::EnableTouchInfo(bool _isEnable) {
  obj_info->SetActive(_isEnable);
}

void NamedRewardSlot::OnClick_TouchInfo() {
  if (!isUseSlot) return;
  const bool opens = !obj_info->Active();
  if (open) open->EnableTouchInfo(false);
  open = *this;
  EnableTouchInfo(opens);
}
