#pragma once
#include "engine/scene/kind.h"

// Shakes its object, and puts it back where it was.
class UI_Shake : public Component {
 public:
  static void Describe(Kind<UI_Shake>& kind);
  void OnDisable() override { Settle(); }

  // Shakes as the template has set.
  void OnShake();
  // Shakes up and down, less each time. If `startDir` is true, moves down first.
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
  std::optional<Vec3> rest; // position before the shaking, as long as that lasts
};
