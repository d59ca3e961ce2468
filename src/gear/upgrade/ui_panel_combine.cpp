/*
 * Lets the player pick materials for an item's upgrade and sends the request. `OpenPopup` stores
 * the item in `itemInfo` and gives the list two callbacks, `SortListData` for its contents and
 * `SetSlotData` for each slot. The picked materials aren't kept here but in
 * `listMultiSelectedItems` of `UI_CharManagement`; the popup is told of them through
 * `ChangeCombineMaterialItem`. `OnClick_CombineItem` reads that list, checks level and costs, and
 * asks the player before anything is used up.
 */
#include "gear/upgrade/ui_panel_combine.h"

#include "core/settings/edition.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/using_up.h"
#include "gear/upgrade/ui_popup_combine.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelCombine);

using Window = UI_CharManagement;

void UI_PanelCombine::Describe(Kind<UI_PanelCombine>& kind) {
  using Self = UI_PanelCombine;
  kind.Widget("Group_Combine", &Self::combineGroup);
  kind.Widget("Group_Combine/Popup", &Self::combinePopup);
  kind.Widget("Group_Combine/List/lb_no_items", &Self::noItemsLabel);
  kind.Operation("OnClick_CombineItem", &Self::OnClick_CombineItem);
  kind.Operation("OnClick_CombineStones", &Self::OnClick_CombineStones);
}

void UI_PanelCombine::OnCreate() {
  scrollItem = Object().GetOrAdd<UI_InvenScroll>();
  scrollItem->InitInvenScroll(*combineGroup->Find("List/Scroll View"), noItemsLabel);
  // The edition KW combines only gems.
  SetShown(combineGroup->Find("List/Btn_CombineStones"), !IsKwEdition());
}

void UI_PanelCombine::OpenPopup(const SharedItem& item) {
  combineGroup->SetActive(true);
  // Has to be set before the list gets its callbacks, because `SortListData` uses it without a
  // test for null.
  itemInfo = item;
  combinePopup->InitPopup(item);
  scrollItem->SetInvenScroll(
      [this] { return SortListData(); }, CHAR_MANAGEMENT_TAB::COMBINE, ItemSlotSize::Big,
      [this](const SharedItem& material, UI_ItemObjectSlot& slot) { SetSlotData(material, slot); });
}

void UI_PanelCombine::ClosePopup() {
  // Without an item, `OnClick_CombineItem` does nothing. The list must not be filled again until
  // `OpenPopup` has set a new one.
  itemInfo = nullptr;
  combineGroup->SetActive(false);
}

void UI_PanelCombine::ClearSelect() {
  scrollItem->ClearSelect();
}

// Lists the sub stones first, then the equipment that can be added.
SharedItems UI_PanelCombine::SortListData() const {
  Window& window = *Window::instance;
  SharedItems items = GameItem::instance->GetFindItems_Kind(ItemCategory::STONE, ItemKind::UPGRADE_SUB_STONE);
  // Sorts the stones alone. The equipment is appended afterwards in the order that the window
  // gives, so the two groups don't mix.
  items = window.ExecuteSort(ItemCategory::STONE, ItemSortType::GRADE, std::move(items));
  for (const SharedItem& item : window.SortListData(itemInfo->item_category)) {
    // The item can't be a material for its own upgrade, so it is left out by its unique id;
    // another item of the same kind may stay in the list.
    if (item->GetUniqueID() != itemInfo->GetUniqueID() && GameItem::instance->IsSpare(*item))
      items.push_back(item);
  }
  return items;
}

void UI_PanelCombine::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::COMBINE);
  slot.SetSlotData(item, ItemSlotSize::Big);
  // The mark comes from the window's picks, so a slot that is filled again with another item
  // doesn't keep an old mark.
  slot.ShowSelectMark(Window::instance->IsPicked(item));
}

void UI_PanelCombine::ChangeCombineMaterialItem(const SharedItems& materials) {
  combinePopup->ChangeMaterialItem(materials);
}

void UI_PanelCombine::ChangeCombineMaterialSoulStone(const SharedItem& stone) {
  combinePopup->ChangeMaterialSoulStone(stone);
}

void UI_PanelCombine::OnClick_CombineStones() {
  Window::instance->OpenUpgradeCostItemPanel(ItemCategory::STONE);
}

void UI_PanelCombine::OnClick_CombineItem() {
  if (!itemInfo) return;
  const auto* row = EquipmentRow(itemInfo->GetTableID());
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(itemInfo->GetTableID());
  // These cases end without a message. The item must have reached its highest level: with a
  // `maxlv` of 30, level 29 stops here and level 30 goes on.
  if (!row || !step || itemInfo->GetLevel() < row->maxlv || WornFrom(step->upgrade_id) > 0) return;
  // The stones are checked before the gold, so a player who lacks both is told about the stones.
  if (!Cost(step->upgrade_stone_id, step->upgrade_stone_value).CanPay())
    return ShowTooltipText("IDS_Inventory_Msg_NotEnoughMat");
  if (!Cost(WealthType::Gold, step->upgrade_goldCost).CanPay())
    return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  Request_Inven_Equip_Upgrade request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_UPGRADE);
  request.info.item_DB_index = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  // Equipment goes into the request by unique id, in the order picked, while another material goes
  // into `supplementItemID` by table id. For example, sword, sub stone, shield fill the first two
  // places with sword and shield, and the stone takes its own field. A second material that isn't
  // equipment would replace the first.
  for (auto piece = request.info.resourceItem_DB_index.begin();
       const SharedItem& material : Window::instance->listMultiSelectedItems) {
    if (material->GetProductType() == ProductType::Equip) {
      *piece++ = static_cast<std::uint64_t>(material->GetUniqueID());
    } else {
      request.info.supplementItemID = static_cast<std::uint32_t>(material->GetTableID());
    }
  }
  // The request is sent from the callback, after the question about using up the materials. The
  // lambda holds its own copy, since the local one is gone when this method returns.
  AskToUseUp(Window::instance->listMultiSelectedItems, [request] { AskOnce(request, NoCallbacks()); });
}
