#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date.h"

struct CharacterStatus;
struct CSPACKET_SINGLE_DUNGEON_COMBAT_INFO;
struct CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO;
struct Receive_Basic_Info_Combat;

// Screens of the arena's lobby. The first two show a row of rivals each, and also name the kind of a battle
// against these rivals.
enum class PVE_READY_STATE : std::int32_t { PVE_RANKING = 1, PVE_CHALLENGE_TIER_UP, PVE_BATTLE_READY };

// The player's standing in the arena, as the server sent it last, and what he has chosen for the next battle.
struct PVE_Data {
  using Rivals = std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO>;
  using Positions = std::array<std::int32_t, 4>; // the class at each start point

  static constexpr std::int32_t stageId = 40000001;

  static void Init(const Receive_Basic_Info_Combat& reply);
  static void SetPVE_Data(const CSPACKET_SINGLE_DUNGEON_COMBAT_INFO& info);
  static int SecondsOfSeason(); // until the season ends; 0 if the server hasn't sent that date
  static Rivals& RivalsOf(PVE_READY_STATE row);
  // Returns the heroes of a rival in the row `pve_battleType`, or an empty list if the row doesn't contain
  // him.
  static std::vector<CharacterStatus> GetRivalData(std::uint64_t userIdx);

  static inline std::int32_t curTierId = 0, curCharId = 0;
  static inline std::int64_t curRankPoint = 0, curRank = 0;
  static inline std::int32_t curGroupRank = 0; // the player's rank among the teams of the ranking row
  static inline std::int32_t CombatSeasonRank = 0; // 0 if the player has no rank
  static inline DateTime seasonEnd{}; // in universal time
  static inline std::int32_t curWinCount = 0, curWinStreakCount = 0;
  // Wins that count towards the reward of the day, and of the season.
  static inline std::int32_t curBattleRewardCnt = 0, curSeasonRewardCnt = 0;
  static inline bool isGetDailyReward = false, isGetSeasonReward = false;
  // Numbers of paid refreshes. The price of the next one depends on them.
  static inline std::int32_t curBattleResetCnt = 0, curChallengeResetCnt = 0;
  static inline float curTeamPower = 0;
  static inline bool isChallenge = false; // the player can fight for the next tier
  static Rivals listRivals, listChallengeRivals;

  static inline std::int32_t control_char_type = 0; // the class that the player steers
  static inline Positions player_start_position{};
  static inline std::int64_t pve_enemy_user_idx = 0;
  static inline std::string pve_enemy_nick_name = "TestTest";
  static inline PVE_READY_STATE pve_battleType{};
  static inline std::int32_t pve_startTierId = 0; // tier at the beginning of the battle
};
