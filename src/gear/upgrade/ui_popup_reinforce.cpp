/*
 * Shows an item that is to gain levels, with the number of chosen materials and their price in
 * gold. Below its highest level the item has the reinforce button, and from that level on the
 * combine button takes its place. ShowMaterials has to follow each change of the selection,
 * because CanPay asks the price label that it fills.
 */
#include "gear/upgrade/ui_popup_reinforce.h"

#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_PopupReinforce);

using Window = UI_CharManagement;

void UI_PopupReinforce::Describe(Kind<UI_PopupReinforce>& kind) {
  using Self = UI_PopupReinforce;
  kind.Extends<UI_PoupItemBase>();
  kind.Member("statusInfo", &Self::statusInfo);
  kind.Member("randomOptionInfo", &Self::randomOptionInfo);
  kind.Widget("Frame/LB_SelectCount", &Self::selectCountLabel);
  kind.Widget("Frame/Btn_Reinforce", &Self::reinforceButton);
  kind.Widget("Frame/Btn_Reinforce/Price", &Self::costTextLabel);
  kind.Widget("Frame/Btn_Combine", &Self::combineButton);
}

void UI_PopupReinforce::InitPopup(const SharedItem& item) {
  SetInfoData(item);
  statusInfo->InitItemStatusInfo(item);
  statusInfo->SetAddValue(false);
  randomOptionInfo->InitItemRandomStatusInfo(*item->equip_item);
  ShowMaterials({});

  const std::int32_t id = item->GetTableID();
  const auto* row = EquipmentRow(id);
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(id);
  // With a maxlv of 30, level 29 still shows the reinforce button and level 30 the combine button.
  // An item without a row counts as not grown.
  const bool isGrown = row && item->GetLevel() >= row->maxlv;
  reinforceButton->Object().SetActive(!isGrown);
  // Reads the window's selection when the check runs, not now. The empty selection is tested
  // first, as it costs 0 and the price alone wouldn't rule it out.
  reinforceButton->AllowUnless([this] {
    if (Window::instance->listMultiSelectedItems.empty()) return Text("IDS_Inventory_Msg_NoSelected");
    return CanPay() ? std::string() : Text("IDS_Status_Msg_NotEnoughCash");
  });
  combineButton->Object().SetActive(isGrown);
  const bool hasNextGrade = step && step->upgrade_id > 0;
  // Copies the flag, because the local variable is gone when the button runs the check.
  combineButton->AllowUnless(
      [hasNextGrade] { return hasNextGrade ? std::string() : Text("IDS_Inventory_Msg_ReachGradeLimit"); });
}

void UI_PopupReinforce::ExpAni(const CommonClass::ItemInfo& before, const CommonClass::ItemInfo& now) {
  statusInfo->ItemExpAniStart(*before.equip_item, *now.equip_item);
}

void UI_PopupReinforce::ShowMaterials(const SharedItems& materials) {
  // Adds the cost from each material's own row, so two materials at 500 and one at 1200 make 2200.
  // A material without a row costs nothing but is still counted in the label.
  std::int64_t gold = 0;
  for (const SharedItem& material : materials) {
    const auto* row = TableManager::instance->tableDataItemLevelUpInfo.GetData(material->GetTableID());
    if (row) gold += row->levelup_goldCost;
  }
  costTextLabel->Show({WealthType::Gold, gold});
  selectCountLabel->SetText(
      Text("IDS_Inventory_SelectCount", materials.size(), Window::GetMaxSelectItemCount()));
}

bool UI_PopupReinforce::CanPay() const {
  return costTextLabel->CanPay();
}
