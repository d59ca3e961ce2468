/*
 * Runs the default course of a hero's skill cast and picks the class that handles a skill family.
 * Registrars fill a map from family to maker, and Make falls back to the plain FieldSkill. An
 * answer from the server becomes a state of the hero's state machine, which then drives the
 * remaining steps. Aimed skills replace the request and the answer, because both carry a target.
 */
#include "world/skills/field_skill.h"

#include "combat/units/unit_target.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// The map is a local static because the registrars are globals in several source files, whose
// order of initialization isn't fixed. The first registrar creates it.
std::map<E_PC_State, FieldSkillFamily::Maker>& SkillMakers() {
  static std::map<E_PC_State, FieldSkillFamily::Maker> makers;
  return makers;
}

} // namespace

FieldSkillFamily::FieldSkillFamily(E_PC_State family, Maker make) {
  SkillMakers()[family] = make;
}

std::unique_ptr<FieldSkill> FieldSkillFamily::Make(E_PC_State family, Worldmap_PC_AllSkill& runner) {
  const auto found = SkillMakers().find(family);
  return found == SkillMakers().end() ? MakeSkill<FieldSkill>(runner) : found->second(runner);
}

FieldSkill::FieldSkill(Worldmap_PC_AllSkill& runner)
    : runner(runner),
      hero(*runner.Object().Get<WorldMap_PC_Controller>()),
      machine(*hero.pcState),
      unit(hero.WorldData()) {}

SceneObject& FieldSkill::Body() const {
  return hero.Object();
}

bool FieldSkill::IsLocalPlayer() const {
  return hero.IsLocalPlayer();
}

void FieldSkill::Send(int skillID) {
  machine.SendSkillAttackPacket(skillID);
}

void FieldSkill::Answer(const Packet& answer, int skillID) {
  auto step = runner.ChangePlayerState(*answer);
  if (!step) return;
  step->nextState = runner.GetSkillSlotState(runner.GetSkillSlotIndex(skillID));
  unit.currentSkillSection = unit.currentSkillHitCount = 0;
  TurnAlong(Body(), step->dir);
  machine.ChangeState(*step);
}

void FieldSkill::Begin() {
  runner.PlaySkillClip();
}

void FieldSkill::Frame() {
  if (runner.HasPlayedSkillClip()) machine.ChangeStateForce(E_PC_State::IDLE, true);
  runner.MoveEffect();
}

void FieldSkill::End() {
  runner.DeactiveDefault(nullptr);
}

void FieldSkill::Strike(const std::shared_ptr<Receive_SkillStrike>& strike) {
  runner.Strike(*strike);
}

std::uint32_t AimedSkill::TargetID() const {
  return WorldMap_FieldManager::GetTargetObjectID(hero.GetTargetMonster());
}

void AimedSkill::Send(int skillID) {
  machine.SendSkill_Target(skillID, TargetID());
}

void AimedSkill::Answer(const Packet& answer, int) {
  const auto shot = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(answer);
  if (!shot) return;
  const CSPACKET_ARCHER_SKILL_TARGET& cast = shot->info;
  auto step = runner.StepOf({cast.objectID, cast.pos, cast.dir, cast.skillID, cast.coolTime});
  hero.target = step.targetObject = WorldMap_FieldManager::instance->GetTarget(cast.targetID);
  // Take must run before ChangeState, because the new state may already need the stored answer.
  Take(shot);
  // Other players' heroes face the target, or the sent direction if the target isn't found. The
  // player's own hero isn't turned here.
  if (!IsLocalPlayer())
    step.targetObject ? runner.LookTarget(step.targetObject) : TurnAlong(Body(), step.dir);
  machine.ChangeState(step);
}
