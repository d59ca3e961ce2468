#include "practice/player/hero_stats.h"
#include "practice/world/hero_load.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void TellStats(WorldService& world, WorldGuest& guest, const Request_Hero_StatWindow_AllInfos&) {
  const HeroStats stats(guest.player->Leader());
  Receive_Hero_StatWindow_AllInfos window(SM_HERO_STATWINDOW_ALLINFOS);
  window.info = stats.body;
  window.listItem = HeroStats::Listed(stats.ofItems);
  window.listEtc = HeroStats::Listed(stats.ofTitle);
  world.Send(guest, window);
}

const WorldFeature statWindow([](WorldService& world) { world.On(CM_HERO_STATWINDOW_ALLINFOS, TellStats); });

} // namespace

void SendBattlePower(WorldService& world, WorldGuest& guest) {
  Receive_Hero_BattlePower_Info power(SM_HERO_BATTLEPOWER_INFO);
  power.battle_power = HeroStats(guest.player->Leader()).BattlePower();
  world.Send(guest, power);
}

} // namespace practice
