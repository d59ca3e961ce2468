/*
 * Derives a hero's level and points from stored totals and table rows, and decides which items he
 * can give up. The level isn't stored: `Level` works it out from the total experience at each
 * call. Therefore `Earn` only has to add experience, and the level's row and the points from
 * levels follow by themselves.
 */
#include "practice/player/hero.h"

#include <numeric>

#include "practice/player/hero_stats.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

const Table<TableDataBaseCharacter> classes("Kestrix/BaseInfo_Character");
const TwoKeyTable<TableDataStatusInfo> levels("Kestrix/LevelUpInfo_Character");
const Table<TableDataLevelExp> levelExp("Common/LevelUpEXP_Character");

// Returns the sum of that gain over all levels that the hero has reached.
std::uint32_t SumOverLevels(const Hero& hero, std::int32_t TableDataStatusInfo::* gain) {
  std::uint32_t sum = 0;
  // At level 3 this adds the rows of levels 3, 2 and 1, so the class needs a row for each of them.
  // The level is worked out once, before the loop.
  for (int level = hero.Level(); level >= 1; --level) sum += levels.Row(hero.heroClass, level).*gain;
  return sum;
}

} // namespace

std::uint64_t ExpOfLevel(int level) {
  const auto& steps = levelExp->GetDataByIndex(0)->levelList;
  // With steps of 100 and 250, level 1 begins at 0, level 2 at 100 and level 3 at 350. Levels
  // beyond the list get the sum of all steps.
  const auto passed = std::clamp<std::ptrdiff_t>(level - 1, 0, std::ssize(steps));
  return std::accumulate(steps.begin(), steps.begin() + passed, std::uint64_t{0});
}

int Hero::Level() const {
  // The class limit is needed to end the loop, because `ExpOfLevel` stops growing after the last
  // step.
  int level = 1;
  while (level < Class().limiteLevel && totalExp >= ExpOfLevel(level + 1)) ++level;
  return level;
}

const TableDataBaseCharacter& Hero::Class() const {
  return classes.Row(heroClass);
}

const TableDataStatusInfo& Hero::LevelRow() const {
  return levels.Row(heroClass, Level());
}

std::uint32_t Hero::AllSkillPoints() const {
  return wonSkillPoints + SumOverLevels(*this, &TableDataStatusInfo::skill_point) + skills.boughtPoints;
}

std::uint32_t Hero::FreeSkillPoints() const {
  const std::uint32_t all = AllSkillPoints();
  // If more points are spent than the hero has, the result is 0 instead of a wrapped, huge number.
  return all - std::min(all, skills.SpentPoints());
}

// The fourth digit from the end of a piece's id stands for its class.
std::int32_t Hero::VariantOf(std::int32_t itemId) const {
  const auto* row = equipmentTable->GetData(itemId);
  // Items without a row, for no particular class, or already for this class stay as they are.
  if (!row || row->job == 0 || row->job == heroClass) return itemId;
  const std::int32_t variant = itemId + (heroClass - row->job) * 10;
  return equipmentTable->GetData(variant) ? variant : itemId;
}

bool Hero::AreSpare(const std::vector<std::uint64_t>& ids) const {
  const auto isSpare = [this](std::uint64_t id) {
    const auto piece = bag.pieces.find(id);
    return piece != bag.pieces.end() ? bag.IsSpare(piece->second)
                                     : bag.books.contains(id) && !skills.HoldsBook(id);
  };
  // Repeated ids make the set smaller than the list. An empty list passes, so callers that need at
  // least one item must check that themselves.
  return std::set(ids.begin(), ids.end()).size() == ids.size() && std::ranges::all_of(ids, isSpare);
}

std::uint64_t Hero::Earn(std::uint64_t gold, std::uint64_t exp) {
  totalExp += exp;
  return purse.Add(WealthType::Gold, gold).add_value;
}

std::uint32_t EarnedStatPoints(const Hero& hero) {
  return hero.wonStatPoints + SumOverLevels(hero, &TableDataStatusInfo::status_point);
}

std::uint32_t PlacedStatPoints(const Hero& hero) {
  return std::accumulate(hero.placedPoints.begin(), hero.placedPoints.end(), 0u);
}

} // namespace practice
