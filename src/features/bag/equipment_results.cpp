// What follows in the bag, on the hero and in the character window from answers about what he wears.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/bag/ui_char_equip.h"
#include "features/bag/ui_char_management.h"
#include "features/bag/ui_inventory.h"
#include "features/items/ui_popup_item_info.h"
#include "features/upgrade/ui_panel_upgrade_cost_item.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"
#include "ui/popups/tell_player.h"

using CommonClass::ItemInfo;
using Window = UI_CharManagement;
using enum WorldMap_CM_Protocol;
using Sound = SoundDefine::FX;

namespace {

// A costume that is put on is meant to be seen.
void ShowCostume(const ItemInfo& item) {
  // Relies on the costume kinds standing in one unbroken run from COSTUME_HEAD to COSTUME_WEAPON:
  // the distance from COSTUME_HEAD is the costume slot, so the head is slot 0.
  if (item.item_kind < ItemKind::COSTUME_HEAD || item.item_kind > ItemKind::COSTUME_WEAPON) return;
  const int slot = static_cast<int>(item.item_kind) - static_cast<int>(ItemKind::COSTUME_HEAD);
  // A slot that is already seen needs no request.
  if (!UserInfo::instance().GetCurrentCharacterStatus().GetCostumeView(slot)) SendShowCostume(slot, true);
}

} // namespace

void UI_CharManagement::RefreshInventory() {
  if (!IsInventory) return;
  upgradeCostItemPanel->Refresh();
  // A hidden bag list is left alone, while the upgrade panel is refreshed either way.
  if (invenPanel->Object().Shown()) invenPanel->UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
}

void UI_CharManagement::RefreshStats() {
  if (!IsInventory) return;
  UpdateMiniStat();
  UpdateQuickEquipData();
}

// Brings the client's record of the set in line with the answer. This happens with the window
// closed too; only RefreshWorn depends on it being open.
void UI_CharManagement::Complete_Equip(const Receive_Equip_Equip& answer) {
  GameItem& bag = *GameItem::instance;
  const SharedItem item = bag.GetInventoryItem(static_cast<std::int64_t>(answer.info.item_DB_index));
  if (item) {
    bag.SetQuickEquipItemData(answer.info.equip_set, item);
    // The binding mark is taken over only when the number in bindingCommand is 1.
    // Complete_AutoEquip_MMO does without that condition.
    if (answer.info.makeBelong != 0 && CommandNumber(bindingCommand) == 1)
      item->SetBelong(answer.info.makeBelong);
    ShowCostume(*item);
  }
  // When the bag lacks the piece, the part comes from the answer, so that the window is still
  // refreshed.
  RefreshWorn(item ? item->item_kind : ItemKind{answer.info.equip_type});
}

void UI_CharManagement::Complete_UnEquip(const Receive_EquipItem_UnEquip& answer) {
  GameItem& bag = *GameItem::instance;
  const ItemKind part{answer.info.equip_type};
  // A part that is already empty in that set needs no removal, but the window is refreshed all the
  // same.
  if (const SharedItem item = bag.GetQuickEquipItemData(answer.info.equip_set, part)) {
    bag.RemoveQuickEquipItem_PartType(answer.info.equip_set, part);
  }
  RefreshWorn(part);
}

bool UI_CharManagement::ShowsItemPopup() const {
  using enum CHAR_MANAGEMENT_TAB;
  return IsInventory && (CurTap == INVEN_DETAIL_POPUP || CurTap == EQUIP_DETAIL_POPUP);
}

// The popup in which it was asked for closes, unless the player has moved on.
void UI_CharManagement::RefreshWorn(ItemKind part) {
  if (!IsInventory) return;
  SoundManager::Play(Sound::EQUIPITEM);
  // Only SELECT means the popup of the touched piece; any other state means that of the worn one.
  // Its partType has to match the answer's part, or NetworkComplete would reach a popup about
  // something else.
  const auto popup = detailPopupState == eITEM_POPUP_TYPE::SELECT ? selectPopup : equipPopup;
  if (ShowsItemPopup() && popup->partType == part) popup->NetworkComplete(sendType);
  RefreshInventory();
  RefreshStats();
}

void UI_CharManagement::Complete_AutoEquip_MMO(const Receive_Equip_AutoEquip& answer) {
  GameItem& bag = *GameItem::instance;
  for (const auto& piece : answer.info.equipItems) {
    const SharedItem item = bag.GetInventoryItem(static_cast<std::int64_t>(piece.itemDBIndex));
    // A piece that the bag lacks is skipped, and the rest of the set is still put on.
    if (!item) continue;
    if (piece.makeBelong != 0) item->SetBelong(piece.makeBelong);
    bag.SetQuickEquipItemData(answer.info.equip_set, item);
    ShowCostume(*item);
  }
  const bool isShop = IsOpen(Page::Shop);
  // This answer can also arrive over the shop, where the window's own refreshes do nothing. The
  // sound and the message are then all that the player notices.
  if (IsInventory || isShop) SoundManager::Play(Sound::IMPACT_EQUIP_AUTO);
  if (isShop) TellPlayer("IDS_System_Msg_EquipItem");
  if (ShowsItemPopup()) CloseSelectPopup(); // or it would take off what is worn now
  RefreshInventory();
  RefreshStats();
}

void UI_CharManagement::Complete_EquipSet_Change_MMO(const Receive_EquipItem_Set_Change& answer) {
  // The set is switched before the refresh below, and even while the window is closed.
  select_quick_equip = answer.equip_set;
  UserInfo::instance().InitCharacter_EquipItem(answer.equip_set,
                                               GameItem::instance->GetQuickEquipList(answer.equip_set));
  if (ShowsItemPopup()) CloseSelectPopup();
  // RefreshStats already asks for the stats through UpdateQuickEquipData, so the request below is
  // sent only while the window is closed.
  if (IsInventory) return RefreshStats();
  SendRequest(Request_Hero_StatWindow_AllInfos(CM_HERO_STATWINDOW_ALLINFOS));
}

void UI_CharManagement::Complete_ShowCostume(const Receive_Inven_Costume_Setting_Change& answer) {
  // The record comes first, because UpdateShowCostume reads from it which costumes are seen.
  UserInfo::instance().GetCurrentCharacterStatus().SetCostumeView(answer.nSlotId, answer.nShow);
  if (IsInventory) equipPanel->UpdateShowCostume();
}

void UI_CharManagement::RefreshLockState(const Receive_Inven_Equip_ItemLock& answer) {
  const auto id = static_cast<std::int64_t>(answer.itemIndex);
  const bool isLocked = answer.itemLock != 0;
  // The lock is noted before anything is redrawn, and whether or not the window is open.
  GameItem::instance->KeepLock(id, isLocked);
  for (const auto& popup : {equipPopup, selectPopup}) {
    // Either popup may be missing. Both get the id, since either could be about this piece.
    if (popup) popup->RefreshLockState(id, isLocked);
  }
  RefreshInventory();
}
