// What follows in the bag and in the character window from answers about better, worse and combined items.
#include "core/common_method.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/bag/ui_char_equip.h"
#include "features/bag/ui_char_management.h"
#include "features/bag/ui_inventory.h"
#include "features/hero/lost_items.h"
#include "features/items/ui_popup_item_info.h"
#include "features/upgrade/ui_panel_change_option.h"
#include "features/upgrade/ui_panel_combine.h"
#include "features/upgrade/ui_panel_enchant_result.h"
#include "features/upgrade/ui_panel_equip_gem.h"
#include "features/upgrade/ui_panel_reinforce.h"
#include "features/upgrade/ui_panel_upgrade_cost_item.h"
#include "features/upgrade/ui_popup_upgrade_cost_item.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"

using CommonClass::ItemInfo;
using Window = UI_CharManagement;
using Sound = SoundDefine::FX;

namespace {

// The transcendence handlers compare nResult with this. With another value they make no new piece,
// and OnTranscended takes the missing piece as failure.
constexpr int success = 1;

// GameItem::instance has to be set before an answer is handled.
GameItem& Bag() {
  return *GameItem::instance;
}

// A piece of equipment.
SharedItem Find(std::uint64_t id) {
  // Id 0 stands for no item and isn't looked up. Answers carry ids unsigned while the bag takes
  // them signed, hence the cast.
  const SharedItem item = id == 0 ? nullptr : Bag().GetInventoryItem(static_cast<std::int64_t>(id));
  // An entry without equip_item counts as not found, so callers may use equip_item as soon as they
  // have a result.
  return item && item->equip_item ? item : nullptr;
}

SharedItem CopyOf(const SharedItem& item) {
  // None in gives none out, so what Find returns can be passed straight on.
  return item ? MakeItem(*item) : nullptr;
}

// The bag's record has changed, or has a new one in its place; what the hero wears follows.
void Keep(const SharedItem& item) {
  Bag().AddInventoryItemData(item, true);
  // Worn sets hold items of their own, and -1 means that none has this id.
  // Complete_EnchantItem_MMO hands over a new object; without this step the bag would have it
  // while the set kept the old one.
  const std::int32_t set = Bag().GetEquipItem_SlotNum(item->GetUniqueID());
  if (set != -1) Bag().SetQuickEquipItemData(set, item);
}

void RemoveItem(std::uint64_t id) {
  // Zeros are skipped here, so the loops over fed or used pieces needn't filter their lists.
  if (id != 0) Bag().RemoveInventoryItemData(static_cast<std::int64_t>(id));
}

// How many of a gem, a stone or a material the player has now.
void KeepCount(std::uint32_t id, int count) {
  const auto tableId = static_cast<std::int32_t>(id);
  // Id 0 means that the answer names no stack. Otherwise the table id serves as the unique id too:
  // id 7 with count 3 becomes an item with 7 for both ids and 3 as its count. ShowMadeItem looks
  // the stack up by the same pair. The count replaces the old one and isn't added to it.
  if (id != 0)
    Bag().AddInventoryItemData(MakeItem(GameItem::GetItemType_ProductType(tableId), tableId, tableId, count),
                               true);
}

// The player may have turned to another one since he asked.
bool IsStillChosen(const SharedItem& item) {
  const SharedItem& chosen = Window::instance->SelectedItem;
  // Ids are compared, not pointers, because SelectedItem is often a copy of the bag's piece.
  return chosen && chosen->GetUniqueID() == item->GetUniqueID();
}

// The page may list a piece that has been used up.
void ShowAnew(Window& window) {
  using enum CHAR_MANAGEMENT_TAB;
  const CHAR_MANAGEMENT_TAB tab = window.CurTap;
  // These pages list other pieces as material, so the whole page is opened again; for the other
  // tabs a refresh of the inventory is enough.
  const bool listsOthers = tab == REINFORCE || tab == COMBINE || tab == TRANSCENDENCE;
  if (!window.IsInventory) return;
  listsOthers ? window.ShowTap(tab, true) : window.RefreshInventory();
}

// To a player who has left the page that would have shown it.
void TellOutcome(const SharedItem& piece, std::string_view outcome) {
  // Only the table id of the piece is used, so this works for one that has already left the bag.
  CommonMethod::CreateEventOpenTooltip(
      fmt::format("{}: {}", GameItem::GetItemName(ProductType::Equip, piece->GetTableID()), Text(outcome)));
}

// In place of the one that its slot has held; none when it has no id.
void PutOption(const SharedItem& item, const CSPACKET_INVEN_EQUIP_OPTION& option) {
  if (option.option_id == 0) return;
  auto& options = item->equip_item->RandomAbility;
  // Extra holds the number of an option's slot. With slots 1 and 2 filled, an option for slot 2
  // overwrites the second entry, and one for slot 3 is appended.
  const auto old = std::ranges::find(options, std::int32_t{option.option_slot}, &RStatV::Extra);
  (old == options.end() ? options.emplace_back() : *old) = {
      option.option_id, static_cast<float>(option.option_value), option.option_slot};
}

} // namespace

