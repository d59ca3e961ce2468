// A raid boss reels when its shield breaks, and rages once when its health is low. The raid's row contains
// the limit, the duration and the strength. Outside of a raid, those of the first one count.
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

namespace {

constexpr std::uint16_t groggy = 20000;
constexpr Buff shieldBroken{.id = 20003, .seconds = 8, .value = 0};

// Object ids of the bosses that have been through a phase.
struct Phases {
  std::set<std::uint32_t> reeled, raged;
  std::set<std::uint32_t> reeling; // object ids of the bosses that were reeling at the last update
};

const TableDataWorld_BossRaid& RowFor(const Zone& zone) {
  const TableDataWorld_BossRaid* raid = RaidIn(zone.place);
  return raid ? *raid : *raidTable->GetDatas().front();
}

void Watch(Zone& zone, double) {
  const TableDataWorld_BossRaid& raid = RowFor(zone);
  Phases& phases = zone.place.Of<Phases>();
  for (const auto& boss : zone.All<ZoneMonster>()) {
    const std::uint32_t id = boss->objectId;
    if (boss->shieldMaxHp == 0) continue; // only a raid boss has a shield
    if (boss->shieldHp > 0) { // the shield is up again if the boss has recovered at home
      phases.reeled.erase(id);
      if (phases.raged.erase(id) > 0) EndBuff(zone, id, static_cast<std::uint16_t>(raid.boss_angry_buff_id));
      continue;
    }
    if (phases.reeled.insert(id).second) {
      GiveBuff(zone, id, shieldBroken);
      GiveBuff(zone, id, {.id = groggy, .seconds = static_cast<double>(raid.boss_grrogy_life_time)});
    }
    if (HasBuff(zone, id, groggy)) {
      phases.reeling.insert(id);
      continue;
    }
    // When the boss stops reeling, he moves at once, which would hide his rage in the same update.
    if (phases.reeling.erase(id) > 0) continue;
    const float health = static_cast<float>(boss->hp) / static_cast<float>(boss->maxHp);
    const float rageBelow = static_cast<float>(raid.boss_angry_condition_value) / whole;
    if (health <= rageBelow && phases.raged.insert(id).second)
      GiveBuff(zone, id,
               {.id = static_cast<std::uint16_t>(raid.boss_angry_buff_id),
                .seconds = static_cast<double>(raid.boss_angry_life_time)});
  }
}

void StrengthenRaging(Zone& zone, ZoneObject&, Blow& blow) {
  const auto boss = zone.Find<ZoneMonster>(blow.attackerId);
  if (!boss || !boss->IsRaidBoss()) return;
  const TableDataWorld_BossRaid& raid = RowFor(zone);
  if (HasBuff(zone, blow.attackerId, static_cast<std::uint16_t>(raid.boss_angry_buff_id)))
    blow.damage *= 1 + static_cast<float>(raid.boss_angry_type_value) / whole;
}

const ZoneFeature phases({.live = Watch});
const FightFeature rage({.soften = StrengthenRaging});

} // namespace

} // namespace practice
