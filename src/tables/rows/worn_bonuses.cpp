/*
 * Adds up the stat bonuses of worn pieces by stat id. One pass over the pieces counts those of
 * each set and notes the enchant level of each part; the set options and then the enchant rows are
 * chosen from these results.
 */
#include "tables/rows/worn_bonuses.h"

#include <algorithm>

#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/status_option_type.h"

std::map<std::int32_t, float> WornBonuses(std::span<const WornPiece> worn,
                                          const TableParserTwokey<TableDataSetOption>& setOptions,
                                          const TableParser<TableDataEnchantAddAbility>& enchantBonuses) {
  std::map<std::int32_t, float> sums;
  std::map<std::int32_t, int> piecesOfSets;
  std::map<ItemKind, std::int32_t> enchantLevels;
  for (const WornPiece& piece : worn) {
    enchantLevels[piece.part] = piece.enchantLevel;
    const auto lines = setOptions.GetGroupData(piece.setGroup);
    if (!lines.empty() &&
        std::ranges::count(lines.front()->list_equip_types, static_cast<std::int32_t>(piece.part)) > 0)
      ++piecesOfSets[piece.setGroup];
  }
  for (const auto& [set, count] : piecesOfSets) {
    for (const auto* line : setOptions.GetGroupData(set)) {
      // Lines add up: three pieces of a set gain the lines for 2 and for 3, but not the one for 4.
      if (line->two_key <= count) sums[line->option_id] += static_cast<float>(line->option_value);
    }
  }

  constexpr int ofWeapon = 1, ofSet = 10;
  std::int32_t lowest = enchantLevels[ItemKind::WEAPON];
  // A part that isn't worn has no entry yet, so [] gives it level 0, and the lowest level drops to
  // 0 with it.
  for (int part = 0; part <= static_cast<int>(ItemKind::HANDS); ++part)
    lowest = std::min(lowest, enchantLevels[ItemKind{part}]);
  for (const auto& [type, level] : {std::pair(ofWeapon, enchantLevels[ItemKind::WEAPON]), {ofSet, lowest}}) {
    const TableDataEnchantAddAbility* reached = nullptr;
    for (const auto* row : enchantBonuses.GetDatas()) {
      // The last matching row wins, so the grades of a type must ascend in the file: of 3, 6 and
      // 9, level 7 reaches 6.
      if (row->type == type && row->grade <= level) reached = row;
    }
    if (!reached) continue;
    sums[static_cast<std::int32_t>(StatusOptionType::ATK_DMG_RATE)] += static_cast<float>(reached->att_rate);
    sums[reached->option1type] += static_cast<float>(reached->option1Value);
    sums[reached->option2type] += static_cast<float>(reached->option2Value);
  }
  return sums;
}
