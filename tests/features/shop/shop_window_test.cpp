/*
 * Plays through the shop window as a player does: opening it at a category, scrolling, touching
 * goods, confirming and paying. The fixture opens the shop over a running town, and the tests then
 * compare the window's texts and the balance in UserInfo with what the practice server has
 * granted. Purchases are answered later, so a test waits for IsBought() before it reads a balance.
 * Some tests first make the server late or unwilling, or start an event on it.
 */
#include "app/developer/look_check.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/tap_target.h"
#include "features/shop/go_shop.h"
#include "features/shop/ui_store_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "practice/world/debug_commands.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/top_bar.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr std::string_view window = "UI_StoreRenewal_KW", card = "ScrollViewType2/StoreScrollViewItemType2KW";
constexpr std::string_view confirm = "Popup_BuyItem/Frame/ButtonConfirm";

class ShopWindow : public TownGame {
 public:
  // The bag gets 1000 places so that room in it doesn't limit the many purchases. If the town
  // fails to start, the assertion leaves before the player is touched.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Client().player->Leader().bag.size = 1000;
  }
  // A failed assertion here leaves only this helper, not the test that called it. The frames after
  // it give the window time to lay out its goods.
  void Open(int category) {
    CommonMethod::GoShop(false, category);
    ASSERT_TRUE(InTime([] { return bool(Store()); }));
    Frame(3);
  }
  // Empty while no shop is open, so the waiting conditions test it before they read a member.
  static Ref<UI_StoreManager> Store() { return UI_StoreManager::instance; }
  // Touches the product's card.
  static void Touch(int goods) {
    // Calls the window's handler directly, so the card needn't be the first one or scrolled into
    // view, as it must be for Tap(card).
    Store()->EventClickedBuyItemButton(StoreData::Find(goods));
    Frame(2);
  }
  static std::int64_t Crystals() { return UserInfo::instance().GetCrystal(); }
  // True whenever no purchase awaits its answer. That includes a refused purchase and the time
  // before any was sent, so it tells that the exchange is over, not that it succeeded.
  static bool IsBought() { return !IsAsked(CM_SHOP_BUY); }
};

} // namespace

TEST_F(ShopWindow, ShowsTheGoodsOfEachCategoryAtOnce) {
  Open(-1);
  for (const auto* row : TableManager::instance->tableDataShopCategory.GetDatas()) {
    if (StoreData::GoodsOf(row->category_id).empty()) continue;
    SCOPED_TRACE(row->category_id);
    // Switches the category within the open window. Setting the field alone isn't relied on to
    // redraw the list, hence Refresh().
    Store()->selected_category = row->category_id;
    Store()->Refresh();
    Frame(3);
    // Display type 1, for example, gives ScrollView/ScrollViewType1/StoreScrollViewItemType1. Type
    // 2 has cards with a name of their own, which is why the check below takes the constant
    // instead.
    const std::string list =
        fmt::format("ScrollView/ScrollViewType{0}/StoreScrollViewItemType{0}", row->display_type);
    EXPECT_TRUE(IsShown(row->display_type == 2 ? card : list));
    ExpectGoodLooks(window);
    const auto& first = *StoreData::GoodsOf(row->category_id).front();
    EXPECT_TRUE(FindText(Text(first.title, CommonMethod::GetCommaText(first.product_amount))));
  }
}

TEST_F(ShopWindow, ShowsOnWhichSideThereAreMoreGoods) {
  constexpr std::string_view left = "ScrollView/SpriteLeft", right = "ScrollView/SpriteRight";
  Open(23);
  EXPECT_TRUE(IsShown(right) && !IsShown(left));
  // Fraction 1 is the far right end, where only the left arrow may remain.
  FindShown("ScrollViewType2")->Get<ScrollView>()->SetFraction({1, 0});
  Frame(2);
  EXPECT_TRUE(IsShown(left) && !IsShown(right));
  // Each tap moves the list some way back, and the wait lets it come to rest before the arrow is
  // looked at again. The loop ends at the start of the list, where the left arrow goes.
  while (IsShown(left)) {
    Tap(left);
    Wait(1);
  }
  Tap(right);
  Wait(1);
  EXPECT_TRUE(IsShown(left));
}

