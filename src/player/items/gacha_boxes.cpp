#include "features/gacha/ui_world_map_inventory.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "player/items/game_item.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"

void GameItem::SetGachaInventoryInfo(std::int32_t size, std::int64_t time, std::vector<std::uint32_t> boxes,
                                     std::span<const std::uint8_t> beads) {
  userGachaInventoryInfo = {size, time, std::move(boxes), {beads.begin(), beads.end()}};
}

void GameItem::AddBead(std::span<const std::uint8_t> beads) {
  userGachaInventoryInfo.lstBead.assign(beads.begin(), beads.end());
  if (const auto window = UI_WorldMap_Inventory::instance) window->AddBead(beads);
}

void GameItem::AddItemBox(const Receive_ItemGet& box) {
  if (box.itemID != 0) userGachaInventoryInfo.lstItem.push_back(box.itemID);
  if (const auto window = UI_WorldMap_Inventory::instance) window->AddItemBox(box);
  GachaBoxCheck();
}

void GameItem::OpenGacha(const Receive_OpenGacha& opened) {
  // The window still wants to see which boxes they were.
  if (const auto window = UI_WorldMap_Inventory::instance) window->OpenGacha(opened);
  userGachaInventoryInfo.lstItem.clear();
  userGachaInventoryInfo.preOpenTime = static_cast<std::int64_t>(opened.nextOpenTime);
  GachaBoxCheck();
}

void GameItem::OpenSlot(const Receive_GachaInventorySlot_Open& slot) {
  userGachaInventoryInfo.inventorySize = slot.gachaInventorySize;
  if (const auto window = UI_WorldMap_Inventory::instance) window->InventorySlotOpen(slot);
  GachaBoxCheck();
}

void GameItem::GachaBoxCheck() const {
  if (const auto bar = UI_Shortcut_MMO::instance)
    bar->SetDirty_Gagha(!userGachaInventoryInfo.lstItem.empty());
}
