#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "tables/rows/table_data.h"

// An equipment item's gains for each level, and the costs of the next level and of the next grade.
struct TableDataItemLevelUpInfo : ITableData {
  std::string name_eng;
  std::string name_kor;
  std::int32_t grade = 0;
  std::int32_t atkDmg_min = 0;
  std::int32_t atkDmg_max = 0;
  std::int32_t option_main_value = 0;
  std::array<float, 3> option_sub_value{};
  std::int32_t levelup_goldCost = 0;
  std::int32_t upgrade_id = 0;
  std::int32_t upgrade_goldCost = 0;
  std::int32_t upgrade_stone_id = 0;
  std::int32_t upgrade_stone_value = 0;
  std::int32_t base_success_rate = 0;
  std::int32_t revision_rate = 0;
  std::int32_t upgrade_stone_type = 0;
  void Columns(Cells& cells) override;
};

// The experience of an item at one level: how much the next level needs, and how much the item gives as
// material.
struct TableDataLevelUpExpItem : ITableData {
  std::int32_t needExp = 0;
  std::int32_t giveExp = 0;
  std::int32_t addRate = 0;
  std::int32_t add_make_rate = 0;
  void Columns(Cells& cells) override;
};

// The values of an item before it is enchanted.
struct TableDataEnchantData : ITableData {
  std::int32_t level = 0;
  std::int32_t costValue = 0;
  std::int32_t attackDamageMin = 0;
  std::int32_t attackDamageMax = 0;
  std::int32_t optionMainValue = 0;
  std::int32_t option1Value = 0;
  std::int32_t option2Value = 0;
  std::int32_t option3Value = 0;
  std::int32_t enchantType = 0;
  void Columns(Cells& cells) override;
};

// Factors and chances of one enchant level. The second key is the kind of enchanting.
struct TableDataEnchantDefine : ITableDataTwokey {
  std::int32_t costIndex = 0;
  std::int32_t enchantRate = 0;
  float gradeValue = 0;
  std::int32_t perfectEnchantRate = 0;
  std::int32_t perfectEnchantMin = 0;
  std::int32_t perfectEnchantMax = 0;
  std::int32_t perfectFailRate = 0;
  std::int32_t effectGrade = 0;
  void Columns(Cells& cells) override;
};

// An ability that enchanting may add.
struct TableDataEnchantAddAbility : ITableData {
  std::int32_t type = 0;
  std::int32_t grade = 0;
  std::int32_t effect_type = 0;
  std::int32_t att_rate = 0;
  std::int32_t option1type = 0;
  std::int32_t option1Value = 0;
  std::int32_t option2type = 0;
  std::int32_t option2Value = 0;
  std::int32_t enchantType = 0; // the file has no column for it
  void Columns(Cells& cells) override;
};

// The glow of an enchanted item; colours from 0 to 255.
struct TableDataClientEnchantEffectColor : ITableData {
  std::string name;
  float mainTexturePower = 0;
  float mainColor_R = 0;
  float mainColor_G = 0;
  float mainColor_B = 0;
  float subColor_R = 0;
  float subColor_G = 0;
  float subColor_B = 0;
  float armor_mainColor_R = 0;
  float armor_mainColor_G = 0;
  float armor_mainColor_B = 0;
  float armor_subColor_R = 0;
  float armor_subColor_G = 0;
  float armor_subColor_B = 0;
  void Columns(Cells& cells) override;
};

// The price of removing an item's binding to its owner, by its enchant level.
struct TableDataItemAttribution : ITableData {
  std::int32_t enchant_num = 0;
  std::int32_t fee_type = 0;
  std::int32_t fee_value = 0;
  std::int32_t fee_count = 0;
  void Columns(Cells& cells) override;
};

// The price of a further option slot. The player pays with one of the currencies or one of the items.
struct TableDataOptionSlot : ITableData {
  std::int32_t itemSlot_Type = 0;
  std::int32_t itemSlot_Num = 0;
  std::array<std::int32_t, 7> openCost_Types{};
  std::array<std::int32_t, 7> openCost_Values{};
  std::array<std::int32_t, 4> openItem_Types{};
  std::array<std::int32_t, 4> openItem_Values{};
  void Columns(Cells& cells) override;
};

// An option that an item may get at random, with its highest value of each grade.
struct TableDataRandomOption : ITableData {
  std::int32_t basevalue_min = 0;
  std::int32_t basevalue_max = 0;
  std::int32_t add_randoption_cost = 0;
  std::int32_t grade_01 = 0;
  std::int32_t grade_02 = 0;
  std::int32_t grade_03 = 0;
  std::int32_t grade_04 = 0;
  std::int32_t grade_05 = 0;
  std::array<std::int32_t, 5> list_grade{}; // the five values above, as an array
  void Columns(Cells& cells) override;
};

// Stats of a hero at one level.
struct TableDataAblity : ITableData {
  std::int32_t level = 0;
  float attack = 0;
  float attackSpeed = 0;
  float defence = 0;
  float critical = 0;
  float moveSpeed = 0;
  float healthPoint = 0;
  float staminaPoint = 0;
  float manaPoint = 0;
  // Returns the stat with that name, or 0 for any other text.
  float GetAttribute(std::string_view id) const;
  void Columns(Cells& cells) override;
};

// The cost of each stat at one level.
struct TableDataAblityCost : ITableData {
  std::int32_t level = 0;
  std::int32_t attack = 0;
  std::int32_t attackSpeed = 0;
  std::int32_t defence = 0;
  std::int32_t critical = 0;
  std::int32_t moveSpeed = 0;
  std::int32_t healthPoint = 0;
  std::int32_t staminaPoint = 0;
  std::int32_t manaPoint = 0;
  void Columns(Cells& cells) override;
};
