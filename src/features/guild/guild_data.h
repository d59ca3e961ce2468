#pragma once
#include <cstdint>
#include <set>
#include <string>

#include "protocol/guild/guild_war_state.h"

// The player's guild, as the server last told.
// Not built yet.
class GuildData {
 public:
  static std::string GuildName() { return {}; }
  static std::string GuildLeader() { return {}; }
  static void SetGuildWarState(GuildWarState /*state*/) {}

  static void ClearHostileGuilds() { hostileGuilds.clear(); }
  static void AddHostileGuild(std::uint64_t guildID) { hostileGuilds.insert(guildID); }
  static bool IsHostileGuild(std::uint64_t guildID) { return hostileGuilds.contains(guildID); }

 private:
  static inline std::set<std::uint64_t> hostileGuilds;
};
