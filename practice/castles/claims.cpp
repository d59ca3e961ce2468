// Applications for the siege of a castle. They cost a fee and are only possible for a limited time.
#include "practice/castles/castles.h"
#include "practice/chat_service.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/rankings/rank_bonuses.h"
#include "protocol/guild/castles.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Runs the cycle in which guilds apply for a castle and then besiege it, and tells other code
// which stage the castles are in. The end of applications, kept in Season for all worlds together,
// drives it: guilds can apply before it, the sieges follow it, and then TurnSeason opens either
// new applications or an auction. FollowClaims, an update hook, moves this on. What a guild claims
// is in its CastleClaim, which the request handlers change and the functions at the end read
// together with the auction's end. The holder is found through the castle number stored in the
// guild, which GiveCastle sets.
constexpr std::size_t guildsPerCastle = 3;

// There is one season for all worlds, so they turn together. The initial 0 lies so far back that
// TurnSeason starts a season at its first call, unless an auction is on.
struct Season {
  static constexpr std::string_view savedAs = "castle season";
  void Layout(StateCodec& io) { io(applicationEnd); }

  std::uint64_t applicationEnd = 0; // seconds since 1970
};

// The last season of which a player was notified.
struct Call {
  static constexpr std::string_view savedAs = "castle call";
  void Layout(StateCodec& io) { io(heardOf); }

  std::uint64_t heardOf = 0; // the season, identified by the end of its applications or bids
};

struct Beginnings {
  static constexpr std::string_view savedAs = "first castle claims";
  void Layout(StateCodec& io) { io(worlds); }

  std::set<std::uint16_t> worlds; // worlds in which the guilds of bots have made their first claims
};

// Durations come from the table in minutes, so callers multiply them by 60. A value must not be
// negative, because the cast would turn it into a huge number.
std::uint64_t Variable(std::int32_t id) {
  return static_cast<std::uint64_t>(variables.Row(id).value);
}

bool IsAuctionDay(std::chrono::local_days day) {
  return std::chrono::weekday(day) == std::chrono::Monday;
}

// Starts the next season when the sieges are over, and clears the applications of players' guilds.
void TurnSeason(WorldService& world) {
  std::uint64_t& end = world.Of<Season>().applicationEnd;
  const std::uint64_t now = world.SecondsSince1970(),
                      seconds = Variable(VariableId::siegeApplicationMinutes) * 60;
  end = std::min(end, now + seconds); // in case the clock was wrong before
  // Nothing turns while an auction is on, which includes its sieges, or until the sieges that
  // follow the applications have lasted their full time. All clients' updates come here, so this
  // is also what keeps a season from being started again at the next call.
  if (AuctionEnd(world) != 0 || now < end + Variable(VariableId::siegeMinutes) * 60) return;
  for (const auto& guild : AllGuilds(world)) {
    // Guilds of bots keep their applications, since ClaimForBots enters them once per world and
    // not again for later seasons.
    if (IsOfPlayers(world, *guild)) guild->Of<CastleClaim>().appliedFor = 0;
  }
  // When an auction begins, the end of applications stays in the past. That keeps SecondsLeft at 0
  // during the auction, and it lets the next season start as soon as AuctionEnd returns 0 again.
  if (IsAuctionDay(world.Today()))
    BeginAuction(world);
  else
    end = now + seconds;
}

void FollowClaims(WorldService& world, WorldClient& client, double) {
  TurnSeason(world);
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  // The insertion is also the test: it succeeds only for the first client with a guild in that
  // world, so later updates don't reset the bots' claims.
  if (world.Of<Beginnings>().worlds.insert(guild->world).second) ClaimForBots(world, guild->world);
  // The free bid of a bots' guild ends when a player comes to lead it. He would lose all that he adds to it.
  CastleClaim& claim = ClaimOf(*guild);
  if (claim.payer == CastleClaim::Payer::Nobody && IsOfPlayers(world, *guild)) {
    claim.bidsFor = 0;
    claim.bid = 0;
    claim.payer = CastleClaim::Payer::Unsaid;
  }
}

std::uint64_t ApplicationEnd(const WorldService& world) {
  return world.Of<Season>().applicationEnd;
}

