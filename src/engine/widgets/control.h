#pragma once
#include <string>

#include "engine/host/key.h"
#include "engine/scene/object.h"

struct Touch;

// What reacts to the touches of its object's area: buttons, toggles, sliders and so on. Where no area takes a
// touch, the collider that is seen there does: its object is sent "OnPointerDown".
class Control : public Component {
 public:
  static void Describe(Kind<Control>&) {}

  virtual void OnPress(const Touch&) {}
  // True when the control follows the drag: the touch is no click then.
  virtual bool OnDrag(const Touch&) { return false; }
  virtual void OnRelease(const Touch&) {}
  // Released again over the same area.
  virtual void OnClick() {}
  // How far a finger goes before it drags, in units of the interface.
  virtual float DragStart() const { return usualDragStart; }
  static constexpr float usualDragStart = 16;
  // The mouse is over it.
  virtual void OnHover(bool /*hovered*/) {}

  // For the one control that has the keyboard.
  virtual void OnText(const std::string& /*text*/, bool /*composing*/) {}
  virtual void OnKey(Key) {}
  virtual void OnKeyboard(bool /*mine*/) {}
};

// What is typed goes to this control, until another one is pressed or nothing at all.
void GiveKeyboard(Ref<Control> control);
Ref<Control> KeyboardOwner();

// The object whose click, press, change or other handlers run now; none outside of them.
Ref<SceneObject> CurrentControl();
// Makes an object the current control for as long as this lives.
class AsCurrentControl {
 public:
  explicit AsCurrentControl(Ref<SceneObject> object);
  ~AsCurrentControl();
  AsCurrentControl(const AsCurrentControl&) = delete;
  AsCurrentControl& operator=(const AsCurrentControl&) = delete;

 private:
  Ref<SceneObject> before;
};
