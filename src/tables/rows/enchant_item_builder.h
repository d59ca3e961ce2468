#pragma once
#include <array>
#include <cstdint>
#include <optional>

struct TableDataEnchantData;
struct TableDataEnchantDefine;

// An item's gains at one enchant level, and the cost and chances of enchanting it there.
struct TableDataEnchantItem {
  std::int32_t atkDmg_min = 0;
  std::int32_t atkDmg_max = 0;
  std::int32_t option_main_value = 0;
  std::array<std::int32_t, 3> list_option_sub_value{};
  std::int32_t cost_value = 0;
  std::int32_t cost_id = 0;
  std::int32_t enchant_rate = 0;
  std::int32_t perfect_enchant_rate = 0;
  std::int32_t perfect_enchant_min = 0;
  std::int32_t perfect_enchant_max = 0;
  std::int32_t perfect_fail_rate = 0;

  // Returns true if a try with that chance of success can have an ordinary failure, which lowers the level. A
  // protection scroll only helps against ordinary failures, not against great ones.
  bool CanLowerLevel(std::int32_t chance) const;
};

struct TableDataEnchantItemBuilder {
  // Returns `nullopt` if the tables lack the item's values or the level.
  static std::optional<TableDataEnchantItem> GetData(std::int32_t id, std::int32_t level);
  static TableDataEnchantItem CalcTableData(const TableDataEnchantData& data,
                                            const TableDataEnchantDefine& define, std::int32_t level);
  static std::int32_t CalcValue(std::int32_t level, float baseValue, float gradeValue);
  static std::int32_t CalcCostValue(std::int32_t level, float baseValue);
};
