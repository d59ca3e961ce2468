/*
 * Fills a shared card and moves it next to the touched reward. OnCreate has to run first, since it
 * publishes the instance and finds the card on the same object, then hides it.
 */
#include "ui/rewards/ui_reward_tooltip.h"

#include "engine/widgets/widget.h"
#include "ui/rewards/reward_widgets.h"

COMPONENT(UI_Reward_Tooltip);

void UI_Reward_Tooltip::Describe(Kind<UI_Reward_Tooltip>&) {}

void UI_Reward_Tooltip::OnCreate() {
  instance = *this;
  slotTooltip = Object().Get<UI_SelectReward>();
  Visible(false);
}

void UI_Reward_Tooltip::Set_ItemTooltip(Ref<SceneObject> anchor, std::string_view icon,
                                        std::string_view background, std::string_view name,
                                        std::string_view explanation, float heightOffset) {
  if (!slotTooltip || !anchor) return;
  slotTooltip->SetItemInfo(icon, name, explanation, background);
  Place(*anchor, heightOffset);
}

void UI_Reward_Tooltip::Place(const SceneObject& anchor, float heightOffset) {
  // Going through the world position converts the anchor's place into the tooltip's own local
  // space, whatever their parents are.
  Object().SetPosition(anchor.Position());
  const Rect bounds = WidgetBounds(Object());
  const Vec2 room = InterfaceSize() / 2.0f;
  Vec3 place = Object().LocalPosition();
  // With an interface 1280 wide and bounds from -100 to 100, x stays between -540 and 540.
  place.x = glm::clamp(place.x, -room.x - bounds.x, room.x - bounds.Right());
  place.y = glm::clamp(place.y + heightOffset, -room.y - bounds.y, room.y - bounds.Top());
  Object().SetLocalPosition(place);
}
