#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/kinds/unit_stats.h"
#include "tables/rows/table_data.h"

// A class of heroes.
struct TableDataBaseCharacter : ITableData {
  std::string name_eng;
  std::string name_kor;
  std::int32_t baseWeaponIndex = 0;
  std::int32_t limiteLevel = 0;
  std::int32_t skillPoint_buyLimit = 0;
  std::array<std::int32_t, 5> skillSlot_unlockLv{};
  std::string spritePath;
  std::string outgameprefabPath; // in town and menus
  std::string ingameprefabPath; // in stages and fields
  std::int32_t default_stage = 0;
  float base_move_speed = 0;
  float base_attack_speed = 0;
  std::string demonForm_sprite; // portrait while transformed
  std::int32_t attackStart_ID = 0; // the first hit of the combo; the others follow
  std::int32_t specialActionID = 0;
  std::string animatorController;
  std::int32_t chargeAttackID = 0;
  std::int32_t demonformID = 0;
  std::int32_t skillslot1_power_gauge = 0;
  std::int32_t skillslot2_power_gauge = 0;
  std::int32_t skillslot3_power_gauge = 0;
  std::int32_t transform_gauge = 0;
  std::int32_t bTypeAttackStartID = 0; // the first hit of the second combo
  std::int32_t inven_init = 0;
  std::int32_t inven_limit = 0;
  std::string fath_spritename_long;
  std::string fath_spritename_short;
  std::string fath_spritename_icon;
  std::int32_t leader_skill_id = 0;
  std::int32_t default_status_id = 0;
  std::int32_t default_status_value = 0; // a stat that every hero of the class has, in ten-thousandths
  std::int32_t warehouse_int = 0;
  std::int32_t warehouse_limit = 0;
  std::int32_t skillslot4_power_gauge = 0;
  std::int32_t skillslot5_power_gauge = 0;
  std::int32_t Add_Stat_Str = 0;
  std::int32_t Add_Stat_Dex = 0;
  std::int32_t Add_Stat_Int = 0;
  std::int32_t Add_Stat_Vit = 0;
  void Columns(Cells& cells) override;
};

// A step of a class's advancement; the second key is its number.
struct TableDataJobStep : ITableDataTwokey {
  std::int32_t step = 0;
  std::string stepName;
  std::string stepIcon;
  std::int32_t unlockLevel = 0;
  std::int32_t normalAttackCount = 0;
  std::int32_t chargeAttackCombo = 0;
  std::string stepDesc;
  std::string stepStatusDesc;
  std::string stepSpecialActionDesc;
  std::array<std::int32_t, 5> unlockActiveSkill{};
  std::array<std::int32_t, 5> unlockPassiveSkill{};
  std::int32_t specialActionID = 0;
  float ChargeCoolTime = 0;
  void Columns(Cells& cells) override;
};

// The stats of a hero of a class, and what he gains at a level; the second key is the level.
struct TableDataStatusInfo : ITableDataTwokey {
  std::int32_t attack_damage_max = 0;
  std::int32_t pvp_attack_rate = 0;
  std::int32_t pvp_defence_rate = 0;
  UnitStats status;
  std::int32_t strength = 0;
  std::int32_t dexterity = 0;
  std::int32_t intelligence = 0;
  std::int32_t vital = 0;
  std::int32_t up_strength = 0;
  std::int32_t up_dexterity = 0;
  std::int32_t up_intelligence = 0;
  std::int32_t up_vital = 0;
  std::int32_t status_point = 0;
  std::int32_t skill_point = 0;
  std::int32_t reset_status_cost_value = 0;
  std::int32_t reset_status_cost_type = 0;
  void Columns(Cells& cells) override;
};

// The gain from one point of a body stat, for one class. The second key is the body stat, 101 to 104.
struct TableDataStatusPoint : ITableDataTwokey {
  float atk_value = 0;
  std::vector<std::int32_t> target_Id;
  std::vector<float> target_value; // gain for each stat in `target_Id`
  void Columns(Cells& cells) override;
};

// A character who stands in a scene and serves or talks.
struct TableDataNPCPlayer : ITableData {
  std::int32_t npcID = 0;
  std::string prefabs;
  std::string localize_title;
  std::string localize_nickname;
  float pos_x = 0;
  float pos_y = 0;
  float pos_z = 0;
  float rotation_y = 0;
  float scale = 0;
  std::string sceneName;
  float dialogRadius = 0;
  float markRadius = 0;
  std::int32_t job = 0; // an NPC_REACTION
  void Columns(Cells& cells) override;
};

// A title that a hero can earn and wear.
struct TableDataBaseTitle : ITableData {
  std::int32_t id = 0;
  std::string name;
  std::string title_desc;
  std::string title_get_desc;
  std::int32_t grade = 0;
  std::array<std::int32_t, 5> title_type{};
  std::array<std::int32_t, 5> Title_Type_Job_Condition{};
  std::array<std::int32_t, 5> Title_Type_Condition{};
  std::array<std::int32_t, 5> Title_Type_Count{};
  std::array<std::int32_t, 10> option_type{};
  std::array<std::int32_t, 10> option_value{};
  std::string sprite_name;
  std::int32_t use_type = 0;
  std::int32_t type_get_desc = 0; // 0 shows title_get_desc as it is
  std::int32_t useTime = 0;
  std::string ImagePath; // shown on the name plate
  void Columns(Cells& cells) override;
};

// The experience that each level needs, in a single row.
struct TableDataLevelExp : ITableData {
  std::vector<std::int64_t> levelList;
  void Columns(Cells& cells) override;
};
