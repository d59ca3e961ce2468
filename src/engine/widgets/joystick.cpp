/*
 * Turns a touch into a direction of length 0 to 1 and moves the stick along. OnPress starts
 * holding, OnDrag updates the direction through Follow, and releasing or disabling resets both.
 */
#include "engine/widgets/joystick.h"

#include "engine/host/input.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"

COMPONENT(Joystick);

void Joystick::Describe(Kind<Joystick>& kind) {
  kind.Extends<Control>();
  kind.Name("joystick");
  kind.Member("stick", &Joystick::stick);
  kind.Member("radius", &Joystick::radius);
}

void Joystick::AddParts() {
  if (!Object().Get<Widget>()) Object().Add<Sprite>().SetName("common/joystick");
  Object().GetOrAdd<TouchArea>();
  if (!stick) stick = AddSpriteBelow(Object(), "Stick", "common/stick").Object();
}

void Joystick::Reset() {
  held = false;
  direction = Vec2(0);
  if (stick) stick->SetLocalPosition(Vec3(0));
}

void Joystick::OnPress(const Touch& touch) {
  if (!Enabled()) return;
  held = true;
  Follow(touch);
}

bool Joystick::OnDrag(const Touch& touch) {
  if (held) Follow(touch);
  // Claims the drag even after a Reset, so that it doesn't end as a click.
  return true;
}

void Joystick::Follow(const Touch& touch) {
  const Ref<TouchArea> area = Object().Get<TouchArea>();
  if (!area) return;
  // The minimum of 1 prevents a division by zero. With radius 60, the point (90, 0) gives 1.5,
  // which is shortened to 1.
  direction = area->PointAt(touch.position) / std::max(radius, 1.0f);
  if (const float length = glm::length(direction); length > 1) direction /= length;
  if (stick) stick->SetLocalPosition(Vec3(direction * radius, 0));
}
