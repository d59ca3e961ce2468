#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Button;
class Sprite;
template <class T>
class Kind;

// The button that turns the hero into his demon form. Fighting fills its gauge; the form drains it.
class UI_Shinmu : public Component {
 public:
  static inline Ref<UI_Shinmu> instance;

  static void Describe(Kind<UI_Shinmu>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // Sets whether the button can be touched. Does nothing unless the gauge is full.
  void SetIsEnabled(bool value);
  void VisibleDemonform(bool isVisible);

  void AccumMaxGauge(int value) { accumulationMax = static_cast<float>(value); }
  void AccumCharge(float charge);
  // Starts to drain the gauge. The form lasts `durationTime` seconds from now.
  void DecreaseShinmu(std::uint32_t durationTime);
  void Cancel();

  void EndReleaseEffect();
  void EnableReadyEffect(bool isEnabledEffect);
  void EnableActiveEffect(bool isEnabledEffect);
  void EnableDeactiveEffect(bool isEnabledEffect);

  // Returns true if the hero is dead or there is no hero.
  static bool CheckDie();
  static bool CheckPossibleTransform();
  void OnClickBtnShinmu();
  void OnPressBtnShinmu(bool isPress);
  // `text` is a key of the text table.
  void SetTooltipBalloon(std::string_view text);

  float coolTime = 0; // duration of the form in seconds
  float accumulationMax = 0;
  bool isActivateShinmu = false;

 private:
  bool IsFull() const;
  void ShowCharge(float fill);
  void Transform();
  Routine DescribeWhenHeld();

  Ref<Button> button;
  Ref<Sprite> chargeGauge, smallTextSprite, largeTextSprite;
  Ref<SceneObject> effectReadyLight, effectActiveLight, effectGaugeLight, inactiveLightEffect, lock;
  bool hasPlayedFullSound = false; // the sound for a full gauge has been played
  double gaugeEndTime = 0;
  RoutineHandle hold;
};
