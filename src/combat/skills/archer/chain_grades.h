#pragma once
#include "core/effects/effect_type.h"
#include "core/sound/sound_define.h"

// How a chain of arrows looks and sounds.
struct ChainGrade {
  EffectType firstLink;
  std::string_view sound;
};
inline constexpr ChainGrade chainGrades[] = {
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_1, SoundDefine::FX::CHAINARROW_1ST},
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_2, SoundDefine::FX::CHAINARROW_2ND},
    {EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_3, SoundDefine::FX::CHAINARROW_3RD},
};

// None for a skill of no grade.
inline const ChainGrade* ChainOf(int grade) {
  return grade >= 1 && grade <= std::ssize(chainGrades) ? &chainGrades[grade - 1] : nullptr;
}
