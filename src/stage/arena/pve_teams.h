#pragma once
#include <array>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "player/stats/character_status.h"

struct CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO;

// Teams of the arena, with the data that the arena's lobby shows.

struct PVE_ChallengeCharactersData {
  std::int64_t char_guid = 0; // nothing reads this
  std::int32_t char_id = 0; // the class; 0 in an empty place
  std::int32_t char_lv = 0;
  float char_power = 0;
  std::array<std::int32_t, 5> char_skill{};
};

struct PVE_ChallengeReadyInfo {
  bool isMyTeam = false;
  std::int64_t user_idx = 0;
  std::int64_t rank = 0;
  std::string team_name{}; // nickname of the owner, which identifies the team
  float team_power = 0;
  std::int32_t leader_id = 0;
  std::int64_t point = 0;
  bool isWin = false; // the player has beaten this team
  std::vector<PVE_ChallengeCharactersData> char_data{};
};

// Returns true if heroes of this class fight in the arena. The edition KW only admits swordsmen.
bool FightsInArena(std::int64_t heroClass);
// Returns the heroes of the server's record, without its empty places. `leader` is the class of the hero who
// leads the team.
std::vector<CharacterStatus> HeroesOf(std::span<const CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO> team,
                                      std::int64_t leader);
PVE_ChallengeReadyInfo TeamOf(const CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO& rival);
// Returns the player's team, with a place for each of the four classes.
PVE_ChallengeReadyInfo OwnTeam();

// Limits the teams' points to `ceiling`. Returns the indices of the teams from the last rank to the first,
// sorted by points and then by power. The team named `ownName` ranks above all others with the same points.
std::vector<std::size_t> RankTeams(std::vector<PVE_ChallengeReadyInfo>& teams,
                                   std::optional<std::int64_t> ceiling, std::string_view ownName);

// Invented teams for a client without a server.
struct PVE_TestTeam {
  std::string name;
  CharacterStatus leader;
  std::array<std::int32_t, 3> numbers{};
};
std::vector<PVE_TestTeam> CreateTestRandomCharacter(int first, int count);
std::vector<std::shared_ptr<BaseEquipItem>> CreateTestEquipParts(int classIndex);
