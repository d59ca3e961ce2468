// Sometimes a boss visits a field for a while. Players who can hunt it are notified in advance.
#include "practice/field/random_bosses.h"

#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/free_battle/free_battle.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/monster_tables.h"

namespace practice {

namespace {

using Row = TableDataRandomBossRegion;

constexpr double secondsToFirstBoss = 480, secondsOfStay = 900, secondsBetweenBosses = 900;
constexpr double secondsToFindBoss = 180; // after an invitation or the start of a journey
constexpr vector2 lair{100, 72}; // on the road to the south, which every field has
// South of the lair, because cameras look north, and close enough for AUTO to find the boss.
constexpr vector2 inSightOfIt{100, 64};
enum Message : std::uint8_t { bossWithTime = 1, comingBoss };

struct RandomBosses {
  const Row* present = nullptr; // null between two bosses
  const Row* expected = nullptr; // from the first announcement until the boss leaves
  double leavesAt = 0; // by the server's uptime
  int visits = 0;
  std::set<std::uint16_t> freed; // worlds that have killed the boss; nobody else there is notified
  std::size_t turn = 0; // index of the next row
};

// The last visit of a boss of which a player was notified.
struct HeardOfBoss {
  int visit = 0;
  double invitedAt = 0; // by the server's uptime
  bool isInvited = false; // until the player is notified that the boss has gone
};

// A boss that is in this field.
struct Visitor {
  int visit = 0;
  std::uint32_t objectId = 0;
};

// Returns a spawn row for the boss. Clients identify this boss by the row of its region, and other monsters
// by their spawn row.
const TableDataWorldMapRP& SpawnOf(const Row& row) {
  static std::map<std::int32_t, TableDataWorldMapRP> spawns;
  TableDataWorldMapRP& spawn = spawns[row.reference_id];
  spawn.reference_id = row.reference_id;
  spawn.monsterID = row.boss_id;
  spawn.respawnX = static_cast<std::int32_t>(lair.x);
  spawn.respawnZ = static_cast<std::int32_t>(lair.z);
  spawn.regionCode = RegionOfWayPoint(row.wp_id);
  return spawn;
}

// Returns true if the player can go to the boss at once, and if it is neither too strong nor too weak for
// him.
bool IsHunter(const WorldClient& client, const Row& row) {
  constexpr int levelsToOutgrow = 12;
  const int level = client.player->Leader().Level();
  return client.place && IsPublicTownOrOpenField(E_SceneType{client.place->Scene().sceneType}) &&
         client.place->region != battleRegion && level >= row.noti_needlevel &&
         level < monsterTable.Row(row.boss_id).level + levelsToOutgrow;
}

void Announce(WorldService& world, const Row& row, Message message) {
  if (row.automsg_switch == 0) return;
  for (const WorldClient& client : world.Playing()) {
    if (IsHunter(client, row))
      world.chat.SendSystemMessage(*client.player, static_cast<std::uint32_t>(row.reference_id), message);
  }
}

// Returns true if the boss of the row is there or announced, and lives in the player's world. He then stays
// until the player has had time to find him. Call this before you invite a player or send him to the boss.
bool Awaits(WorldService& world, const Player& player, const Row& row) {
  RandomBosses& bosses = world.Of<RandomBosses>();
  if ((&row != bosses.expected && &row != bosses.present) || bosses.freed.contains(player.world))
    return false;
  bosses.leavesAt = std::max(bosses.leavesAt, world.Uptime() + secondsToFindBoss);
  return true;
}

// Sends a row of Random_Boss_Region, or 0 if the last boss has gone.
void SendBoss(WorldService& world, WorldClient& client, std::int32_t row) {
  Receive_RANDOMBOSS_INFO update(client.place->Either(WorldMap_SM_Protocol::LOBBY_SM_MAP_RANDOMBOSS_INFO,
                                                      WorldMap_SM_Protocol::FIELD_SM_MAP_RANDOMBOSS_INFO));
  update.BossID = static_cast<std::uint32_t>(row);
  world.Send(client, update);
}

// Withdraws the invitation when the boss has left, or has been killed in the player's world.
void SendGoneBosses(WorldService& world, WorldClient& client, double) {
  const RandomBosses& bosses = world.Of<RandomBosses>();
  HeardOfBoss& heard = client.player->Of<HeardOfBoss>();
  const bool isThere = bosses.present && !bosses.freed.contains(client.player->world);
  if (!heard.isInvited || isThere || !client.place) return;
  heard.isInvited = false;
  SendBoss(world, client, 0);
}

// Notifies players while the boss is there, including those who sign in or reach its level later.
void SendPresentBosses(WorldService& world, WorldClient& client, double) {
  constexpr double secondsToLookAround = 3; // until the client has opened its windows
  const RandomBosses& bosses = world.Of<RandomBosses>();
  HeardOfBoss& heard = client.player->Of<HeardOfBoss>();
  if (!bosses.present || heard.visit == bosses.visits || client.played < secondsToLookAround ||
      !IsHunter(client, *bosses.present) || !Awaits(world, *client.player, *bosses.present))
    return;
  heard = {.visit = bosses.visits, .invitedAt = world.Uptime(), .isInvited = true};
  SendBoss(world, client, bosses.present->reference_id);
}

// Clients close the invitation when their scene changes. Repeats it if the player has hardly had time to
// answer, unless he has come to the boss.
void RepeatInvitation(WorldService& world, WorldClient& client) {
  constexpr double secondsToAnswer = 15;
  const Row* boss = world.Of<RandomBosses>().present;
  HeardOfBoss& heard = client.player->Of<HeardOfBoss>();
  if (boss && client.place && client.place->region != RegionOfWayPoint(boss->wp_id) &&
      world.Uptime() - heard.invitedAt < secondsToAnswer)
    heard.visit = 0;
}

// Ends the visit when its time is up, unless another boss has come meanwhile.
void LeaveInTime(WorldService& world, int visit) {
  RandomBosses& bosses = world.Of<RandomBosses>();
  if (bosses.visits != visit) return;
  if (const double left = bosses.leavesAt - world.Uptime(); left > 0)
    return world.After(left, [&world, visit] { LeaveInTime(world, visit); });
  if (bosses.expected == bosses.present) bosses.expected = nullptr;
  bosses.present = nullptr;
}

void Come(WorldService& world, const Row& row) {
  RandomBosses& bosses = world.Of<RandomBosses>();
  bosses.expected = bosses.present = &row;
  bosses.leavesAt = world.Uptime() + secondsOfStay;
  bosses.freed.clear();
  LeaveInTime(world, ++bosses.visits);
}

// Returns a boss that some player can hunt, if there is one.
const Row& Next(WorldService& world) {
  std::size_t& turn = world.Of<RandomBosses>().turn;
  const auto rows = bossRegionTable->GetDatas();
  for (std::size_t tries = 0; tries < rows.size(); ++tries) {
    const Row& row = *rows[turn++ % rows.size()];
    for (const WorldClient& client : world.Playing()) {
      if (IsHunter(client, row)) return row;
    }
  }
  return *rows[turn++ % rows.size()];
}

void Plan(WorldService& world, double seconds) {
  world.After(seconds, [&world] {
    constexpr double lastMinute = 60;
    const Row& row = Next(world);
    const double notice = row.noticetime * 60;
    Plan(world, notice + secondsOfStay + secondsBetweenBosses);
    if (!world.greetsNewcomers) return;
    world.Of<RandomBosses>().expected = &row;
    world.Of<RandomBosses>().freed.clear();
    Announce(world, row, bossWithTime);
    world.After(notice - lastMinute, [&world, &row] { Announce(world, row, comingBoss); });
    world.After(notice, [&world, &row] { Come(world, row); });
  });
}

// Adds the boss to its field, and removes it afterwards, but not during a fight. A boss that was killed
// doesn't return in this visit.
void LetIn(Zone& zone, double) {
  RandomBosses& bosses = zone.world.Of<RandomBosses>();
  Visitor& visitor = zone.place.Of<Visitor>();
  const auto boss = zone.Find<ZoneMonster>(visitor.objectId);
  const bool isItsTime = bosses.present && bosses.visits == visitor.visit;
  if (boss && !isItsTime && boss->targetId == 0 && boss->hp > 0) zone.Remove(boss->objectId);
  if (!boss && isItsTime) bosses.freed.insert(zone.place.world);
  if (boss || isItsTime || !bosses.present || RegionOfWayPoint(bosses.present->wp_id) != zone.place.region)
    return;
  const auto comer = MakeRandomBoss(*bosses.present);
  zone.Add(comer);
  visitor = {bosses.visits, comer->objectId};
}

// Refuses the request if the boss has gone: the chat still shows the line that offers the way.
void GoThere(WorldService& world, WorldClient& client, Place&, const Request_RandomBoss_Move& request) {
  const auto* row = bossRegionTable->GetData(request.nRandomBossIndex);
  if (!row || !Awaits(world, *client.player, *row)) return world.Refuse(client, request, Refusal::NotHere);
  if (Trade(world, client, request, {.price = {ItemAmount(teleportTicket)}}))
    SendRegionWarp(world, client, RegionOfWayPoint(row->wp_id), inSightOfIt);
}

void ComeNow(WorldService& world, WorldClient&) {
  RandomBosses& bosses = world.Of<RandomBosses>();
  if (!bosses.present) Come(world, Next(world));
}

const DebugCommand now("random-boss", ComeNow);
const ZoneFeature visits({.live = LetIn});
const WorldFeature plan([](WorldService& world) {
  Plan(world, secondsToFirstBoss);
  world.OnUpdate(SendGoneBosses);
  world.OnUpdate(SendPresentBosses);
  world.OnEntry(RepeatInvitation);
  using enum WorldMap_CM_Protocol;
  for (const auto id : {LOBBY_CM_MAP_RANDOMBOSS_MOVE, FIELD_CM_RANDOMBOSS_MOVE}) world.On(id, GoThere);
});

} // namespace

bool AwaitsHunter(WorldService& world, const Player& player, std::int32_t region, std::int32_t monster) {
  const Row* boss = world.Of<RandomBosses>().present;
  return boss && boss->boss_id == monster && RegionOfWayPoint(boss->wp_id) == region &&
         Awaits(world, player, *boss);
}

bool IsAnnouncedTo(const ZoneMonster& monster, const Player& player) {
  const auto* row = bossRegionTable->GetData(monster.spawn.reference_id);
  return row && player.Leader().Level() >= row->noti_needlevel;
}

double HelpAgainstVisitor(WorldService& world, Place& place, Player& person) {
  constexpr double stepInterval = 0.2;
  // There are rocks beside the road that leads to the lair.
  constexpr float clearing = 20, halfRoad = 4; // metres
  Zone zone(world, place);
  const auto boss = zone.Find<ZoneMonster>(place.Of<Visitor>().objectId);
  const auto hero = zone.Find<ZoneHero>(person.location.objectId);
  const auto isHunter = [&](const auto& foe) {
    const auto hunter = zone.Find<ZoneHero>(foe.first);
    return hunter && hunter->player->hasClient && IsAnnouncedTo(*boss, *hunter->player);
  };
  if (!hero || !boss || !boss->CanBeHurt() || std::ranges::none_of(boss->foes, isHunter)) return 0;
  const vector2 onRoad{lair.x, hero->position.z};
  if (Distance(hero->position, lair) < clearing || Distance(hero->position, onRoad) < halfRoad)
    return Fight(zone, *hero, *boss);
  Walk(world, place, person, onRoad, stepInterval);
  return stepInterval;
}

std::shared_ptr<ZoneMonster> MakeRandomBoss(const TableDataRandomBossRegion& row) {
  const auto boss = ZoneMonster::Make(SpawnOf(row));
  boss->comesBack = false;
  constexpr int levelOfGrownHeroes = 50; // their equipment varies, so their bosses have twice the health
  if (boss->row.level >= levelOfGrownHeroes) boss->hp = boss->maxHp *= 2;
  return boss;
}

} // namespace practice
