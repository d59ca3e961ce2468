// A player who breaks the four seal stones of a field opens its dungeon for a while. Each stone counts for
// all members of the party who have hit it. At the hours of the timetable, the dungeon is open to everybody.
#include <set>

#include "practice/chat_service.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/player/tables.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

namespace {

using Condition = TableDataWorld_BossRaidOpenCondition;

const Table<Condition> conditionTable("Common/MMO_BossRaid_OpenCondition");

// Id of the text with which clients offer the way to the dungeon.
constexpr std::uint32_t dungeonOpens = 1102;

struct Seal {
  static constexpr std::string_view savedAs = "seal";
  void Layout(StateCodec& io) { io(broken, openUntil); }

  std::set<std::int32_t> broken; // spawn rows of the stones
  std::uint64_t openUntil = 0; // seconds since 1970; 0 while the dungeon is closed
};

const Condition* ConditionOf(const Place& place) {
  const auto conditions = conditionTable->GetDatas();
  const auto found = std::ranges::find(conditions, place.region, &Condition::region_code);
  return found == conditions.end() ? nullptr : *found;
}

// Returns the portal of the region's dungeon, or null if it has none.
const TableDataPortal* GateOf(const Condition& condition) {
  const auto portals = portalTable->GetDatas();
  const auto gate = std::ranges::find_if(portals, [&condition](const TableDataPortal* portal) {
    return portal->departure_region == condition.region_code && portal->dungeonID != 0;
  });
  return gate == portals.end() ? nullptr : *gate;
}

bool HasBrokenAll(const Seal& seal) {
  return seal.broken.size() >= CSPACKET_PARTYINDUNINFO().lst_condition.size();
}

Receive_Party_IndunInfo Report(const WorldService& world, const Condition& condition, const Seal& seal) {
  Receive_Party_IndunInfo report(WorldMap_SM_Protocol::FIELD_SM_PARTY_INDUNINFO);
  CSPACKET_PARTYINDUNINFO& info = report.partyIndunInfo;
  info.indunType = openedBySealStones;
  info.isOpen = seal.openUntil > 0;
  const std::uint64_t now = world.SecondsSince1970(); // may be later than the end while a client loads
  if (info.isOpen) info.remainTime = static_cast<std::uint32_t>((std::max(seal.openUntil, now) - now) * 1000);
  if (const auto* gate = GateOf(condition)) info.indunID = gate->dungeonID;
  for (std::size_t stone = 0; const auto* spawn : spawnTable->GetDatas()) {
    if (spawn->regionCode == condition.region_code && condition.IsEntryMonster(spawn->monsterID))
      info.lst_condition.at(stone++) = {static_cast<std::uint16_t>(spawn->reference_id),
                                        seal.broken.contains(spawn->reference_id)};
  }
  return report;
}

void SendSealStones(Zone& zone, WorldClient& client) {
  const Condition* condition = ConditionOf(zone.place);
  const Seal& seal = client.player->Of<Seal>();
  if (!condition || (seal.broken.empty() && seal.openUntil == 0)) return;
  auto report = Report(zone.world, *condition, seal);
  zone.world.Send(client, report);
}

void NoteBreak(Zone& zone, WorldClient& client, const Condition& condition, std::int32_t stone) {
  Seal& seal = client.player->Of<Seal>();
  if (!seal.broken.insert(stone).second) return;
  SendSealStones(zone, client);
  if (!HasBrokenAll(seal)) return;
  seal.openUntil =
      std::max<std::uint64_t>(seal.openUntil, zone.world.SecondsSince1970() + condition.openTime * 60);
  SendSealStones(zone, client);
  zone.world.chat.SendSystemMessage(*client.player, dungeonOpens);
}

void CountStone(Zone& zone, ZoneMonster& monster, ZoneHero* killer) {
  const Condition* condition = ConditionOf(zone.place);
  if (!condition || !condition->IsEntryMonster(monster.spawn.monsterID)) return;
  for (const auto& hunter : HuntersOf(zone, monster, killer)) {
    if (WorldClient* client = zone.ClientOf(hunter->objectId))
      NoteBreak(zone, *client, *condition, monster.spawn.reference_id);
  }
}

std::int32_t RaidGroupOf(const Condition& condition) {
  const auto* gate = GateOf(condition);
  const auto* raid = gate ? raidTable->GetData(gate->dungeonID) : nullptr;
  return raid ? raid->dungeon_group : 0;
}

// Opens the dungeon to the player until that time. Offers him the way if he is already playing, because a
// player who has just signed in is busy with other windows.
void OpenUntil(WorldService& world, WorldClient& client, std::uint64_t closing) {
  constexpr double secondsToLookAround = 5;
  client.player->Of<Seal>().openUntil = closing;
  if (client.place && client.place->Kind() == PlaceKind::Field) {
    Zone zone(world, *client.place);
    SendSealStones(zone, client);
  }
  if (client.played > secondsToLookAround) world.chat.SendSystemMessage(*client.player, dungeonOpens);
}

// Opens the dungeon at the hours of the timetable. Closes it without a message, because the client counts the
// time, too.
void KeepHours(WorldService& world, WorldClient& client, double) {
  static const std::int32_t group = RaidGroupOf(*conditionTable->GetDatas().front());
  constexpr std::uint64_t leastGain = 60; // seconds, because two readings of the clock can differ
  const std::uint64_t now = world.SecondsSince1970();
  Seal& seal = client.player->Of<Seal>();
  if (seal.openUntil > 0 && seal.openUntil <= now) {
    seal.openUntil = 0;
    if (HasBrokenAll(seal)) seal.broken.clear(); // fewer stones count for the next opening
  }
  const auto closing = now + static_cast<std::uint64_t>(TimeOpen(group, world.Now()).count());
  if (world.greetsNewcomers && closing > std::max(now, seal.openUntil) + leastGain)
    OpenUntil(world, client, closing);
}

// Opens the dungeon of the hill as if the player had broken all its stones, and brings him to the gate.
void OpenDungeon(WorldService& world, WorldClient& client) {
  constexpr vector2 beforeGate{100, 178};
  const Condition& condition = *conditionTable->GetDatas().front();
  Seal& seal = client.player->Of<Seal>();
  seal.openUntil = world.SecondsSince1970() + condition.openTime * 60;
  for (const auto* spawn : spawnTable->GetDatas()) {
    if (spawn->regionCode == condition.region_code && condition.IsEntryMonster(spawn->monsterID))
      seal.broken.insert(spawn->reference_id);
  }
  if (client.place->region != condition.region_code)
    return SendRegionWarp(world, client, condition.region_code, beforeGate);
  Zone zone(world, *client.place);
  SendSealStones(zone, client);
}

// Opens the dungeon for an hour, as the timetable does.
void OpenForAnHour(WorldService& world, WorldClient& client) {
  OpenUntil(world, client, world.SecondsSince1970() + 3600);
}

const DebugCommand open("seal-broken", OpenDungeon);
const DebugCommand hour("raid-hour", OpenForAnHour);
const FightFeature breaks({.monsterDied = CountStone});
const ZoneFeature reports({.greet = SendSealStones});
const WorldFeature openTime([](WorldService& world) { world.OnUpdate(KeepHours); });

} // namespace

bool IsSealOpen(Player& player) {
  return player.Of<Seal>().openUntil > 0;
}

} // namespace practice
