#pragma once
#include "engine/scene/object.h"

// A coin that a monster has dropped. It lies on the ground for a moment, and then flies to the player's
// hero. It has no value.
class MoveEffect : public Component {
 public:
  static void Describe(Kind<MoveEffect>&) {}
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;
  // Also handle a hero who was inside the coin's trigger before it started to fly.
  void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }

  // Called each time the coin is taken from its pool.
  void init();

 private:
  static constexpr float MoveSpeed = 7;

  float tempTime = 0; // seconds until the coin starts to fly
  bool istrigger = false;
};
