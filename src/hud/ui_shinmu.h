#pragma once
#include "engine/scene/component.h"

// The gauge of the hero's transformation.
// Not built yet.
class UI_Shinmu : public Component {
 public:
  static inline Ref<UI_Shinmu> instance;

  void AccumCharge(float /*amount*/) {}
  void AccumMaxGauge(int /*value*/) {}
  void SetIsEnabled(bool) {}
  void VisibleDemonform(bool) {}
  void Cancel() {}

  float coolTime = 0;
};
