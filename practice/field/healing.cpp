// Heroes regain health over time, and by stealing it from their victims.
#include <set>

#include "practice/field/damage.h"
#include "practice/player/hero_stats.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {
namespace {

struct Regeneration {
  double sinceLast = 0; // seconds
  int times = 0;
  std::set<std::uint32_t> recovering; // heroes who were below full health the last time
};

// Returns the whole points of health that the hero regains at the given time, counted from 1. Fractions are
// carried over to the next time.
float Gain(const ZoneHero& hero, int times) {
  const double each = HeroStats(hero.player->Leader()).Regeneration();
  return static_cast<float>(std::floor(each * times) - std::floor(each * (times - 1)));
}

// Heroes regain health at fixed intervals. When a hero is at full health, his client is notified once more:
// it may have shown a late hit since.
void Regenerate(Zone& zone, double seconds) {
  auto& [waited, times, recovering] = zone.place.Of<Regeneration>();
  waited += seconds;
  if (waited < HeroStats::regenerationSeconds) return;
  waited -= HeroStats::regenerationSeconds;
  ++times;
  for (const auto& id : std::exchange(recovering, {})) {
    if (const auto hero = zone.Find<ZoneHero>(id); hero && hero->Hp() == hero->MaxHp())
      SendHealth(zone, *hero);
  }
  for (const auto& hero : zone.All<ZoneHero>()) {
    if (hero->Hp() == 0 || hero->Hp() == hero->MaxHp()) continue;
    Heal(zone, *hero, Gain(*hero, times));
    recovering.insert(hero->objectId);
  }
}

const ZoneFeature regeneration({.live = Regenerate});

} // namespace

void SendHealth(const Zone& zone, const ZoneHero& hero) {
  Receive_Object_HpChange change(WorldMap_SM_Protocol::FIELD_SM_SECTOR_OBJECT_HPCHANGE);
  change.objectID = hero.objectId;
  change.Hp = hero.Hp();
  change.maxHp = hero.MaxHp();
  zone.SendToWatchers(hero.objectId, change);
}

void Heal(const Zone& zone, ZoneHero& hero, float health) {
  if (health < 1 || hero.Hp() == 0) return;
  hero.SetHp(hero.Hp() + static_cast<std::uint32_t>(health));
  SendHealth(zone, hero);
}

} // namespace practice
