// Experience that a death costs, and the ways to regain it: free of charge a few times a day; for gold,
// crystals or an item; or as a part of a revival on the spot, which then costs more.
#include "practice/field/lost_exp.h"

#include "practice/field/damage.h"
#include "practice/free_battle/free_battle.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/restore_prices.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint64_t partLost = 20; // a death costs 1/20 of the level's experience
constexpr int freeRestores = 3;

struct Loss {
  static constexpr std::string_view savedAs = "lost experience";
  void Layout(StateCodec& io) { io(exp, usedFree, day); }

  std::uint64_t exp = 0;
  int usedFree = 0;
  std::chrono::local_days day;
};

std::int32_t Variable(std::int32_t id) {
  const auto* row = variables->GetData(id);
  return row ? row->value : 0;
}

std::uint64_t NeedOf(const Hero& hero) {
  return ExpOfLevel(hero.Level() + 1) - ExpOfLevel(hero.Level());
}

// Returns what can be regained today. A day begins at the hour in lostExpHour, and what was lost before is
// gone.
Loss& LossOf(const WorldService& world, Hero& hero) {
  const std::chrono::hours turn(Variable(VariableId::lostExpHour) % 24);
  const auto today = std::chrono::floor<std::chrono::days>(world.Now() - turn);
  Loss& loss = hero.Of<Loss>();
  if (loss.day != today) loss = {.day = today};
  return loss;
}

RestorePrices PricesOf(const WorldService& world, Hero& hero) {
  return {static_cast<std::int64_t>(LossOf(world, hero).exp), hero.Level(),
          static_cast<std::int64_t>(NeedOf(hero)), &Variable};
}

void SendLoss(WorldService& world, WorldClient& client) {
  const Loss& loss = LossOf(world, client.player->Leader());
  Receive_Hero_LostExp_Info info(SM_HERO_LOSTEXP_INFO);
  info.lostExp = loss.exp;
  info.freeRestore = static_cast<std::uint8_t>(loss.usedFree);
  info.freeRestoremax = freeRestores;
  world.Send(client, info);
}

// Takes experience from a dead hero, but never a level. A hero of the highest level loses nothing: he has no
// use for experience, and would pay to get it back.
void LoseExp(Zone& zone, ZoneHero& fallen, std::uint32_t) {
  WorldClient* client = zone.ClientOf(fallen.objectId);
  if (!client || zone.place.region == battleRegion) return;
  Hero& hero = fallen.player->Leader();
  if (hero.Level() >= hero.Class().limiteLevel) return;
  const std::uint64_t lost = std::min(NeedOf(hero) / partLost, hero.totalExp - ExpOfLevel(hero.Level()));
  if (lost == 0) return;
  hero.totalExp -= lost;
  LossOf(zone.world, hero).exp += lost;
  Receive_Hero_ExpLevel_Info left(SM_HERO_EXPLEVEL_INFO);
  left.totalExp = hero.totalExp;
  left.characterLevel = static_cast<std::uint16_t>(hero.Level());
  zone.world.Send(*client, left);
  SendLoss(zone.world, *client);
}

void GiveBack(WorldService& world, WorldClient& client, std::uint64_t exp) {
  Hero& hero = client.player->Leader();
  const int level = hero.Level();
  LossOf(world, hero).exp -= exp;
  hero.totalExp += exp;
  Receive_Hero_LostExp_Restore answer(SM_HERO_LOSTEXP_RESTORE);
  answer.finalTotalExp = hero.totalExp;
  answer.characterLevel = static_cast<std::uint32_t>(hero.Level());
  answer.restoreExp = exp;
  world.Send(client, answer);
  if (hero.Level() > level) SendLevelGains(world, client);
}

void Restore(WorldService& world, WorldClient& client, const Request_Hero_LostExp_Restore& request) {
  Hero& hero = client.player->Leader();
  Loss& loss = LossOf(world, hero);
  if (loss.exp == 0) return world.Refuse(client, request, Refusal::NotNow);
  const RestorePrices prices = PricesOf(world, hero);
  std::vector<ItemAmount> price;
  std::uint64_t exp = loss.exp;
  if (request.restoreType == 1) {
    if (loss.usedFree >= freeRestores) return world.Refuse(client, request, Refusal::NotAgainToday);
    exp = static_cast<std::uint64_t>(prices.freeExp);
  } else if (request.restoreType == 2) {
    price = {ItemAmount(WealthType::Gold, prices.gold)};
  } else if (request.restoreType == 3) {
    price = {ItemAmount(WealthType::Crystal, prices.crystals)};
  } else {
    price = {ItemAmount(Variable(VariableId::lostExpItem))};
    exp = static_cast<std::uint64_t>(prices.itemExp);
  }
  if (!Trade(world, client, request, {.price = price})) return;
  if (request.restoreType == 1) ++loss.usedFree;
  GiveBack(world, client, exp);
  SendLoss(world, client);
}

const FightFeature lossesByDeath({.heroDied = LoseExp});
const WorldFeature restoring([](WorldService& world) {
  world.On(CM_HERO_LOSTEXP_RESTORE, Restore);
  world.OnEntry(SendLoss);
});

} // namespace

ItemAmount PriceOfLostExp(const WorldService& world, Hero& hero) {
  return ItemAmount(WealthType::Crystal, LossOf(world, hero).exp == 0 ? 0 : PricesOf(world, hero).crystals);
}

void GiveBackLostExp(WorldService& world, WorldClient& client) {
  const std::uint64_t lost = LossOf(world, client.player->Leader()).exp;
  if (lost == 0) return;
  GiveBack(world, client, lost);
  SendLoss(world, client);
}

} // namespace practice
