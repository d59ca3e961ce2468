#include "practice/world_service.h"
#include "protocol/hero/hero_look.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void ListTitles(WorldService& world, WorldGuest& guest, const Request_TitleInfo&) {
  const Hero& hero = guest.player->Leader();
  Receive_TitleInfo info(SM_TITLE_INFO);
  info.cur_title = hero.wornTitle;
  info.listTitles = hero.titles;
  world.Send(guest, info);
}

const WorldFeature titles([](WorldService& world) { world.On(CM_TITLE_INFO, ListTitles); });

} // namespace

} // namespace practice
