// Portals of dungeons. The dungeon of the hill opens when its seal is broken, and at the hours that the
// hunter in town lists. Raids are always open, but allow only some entries a day.
#include "practice/raids/gates.h"

#include "practice/shared_tables.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

const Table<TableDataWorld_BossRaid> raidTable("Kestrix/MMO_BossRaid");

namespace {

const Table<TableDataWorld_BossRaidLotation> timetable("Kestrix/MMO_BossRaid_Lotation");

enum RaidType { bySeal = 1, byEntries };
constexpr std::uint32_t openSeconds = 3600;
constexpr int entriesADay = 3;

// Entries by group. Dungeons that only differ in difficulty form a group.
struct Entries {
  static constexpr std::string_view savedAs = "raid entries";
  void Layout(StateCodec& io) { io(day, used); }

  std::chrono::days day{};
  std::map<std::int32_t, int> used;
};

// The dungeon of the portal through which the player has gone last.
struct Chosen {
  std::int32_t dungeon = 0;
};

// The counts are only valid for `day`, so go through here rather than read `used` directly: the
// first call on another day clears them. A group without entries starts at 0. Don't keep the
// reference, since a later call can clear the map.
int& EntriesOf(WorldService& world, Player& player, const TableDataWorld_BossRaid& raid) {
  Entries& entries = player.Of<Entries>();
  const auto today = world.Today().time_since_epoch();
  if (std::exchange(entries.day, today) != today) entries.used.clear();
  return entries.used[raid.dungeon_group];
}

template <class Request>
void SendRaid(WorldService& world, WorldClient& client, Place& place, const Request& request) {
  const auto* gate = portalTable->GetData(static_cast<std::int32_t>(request.portalIndex_Event));
  const auto* raid = gate ? raidTable->GetData(gate->dungeonID) : nullptr;
  // The index comes from the client, so a portal without a raid, or one that departs from another
  // region, is refused.
  if (!raid || gate->departure_region != place.region) return world.Refuse(client, request, Refusal::NotHere);
  Receive_Raid_Info info(WorldMap_SM_Protocol::SM_PORTAL_RAID_INFO);
  info.raid_id = raid->degeonID;
  info.remain_open_time = openSeconds;
  info.nPlayCount = static_cast<std::uint8_t>(EntriesOf(world, *client.player, *raid));
  info.nPlayMax = entriesADay;
  world.Send(client, info);
}

const WorldFeature gates([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_PORTAL_RAID_INFO, SendRaid<Request_PortalWarp>);
});

} // namespace

const TableDataWorld_BossRaid* RaidOf(Player& player, const Place& place) {
  const auto isHere = [&place](const auto* raid) {
    return raid && raid->loadmapID == place.Scene().reference_id;
  };
  // The choice outlasts a visit, so it only counts if it loads this scene. It goes first because
  // several raids can share a scene, and the search below would take the first of them.
  if (const auto* chosen = raidTable->GetData(player.Of<Chosen>().dungeon); isHere(chosen)) return chosen;
  const auto raids = raidTable->GetDatas();
  const auto found = std::ranges::find_if(raids, isHere);
  return found == raids.end() ? nullptr : *found;
}

const TableDataPortal* GateInto(std::int32_t region) {
  const auto portals = portalTable->GetDatas();
  const auto gate = std::ranges::find_if(portals, [region](const TableDataPortal* portal) {
    return portal->arrival_region == region && portal->dungeonID != 0;
  });
  return gate == portals.end() ? nullptr : *gate;
}

std::optional<Refusal> WhyShut(WorldService& world, Player& player, const TableDataPortal& portal) {
  const auto* raid = raidTable->GetData(portal.dungeonID);
  if (!raid) return {};
  if (raid->dungeon_type == bySeal && !IsSealOpen(player)) return Refusal::GateSealed;
  // A player whose visit to this region is still noted may return even at 3 of 3 entries. Call
  // this before NoteGate, which notes the region and would let him pass.
  if (raid->dungeon_type == byEntries && EntriesOf(world, player, *raid) >= entriesADay &&
      player.Of<LimitedVisit>().region != portal.arrival_region)
    return Refusal::NoEntryLeft;
  return {};
}

// Works in seconds since Sunday 0:00, with times written as HHMM. A row that opens on day 6 at
// 2200 and closes on day 0 at 200 has opening = 597600 and length = 14400. On Sunday at 1:00, past
// is 10800, so 3600 seconds are left. The first row of the group that is open decides.
std::chrono::seconds TimeOpen(std::int32_t group, DateTime now) {
  using namespace std::chrono;
  constexpr seconds week = days(7);
  const auto timeOfWeek = [](int day, int time) {
    return seconds(days(day) + hours(time / 100) + minutes(time % 100));
  };
  const auto today = floor<days>(now);
  const seconds sinceSunday = days(weekday(today).c_encoding()) + floor<seconds>(now - today);
  for (const auto* row : timetable->GetDatas()) {
    if (row->indun_group_id != group) continue;
    const seconds opening = timeOfWeek(row->open_day, row->open_time);
    // Adding a week before the remainder keeps it from going negative when the closing lies in the
    // next week. Equal opening and closing times give 0, so such a row never opens.
    const seconds length = (timeOfWeek(row->close_day, row->close_time) - opening + week) % week;
    const seconds past = (sinceSunday - opening + week) % week;
    if (past < length) return length - past;
  }
  return {};
}

void NoteGate(WorldService& world, Player& player, const TableDataPortal& portal) {
  const auto* raid = raidTable->GetData(portal.dungeonID);
  // Set even if the portal leads to no raid, so that an earlier choice doesn't linger.
  player.Of<Chosen>() = {portal.dungeonID};
  LimitedVisit& visit = player.Of<LimitedVisit>();
  if (!raid || raid->dungeon_type != byEntries || visit.region == portal.arrival_region) return;
  ++EntriesOf(world, player, *raid);
  // Noting the region keeps a second call for it from counting again. `left` becomes 0, which
  // makes Begin in region_times.cpp start a full limit instead of continuing an old one.
  visit = {.region = portal.arrival_region};
}

bool HasRaid(std::int32_t group) {
  return std::ranges::count(raidTable->GetDatas(), group, &TableDataWorld_BossRaid::dungeon_group) > 0;
}

} // namespace practice
