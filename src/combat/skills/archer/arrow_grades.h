#pragma once
#include "core/effects/effect_type.h"
#include "core/sound/sound_define.h"

// Effect and sound of the skill "chain arrow" at one grade.
struct ChainGrade {
  EffectType firstLink;
  std::string_view sound;
};
inline constexpr ChainGrade chainGrades[] = {
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_1, SoundDefine::FX::CHAINARROW_1ST},
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_2, SoundDefine::FX::CHAINARROW_2ND},
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_3, SoundDefine::FX::CHAINARROW_3RD},
};

// Returns null if `grade` isn't 1 to 3.
inline const ChainGrade* ChainOf(int grade) {
  return grade >= 1 && grade <= std::ssize(chainGrades) ? &chainGrades[grade - 1] : nullptr;
}

// Returns the sound of an explosion arrow of grade 1 to 3. If `isFirst`, it is the explosion of the arrow
// itself, otherwise one of the smaller explosions that follow.
inline std::string_view ExplosionSound(int grade, bool isFirst) {
  using FX = SoundDefine::FX;
  if (grade == 2) return isFirst ? FX::EXPLOSION_BOOM2ND : FX::EXPLOSION_BOOMSMALL2ND;
  if (grade == 3) return isFirst ? FX::EXPLOSION_BOOM3RD : FX::EXPLOSION_BOOMSMALL3RD;
  return FX::EXPLOSION_BOOM1ST;
}