// Returns 0 once the time is over, because the unsigned difference would wrap around. Handlers
// take 0 to mean that applications are closed.
std::uint64_t SecondsLeft(const WorldService& world) {
  const std::uint64_t end = ApplicationEnd(world), now = world.SecondsSince1970();
  return end > now ? end - now : 0;
}

// Notifies each member once in a season that his guild may apply or bid. The leader's client also offers to
// open the window for that. Waits a minute after the sign-in, so that the player is ready to read it.
void CallMember(WorldService& world, WorldClient& client, double) {
  constexpr double secondsToSettle = 60;
  const std::uint64_t season = std::max(ApplicationEnd(world), AuctionEnd(world));
  const auto guild = client.player->guild.lock();
  if (!world.greetsNewcomers || !guild || !client.place || client.played < secondsToSettle ||
      season <= world.SecondsSince1970() || guild->castle != 0)
    return;
  const CastleClaim& claim = ClaimOf(*guild);
  if (claim.appliedFor != 0 || claim.bidsFor != 0) return;
  // The season is stored here, after all conditions above, so a member who is still settling in or
  // has no guild yet doesn't use up his notice. Storing and comparing in one step makes the next
  // update find the same season and stay silent.
  if (std::exchange(client.player->Of<Call>().heardOf, season) != season)
    world.chat.SendSystemMessage(*client.player,
                                 static_cast<std::uint32_t>(Variable(VariableId::siegeNotice)));
}

// Works on its own list, so erasing the guilds that didn't apply for this castle leaves the
// world's guilds as they are.
Guilds ApplicantsFor(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  Guilds applicants = GuildsOf(world, worldId);
  std::erase_if(applicants, [&](const auto& guild) { return ClaimOf(*guild).appliedFor != castle; });
  return applicants;
}

void ListApplicants(WorldService& world, std::uint16_t worldId, std::uint32_t castle, auto& answer) {
  for (const auto& guild : ApplicantsFor(world, worldId, castle))
    answer.listInfo.push_back({guild->id, guild->name, guild->mark, guild->exp});
}

void SendBasics(WorldService& world, WorldClient& client, Guild& guild) {
  Receive_CastleWarApplicationBasicInfo info(SM_CASTLE_WAR_APPLICATION_BASIC_INFO);
  info.myGuildCastleId = ClaimOf(guild).appliedFor;
  info.myGuildGold = guild.gold;
  info.applicationFinishRemainTime = SecondsLeft(world);
  const SiegeTimes siege = NextSiegeOf(world, guild);
  info.occupyWarEnterRemainTime = siege.begin;
  info.occupyWarEnterFinishRemainTime = siege.end;
  world.Send(client, info);
}

void SendCastle(WorldService& world, WorldClient& client, std::uint32_t castle) {
  Receive_CastleWarApplicationInfo info(SM_CASTLE_WAR_APPLICATION_INFO);
  info.castleID = castle;
  NameHolder(world, client.player->world, castle, info);
  ListApplicants(world, client.player->world, castle, info);
  world.Send(client, info);
}

void Open(WorldService& world, WorldClient& client, const Request_CastleWarApplicationBasicInfo& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  // During an auction the same request leads to the auction's window, and none of the application
  // data is sent.
  if (AuctionEnd(world) != 0) return OpenAuction(world, client);
  SendBasics(world, client, *guild);
  const std::uint32_t applied = ClaimOf(*guild).appliedFor;
  SendCastle(world, client, CastleToShow(applied != 0 ? applied : guild->castle));
}

void SendApplicants(WorldService& world, WorldClient& client,
                    const Request_CastleWarApplicationInfo& request) {
  SendCastle(world, client, request.castleId);
}

