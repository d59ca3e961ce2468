/*
 * Prepares the transcendence of one item and sends the request for it. The type given to InitPopup
 * decides the wording, the price, which materials count and which request is sent. Materials
 * arrive through ChangeMaterialItemSlot, which keeps them in listMaterialItem. From that list
 * SetRate derives the chance, WhyNot a reason to refuse, and OnClick_Transcendence the item to use
 * up. InitPopup must run before a click, since the click reads the main item without a null check.
 */
#include "gear/upgrade/ui_popup_transcendence.h"

#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/items/ui_transcendence_item_info.h"
#include "gear/items/using_up.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupTranscendence);

using Window = UI_CharManagement;
using enum Transcendence_Type;
using enum WorldMap_CM_Protocol;

namespace {

// ENCHANT has one price for all grades. The other types read a table that starts at grade 1, so
// grade 3 takes the entry at index 2. The result is empty for a grade outside the table, or if the
// amount or the currency isn't found, and the callers then show no price and ask for no payment.
std::optional<Cost> PriceOf(Transcendence_Type type, int grade) {
  using VariableId::transcendPrices;
  const bool hasPrice = grade >= 1 && grade <= std::ssize(transcendPrices);
  if (type != ENCHANT && !hasPrice) return std::nullopt;
  // Only the chosen branch is evaluated, so ENCHANT never uses the grade as an index, even if it
  // is 0.
  const auto amount =
      FindSystemVariable(type == ENCHANT ? VariableId::transcendEnchantPrice
                                         : transcendPrices[static_cast<std::size_t>(grade - 1)]);
  const auto id = FindSystemVariable(VariableId::transcendCurrency);
  return amount && id ? std::optional(Cost(*id, *amount)) : std::nullopt;
}

// Holds text keys, not finished texts. The views point to string literals, so they stay valid for
// as long as the program runs.
struct TypeWording {
  std::string_view title, rate, deed, scroll;
};

// A type other than ENCHANT and GEMSOCKET gets the last wording.
TypeWording WordingOf(Transcendence_Type type) {
  if (type == ENCHANT)
    return {"IDS_Restore_Title", "IDS_Restore_Title_Rate", "IDS_Restore_Button", "IDS_Scroll_Title_Enchant"};
  if (type == GEMSOCKET)
    return {"IDS_Transcendence_Button3", "IDS_Transcendence_Rate2", "IDS_Transcendence_Cost2",
            "IDS_Transcendence_RateItem"};
  return {"IDS_Transcendence_Button2", "IDS_Transcendence_Rate1", "IDS_Transcendence_Cost1",
          "IDS_Transcendence_RateItem"};
}

// Returns the explanation without its first line.
std::string Explanation(Transcendence_Type type) {
  // This text is returned whole, with the system value filled in.
  if (type == ENCHANT)
    return Text("IDS_Restore_Rate_Message", std::to_string(SystemVariable(VariableId::transcendLeastAhead)));
  const std::string text =
      Text(type == GEMSOCKET ? "IDS_Transcendence_Rate_Desc2" : "IDS_Transcendence_Rate_Desc1");
  // The line break is written as the two characters slash and n, hence the 2 below. In
  // "Title/nBody" it is found at 5, and the text from 7 on is "Body". A text without it is
  // returned unchanged.
  const auto line = text.find("/n");
  return line == std::string::npos ? text : text.substr(line + 2);
}

} // namespace

void UI_PopupTranscendence::Describe(Kind<UI_PopupTranscendence>& kind) {
  using Self = UI_PopupTranscendence;
  kind.Widget("Frame/LB_ItemName", &Self::titleNameLabel);
  kind.Widget("Frame/Rate/Title", &Self::rateInfoTitleLabel);
  kind.Widget("Frame/Rate/Value", &Self::rateLabel);
  kind.Widget("Frame/LB_Info", &Self::rateSubInfoLabel);
  kind.Widget("Frame/Btn_Transcendence", &Self::transcendenceButton);
  kind.Widget("Frame/Btn_Transcendence/Label", &Self::costInfoLabel);
  kind.Widget("Frame/Btn_Transcendence/Price", &Self::costLabel);
  kind.Widget("Frame/StatusGroup", &Self::mainItemInfo);
  kind.Widget("Frame/OptionGroup", &Self::optionGroup);
  kind.Widget("Frame/GemSocketGroup", &Self::gemSocketGroup);
  kind.Widget("Frame/Materials", &Self::materialItemSlot);
  kind.Widget("Frame/Materials/MaterialInfo_AddItem/Group_AddItem_2", &Self::protectionPlace);
  kind.Widget("Frame/Materials/MaterialInfo_AddItem/AddRateTitle", &Self::scrollsTitle);
  kind.Member("lb_AddItemTitle", &Self::lb_AddItemTitle);
  kind.Operation("OnClick_Transcendence", &Self::OnClick_Transcendence);
}

