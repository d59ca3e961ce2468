// Server answers about what the hero wears, and how the character window shows them.
#include "combat/heroes/online_hero.h"
#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/items_in_bag.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "hud/in_game_events.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"

using CommonClass::ItemInfo;
using CharWindow = UI_CharManagement;
using Sound = SoundDefine::FX;

// Applies the server's answers to the player's data first and then lets the character window draw
// the result. The table at the end connects each packet with its handler, which updates the bag or
// UserInfo and calls the window. RefreshWorn, ShowSet and RefreshLockState lead to
// RefreshInventory, the first two also to RefreshStats. Both of these return at once while the
// window is closed, so answers may arrive at any time.
void UI_CharManagement::RefreshInventory() {
  if (!IsInventory) return;
  upgradeCostItemPanel->Refresh();
  // The player may have bought more scrolls.
  if (CurTap == CHAR_MANAGEMENT_TAB::ENCHANT) panel_enchantItem->ShowScrolls();
  if (invenPanel->Object().Shown()) invenPanel->UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
}

// UpdateQuickEquipData also asks the server for the hero's stats, so each call on an open window
// costs a request.
void UI_CharManagement::RefreshStats() {
  if (!IsInventory) return;
  UpdateMiniStat();
  UpdateQuickEquipData();
}

bool UI_CharManagement::ShowsItemPopup() const {
  using enum CHAR_MANAGEMENT_TAB;
  return IsInventory && (CurTap == INVEN_DETAIL_POPUP || CurTap == EQUIP_DETAIL_POPUP);
}

// Closes the popup in which the player asked for the change, unless he has opened another one.
void UI_CharManagement::RefreshWorn(ItemKind part) {
  if (!IsInventory) return;
  SoundManager::Play(Sound::EQUIPITEM);
  // Only one of the two popups belongs to the current state. Its part must match the answer: if
  // the answer concerns a weapon and the popup now shows armor, the popup stays open.
  const auto popup = detailPopupState == eITEM_POPUP_TYPE::SELECT ? selectPopup : equipPopup;
  if (ShowsItemPopup() && popup->partType == part) popup->NetworkComplete(sendType);
  RefreshInventory();
  RefreshStats();
}

// Shows another set of equipment. Closes the popup of a single item, or it would take off an item of the new
// set.
void UI_CharManagement::ShowSet(std::int32_t set) {
  // The set is stored even while the window is closed; OpenInventory reads it again from UserInfo.
  select_quick_equip = set;
  if (ShowsItemPopup()) CloseSelectPopup();
  RefreshInventory();
  RefreshStats();
}

void UI_CharManagement::RefreshLockState(std::int64_t id, bool isLocked) {
  // The popups are null until the window has been built for the first time.
  for (const auto& popup : {equipPopup, selectPopup}) {
    if (popup) popup->RefreshLockState(id, isLocked);
  }
  RefreshInventory();
}

namespace {

using enum WorldMap_SM_Protocol;

// Makes a costume visible when the hero puts it on.
void ShowCostume(const ItemInfo& item) {
  // The range test and the subtraction need the costume kinds to be consecutive in the enum.
  // COSTUME_HEAD gives slot 0, the kind after it slot 1.
  if (item.item_kind < ItemKind::COSTUME_HEAD || item.item_kind > ItemKind::COSTUME_WEAPON) return;
  const int slot = static_cast<int>(item.item_kind) - static_cast<int>(ItemKind::COSTUME_HEAD);
  // Sends a request only if the costume is hidden. The local setting changes later, in
  // Complete_ShowCostume.
  if (!UserInfo::instance().GetCurrentCharacterStatus().GetCostumeView(slot)) SendShowCostume(slot, true);
}

void OfferBetterItem() {
  PostInGameEvent(InGameEvent::ChangeToHighLevelItem);
}

void ShowEquipEffect(bool on) {
  if (auto* hero = OwnOnlineHero()) hero->Display_ChangeEquipFX(on);
}

// Names the pieces that the hero has put on.
void ShowWorn(const SharedItems& pieces) {
  // Two pieces A and B become "A, B". An empty list shows no tooltip.
  std::string names;
  for (const SharedItem& piece : pieces) {
    if (!names.empty()) names += ", ";
    names += GameItem::GetItemName(piece->GetProductType(), piece->GetTableID());
  }
  if (!names.empty()) CommonMethod::CreateEventOpenTooltip(Text("IDS_System_Msg_EquipItem", names));
}

// If the bag doesn't hold the item, the data stays as it is, but the window is still refreshed,
// with the part named in the answer, so that a waiting popup can finish.
void Complete_Equip(const Receive_Equip_Equip& answer) {
  ShowEquipEffect(false);
  const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(answer.info.item_DB_index));
  if (item) {
    Bag().SetQuickEquipItemData(answer.info.equip_set, item);
    // The item is bound only if the server says so and the command's number is 1.
    if (answer.info.makeBelong != 0 && CommandNumber(bindingCommand) == 1)
      item->SetBelong(answer.info.makeBelong);
    ShowCostume(*item);
  }
  if (const auto window = CharWindow::instance)
    window->RefreshWorn(item ? item->item_kind : ItemKind{answer.info.equip_type});
  OfferBetterItem();
  ShowEquipEffect(true);
  // In the open bag, the player sees the piece on the hero, unless the window of lost items covers the bag.
  if (CharWindow::Opened() && !IsOpen(Page::LostItems)) return;
  if (item) ShowWorn({item});
  SoundManager::Play(Sound::IMPACT_EQUIP_AUTO);
}

