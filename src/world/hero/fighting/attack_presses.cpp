// Each press of the attack button asks the server for the next step of a chain. Holding the charge button
// fills its gauge.
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "hud/ui_buttons.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "world/hero/fighting/combo_step.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

namespace {

// Moments in an attack's clip, from 0 to 1, that decide what a press of the button does.
constexpr float lastPress = 0.7f, lastFollowUpPress = 0.5f, followUpWindow = 0.7f;

// Returns the share of the current clip that a frame takes. The player presses for the picture that he has
// seen, which is one frame old.
float ShareOfFrame(const Animator& animator) {
  const float length = animator.Length();
  return length > 0 ? Time().delta / length : 0;
}

} // namespace

ComboStep Worldmap_PC_State::CurrentStep() const {
  return {controller->HeroClass(), isBTypeAttack, currentCombo};
}

bool Worldmap_PC_State::StepIsPast(float time) const {
  const std::string_view clip = CurrentStep().GetCurrentComboName();
  return !clip.empty() && controller->animator->In(clip) && controller->animator->NormalizedTime() > time;
}

// Returns true if a press may ask for the next step. If the press is late, it ends the chain instead.
bool Worldmap_PC_State::TakeAttackPress() {
  if (controller->underWay.Awaits() || controller->underWay.Is(AttackUnderWay::Kind::Charge)) return false;
  if (isNext || currentCombo >= unitData->GetNormalAttackMaxCount()) return false;
  if (StepIsPast(lastPress + ShareOfFrame(*controller->animator))) {
    ResetAttack(true);
    return false;
  }
  isNext = true;
  nextCombo = currentCombo + 1;
  if (IsLocalPlayer()) UpdateAttackDirection();
  return true;
}

void Worldmap_PC_State::BtnAttack() {
  if (TakeAttackPress()) SendAttackPacket(unitData->attackStartID + currentCombo);
}

void Worldmap_PC_State::BtnLongAttack() {
  if (!TakeAttackPress()) return;
  controller->target = controller->GetTargetMonster();
  SendLongAttackPacket(unitData->attackStartID + currentCombo, GetTargetObjectID(controller->target));
}

std::uint32_t Worldmap_PC_State::GetTargetObjectID(Ref<SceneObject> target) {
  if (!target) return 0;
  if (const auto monster = target->GetAbove<WorldMap_Monster_Controller>())
    return monster->state->curState == E_MonsterState::DIE ? 0 : monster->objectID;
  const auto player = target->Get<WorldMap_PC_Controller>();
  return player && !player->IsDead() ? player->objectID : 0;
}

bool Worldmap_PC_State::PossibleBTypeAttack() const {
  if (!CanCancel(E_PC_State::BTYPEATTACK)) return false;
  return controller->animator->HasPlayed(chargeClip, followUpWindow) || StepIsPast(followUpWindow);
}

void Worldmap_PC_State::BtnBTypeAttack() {
  if (controller->underWay.Awaits() || isNext || currentCombo + 1 >= unitData->GetBTypeComboMaxCount())
    return;
  if (StepIsPast(lastFollowUpPress + ShareOfFrame(*controller->animator))) return ResetAttack(true);
  SendAttackPacket(unitData->btypeAttackStartID + currentCombo);
  isNext = isBTypeAttack = true;
}

void Worldmap_PC_State::SetChargeCoolTime() const {
  CoolTimes& coolTimes = ThisHero().Of<CoolTimes>();
  if (IsLocalPlayer() && !coolTimes.Cools(E_BUTTONS::CHARGE))
    coolTimes.Start(E_BUTTONS::CHARGE, unitData->GetChargeCoolTime());
}

void Worldmap_PC_State::StartChargeAttack(double time) {
  charge.Start(time);
}

void Worldmap_PC_State::Charging(double time) {
  const auto held = charge.ShowCharging(*controller, UI_Buttons::instance, time);
  if (!held || *held < unitData->chargeAttackTime - 0.01f) return;
  chargeLevel = 1;
  charge.ShowFull(*controller);
}

void Worldmap_PC_State::DropChargeEffects() {
  charge.StopSound();
  charge.Release();
}

void Worldmap_PC_State::StopCharging() {
  if (controller) controller->ResetCharge();
  DropChargeEffects();
  if (IsLocalPlayer() && UI_Buttons::instance) UI_Buttons::instance->EndChargeTime();
  chargeLevel = 0;
}
