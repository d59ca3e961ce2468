/*
 * Shows what a buy button costs, as plain words or through the Price widget. Real money goes
 * through Say like any other text, and the remaining cost types go to the widget. Both paths hide
 * the other part, so a reused button never shows two prices.
 */
#include "features/shop/goods_price.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "features/shop/shop_event.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(GoodsPrice);

std::string MoneyText(std::int64_t amount) {
  return (IsKwEdition() ? "￦" : GameOption::GetNationCashCode()) + CommonMethod::GetCommaText(amount);
}

// The code in brackets colours the held number and [-] ends the colour: 3 held at a cost of 10
// reads "3 / 10".
std::string ItemCostText(std::int64_t held, std::string_view cost) {
  return fmt::format("[BFFFB0]{}[-] / {}", held, cost);
}

void GoodsPrice::Describe(Kind<GoodsPrice>& kind) {
  kind.Widget("Price", &GoodsPrice::price);
  kind.Widget("Words", &GoodsPrice::words);
}

void GoodsPrice::Show(const StoreData::StoreItem& goods) {
  if (goods.GetCostType() == StoreData::CostType::Cash) return Say(MoneyText(goods.GetCostValue()));
  SetShown(words, false);
  SetShown(price, true);
  price->Show(AskedFor(goods));
}

void GoodsPrice::Say(std::string_view text) {
  SetShown(price, false);
  SetShown(words, true);
  words->SetText(text);
}