// The window works on a copy; false when the piece is gone.
bool UI_CharManagement::ReloadSelectedItem() {
  const SharedItem item = SelectedItem ? Bag().GetInventoryItem(SelectedItem->GetUniqueID()) : nullptr;
  // For a piece that is gone the old copy stays in SelectedItem, so callers have to heed the
  // result before they show it.
  if (item) SelectedItem = CopyOf(item);
  return item != nullptr;
}

void UI_CharManagement::Complete_EquipGem_MMO(const Receive_Inven_Equip_Jewel_Mount& answer) {
  // The gem's count is kept even when the piece isn't found. Bag and worn set are brought up to
  // date before ShowGems, which copies the piece from the bag again.
  KeepCount(answer.info.jewel_item_id, answer.info.jewel_item_qty);
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    item->EquipItem_SetGem(static_cast<std::int32_t>(answer.info.jewel_item_id), answer.info.jewel_slot);
    Keep(item);
  }
  ShowGems(false);
}

void UI_CharManagement::Complete_RemoveGem_MMO(const Receive_Inven_Equip_Jewel_UnMount& answer) {
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    item->EquipItem_RemoveGem(answer.info.jewel_slot);
    Keep(item);
  }
  ShowGems(true);
}

void UI_CharManagement::Complete_AddGemSocket(const Receive_Inven_Equip_Jewel_Unlock& answer) {
  if (const SharedItem item = Find(answer.info.item_DB_index)) {
    // The grade can only rise: an answer of 2 for a piece of grade 3 leaves it at 3.
    item->SetQualityGrade(std::max<std::int32_t>(item->GetQualityGrade(), answer.info.qualityGrade));
    Keep(item);
  }
  // The answer gives the balance that is left, so it is set and not subtracted.
  UserInfo::instance().SetGoods(WealthType::Cash, static_cast<std::int64_t>(answer.info.finalCashB));
  ShowGems(false);
}

void UI_CharManagement::ShowGems(bool wasTakenOut) {
  if (!IsInventory) return;
  SoundManager::Play(wasTakenOut ? Sound::UNEQUIPGEM : Sound::EQUIPGEM);
  // The reload stands first in the condition so that SelectedItem takes over the change on other
  // tabs too. Taking a gem out drops the picks and starts the page afresh; a new gem or socket
  // only updates it.
  if (ReloadSelectedItem() && CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM) {
    if (wasTakenOut) ClearMultiSelectItem();
    wasTakenOut ? equipGemPanel->InitEquipGem(SelectedItem) : equipGemPanel->UpdateEquipGem(SelectedItem);
  }
  RefreshStats();
}