// The place is the scrolled fraction: 0 at the start, more once the list has moved to the
// requested item. The purchase has to bring it back to exactly 0.
TEST_F(ShopWindow, ScrollsToAMissingItemAndBackToTheStartAfterAPurchase) {
  constexpr int tickets = 21, restorationTicket = 58001007;
  const auto place = [] { return FindShown("ScrollViewType2")->Get<ScrollView>()->Fraction().x; };
  OpenShopAt(tickets, restorationTicket);
  ASSERT_TRUE(InTime([] { return bool(Store()); }));
  Frame(5);
  EXPECT_GT(place(), 0);
  Touch(21009);
  Tap(confirm);
  ASSERT_TRUE(InTime(IsBought));
  Frame(3);
  EXPECT_EQ(place(), 0);
}

// In KW, the townspeople's products have a window of their own, which closes for the shop.
TEST_F(ShopWindow, LeadsFromTownspeopleInKwToTheCurrencyThatIsTouched) {
  constexpr int guildGoods = 8;
  PlayInKw();
  Open(guildGoods);
  OpenShopAt(goldCategory);
  EXPECT_TRUE(InTime([] { return Store() && Store()->selected_category == goldCategory; }));
}

TEST_F(ShopWindow, KeepsTheChatAwayWhateverEndsOverIt) {
  EXPECT_TRUE(IsShown("UI_Chatting/Panel_Simple"));
  Open(-1);
  // Something else that ends asks for the chat again while the shop is still open. The chat must
  // wait until the shop itself closes.
  HideChat(false);
  EXPECT_FALSE(IsShown("UI_Chatting/Panel_Simple"));
  Back();
  EXPECT_TRUE(IsShown("UI_Chatting/Panel_Simple"));
}

TEST_F(ShopWindow, BuysOnceWhateverIsTappedAndWhenever) {
  Open(23);
  const std::int64_t gold = UserInfo::instance().GetGold();
  for (int free = 0; free < 2; ++free) { // the first ones are free, so there is no question
    Tap(card);
    ASSERT_TRUE(InTime(IsBought));
    // Longer than the second for which a purchase blocks further input, so the next tap counts.
    Wait(1.2);
  }
  // Holds the next answer back, so that the taps and back keys below fall into the time when the
  // purchase is still under way.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_SHOP_BUY", 2});
  Tap(card);
  ExpectGoodLooks("Popup_BuyItem");
  // With the question open, the back key closes only the question. Nothing is bought, so the price
  // isn't taken for this first tap.
  Back();
  EXPECT_FALSE(IsShown("Popup_BuyItem"));
  Tap(card);
  Tap(confirm);
  Back(); // the back key is disabled for a second
  EXPECT_TRUE(IsShown(window));
  Wait(1.2);
  Back();
  EXPECT_FALSE(IsShown(window) || SupportManager::instance->IsPopup());
  ASSERT_TRUE(InTime(IsBought));
  // One paid purchase costs 250. The two free ones and the question that was dismissed cost
  // nothing.
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 250);

  Open(23);
  Tap(card);
  // The refused purchase must leave the gold alone and the window usable. The next one is paid, so
  // the total is 2 * 250 = 500 and not 750.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_SHOP_BUY"});
  Tap(confirm);
  ASSERT_TRUE(InTime(IsBought));
  Wait(1.2);
  Tap(card);
  Tap(confirm);
  ASSERT_TRUE(InTime(IsBought));
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 500);
}

TEST_F(ShopWindow, ClosesTheListOfAChoiceOnceOneIsBought) {
  constexpr int choiceTickets = 1000, gemChoice = 999;
  Open(choiceTickets);
  const std::int64_t crystals = Crystals();
  Touch(gemChoice);
  Tap("PanelSelectGoods/Frame/List/Grid/UI_StoreScrollViewItemSelectGoods(Clone)");
  Tap("PanelSelectGoods/Frame/BuyButton");
  EXPECT_TRUE(IsShown("PanelSelectGoods")) << "the player can still refuse and choose another one";
  Tap(confirm);
  // Confirming closes the list together with the question, while the shop behind them stays open.
  EXPECT_FALSE(IsShown("PanelSelectGoods"));
  ASSERT_TRUE(InTime(IsBought));
  EXPECT_EQ(Crystals(), crystals - 40);
  EXPECT_TRUE(IsShown(window));
}

