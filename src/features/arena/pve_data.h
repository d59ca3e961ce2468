#pragma once
#include <cstdint>

// What the client knows of the arena.
// Not built yet.
struct PVE_Data {
  static inline std::int32_t pve_startTierId = 0; // when the battle began
};