void UI_CharManagement::Complete_ReinforceItem_MMO(const Receive_Inven_Equip_LevelUp& answer) {
  // The fed pieces leave the bag even when the piece they went into isn't found.
  for (const std::uint64_t fed : answer.items) RemoveItem(fed);
  const SharedItem item = Find(answer.itemDBIndex);
  if (item) {
    item->SetLevel(answer.itemLevel);
    item->SetExp(static_cast<std::int32_t>(answer.itemExp));
    Keep(item);
  }
  if (!IsInventory) return;
  // The copy is reloaded first, whichever piece is chosen. The page is updated in place only if
  // the chosen piece is the one that has grown; if the player has turned to another, ShowAnew
  // takes over.
  const bool isShown = ReloadSelectedItem() && item && IsStillChosen(item);
  if (isShown && CurTap == CHAR_MANAGEMENT_TAB::REINFORCE) {
    // The picks may name pieces that were removed above.
    ClearMultiSelectItem();
    reinforcePanel->UpdateReinforceInven(SelectedItem);
  } else {
    ShowAnew(*this);
  }
  equipPanel->UpdateCharEquipData(UserInfo::instance().GetQuickEquipSlotIndex());
  RefreshStats();
}

void UI_CharManagement::Complete_ChangeRandomOption_MMO(const Receive_Inven_Equip_Option_Change& answer) {
  const SharedItem item = Find(answer.info.item_DB_index);
  if (item) {
    // PutOption skips entries with id 0, so slots that the answer leaves blank keep their options.
    for (const auto& option : answer.info.option) PutOption(item, option);
    Keep(item);
  }
  ShowOptions();
}

void UI_CharManagement::Complete_AddOption(const Receive_Inven_Equip_Option_Unlock& answer) {
  const SharedItem item = Find(answer.info.item_DB_index);
  if (item) {
    PutOption(item, answer.info.option);
    Keep(item);
  }
  UserInfo::instance().SetGoods(WealthType::Cash, static_cast<std::int64_t>(answer.info.finalCashB));
  ShowOptions();
}

void UI_CharManagement::ShowOptions() {
  if (!IsInventory) return;
  SoundManager::Play(Sound::GATHER_SUCCESS);
  // The piece can stand in either of two popups; a state other than SELECT leads to the equip one.
  const auto popup = detailPopupState == eITEM_POPUP_TYPE::SELECT ? selectPopup : equipPopup;
  // A newly unlocked option is reported in the same way, since Complete_AddOption ends here as
  // well.
  popup->NetworkComplete(eINVEN_PACKET_SEND_TYPE::CHANGE_RANDOMOPTION);
  RefreshStats();
  // While isAuto is set, each answer leads to another Excute_AutoChange. It comes last, when the
  // new options are kept and the popup has been told.
  if (panel_itemChangeOption->isAuto) panel_itemChangeOption->Excute_AutoChange();
}

void UI_CharManagement::Complete_EnchantItem_MMO(const Receive_Inven_Equip_Enchant& answer) {
  const SharedItem item = Find(answer.info.item_DB_index);
  if (!item) return;
  const auto result = ITEM_ENCHANT_RESULT{answer.info.result_type};
  const bool isGuarded = answer.info.guard != 0;
  // One copy keeps the old state for the comparison and the name; the other takes the new level.
  // The bag's own object stays as it is until Keep puts the second copy in its place.
  const SharedItem before = CopyOf(item);
  SharedItem after = CopyOf(item);
  // There are three ways. A result other than PERFECT_FAIL sets the level that the answer gives.
  // PERFECT_FAIL without a guard destroys the piece and leaves no new one. With a guard neither
  // branch runs, and the copy stays equal to the old piece.
  if (result != ITEM_ENCHANT_RESULT::PERFECT_FAIL) {
    after->UpdateEnchantEquipItemAbillity(answer.info.new_enchant_level);
    Keep(after);
  } else if (!isGuarded) {
    after = nullptr;
    RemoveItem(answer.info.item_DB_index);
    // The record of locked items goes by the same id and would otherwise still name a destroyed
    // piece.
    Bag().RemoveNftLockedItem(answer.info.item_DB_index);
  }
  // This has to be settled before SelectedItem is replaced: after a destroyed piece there would be
  // nothing left to compare.
  const bool isChosen = IsInventory && IsStillChosen(before);
  if (isChosen) SelectedItem = after;
  if (isChosen && CurTap == CHAR_MANAGEMENT_TAB::ENCHANT) {
    ShowEnchantResult(result, isGuarded, before, after);
  } else {
    // When the chosen piece is destroyed, its page has nothing to work on, so the window returns
    // to the bag. The tooltip comes even if the window is closed.
    isChosen && !after ? GotoInven() : ShowAnew(*this);
    TellOutcome(before, UI_PanelEnchantResult::TitleOf(result, isGuarded));
  }
  RefreshStats();
  CheckLostItems();
}

