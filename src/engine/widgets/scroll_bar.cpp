/*
 * Shows a list's position by moving and resizing a sprite, where its base class fills one; a
 * change of either the value or the seen part calls Show.
 */
#include "engine/widgets/scroll_bar.h"

COMPONENT(ScrollBar);

void ScrollBar::Describe(Kind<ScrollBar>& kind) {
  kind.Extends<ProgressBar>();
  kind.Name("scrollBar");
  kind.Member("seen", &ScrollBar::seen);
  kind.Member("vertical", &ScrollBar::vertical);
}

// Doesn't call the base method, which would add a background sprite.
void ScrollBar::AddParts() {
  if (!Object().Get<Widget>()) Object().Add<Widget>();
  if (!bar) bar = AddSpriteBelow(Object(), "Bar", "common/bar");
}

void ScrollBar::SetSeen(float part) {
  part = glm::clamp(part, 0.0f, 1.0f);
  if (std::exchange(seen, part) != part) Show();
}

void ScrollBar::Show() {
  const Ref<Widget> widget = Object().Get<Widget>();
  if (!widget || !bar) return;
  constexpr float shortest = 12;
  const Rect rect = widget->LocalRect();
  const float way = vertical ? rect.height : rect.width;
  // A track of 200 with a quarter seen gives a length of 50; at value 0.5, `start` is 0.5 * 150 +
  // 25 = 100, the middle. The outer limit keeps the bar inside a track shorter than 12.
  const float length = std::min(std::max(seen * way, shortest), way);
  const float start = Value() * (way - length) + length / 2;
  bar->SetSize(vertical ? Vec2(rect.width, length) : Vec2(length, rect.height));
  bar->Object().SetLocalPosition(vertical ? Vec3(rect.Center().x, rect.Top() - start, 0)
                                          : Vec3(rect.x + start, rect.Center().y, 0));
  bar->SetEnabled(seen < 1);
}
