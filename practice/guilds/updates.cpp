// Keeps the guild's data of all members up to date. Each client receives the data again after each change,
// wherever its hero is. So features only change the guild, and notify nobody.
#include "practice/guilds/guilds.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

using Bytes = std::optional<std::vector<std::uint8_t>>;

// State of a client.
struct LastUpdate {
  double secondsToNext = 0;
  Bytes sent; // what the client has received last
};

// Returns the bytes to compare. Leaves out what changes all the time.
Bytes ToCompare(Receive_Guild_Info info, std::uint64_t now) {
  constexpr std::uint64_t secondsOfPresence = 60;
  info.m_MyInfo = {}; // the list contains the same record
  info.m_GuildInfo.masterBattlePower = 0;
  for (CSPACKET_Guild_Member_Info& member : info.m_listMembers) {
    if (member.visitDate + secondsOfPresence > now) member.visitDate = 0;
    member.lastPlayDate = member.visitDate;
    member.battlePower = 0;
  }
  return Encode(info);
}

void Update(WorldService& world, WorldClient& client, double seconds) {
  constexpr double secondsBetween = 1;
  LastUpdate& last = client.Of<LastUpdate>();
  if ((last.secondsToNext -= seconds) > 0) return;
  last.secondsToNext = secondsBetween;
  auto info = InfoOf(world, *client.player);
  Bytes bytes = ToCompare(info, world.SecondsSince1970());
  // A client has no guild until it receives one. If the player has left, it receives an empty record.
  const bool isWithout = !last.sent && info.m_GuildInfo.guildIdx == 0;
  if (isWithout || last.sent == bytes) return;
  last.sent = std::move(bytes);
  world.Send(client, info);
}

const WorldFeature updates([](WorldService& world) { world.OnUpdate(Update); });

} // namespace

Receive_Guild_Info InfoOf(WorldService& world, const Player& player) {
  Receive_Guild_Info info(WorldMap_SM_Protocol::SM_GUILD_INFO);
  if (const auto guild = player.guild.lock()) {
    info.m_GuildInfo = DetailsOf(world, *guild);
    info.m_MyInfo = RecordOf(world, *guild, guild->MemberOf(player));
    info.m_listSubLeaders = SubLeadersOf(*guild);
    info.m_listMembers = MembersOf(world, *guild);
    info.m_listGuildWarUnit = guild->units;
    info.m_listGuildWarSetting = guild->defence;
  }
  return info;
}

} // namespace practice
