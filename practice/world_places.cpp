// Places: who is in which one, and which clients receive what happens there.
#include "engine/base/handlers.h"
#include "practice/guilds/guilds.h"
#include "practice/raids/gates.h"
#include "practice/world/party/party.h"
#include "practice/world_service.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

// Returns the index of the port for that region. All its channels share the port, because a client keeps its
// address when it changes the channel.
std::size_t EntranceOf(std::int32_t region) {
  // The indexes follow the order at portCount: towns, guild lobbies, fields. Every other region,
  // such as a dungeon, uses the last one.
  return region == townRegion ? 0 : region == guildLobbyRegion ? 1 : 2;
}

// Returns the channel of the dungeon in which the player's party is, or else one that nobody else enters.
std::uint32_t HallOf(const Player& player, std::int32_t region) {
  const auto party = PartyOf(player);
  if (!party) return static_cast<std::uint32_t>(player.key);
  for (const auto& member : party->members) {
    const auto& way = member->Way();
    // The first other member whose way leads into this region decides: if his channel is 7 and the
    // party's id is 3, the result is 7. The player's own way is skipped.
    if (member.get() != &player && way && way->region == region) return way->channel;
  }
  return static_cast<std::uint32_t>(party->id);
}

} // namespace

bool WorldService::Arrive(Client& client) {
  Player& player = *client.player;
  // A client that is already in a place gets true without entering again, so the hero isn't listed
  // twice in `present`.
  if (client.place || !player.whereabouts) return client.place != nullptr;
  const Destination& where = *player.whereabouts;
  auto& place = places[{player.world, where.region, where.channel}];
  if (!place) place = std::make_shared<Place>(player.world, where.region, where.channel);
  Hero& hero = player.Leader();
  // A hero who rides into a scene without vehicles dismounts, and ridesAgain lets him mount in the
  // next scene that allows them. Settle this before Enter, which shows him to others.
  const bool rides = hero.isRiding || hero.ridesAgain;
  hero.isRiding = rides && place->Scene().vehicleFunction;
  hero.ridesAgain = rides && !hero.isRiding;
  client.place = place;
  client.hasEntered = false;
  Enter(*place, client.player);
  return true;
}

void WorldService::Enter(Place& place, const std::shared_ptr<Player>& player) {
  // The id is kept from place to place. 0 means that the hero has never arrived, which CheckIn
  // tests after a reconnect.
  if (player->location.objectId == 0) player->location.objectId = NewObjectId();
  place.present.push_back(player);
  ShowLook(place, *player);
  Show(&PlaceRules::showComing, place, *player);
}

void WorldService::Move(Place& place, Player& player, vector2 position, vector2 direction,
                        MoveKind moveKind) {
  player.location.moveKind = moveKind;
  player.location.position = position;
  player.location.direction = direction;
  Show(&PlaceRules::showMove, place, player);
}

void WorldService::Leave(Client& client) {
  // The place is cleared first, so a second call does nothing. OnDisconnect relies on that after
  // CheckOut, which has reset client.player.
  const auto place = std::exchange(client.place, nullptr);
  if (!place) return;
  // Don't let the party's move wait for a player who has left. Bots leave a place only to follow their party.
  if (const auto party = PartyOf(*client.player)) LeavePartyMove(*this, *party, client.player);
  Leave(*place, client.player);
  DeclineInvitation(*this, client.player);
}

void WorldService::Leave(Place& place, const std::shared_ptr<Player>& player) {
  std::erase(place.present, player);
  Show(&PlaceRules::showLeaving, place, *player);
}

std::shared_ptr<Place> WorldService::PlaceOf(const Player& player) const {
  for (const auto& [key, place] : places) {
    if (std::ranges::count(place->present, &player, &std::shared_ptr<Player>::get) > 0) return place;
  }
  return nullptr;
}

std::shared_ptr<Place> WorldService::PlaceAhead(const Player& player, std::int32_t region) const {
  const auto found = places.find({player.world, region, ChannelAhead(player, region)});
  return found == places.end() ? nullptr : found->second;
}

std::uint32_t WorldService::ChannelAhead(const Player& player, std::int32_t region) {
  // The guild decides first, even if the player is already in that region.
  if (region == guildLobbyRegion || IsGuildRaid(region)) return LobbyOf(player.guild.lock().get());
  if (player.whereabouts && player.whereabouts->region == region) return player.whereabouts->channel;
  return GateInto(region) ? HallOf(player, region) : 1;
}

SOCKADDR_INET WorldService::Warp(Client& client, std::int32_t region, vector2 position,
                                 std::uint32_t townChannel) {
  Player& player = *client.player;
  Destination warp{region, ChannelAhead(player, region), position, EntranceOf(region)};
  if (region == townRegion && townChannel != 0) warp.channel = townChannel;
  if (player.whereabouts && player.whereabouts->region == region) {
    // Keep the port on which the client came in. EnterWorld may have let the hero into a field
    // through port 0, where EntranceOf would say 2.
    warp.entrance = player.whereabouts->entrance;
    warp.visit = player.whereabouts->visit;
  } else {
    warp.visit = ++lastVisit;
    LimitedVisit& visit = player.Of<LimitedVisit>();
    // Going to another region ends the limited visit to the one he leaves.
    if (player.whereabouts && player.whereabouts->region == visit.region) visit = {};
  }
  // Only the order is stored here. SetOut turns it into the player's whereabouts at the next
  // check-in or check-out, and a reconnect drops it.
  player.warp = warp;
  return LoopbackAddress(Port(warp.entrance));
}

void WorldService::Show(PlaceRules::Show PlaceRules::* happening, Place& place, const Player& player) {
  if (const auto& show = placeRules[place.Kind()].*happening) show(*this, place, player);
}

void WorldService::SendToAll(const Place& place, ReceivePacket& message) {
  for (Client& client : ClientsIn(place)) Send(client, message);
}

void WorldService::SendToOthers(const Place& place, const Player& player, ReceivePacket& message) {
  for (Client& client : ClientsIn(place)) {
    if (client.player.get() != &player) Send(client, message);
  }
}

void WorldService::Tick(double seconds) {
  TurnCalendar();
  uptime += seconds;
  for (Errand& errand : errands) errand.seconds -= seconds;
  // The errands that still wait come first, the due ones last. partition isn't stable, so acts due
  // together may run in another order than they were added.
  const auto due = std::ranges::partition(errands, [](const Errand& errand) { return errand.seconds > 0; });
  // Take the due acts out before running them: an act may call After, as CallAt does, and
  // push_back could invalidate these iterators. Whatever it adds waits for a later update, even
  // with 0 seconds.
  const std::vector<Errand> acts(std::make_move_iterator(due.begin()), std::make_move_iterator(due.end()));
  errands.erase(due.begin(), due.end());
  for (const Errand& errand : acts) RunGuarded("a delayed act", errand.act);
  for (const auto& [key, place] : places) {
    // Bots alone don't keep a place going, because ClientsIn only yields clients that play.
    if (ClientsIn(*place).empty()) continue;
    for (const auto live : placeAttendants) CallFeature(live, *place, seconds);
  }
}

} // namespace practice
