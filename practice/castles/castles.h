#pragma once
#include "practice/guilds/guilds.h"
#include "practice/shared_tables.h"

// Castles of each world. Guilds apply or bid for a siege, fight, and the winner holds the castle.
namespace practice {

// A guild's claim to a castle: its application, its bid and its last victory. Castles are stored as numbers
// of regions; 0: none.
struct CastleClaim {
  enum class Payer : std::uint8_t { Guild, Nobody, Unsaid }; // `Unsaid` in older files
  static constexpr std::string_view savedAs = "castle claim";
  void Layout(StateCodec& io) {
    io(appliedFor, bidsFor, bid, payer, siegeWon);
    for (std::uint32_t* castle : {&appliedFor, &bidsFor}) {
      if (!castleTable->GetData(static_cast<std::int32_t>(*castle))) *castle = 0;
    }
  }

  std::uint32_t appliedFor = 0, bidsFor = 0;
  std::uint64_t bid = 0; // total amount of guild gold
  Payer payer = Payer::Unsaid; // payer of the bid
  std::uint64_t siegeWon = 0; // when the guild won its last siege, in seconds since 1970
};
inline CastleClaim& ClaimOf(Guild& guild) {
  return guild.Of<CastleClaim>();
}
// Enters the guilds of bots: the first three for the first castle, and the next ones for the others. Each
// bids one step more than the one after it. Their bids cost nothing.
void ClaimForBots(WorldService& world, std::uint16_t worldId);

// Returns the castle with which the windows open: the one that the guild claims, or the first.
std::uint32_t CastleToShow(std::uint32_t claimed);
std::shared_ptr<Guild> HolderOf(WorldService& world, std::uint16_t worldId, std::uint32_t castle);
void NameHolder(WorldService& world, std::uint16_t worldId, std::uint32_t castle, auto& info) {
  if (const auto holder = HolderOf(world, worldId, castle)) {
    info.occupyGuildMark = holder->mark;
    info.occupyGuildName = holder->name;
  }
}
// Gives the castle to the guild. All clients that are notified show its title on the members' names.
void GiveCastle(WorldService& world, const std::shared_ptr<Guild>& guild, std::uint32_t castle);

// Returns when the present sieges began, in seconds since 1970. Returns `nullopt` while guilds can still
// apply or bid.
std::optional<std::uint64_t> SiegesBegan(WorldService& world);
// Returns true if the guild has applied or bids for the castle, or holds it.
bool TakesPart(Guild& guild, std::uint32_t castle);
// Returns true while there is a siege of the castle, until its war is won.
bool IsBesieged(WorldService& world, std::uint16_t worldId, std::uint32_t castle);
// Returns the next siege in which the guild can enter a castle, or the present one. Both times are in seconds
// from now. While guilds can still apply or bid, that is the next siege for all of them.
struct SiegeTimes {
  std::uint64_t begin = 0, end = 0;
};
SiegeTimes NextSiegeOf(WorldService& world, Guild& guild);
// Starts the auction of the castles. On Mondays it replaces the applications.
void BeginAuction(WorldService& world);
std::uint64_t AuctionEnd(const WorldService& world); // 0 if the castles were given away
constexpr std::uint64_t auctionSeconds = 26 * 3600, auctionSiegeSeconds = 2 * 3600;
void OpenAuction(WorldService& world, WorldClient& client); // makes the client open the auction's window
// Returns the end of the castle's last war, in seconds since 1970.
std::uint64_t WarEnd(WorldService& world, std::uint16_t worldId, std::uint32_t castle);
// Has a bot fight the enemies of its guild in the war for that castle. Returns the seconds to wait before the
// next call, or 0 if there is nobody to fight.
double FightForCastle(WorldService& world, Place& place, const Player& person);
// Returns true if there is a war in that place, and both guilds fight in it.
bool AreFoesInWar(Place& place, const Player& one, const Player& other);
// Returns true if the player may enter. During a war, only members of the guilds that fight may.
bool LetsIn(WorldService& world, const Player& player, std::uint32_t castle);

// `BeginHolding` and the next two functions are in rewards.cpp. This one starts the daily pay of the guild
// that holds a castle.
void BeginHolding(WorldService& world, Guild& guild);
// Gives a member a buff while there is a war for the castle.
void CallToArms(WorldService& world, WorldClient& client);
// Players who were in the castle during its war.
struct SiegeFighters {
  void Layout(StateCodec& io) { io(began, keys); }

  std::uint64_t began = 0; // begin of the war, in seconds since 1970
  std::set<std::uint64_t> keys;
};
// Pays the guild's members who have fought in the war and joined before it. Each player is paid once a day
// for a victory, and once a day for a defeat.
void PayFighters(WorldService& world, const Guild& guild, std::uint32_t castle, bool hasWon,
                 const SiegeFighters& fighters);

} // namespace practice
