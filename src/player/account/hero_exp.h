#pragma once
#include <cstdint>
#include <optional>

// The server counts experience from the first level on: this is what such a total holds beyond the start of
// the level. None for a level that the table lacks.
std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total);
// Level and total, in the hero's record. A level that the table lacks changes nothing.
void StoreExperience(int level, std::int64_t total);
