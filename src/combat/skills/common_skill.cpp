/*
 * Turns the hit events of a skill into strikes on the units in its area. Activate remembers the
 * skill and switches the sphere on. After that, OneAttack strikes at once, while
 * PlayContinuousAttack sets up a series that OnFrame advances. Both areas share the timer in
 * AdvanceSeries and differ in what a due hit does: one strikes the targets itself, the other calls
 * the hero's clip events.
 */
#include "combat/skills/common_skill.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/heroes/skill_clip_events.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_data.h"

COMPONENT(CommonSkill);
COMPONENT(CommonSkill_World);

void CommonSkill::OnEnable() {
  if (sphereCol) sphereCol->SetEnabled(true);
}

void CommonSkill::OnDisable() {
  SkillObject::OnDisable();
  if (sphereCol) sphereCol->SetEnabled(false);
}

void CommonSkill::Activate(UnitData& data) {
  SkillObject::Activate(data);
  skillId = data.currentUseSkillID;
  sphereCol = Object().Get<SphereCollider>();
  if (!sphereCol) return;
  sphereCol->trigger = true;
  sphereCol->SetEnabled(true);
}

void CommonSkill::OneAttack(float angle) {
  const auto targets = GetTargets(angle);
  if (targets.empty()) return;
  // Puts back the id kept by Activate, in case the owner's current skill has changed since then.
  unitData->currentUseSkillID = skillId;
  StrikeLiving(targets);
}

void CommonSkill::StrikeLiving(std::vector<Ref<SceneObject>> targets) {
  Strike(Living(std::move(targets)), skillId);
}

void CommonSkill::PlayContinuousAttack(int hitCnt) {
  hitCount = hitCnt;
  hitInterval = HitInterval(hitCnt);
  curAttackCount = 0;
  isContinuous = true;
}

void CommonSkill::OnFrame() {
  if (isContinuous) UpdateContinuousHit();
}

bool CommonSkill::AdvanceSeries() {
  if (curAttackCount > hitCount) {
    isContinuous = false;
    hitTime = 0;
    return false;
  }
  hitTime += Time().delta;
  if (hitTime < hitInterval) return false;
  // Drops the time beyond the interval, so a call gives at most one hit, even after a long frame.
  hitTime = 0;
  ++curAttackCount;
  return true;
}

void CommonSkill::UpdateContinuousHit() {
  if (AdvanceSeries()) StrikeLiving(lst_targets);
}

void CommonSkill_World::Activate(UnitData& data) {
  CommonSkill::Activate(data);
  targetTag = "Enemy";
}

void CommonSkill_World::OneAttack(float) {
  const auto hero = unitData ? unitData->Object().Get<PlayerUnitController2>() : nullptr;
  if (auto* runner = hero ? hero->GetSkillClipEvents() : nullptr) runner->Skill_OneAttack(0);
}

// Notifies the hero's skill runner of each hit in the series. The server hits once more for each of them.
void CommonSkill_World::UpdateContinuousHit() {
  if (AdvanceSeries()) OneAttack(0);
}
