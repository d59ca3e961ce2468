// List of all guilds with their members, and what other players can see of them.
#include "practice/chat_service.h"
#include "practice/guilds/guilds.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/rankings/rank_bonuses.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// Keeps the guilds of each world in one saved registry and handles founding, joining, leaving and
// succession. Membership is stored twice: a guild's `members` own their players, while
// `Player::guild` only points back weakly, so JoinGuild and LeaveGuild change both sides together.
// Lookups go through AllOf, which fills a world with its first guilds when it is first asked for.
// FoundGuild registers a guild before JoinGuild adds its leader, and LeaveGuild passes the lead on
// or removes an emptied guild. The remaining functions send changes to clients or build the
// records that other players see.
const Table<TableDataGuildLevel> levelTable("Common/GuildLevel");

struct Registry {
  static constexpr std::string_view savedAs = "guilds";
  void Layout(StateCodec& io);

  // A key in this map means that the world has had its first guilds added or was loaded with some,
  // even if its list is empty now.
  std::map<std::uint16_t, Guilds> byWorld;
  // Shared by all worlds. FoundGuild raises it before use, so a new guild never gets the number of
  // an earlier one.
  std::uint64_t lastId = 0;
};

// Saves the guild's own fields. Everywhere else, a guild is only saved as a reference.
struct OwnGuild {
  // Starts with an empty guild rather than null, because reading needs an object for `Layout` to
  // fill.
  std::shared_ptr<Guild> guild = std::make_shared<Guild>();
  void Layout(StateCodec& io) { io(*guild); }
};

// Serves both saving and loading. The map is flattened into one list, and loading sorts the guilds
// back by their own `world` field.
void Registry::Layout(StateCodec& io) {
  std::vector<OwnGuild> all;
  for (const auto& [worldId, guilds] : byWorld) {
    for (const auto& guild : guilds) all.push_back({guild});
  }
  io(lastId, all);
  if (!io.Reads()) return;
  for (const auto& [guild] : all) {
    // A guild without members isn't registered again, as Leader() would throw for it.
    if (guild->members.empty()) continue;
    byWorld[guild->world].push_back(guild);
    // Makes sure that a loaded guild has a leader: if none of its members holds that grade, the
    // highest one present is promoted.
    std::ranges::max_element(guild->members, {}, &GuildMember::grade)->grade = GuildGrade::Leader;
    for (const GuildMember& member : guild->members) member.player->guild = guild;
  }
}

Guilds& AllOf(WorldService& world, std::uint16_t worldId) {
  auto& byWorld = world.Of<Registry>().byWorld;
  // The empty entry is in place before the first guilds are added, so a nested call for the same
  // world, such as from FoundGuild, finds it and doesn't start adding them again.
  if (byWorld.try_emplace(worldId).second) AddFirstGuilds(world, worldId);
  return byWorld[worldId];
}

// Updates what the player gains from his guild's castle after he has joined or left.
void HonourAnew(WorldService& world, const Player& player) {
  if (WorldClient* client = world.ClientOf(player); client && client->place)
    UpdateRankBonuses(world, *client);
}

// Takes the first row whose `total_exp` is still above the guild's. With totals of 100 and 300, a
// guild with 99 is in the first row and one with 100 already in the second. Beyond the last total,
// the last row applies. The rows must be in rising order and not empty.
const TableDataGuildLevel& LevelRow(const Guild& guild) {
  const auto rows = levelTable->GetDatas();
  const auto found = std::ranges::find_if(
      rows, [&guild](const auto* row) { return std::cmp_less(guild.exp, row->total_exp); });
  return found == rows.end() ? *rows.back() : **found;
}

// Subtracts the total at which the level begins. For a row with `total_exp` 300 and `exp` 200, the
// level begins at 100, so a guild with 150 has 50. In the last row, a guild with 450 would have
// 350, which is capped at 200.
std::uint64_t ExpInLevel(const Guild& guild) {
  const auto& row = LevelRow(guild);
  const auto begin = static_cast<std::uint64_t>(row.total_exp - row.exp);
  return std::min<std::uint64_t>(guild.exp - begin, row.exp);
}

