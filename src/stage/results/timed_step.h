#pragma once
#include "ui/sequences/ui_sequence.h"

// A step with a duration of its own. If the layout sets none, the step lasts for `orderTime`.
class TimedStep : public UI_Sequence {
 public:
  static void Describe(Kind<TimedStep>& kind);
  void SetSequenceTime(float waitTime, float orderTime) override;

 protected:
  float visibleTime = 0;
};
