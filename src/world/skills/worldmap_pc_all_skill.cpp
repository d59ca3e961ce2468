/*
 * Connects a hero's skills in a field with the objects that carry them out. A skill's id gives its
 * family, and requests, answers and hits go to that family's object. SkillStart stores the running
 * skill, its family and its clip, on which SkillUpdate, PlaySkillClip and SkillDeactive then rely.
 * Initialize has to come first, because most functions use `controller` and `unitData` without a
 * check.
 */
#include "world/skills/worldmap_pc_all_skill.h"

#include "combat/heroes/pc_skill.h"
#include "combat/skills/skill_object.h"
#include "combat/units/unit_target.h"
#include "engine/animation/animator.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/field_skill.h"
#include "world/skills/world_map_unit_data.h"
#include "world/travel/quest_guide.h"

COMPONENT(Worldmap_PC_AllSkill);

using Runner = Worldmap_PC_AllSkill;

namespace {

using enum E_PC_State;

// Copies the fields that both messages share, so that StepOf can serve ordinary attacks as well as
// casts.
CSPACKET_ARCHER_SKILL_NONTARGET CastOf(const CSPACKET_ATTACK& attack) {
  return {attack.objectID, attack.pos, attack.dir, attack.skillID, attack.coolTime};
}

} // namespace

Runner::Worldmap_PC_AllSkill() = default;
Runner::~Worldmap_PC_AllSkill() = default;

void Runner::Describe(Kind<Runner>& kind) {
  // Clips call these by name, so the strings must keep their spelling, "AniEvetnAttackEnd"
  // included.
  kind.Operation("AniEventAttackStart", &Runner::AniEventAttackStart);
  kind.Operation("AniEvetnAttackEnd", &Runner::AniEvetnAttackEnd);
  // No layout calls this.
  kind.Operation("Skill_RotateFollowChar_Start", &Runner::Skill_RotateFollowChar_Start);
  kind.Operation("Skill_RotateFollowChar_End", &Runner::Skill_RotateFollowChar_End); // no layout calls this
}

void Runner::Initialize(std::int32_t /*jobID*/) {
  // Drops what an earlier call has left, so Initialize can run again. The families are then made
  // anew at their next use.
  ResetRegist();
  controller = Object().Get<WorldMap_PC_Controller>();
  unitData = Object().Get<WorldMap_UnitData>();
  skillEffectParent = Object().Find("SkillEffectParent");
  UpdateSpecialSkillCamera();
}

void Runner::ResetRegist() {
  // This destroys the family objects, so references that Family() has returned end here.
  families.clear();
  specialCameras.clear();
}

bool Runner::IsLocalPlayer() const {
  return controller && controller->IsLocalPlayer();
}

Animator& Runner::GetAnimator() const {
  return *controller->animator;
}

// Families and slots.

FieldSkill& Runner::Family(E_PC_State family) {
  // The first use inserts a null pointer, which is filled at once. Skills without a family come
  // here with NONE, so Make() must return an object for that, too.
  auto& skill = families[family];
  if (!skill) skill = FieldSkillFamily::Make(family, *this);
  return *skill;
}

E_PC_State Runner::GetSkillState(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  return family ? family->animation : NONE;
}

int Runner::GetMainSkillID(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  return family ? family->mainID : skillID;
}

int Runner::GetCatapultSkillID(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  // The level counts from 1: with a `mainID` of 500, level 3 gives 502.
  return family && family->animation == SKILL_ARCHER_CATAPULT ? family->mainID + family->level - 1 : 0;
}

E_PC_State Runner::GetSkillSlotState(int slot) {
  // The check also covers the -1 that GetSkillSlotIndex returns for a skill that isn't chosen.
  return slot >= 0 && slot < std::ssize(slotStates) ? slotStates[slot] : NONE;
}

int Runner::GetSkillSlotIndex(int skillID) const {
  for (int slot = 0; slot < std::ssize(slotStates); ++slot) {
    // A slot's normal and special skill share one index, so both lead to the same state.
    if (unitData->skill_ID[slot] == skillID || unitData->special_skillID[slot] == skillID) return slot;
  }
  return -1;
}

// The request and its answers.

void Runner::SendSkillPacket(int skillID) {
  // The hero turns first, so the family's Send() already finds him facing the target.
  LookTarget();
  Family(GetSkillState(skillID)).Send(skillID);
}

