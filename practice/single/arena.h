#pragma once
#include "practice/single/single_play.h"

namespace practice {

// A made-up player of the arena.
struct Rival {
  std::uint64_t id = 0;
  std::string nickname;
  std::int64_t points = 0;
  std::int32_t leader = 0;
  std::vector<Hero> heroes; // one of each class
  bool isBeaten = false;

  // His heroes are made anew, as strong as before.
  void Layout(StateCodec& io);
};

// Where a player stands in the arena.
struct ArenaStanding {
  struct Row {
    std::vector<Rival> rivals;
    std::uint32_t refreshes = 0; // paid ones, today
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
       hasSeasonReward);
  }

  std::int32_t tier = 0;
  std::int64_t points = 0;
  std::uint32_t wins = 0, streak = 0;
  WinReward daily, season;
  bool hasChangedTier = false; // and not yet claimed the reward for it
  Row ranking, challenge;
  std::uint64_t rivalsMade = 0;
  std::uint64_t opponent = 0; // in the running battle
  std::chrono::local_days day{};
  bool hasSeasonReward = false; // in the mail, and not yet told
};

// For tests to change, too.
ArenaStanding& StandingOf(Player& player);
// All players have the same seasons.
std::int64_t SeasonOf(std::chrono::local_days day);
// Whether one has ended with a reward that the player hasn't heard of.
bool TakeSeasonNews(WorldService& world, WorldGuest& guest);

} // namespace practice
