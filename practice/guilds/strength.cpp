// Units of a guild: towers, soldiers and generals. Members feed them, and the leaders raise their levels.
#include "practice/guilds/guilds.h"
#include "practice/player/tables.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const TwoKeyTable<TableDataLevelUpExpWarUnit> unitLevelTable("Common/LevelUpExp_WarUnit");

constexpr std::uint32_t allowanceOfDay = 60; // for each kind of unit

void RenewAllowance(WorldService& world, WorldClient& client, double) {
  UnitAllowance& allowance = client.player->Of<UnitAllowance>();
  if (DayOf(world, allowance.lastDate) != world.Today())
    allowance = {{allowanceOfDay, allowanceOfDay, allowanceOfDay, MomentOfToday(world)}};
}

// Returns the field for that kind of unit. Messages number the kinds from 1.
std::uint32_t& OfKind(std::uint32_t kind, std::uint32_t& general, std::uint32_t& tower,
                      std::uint32_t& soldier) {
  return kind == 1 ? general : kind == 2 ? tower : soldier;
}

std::uint32_t& LeftToday(Player& player, std::uint32_t kind) {
  UnitAllowance& left = player.Of<UnitAllowance>();
  return OfKind(kind, left.mercBossValue, left.towerValue, left.mercValue);
}

std::uint32_t& TargetOf(Guild& guild, std::uint32_t kind) {
  CSPACKET_Guild_Grow_Target& targets = guild.targets;
  return OfKind(kind, targets.growTargetMercBoss, targets.growTargetTower, targets.growTargetMerc);
}

CSPACKET_Guild_War_Unit* FindUnit(Guild& guild, std::uint32_t id) {
  const auto unit = std::ranges::find(guild.units, id, &CSPACKET_Guild_War_Unit::warUnitId);
  return unit == guild.units.end() ? nullptr : &*unit;
}

// Returns the row of the unit's level, or of a higher one. Returns null above the highest level.
const TableDataLevelUpExpWarUnit* LevelRow(const CSPACKET_Guild_War_Unit& unit, std::uint32_t more = 0) {
  return unitLevelTable->GetData(static_cast<std::int32_t>(unit.warUnitId),
                                 static_cast<std::int32_t>(unit.warUnitLevel + more));
}

// Sets the unit that the guild develops. If `choice` names none, takes the first one that it doesn't have
// yet.
void Develop(WorldService& world, Guild& guild, const CSPACKET_Guild_Unit& choice) {
  std::uint32_t& target = TargetOf(guild, choice.unitType);
  target = choice.unitId;
  const auto isNext = [&choice](const CSPACKET_Guild_War_Unit& unit) {
    return unit.warUnitType == choice.unitType && unit.warUnitLevel == 0;
  };
  const auto next = std::ranges::find_if(guild.units, isNext);
  if (target == 0 && next != guild.units.end()) target = next->warUnitId;
  Receive_Guild_Setting_Unit update(SM_GUILD_SETTING_UNIT);
  update.m_GuildUnit = {choice.unitType, target};
  SendToGuild(world, guild, update);
}

// Brings a fully fed unit up a level, for gold of the guild. Returns false if the guild has too little.
bool Raise(WorldService& world, Guild& guild, CSPACKET_Guild_War_Unit& unit) {
  if (!PayFromGuild(world, guild, WealthType::guild_gold,
                    static_cast<std::uint64_t>(LevelRow(unit, 1)->upgrade_cost)))
    return false;
  ++unit.warUnitLevel;
  unit.warUnitExp = 0;
  return true;
}

template <class Answer>
Answer UpdateOf(const Guild& guild, const CSPACKET_Guild_War_Unit& unit, WorldMap_SM_Protocol id) {
  Answer update(id);
  update.m_WealthInfo = {.wealthType = static_cast<std::uint32_t>(WealthType::guild_gold),
                         .amount = guild.gold};
  update.m_GuildWarUnit = unit;
  return update;
}

// Notifies all members of a unit's new level. If that is its first one, the guild develops the next unit.
void ShowRaised(WorldService& world, Guild& guild, const CSPACKET_Guild_War_Unit& unit) {
  if (unit.warUnitLevel == 1) {
    auto update = UpdateOf<Receive_Guild_Unlock_Unit>(guild, unit, SM_GUILD_UNLOCK_UNIT);
    SendToGuild(world, guild, update);
    return Develop(world, guild, {static_cast<std::uint16_t>(unit.warUnitType), 0});
  }
  auto update = UpdateOf<Receive_Guild_Level_Up_Unit>(guild, unit, SM_GUILD_LEVEL_UP_UNIT);
  SendToGuild(world, guild, update);
}

// State of a guild: next time at which its bots look at the units, by the server's uptime.
struct Review {
  double next = 0;
};

