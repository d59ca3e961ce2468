#pragma once
#include <array>
#include <cstdint>

// Stat points that were bought: ThisHero().Of<BoughtStats>().
struct BoughtStats {
  std::array<std::uint32_t, 4> potionStatus{}; // by stat
};
