#pragma once
#include <cstdint>
#include <map>
#include <span>

#include "tables/rows/table_parser.h"

enum class ItemKind : std::int32_t;
struct TableDataEnchantAddAbility;
struct TableDataSetOption;

struct WornPiece {
  ItemKind part;
  std::int32_t setGroup = 0; // 0: belongs to no set
  std::int32_t enchantLevel = 0;
};

// Returns what a hero gains by wearing these pieces together, by stat id: the options of complete sets, the
// highest enchant bonus of the weapon, and the highest one that all parts of the equipment have reached.
std::map<std::int32_t, float> WornBonuses(std::span<const WornPiece> worn,
                                          const TableParserTwokey<TableDataSetOption>& setOptions,
                                          const TableParser<TableDataEnchantAddAbility>& enchantBonuses);
