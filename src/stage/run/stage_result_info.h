#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/events/event_params.h"
#include "player/items/shared_item.h"
#include "player/stats/character_status.h"
#include "stage/run/stage_info.h"
#include "tables/rows/kinds/value_info.h"

struct CSPACKET_EQUIPITEMINFO;
struct CSPACKET_INVEN_COUNT_INFO;
struct CSPACKET_SKILLBOOKITEMINFO;
struct RES_DAILY_DUNGEON_RESULT;
struct RES_GUILDWAR_ENEMY_ATTACK_RESULT;
struct RES_HERO_COMBAT_RESULT;
struct RES_SEAL_STONE_STAGE_RESULT;
struct RES_STORY_STAGE_RESULT;
struct RES_TRIAL_TOWER_STAGE_RESULT;
struct Receive_Game_Finish_Combat;
struct Receive_Game_Finish_Endless;
struct Receive_Game_Finish_Grow;
struct Receive_Game_Finish_Memory;
struct Receive_Game_Finish_Week;
struct Receive_Guild_War_Battle_Result;

// Puts items that were won in single play into the bag, and returns them. There is no other message about
// them.
SharedItems KeepGains(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces,
                      const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                      const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);

namespace CommonClass {

// How a stage ended, as its result window shows it.
struct StageResultInfo {
  using KillCounts = std::map<std::int32_t, std::vector<std::int32_t>>; // whom each class has killed

  StageResultInfo() = default;
  // The constructors also update the player's gold, free plays and tickets.
  explicit StageResultInfo(const Receive_Game_Finish_Grow& reply);
  explicit StageResultInfo(const Receive_Game_Finish_Week& reply);
  explicit StageResultInfo(const Receive_Game_Finish_Endless& reply);
  explicit StageResultInfo(const Receive_Game_Finish_Memory& reply);
  explicit StageResultInfo(const Receive_Game_Finish_Combat& reply);
  explicit StageResultInfo(const Receive_Guild_War_Battle_Result& reply);

  // Results of the web server. These don't update the player's data.
  void SetData(const RES_STORY_STAGE_RESULT& record);
  void SetData(const RES_TRIAL_TOWER_STAGE_RESULT& record);
  void SetData(const RES_DAILY_DUNGEON_RESULT& record);
  void SetData(const RES_SEAL_STONE_STAGE_RESULT& record);
  void SetData(const RES_GUILDWAR_ENEMY_ATTACK_RESULT& record);
  void SetData(const RES_HERO_COMBAT_RESULT& record, std::int32_t clearType, std::int32_t combatType,
               KillCounts killCounts = {});

  std::int64_t Gold = 0, beforeHaveGold = 0; // held after and before the stage
  std::int64_t Exp = 0; // gained
  std::int32_t ClearGrade = 0; // stars
  std::int32_t ClearTime = 0; // seconds
  std::vector<VInfo> LevelUpChar; // classes, with the levels that they gained
  std::vector<CharacterStatus> LevelUpInfos, listCharOriginStat; // the heroes after and before
  SharedItems lst_reward_item;
  std::vector<std::string> mailed; // names of the prizes that were mailed because the bag is full
  EventParamInGamePlayCount singleDungeonPlayData;

  // The arena.
  std::int32_t GradeID = 0; // the tier
  std::int64_t GradeScore = 0;
  std::int32_t AddScore = 0;
  // number of wins: in total, in a row, today, and in this season
  std::int32_t WinCount = 0, SuccScore = 0, DailyScore = 0, SeasonScore = 0;
  bool DailyCombatReward = false, SeasonCombatReward = false; // the reward has been taken
  bool IsGradeUp = false;
  std::int32_t ClearType = 0;
  std::int32_t CombatType = 0;
  KillCounts dicKillCount;

  // The guild war.
  std::string attacker, defender;
  std::int32_t destroyed_rate = 0; // percent

  // Only sent by the web server.
  std::string Infos;
  std::int32_t NextExp = 0, IsLevelUp = 0, Stamina = 0;
  DateTime UseStamina;
  std::int32_t NextStage = 0, PlayStage = 0;
  std::optional<StageInfo> CurrentStage;
  std::map<std::string, std::int32_t> PlayStageDic;
};

} // namespace CommonClass
