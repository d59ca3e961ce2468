/*
 * Answers the stat window and changes the points behind it: those that a hero places, takes back
 * or gains from elixirs. Each change is checked first, then written to the hero's placedPoints or
 * boughtPoints, and only then sent, because the messages are calculated from the hero as he is at
 * that moment. Battle power and health follow, since they depend on the points. The window itself
 * combines the stats of items and other sources with the gains of running buffs, which are first
 * adapted to how the client adds. In one edition, an update places the points without a request.
 */
#include <algorithm>
#include <numeric>

#include "practice/field/buffs.h"
#include "practice/items/item_use.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/chance.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The client adds up the shares of equipment and buffs, and applies them to all points. In truth, the buffs
// come on top of what the equipment gives. Changes their gains so that the client's result is right.
void PutOnTop(HeroStats::Sums& gains, const HeroStats& stats) {
  using enum StatusOptionType;
  // Returns the factor by which equipment and other lasting sources raise a stat, 1 if they have
  // no such share. It reads only `stats`, so changing `gains` in the loops below doesn't affect
  // it.
  const auto raisedBy = [&stats](StatusOptionType share) {
    float sum = 0;
    for (const HeroStats::Sums* source : {&stats.ofItems, &stats.ofRest}) {
      const auto found = source->find(static_cast<std::int32_t>(share));
      sum += found == source->end() ? 0 : found->second;
    }
    return 1 + sum * perTenThousand;
  };
  // The index operator adds a 0 for a stat without a gain. BuffedGains removes these entries
  // afterwards.
  for (const StatusOptionType share : {ATK_DMG_RATE, HP_RATE, DEF_RATE})
    gains[static_cast<std::int32_t>(share)] *= raisedBy(share);
  for (const auto& [share, points] : {std::pair{ATK_DMG_RATE, ATK_DMG_MIN_VALUE},
                                      {ATK_DMG_RATE, ATK_DMG_MAX_VALUE},
                                      {HP_RATE, HP_VALUE},
                                      {DEF_RATE, DEF_VALUE}})
    gains[static_cast<std::int32_t>(points)] /= raisedBy(share);
}

// Returns what running buffs give, under the stat ids that the client adds up.
HeroStats::Sums BuffedGains(Hero& hero, const HeroStats& stats) {
  using enum StatusOptionType;
  HeroStats::Sums gains;
  for (const auto* row : statTable->GetDatas()) {
    const StatusOptionType stat{row->reference_id};
    const float gain = stat == BUFF_RESULT_COLLECT ? 0 : BuffedGain(hero, stat); // the client adds that one
    if (gain == 0) continue;
    // The client has separate sums for the lowest and highest damage, so a gain in damage goes to
    // both.
    if (stat == ATK_DMG_VALUE) {
      gains[static_cast<std::int32_t>(ATK_DMG_MIN_VALUE)] += gain;
      gains[static_cast<std::int32_t>(ATK_DMG_MAX_VALUE)] += gain;
    } else {
      // Some stats count under another id for the client. Several can share one, so their gains
      // are added up.
      gains[row->convert_mmo_status > 0 ? row->convert_mmo_status : row->reference_id] += gain;
    }
  }
  // Must wait until all gains are added up, because it scales the totals.
  PutOnTop(gains, stats);
  std::erase_if(gains, [](const auto& gain) { return gain.second == 0; });
  return gains;
}

// Heroes fight on foot in stages, even if they have come there from the saddle. Their clients are in no
// place.
HeroStats StatsHere(const WorldClient& client) {
  const Hero& hero = client.player->Leader();
  return {hero, hero.isRiding && client.place};
}

void SendStats(WorldService& world, WorldClient& client, const Request_Hero_StatWindow_AllInfos&) {
  const HeroStats stats = StatsHere(client);
  Receive_Hero_StatWindow_AllInfos window(SM_HERO_STATWINDOW_ALLINFOS);
  window.info = stats.body;
  window.listItem = HeroStats::Listed(stats.ofItems);
  window.listEtc = HeroStats::Listed(stats.ofRest);
  // The buffs join the list of other sources, since the message has no list of their own.
  std::ranges::copy(HeroStats::Listed(BuffedGains(client.player->Leader(), stats)),
                    std::back_inserter(window.listEtc));
  world.Send(client, window);
}

// The order is strength, dexterity, intelligence, vitality. The arrays of placed and bought points
// and the limits in DrinkElixir use the same order, so a change here must be made there, too.
CSPACKET_HEROINFO_STAT Record(const auto& points) {
  const auto at = [&points](int place) { return static_cast<std::uint16_t>(points[place]); };
  return {at(0), at(1), at(2), at(3)};
}

CSPACKET_HEROINFO_STAT BasicPoints(const Hero& hero) {
  const auto& level = hero.LevelRow();
  return Record(std::array{level.strength, level.dexterity, level.intelligence, level.vital});
}

template <class Answer>
Answer StandingOf(const Hero& hero, WorldMap_SM_Protocol id) {
  Answer answer(id);
  answer.all_point = EarnedStatPoints(hero);
  answer.remain_point = answer.all_point - PlacedStatPoints(hero);
  answer.basic_stat_point = BasicPoints(hero);
  answer.alloc_stat_point = Record(hero.placedPoints);
  answer.rBuyStatPoint = Record(hero.boughtPoints);
  return answer;
}

