/*
 * Keeps the stored boxes and beads in step with what drops and with what the server replies, and
 * passes each change on to the window of boxes if there is one. Two packet handlers cover the
 * purchase of a slot and the opening of the boxes, while AddBead and AddItemBox take in drops.
 * Each path changes the stored data before it tells the window, because the window draws itself
 * from that same data. The mark on the button depends on the list of boxes alone, so a new bead
 * leaves it as it is.
 */
#include "features/gacha/gacha_boxes.h"

#include "features/gacha/ui_world_map_inventory.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_inven_mmo.h"

namespace {

using enum WorldMap_SM_Protocol;

GachaInventoryInfo& Boxes() {
  return UserInfo::instance().gameItem->userGachaInventoryInfo;
}

// Tells the player once in each scene that boxes are left behind. On AUTO the hero finds one every few
// minutes.
void TellThatBagIsFull() {
  struct FullBag {
    Ref<WorldMap_PC_Controller> toldFor; // the hero's figure, which each scene creates again
  };
  const auto hero = FieldHero();
  // The exchange stores the present hero before the comparison, so a second call with the same
  // figure stays silent. Without a hero there is nothing to remember, and the message appears on
  // each call.
  if (std::exchange(ThisHero().Of<FullBag>().toldFor, hero) != hero || !hero)
    ShowTooltipText("IDS_BeadReward_Message_BoxFull");
}

void OpenGacha(const Receive_OpenGacha& opened) {
  Boxes().lstItem.clear();
  if (UI_Inven_mmo::instance) UI_Inven_mmo::instance->ShowBoxes({});
  Boxes().preOpenTime = static_cast<std::int64_t>(opened.nextOpenTime);
  GachaBoxCheck();
  // The contents are booked here for both branches below, so the bag doesn't depend on whether the
  // animation is ever seen.
  OpenedBoxes boxes = TakeContents(opened);
  const auto window = UI_WorldMap_Inventory::instance;
  window && window->isInventoryOpen() ? window->OpenGacha(std::move(boxes)) : ShowContents(boxes);
}

void OpenSlot(const Receive_GachaInventorySlot_Open& slot) {
  Boxes().inventorySize = slot.gachaInventorySize;
  // The row of the slot just bought tells which currency the new balance belongs to. Without a row
  // the balance stays as it was.
  if (const auto* prices = TableManager::instance->tableDataBoxSlotInfo.GetData(slot.gachaInventorySize))
    UserInfo::instance().SetGoods(static_cast<WealthType>(prices->buy_wealth),
                                  static_cast<std::int64_t>(slot.crystalGreen));
  if (const auto window = UI_WorldMap_Inventory::instance) window->InventorySlotOpen();
  GachaBoxCheck();
}

const PacketFamily boxes(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_GachaInventorySlot_Open>({SM_INVEN_MMO_BUYSLOT}, OpenSlot);
  handlers.On<Receive_OpenGacha>({SM_INVEN_GACHA_BOX_OPEN}, OpenGacha);
});

} // namespace

void AddBead(std::span<const std::uint8_t> beads) {
  Boxes().lstBead.assign(beads.begin(), beads.end());
  if (const auto window = UI_WorldMap_Inventory::instance) window->AddBead(beads);
}

void AddItemBox(const Receive_ItemGet& box) {
  GachaInventoryInfo& bag = Boxes();
  std::ranges::fill(bag.lstBead, std::uint8_t{0}); // the new box has used up the row of beads
  // Judged before the box is added: with a size of 3, two stored boxes leave room and three don't.
  const bool hasRoom = std::cmp_less(bag.lstItem.size(), bag.inventorySize);
  if (box.itemID != 0) hasRoom ? bag.lstItem.push_back(box.itemID) : TellThatBagIsFull();
  // The window hears of a box that was not stored too, since its row of beads has to be cleared in
  // that case as well.
  if (const auto window = UI_WorldMap_Inventory::instance)
    window->AddItemBox(box, hasRoom && box.itemID != 0);
  GachaBoxCheck();
}

void GachaBoxCheck() {
  MarkBoxesButton(!Boxes().lstItem.empty());
}
