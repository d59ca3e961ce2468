#pragma once
#include "practice/world_service.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war_state.h"

// The guilds of each world: players are in them, and the server's own people.
namespace practice {

enum class GuildGrade : std::uint32_t { Member, SubLeader, Leader }; // as the messages number them

struct GuildMember {
  std::shared_ptr<Player> player;
  GuildGrade grade = GuildGrade::Member;
  std::uint64_t joined = 0; // seconds since 1970
  bool wantsWar = false; // to take part in the next one
  bool isEntered = false; // in it, by the leader
  void Layout(StateCodec& io) { io(player, grade, joined, wantsWar, isEntered); }
};

// What a player may still give to the guild's units today.
struct UnitAllowance : CSPACKET_Guild_Char_Unit_Injection {
  static constexpr std::string_view savedAs = "unit allowance";
  void Layout(StateCodec& io) { io(static_cast<CSPACKET_Guild_Char_Unit_Injection&>(*this)); }
};

// What a feature needs besides, it keeps in Of<State>().
struct Guild : FeatureStates {
  static constexpr std::size_t mostMembers = 50, mostSubLeaders = 5;

  int Level() const;
  const GuildMember& Leader() const;
  // Null for who isn't in it. The key is player.key, by which clients know everybody.
  GuildMember* Find(const Player& player);
  GuildMember* Find(std::uint64_t key);
  void Layout(StateCodec& io);

  std::uint16_t world = 0;
  std::uint64_t id = 0;
  std::string name, introduction, notice;
  std::string joinType = "A"; // "A" admits everyone, "M" after approval, "B" nobody
  std::uint32_t mark = 1;
  std::uint64_t exp = 0; // in all
  std::uint64_t gold = 0, seals = 0;
  std::vector<GuildMember> members; // always with a leader
  std::vector<std::shared_ptr<Player>> applicants;
  std::map<std::uint64_t, std::uint64_t> hostileGuilds; // until when, in seconds since 1970

  std::uint32_t wars = 0, warsWon = 0;
  GuildWarState warState = GuildWarState::NONE;
  std::vector<CSPACKET_Guild_War_Unit> units; // the locked ones have level 0
  std::vector<CSPACKET_Guild_War_Setting> defence; // six towers, six soldiers, and the generals
  CSPACKET_Guild_Grow_Target targets;
  std::uint32_t castle = 0; // the region of the one that it holds
};

using Guilds = std::vector<std::shared_ptr<Guild>>;

// A state that mentions a guild has its id in the file. Null when there is none any longer.
void LayOut(StateCodec& io, std::shared_ptr<Guild>& guild);

// Each guild has a lobby of its own: the channel of that region. Who is in none is let into a common one.
inline std::uint32_t LobbyOf(const Guild* guild) {
  return guild ? static_cast<std::uint32_t>(guild->id) : 0;
}

// Of one world. It has some from the start, the strongest first; player.guild is a player's own.
const Guilds& GuildsOf(WorldService& world, std::uint16_t worldId);
std::shared_ptr<Guild> FindGuild(WorldService& world, std::uint16_t worldId, std::uint64_t id);
// Of all worlds that anybody has asked for.
Guilds AllGuilds(WorldService& world);
// The guest's own, when he has at least that grade in it. Otherwise the request is refused, and there is
// none.
std::shared_ptr<Guild> GuildFor(WorldService& world, WorldGuest& guest, const RequestPacket& request,
                                GuildGrade least = GuildGrade::Member);

// With all that it needs for a war: some towers, soldiers and generals, in their places.
std::shared_ptr<Guild> FoundGuild(WorldService& world, const std::string& name,
                                  const std::shared_ptr<Player>& leader);
// These tell the player's client and all who see him.
void JoinGuild(WorldService& world, const std::shared_ptr<Guild>& guild,
               const std::shared_ptr<Player>& player, GuildGrade grade = GuildGrade::Member);
// Without members a guild ends; without a leader the next one in grade leads.
void LeaveGuild(WorldService& world, Player& player);
void ShowGuild(WorldService& world, const Player& player);

// To the clients of all members that show a scene.
void TellGuild(WorldService& world, const Guild& guild, ReceivePacket& message);
// Its guild_gold or guild_seal, of which all members hear. False, and nothing is taken, when there isn't
// enough.
bool PayFromGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount);
void AddToGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount);

// As messages record them.
CSPACKET_Guild_Detail_Info DetailsOf(WorldService& world, const Guild& guild);
CSPACKET_Guild_Info SummaryOf(WorldService& world, const Guild& guild);
CSPACKET_Guild_Member_Info RecordOf(WorldService& world, const Guild& guild, const GuildMember& member);
std::vector<CSPACKET_Guild_Member_Info> MembersOf(WorldService& world, const Guild& guild);
std::vector<std::uint64_t> SubLeadersOf(const Guild& guild);
std::vector<std::uint64_t> HostileGuildsOf(const WorldService& world, const Guild& guild); // now
// Their members are fair game for one another until then, in seconds since 1970.
void MakeEnemies(WorldService& world, const std::shared_ptr<Guild>& one, const std::shared_ptr<Guild>& other,
                 std::uint64_t until);

// Whoever wants to join a guild that approves its members. Its leaders hear that somebody waits
// (members.cpp).
void AddApplicant(WorldService& world, Guild& guild, const std::shared_ptr<Player>& player);
void TellOfApplicants(WorldService& world, const Guild& guild);

// The server's own people (people.cpp). They look in at least once a day, and give something each time.
std::uint64_t LastVisit(WorldService& world, Player& member); // anybody's, in seconds since 1970
std::uint64_t ContributionOf(const WorldService& world, const GuildMember& member);
void AddFirstGuilds(WorldService& world, std::uint16_t worldId);
// They come to a player's guild by themselves, until there are enough for a war.
void SeekGuild(WorldService& world, const std::shared_ptr<Guild>& guild); // one of them, at once
void AttractPeople(WorldService& world, const std::shared_ptr<Guild>& guild);

} // namespace practice