void Runner::SkillAttack(const Packet& packet, int skillID) {
  Family(GetSkillState(skillID)).Answer(packet, skillID);
}

void Runner::SkillStrike(const Packet& packet, int skillID) {
  // Null and messages of other types are ignored.
  if (const auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packet))
    Family(GetSkillState(skillID)).Strike(strike);
}

WorldMap_PlayerState Runner::StepOf(const CSPACKET_ARCHER_SKILL_NONTARGET& cast) const {
  WorldMap_PlayerState step;
  step.objectID = cast.objectID;
  step.curPos = controller->AtOwnHeight(cast.pos);
  step.skillID = cast.skillID;
  step.nextState = GetSkillSlotState(GetSkillSlotIndex(cast.skillID));
  step.dir = {cast.dir.x, cast.dir.z};
  // The message counts in tenths: 25 becomes 2.5.
  step.coolTime = static_cast<float>(cast.coolTime) * 0.1f;
  return step;
}

std::optional<WorldMap_PlayerState> Runner::ChangePlayerState(const ReceivePacket& packet) const {
  const auto* answer = dynamic_cast<const Receive_SkillAttack*>(&packet);
  if (!answer) return {};
  auto step = StepOf(CastOf(answer->info));
  step.nextState = SKILL_A;
  return step;
}

void Runner::LookTarget(Ref<SceneObject> target) {
  if (!target) target = controller->GetTargetMonster();
  // Without a target in reach, the hero keeps his direction, and the player's target effect gets
  // null.
  if (target && !controller->IsInWeaponArea(target)) target = nullptr;
  const Vec3 way = target ? target->Position() - Object().Position() : Object().Forward();
  TurnAlong(Object(), {way.x, way.z});
  if (IsLocalPlayer()) controller->UpdateTargetEffect(target);
}

// Start, frames and end of a skill.

void Runner::SkillStart(int skillID_, bool isSpecial_) {
  // Comes before the look-up, so it happens even if the skill has no row. Nothing else changes in
  // that case.
  controller->underWay.Answered();
  const auto* skill = SkillRow(skillID_);
  if (!skill) return;
  skillID = unitData->currentUseSkillID = skillID_;
  // Without an entry, `range` keeps its last value. The check also stops `[]` from adding an empty
  // entry.
  if (unitData->dic_skillInfo.contains(skillID)) range = unitData->dic_skillInfo[skillID].range;
  // A grade of 0 in the table counts as 3.
  skillGrade = skill->skill_grade != 0 ? skill->skill_grade : 3;
  stateName = SkillStateName(*skill);
  lastIndex = LastEffectIndex(*skill);
  isSpecial = isSpecial_;
  skillState = GetSkillState(skillID);

  if (IsLocalPlayer() && QuestGuide::instance)
    QuestGuide::instance->Exception_ShowGuideUI(
        false, isSpecial ? eQuestIdTutorial::USE_SKILL_SPECIAL : eQuestIdTutorial::USE_SKILL_THRICE);
  // Has to be last, because the family may play the clip at once, which needs the fields set
  // above.
  Family(skillState).Begin();
}

bool Runner::PlaySkillClip() {
  const auto* skill = SkillRow(skillID);
  if (!skill) return false;
  GetAnimator().Set("SkillState", static_cast<float>(skill->animationParamater) * perTenThousand);
  GetAnimator().Set("State", static_cast<int>(skillState));
  GetAnimator().Play(stateName);
  return true;
}

bool Runner::HasPlayedSkillClip() const {
  return GetAnimator().HasPlayed(stateName);
}

void Runner::SkillUpdate() {
  Family(skillState).Frame();
}

void Runner::SkillDeactive(Record) {
  // `exchange` clears the flag, so a second call doesn't switch the camera off again.
  if (std::exchange(isSpecial, false)) DeactiveSpecialCamera();
  Family(skillState).End();
}

void Runner::DeactiveDefault(Record) {
  Worldmap_PC_State& machine = *controller->pcState;
  machine.InitSkillPartIndex();
  machine.SendUpdatePosition();
  machine.ResetAttack(true);
  // The skill can end before its clip has shown each hit. Those that are left are shown now.
  HitEventForce();
}
