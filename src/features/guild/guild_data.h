#pragma once
#include <cstdint>
#include <string>

enum class GuildWarState : std::int32_t {
  NONE,
  RECRUITMENT,
  PARTICIPATION,
  WAITING,
  MATCHING,
  MAINTENANCE,
  BATTLE_START,
  BATTLE,
  ENDED,
  MAX
};

// The player's guild, as the server last told.
class GuildData {
 public:
  static std::string GuildName() { return {}; }
  static std::string GuildLeader() { return {}; }
  static void SetGuildWarState(GuildWarState /*state*/) {}
};
