/*
 * Records when players were last seen, announces arrivals to friends and guild members, and lets
 * bots come and go. `NoteTime` refreshes the time of each playing client on world updates and
 * announces a player whose last time is too old. A timer sends away one bot that a player knows,
 * or brings one back, through `GoAway` and `ComeBack`. Both paths share `Presence` and `Announce`,
 * and `IsOnline` answers from the same data.
 */
#include "practice/world/bots/online_status.h"

#include "engine/base/game_time.h"
#include "practice/chat_service.h"
#include "practice/guilds/guilds.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/friends/friends.h"
#include "practice/world/party/party.h"
#include "protocol/social/chat_notices.h"

namespace practice {

namespace {

// Shorter absences don't count, such as a change of scene or a reconnect.
constexpr std::uint64_t secondsOfAbsence = 60;
constexpr double secondsBetweenComings = 240;

// Saved, so that an absence is also measured across a restart of the server.
struct Presence {
  static constexpr std::string_view savedAs = "last seen";
  void Layout(StateCodec& io) { io(at); }

  std::uint64_t at = 0; // seconds since 1970
};

bool AreInOneGuild(const Player& one, const Player& other) {
  const auto guild = one.guild.lock();
  // The null check matters: two people without a guild would otherwise count as members of the
  // same one.
  return guild && guild == other.guild.lock();
}

void Announce(WorldService& world, const std::shared_ptr<Player>& comer) {
  for (const WorldClient& client : world.Playing()) {
    if (client.player == comer) continue;
    // Friendship goes first, so a friend from the same guild causes one notice and not two.
    if (AreFriends(world, client.player, comer)) {
      Receive_ChatSystemFriendConnect update(Chat_SM_Protocol::SM_CHAT_FRIEND_CONNECT);
      update.nick = comer->nickname;
      world.chat.SendTo(*client.player, update);
    } else if (AreInOneGuild(*client.player, *comer)) {
      Receive_ChatSystemGuildMemberConnect update(Chat_SM_Protocol::SM_CHAT_GUILD_MEMBER_CONNECT);
      update.nick = comer->nickname;
      world.chat.SendTo(*client.player, update);
    }
  }
}

void NoteTime(WorldService& world, WorldClient& client, double) {
  const std::uint64_t now = world.SecondsSince1970();
  // Last seen at 1000, a player is announced at 1061 but not at 1060. A new player has 0 here and
  // is announced too.
  if (std::exchange(client.player->Of<Presence>().at, now) + secondsOfAbsence < now)
    Announce(world, client.player);
}

// Returns the bots that are friends of the player or in his guild, since he notices when they are away.
std::vector<std::shared_ptr<Player>> AcquaintancesOf(WorldService& world,
                                                     const std::shared_ptr<Player>& player) {
  std::vector<std::shared_ptr<Player>> known;
  // A bot that is away may be in either list, and `ComeAndGo` has to find it to bring it back.
  for (const auto* bots : {&world.realm.bots, &world.realm.absent}) {
    for (const auto& person : *bots) {
      const bool isKnown = AreFriends(world, player, person) || AreInOneGuild(*player, *person);
      // Bots in a party are left out, so none vanishes from a group.
      if (isKnown && !PartyOf(*person)) known.push_back(person);
    }
  }
  return known;
}

void GoAway(WorldService& world, const std::shared_ptr<Player>& person) {
  if (const auto place = world.PlaceOf(*person)) world.Leave(*place, person);
  person->isAway = true;
  // `NoteTime` only covers clients, so a bot's time is stored at the moment it leaves.
  person->Of<Presence>().at = world.SecondsSince1970();
}

void ComeBack(WorldService& world, const std::shared_ptr<Player>& person) {
  person->isAway = false;
  GoHome(world, person);
  Announce(world, person);
}

// Sends one bot away, or brings back the one that is away.
void ComeAndGo(WorldService& world, WorldClient& client) {
  const auto known = AcquaintancesOf(world, client.player);
  if (known.empty()) return;
  const auto away = std::ranges::find(known, true, &Player::isAway);
  if (away != known.end()) return ComeBack(world, *away);
  GoAway(world, known[static_cast<std::size_t>(Random(0, static_cast<int>(known.size())))]);
}

void ComeAndGoNowAndThen(WorldService& world) {
  world.After(secondsBetweenComings, [&world] {
    // The next round is set up before anything can return, so the timer keeps running while
    // `greetsNewcomers` is off.
    ComeAndGoNowAndThen(world);
    if (!world.greetsNewcomers) return;
    for (WorldClient& client : world.Playing()) ComeAndGo(world, client);
  });
}

const DebugCommand comings("bots-come", ComeAndGo);
const WorldFeature presence([](WorldService& world) {
  world.OnUpdate(NoteTime);
  ComeAndGoNowAndThen(world);
});

} // namespace

bool IsOnline(WorldService& world, Player& player) {
  constexpr std::uint64_t secondsToReturn = 10; // a client that changes scenes connects again
  if (!player.hasClient) return !player.isAway;
  // The grace period bridges the gap between two connections. Last seen at 1000, a player without
  // a connection is online until 1009 and offline from 1010.
  return world.ClientOf(player) || LastSeen(player) + secondsToReturn > world.SecondsSince1970();
}

std::uint64_t LastSeen(Player& player) {
  return player.Of<Presence>().at;
}

} // namespace practice
