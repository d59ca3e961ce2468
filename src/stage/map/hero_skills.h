#pragma once
#include <array>
#include <cstdint>

struct CharacterStatus;
struct TableDataSkillInfo;

// The skill on each of a hero's buttons; 0: none. The last entry is for his special action.
using ChosenSkills = std::array<std::int32_t, 6>;

// Returns the skills that the player has chosen for the hero's buttons.
ChosenSkills ChosenSkillsOf(const CharacterStatus& hero);
// Returns null if a row is missing.
const TableDataSkillInfo* SpecialActionOf(std::int32_t heroClass);
