/*
 * Lets the player set the count, price and password of an offer and sends it to the server.
 * RegisterPopupOpen takes the item and sets the starting values. One number pad serves both
 * fields: touching a field points the pad at it, and each typed number updates count or cost and
 * then all labels through ShowValues. The price is per piece, and MostCost ties its limit to the
 * count, so a change of count can lower the price. RegisterPopupEnterButtonClick checks the values
 * before the request is made.
 */
#include "gear/market/market_register.h"

#include "core/events/notices.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/counted_item.h"
#include "gear/market/trade_currency.h"
#include "gear/market/ui_market.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "protocol/shop/auction.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/number_pad.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(MarketRegister);

namespace {

// Row of the client commands in the tables. If its value is 1, offers can have a password.
constexpr std::int32_t passwordCommand = 3;

// Decides between two kinds of listing fee: a fixed number of some item, or an amount of gold that
// grows with the total.
bool HasFixedFee() {
  return SystemVariable(VariableId::hasFixedFee) == 1;
}

} // namespace

void MarketRegister::Describe(Kind<MarketRegister>& kind) {
  using Self = MarketRegister;
  kind.Widget("Frame/Item", &Self::registerItemIcon);
  kind.Widget("Frame/NumberPad", &Self::pad);
  kind.Widget("Frame/Count", &Self::countField);
  kind.Widget("Frame/Count/Value", &Self::countLabel);
  kind.Widget("Frame/Cost", &Self::costField);
  kind.Widget("Frame/Cost/Value", &Self::costLabel);
  kind.Widget("Frame/Cost/Icon", &Self::costIcon);
  kind.Widget("Frame/Total/Value", &Self::totalLabel);
  kind.Widget("Frame/Total/Icon", &Self::totalIcon);
  kind.Widget("Frame/Commission/Value", &Self::commissionLabel);
  kind.Widget("Frame/Commission/Icon", &Self::commissionImage);
  kind.Widget("Frame/SaleFee", &Self::saleFeeLabel);
  kind.Widget("Frame/Password", &Self::passwordGroup);
  kind.Widget("Frame/Password/Lock", &Self::passwordSprite);
  kind.Widget("Frame/Password/State", &Self::passwordLabel);
  kind.Operation("RegisterPopupClose", &Self::RegisterPopupClose);
  kind.Operation("RegisterPopupCountLabelClick", &Self::RegisterPopupCountLabelClick);
  kind.Operation("RegisterPopupCostLabelClick", &Self::RegisterPopupCostLabelClick);
  kind.Operation("RegisterPopupPasswordButtonClick", &Self::RegisterPopupPasswordButtonClick);
  kind.Operation("RegisterPopupEnterButtonClick", &Self::RegisterPopupEnterButtonClick);
}

void MarketRegister::RegisterPopupOpen(const SharedItem& newItem) {
  item = newItem;
  // The functions below use item without a check, so the popup must not open without one.
  if (!item) return;
  Object().SetActive(true);
  registerItemIcon->Show(item);
  // Starts with the whole stack. The count must be set before the cost, because MostCost() divides
  // by it.
  count = item->GetAmount();
  cost = std::min(GetNeedTradeMinCost(), MostCost());
  // Each offer starts without a password. If the group below is hidden, the player cannot switch
  // it on, so it stays off.
  needsPassword = false;
  passwordGroup->SetActive(CommandNumber(passwordCommand) == 1);
  if (const auto icon = TradeCurrencyIcon()) {
    CommonMethod::SetSprite(costIcon, *icon);
    CommonMethod::SetSprite(totalIcon, *icon);
  }
  // The icon is that of the item in which the fixed fee is paid; the gold fee keeps the image that
  // is already there.
  if (const std::int32_t fee = SystemVariable(VariableId::fixedFeeItem); HasFixedFee())
    CommonMethod::SetSprite(commissionImage,
                            GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(fee), fee));
  const std::int64_t least = GetNeedTradeMinCost();
  // Merchants only buy equipment that can be worn.
  const bool isForMerchants = item->equip_item && item->item_variety == ItemVariety::NORMAL;
  const std::string_view notice = isForMerchants ? "IDS_Trade_LeastPriceMerchants" : "IDS_Trade_LeastPrice";
  // The part about the least price is left out if the item has none; the percentage of the sale
  // fee is shown in both cases.
  saleFeeLabel->SetText((least > 0 ? Text(notice, CommonMethod::GetCommaText(least)) + " " : "") +
                        Text("IDS_Trade_SaleFee", SystemVariable(VariableId::saleFeePercent)));
  ShowPassword();
  // Selects the price as the first field to edit. This also fills all the number labels, because
  // Select ends with ShowValues.
  RegisterPopupCostLabelClick();
  backEntry.Open(UI_POPUP_STATE::MARKET_REGISTER_POPUP, {this, &MarketRegister::RegisterPopupCloseEvent});
}