void UI_PopupTranscendence::OnCreate() {
  // Set once, because WhyNot reads the current state each time it runs. It may be asked before
  // InitPopup, which is why it tests the main item for null.
  transcendenceButton->AllowUnless([this] { return WhyNot(); });
}

void UI_PopupTranscendence::InitPopup(Transcendence_Type type, const SharedItem& item) {
  // The type and the item have to be stored first, since SetInitLabel and SetRate read both.
  currentType = type;
  mainItem = item;
  SetInitLabel();
  const auto price = PriceOf(type, item->grade);
  SetShown(costLabel, price.has_value());
  if (price) costLabel->Show(*price);
  mainItemInfo->InitItemStatusInfo(item);
  mainItemInfo->SetAddValue(false);
  // Both groups are set each time, so that a group from an earlier type doesn't stay visible.
  SetShown(optionGroup, type == OPTION);
  SetShown(gemSocketGroup, type == GEMSOCKET);
  if (type == OPTION) optionGroup->InitItemRandomStatusInfo(*item->equip_item);
  if (type == GEMSOCKET) gemSocketGroup->InitGemInfo(item);
  materialItemSlot->InitSlotData(item);
  // Clears the materials of an earlier item, which also brings the rate back to 0.
  ChangeMaterialItemSlot({});
}

void UI_PopupTranscendence::SetInitLabel() {
  const TypeWording wording = WordingOf(currentType);
  titleNameLabel->SetText(Text(wording.title));
  rateInfoTitleLabel->SetText(Text(wording.rate));
  costInfoLabel->SetText(Text(wording.deed));
  // An item that is already full gets a notice in place of the explanation.
  const bool isFull = IsFull(currentType, *mainItem->equip_item);
  rateSubInfoLabel->SetText(isFull ? Text("IDS_Transcendence_Full") : Explanation(currentType));
  // Writes the second entry, so the list needs at least two.
  lb_AddItemTitle[1]->SetText(Text(wording.scroll));
  // ENCHANT takes no protection scroll, and its request has no field for one.
  protectionPlace->SetActive(currentType != ENCHANT);
  scrollsTitle->SetActive(currentType != ENCHANT);
}

void UI_PopupTranscendence::ChangeMaterialItemSlot(const SharedItems& materials) {
  listMaterialItem = materials;
  materialItemSlot->SetSlotData(materials);
  SetRate();
}

