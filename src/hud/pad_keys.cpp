#include "hud/pad_keys.h"

#include "engine/base/game_time.h"
#include "engine/host/application.h"
#include "engine/host/input.h"
#include "engine/widgets/button.h"
#include "engine/widgets/control.h"
#include "hud/ui_buttons.h"

COMPONENT(PadKeys);

namespace {

using enum E_BUTTONS;

constexpr std::pair<Key, E_BUTTONS> keys[] = {
    {Key::Space, ATTACK}, {Key::LeftShift, DODGE}, {Key::RightShift, DODGE}, {Key{'q'}, CHARGE},
    {Key{'e'}, AUTO},     {Key{'1'}, SKILL1},      {Key{'2'}, SKILL2},       {Key{'3'}, SKILL3},
    {Key{'4'}, SKILL4},   {Key{'5'}, SKILL5}};
constexpr int firstFinger = 100; // higher than the numbers of real fingers, which start at 0
constexpr float secondsToWait = 0.3f; // time for which a button that cools remembers a short press

// Left Shift is reserved for the shortcuts of developers in builds that have them.
bool IsPressed(Key key) {
  return KeyPressed(key) && !KeyboardOwner() && !(hasDeveloperTools && key == Key::LeftShift);
}

// Returns the middle of the button, or null if a finger couldn't reach it there.
std::optional<Vec2> PlaceOf(E_BUTTONS button) {
  const auto object = UI_Buttons::GetBtnObject(button);
  const auto area = object && object->Shown() ? UI_Buttons::GetEventListener(button) : nullptr;
  if (!area) return {};
  const Vec2 middle = area->OnScreen();
  const auto front = TouchArea::At(middle);
  return front && front->Object().IsBelow(*object) ? std::optional(middle) : std::nullopt;
}

// Returns true if the button can't be touched until its cool-time is over.
bool IsCooling(E_BUTTONS button) {
  const auto object = UI_Buttons::GetBtnObject(button);
  const auto widget = object && object->Shown() ? object->Get<Button>() : nullptr;
  return widget && !widget->Touchable();
}

} // namespace

void PadKeys::OnFrame() {
  static_assert(std::size(keys) == keyCount);
  for (std::size_t i = 0; i < keyCount; ++i) {
    const auto& [key, button] = keys[i];
    auto& [finger, pressedAt] = presses[i];
    if (finger) {
      if (!KeyHeld(key)) Lift(i);
      continue;
    }
    if (IsPressed(key)) pressedAt = Time().time;
    if (!pressedAt) continue;
    finger = PlaceOf(button);
    if (finger) PostInput(TouchEvent{firstFinger + static_cast<int>(i), TouchPhase::Began, *finger});
    const bool isRemembered = IsCooling(button) && Time().time < *pressedAt + secondsToWait;
    if (finger || (!KeyHeld(key) && !isRemembered)) pressedAt.reset();
  }
}

void PadKeys::OnDisable() {
  for (std::size_t i = 0; i < keyCount; ++i) {
    if (presses[i].finger) Lift(i);
    presses[i].pressedAt.reset();
  }
}

void PadKeys::Lift(std::size_t key) {
  auto& finger = presses[key].finger;
  PostInput(TouchEvent{firstFinger + static_cast<int>(key), TouchPhase::Ended, *finger});
  finger.reset();
}
