#pragma once
#include <cstdint>
#include <optional>

// The server counts experience from the first level on. Returns the part of such a total that belongs to this
// level, or `nullopt` if the table has no such level.
std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total);
// Stores the level and the total experience in the hero's record. Does nothing if the table has no such
// level.
void StoreExperience(int level, std::int64_t total);
