// Server answers about crafting. They update materials and products even if the window has been closed. An
// event informs the window of each answer.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "gear/hero/lost_items.h"
#include "net/packet_handlers.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "protocol/items/item_making.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_SM_Protocol;

void PostEventWith(CommonEvent event, const auto& message) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_NORMAL_MAKE_ITEM, event, message);
}

void TakeResult(const Receive_MakeItem& made) {
  GameItem& bag = *GameItem::instance;
  for (const auto* used : {&made.usedEquipMaterialItems, &made.usedSecretBookMaterialItems}) {
    for (const std::uint64_t id : *used) bag.RemoveInventoryItemData(static_cast<std::int64_t>(id));
  }
  bag.AddInventoryItemData(made.listEquips);
  bag.AddInventoryItemData(made.listBooks);
  if (std::ranges::count(made.listResult, 0) > 0) CheckLostItems();
  PostEventWith(CommonEvent::NormalMakeItemSuccess, made);
}

const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_MakeItem>({SM_MAKE_ITEM}, TakeResult);
  handlers.On<Receive_MakeItemLimitInfo>({SM_MAKE_ITEM_LIMIT_INFO}, [](const auto& limits) {
    KeepUsedUpRecipes(limits.listInfo);
    PostEventWith(CommonEvent::NormalMakeItemMakeQuantity, limits);
  });
});

} // namespace
