// Defence of a guild in its war, as its leaders have set it.
#include "practice/guilds/guilds.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Places = std::vector<CSPACKET_Guild_War_Setting>;

bool IsOwned(const Guild& guild, const CSPACKET_Guild_War_Setting& place) {
  return std::ranges::any_of(guild.units, [&place](const CSPACKET_Guild_War_Unit& unit) {
    return unit.warUnitId == place.id && unit.warUnitType == place.type && unit.warUnitLevel > 0;
  });
}

// Returns true if the defence is complete: six towers with their soldiers, one general at least, and the
// place of the attacked member.
bool IsWhole(const Guild& guild, const Places& places) {
  std::array<std::set<std::uint16_t>, 4> slots; // by kind
  bool hasPlayer = false;
  for (const CSPACKET_Guild_War_Setting& place : places) {
    const bool isPlayer = place.id == GuildWarPlaces::PlayerID && place.type == 1;
    if (!isPlayer && !IsOwned(guild, place)) return false;
    const std::size_t most = place.type == 1 ? GuildWarPlaces::GENERAL_NUM : GuildWarPlaces::TOWER_NUM;
    if (place.slot < 1 || place.slot > most || !slots.at(place.type).insert(place.slot).second) return false;
    hasPlayer = hasPlayer || isPlayer;
  }
  return hasPlayer && slots[1].size() >= 2 && slots[2].size() == GuildWarPlaces::TOWER_NUM &&
         slots[3].size() == GuildWarPlaces::TOWER_NUM;
}

void PlaceDefence(WorldService& world, WorldClient& client, const Request_Guild_War_Tower_Setting& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  if (guild->warState != GuildWarState::MAINTENANCE || !IsWhole(*guild, request.m_listGuildWarSetting))
    return world.Refuse(client, request, Refusal::NotNow);
  guild->defence = request.m_listGuildWarSetting;
  Receive_Guild_War_Tower_Setting answer(SM_GUILD_WAR_TOWER_SETTING);
  answer.m_nGuildWarState = static_cast<std::uint32_t>(guild->warState);
  answer.m_listGuildWarSetting = guild->defence;
  world.Send(client, answer);
}

const WorldFeature defence([](WorldService& world) { world.On(CM_GUILD_WAR_TOWER_SETTING, PlaceDefence); });

} // namespace

} // namespace practice