// If bots decide for the guild, raises all fully fed units for which the guild has the gold. Looks again from
// time to time, because the gold may arrive later, and a unit may have been fed before a restart.
void RaiseAsBot(WorldService& world, WorldClient& client, double) {
  constexpr double secondsBetween = 20;
  const auto guild = client.player->guild.lock();
  if (!guild || IsOfPlayers(world, *guild) || world.Uptime() < guild->Of<Review>().next) return;
  guild->Of<Review>().next = world.Uptime() + secondsBetween;
  for (CSPACKET_Guild_War_Unit& unit : guild->units) {
    const auto* next = LevelRow(unit, 1);
    if (next && std::cmp_greater_equal(unit.warUnitExp, next->material_value) && Raise(world, *guild, unit))
      ShowRaised(world, *guild, unit);
  }
}

void Feed(WorldService& world, WorldClient& client, const Request_Guild_Injection_Unit& request) {
  const auto guild = GuildFor(world, client, request);
  if (!guild) return;
  const std::uint32_t amount = request.m_UnitInjection.injectionValue;
  auto* unit = FindUnit(*guild, request.m_UnitInjection.injectionId);
  const auto* next = unit ? LevelRow(*unit, 1) : nullptr;
  if (!next || amount == 0 || amount > LeftToday(*client.player, unit->warUnitType) ||
      std::cmp_greater(amount, next->material_value - static_cast<std::int32_t>(unit->warUnitExp)))
    return world.Refuse(client, request, Refusal::NotNow);
  const auto material = static_cast<std::uint32_t>(LevelRow(*unit)->material_id);
  if (!Trade(world, client, request, {.price = {ItemAmount(material, amount)}})) return;
  LeftToday(*client.player, unit->warUnitType) -= amount;
  unit->warUnitExp += amount;

  Receive_Guild_Injection_Unit answer(SM_GUILD_INJECTION_UNIT);
  answer.m_ItemInfo.itemId = material;
  answer.m_ItemInfo.itemValue = static_cast<std::uint32_t>(client.player->Leader().bag.Count(material));
  answer.m_WarUnitInfo = *unit;
  answer.m_CharUnitInjection = client.player->Of<UnitAllowance>();
  world.Send(client, answer);
}

void ChooseTarget(WorldService& world, WorldClient& client, const Request_Guild_Setting_Unit& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  const CSPACKET_Guild_Unit& choice = request.m_GuildUnit;
  const auto* unit = FindUnit(*guild, choice.unitId);
  const bool isKnown = unit ? unit->warUnitType == choice.unitType
                            : choice.unitId == 0 && choice.unitType >= 1 && choice.unitType <= 3;
  if (!isKnown) return world.Refuse(client, request, Refusal::NotNow);
  Develop(world, *guild, choice);
}

// Raises a unit. Soldiers and generals are unlocked at their first level, for which clients send another
// request.
template <class Request, class Answer, WorldMap_SM_Protocol id>
void LevelUp(WorldService& world, WorldClient& client, const Request& request) {
  const auto guild = GuildFor(world, client, request, GuildGrade::SubLeader);
  if (!guild) return;
  constexpr bool wins = std::same_as<Request, Request_Guild_Unlock_Unit>;
  auto* unit = FindUnit(*guild, request.m_GuildUnit.unitId);
  const auto* next = unit ? LevelRow(*unit, 1) : nullptr;
  if (!next || wins != (unit->warUnitLevel == 0) || std::cmp_less(unit->warUnitExp, next->material_value))
    return world.Refuse(client, request, Refusal::NotNow);
  if (!Raise(world, *guild, *unit)) return world.Refuse(client, request, Refusal::GuildTooPoor);
  world.Send(client, UpdateOf<Answer>(*guild, *unit, id));
  if (wins) Develop(world, *guild, {request.m_GuildUnit.unitType, 0});
}

// Debug command: gives a player without a guild his own one, with gold to spend.
void MakeLeader(WorldService& world, WorldClient& client) {
  if (client.player->guild.lock()) return;
  const auto guild = FoundGuild(world, "Larkspur", client.player);
  AddToGuild(world, *guild, WealthType::guild_gold, 100'000);
  AddToGuild(world, *guild, WealthType::guild_seal, 1'000);
}

const DebugCommand leader("guild-leader", MakeLeader);
const WorldFeature strength([](WorldService& world) {
  world.OnUpdate(RenewAllowance);
  world.OnUpdate(RaiseAsBot);
  world.On(CM_GUILD_INJECTION_UNIT, Feed);
  world.On(CM_GUILD_SETTING_UNIT, ChooseTarget);
  world.On(CM_GUILD_LEVEL_UP_UNIT,
           LevelUp<Request_Guild_Level_Up_Unit, Receive_Guild_Level_Up_Unit, SM_GUILD_LEVEL_UP_UNIT>);
  world.On(CM_GUILD_UNLOCK_UNIT,
           LevelUp<Request_Guild_Unlock_Unit, Receive_Guild_Unlock_Unit, SM_GUILD_UNLOCK_UNIT>);
});

} // namespace

} // namespace practice
