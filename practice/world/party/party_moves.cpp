// Moves of a party through a portal. One refusal cancels the move. Members who don't answer in time stay
// behind.
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Asks the party members in one place whether they follow a portal, and warps them together.
// AskPartyToMove stores a Move under the party's id; replies of clients and of bots both end up in
// Answer, which records them until everyone asked has agreed. A refusal erases the Move, while the
// timer and departures can end it with fewer travellers. Because any of these may end it first,
// callbacks keep ids and look the Move up again instead of holding a reference.
constexpr double secondsToAnswer = 60;
constexpr std::uint32_t openSeconds = 3600; // dungeons are always open on this server

// Agreed must stay a subset of asked without duplicates, because the two sizes are compared to
// learn whether everyone has agreed.
struct Move {
  std::uint64_t id = 0;
  std::vector<std::shared_ptr<Player>> asked;
  std::vector<std::shared_ptr<Player>> agreed;
  std::function<void(WorldClient&)> warp;
};

struct Moves {
  std::map<std::uint64_t, Move> byParty;
  std::uint64_t lastId = 0;
};

void SendToAsked(WorldService& world, const Move& move, ReceivePacket& message) {
  for (const auto& player : move.asked) {
    if (WorldClient* client = world.ClientOf(*player); client && client->place) world.Send(*client, message);
  }
}

// Warps the members who agreed, and ends the move.
void Go(WorldService& world, std::uint64_t partyId) {
  // The party must have a move, since mapped() needs a node that was found. The move is taken out
  // of the map before anyone is warped, so if a warp leads to LeavePartyMove, that finds nothing
  // to end twice.
  const Move done = std::move(world.Of<Moves>().byParty.extract(partyId).mapped());
  for (const auto& traveller : done.agreed) {
    if (WorldClient* client = world.ClientOf(*traveller); client && client->place) done.warp(*client);
  }
}

void GoOnceAllAgree(WorldService& world, std::uint64_t partyId) {
  const Move& move = world.Of<Moves>().byParty.at(partyId);
  if (move.agreed.size() == move.asked.size()) Go(world, partyId);
}

// Does nothing if the party has no move, or if the player wasn't asked or has agreed already.
void Answer(WorldService& world, std::uint64_t partyId, const std::shared_ptr<Player>& player, bool agrees) {
  auto& moves = world.Of<Moves>().byParty;
  const auto found = moves.find(partyId);
  if (found == moves.end() || std::ranges::count(found->second.agreed, player) > 0 ||
      std::ranges::count(found->second.asked, player) == 0)
    return;
  Move& move = found->second;
  Receive_PortalWarp_PartyMove_Reply reply(SM_PORTAL_PARTYMOVE_REPLY);
  reply.objectID = player->location.objectId;
  reply.reply = agrees;
  // Sent before the move can be erased, since the list of receivers is part of it.
  SendToAsked(world, move, reply);
  if (!agrees) return void(moves.erase(found));
  move.agreed.push_back(player);
  // This may end the move and destroy it, so the reference must not be used afterwards.
  GoOnceAllAgree(world, partyId);
}

void EndInTime(WorldService& world, std::uint64_t partyId, std::uint64_t moveId) {
  auto& moves = world.Of<Moves>().byParty;
  const auto found = moves.find(partyId);
  // The timer keeps running when a move ends early, so the id tells whether it is still the same
  // one. If move 1 is refused after 10 seconds and move 2 starts at 20, the timer of move 1 fires
  // at 60, finds id 2 and leaves it alone.
  if (found == moves.end() || found->second.id != moveId) return;
  Receive_PortalWarp_PartyMove_Timeout end(SM_PORTAL_PARTYMOVE_TIMEOUT);
  SendToAsked(world, found->second, end);
  Go(world, partyId);
}

void HandleReply(WorldService& world, WorldClient& client, const Request_Portal_PartyMove_Reply& request) {
  const auto party = PartyOf(*client.player);
  if (!party || !world.Of<Moves>().byParty.contains(party->id))
    return world.Refuse(client, request, Refusal::NotHere);
  // Any value other than 1 counts as a refusal and cancels the move for all.
  Answer(world, party->id, client.player, request.reply == 1);
}

// Has a bot of the party ask the player to come along through the region's first portal.
void MoveWithCompanion(WorldService& world, WorldClient& client) {
  const auto companion = CompanionOf(client);
  const auto portals = portalTable->GetDatas();
  const auto portal = std::ranges::find_if(portals, [&client](const TableDataPortal* row) {
    return row->targetPortalIndex != 0 && row->departure_region == client.place->region &&
           row->arrival_region != client.place->region;
  });
  if (companion && portal != portals.end())
    AskPartyToMove(world, companion, *client.place, (*portal)->reference_id,
                   std::bind_front(GoThrough, std::ref(world), std::cref(**portal)));
}

const WorldFeature partyMoves([](WorldService& world) { world.On(CM_PORTAL_PARTYMOVE_REPLY, HandleReply); });
const DebugCommand companionsMove("party-move", MoveWithCompanion);

} // namespace

// The starter counts as agreed from the outset, so he must be present in the place to be among the
// asked as well. Alone means that nobody else needs asking, and Busy that an earlier question is
// still open; in both cases nothing is sent.
PartyMove AskPartyToMove(WorldService& world, const std::shared_ptr<Player>& starter, Place& place,
                         std::int32_t portalId, const std::function<void(WorldClient&)>& warp) {
  const auto party = PartyOf(*starter);
  if (!party) return PartyMove::Alone;
  Moves& moves = world.Of<Moves>();
  if (moves.byParty.contains(party->id)) return PartyMove::Busy;
  Move move{.id = ++moves.lastId, .asked = {}, .agreed = {starter}, .warp = warp};
  std::ranges::copy_if(party->members, std::back_inserter(move.asked), [&place](const auto& member) {
    return std::ranges::count(place.present, member) > 0;
  });
  if (move.asked.size() < 2) return PartyMove::Alone;

  Receive_PortalWarp_PartyMove_Ask question(SM_PORTAL_PARTYMOVE_ASK);
  question.objectID = starter->location.objectId;
  question.portalID = portalId;
  question.indunID = portalTable.Row(portalId).dungeonID;
  question.remainOpenTime = openSeconds;
  SendToAsked(world, move, question);
  world.After(secondsToAnswer, [&world, id = party->id, moveId = move.id] { EndInTime(world, id, moveId); });
  // The loop below needs its own copy: the original is moved into the map, and a bot's answer may
  // erase it there.
  const auto asked = move.asked;
  // Must come before the bots are asked, because Answer ignores a party without a stored move.
  moves.byParty[party->id] = std::move(move);
  for (const auto& member : asked) {
    if (member->hasClient || member == starter) continue;
    AskPerson(world, [&world, id = party->id, member](bool agrees) { Answer(world, id, member, agrees); });
  }
  return PartyMove::Asked;
}

void LeavePartyMove(WorldService& world, const Party& party, const std::shared_ptr<Player>& member) {
  auto& moves = world.Of<Moves>().byParty;
  const auto found = moves.find(party.id);
  if (found == moves.end()) return;
  std::erase(found->second.asked, member);
  std::erase(found->second.agreed, member);
  // With fewer than two members left, the move ends without further answers, and those who agreed
  // are warped.
  if (party.members.size() < 2) return Go(world, party.id);
  // The one who left may have been the last to be awaited. With three asked and two agreed, his
  // leaving makes it two of two, and they go.
  GoOnceAllAgree(world, party.id);
}

} // namespace practice
