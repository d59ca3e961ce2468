// Runs through a dungeon. A run begins when the heroes are ready. It ends when the boss is dead or the time
// is up.
#include <set>

#include "engine/base/date.h"
#include "engine/base/game_time.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/player/hero_stats.h"
#include "practice/raids/gates.h"
#include "practice/raids/waves.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Condition = TableDataWorld_BossRaidAddCondition;

const Table<Condition> conditionTable("Common/MMO_BossRaid_AddCondition");

constexpr double longestWait = 30; // seconds to wait for the other members of a party
constexpr std::int32_t raidBoss = 4;
enum ConditionType { withCharacter = 1, withStatus };

struct Run {
  const TableDataWorld_BossRaid* raid = nullptr;
  std::set<std::uint64_t> ready; // the visits of heroes who are ready
  std::set<std::uint64_t> over; // visits whose run has ended; contains those of earlier runs
  bool isOn = false;
  double seconds = 0;
  std::map<std::uint32_t, double> damage;
  std::map<std::uint16_t, std::int32_t> conditions; // amount still missing for each condition, as last sent
  std::shared_ptr<ReceivePacket> end; // message about the end of the run
};

Receive_Indun_Start StartMessage(const Run& run) {
  using namespace std::chrono;
  const auto begin = floor<seconds>(ServerTime() - duration<double>(run.seconds));
  const year_month_day date(floor<days>(begin));
  const hh_mm_ss time(begin - floor<days>(begin));
  Receive_Indun_Start start(FIELD_SM_INDUN_START);
  start.year = static_cast<int>(date.year());
  start.month = static_cast<unsigned>(date.month());
  start.day = static_cast<unsigned>(date.day());
  start.hour = time.hours().count();
  start.minute = time.minutes().count();
  start.second = time.seconds().count();
  start.play_time = static_cast<std::uint32_t>(std::max(run.raid->ingameTime - run.seconds, 0.0));
  return start;
}

// Returns what the party still lacks for an additional task: heroes of a class, or a hero with enough health.
std::int32_t LeftOf(const Zone& zone, const Condition& condition) {
  std::int32_t has = 0;
  for (const auto& hero : zone.All<ZoneHero>()) {
    if (condition.type == withCharacter) has += hero->player->Leader().heroClass == condition.type_id;
    if (condition.type == withStatus) has = std::max(has, static_cast<std::int32_t>(hero->MaxHp()));
  }
  return std::max(condition.type_value - has, 0);
}

std::map<std::uint16_t, std::int32_t> ConditionsOf(const Zone& zone, const Run& run) {
  std::map<std::uint16_t, std::int32_t> left;
  for (const std::int32_t id : run.raid->addCondition_id) {
    if (const auto* condition = conditionTable->GetData(id))
      left[static_cast<std::uint16_t>(id)] = LeftOf(zone, *condition);
  }
  return left;
}

void SendRun(const Zone& zone, WorldClient& client, const Run& run) {
  zone.world.Send(client, StartMessage(run));
  Receive_Indun_AddCondition_Info info(FIELD_SM_INDUN_ADDCONDITIONINFO);
  for (const auto& [id, left] : run.conditions) {
    info.lst_conditionIndex.push_back(id);
    info.lst_conditionValue.push_back(left);
  }
  zone.world.Send(client, info);
}

// Returns the number of the player's visit to the dungeon.
std::uint64_t VisitOf(const Player& player) {
  return player.whereabouts ? player.whereabouts->visit : 0;
}

void Start(WorldService& world, Place& place) {
  Run& run = place.Of<Run>();
  if (!run.raid || run.end || std::exchange(run.isOn, true)) return;
  const Zone zone(world, place);
  BeginWaves(place, *run.raid);
  run.conditions = ConditionsOf(zone, run);
  for (WorldClient& client : world.ClientsIn(place)) {
    if (run.ready.contains(VisitOf(*client.player))) SendRun(zone, client, run);
  }
}

bool IsOnHisWay(const Player& player, const Place& place) {
  const auto& way = player.Way();
  return player.hasClient && way && way->region == place.region && way->channel == place.channel;
}

// Returns how much of the run's time the player has used up before it was interrupted. Without this, a hero
// who loses could sign out and start again without another entry.
double SecondsUsed(Player& player, const Place& place, const TableDataWorld_BossRaid& raid) {
  const LimitedVisit& visit = player.Of<LimitedVisit>();
  return visit.region == place.region && visit.left > 0 ? std::max(raid.ingameTime - visit.left, 0.0) : 0;
}

