#pragma once
#include <string>

#include "engine/host/key.h"
#include "engine/scene/object.h"

struct Touch;

// Base of everything that reacts to touches on its object's area, such as buttons, toggles and sliders. A
// touch that no area takes goes to the nearest visible collider: its object receives "OnPointerDown".
class Control : public Component {
 public:
  static void Describe(Kind<Control>&) {}

  virtual void OnPress(const Touch&) {}
  // Returns true if the control uses the drag. Then the touch doesn't count as a click.
  virtual bool OnDrag(const Touch&) { return false; }
  virtual void OnRelease(const Touch&) {}
  // Called when the finger is lifted over the same area.
  virtual void OnClick() {}
  // Returns the distance in interface units after which a touch becomes a drag.
  virtual float DragStart() const { return usualDragStart; }
  static constexpr float usualDragStart = 16;
  // Called when the mouse moves onto the control or away from it.
  virtual void OnHover(bool /*hovered*/) {}

  // Called when the player types. Only one control has the keyboard at a time.
  virtual void OnText(const std::string& /*text*/, bool /*composing*/) {}
  virtual void OnKey(Key) {}
  virtual void OnKeyboard(bool /*mine*/) {}
};

// Sends typed text to this control until the player touches anything else.
void GiveKeyboard(Ref<Control> control);
Ref<Control> KeyboardOwner();

// Returns the object whose handlers, for example of a click or a change, are running now. Returns null
// outside of handlers.
Ref<SceneObject> CurrentControl();
// Makes an object the current control while this object exists.
class AsCurrentControl {
 public:
  explicit AsCurrentControl(Ref<SceneObject> object);
  ~AsCurrentControl();
  AsCurrentControl(const AsCurrentControl&) = delete;
  AsCurrentControl& operator=(const AsCurrentControl&) = delete;

 private:
  Ref<SceneObject> before;
};
