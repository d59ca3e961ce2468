#pragma once
#include <cstdint>

struct TableDataBaseItem;
struct TableDataMaterialItem;
struct TableDataSkillSecretBook;
struct TableDataUpgradeItem;
struct TableDataWealth;

// An item's row by its table id. None without one, and before the tables are loaded.
const TableDataBaseItem* EquipmentRow(std::int32_t tableId);
const TableDataMaterialItem* MaterialRow(std::int32_t tableId);
const TableDataUpgradeItem* UpgradeItemRow(std::int32_t tableId);
const TableDataSkillSecretBook* SkillBookRow(std::int32_t tableId);
const TableDataWealth* WealthRow(std::int32_t tableId);

// Whether a quick slot can hold it: a potion or a talisman.
bool IsForQuickSlots(std::int32_t tableId);
// Whether that equipment is there to be worn, and by a hero of that class at the player's level.
bool CanBeWorn(std::int32_t tableId, std::int32_t heroClass);
