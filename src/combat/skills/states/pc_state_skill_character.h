#pragma once
#include "combat/heroes/skill_clip_events.h"
#include "combat/heroes/states/pc_abstract_state.h"

class CommonSkill;

// Runs a class skill as its table rows say, for the state of the skill's slot. Events in the animation start
// effects and hits. The skill ends with its animation.
class PC_State_Skill_Character : public PC_AbstractState, public SkillClipEvents {
 public:
  static void Describe(Kind<PC_State_Skill_Character>& kind);

  void ActivateState(int skillId) override;
  void ActivateState() override;
  void DeactivateState() override;
  void StateHit(const Hit_Data& hitData) override { TakeStrike(hitData); }
  void UpdateCustom() override;
  void AI_ActivateState() override;
  void AI_DeactivateState() override;
  void AI_UpdateCustom() override;

  // A negative angle means that the hits can knock their targets.
  void Skill_OneAttack(float angle) override;
  void Skill_Effect_Setting(int skillIndex) override;
  void AttachProjectileAttack(EffectType type) override;
  void FetchSkillObject(int effectIndex) override;
  void Skill_ContinuousAttack(int hitCount) override;
  void Skill_FxRelease(int childIndex) override { unitData().NowReleaseSkill(m_skillid, childIndex); }
  void Skill_FollowChar_Start() override { followsPosition = true; }
  void Skill_FollowChar_End() override { followsPosition = false; }
  void Skill_RotateFollowChar_Start() { followsRotation = true; }
  void Skill_RotateFollowChar_End() { followsRotation = false; }

  std::int32_t m_skillid = 0;
  E_PC_State skillState = E_PC_State::NONE; // state that stands for the skill's family

 protected:
  virtual void SetAnimation();
  void SetBtnNum();

  std::string stateName; // name of the state in the animations
  int skillButtonNum = 0;

 private:
  void InitState();
  void SetActiveRune(std::int32_t skillId, bool isSet);
  void ShowAura(bool show);
  void FollowHero();
  Ref<CommonSkill> HitArea() const;

  Ref<SceneObject> skillEffectParent;
  Ref<SceneObject> skillEffectObj; // object with one child for each effect of the skill
  bool followsPosition = false, followsRotation = false; // the object follows the hero's position or rotation
  int lastIndex = 0; // index of the last effect
  float range = 0;
  int isKnock = 0, isKnockPer = 0;
};

// The catapult skill. The hero can use it a second time before the cool-time starts.
class PC_State_Skill_Archer_Catapult_Base : public PC_State_Skill_Character {
 public:
  static void Describe(Kind<PC_State_Skill_Archer_Catapult_Base>& kind);

  using PC_State_Skill_Character::ActivateState;
  void ActivateState(int skillId) override;
  // Call it when one of the hero's turrets disappears. Returns the number of turrets that are left.
  int ReleaseCatapult() { return aliveCount = std::max(aliveCount - 1, 0); }

 private:
  void InitCool();

  bool secondCastIsOpen = false;
  int aliveCount = 0;
};
