/*
 * Maps the columns of the levelling, enchanting and option tables to the fields of their rows.
 * Each Columns method first reads the keys, then names a starting column and the fields that
 * follow it, so the order of the arguments is the order of the columns in the file. An array takes
 * as many columns as it has elements, so resizing one shifts the fields after it. GetAttribute
 * works on a row that is already filled.
 */
#include "tables/rows/enchant_tables.h"

#include <utility>

void TableDataItemLevelUpInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name_eng, name_kor, grade, atkDmg_min, atkDmg_max, option_main_value, option_sub_value,
        levelup_goldCost, upgrade_id, upgrade_goldCost, upgrade_stone_id, upgrade_stone_value,
        base_success_rate, revision_rate, upgrade_stone_type);
}

void TableDataLevelUpExpItem::Columns(Cells& cells) {
  Keys(cells);
  cells(4, needExp, giveExp, addRate, add_make_rate);
}

void TableDataEnchantData::Columns(Cells& cells) {
  Keys(cells);
  cells(1, level, costValue, attackDamageMin, attackDamageMax, optionMainValue, option1Value, option2Value,
        option3Value, enchantType);
}

void TableDataEnchantDefine::Columns(Cells& cells) {
  Keys(cells);
  // The second key is the last column read here, column 9, not one next to the first key.
  cells(1, costIndex, enchantRate, gradeValue, perfectEnchantRate, perfectEnchantMin, perfectEnchantMax,
        perfectFailRate, effectGrade, two_key);
}

void TableDataEnchantAddAbility::Columns(Cells& cells) {
  Keys(cells);
  cells(1, type, grade, effect_type, att_rate, option1type, option1Value, option2type, option2Value);
}

void TableDataClientEnchantEffectColor::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, mainTexturePower, mainColor_R, mainColor_G, mainColor_B, subColor_R, subColor_G, subColor_B,
        armor_mainColor_R, armor_mainColor_G, armor_mainColor_B, armor_subColor_R, armor_subColor_G,
        armor_subColor_B);
}

void TableDataItemAttribution::Columns(Cells& cells) {
  Keys(cells);
  // These fields start at column 0, so enchant_num is the first cell of the row.
  cells(0, enchant_num, fee_type, fee_value, fee_count);
}

void TableDataOptionSlot::Columns(Cells& cells) {
  Keys(cells);
  cells(1, itemSlot_Type, itemSlot_Num);
  // Types and values alternate: column 3 is the first type, 4 its value, 5 the second type. Seven
  // pairs end at column 16, and the four item pairs fill 17 to 24.
  cells.InTurn(3, openCost_Types, openCost_Values);
  cells.InTurn(17, openItem_Types, openItem_Values);
}

void TableDataRandomOption::Columns(Cells& cells) {
  Keys(cells);
  cells(1, basevalue_min, basevalue_max);
  cells(4, add_randoption_cost);
  // The grades stand in every second column from 5 to 13; the columns between them are not read.
  cells(5, grade_01);
  cells(7, grade_02);
  cells(9, grade_03);
  cells(11, grade_04);
  cells(13, grade_05);
  // This is a copy, so it must come after the reads above; a later change to a single grade does
  // not reach it.
  list_grade = {grade_01, grade_02, grade_03, grade_04, grade_05};
}

void TableDataAblity::Columns(Cells& cells) {
  Keys(cells);
  cells(1, level, attack, attackSpeed, defence, critical, moveSpeed, healthPoint, staminaPoint, manaPoint);
}

float TableDataAblity::GetAttribute(std::string_view id) const {
  // Pairs each name with a pointer to its field. The names are not those of the fields, so a new
  // stat needs an entry here to be found.
  static constexpr std::pair<std::string_view, float TableDataAblity::*> attributes[] = {
      {"atkDmg", &TableDataAblity::attack},        {"attack_speed", &TableDataAblity::attackSpeed},
      {"dp", &TableDataAblity::defence},           {"criticalattack", &TableDataAblity::critical},
      {"move_speed", &TableDataAblity::moveSpeed}, {"hp", &TableDataAblity::healthPoint},
      {"stm", &TableDataAblity::staminaPoint},     {"mp", &TableDataAblity::manaPoint},
  };
  for (const auto& [name, field] : attributes)
    if (name == id) return this->*field;
  // A stat that is really 0 gives the same result as an unknown name. The comparison is exact, so
  // "HP" does not find "hp".
  return 0;
}

void TableDataAblityCost::Columns(Cells& cells) {
  Keys(cells);
  cells(1, level, attack, attackSpeed, defence, critical, moveSpeed, healthPoint, staminaPoint, manaPoint);
}
