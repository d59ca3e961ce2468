// Server answers about upgraded, enchanted and combined items, and how the character window shows them.
#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/items_in_bag.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/hero/lost_items.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_enchant_result.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/server_requests.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/item_popups.h"

using CommonClass::ItemInfo;
using CharWindow = UI_CharManagement;
using Sound = SoundDefine::FX;

namespace {

constexpr int success = 1;

// Returns the equipment with that unique id, or null.
SharedItem Find(std::uint64_t id) {
  const SharedItem item = id == 0 ? nullptr : Bag().GetInventoryItem(static_cast<std::int64_t>(id));
  return item && item->equip_item ? item : nullptr;
}

// Handlers often change the bag's own object, so a state that is still needed for display must be
// copied before the change. Null gives null.
SharedItem CopyOf(const SharedItem& item) {
  return item ? MakeItem(*item) : nullptr;
}

// Stores the changed item in the bag, and in the set of equipment to which it belongs.
void Keep(const SharedItem& item) {
  Bag().AddInventoryItemData(item, true);
  // -1 means that the item is in no set.
  const std::int32_t set = Bag().GetEquipItem_SlotNum(item->GetUniqueID());
  if (set != -1) Bag().SetQuickEquipItemData(set, item);
}

void RemoveItem(std::uint64_t id) {
  // Id 0 is skipped, so handlers can pass on the ids of an answer without checking them.
  if (id != 0) Bag().RemoveInventoryItemData(static_cast<std::int64_t>(id));
}

// Stores how many of a gem, stone or material the player has now.
void KeepCount(std::uint32_t id, int count) {
  if (id == 0) return;
  const auto tableId = static_cast<std::int32_t>(id);
  // `count` is the new total, not a difference. The comparison must come before the total is
  // stored: 5 in the bag and a count of 8 is growth, a count of 3 isn't.
  const bool grew = Bag().GetItemAmount_UniqueID(tableId) < count;
  // A stack has no unique id of its own; its table id is used for both.
  Bag().AddInventoryItemData(MakeItem(GameItem::GetItemType_ProductType(tableId), tableId, tableId, count),
                             grew);
}

// Shows the result in a tooltip, for a player who has left the page that would have shown it.
void ShowOutcome(const SharedItem& piece, std::string_view outcome) {
  CommonMethod::CreateEventOpenTooltip(
      fmt::format("{}: {}", GameItem::GetItemName(ProductType::Equip, piece->GetTableID()), Text(outcome)));
}

// Replaces the option in the same slot. Does nothing if the option's id is 0.
void PutOption(const SharedItem& item, const CSPACKET_INVEN_EQUIP_OPTION& option) {
  if (option.option_id == 0) return;
  auto& options = item->equip_item->RandomAbility;
  // The slot is stored in Extra. With options in slots 1 and 2, a new one for slot 2 overwrites
  // the second entry, and one for slot 3 is appended. The caller must store the item with Keep
  // afterwards.
  const auto old = std::ranges::find(options, std::int32_t{option.option_slot}, &RStatV::Extra);
  (old == options.end() ? options.emplace_back() : *old) = {
      option.option_id, static_cast<float>(option.option_value), option.option_slot};
}

} // namespace

// Copies the selected item from the bag again, since the window works on a copy. Returns false if the item is
// gone.
bool UI_CharManagement::ReloadSelectedItem() {
  // If the item is gone, SelectedItem keeps its old copy, so callers must look at the result
  // before they use it.
  const SharedItem item = SelectedItem ? Bag().GetInventoryItem(SelectedItem->GetUniqueID()) : nullptr;
  if (item) SelectedItem = CopyOf(item);
  return item != nullptr;
}

// Returns false if the player has chosen another item since he sent the request.
bool UI_CharManagement::IsStillChosen(const SharedItem& item) const {
  // SelectedItem is a copy, so the unique ids are compared and not the objects.
  return IsInventory && item && SelectedItem && SelectedItem->GetUniqueID() == item->GetUniqueID();
}

// Redraws the current tab, because it may list an item that has been used up.
void UI_CharManagement::ShowAnew() {
  using enum CHAR_MANAGEMENT_TAB;
  const bool listsOthers = CurTap == REINFORCE || CurTap == COMBINE || CurTap == TRANSCENDENCE;
  if (!IsInventory) return;
  listsOthers ? ShowTap(CurTap, true) : RefreshInventory();
}

