// What the world map asks of the castles. Nobody holds one here.
#include "protocol/guild/castles.h"

#include "practice/shared_tables.h"
#include "practice/world_service.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Only reported to the client; nothing here limits the crowd.
constexpr std::uint16_t mostPlayers = 100;

// Counts the playing clients in each castle's region, within the guest's own world. Castles
// without visitors are listed too, with 0 players.
void TellCrowds(WorldService& world, WorldGuest& guest, const RequestCastleUserCountInfo&) {
  ReceiveCastleUserCountInfo crowds(SM_CASTLE_USERCOUNT_INFO);
  for (const std::int32_t region : castleTable->GetIDList()) {
    const auto isThere = [&](const WorldGuest& other) {
      // A client may be between places, so the pointer is tested first.
      return other.place && other.place->region == region && other.place->world == guest.player->world;
    };
    const auto players = static_cast<std::uint16_t>(std::ranges::count_if(world.Playing(), isThere));
    crowds.listCastleUserCountInfos.push_back({static_cast<std::uint32_t>(region), players, mostPlayers});
  }
  world.Send(guest, crowds);
}

void TellOfCastle(WorldService& world, WorldGuest& guest, const Request_CastleInfo& request) {
  // Regions that aren't in the castle table are refused.
  if (!castleTable->GetData(request.regionCode)) return world.Refuse(guest, request, Refusal::NotHere);
  // Only the region code is filled in. The other fields keep their defaults, which stand for a
  // castle without an owner.
  Receive_CastleInfo info(SM_CASTLE_INFO);
  info.regionCode = request.regionCode;
  world.Send(guest, info);
}

const WorldFeature castles([](WorldService& world) {
  world.On(CM_CASTLE_USERCOUNT_INFO, TellCrowds);
  world.On(CM_CASTLE_INFO, TellOfCastle);
});

} // namespace

} // namespace practice
