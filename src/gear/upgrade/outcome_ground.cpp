#include "gear/upgrade/outcome_ground.h"

COMPONENT(OutcomeGround);

void OutcomeGround::Describe(Kind<OutcomeGround>& kind) {
  kind.Widget("Success", &OutcomeGround::fx_success_bg);
  kind.Widget("Flare", &OutcomeGround::fx_fail_bg);
  kind.Widget("Embers", &OutcomeGround::fx_fail_skip_bg);
}

void OutcomeGround::Show(bool isSuccess, bool isBurst) {
  fx_success_bg->SetActive(isSuccess);
  fx_fail_bg->SetActive(!isSuccess && isBurst);
  fx_fail_skip_bg->SetActive(!isSuccess && !isBurst);
}
