#include "stage/results/timed_step.h"

void TimedStep::Describe(Kind<TimedStep>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("visibleTime", &TimedStep::visibleTime);
}

void TimedStep::SetSequenceTime(float waitTime, float orderTime) {
  completedWait = waitTime;
  if (visibleTime <= 0) visibleTime = orderTime;
}
