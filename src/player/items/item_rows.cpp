/*
 * Finds an item's row in one of the tables and derives from it where the item can be used: in
 * which quick slot, or by which hero. The rules about wearing also read the current character's
 * level at each call, so their answers can change when the level does.
 */
#include "player/items/item_rows.h"

#include "player/account/user_info.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

// The member pointer selects the table, so the check for a missing table manager is written only
// once.
template <class Row>
const Row* RowOf(TableParser<Row> TableManager::* table, std::int32_t id) {
  return TableManager::instance ? ((*TableManager::instance).*table).GetData(id) : nullptr;
}

} // namespace

const TableDataBaseItem* EquipmentRow(std::int32_t tableId) {
  return RowOf(&TableManager::tableBaseItemInfo, tableId);
}

const TableDataMaterialItem* MaterialRow(std::int32_t tableId) {
  return RowOf(&TableManager::tableMaterialItem, tableId);
}

const TableDataUpgradeItem* UpgradeItemRow(std::int32_t tableId) {
  return RowOf(&TableManager::tableDataUpgradeItem, tableId);
}

const TableDataSkillSecretBook* SkillBookRow(std::int32_t tableId) {
  return RowOf(&TableManager::tableDataSkillSecretBook, tableId);
}

const TableDataWealth* WealthRow(std::int32_t tableId) {
  return RowOf(&TableManager::tableDataWealth, tableId);
}

bool IsForQuickSlots(std::int32_t tableId) {
  using enum ItemKind;
  const auto* row = MaterialRow(tableId);
  // An item without a material row gets `MAX`, which matches none of the kinds below.
  const ItemKind kind = row ? ItemKind{row->type} : MAX;
  return kind == POTION_DOT || kind == POTION_INSTANT || kind == TALISMAN;
}

std::uint16_t QuickSlotOf(std::int32_t tableId) {
  const auto* row = MaterialRow(tableId);
  if (!row || ItemKind{row->type} != ItemKind::TALISMAN) return 0;
  // The column holds text: "1" and "2" give slots 1 and 2, and any other value gives 3.
  return row->get_type == "1" ? 1 : row->get_type == "2" ? 2 : 3;
}

bool CanBeWorn(std::int32_t tableId, std::int32_t heroClass) {
  const auto* row = EquipmentRow(tableId);
  return row && row->job == heroClass && ItemVariety{row->item_variety} == ItemVariety::NORMAL &&
         WornFrom(tableId) == 0;
}

// At level 40, equipment for level 50 returns 50; at level 50 it returns 0. A missing row also
// gives 0, so `CanBeWorn` checks the row itself first.
std::int32_t WornFrom(std::int32_t tableId) {
  const auto* row = EquipmentRow(tableId);
  const bool isTooHigh = row && row->item_equiplevel > UserInfo::instance().GetCurrentCharacterStatus().Level;
  return isTooHigh ? row->item_equiplevel : 0;
}
