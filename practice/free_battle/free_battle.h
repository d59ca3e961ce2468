#pragma once
#include <set>

#include "practice/world_service.h"

// The free battle: a zone in which each hero fights for himself. It opens at certain hours.
namespace practice {

inline constexpr std::uint32_t bounty = 10; // duel coins for a slain hero, here and in fields
inline constexpr vector2 battleGround{100, 128}; // where bots wait for opponents

// A player's results in today's battles. All his heroes count.
struct BattleRecord {
  static constexpr std::string_view savedAs = "free battle";
  void Layout(StateCodec& io) { io(day, score, kills, deaths, claimed); }

  std::chrono::local_days day;
  std::uint32_t score = 0, kills = 0, deaths = 0;
  std::set<std::uint32_t> claimed{}; // rewards that were paid
};
// Returns the player's results of today. At the first call on a new day, mails the rewards of the last one
// that he hasn't claimed.
BattleRecord& RecordOf(WorldService& world, Player& player);

// A player's results in this season's battles.
struct BattleSeason {
  static constexpr std::string_view savedAs = "free battle season";
  void Layout(StateCodec& io) { io(points, hasReward); }

  std::uint64_t points = 0;
  // True if the reward for the last season was mailed, but the player wasn't notified yet.
  bool hasReward = false;
};
// `days` is the number of days of the season that have begun. Bots fight on each of them.
std::uint64_t SeasonPointsOf(Player& player, std::int64_t days);

// Open during the last ten minutes of each half hour, unless a debug command or an option says otherwise.
struct BattleHours {
  std::optional<bool> announced;
};
bool IsBattleTime(WorldService& world);
// Has a bot fight instead of strolling. Returns the seconds to wait before the next call, or 0 if there is
// nobody to fight.
double Brawl(WorldService& world, Place& place, Player& person);

} // namespace practice
