// A short war in each castle, between the guilds that want it and the one that holds it; they only score. The
// next one begins when a member of theirs comes with a client.
#include "practice/castles/castles.h"
#include "practice/field/zone.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr double secondsToStart = 5, warSeconds = 120, secondsBetweenScores = 2;

struct War {
  std::vector<CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT> guilds; // none in peace
  double seconds = -secondsToStart;
  std::size_t scores = 0;
};

bool TakesPart(const Zone& zone, Guild& guild) {
  const auto castle = static_cast<std::uint32_t>(zone.place.region);
  const CastleClaim& claim = ClaimOf(zone.world, guild);
  return claim.appliedFor == castle || claim.bidsFor == castle || guild.castle == castle;
}

void TellOfWar(Zone& zone, WorldGuest& guest) {
  if (!castleTable->GetData(zone.place.region)) return;
  War& war = zone.place.Of<War>();
  if (war.guilds.empty()) {
    const auto own = guest.player->guild.lock();
    if (!own || !TakesPart(zone, *own)) return; // he only hunts
    war = {};
    for (const auto& guild : GuildsOf(zone.world, zone.place.world)) {
      if (TakesPart(zone, *guild)) war.guilds.push_back({guild->id, guild->name, 0});
    }
  }
  Receive_CastleOccupyWarInfo info(SM_CASTLE_OCCUPY_WAR_INFO);
  info.startTime = static_cast<std::uint64_t>(std::max(-war.seconds, 0.0));
  info.endTime = static_cast<std::uint64_t>(warSeconds - std::max(war.seconds, 0.0));
  info.lst_pointInfo = war.guilds;
  zone.world.Send(guest, info);
}

// The guilds take turns, and the lead changes hands.
void Score(Zone& zone, War& war) {
  auto& guild = war.guilds[war.scores % war.guilds.size()];
  guild.guildTotalPoint += 10 + 10 * (war.scores++ % 7);
  Receive_CastleOccupyWarPointChange change(SM_CASTLE_OCCUPY_WAR_POINT_CHANGE);
  change.pointInfo = guild;
  zone.TellAll(change);
}

void Wage(Zone& zone, double seconds) {
  War& war = zone.place.Of<War>();
  if (war.guilds.empty()) return;
  war.seconds += seconds;
  if (war.seconds < warSeconds) {
    if (war.seconds > secondsBetweenScores * static_cast<double>(war.scores + 1)) Score(zone, war);
    return;
  }
  Receive_CastleOccupyWarWinnerNotify end(SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY);
  const std::uint64_t winner =
      std::ranges::max(war.guilds, {}, &CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT::guildTotalPoint).guildIdx;
  end.winnerIdx = static_cast<std::uint32_t>(winner);
  zone.TellAll(end);
  if (const auto guild = FindGuild(zone.world, zone.place.world, winner)) {
    GiveCastle(zone.world, guild, static_cast<std::uint32_t>(zone.place.region));
    ClaimOf(zone.world, *guild).siegeWon = zone.world.SecondsSince1970();
  }
  war.guilds.clear();
}

const ZoneFeature wars({.greet = TellOfWar, .live = Wage});

} // namespace

} // namespace practice
