// Raids of guilds. The leader unlocks and opens a raid with the guild's seals and gold. All members may then
// enter until its time is up.
#include "practice/chat_service.h"
#include "practice/field/damage.h"
#include "practice/guilds/guilds.h"
#include "practice/player/tables.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/world/bots/companions.h"
#include "practice/world/party/party.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataGuildRaid> guildRaidTable("Common/Guild_Raid");

constexpr std::uint8_t bySeals = 2;
constexpr double secondsToLookAround = 3; // until a client that has arrived has opened its windows

struct Raids {
  static constexpr std::string_view savedAs = "guild raids";
  void Layout(StateCodec& io) {
    io(unlocked, open, finish, slain);
    const auto isGone = [](std::uint32_t id) { return !guildRaidTable->GetData(static_cast<int>(id)); };
    std::erase_if(unlocked, isGone);
    if (isGone(open)) open = 0;
  }

  std::vector<std::uint32_t> unlocked;
  std::uint32_t open = 0;
  std::uint64_t finish = 0; // seconds since 1970
  std::uint32_t slain = 0; // monsters killed since the raid was opened
};

struct Welcome {
  bool isSent = false;
};

// State of a player.
struct Call {
  std::uint64_t finish = 0; // end of the raid to which he was called last
};

// Bots of the guild that fight in its raid at present.
struct Comrades {
  Company all;
};

bool IsOpen(const WorldService& world, const Raids& raids) {
  return raids.open != 0 && raids.finish > world.SecondsSince1970();
}

void SendOpenRaid(WorldService& world, WorldClient& client, const Raids& raids) {
  client.player->Of<Call>().finish = raids.finish;
  Receive_GuildRaid_Open open(SM_GUILD_RAID_OPEN);
  open.guildRaidID = raids.open;
  open.finishTime = raids.finish;
  world.Send(client, open);
}

// Returns true if bots have opened a raid today.
bool HasOpenedToday(const WorldService& world, const Raids& raids) {
  const auto* row = guildRaidTable->GetData(static_cast<std::int32_t>(raids.open));
  return row && DayOf(world, raids.finish - 60 * row->openWealthTime01) == world.Today();
}

// Returns the level of the raid's strongest monster.
int LevelOf(std::uint32_t raid) {
  int level = 0;
  for (const auto* spawn : spawnTable->GetDatas()) {
    const bool isThere = std::cmp_equal(spawn->regionCode, raid);
    if (const auto* monster = isThere ? monsterTable->GetData(spawn->monsterID) : nullptr)
      level = std::max(level, monster->level);
  }
  return level;
}

// Returns the level of the guild's weakest player who is online.
int LeastLevelOnline(WorldService& world, const Guild& guild) {
  int least = Hero::grownLevel;
  for (const GuildMember& member : guild.members) {
    if (world.ClientOf(*member.player)) least = std::min(least, member.player->Leader().Level());
  }
  return least;
}

// If bots decide for the guild, opens a raid as soon as a member asks for the list: the hardest one whose
// monsters aren't above any player who is online, or else the first. Bots open only one a day, because it
// costs them nothing.
void OpenForMembers(WorldService& world, Guild& guild) {
  Raids& raids = guild.Of<Raids>();
  if (IsOfPlayers(world, guild) || IsOpen(world, raids) || HasOpenedToday(world, raids)) return;
  raids.unlocked.clear();
  for (const TableDataGuildRaid* row : guildRaidTable->GetDatas()) {
    if (row->unlockGuildLevel <= guild.Level())
      raids.unlocked.push_back(static_cast<std::uint32_t>(row->reference_id));
  }
  if (raids.unlocked.empty()) return;
  const auto isTooHard = [level = LeastLevelOnline(world, guild)](std::uint32_t raid) {
    return LevelOf(raid) > level;
  };
  auto fitting = raids.unlocked;
  std::erase_if(fitting, isTooHard);
  raids.open = fitting.empty() ? raids.unlocked.front() : *std::ranges::max_element(fitting, {}, LevelOf);
  const auto& row = guildRaidTable.Row(static_cast<std::int32_t>(raids.open));
  raids.finish = world.SecondsSince1970() + 60 * row.openWealthTime01;
  raids.slain = 0;
}

