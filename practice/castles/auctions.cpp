// Auction of the castles. Guilds can raise their bids. A guild that gives up gets its gold back, and so do
// all others except the one that gets the castle.
#include "practice/castles/castles.h"
#include "practice/chat_service.h"
#include "practice/world/debug_commands.h"
#include "protocol/guild/castles.h"
#include "protocol/social/chat_notices.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double secondsToOutbid = 30;
constexpr std::uint64_t meansOfRivals = 60'000; // highest bid in guild gold that bots make
constexpr std::uint32_t outbidText = 1017; // text for the members of a guild that was outbid

// The moment tells the phase. In the future, guilds can bid. In the past, bidding is over but the
// castles still wait for the siege time to pass. At 0, nothing is pending.
struct Auction {
  static constexpr std::string_view savedAs = "castle auction";
  void Layout(StateCodec& io) { io(end); }

  std::uint64_t end = 0; // seconds since 1970; 0 if the castles were given away
};

// Also false for an end of 0, so "not open" doesn't tell whether castles are still to be given
// away.
bool IsOpen(WorldService& world) {
  return world.Of<Auction>().end > world.SecondsSince1970();
}

// Returns the guilds that bid for that castle, the highest bid first.
Guilds BiddersFor(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  Guilds bidders = GuildsOf(world, worldId);
  std::erase_if(bidders, [&](const auto& guild) { return ClaimOf(*guild).bidsFor != castle; });
  // The sort is stable, so guilds with equal bids stay in the order of GuildsOf, and ranks don't
  // change between two calls.
  std::ranges::stable_sort(bidders, std::greater(), [](const auto& guild) { return ClaimOf(*guild).bid; });
  return bidders;
}

// Ranks start at 1; 0 means that the guild bids for nothing. That case needs its own test, as
// BiddersFor with castle 0 returns all guilds without a bid.
std::uint32_t RankOf(WorldService& world, Guild& guild) {
  const std::uint32_t castle = ClaimOf(guild).bidsFor;
  const Guilds bidders = BiddersFor(world, guild.world, castle);
  const auto found = std::ranges::find(bidders, &guild, &std::shared_ptr<Guild>::get);
  return castle == 0 ? 0 : static_cast<std::uint32_t>(found - bidders.begin()) + 1;
}

// Adds the three highest bidders. The rank comes from the length of the list, so the answer must
// arrive with an empty one. It is a template because two kinds of answer have such a list.
void ListBidders(WorldService& world, std::uint16_t worldId, std::uint32_t castle, auto& answer) {
  for (const auto& guild : BiddersFor(world, worldId, castle) | std::views::take(3)) {
    const auto rank = static_cast<std::uint32_t>(answer.lst_auctionInfo.size()) + 1;
    answer.lst_auctionInfo.push_back(
        {rank, guild->id, guild->name, ClaimOf(*guild).bid, guild->mark, guild->exp});
  }
}

// Clears the guild's claim, and gives the gold back first if asked to, while the bid is still
// known.
void EndBid(WorldService& world, Guild& guild, bool isReturned) {
  using Payer = CastleClaim::Payer;
  CastleClaim& claim = ClaimOf(guild);
  // A claim that doesn't say who paid counts as paid if the guild belongs to players. Outbid
  // raises a bot guild's bid without taking gold, so gold returned for it would come from nowhere.
  const bool hasPaid = claim.payer == Payer::Unsaid ? IsOfPlayers(world, guild) : claim.payer == Payer::Guild;
  if (isReturned && hasPaid) AddToGuild(world, guild, WealthType::guild_gold, claim.bid);
  claim.bidsFor = 0;
  claim.bid = 0;
  claim.payer = Payer::Unsaid;
}

// Gives the castle to the highest bidder, unless its holder has won the siege.
void Settle(WorldService& world, std::uint16_t worldId, std::uint32_t castle) {
  const Guilds bidders = BiddersFor(world, worldId, castle);
  // Without bids the castle stays with its holder, if it has one.
  if (bidders.empty()) return;
  const auto holder = HolderOf(world, worldId, castle);
  // Only a siege won at or after the end of the bidding counts. A victory from before doesn't
  // protect the holder.
  const bool hasWon = holder && ClaimOf(*holder).siegeWon >= world.Of<Auction>().end;
  const auto winner = hasWon ? holder : bidders.front();
  if (winner != holder) GiveCastle(world, winner, castle);
  // All claims are cleared here, so the next auction starts without old bids. Only the winner's
  // gold is kept; if the holder has won the siege and made no bid, every bidder is repaid.
  for (const auto& guild : bidders) EndBid(world, *guild, guild != winner);
}

