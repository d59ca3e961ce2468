/*
 * Turns on exactly one of three background effects: one for success, and for a failure the flare
 * or the embers, depending on `isBurst`.
 */
#include "gear/upgrade/outcome_ground.h"

COMPONENT(OutcomeGround);

void OutcomeGround::Describe(Kind<OutcomeGround>& kind) {
  kind.Widget("Success", &OutcomeGround::successBgEffect);
  kind.Widget("Flare", &OutcomeGround::failBgEffect);
  kind.Widget("Embers", &OutcomeGround::failSkipBgEffect);
}

void OutcomeGround::Show(bool isSuccess, bool isBurst) {
  successBgEffect->SetActive(isSuccess);
  failBgEffect->SetActive(!isSuccess && isBurst);
  failSkipBgEffect->SetActive(!isSuccess && !isBurst);
}
