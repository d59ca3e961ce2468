// A short war for each castle, between its holder and the guilds that want it. It begins when a player of
// these guilds enters the castle at the time of sieges, and continues without him. Guilds score
// automatically, and also with each kill of a player. The winner holds the castle until the next sieges.
#include "practice/castles/castles.h"
#include "practice/chat_service.h"
#include "practice/field/damage.h"
#include "practice/field/hero_attacks.h"
#include "practice/world/bots/companions.h"
#include "protocol/field/player_kill.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int secondsToStart = 5, secondsToGather = 60, warSeconds = 120, secondsBetweenScores = 2;
constexpr std::uint64_t scorePerMonster = 30, scorePerHero = 100;
using Side = CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT;

struct War {
  std::vector<Side> guilds; // empty if there is no war
  int seconds = -secondsToStart;
  std::size_t scores = 0;
  std::set<std::uint64_t> advised; // keys of players who have received the advice on attacking
};

// The fighters of each war that hasn't ended, by world and castle. A restart of the server interrupts the
// war.
struct Rosters {
  static constexpr std::string_view savedAs = "siege fighters";
  void Layout(StateCodec& io) { io(all); }

  std::map<std::pair<std::uint16_t, std::uint32_t>, SiegeFighters> all;
};

// The guilds that may enter a castle until its war is over.
struct Siege {
  std::uint64_t end = 0; // seconds since 1970
  std::vector<std::uint64_t> guilds;
};
struct Sieges : std::map<std::pair<std::uint16_t, std::uint32_t>, Siege> {}; // by world and castle

std::uint32_t CastleOf(const Zone& zone) {
  return static_cast<std::uint32_t>(zone.place.region);
}

SiegeFighters& FightersOf(const Zone& zone) {
  return zone.world.Of<Rosters>().all[{zone.place.world, CastleOf(zone)}];
}

void Score(Zone& zone, Side& side, std::uint64_t points) {
  side.guildTotalPoint += points;
  Receive_CastleOccupyWarPointChange change(SM_CASTLE_OCCUPY_WAR_POINT_CHANGE);
  change.pointInfo = side;
  zone.SendToAll(change);
}

// Gives points to one guild after another, in amounts that let the lead change. A guild of a high level gets
// more of them, so that a new guild only wins by the kills of its players.
void ScoreInTurn(Zone& zone, War& war) {
  constexpr int highestLevel = 5;
  Side& side = war.guilds[war.scores % war.guilds.size()];
  const auto guild = FindGuild(zone.world, zone.place.world, side.guildIdx);
  const int level = guild ? std::clamp(guild->Level(), 1, highestLevel) : 1;
  const std::uint64_t base = 10 + 10 * (war.scores++ % 7);
  Score(zone, side, base * static_cast<std::uint64_t>(2 + level) / 3);
}

void End(Zone& zone, War& war) {
  Receive_CastleOccupyWarWinnerNotify end(SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY);
  const std::uint64_t winner = std::ranges::max(war.guilds, {}, &Side::guildTotalPoint).guildIdx;
  end.winnerIdx = static_cast<std::uint32_t>(winner);
  zone.SendToAll(end);
  const std::uint32_t castle = CastleOf(zone);
  const SiegeFighters fighters = std::exchange(FightersOf(zone), {});
  for (const Side& side : war.guilds) {
    const auto guild = FindGuild(zone.world, zone.place.world, side.guildIdx);
    if (!guild) continue;
    PayFighters(zone.world, *guild, castle, side.guildIdx == winner, fighters);
    if (side.guildIdx != winner) continue;
    GiveCastle(zone.world, guild, castle);
    ClaimOf(*guild).siegeWon = zone.world.SecondsSince1970();
  }
  war.guilds.clear();
}

// Returns null if the player's guild doesn't fight there.
Side* SideOf(Place& place, const Player& player) {
  const auto guild = player.guild.lock();
  War& war = place.Of<War>();
  const auto side = std::ranges::find(war.guilds, guild ? guild->id : 0, &Side::guildIdx);
  return side != war.guilds.end() && war.seconds >= 0 ? &*side : nullptr;
}

// Tells a player once how to attack the enemy guilds: in the mode that heroes usually have, he and AUTO spare
// all players.
void Advise(WorldService& world, War& war, const WorldClient& client) {
  constexpr double secondsToLookAround = 3; // until the client has opened its windows
  if (client.played < secondsToLookAround || ModeOf(client.player->Leader()) != PKM_NORMAL ||
      !war.advised.insert(client.player->key).second)
    return;
  world.chat.SendNotice(
      *client.player,
      world.realm.InItsTongue(
          "Touch the dove beside your portrait and choose \"Judgement\" to attack the enemy guilds."));
}

// Runs the war with one call for each second, even if no client is there.
void Wage(WorldService& world, const std::shared_ptr<Place>& place) {
  world.After(1, [&world, place] {
    Zone zone(world, *place);
    War& war = place->Of<War>();
    if (++war.seconds == warSeconds) return End(zone, war);
    for (const WorldClient& client : world.ClientsIn(*place)) {
      if (!SideOf(*place, *client.player)) continue;
      FightersOf(zone).keys.insert(client.player->key);
      Advise(world, war, client);
    }
    if (war.seconds > 0 && war.seconds % secondsBetweenScores == 0) ScoreInTurn(zone, war);
    Wage(world, place);
  });
}