std::set<std::uint16_t> Worlds(WorldService& world) {
  std::set<std::uint16_t> worlds;
  for (const auto& guild : AllGuilds(world)) worlds.insert(guild->world);
  return worlds;
}

void End(WorldService& world) {
  for (const std::uint16_t worldId : Worlds(world)) {
    for (const std::int32_t castle : castleTable->GetIDList())
      Settle(world, worldId, static_cast<std::uint32_t>(castle));
  }
  // Must come after the loop, as Settle compares the sieges with this moment.
  world.Of<Auction>().end = 0;
}

// Gives the castles away once the siege time after the bidding has passed as well. End sets the
// moment to 0, so further updates do nothing.
void EndInTime(WorldService& world, WorldClient&, double) {
  std::uint64_t& end = world.Of<Auction>().end;
  const std::uint64_t now = world.SecondsSince1970();
  // An auction can't end later than a full auction from now. If the clock was once far ahead, the
  // saved end would otherwise keep it open for as long. An end of 0 stays 0.
  end = std::min(end, now + auctionSeconds); // in case the clock was wrong before
  if (end != 0 && end + auctionSiegeSeconds <= now) End(world);
}

template <bool isOver>
void Announce(WorldService& world, WorldClient& client) {
  const std::uint64_t now = world.SecondsSince1970();
  std::uint64_t& end = world.Of<Auction>().end;
  // With isOver false, a new auction begins unless one is open, which settles one that waits for
  // its siege. With isOver true, one begins only if none is pending, to have something to close.
  if (isOver ? end == 0 : end <= now) BeginAuction(world);
  // `end` is a reference, so it already holds the moment that BeginAuction may just have set.
  // Closing moves it to now, which starts the siege time; an earlier end is kept.
  if (isOver) end = std::min(end, now);
  OpenAuction(world, client);
}

// Sends the bidders for the given castle along with the guild's own bid, which may be for a
// different castle.
void SendCastle(WorldService& world, WorldClient& client, Guild& guild, std::uint32_t castle) {
  const CastleClaim& claim = ClaimOf(guild);
  Receive_CastleAuctionInfo info(SM_CASTLE_AUCTION_INFO);
  info.castleID = castle;
  info.myGuildCastle = claim.bidsFor;
  info.myGuildRank = RankOf(world, guild);
  info.myGuildBidGold = claim.bid;
  NameHolder(world, guild.world, castle, info);
  ListBidders(world, guild.world, castle, info);
  world.Send(client, info);
}

void SendAuction(WorldService& world, WorldClient& client, const Request_CastleAuctionInfo& request) {
  if (const auto guild = GuildFor(world, client, request))
    SendCastle(world, client, *guild, request.regionCode);
}

// Lets the highest bidder among the bots' guilds outbid the given guild for the same castle, unless that
// needs more gold than `means`.
void Outbid(WorldService& world, Guild& guild, std::uint64_t means) {
  const CastleClaim& claim = ClaimOf(guild);
  // Tests everything anew, since Bid calls this half a minute later: by then the auction may be
  // over, or the guild may have given up or lost the lead.
  if (!IsOpen(world) || claim.bidsFor == 0 || RankOf(world, guild) != 1) return;
  const Guilds bidders = BiddersFor(world, guild.world, claim.bidsFor);
  // The bidders are sorted, so the first match is the highest one. Only guilds that already bid
  // for this castle can be rivals.
  const auto rival = std::ranges::find_if(
      bidders, [&](const auto& other) { return other.get() != &guild && !IsOfPlayers(world, *other); });
  // Goes beyond the leader's bid by the castle's smallest step: a bid of 5000 with a step of 500
  // is answered with 5500.
  const std::uint64_t bid =
      claim.bid + static_cast<std::uint64_t>(castleTable.Row(claim.bidsFor).minAuctionGuildGold);
  if (rival == bidders.end() || bid > means) return;
  ClaimOf(**rival).bid = bid;
  Receive_Castle_Auction_Rank_Change update(Chat_SM_Protocol::SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE);
  update.messageID = outbidText;
  world.chat.SendToGuild(guild, update);
}

