/*
 * Keeps a value from 0 to 1 and shows it as the filled part of a sprite; a slider also sets it
 * from touches. Every change of the value passes through SetQuietly, which clamps it and calls the
 * virtual Show, so a slider's thumb moves along with the bar. SetValue adds the change handlers on
 * top.
 */
#include "engine/widgets/progress_bar.h"

#include "engine/host/input.h"
#include "engine/widgets/touch_area.h"

COMPONENT(ProgressBar);
COMPONENT(Slider);

void ProgressBar::Describe(Kind<ProgressBar>& kind) {
  kind.Extends<Control>();
  kind.Name("progress");
  kind.Member("value", &ProgressBar::value);
  kind.Member("bar", &ProgressBar::bar);
  kind.Member("change", &ProgressBar::change);
}

void ProgressBar::AddParts() {
  if (!Object().Get<Widget>()) Object().Add<Sprite>().SetName("common/bar_back");
  if (bar) return;
  bar = AddSpriteBelow(Object(), "Bar", "common/bar");
  bar->SetMargin({0, 0});
}

void ProgressBar::SetValue(float newValue) {
  const float before = value;
  SetQuietly(newValue);
  // Compares after clamping, so setting 1.5 on a full bar runs no handlers.
  if (value == before) return;
  const AsCurrentControl current(Object());
  change.Run(value);
}

void ProgressBar::SetQuietly(float newValue) {
  newValue = glm::clamp(newValue, 0.0f, 1.0f);
  // The new value is stored before Show runs, because Show reads it.
  if (std::exchange(value, newValue) != newValue) Show();
}

void ProgressBar::Show() {
  if (bar) bar->SetFill(value);
}

void Slider::Describe(Kind<Slider>& kind) {
  kind.Extends<ProgressBar>();
  kind.Name("slider");
  kind.Member("steps", &Slider::steps);
  kind.Member("vertical", &Slider::vertical);
  kind.Member("thumb", &Slider::thumb);
  kind.Member("dragFinished", &Slider::dragFinished);
}

void Slider::AddParts() {
  ProgressBar::AddParts();
  Object().GetOrAdd<TouchArea>();
  if (!thumb) thumb = AddSpriteBelow(Object(), "Thumb", "common/thumb").Object();
}

void Slider::Show() {
  ProgressBar::Show();
  if (bar && vertical) bar->style.fillWay = FillWay::Up;
  const Ref<Widget> widget = Object().Get<Widget>();
  if (!thumb || !widget) return;
  const Rect rect = widget->LocalRect();
  Vec3 place(rect.Center(), 0);
  if (vertical) {
    // With y = -100, a height of 200 and a value of 0.25, the thumb is at -50.
    place.y = rect.y + Value() * rect.height;
  } else {
    place.x = rect.x + Value() * rect.width;
  }
  thumb->SetLocalPosition(place);

  // At an end of the bar, the thumb's outer half can be touched, too.
  const Ref<TouchArea> area = Object().Get<TouchArea>();
  const Ref<Widget> knob = thumb->Get<Widget>();
  if (!area || !knob) return;
  const Rect touched = area->LocalRect();
  // Computed from the widget's rectangle rather than the area's present one, so repeated calls
  // don't make it grow. A bar 200 long with a thumb of 20 gets 220.
  const Vec2 whole = Vec2(rect.width, rect.height) + knob->Size();
  area->SetRect(touched.Center(), vertical ? Vec2(touched.width, whole.y) : Vec2(whole.x, touched.height));
}

bool Slider::OnDrag(const Touch& touch) {
  Follow(touch);
  return true;
}

void Slider::OnRelease(const Touch&) {
  if (Enabled()) dragFinished.Run();
}

void Slider::Follow(const Touch& touch) {
  const Ref<TouchArea> area = Object().Get<TouchArea>();
  const Ref<Widget> widget = Object().Get<Widget>();
  if (!Enabled() || !area || !widget) return;
  const Rect rect = widget->LocalRect();
  // Dividing by at least 1 keeps a widget without a size from causing a division by zero.
  const Vec2 part =
      (area->PointAt(touch.position) - Vec2(rect.x, rect.y)) / glm::max(Vec2(rect.width, rect.height), 1.0f);
  const float chosen = glm::clamp(vertical ? part.y : part.x, 0.0f, 1.0f);
  // With 5 steps, the values are 0, 0.25, 0.5, 0.75 and 1: a touch at 0.6 gives round(2.4) / 4 =
  // 0.5. One step would divide by zero, so it counts as no steps.
  SetValue(steps > 1 ? std::round(chosen * (steps - 1)) / (steps - 1) : chosen);
}
