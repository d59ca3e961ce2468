#pragma once
#include "engine/scene/object.h"

// A coin that a monster has dropped: it lies for a while, then flies into the player's hero. It is worth
// nothing.
class MoveEffect : public Component {
 public:
  static void Describe(Kind<MoveEffect>&) {}
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;
  // For a hero who stood on it before it flew.
  void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }

  // Each time that it comes out of its pool.
  void init();

 private:
  static constexpr float MoveSpeed = 7;

  float tempTime = 0; // until it flies
  bool istrigger = false;
};
