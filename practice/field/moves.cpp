// Movement of heroes in fields. The server trusts the positions that clients send.
#include "protocol/field/moves.h"

#include "practice/field/zone.h"
#include "practice/world/travel.h"
#include "protocol/field/combat.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

template <class Request, Stride stride>
void Walk(WorldService& world, WorldGuest& guest, const Request& move) {
  if (guest.place) world.Move(*guest.place, *guest.player, move.pos, move.dir, stride);
}

// Notifies the hero's own client, too, because it only rolls after this message.
void Roll(WorldService& world, WorldGuest& guest, Place& place, const Request_ActionRoll& request) {
  Receive_ActionRoll roll(FIELD_SM_SKILL_ROLLING);
  roll.objectID = guest.player->placing.objectId;
  roll.skillID = request.skillID;
  roll.pos = request.curPos;
  roll.newPos = request.newPos;
  roll.dir = request.dir;
  Zone(world, place).TellWatchers(roll.objectID, roll);
  world.Move(place, *guest.player, request.newPos, request.dir, Stride::Silent);
}

void ReturnToTown(WorldService& world, WorldGuest& guest, Place&, const Request_Portal_ReturnToTown&) {
  SendRegionWarp(world, guest, townRegion, StartOf(townRegion));
}

const WorldFeature moves([](WorldService& world) {
  world.On(FIELD_CM_MOVE_START, Walk<Request_Move, Stride::Starts>);
  world.On(FIELD_CM_UPDATE_POSITION, Walk<Request_Move, Stride::GoesOn>);
  world.On(FIELD_CM_MOVE_END, Walk<Request_Move, Stride::Stops>);
  world.On(FIELD_CM_ADJUST_POSITION, Walk<Request_PositionUpdate, Stride::Stands>);
  world.On(FIELD_CM_SKILL_ROLLING, Roll);
  world.On(FIELD_CM_PORTAL_RETURNTOTOWN, ReturnToTown);
});

} // namespace

} // namespace practice
