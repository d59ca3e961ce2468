#pragma once
#include <optional>

#include "practice/field/zone.h"
#include "practice/file_order.h"
#include "protocol/field/combat.h"

namespace practice {

class ZoneMonster;

enum class Knock : std::uint8_t { None, Down, Back, Up, Pull };

// All hits of one strike on one target.
struct Blow {
  std::uint32_t attackerId = 0;
  float damage = 0; // before the target's defence
  float least = 0; // that is left of it whatever softens it
  int hits = 1;
  Knock knock = Knock::None;
  bool isCritical = false; // only marks it: the damage is the caller's
  bool ignoresDefence = false;
};

// The one way in which heroes and monsters lose health. It tells nobody: the caller sends the record in its
// own message, and a death (FIELD_SM_DIE, for a monster the reward too) follows at the zone's next update.
// None for what can't be hurt, and for a hero who dodges.
std::optional<CSPACKET_SKILLSTRUCK> Hurt(Zone& zone, std::uint32_t targetId, Blow blow);

// healing.cpp. To all who see him.
void Heal(const Zone& zone, ZoneHero& hero, float health);
void TellHealth(const Zone& zone, const ZoneHero& hero);

// Sends the records as the hits of a skill, to all who see the attacker.
void TellHits(const Zone& zone, std::uint32_t attackerId, std::int32_t skillId,
              std::vector<CSPACKET_SKILLSTRUCK> hits);

// The heroes or monsters that can be hurt within the range, and within half the angle of the direction; the
// nearest first.
struct Reach {
  vector2 from;
  vector2 direction{0, 1};
  float range = 0;
  float angle = 360;

  bool Covers(vector2 point) const;
};
std::vector<std::shared_ptr<ZoneMonster>> MonstersIn(const Zone& zone, const Reach& reach);
std::vector<std::shared_ptr<ZoneHero>> HeroesIn(const Zone& zone, const Reach& reach);

// A file takes part in every fight by having one of these.
struct FightFeature {
  struct Hooks {
    void (*weigh)(Zone&, ZoneObject& target, Blow&) = nullptr; // first: what adds to it or takes off
    void (*soften)(Zone&, ZoneObject& target, Blow&) = nullptr; // guards and counters: a share, or its knock
    void (*heroDied)(Zone&, ZoneHero&, std::uint32_t killerId) = nullptr; // after FIELD_SM_DIE
    void (*monsterDied)(Zone&, ZoneMonster&, ZoneHero* killer) = nullptr; // after its reward
    void (*monsterHurt)(Zone&, const ZoneMonster&, std::uint32_t heroId, std::int32_t damage) = nullptr;
  };
  explicit FightFeature(Hooks hooks, std::source_location where = std::source_location::current());
  static const InFileOrder<Hooks>& All();
};

} // namespace practice
