// Stacks and quick slots. They change in every scene, even if the hero isn't in it.
#include "gear/bag/ui_char_management.h"
#include "player/account/cool_times.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_SM_Protocol;

constexpr std::int32_t autoQuickSlotCommand = 54; // its row lists an item for each slot

QuickSlots& Slots() {
  return ThisHero().Of<QuickSlots>();
}

// Sets a stack to the server's count, which is a total and not a difference. With 5 in the bag, 8
// updates the stack as grown, 3 updates it as not grown, and 0 removes it. A stack has its table
// ID as its unique ID too, hence the doubled argument.
void KeepCount(std::int32_t itemID, std::int32_t count) {
  GameItem& bag = *UserInfo::instance().gameItem;
  const SharedItem item = bag.GetInventoryItem(itemID, itemID);
  if (count == 0) {
    if (item) bag.RemoveInventoryItemData(item);
  } else if (item) {
    // Must be compared before SetAmount, after which the two numbers are equal.
    const bool grew = item->GetAmount() < count;
    item->SetAmount(count);
    bag.AddInventoryItemData(item, grew);
  } else if (const ProductType type = GameItem::GetItemType_ProductType(itemID); type != ProductType::MAX) {
    bag.AddInventoryItemData(MakeItem(type, itemID, itemID, count), true);
  }
}

// Puts certain items into their quick slot automatically, if the slot is empty.
void SetAutoEquipQuickSlot(std::uint32_t itemID) {
  const auto* command = ClientCommand(autoQuickSlotCommand);
  const auto id = static_cast<std::int32_t>(itemID);
  if (!command || !IsForQuickSlots(id)) return;
  // The position in the row is the slot: the third item listed belongs in slot 2.
  const auto slot =
      static_cast<std::uint16_t>(std::ranges::find(command->listParams, id) - command->listParams.begin());
  // Never overwrites an occupied slot. It only sends the change; the local slot is filled when a
  // message about it arrives.
  if (slot < QuickSlots::count && Slots().ItemIn(slot) == 0)
    UI_CharManagement::SendQuckSlotChange(slot, itemID);
}

void SetConsumItemInfo(const Receive_ItemCountChanged& change) {
  KeepCount(static_cast<std::int32_t>(change.itemID), static_cast<std::int32_t>(change.itemCount));
  // The bag is already up to date here. A used-up item leaves its quick slot, while any other
  // count may put it into one.
  change.itemCount == 0 ? Slots().TakeOut(change.itemID) : SetAutoEquipQuickSlot(change.itemID);
}

void SetQuickSlot(const CSPACKET_QUICKSLOT_INFO& slot) {
  Slots().Put(slot.slotIndex, slot.itemID);
  // The buttons and request flags below are indexed by slot, so an index beyond the last slot must
  // not get there.
  if (slot.slotIndex >= QuickSlots::count) return;
  const auto hero = FieldHero();
  // In a field, wait a second longer, so that the server is ready when the button is.
  const auto seconds = static_cast<float>(slot.coolTime) + (hero ? 1.0f : 0.0f);
  // A cool time of 5 thus runs for 6 seconds in a field and for 5 elsewhere.
  ThisHero().Of<CoolTimes>().Start(ButtonOfQuickSlot(slot.slotIndex), seconds);
  // The server has answered for this slot, so its request no longer counts as pending.
  if (hero) hero->quickSlotUse->isRequested[slot.slotIndex] = false;
}

// An empty list clears all slots.
void SetQuickSlot(const Receive_Hero_Quickslot_Infos& slots) {
  // A list with entries changes only the slots it names; the others keep their items.
  for (const auto& slot : slots.lst_quickInfo) SetQuickSlot(slot);
  for (std::uint16_t slot = 0; slots.lst_quickInfo.empty() && slot < QuickSlots::count; ++slot)
    SetQuickSlot(CSPACKET_QUICKSLOT_INFO{.slotIndex = slot});
}

// Replaces all slots, unlike the list above: a slot that isn't named ends up empty. No cool times
// are started.
void SetQuickSlot(const Receive_QuickSlotInfo& slots) {
  Slots().Clear();
  // The two lists belong together by position. If one is longer, its surplus is ignored: 4 slots
  // and 3 items make 3 pairs.
  const std::size_t pairs = std::min(slots.slotID.size(), slots.itemID.size());
  for (std::size_t pair = 0; pair < pairs; ++pair) Slots().Put(slots.slotID[pair], slots.itemID[pair]);
}

// Stores the potion slot that the player has changed, and closes the popup in which he has done so.
void ChangeConsumItemSlot(const Receive_QuickSlot_Change& change) {
  Slots().Put(change.slotID, change.itemID);
  const auto window = UI_CharManagement::instance;
  // The same window can be open for something other than the inventory, and then it is left alone.
  if (window && window->IsInventory) window->CloseEtcItemPopup();
}

const PacketFamily stacks(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  // SetQuickSlot is overloaded, so its bare name can't serve as a handler. The lambda picks the
  // overload by the type of the message.
  const auto setQuickSlot = [](const auto& slots) { SetQuickSlot(slots); };
  handlers.On<Receive_ItemCountChanged>({LOBBY_SM_ITEM_COUNTCHANGED, FIELD_SM_ITEM_COUNTCHANGED},
                                        SetConsumItemInfo);
  handlers.On<Receive_Hero_Quickslot_Infos>({SM_HERO_QUICKSLOT_INFOS}, setQuickSlot);
  handlers.On<Receive_Hero_Quickslot_Info>({SM_HERO_QUICKSLOT_INFO},
                                           [](const auto& slot) { SetQuickSlot(slot.quickSlotInfo); });
  handlers.On<Receive_QuickSlotInfo>({LOBBY_SM_HERO_QUICKSLOTINFO, FIELD_SM_HERO_QUICKSLOTINFO},
                                     setQuickSlot);
  handlers.On<Receive_QuickSlot_Change>({LOBBY_SM_HERO_QUICKSLOTCHANGE, FIELD_SM_HERO_QUICKSLOTCHANGE},
                                        ChangeConsumItemSlot);
});

} // namespace
