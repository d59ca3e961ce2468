#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/base/math.h"
#include "tables/rows/table_data.h"

// A skill of a hero or monster.
struct TableDataSkillInfo : ITableData {
  std::string name_eng;
  std::string name_kor;
  std::int32_t skill_job = 0;
  std::string type;
  std::int32_t skill_group = 0;
  std::int32_t skill_grade = 0;
  std::int32_t TypeProjectile = 0;
  std::string icon_path;
  std::string preview_path;
  std::string desc;
  std::array<std::int32_t, 8> prefabs{}; // effects that it spawns, 0 for none
  std::int32_t max_skill_id = 0; // the last of its chain of upgrades
  std::int32_t rangeType = 0;
  std::int32_t equip_skillBook = 0;
  std::int32_t local_type = 0; // the figure that the upgrade window shows
  std::int32_t passive_group_id = 0;
  std::int32_t passive_group_index = 0;
  std::int32_t passive_statusViewCount = 0;
  std::int32_t animationParamater = 0;
  std::string dungeon_reinforce_desc;
  std::string skill_upgrade_desc;
  std::int32_t needSkillIndex = 0;
  std::int32_t needSkillLevel = 0;
  void Columns(Cells& cells) override;
};

// A skill at a level; the second key is the level.
struct TableDataSkillLevelUp : ITableDataTwokey {
  std::int32_t skill_maxLv = 0;
  std::int32_t upgradeID = 0; // above 0: the skill that it becomes after its last level
  std::int32_t upgrade_skillPoint_value = 0;
  std::int32_t upgradeSkillPointType = 0;
  std::int32_t return_skillPoint = 0;
  std::int32_t reset_costType = 0;
  std::int32_t reset_costValue = 0;
  float coolTime = 0;
  std::int32_t adddmg_per = 0; // in ten-thousandths
  std::array<std::int32_t, 5> hitCount{}; // hits of each section of the attack
  std::int32_t Isknock = 0;
  std::int32_t status_id = 0;
  float status_value = 0;
  std::int32_t status_lifeTime = 0;
  std::int32_t summonObject = 0;
  std::array<std::int32_t, 3> runeID{};
  std::int32_t skill_level_desc = 0;
  std::int32_t skill_next_level_desc = 0;
  std::int32_t material_id = 0;
  std::int32_t material_count = 0;
  std::int32_t wealth_id = 0;
  std::int32_t wealth_count = 0;
  float range = 0;
  std::int32_t IsknockPer = 0;
  std::int32_t status_per = 0;
  std::int32_t totalHitCount = 0;
  std::int32_t apply_target = 0; // 2 the other side, 3 the own side, 4 everybody
  std::int32_t apply_rune = 0;
  std::array<std::int32_t, 5> hitAngle{};
  std::array<float, 5> moveDistance{}; // 200 units are a metre

  // Returns how far a monster's attack hits, in metres: also a hero who has just backed out of its range.
  float MonsterReach() const { return range + 0.6f; }
  void Columns(Cells& cells) override;
};

// A rune at a level; the second key is the level.
struct TableDataBaseRune : ITableDataTwokey {
  std::string name_kor;
  std::string desc;
  std::string icon_name;
  std::int32_t max_lv = 0;
  std::int32_t rune_unlock_lv = 0;
  std::int32_t upgrade_skillPoint_value = 0;
  std::int32_t return_skillPoint = 0;
  std::int32_t reset_costType = 0;
  std::int32_t reset_costValue = 0;
  std::int32_t statusID = 0;
  float statusValue = 0;
  void Columns(Cells& cells) override;
};

// A skill that a class can learn.
struct TableDataSkillList : ITableData {
  std::int32_t skillID = 0;
  std::string jobID;
  std::int32_t skillType = 0;
  std::int32_t skillIndex = 0;
  std::int32_t unlockLevel = 0;
  std::int32_t unlockJobStep = 0;
  void Columns(Cells& cells) override;
};

// A skill of which every class has a variant.
struct TableDataCommonSkill : ITableData {
  std::int32_t char_id = 0;
  std::string type;
  std::array<std::int32_t, 3> addDamage{};
  std::int32_t isKnock = 0;
  std::int32_t isKnock_per = 0;
  std::int32_t isKnock_dis = 0;
  void Columns(Cells& cells) override;
};

// An effect that skills spawn, and its place.
struct TableDataBaseInfoSkillEffect : ITableData {
  std::string name_eng;
  std::string prefab_path;
  Vec3 position{};
  Vec3 rotation{};
  Vec3 scale{};
  bool body_follow = false; // moves with the caster
  bool rotation_follow = false; // turns with the caster
  void Columns(Cells& cells) override;
};

// A book that adds random options to a skill: a chance, a duration and a value.
struct TableDataSkillSecretBook : ITableData {
  std::string local_name;
  std::int32_t grade = 0;
  std::int32_t status_id = 0;
  std::int32_t status_per_id = 0;
  std::int32_t status_per_min = 0;
  std::int32_t status_per_max = 0;
  std::int32_t status_lifeTime_id = 0;
  std::int32_t status_lifeTime_min = 0;
  std::int32_t status_lifeTime_max = 0;
  std::int32_t status_value_id = 0;
  std::int32_t status_value_min = 0;
  std::int32_t status_value_max = 0;
  std::string local_status_per_title;
  std::string local_status_lifeTime_title;
  std::string local_status_value_title;
  std::string local_status_per_notation;
  std::string local_status_lifeTime_notation;
  std::string local_status_value_notation;
  std::string local_status_per_makeItem;
  std::string local_status_lifeTime_makeItem;
  std::string local_status_value_makeItem;
  std::int32_t sell_type = 0;
  std::int32_t sell_value = 0;
  std::string icon_name;
  std::string bg_small;
  std::string bg_big;
  std::int32_t add_rate_make = 0;
  std::int32_t item_category = 0;
  std::string item_desc;
  std::int32_t type = 0;
  std::int32_t item_group = 0;
  std::int32_t item_group_sub = 0;
  std::string sub_name;
  std::int32_t warehouse_use = 0;
  std::int32_t max_mount = 0;
  void Columns(Cells& cells) override;
};