// Returns 1 for the best guild.
std::uint32_t Rank(WorldService& world, const Guild& guild, auto score) {
  // Counts only strictly better guilds of the same world, so equal guilds share a rank: scores of
  // 50, 50 and 30 give the ranks 1, 1 and 3.
  return 1 + static_cast<std::uint32_t>(std::ranges::count_if(
                 AllOf(world, guild.world), [&](const auto& other) { return score(*other) > score(guild); }));
}

// Fills the fields that both records of a guild have in common.
template <class Record>
Record Described(WorldService& world, const Guild& guild) {
  // Throws for a guild without members, so records can only be made while somebody is in it.
  Player& leader = *guild.Leader().player;
  Record record;
  record.guildIdx = guild.id;
  record.masterUserIdx = leader.key;
  record.masterUserNickname = leader.nickname;
  record.masterCharType = leader.leader;
  record.masterCharLevel = static_cast<std::uint32_t>(leader.Leader().Level());
  record.masterBattlePower = HeroStats(leader.Leader()).BattlePower();
  record.name = guild.name;
  record.totalExp = guild.exp;
  record.exp = ExpInLevel(guild);
  record.level = static_cast<std::uint32_t>(guild.Level());
  record.expRank = Rank(world, guild, [](const Guild& other) { return other.exp; });
  // Pairs compare wins first, and experience only decides between equal wins: 3 wins with 10
  // experience rank above 2 wins with 500.
  record.warRank = Rank(world, guild, [](const Guild& other) { return std::pair(other.warsWon, other.exp); });
  record.guild_gold = guild.gold;
  record.guild_seal = guild.seals;
  record.memberCnt = static_cast<std::uint32_t>(guild.members.size());
  record.memberMaxCnt = Guild::mostMembers;
  record.markId = guild.mark;
  record.joinType = guild.joinType;
  record.introduction = guild.introduction;
  record.notice = guild.notice;
  record.warWinCnt = guild.warsWon;
  return record;
}

void SendOwnGuild(WorldService& world, WorldClient& client) {
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  // MemberOf throws if the player points to a guild that doesn't list him, so both sides must
  // agree before this is called.
  const GuildGrade grade = guild->MemberOf(*client.player).grade;
  Receive_HeroGuildInfo own(SM_HERO_GUILD_INFO);
  own.sInfo = {guild->id, guild->name, guild->mark, static_cast<std::uint8_t>(grade)};
  world.Send(client, own);
}

// `amount` is the new balance, not the difference.
void SendFunds(WorldService& world, const Guild& guild, WealthType currency, std::uint64_t amount) {
  Receive_Hero_Wealth_Info wealth(SM_HERO_WEALTH_INFO);
  wealth.wealth_id = static_cast<std::uint32_t>(currency);
  wealth.final_value = amount;
  SendToGuild(world, guild, wealth);
}

// Returns a reference so that callers change the balance in place. Any currency other than guild
// gold is taken as seals.
std::uint64_t& Funds(Guild& guild, WealthType currency) {
  return currency == WealthType::guild_gold ? guild.gold : guild.seals;
}

// Sends the player's guild when he enters, because the hero's own record only contains its id.
const WorldFeature registry([](WorldService& world) {
  world.OnEntry(SendOwnGuild);
  // Loads the guilds, which sets `Player::guild`.
  world.OnReturn([](WorldService& world) { world.Of<Registry>(); });
});

} // namespace

// The level is derived from `exp` at each call, so there is no stored level to keep in step with
// it.
int Guild::Level() const {
  return LevelRow(*this).reference_id;
}

void Guild::Layout(StateCodec& io) {
  io(world, id, name, introduction, notice, joinType, mark, exp, gold, seals, members, applicants,
     hostileGuilds, wars, warsWon, units, defence, targets, castle, static_cast<FeatureStates&>(*this));
  // Drops members and applicants whose player is null, because the other functions dereference
  // `member.player` without a check.
  std::erase_if(members, [](const GuildMember& member) { return !member.player; });
  std::erase(applicants, nullptr);
}

// Saves a reference as world and id, with world 0 for no guild. Reading looks the guild up again
// and gives null if it no longer exists. World 0 skips the lookup, which would otherwise make
// AllOf add guilds for it.
void LayOut(StateCodec& io, std::shared_ptr<Guild>& guild) {
  std::uint16_t worldId = guild ? guild->world : 0;
  std::uint64_t id = guild ? guild->id : 0;
  io(worldId, id);
  if (io.Reads()) guild = worldId == 0 ? nullptr : FindGuild(*io.world, worldId, id);
}

