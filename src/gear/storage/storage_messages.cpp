// Server answers about the storage. They change the bag and the storage even if the window has been closed.
// An event informs the window of each change.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "gear/storage/ui_storage.h"
#include "net/packet_handlers.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "protocol/items/account_storage.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

namespace {

using enum WorldMap_SM_Protocol;
using enum CommonEvent;

StoredItems& Storage() {
  return *StoredItems::instance;
}

// Moves an item of equipment or a book from the bag to the storage.
void Keep(std::uint64_t id) {
  const SharedItem item = GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(id));
  if (!item) return;
  GameItem::instance->RemoveInventoryItemData(item);
  Storage().AddStorageItemData(item);
}

void Take(std::uint64_t id) {
  const SharedItem item = Storage().GetStorageItem(static_cast<std::int64_t>(id));
  if (!item) return;
  Storage().RemoveStorageItemData(*item);
  GameItem::instance->AddInventoryItemData(item, true);
}

// Sets the amount of a stack in the storage. The bag's amount comes in another message, as for all stacks.
void SetAmount(const Receive_Awarehouse_CountItem_Qty_Changed& change) {
  const auto id = static_cast<std::int32_t>(change.nItemId);
  Storage().AddStorageItemData(
      MakeItem(GameItem::GetItemType_ProductType(id), id, id, std::int32_t{change.nItemQty}));
}

void SetGold(std::uint64_t gold) {
  Storage().StorageGold = static_cast<std::int64_t>(gold);
}

void Widen(const Receive_Awarehouse_Slot_Buy& answer) {
  Storage().MaxStorageSize = answer.nFinalBuySlotQty;
  CommonMethod::CreateEventOpenTooltip(
      Text("IDS_storagebox_AddMsg", answer.nSlotQty, answer.nFinalBuySlotQty));
}

template <class Message>
void On(PacketHandlers& handlers, WorldMap_SM_Protocol id, CommonEvent event, auto apply) {
  handlers.On<Message>({id}, [event, apply](const Message& answer) {
    apply(answer);
    EventManager::instance().CreateEventRegister(eEventMainKey::EMK_STORAGE, event);
  });
}

// The server can open the window only in towns and fields.
const PacketFamily opening(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Awarehouse_Item_Info>({SM_AWAREHOUSE_ITEM_INFO}, UI_Storage::Open);
});

const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  const auto keep = [](const auto& answer) { Keep(answer.nItemDBIdx); };
  const auto take = [](const auto& answer) { Take(answer.nItemDBIdx); };
  const auto setGold = [](const auto& answer) { SetGold(answer.nAwarehouseFinalGold); };
  On<Receive_Awarehouse_Equip_Keep>(handlers, SM_AWAREHOUSE_EQUIP_KEEP, StorageEquipKeep, keep);
  On<Receive_Awarehouse_Equip_Take>(handlers, SM_AWAREHOUSE_EQUIP_TAKE, StorageEquipTake, take);
  On<Receive_Awarehouse_SkillBook_Keep>(handlers, SM_AWAREHOUSE_SKILLBOOK_KEEP, StorageSkillKeep, keep);
  On<Receive_Awarehouse_SkillBook_Take>(handlers, SM_AWAREHOUSE_SKILLBOOK_TAKE, StorageSkillTake, take);
  On<Receive_Awarehouse_CountItem_Qty_Changed>(handlers, SM_AWAREHOUSE_COUNTITEM_QTY_CHANGED,
                                               StorageCountItemQtyChanged, SetAmount);
  On<Receive_Awarehouse_Gold_Keep>(handlers, SM_AWAREHOUSE_GOLD_KEEP, StorageGoldKeep, setGold);
  On<Receive_Awarehouse_Gold_Take>(handlers, SM_AWAREHOUSE_GOLD_TAKE, StorageGoldTake, setGold);
  On<Receive_Awarehouse_Slot_Buy>(handlers, SM_AWAREHOUSE_SLOT_BUY, StorageSlotBuy, Widen);
  // Other messages contain the new amounts.
  handlers.Ignore({SM_AWAREHOUSE_COUNT_KEEP, SM_AWAREHOUSE_COUNT_TAKE});
});

} // namespace
