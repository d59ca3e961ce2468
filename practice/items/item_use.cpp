/*
 * Uses stacked items by handing each request to the function that is registered for the item's
 * kind. `UsableItem` objects enter these functions into a shared map when they are constructed.
 * The function fills in an `ItemUse` with goods, scrolls or its own answer; after that, one trade
 * takes the used items and gives the goods. A refusal from the function ends the request before
 * the trade.
 */
#include "practice/items/item_use.h"

#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The map is a local static because `UsableItem` objects in other source files may be constructed
// before the globals of this one. It is created at the first call.
auto& Uses() {
  static std::map<ItemKind, UsableItem::Use> uses;
  return uses;
}

// The level is checked before the function runs, so the function can rely on it.
std::optional<Refusal> TryUse(ItemUse& use) {
  const auto found = Uses().find(ItemKind{use.item.type});
  if (found == Uses().end()) return Refusal::NotUsable;
  if (use.client.player->Leader().Level() < use.item.limit_lv) return Refusal::LevelTooLow;
  return found->second(use);
}

// Uses the items and sends what `answer(use)` returns, unless the item has set its own answer.
void Use(WorldService& world, WorldClient& client, Place& place, const RequestPacket& request,
         std::uint32_t id, std::uint32_t count, auto answer) {
  const auto* item = materialTable->GetData(id);
  if (!item || count == 0 || std::cmp_less(client.player->Leader().bag.Count(id), count))
    return world.Refuse(client, request, Refusal::NotOwned);
  ItemUse use{world, client, place, *item, static_cast<int>(count)};
  if (const auto refusal = TryUse(use)) return world.Refuse(client, request, *refusal);
  // The price uses `use.count`, which the function may have lowered. If a player asks to use 5 and
  // the function sets 1, only 1 is taken.
  const auto gains =
      Trade(world, client, request, {.price = {ItemAmount(id, use.count)}, .goods = use.goods});
  if (!gains) return;
  SendUnlisted(world, client, *gains);
  if (use.answer) return world.Send(client, *use.answer);
  world.Send(client, answer(use));
}

void UseItem(WorldService& world, WorldClient& client, Place& place, const Request_Item_Use& request) {
  Use(world, client, place, request, request.itemID, request.Count, [&](const ItemUse& use) {
    Receive_Item_Use answer(place.Either(LOBBY_SM_ITEM_USE, FIELD_SM_ITEM_USE));
    answer.itemID = request.itemID;
    // This runs after the trade, so it is the number that is left.
    answer.item_value = client.player->Leader().bag.Count(request.itemID);
    answer.lst_scrollInfo = use.scrolls;
    return answer;
  });
}

// This request always uses a single item, and shares all checks with `UseItem`.
void UseOne(WorldService& world, WorldClient& client, Place& place, const Request_Inven_Count_Use& request) {
  const std::uint32_t id = request.info.item_id;
  Use(world, client, place, request, id, 1, [&](const ItemUse&) {
    Receive_Inven_Count_Use answer(SM_INVEN_COUNT_USE);
    answer.info = {id, 1, static_cast<std::uint16_t>(client.player->Leader().bag.Count(id))};
    return answer;
  });
}

const WorldFeature itemUse([](WorldService& world) {
  world.On(LOBBY_CM_ITEM_USE, UseItem);
  world.On(FIELD_CM_ITEM_USE, UseItem);
  world.On(CM_INVEN_COUNT_USE, UseOne);
});

} // namespace

// The first function for a kind stays in force. A second one is logged and ignored.
UsableItem::UsableItem(std::initializer_list<ItemKind> kinds, Use use) {
  for (const ItemKind kind : kinds) {
    if (!Uses().try_emplace(kind, use).second) LogError("Two features handle the use of a {}", NameOf(kind));
  }
}

} // namespace practice
