/*
 * Holds the rows of the crafting tables as plain data. Fields start at 0 or empty, and `Columns`
 * fills them from one line of the file. Which column belongs to which field is decided there, not
 * by the order of the members.
 */
#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/base/date.h"
#include "tables/rows/table_data.h"

// A recipe: its product, its materials and its chance of success.
struct TableDataNormal_MakeItem : ITableData {
  // Has no part in the shift of `Item_Idx`, which depends on the recipe's own id.
  std::int32_t JobId = 0;
  std::int32_t Main_tap = 0;
  std::string Main_tap_desc;
  std::int32_t Category = 0;
  std::string Category_desc;
  std::int32_t Category_group = 0;
  std::string Category_group_desc;
  std::int32_t Product_itemType = 0;
  // For the three class recipes this is already the shifted id, not the number in the file, so
  // don't add the offset again.
  std::int32_t Item_Idx = 0;
  std::int32_t Item_Value = 0;
  std::int32_t OnOff = 0;
  std::int32_t Cost_Type = 0;
  std::int32_t Cost_Idx = 0;
  std::int32_t Cost_Value = 0;
  // The same index in these three arrays belongs to the same material. Unused places hold 0.
  std::array<std::int32_t, 4> Material_idx{};
  std::array<std::int32_t, 4> Material_value{};
  std::array<std::int32_t, 4> Material_UpValue{};
  std::int32_t Success_Rate = 0;
  std::int32_t Psuccess_Rate = 0;
  std::int32_t Psuccess_ResultType = 0;
  std::int32_t protect_ItemId = 0;
  std::int32_t Success_ItemId = 0;
  std::int32_t Success_ItemRate = 0;
  std::int32_t Npc_Id = 0;
  std::int32_t MakeLimit = 0;
  std::int32_t MakeLimitType = 0;
  // Both dates are written as "yyyy-MM-dd HH:mm:ss". An empty or invalid cell gives a default
  // `DateTime`.
  DateTime startDate{};
  DateTime endDate{};
  std::int32_t SecCost_Type = 0;
  std::int32_t SecCost_Idx = 0;
  std::int32_t SecCost_Value = 0;
  // This second pair of id and rate is in columns 42 and 43, apart from the first in 32 and 33.
  std::int32_t Success_ItemId_2 = 0;
  std::int32_t Success_ItemRate_2 = 0;
  std::int32_t MakeTag = 0;
  void Columns(Cells& cells) override;
};

// A recipe of the old smithy.
struct TableDataMakeItem : ITableData {
  std::string name;
  std::int32_t output_product_type = 0;
  std::int32_t output_id = 0;
  std::int32_t output_type = 0;
  std::int32_t cost_type = 0;
  std::int32_t cost_id = 0;
  std::int32_t cost_value = 0;
  // A single type column precedes the seven base item ids, whereas each material below has a type
  // of its own.
  std::int32_t base_item_product_type = 0;
  std::int32_t base_item_id_1 = 0;
  std::int32_t base_item_id_2 = 0;
  std::int32_t base_item_id_3 = 0;
  std::int32_t base_item_id_4 = 0;
  std::int32_t base_item_id_5 = 0;
  std::int32_t base_item_id_6 = 0;
  std::int32_t base_item_id_7 = 0;
  std::int32_t material_product_type_1 = 0;
  std::int32_t material_id_1 = 0;
  std::int32_t material_value_1 = 0;
  std::int32_t material_product_type_2 = 0;
  std::int32_t material_id_2 = 0;
  std::int32_t material_value_2 = 0;
  std::int32_t material_product_type_3 = 0;
  std::int32_t material_id_3 = 0;
  std::int32_t material_value_3 = 0;
  std::int32_t material_product_type_4 = 0;
  std::int32_t material_id_4 = 0;
  std::int32_t material_value_4 = 0;
  std::int32_t unclock_level = 0;
  std::int32_t base_prob = 0;
  std::int32_t attribute_id = 0;
  std::int32_t is_special = 0;
  void Columns(Cells& cells) override;
};

// Items that the old smithy accepts, in pairs; every second one stays empty.
struct TableDataMakeItemListBaseItem : ITableData {
  // Entries are at the even indexes 0 to 8, with `type` and `id` sharing the index. The odd ones
  // stay 0, so loops must step by two or skip zeros.
  std::array<std::int32_t, 10> type{};
  std::array<std::int32_t, 10> id{};
  void Columns(Cells& cells) override;
};
