// Traps can't be hurt and never move. Spikes are gimmicks and hit at once. A pillar is a monster and warns
// first.
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/gadgets.h"
#include "practice/field/monsters.h"
#include "practice/shared_tables.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// Fills a zone with its traps and lets them strike the heroes around them. Each trap counts down
// its own pause in Live and looks for heroes once that is over. Spikes then strike at once, while
// a pillar goes through a warning first. Both end in Strike, which does the damage, adds the
// condition of the skill and reports the hits together.
constexpr double restSeconds = 3, warningSeconds = 1;

void Strike(Zone& zone, const ZoneObject& trap, float range, float damage, std::int32_t skillId) {
  // Without a row for the skill, the trap does damage but brings no condition.
  const auto* skill = skillLevelTable->GetData(skillId, 0);
  std::vector<CSPACKET_SKILLSTRUCK> hits;
  for (const auto& hero : HeroesIn(zone, {.from = trap.position, .range = range})) {
    // A hero for whom this returns nothing gets no condition and isn't among the reported hits.
    const auto hit = ApplyDamage(zone, hero->objectId, {.attackerId = trap.objectId, .damage = damage});
    if (!hit) continue;
    hits.push_back(*hit);
    if (skill)
      Afflict(zone, hero->objectId, SkillStatus(*skill), trap.objectId, static_cast<float>(hit->damage));
  }
  SendHits(zone, trap.objectId, skillId, std::move(hits));
}

class Spikes : public ZoneGimmick {
 public:
  using ZoneGimmick::ZoneGimmick;

  void Live(Zone& zone, double seconds) override {
    // The pause keeps falling below zero while nobody is near, so the next hero is struck at the
    // first update that finds him in range.
    if ((pause -= seconds) > 0 || HeroesIn(zone, {.from = position, .range = range}).empty()) return;
    pause = restSeconds;
    Strike(zone, *this, range, static_cast<float>(row.triggerValue.front()), 0);
  }

 private:
  static constexpr float range = 2;
  double pause = 0;
};

class Pillar : public ZoneMonster {
 public:
  using ZoneMonster::ZoneMonster;

  void Live(Zone& zone, double seconds) override {
    if ((pause -= seconds) > 0) return;
    // Strikes even if the heroes have left, and hits those in range now, not those who set off the
    // warning. A hero who stays is struck about every 4 seconds: 1 of warning and 3 of rest.
    if (std::exchange(hasWarned, false)) {
      pause = restSeconds;
      return Strike(zone, *this, range, damage, row.normalattackid);
    }
    // Looks 6 metres far but strikes only 3, so that a hero who comes closer is warned before he
    // is in reach.
    if (HeroesIn(zone, {.from = position, .range = 2 * range}).empty()) return;
    hasWarned = true;
    pause = warningSeconds;
    Receive_SkillAttack warning(FIELD_SM_SKILLATTACK);
    warning.info = {objectId, position, position, direction, static_cast<std::uint16_t>(row.normalattackid)};
    zone.SendToWatchers(objectId, warning);
  }

 private:
  static constexpr float range = 3;
  double pause = 0;
  bool hasWarned = false;
};

void SetTraps(Zone& zone) {
  for (const auto* placement : PlacementsIn(zone)) {
    if (GimmickRowOf(placement->gimmickID).gimmick_type == "trap")
      zone.Add(std::make_shared<Spikes>(*placement));
  }
  for (const auto* spawn : spawnTable->GetDatas()) {
    // The table has spawns of other regions, too. The monster made here only tells whether the
    // spawn is a trap and supplies the row; the pillar takes its place.
    const auto monster =
        spawn->regionCode == zone.place.region ? ZoneMonster::Make(spawn->reference_id) : nullptr;
    if (monster && monster->IsTrap()) zone.Add(std::make_shared<Pillar>(*spawn, monster->row));
  }
}

const ZoneFeature traps({.fill = SetTraps});

} // namespace

} // namespace practice
