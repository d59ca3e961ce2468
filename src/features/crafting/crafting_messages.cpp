// Server answers about crafting. They update materials and products even if the window has been closed. An
// event informs the window of each answer.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "features/crafting/make_item_results.h"
#include "gear/hero/lost_items.h"
#include "net/packet_handlers.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "protocol/items/item_making.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"

namespace {

using enum WorldMap_SM_Protocol;

void PostEventWith(CommonEvent event, const auto& message) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_NORMAL_MAKE_ITEM, event, message);
}

// Shows the results in a tooltip, for a player who has left the crafting window.
void ShowOutcome(const Receive_MakeItem& made) {
  const auto* recipe =
      TableManager::instance->tableDataNormalMakeItem.GetData(static_cast<std::int32_t>(made.nID));
  if (recipe)
    CommonMethod::CreateEventOpenTooltip(
        fmt::format("{}: {}", Text(recipe->Category_group_desc), DescribeResults(made.listResult)));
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
  if (!IsOpen(Page::Smithy)) ShowOutcome(made);
}

const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_MakeItem>({SM_MAKE_ITEM}, TakeResult);
  handlers.On<Receive_MakeItemLimitInfo>({SM_MAKE_ITEM_LIMIT_INFO}, [](const auto& limits) {
    StoreUsedUpRecipes(limits.listInfo);
    PostEventWith(CommonEvent::NormalMakeItemMakeQuantity, limits);
  });
});

} // namespace
