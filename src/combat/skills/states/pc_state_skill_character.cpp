/*
 * Runs a skill from its table rows and turns events of its animation into effects and hits. A
 * start stores the skill's id, then InitState reads the values and SetAnimation starts the
 * animation. Skill_Effect_Setting later fetches the effect object, whose CommonSkill deals the
 * hits, so Skill_OneAttack and Skill_ContinuousAttack do nothing before that. The updates move
 * this object along with the hero and go to IDLE when the animation ends.
 */
#include "combat/skills/states/pc_state_skill_character.h"

#include "combat/skills/common_skill.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/skill_tables.h"

void PC_State_Skill_Character::Describe(Kind<PC_State_Skill_Character>& kind) {
  // No layout calls this.
  kind.Operation("Skill_RotateFollowChar_Start", &PC_State_Skill_Character::Skill_RotateFollowChar_Start);
  // No layout calls this.
  kind.Operation("Skill_RotateFollowChar_End", &PC_State_Skill_Character::Skill_RotateFollowChar_End);
}

void PC_State_Skill_Character::ActivateState(int skillId) {
  // Set both fields before the call below, because InitState and SetAnimation read them.
  m_skillid = skillId;
  skillState = GetSkillState(skillId);
  ActivateState();
}

void PC_State_Skill_Character::ActivateState() {
  PC_AbstractState::ActivateState();
  // The player's hero and the AI hero share this setup. The rune is added on this path alone.
  AI_ActivateState();
  SetActiveRune(m_skillid, true);
}

void PC_State_Skill_Character::DeactivateState() {
  PC_AbstractState::DeactivateState();
  ShowAura(true);
  SetActiveRune(m_skillid, false);
}

void PC_State_Skill_Character::UpdateCustom() {
  IdleAfter(stateName);
  FollowHero();
}

void PC_State_Skill_Character::AI_ActivateState() {
  InitState();
  ShowAura(false);
}

void PC_State_Skill_Character::AI_DeactivateState() {
  ShowAura(true);
}

void PC_State_Skill_Character::AI_UpdateCustom() {
  PC_AbstractState::AI_UpdateCustom();
  if (Reached(stateName)) SetState(E_PC_State::IDLE);
  FollowHero();
}

void PC_State_Skill_Character::InitState() {
  // Searched for until it is found, then kept. Without it, the methods that place effects return
  // early.
  if (!skillEffectParent) skillEffectParent = Object().Find("SkillEffectParent");
  const Skill_Info& info = unitData().dic_skillInfo[m_skillid];
  range = info.range;
  isKnock = info.isKnock;
  isKnockPer = info.isKnockPer;
  if (const auto* skill = SkillRow(m_skillid)) {
    stateName = SkillStateName(*skill);
    lastIndex = LastEffectIndex(*skill);
  }
  // This must come last, because SetAnimation compares the running animation with stateName.
  // Derived classes can replace it, as the counter-attack does with its waiting pose.
  SetAnimation();
}

void PC_State_Skill_Character::SetAnimation() {
  const auto* skill = SkillRow(m_skillid);
  if (!skill) return;
  animator().Set("SkillState", static_cast<float>(skill->animationParamater) * perTenThousand);
  animator().Set(hashData().paramMainState, static_cast<int>(skillState));
  // Play the state directly if the animation is still in it, because then no rule would restart it.
  if (animator().In(stateName)) animator().Play(stateName);
}

void PC_State_Skill_Character::ShowAura(bool show) {
  // Hidden at the start and shown again at the end. For a hero outside the demon form, both calls
  // do nothing.
  if (con->isDemonForm) con->EnableDemonFormAura(show);
}

void PC_State_Skill_Character::FollowHero() {
  // There is no object until the first effect event of the first use.
  if (!skillEffectObj) return;
  if (followsPosition) skillEffectObj->SetLocalPosition(Object().LocalPosition());
  if (followsRotation) skillEffectObj->SetLocalRotation(HeadingOf(Object().LocalRotation()));
}

