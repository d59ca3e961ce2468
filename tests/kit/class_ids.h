#pragma once
#include <cstdint>

#include "tables/rows/kinds/hero_class.h"

// The classes as the plain numbers that rows, records and messages hold.
inline constexpr auto warrior = static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD);
inline constexpr auto macho = static_cast<std::int32_t>(E_CHARACTER::Macho);
inline constexpr auto archer = static_cast<std::int32_t>(E_CHARACTER::BOW);
inline constexpr auto sorcerer = static_cast<std::int32_t>(E_CHARACTER::SORCERER);
inline constexpr auto spiritKnight = static_cast<std::int32_t>(E_CHARACTER::SHINMU);
