/*
 * Sells a chosen number of one item for gold. OpenPopup stores the item and resets the slider,
 * whose changes update the price shown. The sell button checks the count and the earnings, then
 * asks the player, and only the confirmation sells and closes the popup. The item and the slider
 * are the shared state of these steps.
 */
#include "gear/bag/ui_panel_sell_cost_item.h"

#include "engine/widgets/label.h"
#include "gear/bag/item_sale.h"
#include "gear/items/counted_item.h"
#include "player/items/item_info.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/count_slider.h"

COMPONENT(UI_PanelSellCostItem);

void UI_PanelSellCostItem::Describe(Kind<UI_PanelSellCostItem>& kind) {
  using Self = UI_PanelSellCostItem;
  kind.Widget("Group_SellCostItem", &Self::sellCostItemGroup);
  kind.Widget("Group_SellCostItem/Frame/InfoGroup_Upgrade/Item", &Self::itemSlot);
  kind.Widget("Group_SellCostItem/Frame/InfoGroup_Upgrade/Slider", &Self::slider);
  kind.Widget("Group_SellCostItem/Frame/SellButton/LabelCost", &Self::costTextLabel);
  kind.Operation("OnClick_SellCostItem", &Self::OnClick_SellCostItem);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PanelSellCostItem::OnCreate() {
  slider->change.Add(*this,
                     [this](std::int64_t) { costTextLabel->SetText(CommonMethod::GetCommaText(Cost())); });
}

void UI_PanelSellCostItem::OpenPopup(ItemCategory, const SharedItem& item) {
  if (!item) return;
  // The item is stored before the slider is set up, so that a change reported by the slider is
  // already priced for the new item.
  itemInfo = item;
  isEnabled = true;
  sellCostItemGroup->SetActive(true);
  itemSlot->Show(item);
  slider->SetRange(0, SellableAmount(*item));
  slider->SetCount(0);
  // Set directly, because the slider may already stand at 0 and then has no change to report.
  costTextLabel->SetText("0");
}

// Leaves the item in place. ClickedConfirmSell dereferences it without a test, so clearing it here
// would need a test there.
void UI_PanelSellCostItem::ClosePopup() {
  isEnabled = false;
  sellCostItemGroup->SetActive(false);
}

// Gives 0 before the first item is set, so the slider's listener can run at that time too.
std::int64_t UI_PanelSellCostItem::Cost() const {
  return itemInfo ? SalePrice(*itemInfo) * slider->Count() : 0;
}

void UI_PanelSellCostItem::OnClick_SellCostItem() {
  if (slider->Count() < 1) return ShowTooltipText("IDS_Inventory_Msg_SellNoSelected");
  if (!MayEarn(WealthType::Gold, Cost())) return;
  CommonMethod::CreateEventOpenPopupTwoButtonCost({.title = Text("IDS_Inventory_Button_Sell"),
                                                   .text = Text("IDS_Inventory_Msg_SellExecute"),
                                                   .yes = Text("IDS_System_Msg_SellPopup"),
                                                   .onYes = AnswerTo(*this, [this] { ClickedConfirmSell(); }),
                                                   .cost = static_cast<std::int32_t>(Cost()),
                                                   .costId = static_cast<std::int32_t>(WealthType::Gold)});
}

void UI_PanelSellCostItem::ClickedConfirmSell() {
  AskToSell(*itemInfo, slider->Count());
  ClosePopup();
}
