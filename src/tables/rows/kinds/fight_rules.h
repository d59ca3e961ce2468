#pragma once
#include <cstdint>

// Numbers about fights and dungeons that client and server both use.

inline constexpr std::int32_t whollyImmune = 10000; // the `immuneRate` of monsters that can't be hurt
// Share of the hero's health that each hit of his thunder heals.
inline constexpr float healthFromThunder = 0.02f;
inline constexpr std::int32_t openedBySealStones = 1; // a value of `dungeonType`
// The `boss_appear_type` of raids whose monsters come in waves.
inline constexpr std::int32_t appearsWithWaves = 4;
inline constexpr int worstRank = 6; // lowest rank for a won raid; the highest is 1
