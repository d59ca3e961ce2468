#pragma once
#include <optional>

#include "engine/base/ref.h"

class SceneObject;
class UI_Buttons;
class UnitController;

// Effects and sounds that play while a hero in a stage or field holds the charge button.
class ChargeEffects {
 public:
  void Start(double time);
  // Call it in each frame while the button is held. Returns the seconds held, or `nullopt` while the press
  // may still be a click.
  std::optional<float> ShowCharging(const UnitController& hero, Ref<UI_Buttons> pad, double now);
  // Returns false if the effect for a full charge is shown already.
  bool ShowFull(const UnitController& hero);
  void Release();
  // Stops only the sound that the present press has started.
  void StopSound();

 private:
  double startChargeTime = 0;
  Ref<SceneObject> chargeEffect, chargeNotifyEffect, chargeLoopEffect;
  bool hasSoundStarted = false; // the sound of this press has started
};
