// Movement of heroes in fields. The server trusts the positions that clients send.
#include "protocol/field/moves.h"

#include "practice/field/zone.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/combat.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// One body serves four messages: the request type needs just `pos` and `dir`, and the move kind is
// fixed at registration, so FIELD_CM_MOVE_END always arrives here as `MoveKind::Stops`.
template <class Request, MoveKind moveKind>
void Walk(WorldService& world, WorldClient& client, const Request& move) {
  // A client without a place has its move dropped without an answer.
  if (client.place) world.Move(*client.place, *client.player, move.pos, move.dir, moveKind);
}

// Notifies the hero's own client, too, because its hero only rolls after this message.
void Roll(WorldService& world, WorldClient& client, Place& place, const Request_ActionRoll& request) {
  Receive_ActionRoll roll(FIELD_SM_SKILL_ROLLING);
  roll.objectID = client.player->location.objectId;
  roll.skillID = request.skillID;
  // Both ends of the roll come from the request, not from the position stored here.
  roll.pos = request.curPos;
  roll.newPos = request.newPos;
  roll.dir = request.dir;
  Zone(world, place).SendToWatchers(roll.objectID, roll);
  // Stores the end of the roll as the hero's position. The move is silent because the roll message
  // has already told the watchers `newPos`.
  world.Move(place, *client.player, request.newPos, request.dir, MoveKind::Silent);
}

// The request's content is ignored, so the client can't choose where it lands.
void ReturnToTown(WorldService& world, WorldClient& client, Place&, const Request_Portal_ReturnToTown&) {
  SendRegionWarp(world, client, townRegion, StartOf(townRegion));
}

const WorldFeature moves([](WorldService& world) {
  world.On(FIELD_CM_MOVE_START, Walk<Request_Move, MoveKind::Starts>);
  world.On(FIELD_CM_UPDATE_POSITION, Walk<Request_Move, MoveKind::GoesOn>);
  world.On(FIELD_CM_MOVE_END, Walk<Request_Move, MoveKind::Stops>);
  // This message has its own request type, hence the different template argument.
  world.On(FIELD_CM_ADJUST_POSITION, Walk<Request_PositionUpdate, MoveKind::Stands>);
  world.On(FIELD_CM_SKILL_ROLLING, Roll);
  world.On(FIELD_CM_PORTAL_RETURNTOTOWN, ReturnToTown);
});

} // namespace

} // namespace practice
