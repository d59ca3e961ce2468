/*
 * Lets the player choose a number of one item and then uses or sells that many. An event opens the
 * popup and brings the item, the purpose, the currency and what to run on closing; all of it is
 * kept in data, which the later steps read. The purpose decides the texts, the visible parts of
 * the button, the first count and what confirming does.
 */
#include "gear/bag/ui_panel_select_use_item.h"

#include "core/events/popup_types.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/item_sale.h"
#include "gear/items/counted_item.h"
#include "gear/items/use_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelSelectUseItem);

void UI_PanelSelectUseItem::Describe(Kind<UI_PanelSelectUseItem>& kind) {
  using Self = UI_PanelSelectUseItem;
  kind.Widget("Frame/LabelTitle", &Self::titleLabel);
  kind.Widget("Frame/InfoGroup/Item", &Self::itemSlot);
  kind.Widget("Frame/InfoGroup/LB_MakeText", &Self::infoText);
  kind.Widget("Frame/InfoGroup/Slider", &Self::slider);
  kind.Widget("Frame/ActionButton/txt_ActionButton", &Self::actionButtonText);
  kind.Widget("Frame/ActionButton/Label_CostDesc", &Self::actionButtonSellText);
  kind.Widget("Frame/ActionButton/LabelCost", &Self::costTextLabel);
  kind.Widget("Frame/ActionButton/SpriteIcn", &Self::wealthIcon);
  kind.Operation("OnClick_Confirm", &Self::OnClick_Confirm);
  kind.Operation("OnClick_Close", &Self::OnClick_Close);
}

void UI_PanelSelectUseItem::OnCreate() {
  // This override replaces the base class's set-up, so it has to call it.
  CommonPopup::OnCreate();
  slider->change.Add(*this, [this](std::int64_t) { ShowCost(); });
}

void UI_PanelSelectUseItem::RegisterEventObject() {
  Listen(CommonEvent::OpenPopupSelectUseItem, &UI_PanelSelectUseItem::EventOpenSelectUseItem);
  Listen(CommonEvent::ClosePopupSelectUseItem, &UI_PanelSelectUseItem::Close);
}

void UI_PanelSelectUseItem::EventOpenSelectUseItem(const EventParamSelectUseItem& param) {
  // An event without an item is dropped before data is overwritten, so the handlers below can rely
  // on an item once the popup has opened.
  if (!param.itemInfo) return;
  data = param;
  const bool sells = data.popup_type == ePopupSelectItemType::SELL;
  titleLabel->SetText(Text(sells ? "IDS_Inventory_Button_Sell" : "IDS_Inventory_Use"));
  infoText->SetText(Text(sells ? "IDS_Inventory_Msg_SellPieces" : "IDS_Use_HowMany"));
  SetShown(actionButtonText, !sells);
  for (const Ref<Component> part :
       {Ref<Component>(actionButtonSellText), Ref<Component>(costTextLabel), Ref<Component>(wealthIcon)})
    SetShown(part, sells);
  if (const auto* wealth = WealthRow(static_cast<std::int32_t>(data.wealthType)))
    CommonMethod::SetSprite(wealthIcon, wealth->IconImage);
  itemSlot->Show(data.itemInfo);
  const int owned = SellableAmount(*data.itemInfo);
  // The range comes before the count, so that the count is set within the limits of this item and
  // not of the previous one.
  slider->SetRange(0, owned);
  slider->SetCount(sells ? owned : 0);
  // Called directly, so that the price fits the new item even if the count stays the same.
  ShowCost();
  Show();
  Stack(UI_POPUP_STATE::GEM_SELL, {this, &UI_PanelSelectUseItem::CloseEvent});
}

// Multiplies the price of one piece by the count: 15 pieces at 20 each show 300. This also runs
// when using items, where the label is hidden.
void UI_PanelSelectUseItem::ShowCost() {
  if (data.itemInfo)
    costTextLabel->SetText(CommonMethod::GetCommaText(SalePrice(*data.itemInfo) * slider->Count()));
}

void UI_PanelSelectUseItem::OnClick_Confirm() {
  data.popup_type == ePopupSelectItemType::SELL ? OnClickSellCostItem() : OnClickUseItem();
}

void UI_PanelSelectUseItem::OnClickSellCostItem() {
  if (slider->Count() < 1) return ShowTooltipText("IDS_Inventory_Msg_SellNoSelected");
  // A refusal returns before anything is sold and leaves the popup open with its count.
  if (!MayEarn(data.wealthType, SalePrice(*data.itemInfo) * slider->Count())) return;
  AskToSell(*data.itemInfo, slider->Count());
  OnClick_Close();
}

void UI_PanelSelectUseItem::OnClickUseItem() {
  if (slider->Count() < 1) return ShowTooltipText("SysMsg_Select_number_use");
  UseItem(data.itemInfo->GetTableID(), static_cast<int>(slider->Count()));
  OnClick_Close();
}
