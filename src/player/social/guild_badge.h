#pragma once
#include <cstdint>
#include <string>

// A hero's guild, as all players see it. All fields change together.
struct GuildBadge {
  std::uint64_t id = 0; // 0: the hero is in no guild
  std::string name{};
  std::uint32_t mark = 0;
};
