#include "combat/heroes/player_unit_controller2.h"
#include "hud/ui_buttons.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "protocol/field/damage_kinds.h"

void PlayerUnitController2::SetSkillCooltime(int btnIndex, int skillId) {
  if (!isCool.at(btnIndex) || unitData->curPossibleSkill[btnIndex] == 0) return;
  const std::string key = std::to_string(skillId);
  unitData->SetRemainCoolTime(key, unitData->GetSkillCoolTime(key));
  RegisterCoolTimeRoutine(ButtonOfSlot(btnIndex), skillId);
}

void PlayerUnitController2::RegisterCoolTimeRoutine(E_BUTTONS button, int skillId) {
  UnregisterCoolTimeRoutine(button);
  // If the hero is hidden, the countdown starts when he is shown.
  const RoutineHandle routine = Object().Shown() ? StartRoutine(CountDown(button, skillId)) : RoutineHandle{};
  coolTimeRoutines[button] = {skillId, routine};
}

void PlayerUnitController2::UnregisterCoolTimeRoutine(E_BUTTONS button) {
  if (const auto entry = coolTimeRoutines.extract(button)) entry.mapped().routine.Stop();
}

Routine PlayerUnitController2::CountDown(E_BUTTONS button, int skillId) {
  const std::string key = std::to_string(skillId);
  const float whole = unitData->GetSkillCoolTime(key);
  float left = unitData->GetRemainCoolTime(key);
  SetButtonCoolTime(button, left, whole);
  while (whole > 0 && left > 0) {
    left -= Time().delta;
    unitData->SetRemainCoolTime(key, std::max(left, 0.0f));
    SetButtonCoolTime(button, left, whole);
    co_await NextFrame();
  }
  unitData->SetRemainCoolTime(key, 0);
  SetButtonCoolTime(button, 0, whole);
}

// Restarts the countdowns, which end when the hero is hidden. The unit data has stored the
// time that was left.
void PlayerUnitController2::ResumeCoolTimes() {
  for (const auto& [button, countdown] : std::map(coolTimeRoutines)) {
    if (!GetButtonCoolTimeEnd(countdown.skillId)) RegisterCoolTimeRoutine(button, countdown.skillId);
  }
}

void PlayerUnitController2::RemainRestartCoolTime(E_BUTTONS button) {
  const int id = unitData->curPossibleSkill[SlotOfButton(button)];
  if (id == 0 || GetButtonCoolTimeEnd(id)) return;
  if (!isAutoChar && UI_Buttons::instance) UI_Buttons::instance->EnableUICoolTimeBtn(button, false);
  RegisterCoolTimeRoutine(button, id);
}

void PlayerUnitController2::ClearCoolTime(E_BUTTONS button) {
  UnregisterCoolTimeRoutine(button);
  // Clear the cool-times of the slot's normal skill and of its special skill, because the button can show
  // either.
  const int slot = SlotOfButton(button);
  for (const int id : {unitData->skill_ID[slot], unitData->curPossibleSkill[slot]})
    unitData->SetRemainCoolTime(std::to_string(id), 0);
  if (UI_Buttons::instance) UI_Buttons::instance->ClearCoolTime(button);
}

void PlayerUnitController2::ClearAllSkillCoolTime() {
  for (int slot = 0; slot < skillSlots; ++slot) ClearCoolTime(ButtonOfSlot(slot));
  ClearCoolTime(E_BUTTONS::DODGE);
}

void PlayerUnitController2::AllSkillCoolTimeDown(float time) {
  for (int slot = 0; slot < slotsThatHitsCool; ++slot) {
    const int id = unitData->curPossibleSkill[slot];
    if (GetButtonCoolTimeEnd(id)) continue;
    const std::string key = std::to_string(id);
    unitData->SetRemainCoolTime(key, std::max(unitData->GetRemainCoolTime(key) - time, 0.0f));
    // Restart the countdown, because a running one uses its own copy of the time.
    RegisterCoolTimeRoutine(ButtonOfSlot(slot), id);
  }
}

void PlayerUnitController2::SeButtonCoolTime(E_BUTTONS button, float maxCoolTime) {
  const auto pad = UI_Buttons::instance;
  // Run the countdown on the pad, because the hero's own routines stop if he is swapped out.
  if (pad && pad->Object().Shown()) pad->StartRoutine(CountDownOnPad(button, maxCoolTime));
}

void PlayerUnitController2::SetButtonCoolTime(E_BUTTONS button, float coolTime, float maxCool) const {
  if (!isAutoChar && UI_Buttons::instance) UI_Buttons::instance->SetCoolTime(button, coolTime, maxCool);
}

bool PlayerUnitController2::GetButtonCoolTimeEnd(int skillId) const {
  return unitData->GetRemainCoolTime(std::to_string(skillId)) <= 0;
}

void PlayerUnitController2::SetSkillCooltimeToServerData(int btnIndex, float coolTime) const {
  ThisHero().Of<CoolTimes>().Start(ButtonOfSlot(btnIndex), coolTime);
}

void PlayerUnitController2::CheckComboCoolTime(int combo) const {
  if (combo >= unitData->GetBTypeComboMaxCount() - 1) StartChargeCoolTime();
}

void PlayerUnitController2::StartChargeCoolTime() const {
  ThisHero().Of<CoolTimes>().Start(E_BUTTONS::CHARGE, unitData->GetChargeCoolTime());
}
