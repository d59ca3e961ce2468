#pragma once
#include "practice/world_service.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war_state.h"

// Guilds of each world. Their members are players and bots.
namespace practice {

enum class GuildGrade : std::uint32_t { Member, SubLeader, Leader }; // with the numbers of the messages

struct GuildMember {
  std::shared_ptr<Player> player;
  GuildGrade grade = GuildGrade::Member;
  std::uint64_t joined = 0; // seconds since 1970
  bool wantsWar = false; // true if the member wants to fight in the next war
  bool isEntered = false; // true if the leader has chosen the member for the war
  std::uint64_t contributedBefore = 0; // what the player's heroes had contributed to guilds when he joined
  bool hasHandedOver = false; // true if the player has led the guild and doesn't want to
  void Layout(StateCodec& io) {
    io(player, grade, joined, wantsWar, isEntered, contributedBefore, hasHandedOver);
  }
};

// Points that a player can still give to each kind of the guild's units today.
struct UnitAllowance : CSPACKET_Guild_Char_Unit_Injection {
  static constexpr std::string_view savedAs = "unit allowance";
  void Layout(StateCodec& io) { io(static_cast<CSPACKET_Guild_Char_Unit_Injection&>(*this)); }
};

// The state of a guild that tells who has founded it.
struct Founding {
  enum class By : std::uint8_t { Unsaid, Player, Bot }; // `Unsaid` in older files
  static constexpr std::string_view savedAs = "founding";
  void Layout(StateCodec& io) { io(by); }

  By by = By::Unsaid;
};

// A guild. Features store further data in `Of<State>()`.
struct Guild : FeatureStates {
  static constexpr std::size_t mostMembers = 50, mostSubLeaders = 5;

  int Level() const;
  const GuildMember& Leader() const; // throws if the guild has lost its last member
  // `Find` returns null if the player isn't a member. The key is that of `Player`, which clients use, too.
  GuildMember* Find(const Player& player);
  GuildMember* Find(std::uint64_t key);
  GuildMember& MemberOf(const Player& player); // throws if the player isn't a member
  void Layout(StateCodec& io);

  std::uint16_t world = 0;
  std::uint64_t id = 0;
  std::string name, introduction, notice;
  std::string joinType = "A"; // "A" admits every player, "M" asks the leaders, "B" admits nobody
  std::uint32_t mark = 1;
  std::uint64_t exp = 0; // total of all levels
  std::uint64_t gold = 0, seals = 0;
  std::vector<GuildMember> members; // one of them is the leader
  std::vector<std::shared_ptr<Player>> applicants;
  // End of the hostility by guild, in seconds since 1970.
  std::map<std::uint64_t, std::uint64_t> hostileGuilds;

  std::uint32_t wars = 0, warsWon = 0;
  GuildWarState warState = GuildWarState::NONE;
  std::vector<CSPACKET_Guild_War_Unit> units; // locked units have level 0
  std::vector<CSPACKET_Guild_War_Setting> defence; // six towers, six soldiers and the generals
  CSPACKET_Guild_Grow_Target targets;
  std::uint32_t castle = 0; // region of the castle that the guild holds, or 0
};

using Guilds = std::vector<std::shared_ptr<Guild>>;

// Saves a reference to a guild as its id. Reads null if that guild no longer exists.
void LayOut(StateCodec& io, std::shared_ptr<Guild>& guild);

// Returns the channel of the lobby region that belongs to the guild. Players without a guild share channel 0.
inline std::uint32_t LobbyOf(const Guild* guild) {
  return guild ? static_cast<std::uint32_t>(guild->id) : 0;
}

// Returns the guilds of a world, which has some from the start, sorted by strength. The guild of a player is
// in `Player::guild`.
const Guilds& GuildsOf(WorldService& world, std::uint16_t worldId);
std::shared_ptr<Guild> FindGuild(WorldService& world, std::uint16_t worldId, std::uint64_t id);
// Returns the guilds of all worlds in which a player has needed them.
Guilds AllGuilds(WorldService& world);
// Returns the player's own guild. If he has none, or a lower grade than `least`, refuses the request and
// returns null.
std::shared_ptr<Guild> GuildFor(WorldService& world, WorldClient& client, const RequestPacket& request,
                                GuildGrade least = GuildGrade::Member);

// Creates a guild with everything that it needs for a war: some towers, soldiers and generals in their
// places.
std::shared_ptr<Guild> FoundGuild(WorldService& world, const std::string& name,
                                  const std::shared_ptr<Player>& leader);
// `JoinGuild`, `LeaveGuild` and `ShowGuild` notify the player's client and all that see him. The other
// members receive each change of their guild by themselves (updates.cpp).
void JoinGuild(WorldService& world, const std::shared_ptr<Guild>& guild,
               const std::shared_ptr<Player>& player, GuildGrade grade = GuildGrade::Member);
// Removes the player. A guild without members is deleted. If the leader leaves, his successor leads.
void LeaveGuild(WorldService& world, Player& player);
// Returns the player with the highest grade, or a bot if the guild has no player. If several members have
// that grade, returns the first who joined.
GuildMember& SuccessorIn(Guild& guild);
// Makes the member the leader, and the old leader a sub-leader. Informs both, the new one also if he is
// offline.
void MakeLeader(WorldService& world, Guild& guild, GuildMember& heir);
void ShowGuild(WorldService& world, const Player& player);
// Returns the players who have been members since that time, in seconds since 1970. Pay only these for what
// the guild has done, or others would join it just before the payment.
std::vector<std::shared_ptr<Player>> PlayersSince(const Guild& guild, std::uint64_t time);

// Sends the message to all members who are in a place.
void SendToGuild(WorldService& world, const Guild& guild, ReceivePacket& message);
// Pays with the currencies guild_gold or guild_seal, and notifies all members. Returns false and takes
// nothing if there isn't enough.
bool PayFromGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount);
void AddToGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount);

