/*
 * Drives the popup that combines gems or stones into a higher grade and leads to their sale.
 * OpenPopup sets the page and then passes the item to UpdateUpgradeCostItem, which ignores items
 * while the popup is closed. The click handlers work on the item kept in itemInfo, check amounts
 * and gold, and send a request through AskOnce. For automatic combining,
 * EnableAutoUpgradeGemButton computes `best`, and OnClick_AutoUpgrade announces it when the answer
 * arrives.
 */
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"

#include "core/events/notices.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_upgrade_views.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupUpgradeCostItem);

using enum WorldMap_CM_Protocol;
using Window = UI_CharManagement;

namespace {

// While this second runs, OnClick_AutoUpgrade refuses further clicks.
Routine BetweenFamilies() {
  co_await RealSeconds(1);
}

} // namespace

void UI_PopupUpgradeCostItem::Describe(Kind<UI_PopupUpgradeCostItem>& kind) {
  using Self = UI_PopupUpgradeCostItem;
  // lbName and itemInfo are used here but declared by the base.
  kind.Extends<UI_PoupItemBase>();
  kind.Widget("Group_UpgradeCostItem", &Self::group);
  kind.Widget("Group_UpgradeCostItem/Frame/MainInfo", &Self::mainInfo);
  kind.Widget("Group_UpgradeCostItem/Frame/NoneMainInfo", &Self::noneMainInfo);
  kind.Widget("Group_UpgradeCostItem/Frame/NoneMainInfo/Label", &Self::mainDescTextLabel);
  kind.Widget("Group_UpgradeCostItem/Frame/SubInfo", &Self::subInfo);
  kind.Widget("Group_UpgradeCostItem/Frame/Btn_Upgrade/Label", &Self::buttonTypeLabel);
  // May stay null, which EnableAutoUpgradeGemButton checks before it touches the price.
  kind.Member("autoButton", &Self::autoButton);
  kind.Member("autoUpgradeCost", &Self::autoUpgradeCost);
  kind.Operation("OnClick_UpgradeItem", &Self::OnClick_UpgradeItem);
  kind.Operation("OnClick_AutoUpgrade", &Self::OnClick_AutoUpgrade);
  kind.Operation("OnClick_SellCostItem", &Self::OnClick_SellCostItem);
  kind.Operation("OnClick_CloseSellCostItem", &Self::OnClick_CloseSellCostItem);
}

void UI_PopupUpgradeCostItem::OpenPopup(ItemCategory page, const SharedItem& item) {
  const bool isGem = page == ItemCategory::GEM;
  const auto text = [isGem](std::string_view gem, std::string_view stone) {
    return Text(isGem ? gem : stone);
  };
  // Must precede UpdateUpgradeCostItem, which would otherwise return at once and leave the old
  // item on display.
  isActivePanel = true;
  pageType = page;
  group->SetActive(true);
  lbName->SetText(text("IDS_Inventory_MenuTitle_CombineGem", "IDS_Inventory_MenuTitle_CombineSoulstone"));
  mainDescTextLabel->SetText(
      text("IDS_Inventory_Msg_CombineGemEmpty1", "IDS_Inventory_Msg_CombineStoneEmpty1"));
  buttonTypeLabel->SetText(text("IDS_Inventory_Button_CombineGem", "IDS_Inventory_Button_CombineSoulstone"));
  SetShown(autoButton, isGem);
  UpdateUpgradeCostItem(item);
}

void UI_PopupUpgradeCostItem::ClosePopup() {
  isActivePanel = false;
  group->SetActive(false);
}

void UI_PopupUpgradeCostItem::UpdateUpgradeCostItem(const SharedItem& item) {
  if (!isActivePanel) return;
  itemInfo = item;
  SetShown(mainInfo, item != nullptr);
  noneMainInfo->SetActive(!item);
  if (item) mainInfo->InitUpgradeInfo(item);
  subInfo->InitUpgradeInfo(pageType, item);
  // Silent, since merely selecting an item shouldn't bring up a tooltip about missing gems or
  // gold.
  EnableAutoUpgradeGemButton(false);
}

void UI_PopupUpgradeCostItem::OnClick_UpgradeItem() {
  // No selection and an item without an upgrade row end in the same message.
  const auto* row = itemInfo ? UpgradeItemRow(itemInfo->GetTableID()) : nullptr;
  if (!row)
    return ShowTooltipText(pageType == ItemCategory::GEM ? "IDS_Inventory_Msg_CombineGemEmpty1"
                                                         : "IDS_Inventory_Msg_CombineStoneEmpty1");
  // Counts products, not materials. With a count of 3 and an upgrade_amount of 5, the player needs
  // 15 items and three times upgrade_goldcost. The 64-bit type keeps these products from
  // overflowing 32 bits.
  const std::int64_t count = subInfo->GetMakeAmount();
  // The highest grade has no next id, so this must be ruled out before amounts and gold are
  // checked.
  if (row->upgrade_id < 1) return ShowTooltipText("IDS_Inventory_Msg_MaxGrade");
  if (count < 1) return ShowTooltipText("IDS_Inventory_Msg_MatOutputError");
  if (!Cost(row->id, count * row->upgrade_amount).CanPay())
    return ShowTooltipText("IDS_Inventory_Msg_MatInputError");
  if (!Cost(WealthType::Gold, count * row->upgrade_goldcost).CanPay())
    return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  Request_Inven_Count_UpgradeItem_Combine request(CM_INVEN_COUNT_UPGRADEITEM_COMBINE);
  // The id is that of the material, while the count is that of the products.
  request.info = {static_cast<std::uint32_t>(row->id), static_cast<std::uint16_t>(count)};
  AskOnce(request, {.owner = *this, .answered = [this] { subInfo->ForgetAmount(); }, .otherwise = Nothing});
}

