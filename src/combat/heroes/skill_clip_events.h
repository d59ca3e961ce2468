#pragma once
#include <cstdint>

#include "core/effects/effect_type.h"

// Receives the events in the animation of a skill. The skill's state implements it in stages, the
// skill runner in fields.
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
