/*
 * Shows the stone that an item's upgrade takes, how many are held, and up to three added
 * materials. `InitInfoData` has to come first: it makes the slots and reads the stone's id and
 * amount from the table into `needCostItemId` and `needCostItemValue`, on which the other methods
 * rely. If no stone is held, a button sends a request to make the stones from lower ones.
 * `SetMaterialSoulStone` then puts a stone with the needed id in its slot and counts again.
 */
#include "gear/upgrade/ui_combine_item_info.h"

#include "core/helpers/common_data.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_item_object_slot.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_CombineItemInfo);

void UI_CombineItemInfo::Describe(Kind<UI_CombineItemInfo>& kind) {
  using Self = UI_CombineItemInfo;
  kind.Widget("Materia_SoulStone/Title", &Self::stoneTitle);
  kind.Widget("Materia_SoulStone/Item_Parent", &Self::stonePlace);
  kind.Widget("Materia_SoulStone/CanMake", &Self::possibleMakeIcon);
  kind.Widget("Materia_SoulStone/Btn_Make", &Self::makeStoneButton);
  kind.Member("addedPlaces", &Self::addedPlaces);
  kind.Operation("OnClick_MakeSoulStone", &Self::OnClick_MakeSoulStone);
}

void UI_CombineItemInfo::MakeSlots() {
  // `costSlot` stands for all the slots, so later calls of `InitInfoData` reuse those made by the
  // first.
  if (costSlot) return;
  costSlot = UI_ItemObjectSlot::MakeUnder(*stonePlace, ItemSlotSize::Small);
  for (std::size_t i = 0; i < itemSlot.size(); ++i)
    itemSlot[i] = UI_ItemObjectSlot::MakeUnder(*addedPlaces[i], ItemSlotSize::Small);
}

void UI_CombineItemInfo::InitInfoData(const CommonClass::ItemInfo& item) {
  MakeSlots();
  // Removes the materials of the item shown before. The slots must exist by now.
  SetAddMaterialItem({});
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(item.GetTableID());
  // An id of 0 means that no stone is needed: the slot stays empty and the title shows no amounts.
  needCostItemId = step ? step->upgrade_stone_id : 0;
  needCostItemValue = step ? step->upgrade_stone_value : 0;
  ShowStonesHeld();
  // Missing means that none is held. With 2 of 5 held, the button stays hidden.
  const bool isMissing = needCostItemId > 0 && GameItem::instance->GetItemAmount_UniqueID(needCostItemId) < 1;
  costSlot->ShowViewOnly(needCostItemId > 0 ? MakeItem(ProductType::UpgradeItem, needCostItemId,
                                                       needCostItemId, needCostItemValue)
                                            : nullptr,
                         ItemSlotSize::Small);
  makeStoneButton->Object().SetActive(isMissing);
  // The function returns the reason that blocks the button, or an empty text if there is none. It
  // reads `needCostItemId` when it runs, so it follows a change of item.
  makeStoneButton->AllowUnless(
      [this] { return CanMakeStone() ? std::string() : Text("IDS_Inventory_Msg_MatInputError"); });
  possibleMakeIcon->SetActive(isMissing && CanMakeStone());
}

void UI_CombineItemInfo::ShowStonesHeld() const {
  const std::string title = Text("IDS_Combine_Stone");
  const std::int64_t held = GameItem::instance->GetItemAmount_UniqueID(needCostItemId);
  stoneTitle->SetText(needCostItemId > 0 ? fmt::format("{} {}/{}", title, held, needCostItemValue) : title);
  stoneTitle->color = held >= needCostItemValue ? FromRgb(242, 212, 135) : CommonData::color_lack;
}

bool UI_CombineItemInfo::CanMakeStone() const {
  const auto* stone = UpgradeItemRow(needCostItemId);
  // The grade is checked before the lower stone is looked up, so a stone below grade 2 never
  // counts as one that can be made.
  return stone && stone->grade >= 2 &&
         GameItem::instance->GetItemAmount_UniqueID(GameItem::GetLowTableItemGradeID(needCostItemId)) >=
             stone->upgrade_amount;
}

void UI_CombineItemInfo::SetMaterialSoulStone(const SharedItem& stone) {
  if (!stone || stone->GetTableID() != needCostItemId) return; // the stone was made for another item
  costSlot->ShowViewOnly(stone, ItemSlotSize::Small);
  ShowStonesHeld();
  // A needed stone is there now, so the offer to make one goes away.
  makeStoneButton->Object().SetActive(false);
  possibleMakeIcon->SetActive(false);
}

// Place 0 is for a material that isn't equipment, and places 1 and 2 take the equipment in the
// order given. For example, sword, sub stone, shield are shown as sub stone, sword, shield. A
// third piece of equipment isn't shown, and places without a material are cleared.
void UI_CombineItemInfo::SetAddMaterialItem(const SharedItems& materials) {
  std::array<SharedItem, 3> shown;
  for (std::size_t piece = 1; const SharedItem& material : materials) {
    const bool isPiece = material->GetProductType() == ProductType::Equip;
    if (!isPiece || piece < shown.size()) shown[isPiece ? piece++ : 0] = material;
  }
  for (std::size_t i = 0; i < shown.size(); ++i) itemSlot[i]->ShowViewOnly(shown[i], ItemSlotSize::Small);
}

void UI_CombineItemInfo::OnClick_MakeSoulStone() {
  const std::int32_t lower = GameItem::GetLowTableItemGradeID(needCostItemId);
  const auto* row = UpgradeItemRow(lower);
  if (!row) return;
  // The button is shown when no stone is held, so the whole amount needed is made. With 3 needed
  // and an `upgrade_amount` of 5, that takes 15 lower stones.
  const std::int64_t count = needCostItemValue;
  if (!Cost(lower, count * row->upgrade_amount).CanPay())
    return ShowTooltipText("IDS_Inventory_Msg_MatInputError");
  if (!Cost(WealthType::Gold, count * row->upgrade_goldcost).CanPay())
    return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  Request_Inven_Count_UpgradeItem_Combine request(WorldMap_CM_Protocol::CM_INVEN_COUNT_UPGRADEITEM_COMBINE);
  // Names the lower stone that is used up, not the one that comes out, and how many to make.
  request.info = {static_cast<std::uint32_t>(lower), static_cast<std::uint16_t>(count)};
  AskOnce(request, NoCallbacks());
}
