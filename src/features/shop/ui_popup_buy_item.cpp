/*
 * Shows one offer with its price, lets the player set a number and hands both to UI_StoreManager
 * when he confirms. Open has to come first, because the other methods read the goods that it
 * stores. The buttons and the typed text both lead to SetCountText, which limits the number and
 * works out the price again. Refresh repeats this for the current number, for example after the
 * wallet's balance has arrived.
 */
#include "features/shop/ui_popup_buy_item.h"

#include <charconv>

#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/shop/goods_contents.h"
#include "features/shop/goods_price.h"
#include "features/shop/shop_event.h"
#include "features/shop/ui_market_price.h"
#include "features/shop/ui_store_manager.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PopupBuyItem);

namespace {

constexpr std::int32_t mostAtOnceCommand = 82;
constexpr int usualMostAtOnce = 999, usualMostByButton = 998; // limits if the tables don't set one

} // namespace

void UI_PopupBuyItem::Describe(Kind<UI_PopupBuyItem>& kind) {
  using Self = UI_PopupBuyItem;
  kind.Widget("Frame/LabelTitle", &Self::title);
  kind.Widget("Frame/Info/LabelName", &Self::name);
  kind.Widget("Frame/Info/LabelDesc", &Self::desc);
  kind.Widget("Frame/Info/SpriteIcon", &Self::icon);
  kind.Widget("Frame/ButtonConfirm", &Self::confirm);
  kind.Widget("Frame/ButtonConfirm/Price", &Self::price);
  kind.Widget("Frame/MarketPrice", &Self::marketPrice);
  kind.Widget("Frame/MarketPrice/LabelName", &Self::nameBelowPrices);
  kind.Widget("Frame/Count", &Self::countGroup);
  kind.Widget("Frame/Count/Label_Count_Value", &Self::entry);
  kind.Operation("OnClickConfirmPopupBuyItemInfo", &Self::OnClickConfirmPopupBuyItemInfo);
  kind.Operation("OnClickClosePopupBuyItemInfo", &Self::OnClickClosePopupBuyItemInfo);
  kind.Operation("OnClickMinCount", &Self::OnClickMinCount);
  kind.Operation("OnClickMaxCount", &Self::OnClickMaxCount);
  kind.Operation("OnClickMinus", &Self::OnClickMinus);
  kind.Operation("OnClickPlus", &Self::OnClickPlus);
}

void UI_PopupBuyItem::OnCreate() {
  // Goods paid in tokens can't be confirmed until the store manager knows the wallet. For other
  // goods the wallet isn't looked at.
  confirm->AllowWhile([this] { return !IsPaidInTokens() || UI_StoreManager::instance->KnowsWallet(); });
  entry->change.Add(*this, [this] { OnChangeCount(); });
}

void UI_PopupBuyItem::Open(const StoreData::Goods& asked) {
  goods = asked;
  // Must come before Refresh, which returns at once while the object is inactive.
  Object().SetActive(true);
  for (const auto& label : {name, nameBelowPrices})
    label->SetText(Text(goods->title, CommonMethod::GetCommaText(goods->product_amount)));
  const std::int32_t wornFrom = WornFrom(goods->product_id);
  desc->SetText(DescriptionOf(*goods) + (wornFrom > 0 ? "/n" + Text("IDS_UseUp_WornFrom", wornFrom) : ""));
  const auto* package = goods->category >= StoreData::MISSION_PACKAGE_CATEGORY_INDEX
                            ? StoreData::PackageOf(goods->mission_package_id)
                            : nullptr;
  CommonMethod::SetSprite(icon, package ? package->packageImage : goods->icon);
  // Goods outside the token store pass 0 in place of their product, because Ask would read that id
  // as a currency.
  marketPrice->Ask(goods->category == StoreData::FERLSTORE_CATEGORY ? goods->product_id : 0);
  countGroup->SetActive(IsByThePiece());
  // Set before Refresh writes it to the field, so that the number chosen for earlier goods isn't
  // carried over.
  count = 1;
  Refresh();
  entry->Suggest(entry->Text());
  Stack(UI_POPUP_STATE::STOREITEM_INFO, {this, &UI_PopupBuyItem::Close});
}