const GuildMember& Guild::Leader() const {
  if (members.empty()) throw std::out_of_range(fmt::format("The guild {} has no members", name));
  // Picks the highest grade, whether or not it is GuildGrade::Leader. LeaveGuild relies on this to
  // notice that the leader has gone.
  return *std::ranges::max_element(members, {}, &GuildMember::grade);
}

// Compares addresses, so it needs the very object that the guild holds. The result points into
// `members` and mustn't be kept across changes to that list.
GuildMember* Guild::Find(const Player& player) {
  const auto found =
      std::ranges::find(members, &player, [](const auto& member) { return member.player.get(); });
  return found == members.end() ? nullptr : &*found;
}

GuildMember* Guild::Find(std::uint64_t key) {
  const auto found = std::ranges::find(members, key, [](const auto& member) { return member.player->key; });
  return found == members.end() ? nullptr : &*found;
}

GuildMember& Guild::MemberOf(const Player& player) {
  if (GuildMember* member = Find(player)) return *member;
  throw std::out_of_range(fmt::format("{} isn't in the guild {}", player.nickname, name));
}

const Guilds& GuildsOf(WorldService& world, std::uint16_t worldId) {
  return AllOf(world, worldId);
}

// Covers only worlds that already have an entry and adds no first guilds. The list is a copy that
// shares the guilds, so callers may found or dissolve guilds while they go through it.
Guilds AllGuilds(WorldService& world) {
  Guilds all;
  for (const auto& [worldId, guilds] : world.Of<Registry>().byWorld)
    std::ranges::copy(guilds, std::back_inserter(all));
  return all;
}

std::shared_ptr<Guild> FindGuild(WorldService& world, std::uint16_t worldId, std::uint64_t id) {
  const Guilds& guilds = AllOf(world, worldId);
  const auto found = std::ranges::find(guilds, id, &Guild::id);
  return found == guilds.end() ? nullptr : *found;
}

// Returns null after it has already refused the request, so callers just return. Grades are
// ordered, and any grade from `least` upwards passes.
std::shared_ptr<Guild> GuildFor(WorldService& world, WorldClient& client, const RequestPacket& request,
                                GuildGrade least) {
  auto guild = client.player->guild.lock();
  if (guild && guild->MemberOf(*client.player).grade >= least) return guild;
  world.Refuse(client, request, guild ? Refusal::NotYourRank : Refusal::NotInGuild);
  return nullptr;
}

std::shared_ptr<Guild> FoundGuild(WorldService& world, const std::string& name,
                                  const std::shared_ptr<Player>& leader) {
  enum UnitKind : std::uint16_t { General = 1, Tower, Soldier };
  constexpr std::uint32_t soldier = 20201091, lockedSoldier = 20201093;
  constexpr std::uint32_t general = 20202094, lockedGeneral = 10203010;
  constexpr std::array<std::uint32_t, 2> towers{20301001, 20301002};
  constexpr std::uint16_t places = 6;

  const auto guild = std::make_shared<Guild>();
  guild->world = leader->world;
  guild->name = name;
  guild->Of<Founding>().by = leader->hasClient ? Founding::By::Player : Founding::By::Bot;
  // The locked units start at level 0, which Develop in strength.cpp takes as not yet obtained.
  guild->units = {{soldier, Soldier, 0, 1}, {general, General, 0, 1},       {towers[0], Tower, 0, 1},
                  {towers[1], Tower, 0, 1}, {lockedSoldier, Soldier, 0, 0}, {lockedGeneral, General, 0, 0}};
  for (std::uint16_t place = 1; place <= places; ++place) {
    // Alternates the towers: place 1 gets `towers[1]`, place 2 gets `towers[0]`, and so on up to
    // place 6.
    guild->defence.push_back({place, Tower, towers[place % towers.size()]});
    guild->defence.push_back({place, Soldier, soldier});
  }
  guild->defence.push_back({1, General, general});
  guild->defence.push_back({2, General, GuildWarPlaces::PlayerID}); // the attacked member
  // Sets both locked units as the first targets. There is no target for towers, as neither of them
  // is locked.
  guild->targets = {.growTargetMerc = lockedSoldier, .growTargetMercBoss = lockedGeneral};
  AllOf(world, guild->world).push_back(guild);
  // The id must be set before JoinGuild, which sends it to clients.
  guild->id = ++world.Of<Registry>().lastId;
  JoinGuild(world, guild, leader, GuildGrade::Leader);
  return guild;
}

