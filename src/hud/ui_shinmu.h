#pragma once
#include <string_view>

#include "engine/scene/object.h"

class Button;
class Sprite;
template <class T>
class Kind;

// The button that turns the hero into his demon form. The fight fills its gauge, and the form empties it.
class UI_Shinmu : public Component {
 public:
  static inline Ref<UI_Shinmu> instance;

  static void Describe(Kind<UI_Shinmu>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // Whether it can be touched; that is only set while the gauge is full.
  void SetIsEnabled(bool value);
  void VisibleDemonform(bool isVisible);

  void AccumMaxGauge(int value) { accumulationMax = static_cast<float>(value); }
  void AccumCharge(float charge);
  // The form lasts for so many seconds from now.
  void DecreaseShinmu(std::uint32_t _durationTime);
  void Cancel();

  void EndReleaseEffect();
  void EnableReadyEffect(bool _isEnabledEffect);
  void EnableActiveEffect(bool _isEnabledEffect);
  void EnableDeactiveEffect(bool _isEnabledEffect);

  // Also without a hero.
  static bool CheckDie();
  static bool CheckPossibleTransform();
  void OnClickBtnShinmu();
  void OnPressBtnShinmu(bool isPress);
  // `text` is a key.
  void SetTooltipBalloon(std::string_view text);

  float coolTime = 0; // the form's lifetime, in seconds
  float accumulationMax = 0;
  bool isActivateShinmu = false;

 private:
  bool IsFull() const;
  void ShowCharge(float fill);
  void Transform();
  Routine DescribeWhenHeld();

  Ref<Button> btn_shinmu;
  Ref<Sprite> spt_chargeGage, spt_smallText, spt_largeText;
  Ref<SceneObject> effect_readyLight, effect_activeLight, effect_gaugeLight, effect_deactiveLight, lock;
  bool isReadyDemonform = false; // the sound of the full gauge has been heard
  double gaugeEndTime = 0;
  RoutineHandle hold;
};