// Returns the player's guild as his client shows it, or an empty record if he has none.
Receive_Guild_Info InfoOf(WorldService& world, const Player& player);
// The records of guilds and members that messages contain.
CSPACKET_Guild_Detail_Info DetailsOf(WorldService& world, const Guild& guild);
CSPACKET_Guild_Info SummaryOf(WorldService& world, const Guild& guild);
CSPACKET_Guild_Member_Info RecordOf(WorldService& world, const Guild& guild, const GuildMember& member);
std::vector<CSPACKET_Guild_Member_Info> MembersOf(WorldService& world, const Guild& guild);
std::vector<std::uint64_t> SubLeadersOf(const Guild& guild);
// Returns the ids of guilds whose hostility hasn't ended.
std::vector<std::uint64_t> HostileGuildsOf(const WorldService& world, const Guild& guild);
// Makes the guilds hostile until that time, in seconds since 1970: their members may attack one another
// without punishment.
void MakeEnemies(WorldService& world, const std::shared_ptr<Guild>& one, const std::shared_ptr<Guild>& other,
                 std::uint64_t until);

// Adds a player who waits to be admitted, and notifies the leaders (members.cpp).
void AddApplicant(WorldService& world, Guild& guild, const std::shared_ptr<Player>& player);
void SendApplicants(WorldService& world, const Guild& guild);
// Admits all who wait, as long as there is room. Call this when the guild opens to everybody.
void AdmitApplicants(WorldService& world, const std::shared_ptr<Guild>& guild);

// Posts the rewards for today's attendance that the guild has reached to all members who have attended, each
// reward once (giving.cpp). A member gets one letter for each kind of item. Call this when somebody has
// attended or joined.
void RewardAttendance(WorldService& world, const Guild& guild);

// The following are in bots.cpp. Bots sign in at least once a day, and contribute something each time.
std::uint64_t LastVisit(WorldService& world, Player& member); // bots and players; in seconds since 1970
// Returns what the member has contributed to this guild, with all his heroes.
std::uint64_t ContributionOf(const WorldService& world, const GuildMember& member);
std::uint64_t AllContributionsOf(const Player& player); // to all his guilds; 0 for bots
void AddFirstGuilds(WorldService& world, std::uint16_t worldId);
// Returns false if bots decide what the guild does: they have founded it, and one of them leads it. A bot
// that leads a guild of players for a day decides nothing.
bool IsOfPlayers(const WorldService& world, const Guild& guild);
// Bots join a player's guild until it has enough members for a war.
void SeekGuild(WorldService& world, const std::shared_ptr<Guild>& guild); // adds one bot at once
void AttractBots(WorldService& world, const std::shared_ptr<Guild>& guild);
// Call this when the leaders have refused or expelled somebody. A bot then doesn't come back that day.
void TurnAway(const WorldService& world, Guild& guild, const Player& player);

} // namespace practice
