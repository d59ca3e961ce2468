// Keeps the guild's data of all members up to date. Each client receives the data again after each change,
// wherever its hero is. So features only change the guild, and notify nobody.
#include "practice/guilds/guilds.h"
#include "practice/world/last_sent.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

// Returns what to compare: leaves out what changes all the time.
Receive_Guild_Info Comparable(Receive_Guild_Info info, std::uint64_t now) {
  constexpr std::uint64_t secondsOfPresence = 60;
  info.m_MyInfo = {}; // the list contains the same record
  info.m_GuildInfo.masterBattlePower = 0;
  for (CSPACKET_Guild_Member_Info& member : info.m_listMembers) {
    if (member.visitDate + secondsOfPresence > now) member.visitDate = 0;
    member.lastPlayDate = member.visitDate;
    member.battlePower = 0;
  }
  return info;
}

void Update(WorldService& world, WorldClient& client, double seconds) {
  auto& last = client.Of<LastSent<Receive_Guild_Info>>();
  if (!last.IsDue(seconds)) return;
  auto info = InfoOf(world, *client.player);
  // A client has no guild until it receives one. If the player has left, it receives an empty record.
  const bool isWithout = last.IsEmpty() && info.m_GuildInfo.guildIdx == 0;
  if (!isWithout && last.Store(Comparable(info, world.SecondsSince1970()))) world.Send(client, info);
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
