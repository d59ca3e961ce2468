#pragma once
#include <cstdint>

// The kinds of stages that a hero plays alone.
enum class eAdventureType : std::int32_t { Adeventure, SealStone, PERFORM = 5, INFERNO, MUTU };
