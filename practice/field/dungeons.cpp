// A run through a field dungeon begins when the first client is ready, and ends with ClearDungeon.
#include "practice/field/dungeons.h"

#include <set>

#include "engine/base/date.h"
#include "practice/player/tables.h"
#include "practice/shared_tables.h"
#include "practice/world/party.h"
#include "practice/world/quests.h"
#include "practice/world/travel.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Rows of this table mark which scenes are dungeons. RaidOf looks them up, and a place without a
// row has its requests to begin or leave refused.
const Table<TableDataWorld_BossRaid> raidTable("Kestrix/MMO_BossRaid");

constexpr std::uint32_t openSeconds = 3600;
constexpr std::uint8_t entriesADay = 3;
constexpr double longestWait = 30; // seconds, for the others of a party

// State of one place, shared by the request handlers, the clock and ClearDungeon. The pointers in
// `ready` serve only to recognise players and are never followed.
struct Run {
  std::set<const Player*> ready;
  bool isOn = false;
  double seconds = 0;
};

// Matches the row by the place's scene. Returns null outside dungeons, so callers must check
// before they use it.
const TableDataWorld_BossRaid* RaidOf(const Place& place) {
  const auto raids = raidTable->GetDatas();
  const auto found =
      std::ranges::find(raids, place.Scene().reference_id, &TableDataWorld_BossRaid::loadmapID);
  return found == raids.end() ? nullptr : *found;
}

Receive_Indun_Start StartMessage(const TableDataWorld_BossRaid& raid, const Run& run) {
  using namespace std::chrono;
  // The start is calculated backwards from the present, so someone who is ready late gets the same
  // start as the others. With 45 seconds gone at 00:00:10, it is 23:59:25 of the previous day,
  // which is why the date is taken from `begin` too.
  const auto begin = floor<seconds>(UniversalNow() - duration<double>(run.seconds));
  const year_month_day date(floor<days>(begin));
  const hh_mm_ss time(begin - floor<days>(begin));
  Receive_Indun_Start start(FIELD_SM_INDUN_START);
  start.year = static_cast<int>(date.year());
  start.month = static_cast<unsigned>(date.month());
  start.day = static_cast<unsigned>(date.day());
  start.hour = time.hours().count();
  start.minute = time.minutes().count();
  start.second = time.seconds().count();
  start.play_time = raid.ingameTime;
  return start;
}

// Dungeons are always open here, and entries aren't counted.
void TellOfRaid(WorldService& world, WorldGuest& guest, Place& place, const Request_PortalWarp& request) {
  const auto portals = portalTable->GetDatas();
  const auto gate = std::ranges::find_if(portals, [&place](const TableDataPortal* portal) {
    return portal->departure_region == place.region && portal->dungeonID != 0;
  });
  if (gate == portals.end()) return world.Refuse(guest, request, Refusal::NotHere);
  Receive_Raid_Info info(SM_PORTAL_RAID_INFO);
  info.raid_id = (*gate)->dungeonID;
  info.remain_open_time = openSeconds;
  info.nPlayMax = entriesADay;
  world.Send(guest, info);
}

// May be called several times for one run, by the last member to be ready and by each waiting
// timer. Only the first call while the run is off has an effect. The place must be a dungeon,
// because the row is used unchecked; Begin ensures that.
void Start(WorldService& world, Place& place) {
  Run& run = place.Of<Run>();
  if (std::exchange(run.isOn, true)) return;
  // The clock also counts while the party waits, so that time has to be dropped here.
  run.seconds = 0;
  for (WorldGuest& guest : world.GuestsIn(place)) {
    // Guests who aren't ready yet are passed over. They get the message from Begin when their own
    // request comes.
    if (run.ready.contains(guest.player.get())) world.Send(guest, StartMessage(*RaidOf(place), run));
  }
}

bool IsOnHisWay(const Player& player, const Place& place) {
  // A warp under way counts before the present whereabouts, so a member who is leaving for another
  // region isn't awaited.
  const auto& way = player.warp ? player.warp : player.whereabouts;
  return player.hasClient && way && way->region == place.region;
}

// A party begins together, or without those who never come.
void Begin(WorldService& world, WorldGuest& guest, Place& place, const Request_Indun_Ready& request) {
  const auto* raid = RaidOf(place);
  if (!raid) return world.Refuse(guest, request, Refusal::NotHere);
  Run& run = place.Of<Run>();
  // A guest who is alone here starts afresh, without the ready list or running state of earlier
  // guests. This must come before the insertion, or it would erase his own entry.
  if (std::ranges::distance(world.GuestsIn(place)) == 1) run = {};
  if (run.ready.insert(guest.player.get()).second)
    CountDeed(world, *guest.player, QuestTitleType::RAID_TRY, raid->reference_id);
  if (run.isOn) return world.Send(guest, StartMessage(*raid, run));
  // Members who are offline or in other regions don't hold up the party. The sender is in `ready`
  // by now, so he never waits for himself.
  const auto isAwaited = [&](const auto& member) {
    return IsOnHisWay(*member, place) && !run.ready.contains(member.get());
  };
  const auto party = PartyOf(*guest.player);
  if (!party || std::ranges::none_of(party->members, isAwaited)) return Start(world, place);
  // Each request that has to wait sets its own timer. The lambda keeps references, so the world
  // and the place must outlive the wait.
  world.After(longestWait, [&world, &place] { Start(world, place); });
}

// Out by the dungeon's portal, from wherever the hero stands.
void Leave(WorldService& world, WorldGuest& guest, Place& place, const Request_Indun_Leave& request) {
  const auto portals = portalTable->GetDatas();
  const auto exit = std::ranges::find(portals, place.region, &TableDataPortal::departure_region);
  if (!RaidOf(place) || exit == portals.end()) return world.Refuse(guest, request, Refusal::NotHere);
  world.Send(guest, FIELD_SM_INDUN_LEAVE);
  SendRegionWarp(world, guest, (*exit)->arrival_region, {(*exit)->endPos.x, (*exit)->endPos.z});
}

const WorldFeature dungeons([](WorldService& world) {
  world.On(CM_PORTAL_RAID_INFO, TellOfRaid);
  world.On(FIELD_CM_INDUN_READY, Begin);
  world.On(FIELD_CM_INDUN_LEAVE, Leave);
});

// Counts whether or not a run is on; Start sets the beginning.
const ZoneFeature clock({.live = [](Zone& zone, double seconds) {
  zone.place.Of<Run>().seconds += seconds;
}});

} // namespace

// Switching the run off first means that a second call sends nothing. The experience and level in
// the message are the heroes' present ones: nothing is awarded here.
void ClearDungeon(Zone& zone) {
  Run& run = zone.place.Of<Run>();
  if (!std::exchange(run.isOn, false)) return;
  Receive_Indun_Success success(FIELD_SM_INDUN_SUCCESS);
  // Fractions are cut off: 95.8 seconds are reported as 95.
  success.clearTime = static_cast<std::uint32_t>(run.seconds);
  for (const auto& hero : zone.All<ZoneHero>()) {
    CSPACKET_BOSSRAID_REWARD& reward = success.lst_itemInfo.emplace_back();
    reward.objectID = hero->objectId;
    reward.totalExp = hero->player->Leader().totalExp;
    reward.level = hero->player->Leader().Level();
  }
  zone.TellAll(success);
}

} // namespace practice
