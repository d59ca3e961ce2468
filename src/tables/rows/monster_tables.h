#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/kinds/unit_stats.h"
#include "tables/rows/table_data.h"

// A monster of the stages.
struct TableDataBaseMonster : ITableData {
  std::string name_kor;
  std::int32_t isfixskill = 0;
  std::string image_name;
  std::string prefabname;
  std::string sprite_name_1;
  std::string material_name; // "0": none
  std::string sprite_name_dispose;
  std::string sprite_name_g;
  void Columns(Cells& cells) override;
};

// The strength of a monster.
struct TableDataMonsterInfo : ITableData {
  std::string type;
  std::int32_t attribute = 0;
  std::int32_t level = 0;
  float minAttackDamage = 0;
  float maxAttackDamage = 0;
  float attackSpeed = 0;
  float defencePoint = 0;
  float minCriticalDamage = 0;
  float maxCriticalDamage = 0;
  float criticalChance = 0;
  float moveSpeed = 0;
  float healthPoint = 0;
  float healthPointMount = 0;
  float healthPointRate = 0;
  float resistRate_stun = 0;
  float resistRate_slow = 0;
  float resistRate_poison = 0;
  float resistRate_bleed = 0;
  float resistRate_freeze = 0;
  float avoidRate = 0;
  float reflectRate = 0;
  float immuneRate = 0;
  std::int32_t dropGold = 0;
  float dropGoldChance = 0;
  std::int32_t dropExp = 0;
  float dropEXPChance = 0;
  std::int32_t dropHP = 0;
  float dropHPChance = 0;
  std::int32_t dropMP = 0;
  float dropMPChance = 0;
  std::int32_t dropShinmu = 0;
  float dropShinmuChance = 0;
  float around_checktime = 0;
  std::int32_t battlePoint = 0;
  std::int32_t dropSkill_1 = 0;
  float dropSkill_1_Chance = 0;
  std::int32_t dropSkill_2 = 0;
  float dropSkill_2_Chance = 0;
  std::int32_t dropSkill_3 = 0;
  float dropSkill_3_Chance = 0;
  std::vector<DropOrbInfo> lst_orbInfo; // all eight, also those without an orb
  std::int32_t element_type = 0;
  std::int32_t element_value = 0;
  std::int32_t race_atk_type = 0;
  std::int32_t race_atk_value = 0;
  std::int32_t human_def_value = 0;
  std::int32_t dragon_def_value = 0;
  std::int32_t demon_def_value = 0;
  std::int32_t taoist_def_value = 0;
  std::string element_ui;
  std::string race_ui;
  std::int32_t resistRate_electric = 0;
  std::int32_t resistTime_poison = 0;
  std::int32_t resistTime_bleed = 0;
  std::int32_t resistTime_freeze = 0;
  std::int32_t resistTime_stun = 0;
  std::int32_t resistTime_slow = 0;
  std::int32_t resistTime_electric = 0;
  std::int32_t resistDmg_poison = 0;
  std::int32_t resistDmg_bleed = 0;
  std::int32_t resistDmg_freeze = 0;
  std::int32_t resistDmg_slow = 0;
  std::int32_t resistDmg_electric = 0;
  std::int32_t main_class = 0;
  std::int32_t sub_class = 0;
  void Columns(Cells& cells) override;
};

// A monster of the fields.
struct TableDataWorldMonster : ITableData {
  std::string prefabName;
  std::string localizeName;
  std::string korName;
  std::int32_t monsterType = 0;
  std::int32_t attackType = 0;
  float walkspeed = 0;
  float movespeed = 0;
  std::int32_t level = 0;
  float attackspeed = 0;
  std::int32_t immuneRate = 0; // in ten-thousandths
  std::int32_t resistRate_knockback = 0;
  std::int32_t resistRate_knockout = 0;
  std::int32_t resistRate_knockair = 0; // not 0: can't be knocked into the air
  std::string skillid1;
  std::string skillid2;
  std::string skillid3;
  std::int32_t monsterclass = 0;
  std::int32_t normalattackid = 0;
  std::int32_t sideType = 0;
  std::int32_t exceptionType = 0;
  std::int32_t animstateType = 0;
  std::int32_t monstersubclass = 0;
  std::string materialname; // "0": none
  std::int32_t movable = 0; // 1: it doesn't move
  std::int32_t knockable = 0;
  std::string element_sprite_name;
  std::string tribe_text;
  std::string thumbnail_path;
  std::string fx_appear_path;
  std::string fx_die_path;
  float grabDistance = 0;
  std::array<std::string, 2> weakAttribute; // "0": none
  void Columns(Cells& cells) override;
};

// An object in a stage that can be broken.
struct TableDataBaseGadget : ITableData {
  std::int32_t id = 0;
  std::string name_kor;
  std::string prefabname;
  std::int32_t soul_use = 0;
  void Columns(Cells& cells) override;
};

// The loot of a broken object.
struct TableDataGadgetStatus : ITableData {
  std::int32_t gold = 0;
  std::int32_t exp = 0;
  std::int32_t hp = 0;
  std::int32_t mp = 0;
  std::int32_t shinmu = 0;
  std::int32_t skill_1 = 0;
  std::int32_t skill_2 = 0;
  std::int32_t skill_3 = 0;
  std::int32_t index = 0; // stays 0
  void Columns(Cells& cells) override;
};

// A tower, soldier or general of the guild war; also a row of the stages' monsters.
struct TableDataBaseInfoWarUnit : ITableData {
  static constexpr int max_level = 50;
  std::string type; // "tower", "merc" or "mboss"
  std::string attribute;
  std::int32_t status_id = 0; // added to the unit's level, this is the id of the row with its stats
  std::string desc;
  std::int32_t regen_time = 0;
  void Columns(Cells& cells) override;
};

// The abilities of a war unit at a level, and the price of reaching it; the second key is the level.
struct TableDataLevelUpExpWarUnit : ITableDataTwokey {
  std::int32_t group_id = 0;
  std::string name;
  std::int32_t skillid_01 = 0;
  std::int32_t skill01_cool = 0;
  std::int32_t skillid_02 = 0;
  std::int32_t skill02_cool = 0;
  std::int32_t skillid_03 = 0;
  std::int32_t skill03_cool = 0;
  std::int32_t status_id = 0;
  std::int32_t type = 0;
  std::int32_t upgrade_cost = 0;
  std::int32_t material_id = 0;
  std::int32_t material_value = 0;
  std::int32_t type_nid = 0;
  std::int32_t unlock_type = 0;
  std::int32_t unlock_id = 0;
  std::int32_t unlock_value = 0;
  void Columns(Cells& cells) override;
};
