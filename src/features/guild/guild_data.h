#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "protocol/guild/guild_war_state.h"

struct Receive_Guild_Tower_Info;
struct Receive_HeroGuildInfo;

struct Receive_HeroDetailInfo;
struct Receive_Lobby_HeroDetailInfo;

// A rank in a guild; the last one is that of an outsider.
enum class GuildPosion : std::int32_t { MEMBER, SUBLEADER, LEADER, NUM };

// The player's guild, as the server last told.
// Not built yet.
class GuildData {
 public:
  static void Reset() { ClearHostileGuilds(); }
  static bool IsGuild() { return false; }
  static std::int32_t Level() { return 0; }
  static GuildWarState GetGuildWarState() { return GuildWarState::NONE; }
  static std::shared_ptr<Receive_Guild_Tower_Info> GetGuildTowerInfoDataContainer() { return {}; }
  static std::string GuildName() { return {}; }
  static std::string GuildLeader() { return {}; }
  static bool IsGuildLeader() { return false; }
  static bool IsGuildSubLeader() { return false; }
  static bool IsGuildMember() { return false; }
  static bool GetIsApproval() { return false; } // somebody asks to join
  static void SetData(const Receive_Lobby_HeroDetailInfo& /*load*/) {}
  static void SetData(const Receive_HeroDetailInfo& /*load*/) {}
  static void SetGuildWarState(GuildWarState /*state*/) {}

  static void ClearHostileGuilds() { hostileGuilds.clear(); }
  static void AddHostileGuild(std::uint64_t guildID) { hostileGuilds.insert(guildID); }
  static bool IsHostileGuild(std::uint64_t guildID) { return hostileGuilds.contains(guildID); }

  static void SetData(const Receive_HeroGuildInfo&) {}
  static inline bool isAttended = false; // today

 private:
  static inline std::set<std::uint64_t> hostileGuilds;
};
