#pragma once
#include <optional>

#include "practice/field/zone.h"
#include "practice/file_order.h"
#include "protocol/field/combat.h"

namespace practice {

class ZoneMonster;

enum class Knock : std::uint8_t { None, Down, Back, Up, Pull };

// All hits of one attack on one target.
struct Blow {
  std::uint32_t attackerId = 0;
  float damage = 0; // before the target's defence
  float least = 0; // damage that remains after all reductions
  int hits = 1;
  Knock knock = Knock::None;
  bool isCritical = false; // only marks the hit for the client: the caller has raised the damage already
  bool ignoresDefence = false;
};

// Applies damage; all loss of health goes through here. Returns `nullopt` if the target can't be hurt, or if
// a hero dodges. Doesn't notify clients: send the returned record yourself. A death is handled at the zone's
// next update, with FIELD_SM_DIE and the reward for a monster.
std::optional<CSPACKET_SKILLSTRUCK> ApplyDamage(Zone& zone, std::uint32_t targetId, Blow blow);

// `Heal` and `SendHealth` are in healing.cpp. They notify every client that sees the hero.
void Heal(const Zone& zone, ZoneHero& hero, float health);
void SendHealth(const Zone& zone, const ZoneHero& hero);

// Sends the records as hits of that skill to every client that sees the attacker.
void SendHits(const Zone& zone, std::uint32_t attackerId, std::int32_t skillId,
              std::vector<CSPACKET_SKILLSTRUCK> hits);

// An area: a part of a circle, as wide as `angle` (in degrees) and centred on `direction`. MonstersIn and
// HeroesIn return those in the area that can be hurt, the nearest first.
struct Reach {
  vector2 from;
  vector2 direction{0, 1};
  float range = 0;
  float angle = 360;

  bool Covers(vector2 point) const;
};
std::vector<std::shared_ptr<ZoneMonster>> MonstersIn(const Zone& zone, const Reach& reach);
std::vector<std::shared_ptr<ZoneHero>> HeroesIn(const Zone& zone, const Reach& reach);

// A file can take part in every fight with one of these.
struct FightFeature {
  struct Hooks {
    // Runs first: adds to the damage or subtracts from it.
    void (*weigh)(Zone&, ZoneObject& target, Blow&) = nullptr;
    // Runs afterwards: multiplies the damage, or changes the knock.
    void (*soften)(Zone&, ZoneObject& target, Blow&) = nullptr;
    void (*heroDied)(Zone&, ZoneHero&, std::uint32_t killerId) = nullptr; // after FIELD_SM_DIE was sent
    void (*monsterDied)(Zone&, ZoneMonster&, ZoneHero* killer) = nullptr; // after the reward was given
    void (*monsterHurt)(Zone&, const ZoneMonster&, std::uint32_t heroId, std::int32_t damage) = nullptr;
  };
  explicit FightFeature(Hooks hooks, std::source_location where = std::source_location::current());
  static const InFileOrder<Hooks>& All();
};

} // namespace practice