void Complete_UnEquip(const Receive_EquipItem_UnEquip& answer) {
  const ItemKind part{answer.info.equip_type};
  // The slot may already be empty. The window is refreshed in either case.
  if (Bag().GetQuickEquipItemData(answer.info.equip_set, part))
    Bag().RemoveQuickEquipItem_PartType(answer.info.equip_set, part);
  if (const auto window = CharWindow::instance) window->RefreshWorn(part);
  OfferBetterItem();
}

void Complete_AutoEquip_MMO(const Receive_Equip_AutoEquip& answer) {
  SharedItems worn;
  // A piece that isn't in the bag is skipped, and the others are still put on. Only pieces that
  // were found are named later.
  for (const auto& piece : answer.info.equipItems) {
    const SharedItem item = Bag().GetInventoryItem(static_cast<std::int64_t>(piece.itemDBIndex));
    if (!item) continue;
    if (piece.makeBelong != 0) item->SetBelong(piece.makeBelong);
    Bag().SetQuickEquipItemData(answer.info.equip_set, item);
    ShowCostume(*item);
    worn.push_back(item);
  }
  const bool isShop = IsOpen(Page::Shop);
  const auto window = CharWindow::Opened();
  if (window || isShop) SoundManager::Play(Sound::IMPACT_EQUIP_AUTO);
  if (isShop) ShowWorn(worn);
  // Passes the set that the window already shows, so the view doesn't jump to the set in the
  // answer.
  if (window) window->ShowSet(window->select_quick_equip);
}

// UserInfo receives the pieces of the new set before the window redraws.
void Complete_EquipSet_Change_MMO(const Receive_EquipItem_Set_Change& answer) {
  UserInfo::instance().InitCharacter_EquipItem(answer.equip_set, Bag().GetQuickEquipList(answer.equip_set));
  if (const auto window = CharWindow::instance) window->ShowSet(answer.equip_set);
  // An open window has already sent this request through ShowSet and RefreshStats. Sending it only
  // for a closed one avoids asking twice.
  if (!CharWindow::Opened())
    SendRequest(Request_Hero_StatWindow_AllInfos(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS));
}

void Complete_ShowCostume(const Receive_Inven_Costume_Setting_Change& answer) {
  UserInfo::instance().GetCurrentCharacterStatus().SetCostumeView(answer.nSlotId, answer.nShow);
  if (const auto window = CharWindow::Opened()) window->equipPanel->UpdateShowCostume();
}

void KeepLock(const Receive_Inven_Equip_ItemLock& answer) {
  const auto id = static_cast<std::int64_t>(answer.itemIndex);
  const bool isLocked = answer.itemLock != 0;
  // The bag must know the lock before the window refreshes its list.
  Bag().KeepLock(id, isLocked);
  if (const auto window = CharWindow::instance) window->RefreshLockState(id, isLocked);
}

// Constructing this object registers the handlers, so nothing else refers to it. A handler for
// another answer about worn items needs its own entry here, with the packet type that matches its
// parameter.
const PacketFamily wearing(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Equip_Equip>({SM_INVEN_EQUIP_EQUIP}, Complete_Equip);
  handlers.On<Receive_EquipItem_UnEquip>({SM_EQUIPITEM_UNEQUIP}, Complete_UnEquip);
  handlers.On<Receive_Equip_AutoEquip>({SM_INVEN_EQUIP_AUTOEQUIP}, Complete_AutoEquip_MMO);
  handlers.On<Receive_EquipItem_Set_Change>({SM_EQUIPITEM_SET_CHANGE}, Complete_EquipSet_Change_MMO);
  handlers.On<Receive_Inven_Costume_Setting_Change>({SM_INVEN_COSTUME_SETTING_CHANGE}, Complete_ShowCostume);
  handlers.On<Receive_Inven_Equip_ItemLock>({SM_INVEN_EQUIP_ITEMLOCK}, KeepLock);
});

} // namespace