// The player mustn't be in another guild, because nothing here removes him from its members.
void JoinGuild(WorldService& world, const std::shared_ptr<Guild>& guild,
               const std::shared_ptr<Player>& player, GuildGrade grade) {
  for (const auto& other : AllOf(world, player->world)) {
    // Withdraws his applications throughout his world. Only guilds that had one get their list
    // sent again.
    if (std::erase(other->applicants, player) > 0) SendApplicants(world, *other);
  }
  guild->members.push_back({.player = player,
                            .grade = grade,
                            .joined = world.SecondsSince1970(),
                            .wantsWar = !player->hasClient,
                            .contributedBefore = AllContributionsOf(*player)});
  // Must come before ShowGuild, which finds the guild through this field and would otherwise send
  // nothing.
  player->guild = guild;
  if (player->hasClient) NeedsNoLesson(player->Leader(), Lesson::Guild);
  const std::string news =
      fmt::format(fmt::runtime(world.realm.InItsTongue("{} has joined the guild.")), player->nickname);
  for (const GuildMember& member : guild->members) {
    if (member.player != player) world.chat.SendNotice(*member.player, news);
  }
  ShowGuild(world, *player);
  HonourAnew(world, *player);
  RewardAttendance(world, *guild);
}

// The caller must keep the player alive, as erasing the member gives up the guild's share in him.
// The local `guild` likewise keeps the guild alive after it has left the registry.
void LeaveGuild(WorldService& world, Player& player) {
  const auto guild = player.guild.lock();
  if (!guild) return;
  player.guild.reset();
  std::erase_if(guild->members, [&player](const auto& member) { return member.player.get() == &player; });
  if (guild->members.empty()) { // only a war may still refer to this guild
    std::erase(AllOf(world, guild->world), guild);
    guild->applicants.clear();
    // Checked after the member is erased, so a lower top grade means that it was the leader who
    // left.
    guild->joinType = "B";
  } else if (guild->Leader().grade != GuildGrade::Leader) {
    MakeLeader(world, *guild, SuccessorIn(*guild));
  }
  const auto place = world.PlaceOf(player);
  if (!place) return;
  Receive_HeroGuild_Leave update(SM_HERO_GUILD_LEAVE);
  update.objectID = player.location.objectId;
  world.SendToAll(*place, update);
  HonourAnew(world, player);
}

// Whether a member is a real player counts before his grade, so a player of low grade is chosen
// over a bot of high grade. Among equals, the first in the list wins. The guild mustn't be empty.
GuildMember& SuccessorIn(Guild& guild) {
  return *std::ranges::max_element(guild.members, {}, [](const GuildMember& member) {
    return std::pair(member.player->hasClient, member.grade);
  });
}

// `heir` must refer to an element of `guild.members`, because his grade is changed in place.
void MakeLeader(WorldService& world, Guild& guild, GuildMember& heir) {
  Receive_Guild_Authority change(SM_GUILD_AUTHORITY);
  std::vector<Player*> concerned;
  const auto grade = [&](GuildMember& member, GuildGrade grade) {
    member.grade = grade;
    concerned.push_back(member.player.get());
    change.m_listGuildAuth.push_back({member.player->key, static_cast<std::uint32_t>(grade)});
  };
  // The old leader is looked up before the heir is promoted, since the search could otherwise find
  // the heir. After a leader has left there is none, and only the heir's change is sent.
  const auto leader = std::ranges::find(guild.members, GuildGrade::Leader, &GuildMember::grade);
  if (leader != guild.members.end()) grade(*leader, GuildGrade::SubLeader);
  grade(heir, GuildGrade::Leader);
  // Sending waits until both changes are collected, so that each of the two players learns about
  // both.
  for (const Player* player : concerned) {
    ShowGuild(world, *player);
    if (WorldClient* client = world.ClientOf(*player)) world.Send(*client, change);
  }
  // A player who isn't connected can't get the message above, so he finds a notice later. Bots get
  // none.
  if (heir.player->hasClient && !world.ClientOf(*heir.player))
    PostNotice(world, *heir.player, Notice::Guild, guild.name,
               world.realm.InItsTongue("You lead the guild now."));
}