// Its new row decides all but what the player has put into it.
void UI_CharManagement::Complete_CombineEquipItem_MMO(const Receive_Inven_Equip_Upgrade& answer) {
  for (const std::uint64_t used : answer.info.resourceItem_DB_index) RemoveItem(used);
  KeepCount(answer.info.upgradeStoneItem_id, answer.info.upgradeStoneItem_value);
  const SharedItem item = Find(answer.info.item_DB_index);
  // Taken now because the piece is changed in place below, and the result popup needs its old
  // state.
  const SharedItem before = CopyOf(item);
  if (item) {
    const auto tableId = static_cast<std::int32_t>(answer.info.item_new_index);
    item->SetTableID(tableId);
    // The table id is changed first and the data of the new row is made from it. Level and
    // experience start over, and the option is put in last so that it lands in the new data.
    item->MakeItemData(tableId, ProductType::Equip);
    item->SetExp(0);
    item->SetLevel(1);
    PutOption(item, answer.info.item_option);
    Keep(item);
  }
  if (!IsInventory) return;
  RefreshStats();
  // Used pieces, stones and stats are already up to date. Past this point both the piece and its
  // earlier copy exist, which the popup relies on.
  if (!item) return;
  // Noted before GotoInven and applied after it, so the choice survives whatever that call does to
  // SelectedItem.
  const bool isChosen = IsStillChosen(item);
  if (CurTap == CHAR_MANAGEMENT_TAB::COMBINE) GotoInven();
  if (isChosen) SelectedItem = CopyOf(item);
  ShowAnew(*this);
  CommonMethod::CreateEventOpenPopupCombineResult(before->equip_item, item->equip_item);
}

void UI_CharManagement::Complete_TranscendenceItem_MMO(const Receive_Inven_Item_Transcend& answer) {
  // Both are looked up before the bag changes; once the material is removed, Find couldn't return
  // it for the result page.
  const SharedItem before = CopyOf(Find(answer.rInfo.uniqueID)), used = Find(answer.nMaterialItemDBIndex);
  const SharedItem after = answer.nResult == success ? MakeItem(answer.rInfo) : nullptr;
  if (after) Keep(after);
  // The material goes whatever the result, whereas the handler below removes it only on success.
  RemoveItem(answer.nMaterialItemDBIndex);
  OnTranscended(answer.nResult, before, after, used);
}

void UI_CharManagement::Complete_TranscendenceItem_Enchant_MMO(
    const Receive_Inven_Item_Transcend_Enchant& answer) {
  // This is the bag's own object and not a copy. It keeps its old level because the new one goes
  // into a copy that takes its place in the bag.
  const SharedItem before = Find(answer.nItemDBIndex);
  SharedItem after, used;
  if (before && answer.nResult == success) {
    after = CopyOf(before);
    after->UpdateEnchantEquipItemAbillity(answer.nFinalEnchantLevel);
    Keep(after);
    used = Find(answer.nMaterialItemDBIndex);
    RemoveItem(answer.nMaterialItemDBIndex);
  }
  OnTranscended(answer.nResult, before, after, used);
}

