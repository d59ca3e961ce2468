/*
 * Holds what a finished stage brings, as plain data with one struct per game mode. The modes that
 * hand out items inherit their list from WebStageRewards, so code that takes this base can handle
 * the items of each of them. The result of hero combat has only scores and flags, and stands
 * apart.
 */
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "player/items/base_items.h"
#include "player/stats/character_status.h"
#include "stage/run/stage_info.h"
#include "tables/rows/kinds/value_info.h"

// Results of stages in the format of the web server. `Gold` is what the player has afterwards.

struct WebStageRewards {
  // The items are shared, so copying a result does not copy them.
  std::vector<std::shared_ptr<BaseItem>> RewardItem;
};

struct RES_STORY_STAGE_RESULT : WebStageRewards {
  std::string Infos;
  std::int64_t Gold = 0;
  std::int32_t Exp = 0, NextExp = 0, IsLevelUp = 0, ClearGrade = 0, Stamina = 0;
  DateTime UseStamina;
  std::int32_t ClearTime = 0, NextStage = 0, PlayStage = 0;
  // Empty unless it was filled in, so test it before use.
  std::optional<StageInfo> CurrentStage;
  std::map<std::string, std::int32_t> PlayStageDic;
  std::vector<VInfo> LevelUpChar;
  std::vector<CharacterStatus> LevelUpInfos;
};

struct RES_TRIAL_TOWER_STAGE_RESULT : WebStageRewards {
  std::int64_t Gold = 0;
  std::int32_t ClearGrade = 0, Stamina = 0;
  DateTime UseStamina;
  std::int32_t ClearTime = 0, NextStage = 0;
};

struct RES_DAILY_DUNGEON_RESULT : WebStageRewards {
  std::int64_t Gold = 0;
  std::optional<CharacterStatus> Character;
};

struct RES_SEAL_STONE_STAGE_RESULT : WebStageRewards {
  std::int64_t Gold = 0;
  std::int32_t ClearGrade = 0, Exp = 0, NextStage = 0;
  std::optional<CharacterStatus> Leader, SubCharacter;
};

struct RES_GUILDWAR_ENEMY_ATTACK_RESULT : WebStageRewards {
  // A value of 2550 stands for 25.5 percent.
  std::int32_t Destroy = 0; // hundredths of a percent
};

struct RES_HERO_COMBAT_RESULT {
  std::int32_t GradeID = 0, GradeScore = 0, AddScore = 0;
  std::int32_t WinCount = 0, SuccScore = 0, DailyScore = 0, SeasonScore = 0;
  bool DailyCombatReward = false, SeasonCombatReward = false, IsGradeUp = false;
};