// Places a first bid or raises an earlier one for the same castle. The request holds the gold to
// add, not the new total.
void Bid(WorldService& world, WorldClient& client, const Request_CastleAuctionBid& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  const auto* castle = castleTable->GetData(request.castleID);
  CastleClaim& claim = ClaimOf(*guild);
  const bool isElsewhere = claim.bidsFor != 0 && claim.bidsFor != request.castleID;
  // A guild that bids elsewhere or holds a castle is refused. The base price applies to the total:
  // with a base of 1000, a first bid of 600 is too low, but 200 on top of 1000 is accepted.
  // cmp_less compares numbers of different signedness correctly.
  if (!castle || isElsewhere || guild->castle != 0 || !IsOpen(world) ||
      std::cmp_less(claim.bid + request.addGold, castle->baseAuctionGuildGold))
    return world.Refuse(client, request, Refusal::NotNow);
  // Paying is the last check, because it takes the gold: a refusal after it would have to give the
  // gold back.
  if (!PayFromGuild(world, *guild, WealthType::guild_gold, request.addGold))
    return world.Refuse(client, request, Refusal::GuildTooPoor);
  // Recorded with the first bid only, so that EndBid knows that there is gold to return. Raises
  // leave it as it is.
  if (claim.bidsFor == 0) claim.payer = CastleClaim::Payer::Guild;
  claim.bidsFor = request.castleID;
  claim.bid += request.addGold;
  Receive_CastleAuctionBid answer(SM_CASTLE_AUCTION_BID);
  answer.castleID = request.castleID;
  answer.finalRank = RankOf(world, *guild);
  answer.finalBidGuildGold = claim.bid;
  answer.finalGuildgold = guild->gold;
  ListBidders(world, guild->world, request.castleID, answer);
  SendToGuild(world, *guild, answer); // other members may have the window open
  // The function keeps its own copy of `guild` for the wait. Several bids in a row start several
  // waits, but once a rival leads, the later ones change nothing.
  world.After(secondsToOutbid, [&world, guild] { Outbid(world, *guild, meansOfRivals); });
}

void GiveUp(WorldService& world, WorldClient& client, const Request_CastleAuctionGiveup& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  const CastleClaim& claim = ClaimOf(*guild);
  // The test for 0 is needed, as a request for castle 0 would otherwise match a guild without a
  // bid. After the end of the bidding nobody can withdraw.
  if (claim.bidsFor == 0 || claim.bidsFor != request.castleID || !IsOpen(world))
    return world.Refuse(client, request, Refusal::NotNow);
  EndBid(world, *guild, true);
  Receive_CastleAuctionGiveup answer(SM_CASTLE_AUCTION_GIVEUP);
  answer.castleID = request.castleID;
  answer.finalGuildGold = guild->gold;
  SendToGuild(world, *guild, answer);
}

// Makes a rival outbid the player's guild at once, whatever the price. It still needs an open
// auction that the guild leads, and a bots' guild that bids for the same castle.
void LoseTheLead(WorldService& world, WorldClient& client) {
  constexpr auto all = std::numeric_limits<std::uint64_t>::max();
  if (const auto guild = client.player->guild.lock()) Outbid(world, *guild, all);
}

const DebugCommand auction("castle-auction", Announce<false>);
const DebugCommand auctionEnd("castle-auction-end", Announce<true>);
const DebugCommand outbid("castle-outbid", LoseTheLead);
const WorldFeature auctions([](WorldService& world) {
  world.On(CM_CASTLE_AUCTION_INFO, SendAuction);
  world.On(CM_CASTLE_AUCTION_BID, Bid);
  world.On(CM_CASTLE_AUCTION_GIVEUP, GiveUp);
  world.OnUpdate(EndInTime);
});

} // namespace

void BeginAuction(WorldService& world) {
  // An auction that is still pending is settled first, even before its time, so that its gold is
  // returned and its claims are cleared.
  if (AuctionEnd(world) != 0) End(world);
  // Has to follow End, which would wipe out the bots' new claims.
  for (const std::uint16_t worldId : Worlds(world)) ClaimForBots(world, worldId);
  world.Of<Auction>().end = world.SecondsSince1970() + auctionSeconds;
}

std::uint64_t AuctionEnd(const WorldService& world) {
  return world.Of<Auction>().end;
}

void OpenAuction(WorldService& world, WorldClient& client) {
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  const std::uint64_t now = world.SecondsSince1970();
  const CastleClaim& claim = ClaimOf(*guild);
  Receive_CastleAuctionBasicInfo info(SM_CASTLE_AUCTION_BASIC_INFO);
  info.guildCastleID = claim.bidsFor;
  info.guildRank = RankOf(world, *guild);
  info.guildBidGold = claim.bid;
  info.guildGold = guild->gold;
  // Sent as seconds that remain. The maximum keeps the unsigned difference from wrapping around:
  // with an end of 500 at moment 700 the result is 0.
  info.auctionFinishTime = std::max(AuctionEnd(world), now) - now;
  const SiegeTimes siege = NextSiegeOf(world, *guild);
  if (siege.begin <= info.auctionFinishTime) info.occupyWarEnterEndTime = siege.end;
  world.Send(client, info);
  // Shows the castle that the guild bids for, or else the one it holds. With neither, CastleToShow
  // gets 0 and chooses.
  SendCastle(world, client, *guild, CastleToShow(claim.bidsFor != 0 ? claim.bidsFor : guild->castle));
}

} // namespace practice
