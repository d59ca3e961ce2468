/*
 * Shakes the object with a routine that moves it, waits and moves it again. Both kinds of shake
 * store the starting position in rest, and Settle uses it to put the object back, whether the
 * shake has ended or is cut off.
 */
#include "ui/widgets/ui_shake.h"
#include "core/helpers/random_point.h"

COMPONENT(UI_Shake);

void UI_Shake::Describe(Kind<UI_Shake>& kind) {
  kind.Member("isRandom", &UI_Shake::isRandom);
  kind.Member("isStartMoveDown", &UI_Shake::isStartMoveDown);
  kind.Member("shake_power", &UI_Shake::shake_power);
  kind.Member("shake_decreasePower", &UI_Shake::shake_decreasePower);
  kind.Member("shake_delayTime", &UI_Shake::shake_delayTime);
  kind.Member("random_shake_frame", &UI_Shake::random_shake_frame);
  kind.Member("random_shake_power", &UI_Shake::random_shake_power);
  kind.Member("random_shake_delayTime", &UI_Shake::random_shake_delayTime);
  kind.Member("random_shake_onlyUpDown", &UI_Shake::random_shake_onlyUpDown);
  kind.Operation("OnShake", &UI_Shake::OnShake);
}

void UI_Shake::OnShake() {
  if (isRandom) return ShakeRandom(random_shake_frame, random_shake_power, random_shake_onlyUpDown);
  ShakeCustom(shake_power, shake_decreasePower, isStartMoveDown);
}

void UI_Shake::ShakeCustom(float power, float decreasePower, bool startDir) {
  // An earlier shake has to be undone first, or the new one would take a displaced position for
  // the resting one.
  Settle();
  StartRoutine(UpAndDown(power, decreasePower, startDir));
}

void UI_Shake::ShakeRandom(int frame, float power, bool onlyUpDown) {
  Settle();
  // One step is added, so a frame count of 10 gives 11 positions.
  StartRoutine(AtRandom(frame + 1, power, onlyUpDown));
}

void UI_Shake::Settle() {
  StopAllRoutines();
  // Clearing rest makes a second Settle harmless: it won't move an object that has since gone
  // elsewhere.
  if (rest) Object().SetLocalPosition(*std::exchange(rest, std::nullopt));
}

Routine UI_Shake::UpAndDown(float power, float decrease, bool down) {
  rest = Object().LocalPosition();
  float lost = 0;
  for (int step = 0; lost < power; ++step, down = !down) {
    // With a power of 4 and a decrease of 1, starting upwards, the offsets are 4, -3, 2, -1 and 0.
    lost = decrease * step;
    Object().SetLocalPosition(*rest + up * (down ? lost - power : power - lost));
    co_await Seconds(shake_delayTime);
  }
  Settle();
}

Routine UI_Shake::AtRandom(int steps, float power, bool onlyUpDown) {
  rest = Object().LocalPosition();
  const Vec3 center = Object().Position();
  for (int step = 0; step < steps; ++step) {
    // Multiplying by up leaves just the vertical part of the random offset. Each offset starts
    // from the center, so they don't add up.
    Object().SetPosition(center + RandomInUnitSphere() * (onlyUpDown ? up : Vec3(1)) * power);
    co_await Seconds(random_shake_delayTime);
  }
  Settle();
}