void PlacePoints(WorldService& world, WorldClient& client, const Request_Hero_Stat_Set& request) {
  Hero& hero = client.player->Leader();
  const auto& [strength, dexterity, intelligence, vital] = request.alloc_stat_point;
  const std::array more{strength, dexterity, intelligence, vital};
  // The start value decides the type of the sum, which is unsigned int here, not that of the
  // request's fields.
  const std::uint32_t count = std::accumulate(more.begin(), more.end(), 0u);
  // Takes all of the request or nothing. With 30 points earned and 25 placed, 5 more are placed,
  // but 6 are refused as a whole.
  if (count == 0 || PlacedStatPoints(hero) + count > EarnedStatPoints(hero))
    return world.Refuse(client, request, Refusal::NotAffordable);
  // The request holds the additional points, not the new totals.
  std::ranges::transform(hero.placedPoints, more, hero.placedPoints.begin(), std::plus());
  NeedsNoLesson(hero, Lesson::PlacePoint);
  SendPoints(world, client);
  auto answer = StandingOf<Receive_Hero_Stat_Set>(hero, SM_HERO_STAT_SET);
  world.Send(client, answer);
  SendBattlePower(world, client);
  SendHealth(world, client);
}

// Places the hero's new points evenly, as most players do. Returns false if he has none.
bool PlaceEvenly(Hero& hero) {
  const std::uint32_t earned = EarnedStatPoints(hero), placed = PlacedStatPoints(hero);
  // Each point goes to the lowest stat, and to the first of several equal ones. Four new points
  // turn 3, 1, 1, 2 into 3, 3, 3, 2.
  for (std::uint32_t count = placed; count < earned; ++count) ++*std::ranges::min_element(hero.placedPoints);
  return placed < earned;
}

// Places the points of all heroes in the edition KW, whose client can't place any. Partners in stages need
// theirs, too.
void PlaceForPlayer(WorldService& world, WorldClient& client, double) {
  if (world.edition != e_Server_Mode::KW) return;
  bool isLeaderStronger = false;
  // PlaceEvenly stands first and `|=` doesn't skip its right side, so every hero gets his points,
  // not only the leader. The client is told only if the leader has changed.
  for (Hero& hero : client.player->heroes)
    isLeaderStronger |= PlaceEvenly(hero) && &hero == &client.player->Leader();
  if (!isLeaderStronger) return;
  const Hero& hero = client.player->Leader();
  SendPoints(world, client);
  auto answer = StandingOf<Receive_Hero_Stat_Info>(hero, SM_HERO_STAT_INFO);
  world.Send(client, answer);
  SendBattlePower(world, client);
  if (client.place) SendHealth(world, client);
}

void TakePointsBack(WorldService& world, WorldClient& client, const Request_Hero_Stat_Reset& request) {
  Hero& hero = client.player->Leader();
  const auto& level = hero.LevelRow();
  // A hero without placed points is refused before Trade, so he doesn't pay for nothing.
  if (PlacedStatPoints(hero) == 0) return world.Refuse(client, request, Refusal::NotOwned);
  if (!Trade(world, client, request,
             {.price = {ItemAmount(level.reset_status_cost_type, level.reset_status_cost_value)}}))
    return;
  // Only the placed points go back. Those from elixirs stay.
  hero.placedPoints = {};
  SendPoints(world, client);
  Receive_Hero_Stat_Reset answer(SM_HERO_STAT_RESET);
  answer.all_point = EarnedStatPoints(hero);
  answer.basic_stat_point = BasicPoints(hero);
  world.Send(client, answer);
  SendBattlePower(world, client);
  SendHealth(world, client);
}

// Adds permanent points to a stat. The hero's class limits how many.
std::optional<Refusal> DrinkElixir(ItemUse& use) {
  Hero& hero = use.client.player->Leader();
  const TableDataBaseCharacter& row = hero.Class();
  const int most[] = {row.Add_Stat_Str, row.Add_Stat_Dex, row.Add_Stat_Int, row.Add_Stat_Vit};
  // The ids of the four stats follow each other from STR_VALUE, so the difference is the index:
  // STR_VALUE + 2 gives 2, intelligence. Items for other stats fall outside the array and are
  // refused.
  const int stat = use.item.consum_statusID - static_cast<int>(StatusOptionType::STR_VALUE);
  if (stat < 0 || stat >= std::ssize(most)) return Refusal::NotUsable;
  const int points = hero.boughtPoints[stat] + use.count * use.item.consum_value;
  // Elixirs used together are taken or refused together. With 8 points bought, three elixirs of 2
  // points make 14, so a limit of 13 refuses all three.
  if (points > most[stat]) return Refusal::FullyGrown;
  hero.boughtPoints[stat] = static_cast<std::uint16_t>(points);
  auto update = StandingOf<Receive_Hero_Stat_Info>(hero, SM_HERO_STAT_INFO);
  use.world.Send(use.client, update);
  SendBattlePower(use.world, use.client);
  SendHealth(use.world, use.client);
  return std::nullopt;
}

const UsableItem elixirs({ItemKind::STATUS_POTION}, DrinkElixir);
const WorldFeature statWindow([](WorldService& world) {
  world.On(CM_HERO_STATWINDOW_ALLINFOS, SendStats);
  world.On(CM_HERO_STAT_SET, PlacePoints);
  world.On(CM_HERO_STAT_RESET, TakePointsBack);
  world.OnUpdate(PlaceForPlayer);
});

} // namespace

void SendBattlePower(WorldService& world, WorldClient& client) {
  Receive_Hero_BattlePower_Info power(SM_HERO_BATTLEPOWER_INFO);
  // Uses StatsHere, so a rider who is in a stage gets the battle power of a hero on foot.
  power.battle_power = StatsHere(client).BattlePower();
  world.Send(client, power);
}

} // namespace practice
