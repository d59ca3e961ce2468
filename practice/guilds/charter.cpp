// Creating a guild, and what its leaders can change: name, mark, ways to join, and enemies.
#include "practice/calendar.h"
#include "practice/chat_service.h"
#include "practice/guilds/guilds.h"
#include "practice/names.h"
#include "practice/shared_tables.h"
#include "practice/world/party/party.h"
#include "practice/world/trade.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataGuildFlag> markTable("Kestrix/GuildFlag");

// Takes the number of a row, not a value. DeclareHostile keeps such numbers in its prices and
// looks them up here only when it needs them.
std::int32_t Value(int variable) {
  return variables.Row(variable).value;
}

// Returns why a guild can't have that name, or `nullopt` if it can.
std::optional<Refusal> CheckGuildName(WorldService& world, const Player& player, const std::string& name) {
  if (const auto fault = CheckName(name, Refusal::WrongGuildName)) return fault;
  // Null for a player who is founding a guild. Then each guild differs from `own`, and any equal
  // name counts as taken.
  const auto own = player.guild.lock(); // a leader may change the capitals of his guild's name
  const bool isTaken = std::ranges::any_of(GuildsOf(world, player.world), [&](const auto& guild) {
    // The leader of "Owls" may change it to "OWLS", but "Owls" itself is refused, so he can't pay
    // for a change that changes nothing. Only guilds of the player's world are compared.
    return IsSameName(guild->name, name) && (guild != own || guild->name == name);
  });
  return isTaken ? std::optional(Refusal::GuildNameTaken) : std::nullopt;
}

// Turns line breaks into blanks, as the client does. A text of many lines would cover other players' windows.
std::string OneLine(std::string text) {
  // The sign must be unsigned. Where char is signed, the bytes of letters beyond ASCII would be
  // negative, thus less than a blank, and would be wiped out.
  std::ranges::replace_if(text, [](unsigned char sign) { return sign < ' '; }, ' ');
  return text;
}

bool MayHave(std::uint32_t mark, int level) {
  // A mark that isn't in the table gives null and is refused like one of too high a level.
  const auto* row = markTable->GetData(mark);
  return row && row->use_level <= level;
}

void Found(WorldService& world, WorldClient& client, const Request_Guild_Regist& request) {
  const auto& wish = request.m_GuildRegist;
  const auto& player = client.player;
  if (player->guild.lock()) return world.Refuse(client, request, Refusal::InGuildAlready);
  if (const auto fault = CheckGuildName(world, *player, wish.name))
    return world.Refuse(client, request, *fault);
  // A new guild can only have marks of level 1; Modify checks against the level that the guild has
  // reached.
  if (!MayHave(wish.markId, 1)) return world.Refuse(client, request, Refusal::WrongGuildMark);
  const WealthType currency{Value(VariableId::foundingCurrency)};
  // The payment comes after all the other checks, since nothing below gives it back.
  if (!Trade(world, client, request, {.price = {ItemAmount(currency, Value(VariableId::foundingPrice))}}))
    return;

  const auto guild = FoundGuild(world, wish.name, player);
  guild->mark = wish.markId;
  guild->joinType = wish.joinType;
  guild->introduction = OneLine(wish.introduction);
  guild->notice = OneLine(wish.notice);
  ShowGuild(world, *player);
  // Starts the guild's timer: a bot may come after 5 seconds, and then one every 15 seconds while
  // the guild is small. With the join type "B", none comes.
  AttractBots(world, guild);
  Receive_Guild_Regist answer(SM_GUILD_REGIST);
  answer.m_GuildDetailInfo = DetailsOf(world, *guild);
  answer.m_GuildMyInfo = RecordOf(world, *guild, guild->Leader());
  // Read after the trade, so the client gets what is left in the purse.
  answer.m_WealthInfo = {player->key, static_cast<std::uint32_t>(currency),
                         player->Leader().purse.Amount(currency)};
  world.Send(client, answer);
}

// ShowGuild takes a single player, so a new name or mark of the guild needs a call for each of its
// members.
void ShowMembers(WorldService& world, const Guild& guild) {
  for (const auto& member : guild.members) ShowGuild(world, *member.player);
}

void Modify(WorldService& world, WorldClient& client, const Request_Guild_Info_Modify& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  // A copy, because the answer has to carry the texts as they are stored, without line breaks, and
  // not as the client sent them.
  auto wish = request.m_ModifyInfo;
  wish.introduction = OneLine(wish.introduction);
  wish.notice = OneLine(wish.notice);
  if (!MayHave(wish.markId, guild->Level())) return world.Refuse(client, request, Refusal::WrongGuildMark);
  // Stores the new mark and compares the old one with it: from 3 to 5 is a change, from 5 to 5
  // isn't, and then the members needn't be shown again.
  const bool hasNewMark = std::exchange(guild->mark, wish.markId) != wish.markId;
  guild->joinType = wish.joinType;
  guild->introduction = wish.introduction;
  guild->notice = wish.notice;
  if (hasNewMark) ShowMembers(world, *guild);
  Receive_Guild_Info_Modify answer(SM_GUILD_INFO_MODIFY);
  answer.m_ModifyInfo = wish;
  SendToGuild(world, *guild, answer);
  if (!client.place)
    world.Send(client, answer); // SendToGuild leaves out members whose heroes are in no place
  // Players who applied under another join type would otherwise go on waiting, though the guild is
  // now open to everyone.
  if (guild->joinType == "A") AdmitApplicants(world, guild);
}

