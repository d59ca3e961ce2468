// How many of an item the hero carries, and the windows for what he has lost, taken apart or unpacked.
#include "core/common_method.h"
#include "core/global_util.h"
#include "core/helpers/scene_kinds.h"
#include "features/bag/ui_char_management.h"
#include "features/hero/ui_popup_restore.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/lost_items.h"
#include "ui/hub/support_manager.h"

namespace {

// Copies the records of all lists, in the order of the arguments, into items of their own, so the
// result doesn't depend on the reply.
SharedItems ItemsOf(const auto&... lists) {
  SharedItems items;
  const auto add = [&items](const auto& records) {
    for (const auto& record : records) items.push_back(std::make_shared<CommonClass::ItemInfo>(record));
  };
  (add(lists), ...);
  return items;
}

} // namespace

// Returns 0 in scenes that AllowsWarps rejects and while there is no bag. A negative amount is
// also reported as 0.
int SupportManager::GetItemCount(std::int32_t itemid) const {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!AllowsWarps(scene) || !GameItem::instance) return 0;
  return std::max<int>(GameItem::instance->GetItemAmount_UniqueID(itemid), 0);
}

// Sends the same request as AskForLostItems, but doesn't register it as asked. The reply therefore
// updates the button and opens no window.
void CheckLostItems() {
  SendRequest(Request_Inven_Equip_RestoreBox_List(WorldMap_CM_Protocol::CM_INVEN_EQUIP_RESTOREBOX_LIST));
}

void AskForLostItems() {
  // Registers the request as asked, which is what lets the reply open the window.
  AskOnce(Request_Inven_Equip_RestoreBox_List(WorldMap_CM_Protocol::CM_INVEN_EQUIP_RESTOREBOX_LIST));
}

void SupportManager::OnRestoreItemListPacketReceived(const Receive_Inven_Equip_RestoreBox_List& reply) {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->RestoreItemActiveButton(!reply.list.empty());
  // Whoever only looks sends the request without waiting for its answer.
  if (Asked<Request_Inven_Equip_RestoreBox_List>()) OnRestoreItemListPacketReceived(reply.list);
}

void SupportManager::OnRestoreItemListPacketReceived(
    const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& testList) {
  // An empty list opens the window too; only the button depends on whether there are items.
  if (const auto popup = CreateWindow("Prefabs/OutGame/OutGame_Common/UI_PopupRestore"))
    popup->Get<UI_PopupRestore>()->Open(testList);
}

void SupportManager::OnDisassembleItemListPacketReceived(const Receive_Inven_Equip_Disassemble& reply) {
  if (const auto bag = GameItem::instance) {
    // The pieces leave the bag before the window hears of it, so that it no longer finds them
    // there. The reply has unsigned ids while the bag takes signed ones, hence the cast.
    for (const std::uint64_t piece : reply.listEquips)
      bag->RemoveInventoryItemData(static_cast<std::int64_t>(piece));
  }
  if (UI_CharManagement::instance) UI_CharManagement::instance->OnTakenApart(reply.listEquips);
  CommonMethod::CreateEventOpenDirectGetItem(ItemsOf(reply.listCost));
}

void SupportManager::OnItemBoxOpen(const Receive_ItemBox_Open& reply) {
  if (const auto bag = GameItem::instance) {
    // Only equipment and books are added to the bag here. The cost and wealth lists are merely
    // shown in the final window.
    bag->AddInventoryItemData(reply.listEquips);
    bag->AddInventoryItemData(reply.listBooks);
  }
  if (const auto window = UI_CharManagement::instance) {
    // Popups about the opened box are closed before the inventory is drawn again. The method takes
    // a list, so the single id is wrapped in an array.
    window->ClosePopupsAbout(std::array{std::uint64_t{reply.itemID}});
    window->RefreshInventory();
  }
  CommonMethod::CreateEventOpenDirectGetItem(
      ItemsOf(reply.listCost, reply.listEquips, reply.listBooks, reply.listWealth));
}