// Only the leader can apply, for one castle at a time, and not while his guild holds one. The fee
// is taken after all other checks, so a refused application costs nothing. The claim is set before
// the applicants are listed, so that the answer already includes this guild.
void Apply(WorldService& world, WorldClient& client, const Request_CastleWarApplication& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  CastleClaim& claim = ClaimOf(*guild);
  if (!castleTable->GetData(request.castleId) || SecondsLeft(world) == 0 || claim.appliedFor != 0 ||
      guild->castle != 0)
    return world.Refuse(client, request, Refusal::NotNow);
  if (!PayFromGuild(world, *guild, WealthType::guild_gold, Variable(VariableId::siegeApplicationPrice)))
    return world.Refuse(client, request, Refusal::GuildTooPoor);
  claim.appliedFor = request.castleId;
  Receive_CastleWarApplication answer(SM_CASTLE_WAR_APPLICATION);
  answer.guildCastleId = request.castleId;
  answer.guildGold = guild->gold;
  ListApplicants(world, guild->world, request.castleId, answer);
  SendToGuild(world, *guild, answer); // other members may have the window open
}

// Clears the application but returns no fee. If the guild applies again in the same season, it
// pays again.
void Withdraw(WorldService& world, WorldClient& client, const Request_CastleWarApplicationCancel& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  CastleClaim& claim = ClaimOf(*guild);
  if (claim.appliedFor != request.castleId || SecondsLeft(world) == 0)
    return world.Refuse(client, request, Refusal::NotNow);
  claim.appliedFor = 0;
  Receive_CastleWarApplicationCancel answer(SM_CASTLE_WAR_APPLICATION_CANCEL);
  answer.castleId = request.castleId;
  SendToGuild(world, *guild, answer);
}

// Debug command: ends the time for applications.
void BeginSieges(WorldService& world, WorldClient& client) {
  // With the end set to now, SecondsLeft returns 0 and SiegesBegan reports sieges that began at
  // this moment. They last their normal time from here.
  world.Of<Season>().applicationEnd = world.SecondsSince1970();
  if (const auto guild = client.player->guild.lock()) SendBasics(world, client, *guild);
}

const DebugCommand sieges("castle-siege", BeginSieges);
// The object is here for the function it is given, which connects the handlers above to updates
// and to the four kinds of requests.
const WorldFeature applications([](WorldService& world) {
  world.OnUpdate(FollowClaims);
  world.OnUpdate(CallMember);
  world.On(CM_CASTLE_WAR_APPLICATION_BASIC_INFO, Open);
  world.On(CM_CASTLE_WAR_APPLICATION_INFO, SendApplicants);
  world.On(CM_CASTLE_WAR_APPLICATION, Apply);
  world.On(CM_CASTLE_WAR_APPLICATION_CANCEL, Withdraw);
});

} // namespace

// Sieges after applications have a fixed length. If applications ended at 1000 and siegeMinutes
// were 60, this would return 1000 from 1000 up to 4599. Sieges after an auction have no such limit
// here: they last until AuctionEnd returns 0.
std::optional<std::uint64_t> SiegesBegan(WorldService& world) {
  const std::uint64_t now = world.SecondsSince1970(), applications = ApplicationEnd(world);
  if (applications <= now && now < applications + Variable(VariableId::siegeMinutes) * 60)
    return applications;
  const std::uint64_t auction = AuctionEnd(world);
  return auction != 0 && auction <= now ? std::optional(auction) : std::nullopt;
}

bool TakesPart(Guild& guild, std::uint32_t castle) {
  const CastleClaim& claim = ClaimOf(guild);
  return claim.appliedFor == castle || claim.bidsFor == castle || guild.castle == castle;
}

// A castle counts as won when its holder's last victory is not earlier than the start of these
// sieges. A holder whose victory is from an earlier siege must defend the castle, and a castle
// without a holder stays besieged.
bool IsBesieged(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  const auto began = SiegesBegan(world);
  const auto holder = HolderOf(world, worldId, castle);
  return began && (!holder || ClaimOf(*holder).siegeWon < *began);
}

