#pragma once
#include "engine/widgets/control.h"

// A joystick that the player drags away from its middle.
class Joystick : public Control {
 public:
  static void Describe(Kind<Joystick>& kind);

  // Returns a vector of length 0 to 1. It is 0 while the joystick isn't held.
  Vec2 Direction() const { return direction; }
  bool Held() const { return held; }
  // Releases the joystick until the player presses it again.
  void Reset();

  void AddParts() override;
  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch&) override { Reset(); }
  void OnDisable() override { Reset(); }
  float DragStart() const override { return 0; }

  Ref<SceneObject> stick;
  float radius = 60; // greatest distance of the stick from the middle

 private:
  void Follow(const Touch& touch);

  Vec2 direction{0};
  bool held = false;
};