TEST_F(ShopWindow, ShowsWhatAnEventLowersAndIsPaid) {
  // The event starts before the shop opens, so the price is lowered from the first look. The same
  // 9 has to appear on the button and leave the balance.
  practice::RunDebugCommand(server.world, "special-buff");
  Open(23);
  const std::int64_t crystals = Crystals();
  Touch(23005);
  EXPECT_EQ(TextAt("Popup_BuyItem/Frame/ButtonConfirm/Price"), "9");
  Tap(confirm);
  ASSERT_TRUE(InTime(IsBought));
  EXPECT_EQ(Crystals(), crystals - 9);
}

// A piece costs 50. Btn_Max gives 149 / 50 = 2 pieces, but never less than 1, even with 49 gold.
// With 100'000 gold it stops at 998, and two taps on plus reach only 999, as 999 * 50 = 49950
// shows.
TEST_F(ShopWindow, SellsAsManyPiecesAsAreAskedFor) {
  constexpr std::string_view cost = "Popup_BuyItem/Frame/ButtonConfirm/Price",
                             entry = "Popup_BuyItem/Frame/Count/Label_Count_Value";
  Open(31);
  Touch(31001);
  const auto most = [&](std::int64_t gold) {
    UserInfo::instance().SetGold(gold);
    Tap("Count/Btn_Max");
    return FindShown(entry)->Get<InputField>()->Text();
  };
  EXPECT_EQ(most(149), "2");
  EXPECT_EQ(most(49), "1");
  EXPECT_EQ(most(100'000), "998");
  EXPECT_EQ(TextAt(cost), "49900");
  Tap("Count/Btn_Plus");
  Tap("Count/Btn_Plus");
  EXPECT_EQ(TextAt(cost), "49950");
  Tap(entry);
  Type("25");
  EXPECT_EQ(TextAt(cost), "1250");
  UserInfo::instance().SetGold(100);
  Tap(confirm);
  EXPECT_EQ(FindShown(entry)->Get<InputField>()->Text(), "25"); // the popup stays open
  // Puts in a count below the smallest one. The minus button then has to bring it to 1 piece, for
  // 50, and not below zero.
  FindShown(entry)->Get<InputField>()->SetText("0");
  Tap("Count/Btn_Minus");
  EXPECT_EQ(TextAt(cost), "50");
}

TEST_F(ShopWindow, NamesTheStatsOfEquipmentOnlyIfAHeroCanWearIt) {
  for (const auto& [category, goods, start] :
       {std::tuple(11, 11006, "Gives other equipment much experience"), {21, 21012, "Health "}}) {
    Open(category);
    Touch(goods);
    EXPECT_THAT(TextAt("Popup_BuyItem/Frame/Info/LabelDesc"), testing::StartsWith(start));
    ExpectGoodLooks();
    CloseUIAll();
    Frame(3);
  }
}

// Each round buys 5 tickets at 10 and so costs 50 crystals. The first round uses up the limit, the
// event lifts it, and the second shows that the goods can be bought and sold out once more.
TEST_F(ShopWindow, SellsNothingThatIsSoldOutUnlessAnEventLiftsTheLimit) {
  constexpr int ticket = 21001, limit = 5, price = 10;
  Open(21);
  for (int time = 0; time < 2; ++time) {
    const std::int64_t crystals = Crystals();
    for (int count = 0; count < limit; ++count) {
      Touch(ticket);
      Tap(confirm);
      ASSERT_TRUE(InTime(IsBought));
      Wait(1.2);
    }
    EXPECT_EQ(Crystals(), crystals - limit * price);
    // The sixth touch must not even bring up the question.
    Touch(ticket);
    EXPECT_FALSE(IsShown("Popup_BuyItem"));
    // The limit is lifted only once, so the test ends after the second round.
    if (time > 0) break;
    Back();
    practice::RunDebugCommand(server.world, "limit-reset");
    Frame(3);
    Tap("btn_ShopEvent");
    ASSERT_TRUE(InTime([] { return Store() && Store()->selected_category == 21; }));
    Frame(5);
    EXPECT_TRUE(FindText(Text("IDS_Shop_SoldAgain")));
    // Touching the sold-out goods during the event now brings up an offer. Its second button
    // restores the limit, and the loop may buy again only when the remaining count is back at 5.
    Touch(ticket);
    TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
    const auto goods = StoreData::Find(ticket);
    ASSERT_TRUE(InTime([goods] { return StoreData::RemainValue(*goods) == goods->m_nLimitCount; }));
  }
}
