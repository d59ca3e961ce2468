#pragma once
#include <cstdint>

#include "core/effects/effect_type.h"

// What the clip of a skill asks of whoever plays it: the skill's state in a stage, the skill runner in a
// field.
class SkillClipEvents {
 public:
  virtual void Skill_OneAttack(float angle) = 0;
  virtual void Skill_Effect_Setting(int skillIndex) = 0;
  virtual void AttachProjectileAttack(EffectType type) = 0;
  virtual void FetchSkillObject(int index) = 0;
  virtual void Skill_ContinuousAttack(int hitCount) = 0;
  virtual void Skill_FxRelease(int childIndex) = 0;
  virtual void Skill_FollowChar_Start() = 0;
  virtual void Skill_FollowChar_End() = 0;

 protected:
  ~SkillClipEvents() = default;
};
