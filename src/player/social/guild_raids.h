#pragma once
#include <cstdint>
#include <vector>

struct Receive_GuildRaidInfo;
struct Receive_GuildRaid_Open;
struct Receive_GuildRaid_Unlock;

// The raids that the player's guild has unlocked, and the one that is open, as the server sent them last.
class GuildRaids {
 public:
  static void Set(const Receive_GuildRaidInfo& raids);
  static void Unlock(const Receive_GuildRaid_Unlock& raid);
  static void Open(const Receive_GuildRaid_Open& raid);

  static bool IsUnlocked(std::int32_t raid);
  static bool IsOpen(std::int32_t raid) { return raid == openRaid && SecondsOpen() > 0; }
  static bool IsAnyOpen() { return SecondsOpen() > 0; }
  static std::int64_t SecondsOpen(); // until the open raid closes, by the server's clock

 private:
  static inline std::vector<std::uint32_t> unlocked;
  static inline std::int32_t openRaid = 0;
  static inline std::uint64_t finishTime = 0; // seconds since 1970
};
