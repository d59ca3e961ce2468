#pragma once
#include <span>

#include "practice/field/blows.h"
#include "practice/field/buffs.h"
#include "tables/rows/kinds/status_option_type.h"

struct TableDataSkillLevelUp;

namespace practice {

// One attack or skill of a hero, from where he says that he stands.
struct HeroAttack {
  // Null for what his class lacks. It is the row of the level at which he knows it.
  static const TableDataSkillLevelUp* RowOf(const ZoneHero& hero, std::int32_t skillId);

  // The first skill of its family; 0 for a plain attack.
  std::int32_t Group() const;

  // Hurt those in its range and angle, some, or one of them. A section without hits hurts nobody.
  std::vector<CSPACKET_SKILLSTRUCK> StrikeAround(std::size_t section) const;
  std::vector<CSPACKET_SKILLSTRUCK> StrikeAll(std::span<const std::uint32_t> enemies,
                                              std::size_t section) const;
  std::optional<CSPACKET_SKILLSTRUCK> Strike(std::uint32_t targetId, std::size_t section) const;
  // What runes, equipment and a book make of the row (skill_gains.cpp).
  float RuneGain(StatusOptionType gain) const;
  double CoolTime() const;
  float AddedByRunes(StatusOptionType stat) const; // to each hit
  SkillStatus Status() const;
  SkillStatus BookStatus() const;

  // Monsters, and the heroes whom he is willing to attack; the nearest of each first.
  std::vector<std::uint32_t> EnemiesIn(const Reach& reach) const;
  // Whether that one is an enemy whom he can shoot at from here.
  bool ArrowReaches(std::uint32_t targetId) const;
  // Plain attacks, shown to all who see him, whatever they hit.
  void Swing(vector2 newPosition) const;
  void Shoot(std::uint32_t targetId) const;
  // Sends the hits as a skill's to all who see him, or what he has set up.
  void Show(const std::vector<CSPACKET_SKILLSTRUCK>& hits) const { ShowOf(hero.objectId, hits); }
  void ShowOf(std::uint32_t strikerId, const std::vector<CSPACKET_SKILLSTRUCK>& hits) const;

  Zone& zone;
  ZoneHero& hero;
  const TableDataSkillLevelUp& row;
  vector2 from, direction;
};

// A file takes part in the heroes' skills by having one of these.
struct SkillFeature {
  struct Hooks {
    void (*cast)(const HeroAttack&) = nullptr; // after all have been told that it begins
    void (*struck)(const HeroAttack&, std::span<const CSPACKET_SKILLSTRUCK>) = nullptr; // after each section
  };
  explicit SkillFeature(Hooks hooks, std::source_location where = std::source_location::current());
};

// The hero of that client, if he lives; he now stands where his request says.
std::shared_ptr<ZoneHero> Fighter(Zone& zone, WorldGuest& guest, vector2 position, vector2 direction);
// What he does by his request. None for a dead hero, and for what his class lacks.
std::optional<HeroAttack> AttackOf(Zone& zone, WorldGuest& guest, const auto& request) {
  const auto hero = Fighter(zone, guest, request.pos, request.dir);
  const auto* row = hero ? HeroAttack::RowOf(*hero, request.skillID) : nullptr;
  if (!row) return {};
  return HeroAttack{zone, *hero, *row, request.pos, request.dir};
}

// A dead hero rises where he lies (revivals.cpp).
void Rise(const Zone& zone, std::uint32_t heroId);
// player_kills.cpp
bool MayAttack(const Zone& zone, const ZoneHero& hero, const ZoneHero& target);
bool IsSafe(const Zone& zone, const ZoneHero& hero); // where he stands
void TakeMode(Zone& zone, const ZoneHero& hero, std::uint8_t mode); // and tell all
std::uint32_t PenaltyTime(const Hero& hero); // of a murderer, in seconds
std::uint32_t PenaltyPoints(const Hero& hero); // of his murders, until he is forgiven
// gauges.cpp. False when the skill needs a gauge that isn't full.
bool SpendGauge(Zone& zone, ZoneHero& hero, std::int32_t skillId);
// What his demon blood adds to that stat while he is transformed (skill_gains.cpp).
float DemonBloodGain(const Hero& hero, StatusOptionType gain);
// It tells nobody.
void FillGauges(Hero& hero);

} // namespace practice
