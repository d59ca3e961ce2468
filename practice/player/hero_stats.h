#pragma once
#include <map>

#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/status_option_type.h"

struct TableDataBaseItem;
struct TableDataEnchantItem;

namespace practice {

struct Hero;

// A hero's stats: the sum of body, equipment, title, books, ranks, mount and passive skills. They are
// calculated by the rules of the client's status window.
class HeroStats {
 public:
  using Sums = std::map<std::int32_t, float>; // by stat id, in the units of the tables

  static constexpr double regenerationSeconds = 1;

  explicit HeroStats(const Hero& hero);
  HeroStats(const Hero& hero, bool isRiding);

  float Total(StatusOptionType stat) const;
  float Share(StatusOptionType stat) const; // for a stat in ten-thousandths: 1 is the whole
  float MaxHp() const { return Total(StatusOptionType::HP_VALUE); }
  float MinDamage() const { return Total(StatusOptionType::ATK_DMG_MIN_VALUE); }
  float MaxDamage() const { return Total(StatusOptionType::ATK_DMG_MAX_VALUE); }
  float Defence() const { return Total(StatusOptionType::DEF_VALUE); }
  float Regeneration() const; // health that the hero regains at each interval
  std::uint32_t BattlePower() const;
  static std::vector<CSPACKET_STATUS_INFO> Listed(const Sums& sums);

  CSPACKET_HERO_STATWINDOW_ALLINFO body;
  Sums ofItems;
  Sums ofRest; // title, books, ranks, mount and passive skills
  Sums totals; // damage, health and defence already include their rates
};

// Returns what an enchant level adds to a piece, and what it costs to reach it. All fields are 0 if the level
// doesn't exist. In the edition KW each grade has prices of its own; elsewhere all grades share the first
// one's.
TableDataEnchantItem EnchantGain(const TableDataBaseItem& row, int level, bool gradesShareRows = true);

// Points for the body's four stats: all that the hero has earned, and those that he has placed (hero.cpp).
std::uint32_t EarnedStatPoints(const Hero& hero);
std::uint32_t PlacedStatPoints(const Hero& hero);

} // namespace practice