void Rename(WorldService& world, WorldClient& client, const Request_Guild_Name_Change& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  const std::string& name = request.wstrNewGuildName;
  if (const auto fault = CheckGuildName(world, *client.player, name))
    return world.Refuse(client, request, *fault);
  // Taken only once the name has passed the check, so a refused name doesn't cost the item.
  if (!Trade(world, client, request, {.price = {ItemAmount(Value(VariableId::guildNameItem))}})) return;
  guild->name = name;
  ShowMembers(world, *guild);
  Receive_Guild_Name_Change answer(SM_GUILD_NAME_CHANGE);
  answer.nGuildID = guild->id;
  answer.wstrNewGuildName = name;
  world.Send(client, answer);
}

// A null guild gives an empty list, which is the answer to a player without a guild.
ReceiveGuildHostileList HostileList(const WorldService& world, const Guild* guild) {
  ReceiveGuildHostileList list(SM_GUILD_HOSTILE_LIST);
  if (guild) list.hostileGuilds = HostileGuildsOf(world, *guild);
  return list;
}

void ListHostileGuilds(WorldService& world, WorldClient& client, const RequestGuildHostileList&) {
  auto list = HostileList(world, client.player->guild.lock().get());
  world.Send(client, list);
}

// `hearers` is the guild that gets the message, `guild` the one that declared the enmity. Both
// sides get the same text.
void Announce(WorldService& world, const Guild& hearers, const Guild& guild, const Guild& hostile) {
  ReceiveChatSystemGuildHostileSet update(Chat_SM_Protocol::SM_CHAT_SYSTEM_GUILD_HOSTILE_SET);
  update.guildName = guild.name;
  update.hostileGuildName = hostile.name;
  for (const auto& member : hearers.members) world.chat.SendTo(*member.player, update);
}

void DeclareHostile(WorldService& world, WorldClient& client, const RequestGuildHostileSet& request) {
  struct Price {
    WealthType currency;
    int amount, hours; // rows of `variables`
  };
  constexpr Price inGold{WealthType::guild_gold, VariableId::hostileGoldPrice, VariableId::hostileGoldHours},
      inSeals{WealthType::guild_seal, VariableId::hostileSealPrice, VariableId::hostileSealHours};
  const auto guild = GuildFor(world, client, request, GuildGrade::Leader);
  if (!guild) return;
  const auto other = FindGuild(world, guild->world, request.guildID);
  if (!other) return world.Refuse(client, request, Refusal::NoSuchGuild);
  // Only enmities that still last count, so one can be declared again after its end. MakeEnemies
  // enters it on both sides, so the other guild can't declare it back in the meantime.
  if (other == guild || std::ranges::count(HostileGuildsOf(world, *guild), other->id) > 0)
    return world.Refuse(client, request, Refusal::HostileAlready);
  // Any cost type other than 1 is paid in seals.
  const auto& [currency, amount, hours] = request.costType == 1 ? inGold : inSeals;
  // The last check, as it takes the money, and from the guild's funds instead of the leader's
  // purse.
  if (!PayFromGuild(world, *guild, currency, Value(amount)))
    return world.Refuse(client, request, Refusal::GuildTooPoor);
  const auto seconds = std::chrono::seconds(std::chrono::hours(Value(hours))).count();
  MakeEnemies(world, guild, other, world.SecondsSince1970() + static_cast<std::uint64_t>(seconds));
  ReceiveGuildHostileSet answer(SM_GUILD_HOSTILE_SET);
  answer.nGuildID = other->id;
  world.Send(client, answer);
  for (const Guild* hearers : {guild.get(), other.get()}) Announce(world, *hearers, *guild, *other);
}

const WorldFeature charter([](WorldService& world) {
  world.On(CM_GUILD_REGIST, Found);
  world.On(CM_GUILD_INFO_MODIFY, Modify);
  world.On(CM_GUILD_NAME_CHANGE, Rename);
  world.On(CM_GUILD_HOSTILE_LIST, ListHostileGuilds);
  world.On(CM_GUILD_HOSTILE_SET, DeclareHostile);
});

} // namespace

void MakeEnemies(WorldService& world, const std::shared_ptr<Guild>& one, const std::shared_ptr<Guild>& other,
                 std::uint64_t until) {
  // Runs a second time when the enmity ends, long after this function has returned. It therefore
  // holds copies of both pointers, and builds the lists anew each time.
  const auto tell = [&world, one, other] {
    for (const auto& guild : {one, other}) {
      auto list = HostileList(world, guild.get());
      SendToGuild(world, *guild, list);
    }
  };
  for (const auto& [guild, enemy] : {std::pair(one, other), std::pair(other, one)}) {
    std::uint64_t& end = guild->hostileGuilds[enemy->id];
    // A later end is never shortened: if the enmity lasts until 5,000 and the new one until 4,000,
    // 5,000 stays. A new entry starts at 0.
    end = std::max(end, until);
  }
  tell();
  // Lets the clients drop the enemy when time is up. If an enmity was prolonged meanwhile, the
  // list sent here still contains it.
  CallAt(world, until, tell);
}

std::vector<std::uint64_t> HostileGuildsOf(const WorldService& world, const Guild& guild) {
  std::vector<std::uint64_t> ids;
  for (const auto& [id, end] : guild.hostileGuilds) {
    // Entries that have ended stay in the map and are passed over. At the very second of the end,
    // the enemy is already left out, which the call at `until` in MakeEnemies needs.
    if (end > world.SecondsSince1970()) ids.push_back(id);
  }
  return ids;
}

} // namespace practice
