/*
 * Keeps two global references, the control that gets typed text and the object whose handlers run.
 */
#include "engine/widgets/control.h"

namespace {

Ref<SceneObject>& Current() {
  static Ref<SceneObject> object;
  return object;
}

Ref<Control>& Typing() {
  static Ref<Control> control;
  return control;
}

} // namespace

void GiveKeyboard(Ref<Control> control) {
  const Ref<Control> before = std::exchange(Typing(), control);
  if (before == control) return;
  // The old control hears of its loss first and may pass the keyboard on, so the new one is
  // checked again.
  if (before) before->OnKeyboard(false);
  if (control && Typing() == control) control->OnKeyboard(true);
}

Ref<Control> KeyboardOwner() {
  return Typing();
}

Ref<SceneObject> CurrentControl() {
  return Current();
}

AsCurrentControl::AsCurrentControl(Ref<SceneObject> object) : before(std::exchange(Current(), object)) {}
AsCurrentControl::~AsCurrentControl() {
  Current() = before;
}
