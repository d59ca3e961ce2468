#pragma once
#include "practice/guilds/guilds.h"
#include "practice/shared_tables.h"

// The castles of each world: guilds apply for a siege or bid for it, fight, and one holds the castle.
namespace practice {

// What a guild does about that; regions, 0 for none.
struct CastleClaim {
  enum class Payer : std::uint8_t { Guild, Nobody, Unsaid }; // unsaid in older files
  static constexpr std::string_view savedAs = "castle claim";
  void Layout(StateCodec& io) {
    io(appliedFor, bidsFor, bid, payer, siegeWon);
    for (std::uint32_t* castle : {&appliedFor, &bidsFor}) {
      if (!castleTable->GetData(static_cast<std::int32_t>(*castle))) *castle = 0;
    }
  }

  std::uint32_t appliedFor = 0, bidsFor = 0;
  std::uint64_t bid = 0; // guild gold, in all
  Payer payer = Payer::Unsaid; // of the bid
  std::uint64_t siegeWon = 0; // when it won its last one, in seconds since 1970
};
CastleClaim& ClaimOf(WorldService& world, Guild& guild);
bool IsOfPlayers(const Guild& guild); // not of the server's own people
// Their first three guilds want the first castle, the next ones the others; each bids one step more than the
// one after it. It costs them nothing.
void ClaimForPeople(WorldService& world, std::uint16_t worldId);

// Their windows open with the castle that a guild claims, or the first.
std::uint32_t CastleToShow(std::uint32_t claimed);
std::shared_ptr<Guild> HolderOf(WorldService& world, std::uint16_t worldId, std::uint32_t castle);
void NameHolder(WorldService& world, std::uint16_t worldId, std::uint32_t castle, auto& info) {
  if (const auto holder = HolderOf(world, worldId, castle)) {
    info.occupyGuildMark = holder->mark;
    info.occupyGuildName = holder->name;
  }
}
// All who hear of it put the castle's title on the names of the guild's members.
void GiveCastle(WorldService& world, const std::shared_ptr<Guild>& guild, std::uint32_t castle);

// When the present sieges began, in seconds since 1970. None while guilds still apply or bid.
std::optional<std::uint64_t> SiegesBegan(WorldService& world);
// Mondays have an auction in the place of applications.
void BeginAuction(WorldService& world);
std::uint64_t AuctionEnd(WorldService& world); // 0 once the castles are given away
void OpenAuction(WorldService& world, WorldGuest& guest); // its window
// Of its last war, in seconds since 1970.
std::uint64_t WarEnd(WorldService& world, std::uint16_t worldId, std::uint32_t castle);
// While it is fought over, only those may enter whose guild takes part.
bool LetsIn(WorldService& world, const Player& player, std::uint32_t castle);

// What it brings (rewards.cpp): to the guild that holds it, from that day on …
void BeginHolding(WorldService& world, Guild& guild);
// … and to each of its members while a war lasts there …
void CallToArms(WorldService& world, WorldGuest& guest);
// … and to each that has fought in one. The members are paid once a day for a victory, and once for a defeat.
void PayFighters(WorldService& world, Guild& guild, std::uint32_t castle, bool hasWon);

} // namespace practice
