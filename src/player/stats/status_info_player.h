#pragma once
#include <cstdint>

#include "player/stats/attribute_data.h"

// Stats that one source adds to a hero.
struct Status_Info_Player {
  using Field = float Status_Info_Player::*;
  // Returns the field for a stat id. Returns null for most stats that aren't plain numbers.
  static Field FieldOf(std::int32_t statId);
  static bool IsAttribute(std::int32_t statId);
  static bool IsCondition(std::int32_t statId);

  // Clears everything except the four body stats.
  void ClearOptionData();
  void ClearData() { *this = {}; }
  // Adds that share of the other stats. Leaves out attributes and conditions.
  void Add(const Status_Info_Player& other, float share);

  float strength = 0, dexterity = 0, intelligence = 0, vital = 0;

  float attackDamage = 0, minAttackDamage = 0, maxAttackDamage = 0;
  float attackDamage_addRate = 0, defencePoint_addRate = 0, healthPoint_addRate = 0;
  float criticalDamage_addRate = 0, minCriticalDamage = 0, maxCriticalDamage = 0;
  float defencePoint = 0, healthPoint = 0, criticalChance = 0;
  float attackSpeed = 0, moveSpeed = 0;
  float avoidRate = 0, immuneRate = 0;
  float hpRegen_value = 0, hpRegen_rate = 0, hpRegen_delayTime = 0;
  float reflectDamage_rate = 0;
  float stealHP_rate = 0;
  float resistRate_all = 0, resistRate_stun = 0, resistRate_freeze = 0;
  float resistRate_poison = 0, resistRate_bleeding = 0, resistRate_slow = 0;
  float normalAttack_addDamage = 0, skillAttack_addDamage = 0;
  float boss_addDamage = 0, boss_reduceHitDamage = 0;
  float criticalpPercentageRegist = 0, criticalpDamageRegist = 0;
  float commonMonster_addDamage = 0, commonMonsterReduceHitDamage = 0;
  float base_decreaseCooltime_rate = 0, attack_decreaseCooltime_rate = 0;
  float getItem_increaseRate = 0, getExp_increaseRate = 0, getGold_increaseRate = 0;
  float soul_up = 0;
  float pk_attack = 0, pk_defence = 0;
  float buff_result_itemDrop = 0, buff_result_bead = 0, buff_result_collect = 0, buff_guild_exp_gold = 0;

  AttributeMap attributeData{};
  ConditionMap conditionData{};
};