// Also serves a socket that was opened, with wasTakenOut false.
void UI_CharManagement::ShowGems(bool wasTakenOut) {
  SoundManager::Play(wasTakenOut ? Sound::UNEQUIPGEM : Sound::EQUIPGEM);
  // The copy in SelectedItem is renewed on every tab, since the call stands first in the
  // condition; only the panel's update depends on the tab.
  if (ReloadSelectedItem() && CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM) {
    if (wasTakenOut) ClearMultiSelectItem();
    wasTakenOut ? equipGemPanel->InitEquipGem(SelectedItem) : equipGemPanel->UpdateEquipGem(SelectedItem);
  }
  RefreshStats();
}

void UI_CharManagement::ShowFed(const SharedItem& item) {
  // False if the selected item itself is gone, if another one is selected now, or if the answer's
  // equipment wasn't found and `item` is null. Then the tab is drawn again instead.
  const bool isShown = ReloadSelectedItem() && IsStillChosen(item);
  if (isShown && CurTap == CHAR_MANAGEMENT_TAB::REINFORCE) {
    ClearMultiSelectItem();
    reinforcePanel->UpdateReinforceInven(SelectedItem);
  } else {
    ShowAnew();
  }
  equipPanel->UpdateCharEquipData(UserInfo::instance().GetQuickEquipSlotIndex());
  RefreshStats();
}

void UI_CharManagement::ShowOptions() {
  SoundManager::Play(Sound::GATHER_SUCCESS);
  const auto popup = detailPopupState == eITEM_POPUP_TYPE::SELECT ? selectPopup : equipPopup;
  popup->NetworkComplete(eINVEN_PACKET_SEND_TYPE::CHANGE_RANDOMOPTION);
  RefreshStats();
  // Comes last, so that an automatic series goes on only after this answer has been shown.
  if (panel_itemChangeOption->isAuto) panel_itemChangeOption->Excute_AutoChange();
}

void UI_CharManagement::ShowEnchanted(ITEM_ENCHANT_RESULT result, bool isGuarded, const SharedItem& before,
                                      const SharedItem& after) {
  // Must be found out before SelectedItem is replaced: `after` is null if the piece was destroyed,
  // and then the comparison would fail.
  const bool isChosen = IsStillChosen(before);
  if (isChosen) SelectedItem = after;
  if (isChosen && CurTap == CHAR_MANAGEMENT_TAB::ENCHANT) {
    ShowEnchantResult(result, isGuarded, before, after);
  } else {
    // A chosen piece that no longer exists leaves its page nothing to show, so the window goes
    // back to the bag. Other cases redraw the tab. The player then reads the outcome in a tooltip
    // or, if the piece is lost, gets an offer to restore it.
    isChosen && !after ? GotoInven() : ShowAnew();
    after ? ShowOutcome(before, UI_PanelEnchantResult::TitleOf(result, isGuarded))
          : OfferToRestore(GameItem::GetItemName(ProductType::Equip, before->GetTableID()));
  }
  RefreshStats();
}

void UI_CharManagement::ShowCombined(const SharedItem& before, const SharedItem& item) {
  RefreshStats();
  if (!item) return;
  // Asked before GotoInven, while the copy is stored after it. So the new grade is in place when
  // ShowAnew draws, whatever the change of page does to the selection.
  const bool isChosen = IsStillChosen(item);
  if (CurTap == CHAR_MANAGEMENT_TAB::COMBINE) GotoInven();
  if (isChosen) SelectedItem = CopyOf(item);
  ShowAnew();
  CommonMethod::CreateEventOpenPopupCombineResult(before->equip_item, item->equip_item);
}

void UI_CharManagement::ShowTranscended(int result, const SharedItem& before, const SharedItem& after,
                                        const SharedItem& used) {
  if (!before) return;
  const bool isChosen = IsStillChosen(before);
  if (isChosen && after) SelectedItem = after;
  RefreshStats();
  if (isChosen && CurTap == CHAR_MANAGEMENT_TAB::TRANSCENDENCE)
    return ShowTranscendenceResult(result, before, after, used);
  ShowAnew();
  ShowOutcome(before, after ? "IDS_Transcendence_Product_Title1" : "IDS_Transcendence_Product_Title2");
}

