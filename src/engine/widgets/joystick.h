#pragma once
#include "engine/widgets/control.h"

// A stick that a finger pulls out of its middle.
class Joystick : public Control {
 public:
  static void Describe(Kind<Joystick>& kind);

  // At most 1 long; 0 while nobody holds it.
  Vec2 Direction() const { return direction; }
  bool Held() const { return held; }
  // Lets go of the stick, until it is pressed anew.
  void Reset();

  void AddParts() override;
  void OnPress(const Touch& touch) override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch&) override { Reset(); }
  void OnDisable() override { Reset(); }
  float DragStart() const override { return 0; }

  Ref<SceneObject> stick;
  float radius = 60; // how far the stick goes

 private:
  void Follow(const Touch& touch);

  Vec2 direction{0};
  bool held = false;
};
