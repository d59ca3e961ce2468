/*
 * Turns what a monster's skill object senses into hits on its enemies. Enabling empties the target
 * list and switches the sensing sphere on, except in fields; Activate supplies the owner's data
 * and the skill number that the strikes carry. The subclasses differ in what sets off a strike: a
 * direct call, a timed routine, contact with the target, the frame loop or an animation event.
 */
#include "combat/monsters/monster_skill_objects.h"

#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_area.h"
#include "core/global_util.h"

COMPONENT(Mon_CommonSkill);
COMPONENT(Mon_GuidedSkill);
COMPONENT(Mon_PassactionSkill);
COMPONENT(Mon_Skill_Projectile);
COMPONENT(Mon_Skill_TimeAttack);

void Mon_SkillObject::OnEnable() {
  inField = GlobalUtil::GetCheckWorldmap();
  SetSensing(!inField);
}

void Mon_SkillObject::OnDisable() {
  SetSensing(false);
}

// The list is emptied even if the object has no sphere, so targets from an earlier use aren't
// struck again.
void Mon_SkillObject::SetSensing(bool on) {
  lst_targets.clear();
  if (!sphereCol) return;
  sphereCol->trigger = true;
  sphereCol->SetEnabled(on);
}

void Mon_SkillObject::Activate(UnitData& data) {
  SkillObject::Activate(data);
  skillId = data.currentUseSkillID;
}

void Mon_SkillObject::StrikeLiving(std::vector<Ref<SceneObject>> targets) {
  if (!inField && unitData) Strike(Living(std::move(targets)), skillId);
}

void Mon_CommonSkill::Describe(Kind<Mon_CommonSkill>& kind) {
  kind.Extends<Mon_SkillObject>();
  kind.Member("hitCount", &Mon_CommonSkill::hitCount);
}

void Mon_CommonSkill::MonOneAttack(float angle) {
  StrikeLiving(GetTargets(angle));
}

void Mon_CommonSkill::PlayContinuousAttack() {
  StopContinuousAttack();
  // With hitCount 0 nothing is struck, although the routine's loop would run once.
  if (hitCount > 0 && Object().Shown()) volleys = StartRoutine(UpdateContinuousHit());
}

// Spreads hitCount + 1 volleys over the effect, with half an interval before the first and after
// the last. An effect of 2 seconds with hitCount 3 has an interval of 0.5, so it strikes at 0.25,
// 0.75, 1.25 and 1.75 seconds.
Routine Mon_CommonSkill::UpdateContinuousHit() {
  const float hitInterval =
      GlobalUtil::GetParticleSystemDuration(Object()) / static_cast<float>(hitCount + 1);
  for (int volley = 0; volley <= hitCount; ++volley) {
    co_await Seconds(volley == 0 ? hitInterval / 2 : hitInterval);
    // Passes a copy of the list as it is now, so each volley strikes those sensed at that moment.
    StrikeLiving(lst_targets);
  }
}

void Mon_GuidedSkill::Describe(Kind<Mon_GuidedSkill>& kind) {
  kind.Extends<Mon_SkillObject>();
  kind.Member("_blasteffect", &Mon_GuidedSkill::_blasteffect);
}

void Mon_GuidedSkill::OnFrame() {
  if (!target_transform) return;
  Object().LookAt(target_transform->Position());
  Object().SetPosition(
      MoveTowards(Object().Position(), target_transform->Position() + up * 0.5f, moveSpeed * Time().delta));
}

void Mon_GuidedSkill::OnTriggerEnter(Collider& other) {
  if (&other.Object() != target_transform.Get()) return;
  Strike({target_transform}, skillId);
  if (_blasteffect != EffectType::NONE)
    UnitController::FetchEffectOptionIgnore(_blasteffect, Object().Position(), noRotation, true);
  Object().SetActive(false);
}

void Mon_PassactionSkill::OnFrame() {
  auto targets = GetTargets(skillAngle);
  if (targets.empty()) return;
  std::erase_if(targets, [&](Ref<SceneObject> target) { return !HasTag(*target, targetTag); });
  StrikeLiving(std::move(targets));
  // Sensing ends here, so the rush doesn't strike on every frame.
  SetSensing(false);
  const auto machine = unitData->Object().GetAbove<MonsterStateManager>();
  // A monster that died during its rush has to stay in DIE.
  if (machine && machine->curState != E_MonsterState::DIE) machine->ChangeState(E_MonsterState::IDLE);
}

void Mon_Skill_Projectile::Describe(Kind<Mon_Skill_Projectile>& kind) {
  kind.Extends<Mon_SkillObject>();
  kind.Operation("CheckHitTarget", &Mon_Skill_Projectile::CheckHitTarget);
}

void Mon_Skill_Projectile::CheckHitTarget() {
  constexpr float skillAngle = 120;
  if (inField || !unitData) return;
  // A missile that outlives its owner disappears without hitting.
  if (const auto owner = unitData->Object().Get<UnitController>(); owner && owner->IsDie)
    return Object().SetActive(false);
  for (const auto& target : GetTargets(skillAngle))
    SkillHitSend(*target, {unitData, unitData->Object(), skillId, false}, false);
}

void Mon_Skill_TimeAttack::Describe(Kind<Mon_Skill_TimeAttack>& kind) {
  kind.Extends<Mon_SkillObject>();
  kind.Operation("TimeAttack", &Mon_Skill_TimeAttack::TimeAttack);
}

void Mon_Skill_TimeAttack::TimeAttack() {
  if (!inField) Strike(GetTargets(360), skillId);
}