void UI_CharManagement::ShowMadeItem(std::int32_t id, int amount) {
  ShowMadeStones();
  UI_PopupUpgradeCostItem::ShowMade(id, amount);
  if (CurTap == CHAR_MANAGEMENT_TAB::COMBINE)
    combinePanel->ChangeCombineMaterialSoulStone(Bag().GetInventoryItem(id, id));
}

void UI_CharManagement::ShowMadeStones() {
  SoundManager::Play(Sound::GEM_MIX);
  const bool isShown = upgradeCostItemPopup->isActivePanel;
  // Update the tab, because it lists the stones that were made.
  if (!isShown && CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM) return ShowTap(CurTap, true);
  if (!isShown || upgradeCostItemPanel->isActivePanel) return;
  // This edition keeps the item selected and marks it again in the list; otherwise the popup is
  // emptied together with the selection.
  if (IsKwEdition() && SelectedItem) {
    upgradeCostItemPopup->UpdateUpgradeCostItem(SelectedItem);
    return invenPanel->scroll_item->SetSelectMark({SelectedItem});
  }
  upgradeCostItemPopup->UpdateUpgradeCostItem(nullptr);
  SelectedItem = nullptr;
  ClearMultiSelectItem();
}

const TableDataOptionSlot* UI_CharManagement::GetOptionSlotData(ItemCategory category, bool isAddOption) {
  // itemSlot_Type is 1 for rows about options and 2 for rows about sockets. The first row that
  // fits is returned, and null if the category has none, which the caller must expect.
  constexpr int options = 1, sockets = 2;
  for (const auto* row : TableManager::instance->tableDataOptionSlot.GetDatas()) {
    if (row->itemSlot_Num == static_cast<std::int32_t>(category) &&
        row->itemSlot_Type == (isAddOption ? options : sockets))
      return row;
  }
  return nullptr;
}

namespace {

using enum WorldMap_SM_Protocol;

// First the bag takes the server's values, then the window is told. The order matters, because
// ShowGems copies the selected item from the bag. If the equipment isn't found, only its own part
// is skipped, so the gem's count is still stored.
void Complete_EquipGem_MMO(const Receive_Inven_Equip_Jewel_Mount& answer) {
  KeepCount(answer.info.jewel_item_id, answer.info.jewel_item_qty);
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    item->EquipItem_SetGem(static_cast<std::int32_t>(answer.info.jewel_item_id), answer.info.jewel_slot);
    Keep(item);
  }
  if (const auto window = CharWindow::Opened()) window->ShowGems(false);
}

// Handles a gem that was put back into the bag or destroyed.
void Complete_RemoveGem_MMO(const CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_RLT& gem) {
  if (const SharedItem item = Find(gem.item_DB_index)) {
    item->EquipItem_RemoveGem(gem.jewel_slot);
    Keep(item);
  }
  if (const auto window = CharWindow::Opened()) window->ShowGems(true);
}

void Complete_AddGemSocket(const Receive_Inven_Equip_Jewel_Unlock& answer) {
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    // Keeps the higher of both grades: 3 in the bag and 2 in the answer leaves 3, so an answer
    // can't lower it.
    item->SetQualityGrade(std::max<std::int32_t>(item->GetQualityGrade(), answer.info.qualityGrade));
    Keep(item);
  }
  // The answer has the final balance, not the price, so it replaces the old amount.
  UserInfo::instance().SetGoods(WealthType::Cash, static_cast<std::int64_t>(answer.info.finalCashB));
  if (const auto window = CharWindow::Opened()) window->ShowGems(false);
}

void Complete_ReinforceItem_MMO(const Receive_Inven_Equip_LevelUp& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.finalGold);
  for (const std::uint64_t fed : answer.items) RemoveItem(fed);
  // May be null; ShowFed accepts that and draws the tab again.
  const SharedItem item = Find(answer.itemDBIndex);
  if (item) {
    item->SetLevel(answer.itemLevel);
    item->SetExp(static_cast<std::int32_t>(answer.itemExp));
    Keep(item);
  }
  if (const auto window = CharWindow::Opened()) window->ShowFed(item);
}