void List(WorldService& world, WorldClient& client, const Request_GuildRaidInfo& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  OpenForMembers(world, *guild);
  const Raids& raids = guild->Of<Raids>();
  Receive_GuildRaidInfo info(SM_GUILD_RAID_INFO);
  info.guildRaidID = IsOpen(world, raids) ? raids.open : 0;
  info.finishTime = raids.finish;
  info.lst_GuildRaidUnlock = raids.unlocked;
  client.player->Of<Call>().finish = raids.finish; // don't call a player who sees the open raid in the list
  world.Send(client, info);
}

void Unlock(WorldService& world, WorldClient& client, const Request_GuildRaid_Unlock& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  const auto* row = guildRaidTable->GetData(static_cast<std::int32_t>(request.guildRaidID));
  if (!guild) return;
  auto& unlocked = guild->Of<Raids>().unlocked;
  if (!row || guild->Level() < row->unlockGuildLevel || std::ranges::count(unlocked, request.guildRaidID) > 0)
    return world.Refuse(client, request, Refusal::NotNow);
  if (!PayFromGuild(world, *guild, WealthType::guild_seal, row->unlockWealthValue))
    return world.Refuse(client, request, Refusal::GuildTooPoor);
  unlocked.push_back(request.guildRaidID);
  Receive_GuildRaid_Unlock answer(SM_GUILD_RAID_UNLOCK);
  answer.guildRaidID = request.guildRaidID;
  SendToGuild(world, *guild, answer);
}

void Open(WorldService& world, WorldClient& client, const Request_GuildRaid_Open& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  const auto* row = guildRaidTable->GetData(static_cast<std::int32_t>(request.guildRaidID));
  if (!guild) return;
  Raids& raids = guild->Of<Raids>();
  if (!row || IsOpen(world, raids) || std::ranges::count(raids.unlocked, request.guildRaidID) == 0)
    return world.Refuse(client, request, Refusal::NotNow);
  const bool paysSeals = request.costType == bySeals;
  if (!PayFromGuild(world, *guild, paysSeals ? WealthType::guild_seal : WealthType::guild_gold,
                    paysSeals ? row->openWealthValue01 : row->openWealthValue02))
    return world.Refuse(client, request, Refusal::GuildTooPoor);
  raids.open = request.guildRaidID;
  raids.finish = world.SecondsSince1970() + 60 * (paysSeals ? row->openWealthTime01 : row->openWealthTime02);
  raids.slain = 0;
  SendOpenRaid(world, client, raids);
}

// Calls each member to the open raid once. Members who are offline or in a stage are called when they enter a
// place.
void CallMember(WorldService& world, WorldClient& client, double) {
  const auto guild = client.player->guild.lock();
  if (!guild || !client.place || client.played < secondsToLookAround) return;
  const Raids& raids = guild->Of<Raids>();
  if (IsOpen(world, raids) && client.player->Of<Call>().finish != raids.finish)
    SendOpenRaid(world, client, raids);
}

void Enter(WorldService& world, WorldClient& client, const Request_GuildRaid_Reserve& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  const Raids& raids = guild->Of<Raids>();
  if (!IsOpen(world, raids) || raids.open != request.guildRaidID)
    return world.Refuse(client, request, Refusal::NotNow);
  const auto region = static_cast<std::int32_t>(raids.open);
  Receive_GuildRaid_Reserve answer(SM_GUILD_RAID_RESERVE);
  answer.guildRaidID = raids.open;
  answer.address = world.Warp(client, region, StartOf(region));
  world.Send(client, answer);
}

bool IsInRaid(const WorldClient& client) {
  return client.place && E_SceneType{client.place->Scene().sceneType} == E_SceneType::GUILD_RAID;
}

// Returns the strongest bots of the guild that are in no party.
Company ChooseComrades(const Guild& guild) {
  constexpr std::size_t most = 3;
  Company free;
  for (const GuildMember& member : guild.members) {
    const auto& player = member.player;
    if (!player->hasClient && !player->isAway && !PartyOf(*player)) free.push_back(player);
  }
  std::ranges::stable_sort(free, std::greater(), [](const auto& player) { return player->Leader().Level(); });
  free.resize(std::min(free.size(), most));
  return free;
}

