// Requests of the menus: ways into special maps and out of them.
#include "practice/castles/castles.h"
#include "practice/shared_tables.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The guild's lobby, the castles, the mine and the free battle.
constexpr std::uint32_t specialMaps[] = {guildLobbyRegion, 4001, 4002, 4003, mineRegion, battleRegion};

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
  const auto portals = portalTable->GetDatas();
  const auto gate = std::ranges::find_if(portals, [region](const TableDataPortal* portal) {
    return portal->arrival_region == region && portal->dungeonID != 0;
  });
  return gate == portals.end() ? StartOf(region) : vector2{(*gate)->endPos.x, (*gate)->endPos.z};
}

void EnterSpecialMap(WorldService& world, WorldClient& client, Place&,
                     const Request_DungeonPortalWarp& request) {
  const std::uint32_t region = request.nRegionCode;
  const auto* row = regionTable->GetData(region);
  const int most = row ? row->max_daily_entercnt : 0;
  if (most == 0 && std::ranges::count(specialMaps, region) == 0)
    return world.Refuse(client, request, Refusal::NotHere);
  if (!LetsIn(world, *client.player, region)) return world.Refuse(client, request, Refusal::NotNow);
  if (most > 0) {
    std::uint16_t& count = EntriesOf(world, *client.player).counts[region];
    if (count >= most) return world.Refuse(client, request, Refusal::NoEntryLeft);
    ++count;
  }
  SendRegionWarp(world, client, region, ArrivalFromMenu(region));
}

void ListEntries(WorldService& world, WorldClient& client, const Request_FieldPlayInfo&) {
  Receive_FieldPlayInfo list(SM_PORTAL_FIELDPLAY_INFO);
  for (const auto& [region, count] : EntriesOf(world, *client.player).counts)
    list.listInfo.push_back({region, count});
  world.Send(client, list);
}

void LeaveSpecialMap(WorldService& world, WorldClient& client, Place&,
                     const Request_DungeonLeavePortalWarp&) {
  SendRegionWarp(world, client, townRegion, StartOf(townRegion));
}

const WorldFeature menus([](WorldService& world) {
  world.On(CM_MAP_DUNGEON_PORTALWARP, EnterSpecialMap);
  world.On(CM_MAP_DUNGEON_LEAVE_PORTALWARP, LeaveSpecialMap);
  world.On(CM_PORTAL_FIELDPLAY_INFO, ListEntries);
});

} // namespace

} // namespace practice
