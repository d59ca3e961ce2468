// A player who breaks the four seal stones of a field opens its dungeon for a while. Each stone counts for
// all members of the party who have hit it.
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
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"

namespace practice {

namespace {

using Condition = TableDataWorld_BossRaidOpenCondition;

const Table<Condition> conditionTable("Common/MMO_BossRaid_OpenCondition");

constexpr std::uint8_t openedBySealStones = 1;
// Number of a text, with which clients offer the way to the dungeon.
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

Receive_Party_IndunInfo Report(const WorldService& world, const Condition& condition, const Seal& seal) {
  Receive_Party_IndunInfo report(WorldMap_SM_Protocol::FIELD_SM_PARTY_INDUNINFO);
  CSPACKET_PARTYINDUNINFO& info = report.partyIndunInfo;
  info.indunType = openedBySealStones;
  info.isOpen = seal.openUntil > 0;
  if (info.isOpen)
    info.remainTime = static_cast<std::uint32_t>((seal.openUntil - world.SecondsSince1970()) * 1000);
  for (const auto* portal : portalTable->GetDatas()) {
    if (portal->departure_region == condition.region_code && portal->dungeonID != 0)
      info.indunID = portal->dungeonID;
  }
  for (std::size_t stone = 0; const auto* spawn : spawnTable->GetDatas()) {
    if (spawn->regionCode == condition.region_code && spawn->monsterID == condition.entryMon_1)
      info.lst_condition.at(stone++) = {static_cast<std::uint16_t>(spawn->reference_id),
                                        seal.broken.contains(spawn->reference_id)};
  }
  return report;
}

void SendSealStones(Zone& zone, WorldClient& client) {
  const Condition* condition = ConditionOf(zone.place);
  const Seal& seal = client.player->Of<Seal>();
  if (!condition || seal.broken.empty()) return;
  auto report = Report(zone.world, *condition, seal);
  zone.world.Send(client, report);
}

void NoteBreak(Zone& zone, WorldClient& client, const Condition& condition, std::int32_t stone) {
  Seal& seal = client.player->Of<Seal>();
  if (!seal.broken.insert(stone).second) return;
  SendSealStones(zone, client);
  if (seal.broken.size() < CSPACKET_PARTYINDUNINFO().lst_condition.size()) return;
  seal.openUntil = zone.world.SecondsSince1970() + condition.openTime * 60;
  SendSealStones(zone, client);
  zone.world.chat.SendSystemMessage(*client.player, dungeonOpens);
}

void CountStone(Zone& zone, ZoneMonster& monster, ZoneHero* killer) {
  const Condition* condition = ConditionOf(zone.place);
  if (!condition || monster.spawn.monsterID != condition->entryMon_1) return;
  for (const auto& hunter : HuntersOf(zone, monster, killer)) {
    if (WorldClient* client = zone.ClientOf(hunter->objectId))
      NoteBreak(zone, *client, *condition, monster.spawn.reference_id);
  }
}

// Closes the dungeon without a message, because the client counts the time, too.
void CountDown(WorldService& world, WorldClient& client, double) {
  Seal& seal = client.player->Of<Seal>();
  if (seal.openUntil > 0 && seal.openUntil <= world.SecondsSince1970()) seal = {};
}

// Opens the dungeon of the hill as if the player had broken all its stones, and brings him to the gate.
void OpenDungeon(WorldService& world, WorldClient& client) {
  constexpr vector2 beforeGate{100, 178};
  const Condition& condition = *conditionTable->GetDatas().front();
  Seal& seal = client.player->Of<Seal>();
  seal.openUntil = world.SecondsSince1970() + condition.openTime * 60;
  for (const auto* spawn : spawnTable->GetDatas()) {
    if (spawn->regionCode == condition.region_code && spawn->monsterID == condition.entryMon_1)
      seal.broken.insert(spawn->reference_id);
  }
  if (client.place->region != condition.region_code)
    return SendRegionWarp(world, client, condition.region_code, beforeGate);
  Zone zone(world, *client.place);
  SendSealStones(zone, client);
}

const DebugCommand open("seal-broken", OpenDungeon);
const FightFeature breaks({.monsterDied = CountStone});
const ZoneFeature reports({.greet = SendSealStones});
const WorldFeature openTime([](WorldService& world) { world.OnUpdate(CountDown); });

} // namespace

bool HasBrokenSeal(Player& player) {
  return player.Of<Seal>().openUntil > 0;
}

} // namespace practice
