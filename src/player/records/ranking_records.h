#pragma once
#include <cstdint>
#include <string>

#include "engine/base/date.h"

class JsonFields;
struct CSPACKET_Guild_Char_Unit_Injection;

// A row of the rankings by battle power and by experience.
struct RES_CharacterBattlePowerEntity {
  void Fields(JsonFields& io);

  std::string nick;
  std::string guildNick;
  std::int64_t charIdx = 0; // id of the user
  std::int32_t charType = 0;
  std::int32_t charLevel = 0;
  std::int32_t battlePower = 0; // value by which the players are ranked
  std::int64_t rankNum = 0;
};

// A row of the rankings of arena and free battle.
struct RES_CombatRankEntity : RES_CharacterBattlePowerEntity {
  void Fields(JsonFields& io);

  std::int32_t combatGradeId = 0;
  std::int64_t combatScore = 0;
  bool freeBattleCheck = false;
};

// Amounts that the player has given to the guild's war units.
struct RES_CharacterInjectionEntity {
  RES_CharacterInjectionEntity() = default;
  explicit RES_CharacterInjectionEntity(const CSPACKET_Guild_Char_Unit_Injection& given);
  void Fields(JsonFields& io);

  std::int64_t charIdx = 0;
  std::int32_t mercValue = 0; // soldiers
  std::int32_t mercBossValue = 0; // generals
  std::int32_t towerValue = 0;
  DateTime lastDate;
};
