#pragma once
#include <set>

#include "practice/world_service.h"

// The free battle: a zone in which every hero fights for himself, at its hours.
namespace practice {

inline constexpr vector2 battleGround{100, 128}; // where the server's people wait for rivals

// What a player has achieved in it today, with all his heroes.
struct BattleRecord {
  static constexpr std::string_view savedAs = "free battle";
  void Layout(StateCodec& io) { io(day, score, kills, deaths, claimed); }

  std::chrono::local_days day;
  std::uint32_t score = 0, kills = 0, deaths = 0;
  std::set<std::uint32_t> claimed{}; // rewards
};
BattleRecord& RecordOf(const WorldService& world, Player& player);

// And in the whole season.
struct BattleSeason {
  static constexpr std::string_view savedAs = "free battle season";
  void Layout(StateCodec& io) { io(points, hasReward); }

  std::uint64_t points = 0;
  bool hasReward = false; // of the last one, in the mail, and not yet told
};
std::uint64_t SeasonPointsOf(Player& player);

// The last ten minutes of each half hour, until the news or an option say otherwise.
struct BattleHours {
  std::optional<bool> announced;
};
bool IsBattleTime(WorldService& world);
// What one of the server's people does instead of strolling; 0 when there is nobody for him to fight, or how
// long he waits then.
double Brawl(WorldService& world, Place& place, Player& person);

} // namespace practice
