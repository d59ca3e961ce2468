// Fights in the zone of the free battle: kills and their points.
#include "engine/base/game_time.h"
#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/free_battle/free_battle.h"
#include "practice/player/hero_stats.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/travel/free_spot.h"
#include "protocol/content/free_battle.h"
#include "protocol/field/player_kill.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t killPoints = 20, deathPoints = 5, holdingPoints = 10, monsterPoints = 5;
constexpr double holdingSeconds = 60, secondsToRise = 5, pauseBetweenBlows = 2.5;
constexpr float sightRange = 12;
enum ScoreChange : std::uint8_t { kill = 1, death, survival, monsterSlain };

// Kills in one battle, by object id.
struct Tally {
  std::uint64_t battle = 0; // half hours from 1970 to the battle
  std::map<std::uint32_t, std::uint32_t> kills;
  std::size_t toldCount = 0; // number of heroes, as last sent to clients
};

// State of one hero.
struct Fighting {
  bool hasEntered = false; // true outside of the safe yard
  double heldOut = 0; // seconds without a defeat
  std::uint32_t struckBy = 0;
};

bool IsBattle(const Zone& zone) {
  return zone.place.region == battleRegion;
}

CSPACKET_FREEBATTLE_USER_INFO LineOf(const Zone& zone, const ZoneHero& hero) {
  const auto& kills = zone.place.Of<Tally>().kills;
  const auto found = kills.find(hero.objectId);
  return {hero.objectId, hero.player->nickname, found == kills.end() ? 0 : found->second};
}

void SendKills(const Zone& zone, const ZoneHero& hero) {
  Receive_FreeBattle_KillCount_Changed line(SM_FREEBATTLE_KILLCOUNT_CHANGED);
  line.m_sInfo = LineOf(zone, hero);
  zone.SendToAll(line);
}

Receive_FreeBattle_Room_User_Count HeroCount(const Zone& zone) {
  Receive_FreeBattle_Room_User_Count count(SM_FREEBATTLE_ROOM_USER_COUNT);
  count.m_nCurCount = static_cast<std::uint16_t>(zone.place.present.size());
  return count;
}

// Lets the hero fight everybody except his party, or nobody.
void SetFighting(Zone& zone, const ZoneHero& hero, bool fights) {
  Fighting& fighting = hero.player->Leader().Of<Fighting>();
  fighting.hasEntered = fights;
  fighting.heldOut = 0;
  TakeMode(zone, hero, static_cast<std::uint8_t>(fights ? PKM_PARTY : PKM_NORMAL));
}

// Adds points to the player's score. Bots have none.
void Score(Zone& zone, const ZoneHero& hero, Receive_FreeBattle_Score_Changed change) {
  WorldClient* client = zone.ClientOf(hero.objectId);
  if (!client || !IsBattleTime(zone.world)) return;
  std::uint32_t& score = RecordOf(zone.world, *hero.player).score;
  std::uint64_t& ofSeason = hero.player->Of<BattleSeason>().points;
  if (change.m_nNotifyType == death) {
    change.m_nChangeScore = std::min(score, deathPoints);
    score -= change.m_nChangeScore;
    ofSeason -= std::min<std::uint64_t>(ofSeason, change.m_nChangeScore);
  } else {
    score += change.m_nChangeScore;
    ofSeason += change.m_nChangeScore;
  }
  change.m_nTotalScore = score;
  zone.world.Send(*client, change);
}

// Revives the hero some seconds later, because clients have no window for that in this zone.
void RiseLater(WorldService& world, const std::shared_ptr<Player>& player) {
  world.After(secondsToRise, [&world, player] {
    const auto place = world.PlaceOf(*player);
    if (!place || place->region != battleRegion) return;
    Zone zone(world, *place);
    const auto hero = zone.Find<ZoneHero>(player->location.objectId);
    if (!hero || hero->Hp() > 0) return;
    if (!player->hasClient) { // move bots away from their killer
      const vector2 spot{battleGround.x + Random(-12.0f, 12.0f), battleGround.z + Random(-5.0f, 7.0f)};
      world.Move(*place, *player, spot, {0, 1}, MoveKind::Silent);
      zone.Remove(hero->objectId);
      zone.Add(hero);
    }
    Rise(zone, hero->objectId);
    if (WorldClient* client = zone.ClientOf(hero->objectId))
      zone.Warp(*client, FreeSpot(world, *player, battleRegion, StartOf(battleRegion)));
  });
}

void SendRanking(const Zone& zone, WorldClient& client) {
  Receive_FreeBattle_AllUserInfo all(SM_FREEBATTLE_ALL_USERINFO);
  all.m_nScore = RecordOf(zone.world, *client.player).score;
  for (const auto& hero : zone.All<ZoneHero>()) all.m_listInfo.push_back(LineOf(zone, *hero));
  zone.world.Send(client, all);
}