void Complete_ChangeRandomOption_MMO(const Receive_Inven_Equip_Option_Change& answer) {
  UserInfo::instance().SetGoods(WealthType::Crystal, answer.info.final_cash_green);
  UserInfo::instance().SetGoods(WealthType::Cash, answer.info.final_cash_red);
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    // PutOption skips entries with id 0, so slots that the answer leaves out keep their option.
    for (const auto& option : answer.info.option) PutOption(item, option);
    Keep(item);
  }
  if (const auto window = CharWindow::Opened()) window->ShowOptions();
}

void Complete_AddOption(const Receive_Inven_Equip_Option_Unlock& answer) {
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    PutOption(item, answer.info.option);
    Keep(item);
  }
  UserInfo::instance().SetGoods(WealthType::Cash, static_cast<std::int64_t>(answer.info.finalCashB));
  if (const auto window = CharWindow::Opened()) window->ShowOptions();
}

void Complete_EnchantItem_MMO(const Receive_Inven_Equip_Enchant& answer) {
  const SharedItem item = Find(answer.info.item_DB_index);
  if (!item) return;
  const auto result = ITEM_ENCHANT_RESULT{answer.info.result_type};
  const bool isGuarded = answer.info.guard != 0;
  const SharedItem before = CopyOf(item);
  SharedItem after = CopyOf(item);
  // Any result but PERFECT_FAIL sets the level that the answer names. After PERFECT_FAIL a guarded
  // piece stays as it is, with `after` an unchanged copy; an unguarded one is removed and `after`
  // becomes null, which tells ShowEnchanted that the piece is lost.
  if (result != ITEM_ENCHANT_RESULT::PERFECT_FAIL) {
    after->UpdateEnchantEquipItemAbillity(answer.info.new_enchant_level);
    Keep(after);
  } else if (!isGuarded) {
    after = nullptr;
    RemoveItem(answer.info.item_DB_index);
    Bag().RemoveNftLockedItem(answer.info.item_DB_index);
  }
  // Uses instance and not Opened, because ShowEnchanted also has an outcome for a player who is no
  // longer on the page.
  if (const auto window = CharWindow::instance) window->ShowEnchanted(result, isGuarded, before, after);
  CheckLostItems();
}

void Complete_CombineEquipItem_MMO(const Receive_Inven_Equip_Upgrade& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.info.final_gold);
  for (const std::uint64_t used : answer.info.resourceItem_DB_index) RemoveItem(used);
  KeepCount(answer.info.upgradeStoneItem_id, answer.info.upgradeStoneItem_value);
  const SharedItem item = Find(answer.info.item_DB_index);
  // Copied before ChangeGrade and PutOption alter the same object, so that the result popup gets
  // both the old piece and the new one.
  const SharedItem before = CopyOf(item);
  if (item) {
    item->ChangeGrade(static_cast<std::int32_t>(answer.info.item_new_index));
    PutOption(item, answer.info.item_option);
    Keep(item);
  }
  if (const auto window = CharWindow::Opened()) window->ShowCombined(before, item);
  CommonMethod::ItemListReLoadToServer(); // the answer doesn't contain the element of the new grade
}

void Complete_TranscendenceItem_MMO(const Receive_Inven_Item_Transcend& answer) {
  // Both lookups must precede the changes below: Keep stores the new values, and RemoveItem takes
  // the material out of the bag.
  const SharedItem before = CopyOf(Find(answer.rInfo.uniqueID)), used = Find(answer.nMaterialItemDBIndex);
  const SharedItem after = answer.nResult == success ? MakeItem(answer.rInfo) : nullptr;
  if (after) Keep(after);
  // The material is used up whether or not the attempt worked.
  RemoveItem(answer.nMaterialItemDBIndex);
  if (!after && used) CheckLostItems();
  if (const auto window = CharWindow::instance) window->ShowTranscended(answer.nResult, before, after, used);
}

void Complete_TranscendenceItem_Enchant_MMO(const Receive_Inven_Item_Transcend_Enchant& answer) {
  // Needs no copy, since the new level goes into `after`, a separate object. If the attempt
  // failed, the bag isn't changed here, and `after` and `used` stay null.
  const SharedItem before = Find(answer.nItemDBIndex);
  SharedItem after, used;
  if (before && answer.nResult == success) {
    after = CopyOf(before);
    after->UpdateEnchantEquipItemAbillity(answer.nFinalEnchantLevel);
    Keep(after);
    used = Find(answer.nMaterialItemDBIndex);
    RemoveItem(answer.nMaterialItemDBIndex);
  }
  if (const auto window = CharWindow::instance) window->ShowTranscended(answer.nResult, before, after, used);
}

