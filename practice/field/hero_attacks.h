#pragma once
#include <span>

#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "tables/rows/kinds/status_option_type.h"

struct TableDataSkillLevelUp;

namespace practice {

// One attack or skill of a hero, from the position that his client sends.
struct HeroAttack {
  // Returns the row for the hero's level of that skill, or null if his class lacks the skill.
  static const TableDataSkillLevelUp* FindRow(const ZoneHero& hero, std::int32_t skillId);
  // Returns the same row, or throws if there is none.
  static const TableDataSkillLevelUp& RowOf(const ZoneHero& hero, std::int32_t skillId);

  // Returns the first skill of the skill's family, or 0 for a plain attack.
  std::int32_t Group() const;

  // The next three functions hurt the enemies in range and angle, the given ones, or one enemy. They hurt
  // nobody if that section of the skill has no hits.
  std::vector<CSPACKET_SKILLSTRUCK> StrikeAround(std::size_t section) const;
  std::vector<CSPACKET_SKILLSTRUCK> StrikeAll(std::span<const std::uint32_t> enemies,
                                              std::size_t section) const;
  std::optional<CSPACKET_SKILLSTRUCK> Strike(std::uint32_t targetId, std::size_t section) const;
  // The skill's values, with the effects of runes, equipment and book (skill_gains.cpp).
  float DamageBonus() const; // what the skill adds to each hit, as a share of its damage
  float RuneGain(StatusOptionType gain) const;
  double CoolTime() const;
  float AddedByRunes(StatusOptionType stat) const; // for each hit
  SkillStatus Status() const;
  SkillStatus BookStatus() const;

  // Returns monsters first, then the heroes whom this hero may attack; the nearest of each kind first.
  std::vector<std::uint32_t> EnemiesIn(const Reach& reach) const;
  // Returns true if the target is an enemy within range of an arrow.
  bool ArrowReaches(std::uint32_t targetId) const;
  // Plain attacks. Every client that sees the hero is shown the attack, even if it hits nobody.
  void Swing(vector2 newPosition) const;
  void Shoot(std::uint32_t targetId) const;
  // Sends the hits of the skill to every client that sees the hero. `ShowOf` sends them as hits of an object
  // that the hero has placed.
  void Show(const std::vector<CSPACKET_SKILLSTRUCK>& hits) const { ShowOf(hero.objectId, hits); }
  void ShowOf(std::uint32_t strikerId, const std::vector<CSPACKET_SKILLSTRUCK>& hits) const;

  Zone& zone;
  ZoneHero& hero;
  const TableDataSkillLevelUp& row;
  vector2 from, direction;
};

// A file can add effects to the heroes' skills with one of these.
struct SkillFeature {
  struct Hooks {
    void (*cast)(const HeroAttack&) = nullptr; // after clients have been sent the start of the skill
    void (*struck)(const HeroAttack&, std::span<const CSPACKET_SKILLSTRUCK>) = nullptr; // after each section
  };
  explicit SkillFeature(Hooks hooks, std::source_location where = std::source_location::current());
};

// Moves the client's hero to the position in his request, and returns him. Returns null if he is dead.
std::shared_ptr<ZoneHero> Fighter(Zone& zone, WorldClient& client, vector2 position, vector2 direction);
// Returns the attack that a client requests, or `nullopt` if the hero is dead or his class lacks the skill.
std::optional<HeroAttack> AttackOf(Zone& zone, WorldClient& client, const auto& request) {
  const auto hero = Fighter(zone, client, request.pos, request.dir);
  const auto* row = hero ? HeroAttack::FindRow(*hero, request.skillID) : nullptr;
  if (!row) return {};
  return HeroAttack{zone, *hero, *row, request.pos, request.dir};
}

// Revives a dead hero where he lies (revivals.cpp).
void Rise(const Zone& zone, std::uint32_t heroId);
// The following eight are in player_kills.cpp.
bool MayAttack(const Zone& zone, const ZoneHero& hero, const ZoneHero& target);
bool IsSafe(const Zone& zone, const ZoneHero& hero); // true if no player may attack the hero where he stands
// Sets whom the hero may attack, and notifies all clients that see him.
void TakeMode(Zone& zone, const ZoneHero& hero, std::uint8_t mode);
// Call this when two players get into the same party, also if they were together before. The mode that
// attacks everybody then spares both until they choose it again.
void MakePartners(Player& one, Player& other);
std::uint8_t ModeOf(const Hero& hero); // whom he may attack: a PK_MODE
std::uint8_t BlameOf(const Hero& hero); // whether he is an attacker or a murderer: a PK_STATE
std::uint32_t PenaltyTime(const Hero& hero); // seconds for which the hero is still punished as a murderer
std::uint32_t PenaltyPoints(const Hero& hero); // penalty points for his murders, until they are forgiven
// Spends the gauge of a special skill (gauges.cpp). Returns false if that gauge isn't full.
bool SpendGauge(Zone& zone, ZoneHero& hero, std::int32_t skillId);
// Applies a hit with the flag COOLING (hero_skills.cpp). Doesn't notify the client.
void ShortenCooldowns(const Zone& zone, const ZoneHero& hero);
// Returns what the hero's demon blood adds to that stat while he is transformed (skill_gains.cpp).
float DemonBloodGain(const Hero& hero, StatusOptionType gain);
// Doesn't notify the client.
void FillGauges(Hero& hero);

} // namespace practice
