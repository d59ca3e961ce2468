/*
 * Schedules the monsters of a raid's waves and brings each one into the zone when it is due.
 * BeginWaves turns the table rows into a list of countdowns that the place holds. BringWaves
 * lowers them as time passes and removes the entries it has dealt with. The list outlives a run
 * and BeginWaves only appends to it, so CancelWaves has to empty it before another run begins.
 */
#include "practice/raids/waves.h"

#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/raids/gates.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

namespace {

using Wave = TableDataWorld_BossRaidWave;

const Table<Wave> waveTable("Common/MMO_BossRaid_Wave");

struct Comer {
  std::int32_t spawnId = 0;
  double seconds = 0; // until the monster appears
};

struct Comers {
  std::vector<Comer> all; // sorted by wave
};

std::vector<const Wave*> WavesOf(const TableDataWorld_BossRaid& raid) {
  std::vector<const Wave*> waves;
  if (raid.boss_appear_type != appearsWithWaves) return waves;
  for (const Wave* wave : waveTable->GetDatas()) {
    if (wave->group_id == raid.boss_appear_value) waves.push_back(wave);
  }
  // BeginWaves needs the rows of a wave side by side, since it starts a new wave whenever the id
  // changes.
  std::ranges::stable_sort(waves, {}, &Wave::wave_id);
  return waves;
}

// Adds the monsters of each wave when its time has come, or two seconds after the last monster of the wave
// before has died.
void BringWaves(Zone& zone, double seconds) {
  constexpr double breather = 2;
  auto& comers = zone.place.Of<Comers>().all;
  if (comers.empty()) return;
  const bool isClear = std::ranges::none_of(
      zone.All<ZoneMonster>(), [](const auto& monster) { return monster->hp > 0 && !monster->IsTrap(); });
  // If the first entry has 35 seconds left and nothing is alive, this takes 33 off every
  // countdown, so the gaps between the entries stay.
  if (isClear) seconds = std::max(seconds, comers.front().seconds - breather);
  for (Comer& comer : comers) comer.seconds -= seconds;
  std::erase_if(comers, [&zone](const Comer& comer) {
    if (comer.seconds > 0) return false;
    const auto monster = ZoneMonster::Make(comer.spawnId);
    if (!monster) return true;
    monster->comesBack = false;
    Bring(zone, monster);
    const auto heroes = HeroesIn(zone, {.from = monster->home, .range = Zone::sectorWidth});
    if (!heroes.empty()) monster->Provoke(heroes.front()->objectId);
    return true;
  });
}

const ZoneFeature waves({.live = BringWaves});

} // namespace

bool ComesWithWave(Place& place, std::int32_t spawnId) {
  const TableDataWorld_BossRaid* own = RaidIn(place);
  // RaidIn gives null until a run has been prepared here; the waves of all raids on this map then
  // decide.
  if (own && own->boss_appear_type != appearsWithWaves) return false;
  return std::ranges::any_of(raidTable->GetDatas(), [&](const TableDataWorld_BossRaid* raid) {
    return raid->loadmapID == place.Scene().reference_id &&
           std::ranges::count(WavesOf(*raid), spawnId, &Wave::map_rp_id) > 0;
  });
}

void BeginWaves(Place& place, const TableDataWorld_BossRaid& raid) {
  auto& comers = place.Of<Comers>().all;
  double begin = 0, next = 0; // when this wave and the next one start, in seconds from now
  std::int32_t current = 0;
  for (const Wave* wave : WavesOf(raid)) {
    if (std::exchange(current, wave->wave_id) != wave->wave_id) begin = next;
    comers.push_back({wave->map_rp_id, begin + wave->gen_wait_time});
    // The latest entry counts: monsters after 0 and 5 seconds, each with a next_gen_wait_time of
    // 30, let the next wave start at 35.
    next = std::max(next, comers.back().seconds + wave->next_gen_wait_time);
  }
}

void CancelWaves(Place& place) {
  place.Of<Comers>().all.clear();
}

} // namespace practice
