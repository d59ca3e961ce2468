#include "practice/world_service.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"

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

void WearTitle(WorldService& world, WorldGuest& guest, Place& place, const Request_TitleChange& request) {
  Hero& hero = guest.player->Leader();
  if (request.title_id != 0 && std::ranges::count(hero.titles, request.title_id) == 0)
    return world.Refuse(guest, request, Refusal::NotOwned);
  hero.wornTitle = request.title_id;
  Receive_TitleChange change(SM_TITLE_CHANGE);
  change.objectID = guest.player->placing.objectId;
  change.title_id = hero.wornTitle;
  world.TellAll(place, change);
}

const WorldFeature titles([](WorldService& world) {
  world.On(CM_TITLE_INFO, ListTitles);
  world.On(CM_TITLE_CHANGE, WearTitle);
});

} // namespace

} // namespace practice
