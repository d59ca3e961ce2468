// Requests of the menus: ways into special maps and out of them.
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/access.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The guild's lobby, the castles, the mine and the free battle.
constexpr std::int32_t specialMaps[] = {guildLobbyRegion, 4001, 4002, 4003, mineRegion, battleRegion};

// How often the player has entered each region today. Only some regions count that.
struct RegionEntries {
  static constexpr std::string_view savedAs = "region entries";
  void Layout(StateCodec& io) { io(counts, day); }

  std::map<std::uint32_t, std::uint16_t> counts;
  std::chrono::local_days day{};
};

RegionEntries& EntriesOf(const WorldService& world, Player& player) {
  RegionEntries& entries = player.Of<RegionEntries>();
  if (std::exchange(entries.day, world.Today()) != world.Today()) entries.counts.clear();
  return entries;
}

// Returns where a hero who uses the menus enters the region: in a dungeon, the point behind its portal, which
// is in sight of the boss.
vector2 ArrivalFromMenu(std::int32_t region) {
  const TableDataPortal* gate = GateInto(region);
  return gate ? vector2{gate->endPos.x, gate->endPos.z} : StartOf(region);
}

void EnterSpecialMap(WorldService& world, WorldClient& client, Place&,
                     const Request_DungeonPortalWarp& request) {
  const auto region = static_cast<std::int32_t>(request.nRegionCode);
  const auto* row = regionTable->GetData(region);
  const int most = row ? row->max_daily_entercnt : 0;
  if (most == 0 && std::ranges::count(specialMaps, region) == 0)
    return world.Refuse(client, request, Refusal::NotHere);
  if (const auto reason = WhyClosed(world, *client.player, region))
    return world.Refuse(client, request, *reason);
  LimitedVisit& visit = client.player->Of<LimitedVisit>();
  if (most > 0 && visit.region != region) {
    std::uint16_t& count = EntriesOf(world, *client.player).counts[request.nRegionCode];
    if (count >= most) return world.Refuse(client, request, Refusal::NoEntryLeft);
    ++count;
    visit = {.region = region};
  }
  SendRegionWarp(world, client, region, ArrivalFromMenu(region));
}

// Lists the entries that are used up. A visit that was interrupted isn't: the player can go on with it.
void ListEntries(WorldService& world, WorldClient& client, const Request_FieldPlayInfo&) {
  Receive_FieldPlayInfo list(SM_PORTAL_FIELDPLAY_INFO);
  const std::int32_t visited = client.player->Of<LimitedVisit>().region;
  const bool isInterrupted = client.place && client.place->region != visited;
  for (const auto& [region, count] : EntriesOf(world, *client.player).counts) {
    const bool goesOn = isInterrupted && count > 0 && std::cmp_equal(region, visited);
    list.listInfo.push_back({region, static_cast<std::uint16_t>(count - goesOn)});
  }
  world.Send(client, list);
}

void LeaveSpecialMap(WorldService& world, WorldClient& client, Place&,
                     const Request_DungeonLeavePortalWarp&) {
  SendRegionWarp(world, client, townRegion, StartOf(townRegion));
}

void EnterLobby(WorldService& world, WorldClient& client) {
  SendRegionWarp(world, client, guildLobbyRegion, StartOf(guildLobbyRegion));
}

const DebugCommand lobby("guild-lobby", EnterLobby);
const WorldFeature menus([](WorldService& world) {
  world.On(CM_MAP_DUNGEON_PORTALWARP, EnterSpecialMap);
  world.On(CM_MAP_DUNGEON_LEAVE_PORTALWARP, LeaveSpecialMap);
  world.On(CM_PORTAL_FIELDPLAY_INFO, ListEntries);
});

} // namespace

} // namespace practice
