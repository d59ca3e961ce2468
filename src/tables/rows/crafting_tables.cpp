/*
 * Assigns the columns of the recipe tables to their fields. For three recipes of the newer table,
 * the product's id is also shifted to the form for a hero class.
 */
#include "tables/rows/crafting_tables.h"

namespace {

// Recipes whose id is that of a hero class make the form of the item for that class.
int ItemOffset(std::int32_t recipe) {
  switch (recipe) {
    case 10102001:
      return 10000;
    case 10103001:
      return 20000;
    case 10104001:
      return 30000;
    default:
      return 0;
  }
}

} // namespace

void TableDataNormal_MakeItem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, JobId, Main_tap, Main_tap_desc, Category, Category_desc, Category_group, Category_group_desc,
        Product_itemType, Item_Idx, Item_Value);
  cells(12, OnOff, Cost_Type, Cost_Idx, Cost_Value);
  // Each of the four materials takes three neighbouring columns: the first 16 to 18, the last 25
  // to 27.
  cells.InTurn(16, Material_idx, Material_value, Material_UpValue);
  cells(28, Success_Rate, Psuccess_Rate, Psuccess_ResultType, protect_ItemId, Success_ItemId,
        Success_ItemRate, Npc_Id, MakeLimit, MakeLimitType, startDate, endDate, SecCost_Type, SecCost_Idx,
        SecCost_Value, Success_ItemId_2, Success_ItemRate_2, MakeTag);
  // Must come last, since it needs both the key and the product's id. With recipe 10103001, an id
  // of 500 becomes 20500.
  Item_Idx += ItemOffset(reference_id);
}

void TableDataMakeItem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, output_product_type, output_id, output_type, cost_type, cost_id, cost_value,
        base_item_product_type, base_item_id_1, base_item_id_2, base_item_id_3, base_item_id_4,
        base_item_id_5, base_item_id_6, base_item_id_7, material_product_type_1, material_id_1,
        material_value_1, material_product_type_2, material_id_2, material_value_2, material_product_type_3,
        material_id_3, material_value_3, material_product_type_4, material_id_4, material_value_4,
        unclock_level, base_prob, attribute_id, is_special);
}

void TableDataMakeItemListBaseItem::Columns(Cells& cells) {
  Keys(cells);
  // Steps by two through the arrays but fills columns without gaps: index 0 gets columns 1 and 2,
  // index 2 gets 3 and 4, and index 8 gets 9 and 10.
  for (int i = 0; i < 10; i += 2) cells(1 + i, type[i], id[i]);
}
