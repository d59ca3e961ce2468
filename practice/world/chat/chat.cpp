// Chat requests that go to the world server: megaphones and shared positions.
#include "practice/chat_service.h"
#include "practice/shared_tables.h"
#include "practice/world/party/party.h"
#include "practice/world/trade.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/travel.h"
#include "protocol/items/inventory.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The request's megaphone type is the index into this array, so the order matters.
constexpr std::array<std::int32_t, 2> megaphones{55100077, 55100078}; // to the whole world, to the region
// Any other chat type shares the position with the channel.
constexpr std::uint8_t toParty = 1;

struct SharedSpot {
  std::uint16_t world = 0;
  std::int32_t region = 0;
  std::uint32_t channel = 0;
  vector2 position;
  std::uint64_t party = 0; // 0: shared with everybody
};

// The map is ordered, so its last key is the highest number given out, from which `ShareSpot`
// derives the next. Spots are kept for as long as the world's state.
struct SharedSpots {
  std::map<std::uint32_t, SharedSpot> byNumber;
};

// 0 also marks a spot that is shared with everybody, so callers must tell the two cases apart.
std::uint64_t IdOfParty(Player& player) {
  const auto party = PartyOf(player);
  return party ? party->id : 0;
}

void Shout(WorldService& world, WorldClient& client, const Request_Inven_MegaPhone& request) {
  // Must come before the array access, since the type is sent by the client.
  if (request.megaphonetype >= megaphones.size()) return world.Refuse(client, request, Refusal::NotUsable);
  const std::int32_t item = megaphones[request.megaphonetype];
  // The megaphone is the price. If the trade fails, nobody hears the message.
  if (!Trade(world, client, request, {.price = {ItemAmount(item)}})) return;
  Receive_MegaPhone shout(Chat_SM_Protocol::SM_CHAT_MEGAPHONE);
  shout.nMegaphoneType = request.megaphonetype;
  shout.m_swtrmsg = fmt::format("{}: {}", client.player->nickname, request.wstrMsg);
  for (const WorldClient& other : world.Playing()) {
    // Type 0 reaches the sender's whole world, type 1 only clients in the very same place, channel
    // included. The sender gets the message too.
    const bool hears = other.player->world == client.player->world &&
                       (request.megaphonetype == 0 || other.place == client.place) &&
                       !world.chat.HasBlocked(*other.player, *client.player);
    if (hears) world.chat.SendTo(*other.player, shout);
  }
  Receive_Inven_MegaPhone answer(SM_INVEN_MEGAPHONE);
  answer.nItemID = static_cast<std::uint32_t>(item);
  world.Send(client, answer);
}

void ShareSpot(WorldService& world, WorldClient& client, Place& place,
               const Request_Position_Sharing& request) {
  const auto party = PartyOf(*client.player);
  const bool isForParty = request.nChatType == toParty;
  // Checked before a number is assigned, so a refused request stores nothing.
  if (isForParty && !party) return world.Refuse(client, request, Refusal::NoSuchParty);
  auto& spots = world.Of<SharedSpots>().byNumber;
  // The first spot gets 1; after 1, 2 and 3 comes 4.
  const std::uint32_t number = spots.empty() ? 1 : spots.rbegin()->first + 1;
  // Taken from the server's own record and not from the request.
  const vector2 position = client.player->location.position;
  spots[number] = {client.player->world, place.region, place.channel, position, isForParty ? party->id : 0};
  Receive_ChatSystemCharPositionSharing spot(Chat_SM_Protocol::SM_CHAT_SYSTEM_CHAR_POSITION_SHARRING);
  spot.nChatType = request.nChatType;
  spot.nickname = client.player->nickname;
  spot.nRegistNo = number;
  spot.nRegionCode = static_cast<std::uint32_t>(place.region);
  spot.vPosition = position;
  spot.characterType = client.player->leader;
  if (!isForParty) return world.chat.SendToChannelOf(*client.player, spot);
  for (const auto& member : party->members) world.chat.SendTo(*member, spot);
}

void GoToSpot(WorldService& world, WorldClient& client, Place&,
              const Request_Position_Sharing_Move& request) {
  const auto& spots = world.Of<SharedSpots>().byNumber;
  const auto spot = spots.find(request.nRegistNo);
  // The spot must be from the player's world, and the chat type must fit the way it was shared. A
  // party's spot is open only to those who are in that party now, so somebody who has left it is
  // refused.
  const bool isKnown = spot != spots.end() && spot->second.world == client.player->world &&
                       (request.nChatType == toParty) == (spot->second.party != 0) &&
                       (spot->second.party == 0 || spot->second.party == IdOfParty(*client.player));
  if (!isKnown) return world.Refuse(client, request, Refusal::NotHere);
  // Region and channel come from the stored spot; the request only supplies its number.
  GoByTicket(world, client, request, spot->second.region, spot->second.channel, spot->second.position);
}

const WorldFeature chat([](WorldService& world) {
  world.On(CM_INVEN_MEGAPHONE, Shout);
  world.On(CM_POSITION_SHARING, ShareSpot);
  world.On(CM_POSITION_SHARING_MOVE, GoToSpot);
});

} // namespace

} // namespace practice
