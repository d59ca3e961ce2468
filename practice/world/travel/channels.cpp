// Channels of the town. The third one is always full, to show what happens then.
#include "practice/world/travel/travel.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t channelCount = 14;
constexpr std::uint32_t channelsOnPage = 10;
constexpr std::uint32_t fullChannel = 3;
// A state that the list shows. It equals the id of the full channel only by coincidence.
constexpr std::uint8_t fullState = 3;
constexpr std::uint8_t noSuchChannel = 1;

void ListChannels(WorldService& world, WorldClient& client, const Request_Channel_List& request) {
  Receive_Channel_List list(LOBBY_SM_CHANNEL_LIST);
  // Rounds up, so the last page may be partly filled: (14 + 9) / 10 gives 2 pages.
  list.maxPageNumber = (channelCount + channelsOnPage - 1) / channelsOnPage;
  // A page out of range becomes the nearest one: 0 gives page 1, and 9 gives page 2.
  list.pageNumber = std::clamp<std::uint16_t>(request.pageNo, 1, list.maxPageNumber);
  const std::uint32_t last = std::min(list.pageNumber * channelsOnPage, channelCount);
  // Ids start at 1. Page 2 runs from 11 to 14, since `last` is cut from 20 to the number of
  // channels. Channels 1 and 2 get their own id as state, channel 3 gets `fullState` and the
  // others get 0.
  for (std::uint32_t id = (list.pageNumber - 1) * channelsOnPage + 1; id <= last; ++id)
    list.lst_info.push_back({id, static_cast<std::uint8_t>(id == fullChannel  ? fullState
                                                           : id < fullChannel ? id
                                                                              : 0)});
  world.Send(client, list);
}

void ChangeChannel(WorldService& world, WorldClient& client, Place& place,
                   const Request_Channel_Change& request) {
  if (request.channelID == fullChannel) return world.Refuse(client, request, Refusal::ChannelFull);
  // An id such as 0 or 15 is answered with a result code in the usual message, not with a refusal.
  if (request.channelID < 1 || request.channelID > channelCount) {
    Receive_Channel_Change failure(LOBBY_SM_CHANNEL_CHANGE);
    failure.result = noSuchChannel;
    return world.Send(client, failure);
  }
  // Changing the channel is a warp to the same region and position.
  SendRegionWarp(world, client, place.region, client.player->location.position, request.channelID);
}

const WorldFeature channels([](WorldService& world) {
  world.On(LOBBY_CM_CHANNEL_LIST, ListChannels);
  world.On(LOBBY_CM_CHANNEL_CHANGE, ChangeChannel);
});

} // namespace

} // namespace practice
