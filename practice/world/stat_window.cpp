/*
 * Shows the leader's stats and lets the player place stat points or take them back for a price.
 * Both changes run alike: the request is checked, placedPoints is changed, and then the points,
 * the answer, the battle power and the health are sent. That order matters because the messages
 * are computed from the hero as he is at that moment.
 */
#include <numeric>

#include "practice/field/buffs.h"
#include "practice/player/hero_stats.h"
#include "practice/world/hero_load.h"
#include "practice/world/quests.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void TellStats(WorldService& world, WorldGuest& guest, const Request_Hero_StatWindow_AllInfos&) {
  const HeroStats stats(guest.player->Leader());
  Receive_Hero_StatWindow_AllInfos window(SM_HERO_STATWINDOW_ALLINFOS);
  window.info = stats.body;
  window.listItem = HeroStats::Listed(stats.ofItems);
  window.listEtc = HeroStats::Listed(stats.ofRest);
  world.Send(guest, window);
}

// Takes four values in the order strength, dexterity, intelligence, vital, and cuts each to 16
// bits. Arrays passed in have to keep that order.
CSPACKET_HEROINFO_STAT Record(const auto& points) {
  const auto at = [&points](int place) { return static_cast<std::uint16_t>(points[place]); };
  return {at(0), at(1), at(2), at(3)};
}

CSPACKET_HEROINFO_STAT BasicPoints(const Hero& hero) {
  const auto& level = hero.LevelRow();
  return Record(std::array{level.strength, level.dexterity, level.intelligence, level.vital});
}

void PlacePoints(WorldService& world, WorldGuest& guest, const Request_Hero_Stat_Set& request) {
  Hero& hero = guest.player->Leader();
  const auto& [strength, dexterity, intelligence, vital] = request.alloc_stat_point;
  const std::array more{strength, dexterity, intelligence, vital};
  const std::uint32_t count = std::accumulate(more.begin(), more.end(), 0u);
  // The request is taken whole or not at all. With 20 points earned and 15 placed, a request for 3
  // and 2 passes, but 3 and 3 is refused. One that adds up to 0 is refused too.
  if (count == 0 || PlacedStatPoints(hero) + count > EarnedStatPoints(hero))
    return world.Refuse(guest, request, Refusal::NotAffordable);
  // Adds to what is already placed, stat by stat: 5, 0, 0, 2 and a request of 1, 0, 0, 1 give 6,
  // 0, 0, 3.
  std::ranges::transform(hero.placedPoints, more, hero.placedPoints.begin(), std::plus());
  NeedsNoLesson(hero, Lesson::PlacePoint);
  SendPoints(world, guest);
  Receive_Hero_Stat_Set answer(SM_HERO_STAT_SET);
  answer.all_point = EarnedStatPoints(hero);
  answer.remain_point = answer.all_point - PlacedStatPoints(hero);
  answer.basic_stat_point = BasicPoints(hero);
  answer.alloc_stat_point = Record(hero.placedPoints);
  answer.rBuyStatPoint = Record(hero.boughtPoints);
  world.Send(guest, answer);
  SendBattlePower(world, guest);
  SendHealth(world, guest);
}

void TakePointsBack(WorldService& world, WorldGuest& guest, const Request_Hero_Stat_Reset& request) {
  Hero& hero = guest.player->Leader();
  const auto& level = hero.LevelRow();
  // Comes before the trade, so that a hero with nothing placed isn't charged.
  if (PlacedStatPoints(hero) == 0) return world.Refuse(guest, request, Refusal::NotOwned);
  // The price depends on the hero's level. If the trade fails, the points stay placed, so they may
  // be cleared only after it.
  if (!Trade(world, guest, request,
             {.price = {Goods(level.reset_status_cost_type, level.reset_status_cost_value)}}))
    return;
  // Bought points are kept in a separate field and stay as they are.
  hero.placedPoints = {};
  SendPoints(world, guest);
  Receive_Hero_Stat_Reset answer(SM_HERO_STAT_RESET);
  answer.all_point = EarnedStatPoints(hero);
  answer.basic_stat_point = BasicPoints(hero);
  world.Send(guest, answer);
  SendBattlePower(world, guest);
  SendHealth(world, guest);
}

const WorldFeature statWindow([](WorldService& world) {
  world.On(CM_HERO_STATWINDOW_ALLINFOS, TellStats);
  world.On(CM_HERO_STAT_SET, PlacePoints);
  world.On(CM_HERO_STAT_RESET, TakePointsBack);
});

} // namespace

void SendBattlePower(WorldService& world, WorldGuest& guest) {
  Receive_Hero_BattlePower_Info power(SM_HERO_BATTLEPOWER_INFO);
  // The stats are worked out anew from the leader on each call, so callers change the hero first.
  power.battle_power = HeroStats(guest.player->Leader()).BattlePower();
  world.Send(guest, power);
}

} // namespace practice
