#pragma once
#include <cstdint>
#include <string>

// What all see of a hero's guild. Its parts come and go together.
struct GuildBadge {
  std::uint64_t id = 0; // 0: he is in none
  std::string name{};
  std::uint32_t mark = 0;
};
