/*
 * Moves heroes through portals, to waypoints, to points of the map and by ticket. Each request is
 * checked first for the way itself, then for access to the region, and then for the price if there
 * is one; only then does the hero warp. `GoThrough` and `SendRegionWarp` are the two ends of these
 * paths: they revive a dead hero, let the world move the client and send him the address it
 * returns. The waypoints a player knows are saved with him and decide where he may go.
 */
#include "practice/world/travel/travel.h"

#include <set>

#include "practice/field/lairs.h"
#include "practice/field/zone.h"
#include "practice/player/tables.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "practice/world/travel/access.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataWayPoint> wayPointTable("Kestrix/WayPoint");
const TwoKeyTable<TableDataBaseMapObject> mapPointTable("Kestrix/BaseMapObject");

constexpr float portalReach = 8; // while a hero runs, his last known position is some metres old

struct KnownWayPoints {
  static constexpr std::string_view savedAs = "way points";
  void Layout(StateCodec& io) {
    io(ids);
    // Drops saved ids that the table no longer has. `GoToWayPoint` looks up the rows of known ids
    // without a check of its own.
    std::erase_if(ids, [](std::uint32_t id) { return !wayPointTable->GetData(id); });
  }

  std::set<std::uint32_t> ids{1}; // the hero always has the town's waypoint, which is number 1
};

// Positions in the world are flat, so the height `y` is left out.
vector2 OnGround(const Vec3& point) {
  return {point.x, point.z};
}

// Revives a dead hero before he leaves the field.
void Heal(WorldService& world, WorldClient& client) {
  // Needs the place that the hero is about to leave, so call it before `world.Warp`. Outside of
  // fields there is nothing to do.
  if (client.place->Kind() != PlaceKind::Field) return;
  const auto hero = Zone(world, *client.place).HeroOf(client);
  // Only a hero with 0 HP is changed, and he gets all of it back. A wounded one keeps his wounds.
  if (hero && hero->Hp() == 0) hero->SetHp(hero->MaxHp());
}

// Checks neither access nor price. The callers have done both.
void WarpToEndOf(WorldService& world, WorldClient& client, std::int32_t portalId) {
  const TableDataPortal& portal = portalTable.Row(portalId);
  SendRegionWarp(world, client, portal.arrival_region, OnGround(portal.endPos));
}

// Brings the hero through a portal. Only requests for raids name the portal. Otherwise it is the first one
// near the hero.
template <class Request>
void UsePortal(WorldService& world, WorldClient& client, Place& place, const Request& request) {
  const auto portals = portalTable->GetDatas();
  const auto asked = static_cast<std::int32_t>(request.portalIndex_Event);
  const auto found = std::ranges::find_if(portals, [&](const TableDataPortal* portal) {
    // An index of 0 means that the request names no portal. A named one must still start in this
    // region and within 8 metres of the hero, so naming it doesn't allow a jump from afar.
    return (asked == 0 || portal->reference_id == asked) && portal->targetPortalIndex != 0 &&
           portal->departure_region == place.region &&
           Distance(OnGround(portal->startPos), client.player->location.position) <= portalReach;
  });
  if (found == portals.end()) return world.Refuse(client, request, Refusal::NotHere);
  // Asked before the player leaves his party or the party is asked, so a closed region changes
  // nothing.
  if (const auto reason = WhyClosed(world, *client.player, (*found)->arrival_region))
    return world.Refuse(client, request, *reason);
  // A portal within the region needs only the zone. The party isn't asked, and no warp to another
  // place is sent.
  if ((*found)->arrival_region == place.region)
    return Zone(world, place).Warp(client, OnGround((*found)->endPos));
  // The party can't follow into the lobby, so the player leaves it. The client has warned him at the portal.
  if ((*found)->arrival_region == guildLobbyRegion) LeaveParty(world, client.player, ePARTYLEAVE_TYPE::LEAVE);
  // The party may agree later, so the call is stored with references to the world and to the
  // portal's row, which must both outlive it. The guest is left open and filled in for each one
  // who goes.
  const PartyMove move = AskPartyToMove(world, client.player, place, (*found)->reference_id,
                                        std::bind_front(GoThrough, std::ref(world), std::cref(**found)));
  // Alone, the player goes at once. If the party has been asked, nothing more happens here, and
  // the stored call does the rest.
  if (move == PartyMove::Alone) GoThrough(world, **found, client);
  if (move == PartyMove::Busy) world.Refuse(client, request, Refusal::PartyMoves);
}

void LearnWayPoint(WorldService& world, WorldClient& client, Place& place,
                   const Request_WayPointArrive& request) {
  const auto* point = wayPointTable->GetData(request.nWayPointIndex);
  // A waypoint can be learned only in its own scene, so the client can't register one of another
  // map.
  if (!point || point->scene_name != place.Scene().sceneName)
    return world.Refuse(client, request, Refusal::NotHere);
  // The ids are a set, so learning a waypoint twice doesn't list it twice.
  client.player->Of<KnownWayPoints>().ids.insert(request.nWayPointIndex);
  CountDeed(world, *client.player, QuestTitleType::WAYPOINT_REGIST, point->reference_id);
  Receive_WayPointArrive answer(client.place->Either(LOBBY_SM_WAYPOINT_ARRIVE, FIELD_SM_WAYPOINT_ARRIVE));
  answer.nWayPointIndex = request.nWayPointIndex;
  world.Send(client, answer);
}