// The least price for one piece. The tables are tried in turn and the first row with this id
// decides; an item found in none of them has no least price and gives 0.
std::int64_t MarketRegister::GetNeedTradeMinCost() const {
  const std::int32_t id = item->GetTableID();
  if (const auto* piece = EquipmentRow(id)) return piece->needTrade_Greenruby;
  if (const auto* material = MaterialRow(id)) return material->needTrade_Greenruby;
  const auto* stone = UpgradeItemRow(id);
  return stone ? stone->needTrade_Greenruby : 0;
}

// Keeps price times count within MAX_COST. If MAX_COST were 1000, 3 pieces could cost 333 each,
// 999 in total. A count of 0, which the pad may pass while the player types, is treated as 1 to
// avoid a division by zero.
std::int64_t MarketRegister::MostCost() const {
  return MAX_COST / std::max<std::int64_t>(count, 1);
}

// The fee in gold. A fixed fee is not paid in gold, so it counts as 0 here and the gold check
// before sending lets it pass.
std::int64_t MarketRegister::Commission() const {
  return HasFixedFee() ? 0 : TotalCost() * SystemVariable(VariableId::listingFee);
}

// Marks the chosen field and gives the other one its plain background.
void MarketRegister::Select(Ref<Button> field) {
  for (const auto& other : {countField, costField})
    other->SetSprite(Button::State::Normal, other == field ? "text_bg_15" : "text_bg_13");
  ShowValues();
}

void MarketRegister::RegisterPopupCountLabelClick() {
  pad->Edit(count, item->GetAmount(), [this](std::int64_t typed) {
    count = typed;
    // More pieces mean a lower limit for each. If MAX_COST were 1000, going from 2 pieces to 4
    // would cut a price of 500 to 250. Going back to 2 leaves it at 250.
    cost = std::min(cost, MostCost());
    ShowValues();
  });
  Select(countField);
}

void MarketRegister::RegisterPopupCostLabelClick() {
  // The limit is computed at the touch, so it takes account of a count that was typed before.
  pad->Edit(cost, MostCost(), [this](std::int64_t typed) {
    cost = typed;
    ShowValues();
  });
  Select(costField);
}

void MarketRegister::ShowValues() {
  countLabel->SetText(CommonMethod::GetCommaText(count));
  costLabel->SetText(CommonMethod::GetCommaText(cost));
  totalLabel->SetText(CommonMethod::GetCommaText(TotalCost()));
  // With a fixed fee, the label shows how many of the fee items are due, not an amount of gold.
  commissionLabel->SetText(HasFixedFee() ? std::to_string(SystemVariable(VariableId::fixedFeeCount))
                                         : CommonMethod::GetCommaText(Commission()));
}

void MarketRegister::RegisterPopupPasswordButtonClick() {
  needsPassword = !needsPassword;
  ShowPassword();
}

// Shared by the opening and the password button, so that the lock and its text agree with
// needsPassword.
void MarketRegister::ShowPassword() {
  passwordSprite->SetName(needsPassword ? "btn_lock_item_02" : "btn_lock_item_01");
  passwordLabel->SetText(
      Text(needsPassword ? "IDS_Trade_Buy_Register_Waiting_Message" : "IDS_Trade_Buy_Register_Wait_Desc"));
}

// The checks run in order and the first that fails shows its message and sends nothing. Nothing
// typed is changed, so the player can correct it.
void MarketRegister::RegisterPopupEnterButtonClick() {
  const std::int64_t least = GetNeedTradeMinCost();
  if (count < 1) return ShowTooltipText("IDS_Trade_Foronceitemonly_msg");
  if (cost < 1) return ShowTooltipText("IDS_Trade_Plsitemcost_msg");
  if (UserInfo::instance().GetGold() < Commission()) return ShowTooltipText("IDS_Trade_tooshortcost_msg");
  // Both values are for one piece: with a least price of 50, a price of 49 is refused however many
  // pieces are offered.
  if (cost < least)
    return CommonMethod::CreateEventOpenTooltip(
        Text("IDS_Trade_GreenRuby_Minimum_KW", std::to_string(least)));
  // Equipment and skill books are named by their own unique id, stacks by their table id plus a
  // count; the id that does not apply is 0. The handler of the answer relies on this: it removes
  // an item from the bag only if nItemDBIndex is not 0.
  const bool isUnique = item->equip_item || item->skill_book;
  Request_AuctionRegister request(WorldMap_CM_Protocol::CM_AUCTION_REGISTER);
  request.sinfo = {.nItemDBIndex = isUnique ? static_cast<std::uint64_t>(item->GetUniqueID()) : 0,
                   .nItemDb = isUnique ? 0 : static_cast<std::uint32_t>(item->GetTableID()),
                   .nItemQty = static_cast<std::uint16_t>(count),
                   .bNeedPassword = needsPassword,
                   .nUserSellPrice = static_cast<std::uint32_t>(TotalCost())};
  AskOnce(request, UI_Market::ReadsAnew(false));
}
