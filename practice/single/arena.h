#pragma once
#include "practice/single/single_play.h"

namespace practice {

// An opponent in the arena, who is made up.
struct Rival {
  std::uint64_t id = 0;
  std::string nickname;
  std::int64_t points = 0;
  std::int32_t leader = 0;
  std::vector<Hero> heroes; // one of each class
  bool isBeaten = false;

  // Saves only the heroes' level, and creates the heroes again when loading.
  void Layout(StateCodec& io);
};

// A player's tier, points and opponents in the arena.
struct ArenaStanding {
  struct Row {
    std::vector<Rival> rivals;
    std::uint32_t refreshes = 0; // paid refreshes of today
    void Layout(StateCodec& io) { io(rivals, refreshes); }
  };
  struct WinReward {
    std::uint16_t wins = 0;
    bool isTaken = false;
    void Layout(StateCodec& io) { io(wins, isTaken); }
  };
  static constexpr std::string_view savedAs = "arena";
  void Layout(StateCodec& io) {
    io(tier, points, wins, streak, daily, season, hasChangedTier, ranking, challenge, rivalsMade, day,
       hasSeasonReward, paidTier);
    // Older saves lack the last field.
    if (io.Reads() && paidTier == 0) paidTier = hasChangedTier ? tier - 1 : tier;
  }

  std::int32_t tier = 0;
  std::int64_t points = 0;
  std::uint32_t wins = 0, streak = 0;
  WinReward daily, season;
  bool hasChangedTier = false; // true until the player has claimed the reward for his new tier
  Row ranking, challenge;
  std::uint64_t rivalsMade = 0;
  std::uint64_t opponent = 0; // id of the rival in the present fight
  std::chrono::local_days day{};
  bool hasSeasonReward = false; // true if the reward was mailed, but the player wasn't notified yet
  std::int32_t paidTier = 0; // highest tier of the season whose reward was paid, or the first tier
};

// Returns the player's state, which tests may change.
ArenaStanding& StandingOf(Player& player);
// Counts the player's present fight as lost, because he didn't finish it.
void LoseDuel(Player& player);
// Returns the number of the season, which is the same for all players.
std::int64_t SeasonOf(std::chrono::local_days day);
std::int64_t DaysOfSeason(); // length of a season
std::int64_t DayOfSeason(std::chrono::local_days day); // 1 on the first day of a season
// Returns true if a season has ended with a reward of which the player wasn't notified yet. The next call
// returns false.
bool TakeSeasonUpdate(WorldService& world, WorldClient& client);

} // namespace practice
