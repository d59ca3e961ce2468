#pragma once
#include "engine/scene/kind.h"

// Shakes its object, and puts it back where it was.
class UI_Shake : public Component {
 public:
  static void Describe(Kind<UI_Shake>& kind);
  void OnDisable() override { Settle(); }

  // In the way that the layout has chosen.
  void OnShake();
  // Up and down, less each time; startDir begins downwards.
  void ShakeCustom(float power, float decreasePower, bool startDir);
  void ShakeRandom(int frame, float power, bool onlyUpDown);

 private:
  Routine UpAndDown(float power, float decrease, bool down);
  Routine AtRandom(int steps, float power, bool onlyUpDown);
  void Settle();

  bool isRandom = false, isStartMoveDown = false, random_shake_onlyUpDown = false;
  float shake_power = 0.1f, shake_decreasePower = 0.1f, shake_delayTime = 0;
  int random_shake_frame = 10;
  float random_shake_power = 0.02f, random_shake_delayTime = 0;
  std::optional<Vec3> rest; // while it shakes
};
