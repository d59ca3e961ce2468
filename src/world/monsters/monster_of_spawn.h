#pragma once
#include <cstdint>
#include <optional>

// None when neither kind of spawn row has the id.
std::optional<std::int32_t> MonsterIdOfSpawn(std::int32_t zenID);
