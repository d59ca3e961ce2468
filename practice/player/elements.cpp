/*
 * Gives equipment its element and turns a hero's element points into shares of damage. For
 * equipment, kind and class select the stat, and the grade sets the points. For a hero, the totals
 * of four stats are looked up in the element table. Attack and defence list the elements in the
 * same order, so that equal places in both results belong together.
 */
#include "practice/player/elements.h"

#include "practice/player/hero_stats.h"
#include "practice/player/tables.h"
#include "tables/rows/element_grades.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/status_tables.h"

namespace practice {

using enum StatusOptionType;

namespace {

const Table<TableDataAttribute> elementTable("Kestrix/Attribute");

ElementShares SharesOf(const HeroStats& stats, const std::array<StatusOptionType, 4>& points) {
  ElementShares shares{};
  for (std::size_t i = 0; i < shares.size(); ++i) {
    // The table's ids are the stat ids less an offset. An element without a row keeps the share 0.
    const auto* row =
        elementTable->GetData(static_cast<std::int32_t>(points[i]) - TableDataAttribute::statOffset);
    // Fractions of a point don't count: 39.9 points reach what 39 do.
    const auto reached = static_cast<std::int32_t>(stats.Total(points[i]));
    if (row) shares[i] = ElementGrade::At(reached, *row).rate * perTenThousand;
  }
  return shares;
}

// Each class has a weapon with another element. Each part of the armour protects from another element.
StatusOptionType StatOf(const TableDataBaseItem& row) {
  using enum E_CHARACTER;
  constexpr std::pair<E_CHARACTER, StatusOptionType> ofWeapons[] = {{LONG_SWARD, ATTRIBUTE_HUMAN_ATT_POINT},
                                                                    {Macho, ATTRIBUTE_DRAGON_ATT_POINT},
                                                                    {BOW, ATTRIBUTE_DEMON_ATT_POINT},
                                                                    {SORCERER, ATTRIBUTE_TAOIST_ATT_POINT}};
  constexpr std::pair<ItemKind, StatusOptionType> ofArmour[] = {
      {ItemKind::ARMOR, ATTRIBUTE_HUMAN_DEF_POINT},
      {ItemKind::HEAD, ATTRIBUTE_DRAGON_DEF_POINT},
      {ItemKind::BOOTS, ATTRIBUTE_DEMON_DEF_POINT},
      {ItemKind::HANDS, ATTRIBUTE_TAOIST_DEF_POINT}};
  const ItemKind kind{row.item_type};
  for (const auto& [heroClass, stat] : ofWeapons) {
    // The class matters for weapons only; armour gets its element from the part alone.
    if (kind == ItemKind::WEAPON && heroClass == E_CHARACTER{row.job}) return stat;
  }
  for (const auto& [part, stat] : ofArmour) {
    if (kind == part) return stat;
  }
  // The value 0 stands for no element, which is what `ElementOf` tests for. Other kinds of items
  // end here, and so do weapons of a class that isn't listed.
  return {};
}

} // namespace

CSPACKET_ATTRIBUTE ElementOf(const TableDataBaseItem& row) {
  constexpr int lastGradeWithout = 3, pointsPerGrade = 10;
  const auto stat = static_cast<std::uint16_t>(StatOf(row));
  if (stat == 0 || row.grade <= lastGradeWithout) return {};
  // Grade 4 gives 10 points and grade 6 gives 30. The check above keeps the difference positive,
  // which the unsigned result needs.
  return {stat, static_cast<std::uint16_t>((row.grade - lastGradeWithout) * pointsPerGrade)};
}

ElementShares ElementAttack(const HeroStats& stats) {
  return SharesOf(stats, {ATTRIBUTE_HUMAN_ATT_POINT, ATTRIBUTE_DRAGON_ATT_POINT, ATTRIBUTE_DEMON_ATT_POINT,
                          ATTRIBUTE_TAOIST_ATT_POINT});
}

ElementShares ElementDefence(const HeroStats& stats) {
  return SharesOf(stats, {ATTRIBUTE_HUMAN_DEF_POINT, ATTRIBUTE_DRAGON_DEF_POINT, ATTRIBUTE_DEMON_DEF_POINT,
                          ATTRIBUTE_TAOIST_DEF_POINT});
}

} // namespace practice
