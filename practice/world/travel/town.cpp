// Towns and guild lobbies. Every client there sees all heroes.
#include "practice/field/buffs.h"
#include "practice/field/zone.h"
#include "practice/player/hero_stats.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Needs `client.place`, so the client must have arrived. The hero and his buffs are sent before
// the list of those present, and `HasEntered` comes last, when the client has the whole place.
void Welcome(WorldService& world, WorldClient& client) {
  // Done before anything is sent, so that the buffs sent below are those that remain.
  EndShortBuffs(client.player->Leader());
  SendTownLoad(world, client, client.player->location);
  SendBuffs(world, client);
  Receive_LobbyInfo list(LOBBY_SM_INFO);
  list.channel_id = client.place->channel;
  for (const auto& player : client.place->present)
    list.lst_player.push_back(TownLook(*player, player->location));
  world.Send(client, list);
  Receive_Channel_Notify channel(LOBBY_SM_CHANNEL_NOTIFY);
  channel.currentChannelID = client.place->channel;
  world.Send(client, channel);
  world.HasEntered(client);
}

// Goes to everyone in the place but the player himself, like the two messages below.
void ShowLook(WorldService& world, Place& place, const Player& player) {
  Receive_Lobby_PlayerInfo look(LOBBY_SM_HERO_INFO);
  look.playerInfo = TownLook(player, player.location);
  world.SendToOthers(place, player, look);
}

// Position and direction are read from the player, so his location must already be the new one.
void ShowMove(WorldService& world, Place& place, const Player& player) {
  Receive_Move move(LOBBY_SM_HERO_MAPMOVE);
  move.objectID = player.location.objectId;
  move.pos = player.location.position;
  move.dir = player.location.direction;
  world.SendToOthers(place, player, move);
}

void ShowLeaving(WorldService& world, Place& place, const Player& player) {
  Receive_Leave leave(LOBBY_SM_HERO_MAPLEAVE);
  leave.objectID = player.location.objectId;
  world.SendToOthers(place, player, leave);
}

// Sends the place again: after a reconnect, or if the client has dropped messages while it loaded the scene.
void WelcomeAgain(WorldService& world, WorldClient& client, const Request_LobbyInfo& request) {
  // `Welcome` uses the place, so a client that can't arrive is refused first.
  if (!world.Arrive(client)) return world.Refuse(client, request, Refusal::NotHere);
  Welcome(world, client);
}

void Walk(WorldService& world, WorldClient& client, const Request_Move& move) {
  // A client without a place may still send moves. They are dropped without a refusal.
  if (client.place) world.Move(*client.place, *client.player, move.pos, move.dir);
}

// Moves a hero back to the start who has fallen off the map.
void PutBack(WorldService& world, WorldClient& client, Place& place, const Request_AdjustStartPosition&) {
  // The answer goes out before the hero is moved.
  world.Send(client, Receive_AdjustStartPosition(SM_ADJUST_START_POSITION));
  // In a field the zone has to move the hero, in a town the world does it.
  if (place.Kind() == PlaceKind::Field) return Zone(world, place).Warp(client, StartOf(place.region));
  world.Move(place, *client.player, StartOf(place.region), {});
}

void SendHero(WorldService& world, WorldClient& client, Place& place, const Request_Map_Hero_Info& request) {
  const auto other = place.Find(request.objectID);
  // The hero asked for may have left since the client last saw him.
  if (!other) return world.Refuse(client, request, Refusal::NotHere);
  // Town and field have different ids for the same answer, so the place picks one.
  Receive_Map_Hero_Info info(place.Either(LOBBY_SM_MAP_HEROINFO, FIELD_SM_ZONE_HEROINFO));
  // The battle power is computed anew from the leader for each request.
  info.heroInfo = {request.objectID, other->leader,
                   static_cast<std::int32_t>(HeroStats(other->Leader()).BattlePower())};
  world.Send(client, info);
}

const WorldFeature town([](WorldService& world) {
  // The functions are matched by their position in this list, and the empty third one has to keep
  // its place.
  world.SetRules(PlaceKind::Town, {Welcome, ShowLook, {}, ShowMove, ShowLeaving});
  world.On(LOBBY_CM_LOBBYINFO, WelcomeAgain);
  world.On(LOBBY_CM_HERO_MAPMOVE, Walk);
  world.On(CM_ADJUST_START_POSITION, PutBack);
  // One handler serves both requests because `SendHero` picks the answer by the place.
  for (const auto id : {LOBBY_CM_MAP_HEROINFO, FIELD_CM_ZONE_HEROINFO}) world.On(id, SendHero);
});

} // namespace

} // namespace practice
