/*
 * Gives the market price window three dated prices, then none, and checks the changes, dates and
 * rows it shows.
 */
#include "features/shop/ui_market_price.h"

#include "kit/inventory_game.h"
#include "kit/look.h"
#include "kit/window_game.h"

using MarketPrice = WithWindows<InventoryGame>;

TEST_F(MarketPrice, RisesAndFallsFromDayToDay) {
  Interface(R"(<include template="Prefabs/OutGame/Store/StoreUI/MarketPrice" at="Market"/>)");
  Frame();
  // Times are seconds since 1970, oldest first, but Line01 shows the newest. From 100 to 110 is
  // +10%, from 110 to 99 is -10%, and the oldest day has nothing to compare with.
  const std::vector<UI_MarketPrice::Day> days{{0, 100}, {86'400, 110}, {172'800, 99}};
  UI_MarketPrice::instance->SetPopupBuyItemMarketPriceUI(98.5, days, true);
  Frame();
  EXPECT_EQ(TextAt("sprite_Line03/Label_fluct"), "0.00%");
  EXPECT_EQ(TextAt("sprite_Line02/Label_fluct"), "+10.00%");
  EXPECT_EQ(TextAt("sprite_Line01/Label_fluct"), "-10.00%");
  EXPECT_EQ(TextAt("sprite_Line01/Label_day"), "70.01.03");
  EXPECT_EQ(TextAt("sprite_marketprice/Label_fluct"), "98.5");
  ExpectGoodLooks("Market");
  UI_MarketPrice::instance->SetPopupBuyItemMarketPriceUI(3, {}, false);
  Frame();
  EXPECT_FALSE(IsShown("sprite_Line01"));
}