// Empties the ranking when a new battle begins.
void BeginBattle(Zone& zone) {
  constexpr std::uint64_t halfHour = 30 * 60;
  Tally& tally = zone.place.Of<Tally>();
  const std::uint64_t battle = zone.world.SecondsSince1970() / halfHour;
  if (!IsBattleTime(zone.world) || std::exchange(tally.battle, battle) == battle) return;
  tally.kills.clear();
  for (WorldClient& client : zone.world.ClientsIn(zone.place)) SendRanking(zone, client);
}

// Sends the state of the battle to a client that enters. A hero who returns from a lost connection continues
// his fight.
void SendAllScores(Zone& zone, WorldClient& client) {
  const auto own = zone.HeroOf(client);
  const bool fights = own && IsBattle(zone) && !IsSafe(zone, *own);
  // The mode is saved, but `hasEntered` isn't. Only the battle sets PKM_PARTY.
  const Hero& leader = client.player->Leader();
  const bool hasFought = own && (leader.Of<Fighting>().hasEntered || ModeOf(leader) == PKM_PARTY);
  if (own && hasFought != fights) SetFighting(zone, *own, fights);
  if (!IsBattle(zone)) return;
  // Revive a hero who was dead when his connection was lost.
  if (own && own->Hp() == 0) RiseLater(zone.world, client.player);
  SendRanking(zone, client);
  if (own) SendKills(zone, *own); // the other clients have removed a hero who had left from their ranking
  auto count = HeroCount(zone);
  zone.world.Send(client, count);
}

// Announces the kill in the chat to the other players in the battle. Killer and victim are notified together
// with their points. Kills among bots are only announced once the killer has several.
void AnnounceKill(Zone& zone, const Player& killer, const Player& victim, std::uint32_t kills) {
  constexpr std::uint32_t several = 3;
  if (!killer.hasClient && !victim.hasClient && kills < several) return;
  ReceiveChatSystemFreeBattleKillCount line(Chat_SM_Protocol::SM_CHAT_SYSTEM_FREEBATTLE_KILLCOUNT);
  line.killerName = killer.nickname;
  line.killedName = victim.nickname;
  line.killCount = static_cast<std::int32_t>(kills);
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    if (client.player.get() != &killer && client.player.get() != &victim)
      zone.world.chat.SendTo(*client.player, line);
  }
}

void CountKill(Zone& zone, ZoneHero& victim, std::uint32_t killerId) {
  if (!IsBattle(zone)) return;
  RiseLater(zone.world, victim.player);
  const auto killer = zone.Find<ZoneHero>(killerId);
  if (!killer || !IsBattleTime(zone.world)) return;
  ++RecordOf(zone.world, *killer->player).kills;
  ++RecordOf(zone.world, *victim.player).deaths;
  ++zone.place.Of<Tally>().kills[killerId];
  SendKills(zone, *killer);
  AnnounceKill(zone, *killer->player, *victim.player, zone.place.Of<Tally>().kills[killerId]);
  Receive_FreeBattle_Score_Changed change(SM_FREEBATTLE_SCORE_CHANGED);
  change.m_strKiller = killer->player->nickname;
  change.m_strDead = victim.player->nickname;
  change.m_nNotifyType = kill;
  change.m_nChangeScore = killPoints;
  Score(zone, *killer, change);
  killer->player->Leader().purse.Add(WealthType::PKGold, bounty);
  if (WorldClient* client = zone.ClientOf(killerId)) SendWealth(zone.world, *client, WealthType::PKGold);
  change.m_nNotifyType = death;
  Score(zone, victim, change);
}

void CountMonster(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  if (!killer || !IsBattle(zone)) return;
  Receive_FreeBattle_Score_Changed change(SM_FREEBATTLE_SCORE_CHANGED);
  change.m_strKiller = killer->player->nickname;
  change.m_nNotifyType = monsterSlain;
  change.m_nChangeScore = monsterPoints;
  change.m_nMonsterId = static_cast<std::uint32_t>(slain.row.reference_id);
  Score(zone, *killer, change);
}

void RewardSurvivors(Zone& zone, double seconds) {
  for (WorldClient& client : zone.world.ClientsIn(zone.place)) {
    const auto hero = zone.HeroOf(client);
    Fighting& fighting = client.player->Leader().Of<Fighting>();
    if (!hero || !fighting.hasEntered) continue;
    fighting.heldOut = hero->Hp() == 0 || IsSafe(zone, *hero) ? 0 : fighting.heldOut + seconds;
    if (fighting.heldOut < holdingSeconds) continue;
    fighting.heldOut = 0;
    Receive_FreeBattle_Score_Changed change(SM_FREEBATTLE_SCORE_CHANGED);
    change.m_nNotifyType = survival;
    change.m_nSurviveTime = static_cast<std::uint32_t>(holdingSeconds);
    change.m_nChangeScore = holdingPoints;
    Score(zone, *hero, change);
  }
}

void Live(Zone& zone, double seconds) {
  if (!IsBattle(zone)) return;
  BeginBattle(zone);
  std::size_t& told = zone.place.Of<Tally>().toldCount;
  auto count = HeroCount(zone);
  if (std::exchange(told, count.m_nCurCount) != count.m_nCurCount) zone.SendToAll(count);
  RewardSurvivors(zone, seconds);
}