// Looks first at a siege to come, then at the present one, and last at the season after it. The
// order matters because the subtractions are unsigned: begin - now is valid only while the siege
// is still ahead.
SiegeTimes NextSiegeOf(WorldService& world, Guild& guild) {
  const std::uint64_t now = world.SecondsSince1970(), seconds = Variable(VariableId::siegeMinutes) * 60;
  const std::uint64_t auction = AuctionEnd(world);
  const std::uint64_t bidsOrApplications = auction != 0 ? auction : ApplicationEnd(world);
  const std::uint64_t begin = SiegesBegan(world).value_or(bidsOrApplications);
  const std::uint64_t end = begin + (begin == auction ? auctionSiegeSeconds : seconds);
  const auto mayEnter = [&](std::int32_t id) {
    const auto castle = static_cast<std::uint32_t>(id);
    return TakesPart(guild, castle) && IsBesieged(world, guild.world, castle);
  };
  if (now < begin) return {begin - now, end - now};
  // A siege after an auction can run past its planned end, as SiegesBegan sets no limit for it.
  // Taking the larger time gives 0 seconds left then, where the difference would wrap around.
  if (std::ranges::any_of(castleTable->GetIDList(), mayEnter)) return {0, std::max(end, now) - now};
  // Foresees what TurnSeason will choose when the present sieges end. If they end on a Monday in
  // 600 seconds, the auction takes 93600 more, so the siege begins in 94200 seconds and ends in
  // 101400.
  if (IsAuctionDay(DayOf(world, end)))
    return {end + auctionSeconds - now, end + auctionSeconds + auctionSiegeSeconds - now};
  const std::uint64_t next = end + Variable(VariableId::siegeApplicationMinutes) * 60 - now;
  return {next, next + seconds};
}

std::uint32_t CastleToShow(std::uint32_t claimed) {
  // The castle table must have at least one row, as the first one is read without a check.
  return claimed != 0 ? claimed : static_cast<std::uint32_t>(castleTable->GetDatas().front()->reference_id);
}

void ClaimForBots(WorldService& world, std::uint16_t worldId) {
  const auto castles = castleTable->GetDatas();
  Guilds guilds = GuildsOf(world, worldId);
  std::erase_if(guilds, [&world](const auto& guild) { return IsOfPlayers(world, *guild); });
  for (std::size_t i = 0; i < std::min(guilds.size(), castles.size() * guildsPerCastle); ++i) {
    const TableDataBaseCastle& castle = *castles[i / guildsPerCastle];
    const auto region = static_cast<std::uint32_t>(castle.reference_id);
    // Counts down 3, 2, 1 within each castle. For i = 4, the castle is the second (4 / 3 = 1) and
    // steps is 3 - 1 = 2, so the bid is the base price plus two minimum steps.
    const auto steps = static_cast<std::int32_t>(guildsPerCastle - i % guildsPerCastle);
    CastleClaim& claim = guilds[i]->Of<CastleClaim>();
    // Both claims are set, so the guild takes part whether applications or an auction come next.
    claim.appliedFor = claim.bidsFor = region;
    claim.bid = static_cast<std::uint64_t>(castle.baseAuctionGuildGold + steps * castle.minAuctionGuildGold);
    claim.payer = CastleClaim::Payer::Nobody;
  }
}

// Returns null if no guild of that world holds the castle, so callers must check the result.
std::shared_ptr<Guild> HolderOf(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  const Guilds& guilds = GuildsOf(world, worldId);
  const auto found = std::ranges::find(guilds, castle, &Guild::castle);
  return found == guilds.end() ? nullptr : *found;
}

void GiveCastle(WorldService& world, const std::shared_ptr<Guild>& guild, std::uint32_t castle) {
  // A guild that defends its own castle skips this, so its daily pay isn't started anew. Otherwise
  // the old holder must lose the castle, or HolderOf could find two guilds. A guild has room for
  // one castle, so a new one replaces any other that it held.
  if (const auto before = HolderOf(world, guild->world, castle); before != guild) {
    if (before) before->castle = 0;
    guild->castle = castle;
    BeginHolding(world, *guild);
  }
  Receive_CastleOccupyWarWinnerInfo winner(SM_CASTLE_OCCUPY_WAR_WINNER_INFO);
  winner.castleID = castle;
  winner.guildName = guild->name;
  for (WorldClient& client : world.Playing()) {
    if (!client.place || client.player->world != guild->world) continue;
    world.Send(client, winner);
    // Done for all players of the world who are in a place, not just the winners, because members
    // of the former holder are affected too.
    UpdateRankBonuses(world, client);
  }
}

} // namespace practice
