#pragma once
#include <cstdint>
#include <optional>

// Returns the monster of a spawn, or `nullopt` if neither table of spawns has the id.
std::optional<std::int32_t> MonsterIdOfSpawn(std::int32_t zenID);
