#pragma once
#include <map>

#include "protocol/hero/hero_records.h"

struct TableDataBaseItem;
struct TableDataEnchantItem;
struct TableDataStatusInfo;

namespace practice {

struct Hero;

// What a hero's body, equipment, title, books, mount and passive skills add up to, by the rules of the
// client's stat window.
class HeroStats {
 public:
  using Sums = std::map<std::int32_t, float>; // by stat id, in the units of the tables

  explicit HeroStats(const Hero& hero);

  float MaxHp() const;
  float MinDamage() const;
  float MaxDamage() const;
  float Defence() const;
  std::uint32_t BattlePower() const;
  // All of them together.
  Sums All() const;
  static std::vector<CSPACKET_STATUS_INFO> Listed(const Sums& sums);

  CSPACKET_HERO_STATWINDOW_ALLINFO body;
  Sums ofItems;
  Sums ofRest; // title, books, mount and passive skills

 private:
  float Sum(std::int32_t stat) const;
  float RaisedBy(std::int32_t rate) const;

  Sums ofBody;
};

// What an enchant level adds to a piece, and what it costs to reach it. All 0 for one that there isn't.
TableDataEnchantItem EnchantGain(const TableDataBaseItem& row, int level);

// Points for the body's four stats: all that he has earned, and those that he has placed (hero.cpp).
std::uint32_t EarnedStatPoints(const Hero& hero);
std::uint32_t PlacedStatPoints(const Hero& hero);

} // namespace practice
