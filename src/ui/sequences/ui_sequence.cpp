/*
 * Holds what the steps share: their end and their clock. HasWaited advances currentTime, so call
 * it once per frame at most.
 */
#include "ui/sequences/ui_sequence.h"

void UI_Sequence::Describe(Kind<UI_Sequence>& kind) {
  kind.Member("sequenceType", &UI_Sequence::sequenceType);
  kind.Member("completedWait", &UI_Sequence::completedWait);
}

void UI_Sequence::Deacitvate() {
  currentSequenceComplete = true;
  SetEnabled(false);
}

bool UI_Sequence::HasWaited(float seconds) {
  currentTime += Time().delta;
  return currentTime >= seconds;
}
