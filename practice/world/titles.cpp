/*
 * Lists the leader's titles, changes the one he wears and adds new ones from tickets. A ticket
 * appends to the hero's titles, and that same list decides what WearTitle accepts. A new title is
 * reported to its owner alone, while a change of the worn one goes to the whole place.
 */
#include "practice/items/item_use.h"
#include "practice/shared_tables.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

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
  // The number 0 stands for no title, so it passes without being owned and takes off the worn one.
  if (request.title_id != 0 && std::ranges::count(hero.titles, request.title_id) == 0)
    return world.Refuse(guest, request, Refusal::NotOwned);
  hero.wornTitle = request.title_id;
  Receive_TitleChange change(SM_TITLE_CHANGE);
  change.objectID = guest.player->placing.objectId;
  change.title_id = hero.wornTitle;
  world.TellAll(place, change);
}

std::optional<Refusal> UseTicket(ItemUse& use) {
  auto& titles = use.guest.player->Leader().titles;
  const auto title = static_cast<std::uint32_t>(use.item.consum_value);
  // The ticket's value is the number of its title. Both checks come before any change, so a
  // refused ticket leaves the list alone and a title isn't added twice.
  if (!titleTable->GetData(use.item.consum_value) || std::ranges::count(titles, title) > 0)
    return Refusal::NotUsable;
  titles.push_back(title);
  Receive_TitleGetNotify news(SM_TITLE_GET_NOTIFY);
  news.listTitles = {title};
  use.world.Send(use.guest, news);
  return std::nullopt;
}

const UsableItem tickets({ItemKind::TICKET_NAME_TITLE}, UseTicket);
const WorldFeature titles([](WorldService& world) {
  world.On(CM_TITLE_INFO, ListTitles);
  world.On(CM_TITLE_CHANGE, WearTitle);
});

} // namespace

} // namespace practice