// Registers the hero as ready. The run begins when the whole party is ready, or after a while without the
// missing members.
void Begin(WorldService& world, WorldClient& client, Place& place, const Request_Indun_Ready& request) {
  const auto* raid = RaidOf(*client.player, place);
  if (!raid) return world.Refuse(client, request, Refusal::NotHere);
  Zone zone(world, place);
  Run& run = place.Of<Run>();
  if (run.over.contains(VisitOf(*client.player))) return; // each visit allows one run
  const auto isGone = [&zone](std::uint64_t visit) {
    return std::ranges::none_of(zone.All<ZoneHero>(),
                                [visit](const auto& hero) { return VisitOf(*hero->player) == visit; });
  };
  if (run.end || std::ranges::all_of(run.ready, isGone)) {
    run.over = std::exchange(run, {}).over;
    run.raid = raid;
    RenewMonsters(zone);
    CancelWaves(place); // an abandoned run may have left some
  }
  const bool isFirst = run.ready.empty();
  run.ready.insert(VisitOf(*client.player));
  if (run.isOn) return SendRun(zone, client, run);
  const double used = SecondsUsed(*client.player, place, *raid);
  run.seconds = isFirst ? used : std::min(run.seconds, used); // the longest time that a member has left
  const auto isAwaited = [&](const auto& member) {
    const std::uint64_t visit = VisitOf(*member);
    return IsOnHisWay(*member, place) && !run.ready.contains(visit) && !run.over.contains(visit);
  };
  const auto party = PartyOf(*client.player);
  if (!party || std::ranges::none_of(party->members, isAwaited)) return Start(world, place);
  world.After(longestWait, [&world, &place] { Start(world, place); });
}

// Sends the hero out of the dungeon through its portal, even if he is dead. Raids of guilds have no portal.
void Leave(WorldService& world, WorldClient& client, Place& place, const Request_Indun_Leave& request) {
  if (E_SceneType{place.Scene().sceneType} == E_SceneType::GUILD_RAID) {
    world.Send(client, FIELD_SM_INDUN_LEAVE);
    return LeaveGuildRaid(world, client);
  }
  const auto portals = portalTable->GetDatas();
  const auto exit = std::ranges::find(portals, place.region, &TableDataPortal::departure_region);
  if (!RaidOf(*client.player, place) || exit == portals.end())
    return world.Refuse(client, request, Refusal::NotHere);
  world.Send(client, FIELD_SM_INDUN_LEAVE);
  SendRegionWarp(world, client, (*exit)->arrival_region, {(*exit)->endPos.x, (*exit)->endPos.z});
}

// Adds one random reward of each group.
void Draw(const std::array<std::int32_t, 5>& groups, std::vector<ItemAmount>& goods) {
  for (const std::int32_t group : groups) {
    const auto choices = dropGroupTable->GetDatas(group);
    if (choices.empty()) continue;
    const std::int32_t id = choices[Random(0, static_cast<int>(choices.size()))]->productID;
    if (ProductTypeById(id) != ProductType::Gacha) goods.emplace_back(id);
  }
}

// Gives the hero his rewards. Returns the records for the list of results.
std::vector<CSPACKET_BOSSRAID_ITEM> Award(const Zone& zone, const ZoneHero& hero,
                                          const std::array<std::int32_t, 5>& groups) {
  std::vector<ItemAmount> goods;
  Draw(groups, goods);
  std::vector<CSPACKET_BOSSRAID_ITEM> items;
  const auto note = [&items](std::uint64_t uniqueId, std::uint32_t id, std::uint32_t amount) {
    items.push_back({uniqueId, ProductTypeById(static_cast<std::int32_t>(id)), id, amount});
  };
  Gains gains;
  if (WorldClient* client = zone.ClientOf(hero.objectId))
    gains = Give(zone.world, *client, goods);
  else if (hero.player->hasClient)
    gains = GiveSilently(zone.world, *hero.player, goods); // the client loads the bag when it connects again
  else
    gains.mailed = goods; // bots only show theirs
  for (const auto& piece : gains.pieces) note(piece.uniqueID, piece.itemID, 1);
  for (const auto& stack : gains.stacks) note(stack.item_id, stack.item_id, stack.item_qty);
  for (const auto& book : gains.books) note(book.nSkillBookIdx, book.nID, 1);
  for (const ItemAmount& gift : gains.mailed) note(0, static_cast<std::uint32_t>(gift.id), 1);
  return items;
}