void UI_PopupBuyItem::Refresh() {
  if (!Object().Active()) return;
  const bool isLowered = CheckShopEventType(*goods) == SpecialEventBuffType::DISCOUNT;
  title->SetText(Text(isLowered ? RunningShopEvent()->buffName : "IDS_System_ShopBuyTitle"));
  SetCountText(count);
  // Must follow SetCountText, which updates the price that Asked returns and writes it without
  // separators. This line replaces that text, such as 12500 with 12,500.
  WriteCost(CommonMethod::GetCommaText(price->Asked().amount));
}

void UI_PopupBuyItem::Close() {
  Unstack();
  Object().SetActive(false);
}

void UI_PopupBuyItem::OnClickConfirmPopupBuyItemInfo() {
  // Stay open, so that the player can choose a smaller number.
  if (!price->CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  OnClickClosePopupBuyItemInfo();
  // Closing clears neither the goods nor the number, so both can still be passed on. A number of 0
  // stands for goods that aren't sold by the piece.
  UI_StoreManager::instance->BuyItem(goods, IsByThePiece() ? count : 0);
}

// The smaller limit wins: with 50 allowed at once and 3 remaining, the result is 3. It can be 0
// when nothing remains, so SetCountText raises its upper bound to 1.
int UI_PopupBuyItem::MostCount(int usual) const {
  const int most = CommandNumber(mostAtOnceCommand).value_or(usual);
  return goods->IsLimited() ? std::min(StoreData::RemainValue(*goods), most) : most;
}

// Sets the highest number that the player can pay.
void UI_PopupBuyItem::OnClickMaxCount() {
  const Cost one = AskedFor(*goods);
  const std::int64_t most = MostCount(usualMostByButton);
  // Whole units only: 2500 held at a price of 300 gives 8. A price of 0 skips the division and
  // gives the limit. If the player can't pay for even one, the result is 0, which SetCountText
  // turns into 1.
  SuggestCount(one.amount > 0 ? std::min(one.Held() / one.amount, most) : most);
}

// Sets the number and shows the price. This price has no thousands separators, unlike the first one that the
// popup shows.
void UI_PopupBuyItem::SetCountText(std::int64_t wanted) {
  // The number is limited while it still has 64 bits, so a huge entry can't wrap around in the
  // conversion to int. The inner max keeps the upper bound from falling below 1, which std::clamp
  // requires.
  count = static_cast<int>(std::clamp<std::int64_t>(wanted, 1, std::max(MostCount(usualMostAtOnce), 1)));
  entry->SetText(std::to_string(count));
  price->Show(AskedFor(*goods, count));
  WriteCost(std::to_string(price->Asked().amount));
}

void UI_PopupBuyItem::SuggestCount(std::int64_t wanted) {
  SetCountText(wanted);
  entry->Suggest(entry->Text());
}

// Shows the price. If the player pays with items, also shows how many he has.
void UI_PopupBuyItem::WriteCost(const std::string& amount) {
  // Token prices have their own display with the wallet's balance, so the amount passed in isn't
  // used for them.
  if (IsPaidInTokens())
    return price->ShowTokens(goods->GetFerlStoreCostValue(), UI_StoreManager::instance->WalletBalance());
  price->Object().Get<Label>()->SetText(goods->ticket_id != 0 ? ItemCostText(price->Asked().Held(), amount)
                                                              : amount);
}

void UI_PopupBuyItem::OnChangeCount() {
  const std::string& typed = entry->Text();
  std::int64_t number = 0;
  // On empty, unreadable or overflowing text from_chars leaves the number at 0, which the next
  // line turns into 1. Digits before other characters still count, so "12a" gives 12.
  std::from_chars(typed.data(), typed.data() + typed.size(), number);
  if (number < 1) return SuggestCount(1); // the player has emptied the field, and types the next number
  // Typing 5000 with a limit of 999 rewrites the field as 999. If that write reports a change too,
  // the number already equals count and the handler stops here.
  if (number != count) SetCountText(number);
}
