// Nobody is in a guild yet.
#include "practice/world_service.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Only the message's id is set. The other fields keep their defaults, since there is no guild to
// describe.
void TellOfGuild(WorldService& world, WorldGuest& guest, const Request_Guild_Info&) {
  world.Send(guest, Receive_Guild_Info(SM_GUILD_INFO));
}

// No guild is added to the answer, so the client gets a list without entries.
void ListHostileGuilds(WorldService& world, WorldGuest& guest, const RequestGuildHostileList&) {
  world.Send(guest, ReceiveGuildHostileList(SM_GUILD_HOSTILE_LIST));
}

// No guild can be found, so each request is refused, whichever guild it asks for.
void TellOfOtherGuild(WorldService& world, WorldGuest& guest, const Request_Guild_Opponent_Info& request) {
  world.Refuse(guest, request, Refusal::NoSuchGuild);
}

void TellOfAttendance(WorldService& world, WorldGuest& guest, const RequestHeroRedDotInfo& request) {
  ReceiveHeroRedDotInfo dot(SM_HERO_REDDOT_INFO);
  // Returns the type from the request, so the client can tell which dot the answer is about.
  dot.redDotType = request.redDotType;
  world.Send(guest, dot);
}

const WorldFeature guilds([](WorldService& world) {
  world.On(CM_GUILD_INFO, TellOfGuild);
  world.On(CM_GUILD_HOSTILE_LIST, ListHostileGuilds);
  world.On(CM_GUILD_OPPONENT_INFO, TellOfOtherGuild);
  world.On(CM_HERO_REDDOT_INFO, TellOfAttendance);
});

} // namespace

} // namespace practice