void UI_CharManagement::OnTranscended(int result, const SharedItem& before, const SharedItem& after,
                                      const SharedItem& used) {
  // Without the old piece there is nothing to compare, to name or to match with the choice.
  if (!before) return;
  const bool isChosen = IsInventory && IsStillChosen(before);
  // After a failure there is no new piece, and SelectedItem stays as it was.
  if (isChosen && after) SelectedItem = after;
  RefreshStats();
  if (isChosen && CurTap == CHAR_MANAGEMENT_TAB::TRANSCENDENCE)
    return ShowTranscendenceResult(result, before, after, used);
  ShowAnew(*this);
  TellOutcome(before, after ? "IDS_Transcendence_Product_Title1" : "IDS_Transcendence_Product_Title2");
}

void UI_CharManagement::Complete_UpgradeCostItem_MMO(const Receive_Inven_Count_UpgradeItem_Combine& answer) {
  // The counts of the used and the made stack are kept before the window is asked about, so the
  // bag is right even when it is closed.
  KeepCount(answer.info.item_id, answer.info.item_value);
  KeepCount(answer.info.new_item_id, answer.info.new_item_value);
  if (!IsInventory) return;
  Complete_AutoUpgradeGem();
  // The answer tells how many are held now, not how many were made, so the amount comes from the
  // request. Who asked for 3 and now holds 12 is told of 3. Without a remembered request it is 1.
  const auto* asked = Asked<Request_Inven_Count_UpgradeItem_Combine>();
  ShowMadeItem(static_cast<std::int32_t>(answer.info.new_item_id), asked ? asked->info.new_item_value : 1);
}

void UI_CharManagement::ShowMadeItem(std::int32_t id, int amount) {
  CommonMethod::CreateEventOpenTooltip_Item(
      fmt::format("{} {}", GameItem::GetItemName(ProductType::UpgradeItem, id), Text("IDS_System_Msg_Get")),
      MakeItem(ProductType::UpgradeItem, id, id, amount));
  // The tooltip's item carries the amount made, but the page gets the bag's own stack with its
  // full count.
  if (CurTap == CHAR_MANAGEMENT_TAB::COMBINE)
    combinePanel->ChangeCombineMaterialSoulStone(Bag().GetInventoryItem(id, id));
}

// The stacks follow by messages of their own.
void UI_CharManagement::Complete_AutoUpgradeGem() {
  if (!IsInventory) return;
  SoundManager::Play(Sound::GEM_MIX);
  RefreshInventory();
  const bool isShown = upgradeCostItemPopup->isActivePanel;
  if (!isShown && CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM) return ShowTap(CurTap, true); // lists it
  // Nothing more is needed when the popup is closed, and it is left alone while the panel itself
  // is active.
  if (!isShown || upgradeCostItemPanel->isActivePanel) return;
  // In this edition the popup stays on the chosen item and marks it again in the list. Otherwise
  // the popup is emptied and the choice and the picks are dropped.
  if (IsKwEdition() && SelectedItem) {
    upgradeCostItemPopup->UpdateUpgradeCostItem(SelectedItem);
    return invenPanel->scroll_item->SetSelectMark({SelectedItem});
  }
  upgradeCostItemPopup->UpdateUpgradeCostItem(nullptr);
  SelectedItem = nullptr;
  ClearMultiSelectItem();
}

const TableDataOptionSlot* UI_CharManagement::GetOptionSlotData(ItemCategory category, bool isAddOption) {
  // The two values of itemSlot_Type that are told apart here: rows for options and rows for gem
  // sockets.
  constexpr int options = 1, sockets = 2;
  for (const auto* row : TableManager::instance->tableDataOptionSlot.GetDatas()) {
    // The first row that fits both category and type is returned. It belongs to the table, so
    // callers only read it.
    if (row->itemSlot_Num == static_cast<std::int32_t>(category) &&
        row->itemSlot_Type == (isAddOption ? options : sockets))
      return row;
  }
  // A category without such a row gives null, which callers have to expect.
  return nullptr;
}
