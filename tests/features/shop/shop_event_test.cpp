/*
 * Feeds sale packets to a running town and checks what the player sees of them, on the hub button
 * with its countdown and on the price labels of the open shop. Handle() delivers each packet as if
 * the server had sent it, and time passes only through Wait() and Frame(), so each check belongs
 * to a known moment of the countdown.
 */
#include "features/shop/shop_event.h"

#include "engine/widgets/label.h"
#include "features/shop/go_shop.h"
#include "features/shop/ui_store_manager.h"
#include "features/shop/ui_store_scroll_view_item.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "protocol/hero/buffs.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/status_tables.h"

using ShopEvents = TownGame;

// The second number of each entry is its seconds. Buff 2 starts with 4, so 3 seconds later the
// button says 00:00:01. After 4.5 seconds buff 1 has 45.5 of its 50 left, shown rounded up as
// 00:00:46.
TEST_F(ShopEvents, OneIsShownUntilItEndsAndThenTheNext) {
  const auto shown = [] { return RunningShopEvent() ? RunningShopEvent()->reference_id : 0; };
  Receive_Hero_SpecialBuff_Infos all(WorldMap_SM_Protocol::SM_HERO_SPECIALBUFF_INFOS);
  all.listBuffs = {{3, 9, 0}, {2, 4, 0}};
  all.count = 2;
  Handle(all);
  EXPECT_EQ(shown(), 2);
  Receive_Hero_SpecialBuff_Add added(WorldMap_SM_Protocol::SM_HERO_SPECIALBUFF_ADD);
  added.info = {1, 50, 0};
  Handle(added);
  EXPECT_EQ(shown(), 2);
  Wait(3);
  EXPECT_TRUE(TextAt("btn_ShopEvent/lbl_text").ends_with("00:00:01")) << TextAt("btn_ShopEvent/lbl_text");
  Wait(1.5);
  EXPECT_EQ(shown(), 1);
  EXPECT_TRUE(TextAt("btn_ShopEvent/lbl_text").ends_with("00:00:46")) << "it ran while it waited";
  EndShopEvent(1);
  Frame(2);
  EXPECT_FALSE(IsShown("btn_ShopEvent"));
}

TEST_F(ShopEvents, AButtonShowsThePriceOfTheSale) {
  constexpr std::int32_t draws = 13, elevenCards = 13002, discount = 1;
  CommonMethod::GoShop(false, draws);
  ASSERT_TRUE(InTime([] { return IsShown("UI_StoreRenewal_KW"); }));
  const auto goods = StoreData::Find(elevenCards);
  // Compares with the bare digits, so a label with separators or a currency sign wouldn't match.
  const auto isOnButton = [](std::int64_t price) {
    return std::ranges::any_of(
        UI_StoreManager::instance->Object().GetAllBelow<UI_StoreScrollViewItem>(), [price](const auto& row) {
          return row->Object().Find("Buy/LabelCost")->template Get<Label>()->Text() == std::to_string(price);
        });
  };
  Frame(5);
  const std::int64_t usual = AskedFor(*goods).amount;
  EXPECT_TRUE(isOnButton(usual));
  Receive_Hero_SpecialBuff_Add sale(WorldMap_SM_Protocol::SM_HERO_SPECIALBUFF_ADD);
  sale.info = {discount, 50, 0};
  // The sale arrives while the shop is open, so the labels have to follow without the window being
  // opened again.
  Handle(sale);
  Frame(5);
  EXPECT_LT(AskedFor(*goods).amount, usual);
  EXPECT_TRUE(isOnButton(AskedFor(*goods).amount));
}
