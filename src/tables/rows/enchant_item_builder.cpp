/*
 * Computes what an item gains and pays at an enchant level from two table rows, one with its base
 * values and one with the level's factors and chances. CalcTableData scales the gains with
 * CalcValue and the cost with CalcCostValue, and copies the chances unchanged. CanLowerLevel later
 * weighs a chance of success against the copied rate of great failures.
 */
#include "tables/rows/enchant_item_builder.h"

#include "engine/base/number.h"
#include "tables/rows/enchant_tables.h"

// Great failures are a part of all failures, and scrolls prevent ordinary failures first. So if a scroll has
// made failures rare enough, only great ones are left.
bool TableDataEnchantItem::CanLowerLevel(std::int32_t chance) const {
  constexpr std::int32_t certain = 10'000;
  // With a rate of 500, a chance of 9000 leaves 1000 for failures, so the level can drop; 9500
  // leaves exactly the 500 great ones, so it cannot.
  return certain - chance > perfect_fail_rate;
}

TableDataEnchantItem TableDataEnchantItemBuilder::CalcTableData(const TableDataEnchantData& data,
                                                                const TableDataEnchantDefine& define,
                                                                std::int32_t level) {
  const auto scaled = [&](std::int32_t value) {
    return CalcValue(level, static_cast<float>(value), define.gradeValue);
  };
  // Designated initializers must follow the order in which the struct declares its fields.
  return {
      .atkDmg_min = scaled(data.attackDamageMin),
      .atkDmg_max = scaled(data.attackDamageMax),
      .option_main_value = scaled(data.optionMainValue),
      .list_option_sub_value = {scaled(data.option1Value), scaled(data.option2Value),
                                scaled(data.option3Value)},
      .cost_value = CalcCostValue(level, static_cast<float>(data.costValue)),
      .cost_id = define.costIndex,
      .enchant_rate = define.enchantRate,
      .perfect_enchant_rate = define.perfectEnchantRate,
      .perfect_enchant_min = define.perfectEnchantMin,
      .perfect_enchant_max = define.perfectEnchantMax,
      .perfect_fail_rate = define.perfectFailRate,
  };
}

std::int32_t TableDataEnchantItemBuilder::CalcValue(std::int32_t level, float baseValue, float gradeValue) {
  const auto step = static_cast<float>(level);
  // With base 300 and grade value 2, level 15 gives 300 and level 30 gives 600. Above 30 the grade
  // value is added instead of multiplied, so level 45 gives 750.
  if (level <= 30) return Truncate<std::int32_t>(gradeValue * (step / 30 * baseValue));
  return Truncate<std::int32_t>(((step - 30) / 30 + gradeValue) * baseValue);
}

std::int32_t TableDataEnchantItemBuilder::CalcCostValue(std::int32_t level, float baseValue) {
  const auto step = static_cast<float>(level);
  if (level <= 30) return Truncate<std::int32_t>(step / 30 * baseValue);
  const float above = baseValue / 30 * (step - 30);
  // The cost jumps after levels 30 and 35. With base 300, level 30 costs 300, level 31 costs (600
  // + 10) * 4 = 2440, and level 36 costs (1200 + 60) * 8 = 10080.
  if (level <= 35) return Truncate<std::int32_t>((2 * baseValue + above) * 4);
  return Truncate<std::int32_t>((4 * baseValue + above) * 8);
}
