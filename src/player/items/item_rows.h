#pragma once
#include <cstdint>

struct TableDataBaseItem;
struct TableDataMaterialItem;
struct TableDataSkillSecretBook;
struct TableDataUpgradeItem;
struct TableDataWealth;

// These return an item's row by its table id. They return null if there is no such row, or while the tables
// aren't loaded.
const TableDataBaseItem* EquipmentRow(std::int32_t tableId);
const TableDataMaterialItem* MaterialRow(std::int32_t tableId);
const TableDataUpgradeItem* UpgradeItemRow(std::int32_t tableId);
const TableDataSkillSecretBook* SkillBookRow(std::int32_t tableId);
const TableDataWealth* WealthRow(std::int32_t tableId);

// Returns true if a quick slot can hold the item: a potion or a talisman.
bool IsForQuickSlots(std::int32_t tableId);
// Returns the quick slot that holds such items. All potions use the first one.
std::uint16_t QuickSlotOf(std::int32_t tableId);
// Returns true if a hero of that class can wear the equipment at the player's level. Some equipment is only
// made to be sold or used up.
bool CanBeWorn(std::int32_t tableId, std::int32_t heroClass);
// Returns the level from which the equipment can be worn, or 0 if the player's hero has reached it.
std::int32_t WornFrom(std::int32_t tableId);