// Sends two different messages: the player gets his own record with his grade, and others at his
// place get one tied to his object id. Without a guild it sends nothing, so LeaveGuild has its own
// message.
void ShowGuild(WorldService& world, const Player& player) {
  const auto guild = player.guild.lock();
  if (!guild) return;
  if (WorldClient* client = world.ClientOf(player)) SendOwnGuild(world, *client);
  const auto place = world.PlaceOf(player);
  if (!place) return;
  Receive_HeroGuildInfo_For_Other seen(SM_HERO_GUILD_INFO_FOR_OTHER);
  seen.sInfo = {player.location.objectId, guild->name, guild->mark, guild->id};
  world.SendToOthers(*place, player, seen);
}

std::vector<std::shared_ptr<Player>> PlayersSince(const Guild& guild, std::uint64_t time) {
  std::vector<std::shared_ptr<Player>> players;
  for (const GuildMember& member : guild.members) {
    // Keeps real players who joined at `time` or earlier: for 1000, one who joined at 1000 counts
    // and one at 1001 doesn't.
    if (member.player->hasClient && member.joined <= time) players.push_back(member.player);
  }
  return players;
}

void SendToGuild(WorldService& world, const Guild& guild, ReceivePacket& message) {
  for (const auto& member : guild.members) {
    // Skips members who are offline or not yet at a place.
    if (WorldClient* client = world.ClientOf(*member.player); client && client->place)
      world.Send(*client, message);
  }
}

bool PayFromGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount) {
  std::uint64_t& funds = Funds(guild, currency);
  // The check comes first because the balance is unsigned and would wrap around below zero. On
  // failure nothing is changed or sent, and paying the exact balance leaves 0.
  if (funds < amount) return false;
  SendFunds(world, guild, currency, funds -= amount);
  return true;
}

void AddToGuild(WorldService& world, Guild& guild, WealthType currency, std::uint64_t amount) {
  // Adds first and sends the result: 500 plus 200 sends 700.
  SendFunds(world, guild, currency, Funds(guild, currency) += amount);
}

CSPACKET_Guild_Detail_Info DetailsOf(WorldService& world, const Guild& guild) {
  auto details = Described<CSPACKET_Guild_Detail_Info>(world, guild);
  details.warCnt = guild.wars;
  details.growTargetMerc = guild.targets.growTargetMerc;
  details.growTargetMercBoss = guild.targets.growTargetMercBoss;
  details.growTargetTower = guild.targets.growTargetTower;
  details.guildWarState = static_cast<std::uint32_t>(guild.warState);
  return details;
}

CSPACKET_Guild_Info SummaryOf(WorldService& world, const Guild& guild) {
  return Described<CSPACKET_Guild_Info>(world, guild);
}

CSPACKET_Guild_Member_Info RecordOf(WorldService& world, const Guild& guild, const GuildMember& member) {
  Player& player = *member.player;
  const Hero& hero = player.Leader();
  CSPACKET_Guild_Member_Info record;
  record.guildIdx = guild.id;
  record.userIdx = player.key;
  record.nickName = player.nickname;
  record.charType = player.leader;
  record.charLevel = static_cast<std::uint32_t>(hero.Level());
  record.battlePower = HeroStats(hero).BattlePower();
  record.memberGrade = static_cast<std::uint32_t>(member.grade);
  // A member's last visit is never shown as earlier than his joining: a visit at 500 and joining
  // at 800 give 800.
  record.visitDate = record.lastPlayDate = std::max(LastVisit(world, player), member.joined);
  record.isEntryWar = member.wantsWar;
  record.selectedEntryWar = member.isEntered;
  record.regDate = member.joined;
  record.guild_contribution = ContributionOf(world, member);
  return record;
}

std::vector<CSPACKET_Guild_Member_Info> MembersOf(WorldService& world, const Guild& guild) {
  std::vector<CSPACKET_Guild_Member_Info> records;
  for (const auto& member : guild.members) records.push_back(RecordOf(world, guild, member));
  return records;
}

// Only the exact grade counts, so the leader isn't included.
std::vector<std::uint64_t> SubLeadersOf(const Guild& guild) {
  std::vector<std::uint64_t> keys;
  for (const auto& member : guild.members) {
    if (member.grade == GuildGrade::SubLeader) keys.push_back(member.player->key);
  }
  return keys;
}

} // namespace practice
