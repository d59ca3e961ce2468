#pragma once
#include <cstdint>
#include <optional>

// The server counts experience from the first level on: this is what such a total holds beyond the start of
// the level. None for a level that the table lacks.
std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total);
// Such a total as the player's data and his hero in the field keep it.
void SaveCharacterLevelInfo(int level, std::int64_t total);
// The same, and the gauge shows it.
void TakeExp(int level, std::int64_t total);