// Returns the experience for a victory. A minute in a raid has to bring more than one in a castle, because
// raids can only be entered a few times a day (tests/curve/visits.cpp).
float ExpOfVictory(const TableDataWorld_BossRaid& raid) {
  constexpr int perLevel = 600;
  const int level = monsterTable.Row(spawnTable.Row(raid.bossID).monsterID).level;
  return static_cast<float>(perLevel * level * raid.dungeon_rank);
}

CSPACKET_BOSSRAID_REWARD RewardOf(const Zone& zone, const Run& run, const ZoneHero& hero) {
  Hero& winner = hero.player->Leader();
  const int level = winner.Level();
  const float worth = ExpOfVictory(*run.raid);
  const float exp = worth * OwnShare(winner, StatusOptionType::GETITEM_EXP_RATE);
  const float gold = worth / 2 * OwnShare(winner, StatusOptionType::GETITEM_GOLD_RATE);
  winner.Earn(static_cast<std::uint32_t>(gold), static_cast<std::uint64_t>(exp));
  WorldClient* client = zone.ClientOf(hero.objectId);
  if (client) SendWealth(zone.world, *client, WealthType::Gold);
  const bool isWhole =
      std::ranges::all_of(run.conditions, [](const auto& entry) { return entry.second == 0; });
  CSPACKET_BOSSRAID_REWARD reward;
  reward.objectID = hero.objectId;
  reward.totalExp = winner.totalExp;
  reward.level = winner.Level();
  reward.isLevelUp = winner.Level() > level;
  // `SendLevelGains` does this for clients that are connected.
  if (reward.isLevelUp && hero.player->hasClient && !client) PostLevelGifts(zone.world, *hero.player);
  reward.normalReward = Award(zone, hero, run.raid->clear_reward_group);
  if (isWhole) reward.addReward = Award(zone, hero, run.raid->add_condition_reward_group);
  return reward;
}

// Returns the heroes of this run: the bots, and the players who were ready for it. A player who has lost his
// connection meanwhile is still one of them. A player whose own run has ended before isn't, even if he is
// here.
std::vector<std::shared_ptr<ZoneHero>> HeroesOf(const Zone& zone, const Run& run) {
  auto heroes = zone.All<ZoneHero>();
  std::erase_if(heroes, [&run](const auto& hero) {
    return hero->player->hasClient && !run.ready.contains(VisitOf(*hero->player));
  });
  for (const auto& player : zone.world.realm.PlayersOf(zone.place.world)) {
    if (IsOnHisWay(*player, zone.place) && run.ready.contains(VisitOf(*player)) &&
        !zone.world.PlaceOf(*player))
      heroes.push_back(std::make_shared<ZoneHero>(player));
  }
  return heroes;
}

void End(const Zone& zone, Run& run, std::shared_ptr<ReceivePacket> end) {
  run.end = std::move(end);
  run.over.insert(run.ready.begin(), run.ready.end());
  for (const auto& hero : HeroesOf(zone, run)) hero->player->Of<LimitedVisit>() = {}; // the entry is used up
  zone.SendToAll(*run.end);
}

std::uint64_t PointsOf(const Run& run) {
  constexpr int perRank = 1000;
  return static_cast<std::uint64_t>(run.raid->dungeon_rank * perRank +
                                    std::max(run.raid->ingameTime - run.seconds, 0.0));
}

void Win(Zone& zone, Run& run) {
  run.isOn = false;
  const auto told = std::make_shared<Receive_Indun_Success>(FIELD_SM_INDUN_SUCCESS);
  Receive_Indun_Success& success = *told;
  success.clearTime = static_cast<std::uint32_t>(run.seconds);
  const auto passed = std::ranges::count_if(run.raid->clear_rank_time,
                                            [&run](std::int32_t limit) { return run.seconds > limit; });
  success.clearRank = static_cast<std::uint8_t>(std::min<int>(1 + static_cast<int>(passed), worstRank));
  const auto heroes = HeroesOf(zone, run);
  for (const auto& hero : heroes) {
    success.lst_itemInfo.push_back(RewardOf(zone, run, *hero));
    std::uint64_t& best = hero->player->Of<RaidRecord>().points[run.raid->dungeon_group];
    best = std::max(best, PointsOf(run));
  }
  End(zone, run, told);
  for (const CSPACKET_BOSSRAID_REWARD& reward : success.lst_itemInfo) {
    WorldClient* client = zone.ClientOf(reward.objectID);
    if (!client) continue;
    Receive_Indun_Success_Private own(SM_INDUN_SUCCESS_PRIVATE);
    own.itemInfo = reward;
    zone.world.Send(*client, own);
    if (reward.isLevelUp) SendLevelGains(zone.world, *client);
  }
  for (const auto& hero : heroes) {
    if (hero->player->hasClient)
      CountDeed(zone.world, *hero->player, QuestTitleType::RAID_TRY, run.raid->reference_id);
  }
}

