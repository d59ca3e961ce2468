#pragma once
#include "engine/scene/object.h"

NAMED_ENUM(OrbType, std::int32_t, NONE, GOLD, EXP, HP, MP, SHINMU, SKILL_A, SKILL_B, SKILL_C, SKILL_D,
           SKILL_E, MAX)

// Lets orbs fly to the hero. Not built yet.
class SoulManager : public Component {
 public:
  static inline Ref<SoulManager> instance;

  void Active(const Vec3& /*position*/, OrbType /*type*/, int /*power*/) {}
};