void PC_State_Skill_Character::SetActiveRune(std::int32_t skillId, bool isSet) {
  if (GlobalUtil::GetCheckWorldmap()) return;
  const auto* skill = SkillRow(skillId);
  // The row is that of the first level in the skill's grade, and a skill without a row counts as
  // grade 0.
  const auto* level = SkillLevelRow(skillId, FirstLevelOfGrade(skill ? skill->skill_grade : 0));
  if (!level) return;
  // A whileCasting rune is set at the start and cleared at the end of the state. A
  // whileItsObjectLasts rune is just set here, so the end of the state leaves it active.
  if (level->apply_rune == RuneUse::whileCasting ||
      (isSet && level->apply_rune == RuneUse::whileItsObjectLasts))
    unitData().SetActiveRune(skillId, level->apply_rune, isSet);
}

void PC_State_Skill_Character::SetBtnNum() {
  // A skill and the special skill of the same slot share a button, so the index in either list is
  // the button's number. A skill found third gives 2. If it is in neither list, the old number
  // stays.
  for (const auto& ids : {unitData().skill_ID, unitData().special_skillID}) {
    const auto found = std::ranges::find(ids, m_skillid);
    if (found == ids.end()) continue;
    skillButtonNum = static_cast<int>(found - ids.begin());
    return;
  }
}

Ref<CommonSkill> PC_State_Skill_Character::HitArea() const {
  return skillEffectObj ? skillEffectObj->Get<CommonSkill>() : nullptr;
}

void PC_State_Skill_Character::Skill_Effect_Setting(int skillIndex) {
  if (!skillEffectParent) return;
  skillEffectObj =
      GetSkillEffect_Character(m_skillid, skillEffectParent->Position(), skillEffectParent->Rotation(),
                               skillIndex, skillIndex == lastIndex);
  const auto area = HitArea();
  // As an unsigned number, a negative index becomes huge and fails the check against the child
  // count.
  const auto index = static_cast<std::size_t>(skillIndex);
  if (!area || index >= skillEffectObj->ChildCount()) return;
  // All effects of the skill are children of one object with one hit area, so the area is set up
  // with the first effect and not again for the later ones.
  if (index == 0) {
    area->Activate(unitData());
    area->SetCommonSkillData(range, unitData().GetTargetTag_String());
  }
  const auto* effect = SkillEffectRow(m_skillid, index);
  if (!effect) return;
  EffectTransform(skillEffectObj->Child(index), *effect);
  // The flags hold for the whole object, so each later effect replaces those of the one before.
  // Animation events can also change them.
  followsPosition = effect->body_follow;
  followsRotation = effect->rotation_follow;
}

void PC_State_Skill_Character::FetchSkillObject(int effectIndex) {
  const auto index = static_cast<std::size_t>(effectIndex);
  const auto* effect = SkillEffectRow(m_skillid, index);
  if (!effect || !skillEffectParent || !EffectManager::instance) return;
  // This object isn't kept in skillEffectObj, so it neither follows the hero nor serves as the hit
  // area.
  const auto object = EffectManager::instance->Fetch(
      SkillEffectName(m_skillid, index), skillEffectParent->Position(), Object().Rotation(), false);
  if (!object) return;
  for (const auto& part : SkillObjectsOf(object)) part->Launch(unitData(), Object().Forward(), m_skillid);
  // The offset in the table is in the hero's own axes, so it has to be turned with him.
  object->SetPosition(object->Position() + Object().Rotation() * effect->position);
}

void PC_State_Skill_Character::AttachProjectileAttack(EffectType type) {
  if (!skillEffectParent) return;
  for (const auto& part :
       SkillObjectsOf(ShowEffect(type, skillEffectParent->Position(), Object().Rotation()))) {
    part->InitProjectile(type, -1);
    part->Launch(unitData(), Object().Forward(), m_skillid);
  }
}

void PC_State_Skill_Character::Skill_OneAttack(float angle) {
  const auto area = HitArea();
  if (!area) return;
  // An angle of -120 hits over 120 degrees with the skill's knock values. An angle of 120 covers
  // the same area without any knock.
  area->isknock = angle < 0 ? isKnock : Knock::none;
  area->isknockper = angle < 0 ? isKnockPer : 0;
  area->OneAttack(std::abs(angle));
}

void PC_State_Skill_Character::Skill_ContinuousAttack(int hitCount) {
  if (const auto area = HitArea()) area->PlayContinuousAttack(hitCount);
}
