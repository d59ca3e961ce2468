#include "combat/heroes/pc_skill.h"

namespace {

constexpr int families = 5, levels = 3;

// The ids of a class's skills. First come the normal levels of each family, then the first special skill of
// each family, then the other two of each.
struct Block {
  E_PC_SKILL first;
  E_PC_State animation;
};
constexpr Block blocks[] = {
    {E_PC_SKILL::SKILL_HUNDREDLONGCUT_1, E_PC_State::SKILL_HUNDREDLONGCUT},
    {E_PC_SKILL::SKILL_MACHO_SHIELDCHARGE1, E_PC_State::SKILL_MACHO_SHIELDCHARGE},
    {E_PC_SKILL::SKILL_ARCHER_ARROWRAIN1, E_PC_State::SKILL_ARCHER_ARROWRAIN},
    {E_PC_SKILL::SKILL_SORCERER_HEALBUF1, E_PC_State::SKILL_SORCERER_HEAL},
};

} // namespace

std::optional<SkillFamily> SkillFamily::Of(int skillId) {
  for (const Block& block : blocks) {
    const int first = static_cast<int>(block.first);
    if (skillId < first || skillId >= first + 2 * families * levels) continue;
    const auto skill = [&](int family, bool isSpecial, int level) {
      return SkillFamily{.animation = E_PC_State{static_cast<int>(block.animation) + family},
                         .isSpecial = isSpecial,
                         .level = level,
                         .mainID = first + family * levels};
    };

    int place = skillId - first;
    if (place < families * levels) return skill(place / levels, false, place % levels + 1);
    place -= families * levels;
    if (place < families) return skill(place, true, 1);
    place -= families;
    return skill(place / 2, true, place % 2 + 2);
  }
  return std::nullopt;
}