void HandleDeath(Zone& zone, ZoneMonster& monster, ZoneHero*) {
  Run& run = zone.place.Of<Run>();
  if (run.isOn && monster.row.monsterclass == raidBoss) Win(zone, run);
}

// Counts the damage that each hero has dealt to the boss. The client shows the share of its health in per
// cent, with two decimals.
void CountDamage(Zone& zone, const ZoneMonster& monster, std::uint32_t heroId, std::int32_t damage) {
  Run& run = zone.place.Of<Run>();
  if (!run.isOn || monster.row.monsterclass != raidBoss) return;
  constexpr double shownForAll = 100 * 100;
  Receive_Indun_Contribution part(SM_INDUN_CONTRIBUTION);
  part.objectID = heroId;
  part.value = static_cast<std::uint32_t>((run.damage[heroId] += damage) / monster.maxHp * shownForAll);
  zone.SendToAll(part);
}

// Higher ranks of a raid have the same boss, who takes less damage and deals more.
void Harden(Zone& zone, ZoneObject& target, Blow& blow) {
  constexpr float sparedPerRank = 0.7f, addedPerRank = 0.15f;
  const Run& run = zone.place.Of<Run>();
  const auto rank = static_cast<float>(run.raid ? run.raid->dungeon_rank - 1 : 0);
  const auto isBoss = [](const ZoneMonster* monster) {
    return monster && monster->row.monsterclass == raidBoss;
  };
  if (rank <= 0) return;
  if (isBoss(dynamic_cast<ZoneMonster*>(&target))) blow.damage /= 1 + sparedPerRank * rank;
  if (isBoss(zone.Find<ZoneMonster>(blow.attackerId).get())) blow.damage *= 1 + addedPerRank * rank;
}

void SendChanges(Zone& zone, Run& run) {
  for (const auto& [id, left] : ConditionsOf(zone, run)) {
    if (std::exchange(run.conditions[id], left) == left) continue;
    Receive_Indun_AddCondition_Changed change(FIELD_SM_INDUN_ADDCONDITION_CHANGED);
    change.conditionIndex = id;
    change.conditionValue = left;
    zone.SendToAll(change);
  }
}

void UpdateRun(Zone& zone, double seconds) {
  Run& run = zone.place.Of<Run>();
  if (!run.isOn) return;
  run.seconds += seconds;
  for (WorldClient& client : zone.world.ClientsIn(zone.place)) {
    LimitedVisit& visit = client.player->Of<LimitedVisit>();
    if (visit.region == zone.place.region) visit.left = run.raid->ingameTime - run.seconds;
  }
  SendChanges(zone, run);
  if (run.seconds < run.raid->ingameTime) return;
  run.isOn = false;
  End(zone, run, std::make_shared<ReceivePacket>(FIELD_SM_INDUN_FAIL));
}

// Sends the state of the run again to a player who lost his connection meanwhile.
void SendRunOnReturn(Zone& zone, WorldClient& client) {
  const Run& run = zone.place.Of<Run>();
  if (!run.ready.contains(VisitOf(*client.player))) return;
  if (run.isOn) SendRun(zone, client, run);
  if (run.end) zone.world.Send(client, *run.end);
}

// Debug command: leaves only some seconds of the run.
void RunLate(WorldService& world, WorldClient& client) {
  constexpr double left = 20;
  Run& run = client.place->Of<Run>();
  if (!run.isOn) return;
  run.seconds = run.raid->ingameTime - left;
  SendRun(Zone(world, *client.place), client, run);
}

const DebugCommand late("raid-late", RunLate);
const WorldFeature dungeons([](WorldService& world) {
  world.On(FIELD_CM_INDUN_READY, Begin);
  world.On(FIELD_CM_INDUN_LEAVE, Leave);
});
const ZoneFeature clock({.greet = SendRunOnReturn, .live = UpdateRun});
const FightFeature fights({.soften = Harden, .monsterDied = HandleDeath, .monsterHurt = CountDamage});

} // namespace

const TableDataWorld_BossRaid* RaidIn(Place& place) {
  return place.Of<Run>().raid;
}

} // namespace practice