// Brings bots into the raid when the first player enters, and sends them home when the last player has left.
void BringMembers(WorldService& world, WorldClient& client, double seconds) {
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  Company& comrades = guild->Of<Comrades>().all;
  const bool isInRaid = IsInRaid(client);
  if (isInRaid && comrades.empty()) comrades = ChooseComrades(*guild);
  std::erase_if(comrades, [](const auto& player) { return player->isAway || PartyOf(*player); });
  if (comrades.empty()) return;
  if (!isInRaid) {
    const auto raid = world.PlaceOf(*comrades.front());
    if (raid && !std::ranges::empty(world.ClientsIn(*raid))) return;
    for (const auto& comrade : std::exchange(comrades, {})) GoHome(world, comrade);
  } else if (&*world.ClientsIn(*client.place).begin() == &client) {
    for (const auto& comrade : comrades) Accompany(world, client, client.place->present, comrade, seconds);
  }
}

// Sends when the raid ends, for the client's countdown, and what to do until then.
void SendGoal(WorldService& world, WorldClient& client, double) {
  if (!IsInRaid(client) || client.played < secondsToLookAround ||
      std::exchange(client.Of<Welcome>().isSent, true))
    return;
  if (const auto guild = client.player->guild.lock()) SendOpenRaid(world, client, guild->Of<Raids>());
  world.chat.SendNotice(
      *client.player,
      world.realm.InItsTongue("Hunt until the time is up. Whatever falls is back in a minute."));
}

std::string CountOf(const WorldService& world, const Raids& raids, std::string_view text) {
  return fmt::format(fmt::runtime(world.realm.InItsTongue(text)), raids.slain);
}

void CountSlain(Zone& zone, ZoneMonster&, ZoneHero* killer) {
  const auto guild = killer ? killer->player->guild.lock() : nullptr;
  if (!guild || E_SceneType{zone.place.Scene().sceneType} != E_SceneType::GUILD_RAID) return;
  Raids& raids = guild->Of<Raids>();
  ++raids.slain;
  Receive_ChatSystem_GM_Notify line(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  line.chat_msg = CountOf(zone.world, raids, "Slain by your guild in this raid: {}");
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    if (client.player->guild.lock() == guild) zone.world.chat.SendTo(*client.player, line);
  }
}

// Ends the visit when the time is up, or when the player has left his guild.
void LeadOut(WorldService& world, WorldClient& client, double) {
  if (!IsInRaid(client) || client.player->warp) return;
  const auto guild = client.player->guild.lock();
  if (guild && IsOpen(world, guild->Of<Raids>())) return;
  if (guild)
    world.chat.SendNotice(*client.player,
                          CountOf(world, guild->Of<Raids>(), "The raid is over. Slain by your guild: {}"));
  LeaveGuildRaid(world, client);
}

const WorldFeature guildRaids([](WorldService& world) {
  world.On(CM_GUILD_RAID_INFO, List);
  world.On(CM_GUILD_RAID_UNLOCK, Unlock);
  world.On(CM_GUILD_RAID_OPEN, Open);
  world.On(CM_GUILD_RAID_RESERVE, Enter);
  world.OnUpdate(CallMember);
  world.OnUpdate(BringMembers);
  world.OnUpdate(SendGoal);
  world.OnUpdate(LeadOut);
});
const FightFeature hunts({.monsterDied = CountSlain});

} // namespace

// Scene, region and raid have the same id.
bool IsGuildRaid(std::int32_t region) {
  return guildRaidTable->GetData(region) != nullptr;
}

void LeaveGuildRaid(WorldService& world, WorldClient& client) {
  const std::int32_t region = client.player->guild.expired() ? townRegion : guildLobbyRegion;
  SendRegionWarp(world, client, region, StartOf(region));
}

bool IsOpenToGuildOf(WorldService& world, const Player& player, std::int32_t raid) {
  const auto guild = player.guild.lock();
  return guild && IsOpen(world, guild->Of<Raids>()) && std::cmp_equal(guild->Of<Raids>().open, raid);
}

} // namespace practice
