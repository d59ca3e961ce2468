#pragma once
#include "combat/skills/skill_object.h"

// The hit area of a hero's skill that is made of effects. Not built yet.
class CommonSkill : public SkillObject {
 public:
  static void Describe(Kind<CommonSkill>& kind) { kind.Extends<SkillObject>(); }
};

// The same in a field. Not built yet.
class CommonSkill_World : public SkillObject {
 public:
  static void Describe(Kind<CommonSkill_World>& kind) { kind.Extends<SkillObject>(); }
};
