#include "world/hero/quick_slot_owner.h"

#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/host/store.h"
#include "features/bag/ui_char_management.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"

namespace {

constexpr std::int32_t autoQuickSlotCommand = 54; // lists an item for each slot

SharedItem HeldItem(std::uint32_t itemID) {
  return GameItem::instance ? GameItem::instance->GetInventoryItem(itemID, static_cast<std::int32_t>(itemID))
                            : nullptr;
}

// The character window, while it shows the inventory.
Ref<UI_CharManagement> OpenInventory() {
  const auto window = UI_CharManagement::instance;
  return window && window->IsInventory ? window : nullptr;
}

// A count of 0 or less shows an empty slot.
void ShowQuickSlot(E_BUTTONS button, std::uint32_t itemID, int count) {
  const auto pad = UI_Buttons::instance;
  if (!pad) return;
  count > 0 ? pad->SetQuickSlotItem(button, static_cast<std::int32_t>(itemID), count)
            : pad->ClearQuickSlot(button);
}

void KeepCount(std::int32_t itemID, std::int32_t count) {
  const auto inventory = GameItem::instance;
  if (!inventory) return;
  const SharedItem item = inventory->GetInventoryItem(itemID, itemID);
  if (count == 0) {
    if (item) inventory->RemoveInventoryItemData(item);
  } else if (item) {
    const bool grew = item->GetAmount() < count;
    item->SetAmount(count);
    inventory->AddInventoryItemData(item, grew);
  } else if (const ProductType type = GameItem::GetItemType_ProductType(itemID); type != ProductType::MAX) {
    inventory->AddInventoryItemData(MakeItem(type, itemID, itemID, count), true);
  }
}

} // namespace

void QuickSlotOwner::TellInventory(std::uint32_t slotItem) {
  const auto window = OpenInventory();
  if (!window) return;
  slotItem == 0 ? window->Complete_UnEquipPotion()
                : window->Complete_EquipPotion(static_cast<std::int32_t>(slotItem));
}

void QuickSlotOwner::RefreshInventory() {
  if (UI_CharManagement::instance) UI_CharManagement::instance->RefreshInventory();
}

E_BUTTONS QuickSlotOwner::ButtonOfQuickSlot(std::uint32_t slot) {
  return static_cast<E_BUTTONS>(static_cast<std::uint32_t>(E_BUTTONS::ITEM_QUICK_SLOT1) + slot);
}

int QuickSlotOwner::GetItemCount(std::uint32_t itemID) {
  const SharedItem item = HeldItem(itemID);
  return item ? item->GetAmount() : -1;
}

std::uint32_t QuickSlotOwner::ItemInSlot(std::uint32_t slot) const {
  const auto held = dic_quickSlotItem.find(slot);
  return held == dic_quickSlotItem.end() ? 0 : held->second;
}

// False for a slot that there isn't.
bool QuickSlotOwner::PutIntoQuickSlot(std::uint32_t slot, std::uint32_t itemID) {
  if (slot >= quickSlots) return false;
  dic_quickSlotItem[slot] = itemID;
  ShowQuickSlot(ButtonOfQuickSlot(slot), itemID, GetItemCount(itemID));
  const auto use = static_cast<std::int16_t>(slot);
  UserInfo& player = UserInfo::instance();
  itemID == 0 ? player.UnEquipPotion(use) : player.EquipPotion(use, static_cast<std::int32_t>(itemID));
  return true;
}

void QuickSlotOwner::SetQuickSlot(const CSPACKET_QUICKSLOT_INFO& slot) {
  if (!PutIntoQuickSlot(slot.slotIndex, slot.itemID)) return;
  TellInventory(slot.itemID);
  const auto coolTime = static_cast<float>(slot.coolTime);
  UserInfo::instance().SaveButtonCoolTimeInfo(ButtonOfQuickSlot(slot.slotIndex), coolTime,
                                              static_cast<float>(Time().time));
}

void QuickSlotOwner::SetQuickSlot(const std::vector<CSPACKET_QUICKSLOT_INFO>& slots) {
  for (const CSPACKET_QUICKSLOT_INFO& slot : slots) SetQuickSlot(slot);
  if (!slots.empty()) return;
  for (std::uint16_t slot = 0; slot < quickSlots; ++slot)
    SetQuickSlot(CSPACKET_QUICKSLOT_INFO{.slotIndex = slot});
}

void QuickSlotOwner::SetQuickSlot(const Receive_QuickSlotInfo& slots) {
  UserInfo::instance().ClearEquipPotion();
  const std::size_t pairs = std::min(slots.slotID.size(), slots.itemID.size());
  for (std::size_t pair = 0; pair < pairs; ++pair) PutIntoQuickSlot(slots.slotID[pair], slots.itemID[pair]);
  if (pairs > 0) TellInventory(slots.itemID[pairs - 1]);
}

void QuickSlotOwner::ChangeConsumItemSlot(const Receive_QuickSlot_Change& change) {
  if (!PutIntoQuickSlot(change.slotID, change.itemID)) return;
  TellInventory(change.itemID);
  if (const auto window = OpenInventory()) window->CloseEtcItemPopup();
}

void QuickSlotOwner::SetConsumItemInfo(const Receive_ItemCountChanged& change) {
  const auto itemID = static_cast<std::int32_t>(change.itemID),
             count = static_cast<std::int32_t>(change.itemCount);
  KeepCount(itemID, count);

  if (count != 0) {
    SetAutoEquipQuickSlot(change.itemID);
    RefreshInventory();
  } else if (const int use = UserInfo::instance().GetEquipPotion_UseType(itemID); use != -1) {
    UserInfo::instance().UnEquipPotion(static_cast<std::int16_t>(use));
    TellInventory(0);
  }
  if (IsOpen(Page::Storage))
    EventManager::instance().CreateEventRegister(eEventMainKey::EMK_STORAGE,
                                                 CommonEvent::StorageInventoryUpdate);
  for (const auto& [slot, held] : dic_quickSlotItem) {
    if (held == change.itemID) ShowQuickSlot(ButtonOfQuickSlot(slot), held, count);
  }
}

void QuickSlotOwner::SetAutoEquipQuickSlot(std::uint32_t itemID) const {
  const auto* command = ClientCommand(autoQuickSlotCommand);
  if (!command || !IsForQuickSlots(static_cast<std::int32_t>(itemID))) return;
  const auto& items = command->listParams;
  const auto slot =
      static_cast<std::uint16_t>(std::ranges::find(items, static_cast<std::int32_t>(itemID)) - items.begin());
  if (slot < quickSlots && !GetQuickSlotCheck(slot)) UI_CharManagement::SendQuckSlotChange(slot, itemID);
}