void UI_PopupTranscendence::SetRate() {
  // Counts in hundredths of a percent. A rate scroll worth 500 and a piece worth 2500 make 3000,
  // shown as 30.00%, and a sum of 12000 is cut to 100.00%.
  int rate = 0;
  for (const SharedItem& item : listMaterialItem) {
    const auto* scroll = MaterialRow(item->GetTableID());
    const auto* piece = EquipmentRow(item->GetTableID());
    if (item->item_kind == ItemKind::TRANSCENDENCE_ENCHANT_SCROLL)
      rate += SystemVariable(VariableId::transcendScrollRate);
    if (item->item_kind == ItemKind::TRANSCENDENCE_RATE_SCROLL && scroll) rate += scroll->plus_enchant_rate;
    // For ENCHANT the piece is used up but adds nothing, so there the rate comes from scrolls
    // alone.
    if (piece && currentType != ENCHANT) rate += piece->transcendence_rate;
  }
  // Overrides the sum, because a full item can't gain anything, whatever the materials are.
  if (mainItem && IsFull(currentType, *mainItem->equip_item)) rate = 0;
  rateLabel->SetText(fmt::format("{:.2f}%", std::min(rate, 10'000) / 100.0));
  // Hides the whole group if the command gives a number other than 1. Without a number, the
  // default of 1 keeps it visible.
  rateLabel->Object().Parent()->SetActive(CommandNumber(rateCommand).value_or(1) == 1);
}

std::string UI_PopupTranscendence::WhyNot() const {
  const auto* row = mainItem ? EquipmentRow(mainItem->GetTableID()) : nullptr;
  if (!row) return Text("IDS_Transcendence_Full");
  // ENCHANT needs a piece and one particular scroll, and returns before the checks for a full item
  // and its level. For the other types a missing piece is reported by OnClick_Transcendence.
  if (currentType == ENCHANT) {
    const std::int32_t scroll = SystemVariable(VariableId::transcendEnchantScroll);
    if (!Sacrifice()) return Text("IDS_Transcendence_NoPiece");
    const bool hasScroll = std::ranges::any_of(
        listMaterialItem, [scroll](const SharedItem& item) { return item->GetTableID() == scroll; });
    return hasScroll ? std::string()
                     : Text("IDS_Transcendence_AddScroll",
                            GameItem::GetItemName(ProductType::MaterialItem, scroll));
  }
  if (IsFull(currentType, *mainItem->equip_item)) return Text("IDS_Transcendence_Full");
  if (mainItem->GetLevel() < row->transcendence_level)
    return Text("IDS_Item_MustReachLevel", row->transcendence_level);
  const auto price = PriceOf(currentType, mainItem->grade);
  // An item without a price passes, as there is nothing to pay.
  return !price || price->CanPay() ? std::string() : Text("IDS_Status_Msg_NotEnoughCash");
}

// Returns the first material of the main item's own category, or null. This is the item that will
// be used up, and materials of other categories are passed over.
SharedItem UI_PopupTranscendence::Sacrifice() const {
  const auto piece = std::ranges::find(listMaterialItem, mainItem->item_category,
                                       [](const SharedItem& item) { return item->item_category; });
  return piece == listMaterialItem.end() ? nullptr : *piece;
}

bool UI_PopupTranscendence::Has(ItemKind scroll) const {
  return std::ranges::any_of(listMaterialItem,
                             [scroll](const SharedItem& item) { return item->item_kind == scroll; });
}

void UI_PopupTranscendence::OnClick_Transcendence() {
  // Checks the piece and the price at the moment of the click, before anything is asked or sent.
  const SharedItem other = Sacrifice();
  if (!other) return ShowTooltipText("IDS_Inventory_Msg_ComposeNoSelect");
  const auto price = PriceOf(currentType, mainItem->grade);
  if (price && !price->CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  // The request needs unique ids, since two copies of the same item share their table id.
  const auto id = static_cast<std::uint64_t>(mainItem->GetUniqueID()),
             otherId = static_cast<std::uint64_t>(other->GetUniqueID());
  // ENCHANT has a request of its own, which carries the two ids but no type and no scroll flags.
  if (currentType == ENCHANT) {
    Request_Inven_Item_Transcend_Enchant request(CM_INVEN_ITEM_TRANSCEND_ENCHANT);
    request.nItemDBIndex = id;
    request.nMaterialItemDBIndex = otherId;
    // The lambda keeps its own copy of the request, because the local one is gone once this method
    // has returned.
    return AskToUseUp({other}, [request] { AskOnce(request, NoCallbacks()); });
  }
  Request_Inven_Item_Transcend request(CM_INVEN_ITEM_TRANSCEND);
  request.nType = static_cast<std::uint8_t>(currentType);
  request.nItemDBIndex = id;
  // The two flags only tell whether such a scroll is among the materials, not which one or how
  // many.
  request.nUseRateItem = Has(ItemKind::TRANSCENDENCE_RATE_SCROLL);
  request.nUseProtectItem = Has(ItemKind::TRANSCENDENCE_PROTECT_SCROLL);
  request.nMaterialItemDBIndex = otherId;
  AskToUseUp({other}, [request] { AskOnce(request, NoCallbacks()); });
}