void Complete_UpgradeCostItem_MMO(const Receive_Inven_Count_UpgradeItem_Combine& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.info.final_gold);
  KeepCount(answer.info.item_id, answer.info.item_value);
  KeepCount(answer.info.new_item_id, answer.info.new_item_value);
  // The answer has only the new total, so the number made is taken from the request. With 4 in the
  // bag, 3 made and a total of 7, the window is told 3. Without a request at hand it is told 1.
  const auto* asked = Asked<Request_Inven_Count_UpgradeItem_Combine>();
  if (const auto window = CharWindow::Opened())
    window->ShowMadeItem(static_cast<std::int32_t>(answer.info.new_item_id),
                         asked ? asked->info.new_item_value : 1);
}

// The server sends the new amounts in messages of their own.
void Complete_AutoUpgradeGem(const Receive_Inven_Count_UpgradeItem_AutoCombine& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.info.final_gold);
  if (const auto window = CharWindow::Opened()) window->ShowMadeStones();
}

void KeepUnbound(const Receive_Inven_Equip_Unbelong& answer) {
  const auto id = static_cast<std::int64_t>(answer.itemIndex);
  // Asks the bag directly and not through Find, which would leave out items that aren't equipment.
  if (const SharedItem item = Bag().GetInventoryItem(id)) item->SetBelong(0);
  if (const auto window = CharWindow::instance) window->SuccessItemUnBelong(id);
}

// Nothing here refers to this object by name: building it at program start hands over the function
// that ties each message to its handler. A new handler above needs its own entry in this list.
const PacketFamily upgrades(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Inven_Equip_LevelUp>({SM_INVEN_EQUIP_LEVELUP}, Complete_ReinforceItem_MMO);
  handlers.On<Receive_Inven_Equip_Upgrade>({SM_INVEN_EQUIP_UPGRADE}, Complete_CombineEquipItem_MMO);
  handlers.On<Receive_Inven_Equip_Enchant>({SM_INVEN_EQUIP_ENCHANT}, Complete_EnchantItem_MMO);
  handlers.On<Receive_Inven_Item_Transcend>({SM_INVEN_ITEM_TRANSCEND}, Complete_TranscendenceItem_MMO);
  handlers.On<Receive_Inven_Item_Transcend_Enchant>({SM_INVEN_ITEM_TRANSCEND_ENCHANT},
                                                    Complete_TranscendenceItem_Enchant_MMO);
  handlers.On<Receive_Inven_Equip_Option_Unlock>({SM_INVEN_EQUIP_OPTION_UNLOCK}, Complete_AddOption);
  handlers.On<Receive_Inven_Equip_Option_Change>({SM_INVEN_EQUIP_OPTION_CHANGE},
                                                 Complete_ChangeRandomOption_MMO);
  handlers.On<Receive_Inven_Equip_Jewel_Unlock>({SM_INVEN_EQUIP_JEWEL_UNLOCK}, Complete_AddGemSocket);
  handlers.On<Receive_Inven_Equip_Jewel_Mount>({SM_INVEN_EQUIP_JEWEL_MOUNT}, Complete_EquipGem_MMO);
  handlers.On<Receive_Inven_Equip_Jewel_UnMount>(
      {SM_INVEN_EQUIP_JEWEL_UNMOUNT}, [](const auto& answer) { Complete_RemoveGem_MMO(answer.info); });
  handlers.On<Receive_Inven_Equip_Jewel_UnMount_ToInven>(
      {SM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN},
      [](const auto& answer) { Complete_RemoveGem_MMO(answer.info); });
  handlers.On<Receive_Inven_Count_UpgradeItem_Combine>({SM_INVEN_COUNT_UPGRADEITEM_COMBINE},
                                                       Complete_UpgradeCostItem_MMO);
  handlers.On<Receive_Inven_Count_UpgradeItem_AutoCombine>({SM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE},
                                                           Complete_AutoUpgradeGem);
  handlers.On<Receive_Inven_Equip_Unbelong>({SM_INVEN_EQUIP_UNBELONG}, KeepUnbound);
});

} // namespace