// Static, so that the answer to automatic combining needs only the captured id and amount.
void UI_PopupUpgradeCostItem::ShowMade(std::int32_t id, std::int32_t amount) {
  CommonMethod::CreateEventOpenTooltip_Item(
      fmt::format("{} {}", GameItem::GetItemName(ProductType::UpgradeItem, id), Text("IDS_System_Msg_Get")),
      MakeItem(ProductType::UpgradeItem, id, id, amount));
}

void UI_PopupUpgradeCostItem::OnClick_SellCostItem() {
  const std::int32_t id = itemInfo ? itemInfo->GetTableID() : 0;
  const SharedItem held = GameItem::instance->GetInventoryItem(id, id); // the stack may have become smaller
  // Also reached if the stack was used up after it had been selected.
  if (!held) return ShowTooltipText("IDS_Inventory_Msg_SellNoSelected");
  Window::instance->OpenSellCostItem(pageType, held);
}

void UI_PopupUpgradeCostItem::OnClick_CloseSellCostItem() {
  Window::instance->ClearMultiSelectItem();
  Window::instance->CloseUpgradeCostItemPopup();
}

// Grades of one gem share name_kor, and the search returns the first match. The table must
// therefore list the lowest grade first, or automatic combining would start too high and leave out
// the grades below.
std::int32_t UI_PopupUpgradeCostItem::FindMinGradeGemTableID() const {
  const auto* row = itemInfo ? UpgradeItemRow(itemInfo->GetTableID()) : nullptr;
  if (!row) return 0;
  const auto rows = TableManager::instance->tableDataUpgradeItem.GetDatas();
  const auto first = std::ranges::find(rows, row->name_kor, &TableDataUpgradeItem::name_kor);
  return first == rows.end() ? row->id : (*first)->id;
}

// Gems that are made from one grade add to those of the next grade.
bool UI_PopupUpgradeCostItem::EnableAutoUpgradeGemButton(bool tells) {
  if (!autoButton) return false;
  std::int64_t made = 0, gold = 0;
  best = {};
  // Ends at a missing row or at an amount of 0, which also prevents a division by zero below.
  for (const auto* row = UpgradeItemRow(FindMinGradeGemTableID()); row && row->upgrade_amount > 0;
       row = UpgradeItemRow(row->upgrade_id)) {
    // With 10 gems of grade 1, 2 of grade 2 and an amount of 3 for both, 10 / 3 makes 3 of grade
    // 2, then (2 + 3) / 3 makes 1 of grade 3. The gold is 3 times the first cost plus the second
    // cost once. Remainders are left uncombined.
    made = (GameItem::instance->GetItemAmount_UniqueID(row->id) + made) / row->upgrade_amount;
    gold += made * row->upgrade_goldcost;
    // A grade that makes nothing keeps the earlier result but doesn't end the loop, as the player
    // may own enough gems of a higher grade.
    if (made > 0) best = {row->upgrade_id, static_cast<std::int32_t>(made)};
  }
  const bool isPossible = best.amount > 0;
  // The price must be set first, because CanPay below takes no amount and judges the price shown.
  autoUpgradeCost->Show({WealthType::Gold, gold});
  const bool isAllowed = isPossible && autoUpgradeCost->CanPay();
  const std::string_view whyNot =
      isPossible ? "IDS_Status_Msg_NotEnoughCash" : "IDS_Inventory_Msg_MatInputError";
  autoButton->Allow(isAllowed, whyNot);
  if (tells && !isAllowed) ShowTooltipText(whyNot);
  return isAllowed;
}

void UI_PopupUpgradeCostItem::OnClick_AutoUpgrade() {
  if (pause.Running()) return ShowTooltipText("IDS_Jewelry_AutodelayTime_Desc");
  // Computes `best` anew just before the request and, if something is missing, tells the player
  // what.
  if (!itemInfo || itemInfo->item_kind != ItemKind::GEM || !EnableAutoUpgradeGemButton(true)) return;
  Request_Inven_Count_UpgradeItem_AutoCombine request(CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE);
  request.info.item_id = static_cast<std::uint32_t>(FindMinGradeGemTableID());
  // Copies `best`, since another selection may overwrite it before the answer comes.
  const AskCallbacks callbacks{
      .owner = *this, .answered = [made = best] { ShowMade(made.id, made.amount); }, .otherwise = Nothing};
  // The break starts only if AskOnce returns true, so a request that wasn't accepted doesn't block
  // the next click.
  if (AskOnce(request, callbacks, {WorldMap_SM_Protocol::SM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE}))
    pause = StartRoutine(BetweenFamilies());
}
