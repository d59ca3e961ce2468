#pragma once
#include "ui/sequences/ui_sequence.h"

// A step that lasts a time of its own; where the layout gives it none, the sequence's order time.
class TimedStep : public UI_Sequence {
 public:
  static void Describe(Kind<TimedStep>& kind);
  void SetSequenceTime(float waitTime, float orderTime) override;

 protected:
  float visibleTime = 0;
};
