#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/events/event_params.h"
#include "player/items/item_kinds.h"
#include "player/stats/character_status.h"
#include "tables/rows/value_info.h"

namespace CommonClass {

// How a stage ended, as its result window shows it.
struct StageResultInfo {
  std::int64_t Gold = 0; // held after the stage
  std::int64_t beforeHaveGold = 0;
  std::int64_t Exp = 0; // gained
  std::int32_t ClearGrade = 0; // stars
  std::int32_t ClearTime = 0; // seconds
  std::vector<VInfo> LevelUpChar; // classes, with the levels that they gained
  std::vector<CharacterStatus> LevelUpInfos, listCharOriginStat; // the heroes after and before
  SharedItems lst_reward_item;
  EventParamInGamePlayCount singleDungeonPlayData;

  // The arena.
  std::int32_t GradeID = 0; // the tier
  std::int64_t GradeScore = 0;
  std::int32_t AddScore = 0;
  std::int32_t SuccScore = 0; // wins in a row
  std::int32_t ClearType = 0;
  std::int32_t CombatType = 0;
  std::map<std::int32_t, std::vector<std::int32_t>> dicKillCount; // by class

  // The guild war.
  std::string attacker, defender;
  std::int32_t destroyed_rate = 0; // percent
};

} // namespace CommonClass