void GoToWayPoint(WorldService& world, WorldClient& client, Place&, const Request_WayPointMove& request) {
  if (!client.player->Of<KnownWayPoints>().ids.contains(request.nWayPointIndex))
    return world.Refuse(client, request, Refusal::NotOwned);
  const TableDataWayPoint& point = wayPointTable.Row(request.nWayPointIndex);
  // Access comes before the price, so nobody pays for a way that is closed.
  if (const auto reason = WhyClosed(world, *client.player, RegionOfWayPoint(point.reference_id)))
    return world.Refuse(client, request, *reason);
  // `Trade` has sent the refusal itself if it returns nothing, so another one here would be a
  // second answer.
  if (!Trade(world, client, request, {.price = {ItemAmount(point.wealth_type, point.wealth_type_count)}}))
    return;
  WarpToEndOf(world, client, point.world_potal_id);
}

void GoToMapPoint(WorldService& world, WorldClient& client, Place&, const Request_DirectMove& request) {
  const auto* point = mapPointTable->GetDataTwoKey(request.baseMapObjIndex);
  // Checked before the row is used: an unknown point has none, and a lair without its boss is no
  // destination.
  if (!point || LeadsToEmptyLair(world, *client.player, point->world_potal_id))
    return world.Refuse(client, request, Refusal::NotHere);
  const std::int32_t region = portalTable.Row(point->world_potal_id).arrival_region;
  // Points of the map follow the rules of tickets, which are stricter than those of waypoints: a
  // region with an entrance of its own is refused unless the player is already in it.
  if (const auto reason = WhyNotByTicket(world, *client.player, region))
    return world.Refuse(client, request, *reason);
  if (!Trade(world, client, request,
             {.price = {ItemAmount(point->material_type, point->material_type_count)}}))
    return;
  WarpToEndOf(world, client, point->world_potal_id);
}

void SendWayPoints(WorldService& world, WorldClient& client) {
  const auto& known = client.player->Of<KnownWayPoints>().ids;
  Receive_WayPointInfo info(client.place->Either(LOBBY_SM_WAYPOINT_INFO, FIELD_SM_WAYPOINT_INFO));
  // The set is ordered, so the client gets the ids in ascending order.
  info.arrWayPoint.assign(known.begin(), known.end());
  world.Send(client, info);
}

const WorldFeature travel([](WorldService& world) {
  // Sent at each entry, since the client has to know the waypoints before he can choose one.
  world.OnEntry(SendWayPoints);
  world.On(LOBBY_CM_MAP_PORTALWARP, UsePortal<Request_MapPortalWarp>);
  world.On(FIELD_CM_POTAL_WARP, UsePortal<Request_PortalWarp>);
  for (const auto id : {LOBBY_CM_WAYPOINT_ARRIVE, FIELD_CM_WAYPOINT_ARRIVE}) world.On(id, LearnWayPoint);
  for (const auto id : {LOBBY_CM_WAYPOINT_MOVE, FIELD_CM_WAYPOINT_MOVE}) world.On(id, GoToWayPoint);
  for (const auto id : {LOBBY_CM_MAP_DIRECTMOVE, FIELD_CM_ACTION_DIRECTMOVE}) world.On(id, GoToMapPoint);
});

} // namespace

bool KnowsWayPoint(Player& player, std::int32_t point) {
  return player.Of<KnownWayPoints>().ids.contains(static_cast<std::uint32_t>(point));
}

// Goes from the waypoint to its portal and from there to the region where that portal ends. Both
// rows must exist.
std::int32_t RegionOfWayPoint(std::int32_t point) {
  return portalTable.Row(wayPointTable.Row(point).world_potal_id).arrival_region;
}

void GoThrough(WorldService& world, const TableDataPortal& portal, WorldClient& client) {
  // Only the one who asked the party to come along has been checked yet.
  if (const auto reason = WhyClosed(world, *client.player, portal.arrival_region))
    return world.Refuse(client, RequestPacket(CM_PORTAL_PARTYMOVE_REPLY), *reason);
  NoteGate(world, *client.player, portal);
  Heal(world, client);
  // The id of the message depends on the place the client is leaving, so it is chosen before the
  // warp.
  Receive_PortalWarp warp(client.place->Either(LOBBY_SM_MAP_PORTALWARP, FIELD_SM_PORTAL_WARP));
  warp.sockaddr_inet = world.Warp(client, portal.arrival_region, OnGround(portal.endPos));
  warp.portalIndex = portal.reference_id;
  world.Send(client, warp);
}

void GoByTicket(WorldService& world, WorldClient& client, const RequestPacket& request, std::int32_t region,
                std::uint32_t channel, vector2 position) {
  if (const auto reason = WhyNotByTicket(world, *client.player, region))
    return world.Refuse(client, request, *reason);
  // Only in the town is the channel free to choose. Elsewhere it must be the one to which the
  // world would send this player. A mismatch costs no ticket, because the trade comes after it.
  if (region != townRegion && world.ChannelAhead(*client.player, region) != channel)
    return world.Refuse(client, request, Refusal::PlaceClosed); // such as the lobby of another guild
  if (Trade(world, client, request, {.price = {ItemAmount(teleportTicket)}}))
    SendRegionWarp(world, client, region, position, channel);
}

// Asks for neither access nor a price, so callers have to settle both first. The channel is handed
// on to `world.Warp`, and the client learns the address, region and position from one message.
void SendRegionWarp(WorldService& world, WorldClient& client, std::int32_t region, vector2 position,
                    std::uint32_t townChannel) {
  Heal(world, client);
  Receive_RegionWarp warp(client.place->Either(LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP));
  warp.sockaddr_inet = world.Warp(client, region, position, townChannel);
  warp.regionCode = region;
  warp.pos = position;
  world.Send(client, warp);
}

} // namespace practice