void SendWar(Zone& zone, WorldClient& client) {
  const War& war = zone.place.Of<War>();
  Receive_CastleOccupyWarInfo info(SM_CASTLE_OCCUPY_WAR_INFO);
  info.startTime = static_cast<std::uint64_t>(std::max(-war.seconds, 0));
  info.endTime = static_cast<std::uint64_t>(warSeconds - std::max(war.seconds, 0));
  info.lst_pointInfo = war.guilds;
  zone.world.Send(client, info);
}

// Starts the war, which begins after these seconds. Notifies the clients that are there, and calls the other
// members of the guilds.
void Begin(Zone& zone, const std::shared_ptr<Place>& place, int seconds) {
  constexpr std::uint32_t callToWar = 1030;
  WorldService& world = zone.world;
  War& war = place->Of<War>() = {};
  war.seconds = -seconds;
  // If there are fighters of this siege, a restart has interrupted their war. They are paid after this one.
  SiegeFighters& fighters = FightersOf(zone);
  if (fighters.began < SiegesBegan(world)) fighters = {.began = world.SecondsSince1970(), .keys = {}};
  Siege& siege = world.Of<Sieges>()[{place->world, CastleOf(zone)}];
  siege = {.end = world.SecondsSince1970() + static_cast<std::uint64_t>(seconds + warSeconds), .guilds = {}};
  for (const auto& guild : GuildsOf(world, place->world)) {
    if (!TakesPart(*guild, CastleOf(zone))) continue;
    for (const std::uint64_t enemy : siege.guilds)
      MakeEnemies(world, guild, FindGuild(world, place->world, enemy), siege.end);
    siege.guilds.push_back(guild->id);
    war.guilds.push_back({guild->id, guild->name, 0});
    for (const GuildMember& member : guild->members) {
      if (world.PlaceOf(*member.player) != place) world.chat.SendSystemMessage(*member.player, callToWar);
    }
  }
  for (WorldClient& member : world.Playing()) CallToArms(world, member);
  for (WorldClient& client : world.ClientsIn(*place)) SendWar(zone, client);
  Wage(world, place);
}

// Begins the war if the client's guild takes part, and there has been none in these sieges.
void BeginWith(Zone& zone, const WorldClient& client, int seconds) {
  const std::uint32_t castle = CastleOf(zone);
  const auto guild = client.player->guild.lock();
  if (guild && castleTable->GetData(zone.place.region) && zone.place.Of<War>().guilds.empty() &&
      IsBesieged(zone.world, zone.place.world, castle) && TakesPart(*guild, castle))
    Begin(zone, client.place, seconds);
}

void Welcome(Zone& zone, WorldClient& client) {
  if (!zone.place.Of<War>().guilds.empty()) return SendWar(zone, client);
  BeginWith(zone, client, secondsToStart);
}

// Begins the war when the sieges begin, if a player of these guilds is already in the castle. Other members
// get time to come.
void BeginInTime(Zone& zone, double) {
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    if (client.hasEntered) BeginWith(zone, client, secondsToGather);
  }
}

void CountKill(Zone& zone, const ZoneHero* killer, std::uint64_t points) {
  Side* side = killer && killer->player->hasClient ? SideOf(zone.place, *killer->player) : nullptr;
  if (side) Score(zone, *side, points);
}

const ZoneFeature wars({.greet = Welcome, .live = BeginInTime});
const FightFeature kills({.heroDied =
                              [](Zone& zone, ZoneHero&, std::uint32_t killerId) {
                                CountKill(zone, zone.Find<ZoneHero>(killerId).get(), scorePerHero);
                              },
                          .monsterDied = [](Zone& zone, ZoneMonster&,
                                            ZoneHero* killer) { CountKill(zone, killer, scorePerMonster); }});

} // namespace

std::uint64_t WarEnd(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  return world.Of<Sieges>()[{worldId, castle}].end;
}

bool AreFoesInWar(Place& place, const Player& one, const Player& other) {
  const Side *first = SideOf(place, one), *second = SideOf(place, other);
  return first && second && first != second;
}

double FightForCastle(WorldService& world, Place& place, const Player& person) {
  constexpr float sightRange = 12;
  Zone zone(world, place);
  const auto hero = SideOf(place, person) ? zone.Find<ZoneHero>(person.location.objectId) : nullptr;
  if (!hero || hero->Hp() == 0) return 0;
  if (ModeOf(person.Leader()) == PKM_NORMAL) TakeMode(zone, *hero, PKM_GUILDPARTY);
  for (const auto& other : HeroesIn(zone, {.from = hero->position, .range = sightRange})) {
    if (AreFoesInWar(place, person, *other->player) && MayAttack(zone, *hero, *other))
      return Fight(zone, *hero, *other);
  }
  return 0;
}

bool LetsIn(WorldService& world, const Player& player, std::uint32_t castle) {
  const Siege& siege = world.Of<Sieges>()[{player.world, castle}];
  const auto guild = player.guild.lock();
  return world.SecondsSince1970() >= siege.end || (guild && std::ranges::count(siege.guilds, guild->id) > 0);
}

} // namespace practice