void EnterBattle(WorldService& world, WorldClient& client, Place& place,
                 const Request_FreeBattle_Enter_PvpZone& request) {
  Zone zone(world, place);
  const auto hero = IsBattle(zone) ? zone.HeroOf(client) : nullptr;
  if (!hero) return world.Refuse(client, request, Refusal::NotHere);
  SetFighting(zone, *hero, true);
  world.Send(client, Receive_FreeBattle_Enter_PvpZone(SM_FREEBATTLE_ENTER_PVPZONE));
}

void ListFighters(WorldService& world, WorldClient& client, Place& place,
                  const Request_FreeBattle_User_Info_List& request) {
  if (place.region != battleRegion) return world.Refuse(client, request, Refusal::NotHere);
  Receive_FreeBattle_User_Info_List list(SM_FREEBATTLE_USER_INFO_LIST);
  for (const auto& player : place.present) {
    const Hero& hero = player->Leader();
    list.m_list.push_back({player->location.objectId, player->leader,
                           static_cast<std::uint16_t>(hero.Level()), player->nickname,
                           static_cast<std::uint32_t>(HeroStats(hero).BattlePower())});
  }
  world.Send(client, list);
}

// Returns the opponent of a bot outside of the safe yard: the hero who has hit it last, or else the nearest
// one. Outside of battle hours, only returns a player who has hit it: bots would never make peace otherwise.
std::shared_ptr<ZoneHero> RivalOf(const Zone& zone, const ZoneHero& hero) {
  const std::uint32_t foe = hero.player->Leader().Of<Fighting>().struckBy;
  const bool isPeace = !IsBattleTime(zone.world);
  std::shared_ptr<ZoneHero> nearest;
  for (const auto& other : HeroesIn(zone, {.from = hero.position, .range = sightRange})) {
    if (!MayAttack(zone, hero, *other)) continue;
    if (other->objectId == foe && (!isPeace || other->player->hasClient)) return other;
    if (!isPeace && !nearest) nearest = other;
  }
  return nearest;
}

// Returns how much damage a hero can take.
float Toughness(const ZoneHero& hero) {
  return static_cast<float>(hero.MaxHp()) * (100 + HeroStats(hero.player->Leader()).Defence()) / 100;
}

// Makes fights short: raises the damage and sets a minimum for it. A strong hero deals no more damage to a
// weak one than to an equal. Monsters keep their strength.
void Sharpen(Zone& zone, ZoneObject& target, Blow& blow) {
  constexpr float factor = 5, leastShare = 0.03f, leastShareOfBots = 0.06f; // bots attack more rarely
  const auto hero = IsBattle(zone) ? zone.Find<ZoneHero>(target.objectId) : nullptr;
  if (!hero || zone.Find<ZoneMonster>(blow.attackerId)) return;
  hero->player->Leader().Of<Fighting>().struckBy = blow.attackerId;
  const float toughness = Toughness(*hero);
  const auto attacker = zone.Find<ZoneHero>(blow.attackerId);
  const float handicap = attacker ? std::min(toughness / Toughness(*attacker), 1.0f) : 1;
  const float least = zone.ClientOf(blow.attackerId) ? leastShare : leastShareOfBots;
  blow.damage *= factor * handicap;
  blow.least = least * toughness;
}

// Debug command: has the first opponent kill the player's hero.
void FellHero(WorldService& world, WorldClient& client) {
  Zone zone(world, *client.place);
  const auto hero = IsBattle(zone) ? zone.HeroOf(client) : nullptr;
  if (!hero) return;
  for (const auto& rival : zone.All<ZoneHero>()) {
    if (rival == hero) continue;
    ApplyDamage(zone, hero->objectId, {.attackerId = rival->objectId, .damage = 1e9f});
    return;
  }
}

const DebugCommand fall("free-battle-fall", FellHero);
const ZoneFeature battle({.greet = SendAllScores, .live = Live});
const FightFeature kills({.soften = Sharpen, .heroDied = CountKill, .monsterDied = CountMonster});
const WorldFeature requests([](WorldService& world) {
  world.On(CM_FREEBATTLE_ENTER_PVPZONE, EnterBattle);
  world.On(CM_FREEBATTLE_USER_INFO_LIST, ListFighters);
});

} // namespace

double Brawl(WorldService& world, Place& place, Player& person) {
  Zone zone(world, place);
  const auto hero = zone.Find<ZoneHero>(person.location.objectId);
  if (!hero || hero->Hp() == 0) return secondsToRise;
  if (!person.Leader().Of<Fighting>().hasEntered) SetFighting(zone, *hero, true);
  const auto rival = RivalOf(zone, *hero);
  if (!rival) return 0;
  const double wait = Fight(zone, *hero, *rival);
  return wait > 1 ? pauseBetweenBlows : wait;
}

} // namespace practice
