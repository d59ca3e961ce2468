#pragma once
#include "engine/scene/object.h"

class Joystick;
class Picture;
template <class T>
class Kind;

// The joystick of town and field, and the cover that hides the scene until the player's hero exists.
class UI_Joystick : public Component {
 public:
  static inline Ref<UI_Joystick> instance;

  static void Describe(Kind<UI_Joystick>& kind);
  void OnCreate() override { instance = *this; }
  void OnStart() override;

  Ref<Joystick> GetJoystick() const { return joystick; }
  void ResetJostickPosition();
  void SetVisible(bool visible);
  // Fades the joystick out. No layout uses this operation.
  void EventStartDirection();

  // Shows or hides the cover. The back key is disabled while it is shown.
  void SetVisible_BG(bool visible);
  bool GetActiveSelf_joystickBG() const { return obj_joystick_bg && obj_joystick_bg->Active(); }

 private:
  void SetLoadingImage();

  Ref<Joystick> joystick;
  Ref<SceneObject> obj_joystick_bg;
  Ref<Picture> bgCanvas;
};
