#pragma once
#include <array>
#include <cstdint>

struct CharacterStatus;
struct TableDataSkillInfo;

// The skill on each of a hero's buttons, 0 for none. The last place is where his special action is shown.
using ChosenSkills = std::array<std::int32_t, 6>;

// Keys that name no place are passed over.
ChosenSkills ChosenSkillsOf(const CharacterStatus& hero);
// None when a row is missing.
const TableDataSkillInfo* SpecialActionOf(std::int32_t heroClass);
