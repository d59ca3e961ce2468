/*
 * Keeps count of the steps for the states built on it, which start the steps themselves.
 */
#include "combat/heroes/states/combo_state.h"

#include "core/helpers/log_mgr.h"

// With a maximum of 3, a click in step 3 is ignored, as is a second click while a step is already
// queued.
void ComboState::BtnAttack() {
  if (isNext || currentCombo >= unitData().GetNormalAttackMaxCount()) return;
  isNext = true;
  nextCombo = currentCombo + 1;
}

std::string_view ComboState::GetAttackName() const {
  static constexpr std::string_view names[] = {"Attack.Attack1", "Attack.Attack2", "Attack.Attack3",
                                               "Attack.Attack4", "Attack.Attack5"};
  return currentCombo >= 1 && currentCombo <= std::ssize(names) ? names[currentCombo - 1] : "";
}

bool ComboState::StepHasEnded() const {
  if (!GetAttackName().empty()) return Reached(GetAttackName());
  if (animator().NormalizedTime() < 1) return false;
  LogMgr::LogWarning(LogEnum::Default, "no hash");
  return true;
}

void ComboState::EndChain() {
  con->IsBTypeAttack = false;
  SetState(E_PC_State::IDLE);
}
