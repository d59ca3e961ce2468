// A raid boss reels when its shield is broken, and rages when its end is near.
#include "practice/field/buffs.h"
#include "practice/field/monsters.h"

namespace practice {

namespace {

constexpr Buff groggy{.id = 20000, .seconds = 4}, angry{.id = 20001, .seconds = 600};
constexpr Buff shieldBroken{.id = 20003, .seconds = 8, .value = 0};

// The bosses whose shield is broken, who have reeled already.
struct Reeled : std::set<std::uint32_t> {};

void Watch(Zone& zone, double) {
  for (const auto& boss : zone.All<ZoneMonster>()) {
    const std::uint32_t id = boss->objectId;
    if (boss->shieldHp > 0) zone.place.Of<Reeled>().erase(id); // it has recovered at home
    if (boss->shieldMaxHp == 0 || boss->shieldHp > 0) continue; // only a raid boss has one
    if (zone.place.Of<Reeled>().insert(id).second) {
      GiveBuff(zone, id, shieldBroken);
      GiveBuff(zone, id, groggy);
    }
    if (boss->hp <= boss->maxHp / 4 && !HasBuff(zone, id, groggy.id) && !HasBuff(zone, id, angry.id))
      GiveBuff(zone, id, angry);
  }
}

const ZoneFeature phases({.live = Watch});

} // namespace

} // namespace practice
