/*
 * Plays the market through its window against a practice server and compares what the player sees
 * with what the server holds. The fixture opens the market before each test, and a test arranges
 * its case by changing the server's offers and bag directly, then taps widgets or calls the
 * popup's button handlers. Answers take time, and Misbehave can make them late or lose them, so
 * most checks follow a wait. Bag and wealth exist at the client and at the server, and a trade is
 * right when both agree again.
 */
#include "practice/market/market.h"
#include "app/developer/look_check.h"
#include "core/settings/game_option.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/tap_target.h"
#include "gear/bag/ui_char_management.h"
#include "gear/market/market_inven.h"
#include "gear/market/market_item_popup.h"
#include "gear/market/market_opening.h"
#include "gear/market/market_proceeds.h"
#include "gear/market/market_register.h"
#include "gear/market/ui_market.h"
#include "gear/market/ui_market_kestrix_trading_page.h"
#include "gear/market/ui_market_list_item.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "practice/world/debug_commands.h"
#include "protocol/shop/token_wallet.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/widgets/ui_utility.h"

namespace {

using enum WorldMap_CM_Protocol;
using practice::Fault, practice::Offer;

constexpr std::int32_t ore = 52001001, plainSword = 11011001;

// The market's window against the practice server.
class MarketWindow : public TownGame {
 public:
  // A failed ASSERT inside a called function leaves just that function, so the macro is needed to
  // stop here if the town could not be set up.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    GameOption::instance->isShowP2EUI = true;
    Open();
  }
  // Returns once the first row is visible, so the first search has already been sent and answered.
  // Tests that count searches therefore compare with a count taken at their start.
  void Open() {
    ::Open(Page::Market);
    window = SupportManager::instance->Object().GetBelow<UI_Market>();
    ASSERT_TRUE(window);
    ASSERT_TRUE(InTime([] { return IsShown("Center/List/0"); }));
  }

  practice::Market& Market() { return practice::MarketOf(server.world, *Client().player); }
  practice::Bag& ServersBag() { return Client().player->Leader().bag; }
  // Returns a reference into the server's own table, so a test that changes the offer changes what
  // the server trades. The first match in the table's order wins, and having none throws, which
  // ends the test before a wrong offer can be used.
  Offer& Find(const auto& isMeant) {
    for (auto& [id, offer] : Market().offers) {
      if (isMeant(offer)) return offer;
    }
    throw std::runtime_error("there is no such offer");
  }
  bool IsOwn(const Offer& offer) { return offer.seller == Client().player; }

  // A popup for an offer ignores touches for half a second.
  static constexpr double secondsOfLateTouches = 0.6;

  // Does what the player does in the window, until the request is sent.
  void Buy(const Offer& offer) {
    CSPACKET_AUCTION_ITEM_INFO record;
    record.nAuctionIdx = offer.id;
    record.nSellPrice = offer.price;
    // The client learns whether there is a password but not its number, so the popup has to ask
    // the player for it.
    record.bPassword = offer.password != 0;
    window->itemPopup->Open(MakeItem(offer.Item()), record);
    window->itemPopup->ItemPopupBuyButtonClick();
  }
  // Nothing is typed into the register popup, so the offer goes out with the count and price that
  // the popup starts with.
  void Sell(const SharedItem& item) {
    ASSERT_TRUE(item);
    window->itemPopup->Open(item);
    window->itemPopup->ItemPopupRegisterButtonClick();
    window->Object().GetBelow<MarketRegister>()->RegisterPopupEnterButtonClick();
  }
  void SellSword() {
    // The server's bag gets the sword first, because that gives it the uniqueID under which the
    // client then stores it. No message passes between the two here, so leaving out either half
    // would make the bags differ.
    CSPACKET_EQUIPITEMINFO& sword = ServersBag().AddPiece(plainSword);
    GameItem::instance->AddInventoryItemData(std::vector{sword});
    Sell(GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(sword.uniqueID)));
  }
  // Returns one of the player's own offers, either on sale or sold.
  Offer& Own(bool sold) {
    // An offer counts as on sale while it has no buyer, and as sold from then until it is settled.
    // If the wanted kind is missing, a sword is put up, with a second for the request to arrive,
    // and for a sold one the debug command then brings the buyer.
    const auto isMeant = [&](const Offer& offer) {
      return IsOwn(offer) && (sold ? offer.buyer && !offer.isSettled : !offer.buyer);
    };
    if (std::ranges::none_of(Market().offers | std::views::values, isMeant)) {
      SellSword();
      Wait(1);
      if (sold) practice::RunDebugCommand(server.world, "market-sale");
    }
    return Find(isMeant);
  }

  // Compares both bags by count and by content, since each finds what the other misses: an item
  // the client lost fails the lookup, while one that the client alone has shows up in the count.
  // Stacks are also compared by amount, because a stack of 4 instead of 5 is still one entry.
  bool HasWhatTheServerHas() {
    const practice::Hero& hero = Client().player->Leader();
    GameItem& bag = *GameItem::instance;
    const auto isHeld = [&bag](const auto& entry) {
      return bag.GetInventoryItem(static_cast<std::int64_t>(entry.first)) != nullptr;
    };
    const auto isSame = [&bag](const auto& entry) {
      return std::cmp_equal(bag.GetItemAmount_UniqueID(entry.first), entry.second.item_qty);
    };
    const auto sameWealth = [&hero](WealthType type) {
      return std::cmp_equal(UserInfo::instance().GetGoods(type), hero.purse.Amount(type));
    };
    return std::cmp_equal(bag.GetInventoryAllItemCount(), hero.bag.Entries()) &&
           std::ranges::all_of(hero.bag.pieces, isHeld) && std::ranges::all_of(hero.bag.books, isHeld) &&
           std::ranges::all_of(hero.bag.stacks, isSame) && sameWealth(WealthType::Gold) &&
           sameWealth(WealthType::Crystal);
  }

  // Turns false when the window is gone, which tests use to see that it closed. Open has to run
  // again before it is used after that.
  Ref<UI_Market> window;
};

} // namespace

TEST_F(MarketWindow, LosesAndDoublesNothingWhateverBecomesOfTheAnswer) {
  // Pairs a request with the steps that send it. The steps run once for each of the five kinds of
  // answer, so they look up an offer anew each time instead of keeping one that was already
  // traded.
  struct Deal {
    WorldMap_CM_Protocol request;
    std::function<void()> ask;
  };
  const auto isForeign = [this](const Offer& offer) {
    // A password would put a question between the tap and the request, and the request is expected
    // right after the tap.
    return offer.IsOnSale() && offer.password == 0 && !IsOwn(offer) &&
           offer.price < 500; // so that the player can pay for five of these offers
  };
  // Buying is tried with equipment, ore and a book because HasWhatTheServerHas checks pieces,
  // stacks and books separately.
  const Deal deals[] = {
      {CM_AUCTION_BUY,
       [&] { Buy(Find([&](const Offer& offer) { return isForeign(offer) && offer.piece.itemID != 0; })); }},
      {CM_AUCTION_BUY,
       [&] { Buy(Find([&](const Offer& offer) { return isForeign(offer) && offer.Item() == ore; })); }},
      {CM_AUCTION_BUY,
       [&] { Buy(Find([&](const Offer& offer) { return isForeign(offer) && offer.book.nID != 0; })); }},
      {CM_AUCTION_REGISTER, [&] { SellSword(); }},
      {CM_AUCTION_REGISTER,
       [&] { Sell(GameItem::instance->GetInventoryItem(ServersBag().stacks.rbegin()->first)); }},
      {CM_AUCTION_UNREGISTER,
       [&] {
         CSPACKET_AUCTION_MYITEM_INFO record; // this offer has ended, so there is no question
         record.nAuctionIdx = Own(false).id;
         window->itemPopup->UnRegisterItem(record);
       }},
      {CM_AUCTION_SETTLEUP,
       [&] {
         CSPACKET_AUCTION_SOLDITEM_INFO record;
         record.nAuctionIdx = Own(true).id;
         window->itemPopup->Open(MakeItem(plainSword), record);
         window->itemPopup->ItemPopupSoldButtonClick();
       }},
  };
  // The empty kind comes first and shows that each trade works without a fault. With seven deals
  // this makes 35 rounds.
  for (const auto kind :
       {std::optional<Fault::Kind>(), std::optional(Fault::Kind::denied), std::optional(Fault::Kind::late),
        std::optional(Fault::Kind::missing), std::optional(Fault::Kind::dropped)}) {
    for (const Deal& deal : deals) {
      std::string name = NameOf(deal.request);
      SCOPED_TRACE(fmt::format("{} {}", kind ? NameOf(*kind) : "", name));
      // Own may have to sell a sword first, which sends requests of its own. Doing this before the
      // fault is set and the requests are counted keeps them out of the measurement; the call
      // inside ask then finds the offer ready.
      if (deal.request == CM_AUCTION_UNREGISTER) Own(false);
      if (deal.request == CM_AUCTION_SETTLEUP) Own(true);
      ASSERT_TRUE(Within(10, [this] { return HasWhatTheServerHas(); }));
      // A denial concerns the request, while the other faults concern its answer. Replacing the
      // one letter turns CM_AUCTION_BUY into SM_AUCTION_BUY.
      if (kind != Fault::Kind::denied) name.replace(name.find("CM_"), 1, "S");
      if (kind) server.world.Misbehave({*kind, name});
      const int heard = server.world.TimesReceived(deal.request);
      deal.ask();
      EXPECT_TRUE(IsAsked(deal.request));
      // The window closes while the answer is still on its way, so the bag has to be updated
      // without it.
      if (kind == Fault::Kind::late) window->BackButtonClick();
      if (kind == Fault::Kind::dropped) {
        ASSERT_TRUE(InTime([] { return TakeExitPopup() == EXIT_POPUP_TYPE::RECONNECT; }));
        WorldMap_PacketManager::instance->DefaultReconnect();
        // The comparison below reads the server's side through Client().player, so a player has to
        // be back in the world first.
        ASSERT_TRUE(Within(20, [this] { return !std::ranges::empty(server.world.Playing()); }));
      }
      EXPECT_TRUE(Within(60, [&] { return !IsAsked(deal.request) && HasWhatTheServerHas(); }, 0.1));
      // Exactly one more, whatever happened to the answer: asking a second time could make the
      // same trade twice.
      EXPECT_EQ(server.world.TimesReceived(deal.request), heard + 1);
      if (kind == Fault::Kind::missing && deal.request == CM_AUCTION_SETTLEUP)
        EXPECT_FALSE(IsShown("ItemPopup/Body")) << "it may be settled";
      // Going back or reconnecting may have closed the window, and the next deal needs one.
      if (!window) Open();
    }
  }
}

TEST_F(MarketWindow, AScenesEndClosesTheProceedsWithoutAWord) {
  // The player's Back leads to a message, while the end of the scene must not. The round with
  // AllClose comes last because it takes the market's window with it.
  for (const bool sceneEnds : {false, true}) {
    window->Object().GetBelow<MarketProceeds>(true)->Show(1'000, 950);
    Frame(2);
    sceneEnds ? AllClose() : Back();
    Frame(3);
    EXPECT_EQ(IsShown("UI_TitlePopup_OneButton"), !sceneEnds);
    if (!sceneEnds) Back();
  }
  EXPECT_FALSE(window);
}

TEST_F(MarketWindow, NoLockedPieceIsOffered) {
  GameItem& bag = *GameItem::instance;
  const CSPACKET_EQUIPITEMINFO& sword = ServersBag().AddPiece(plainSword);
  bag.AddInventoryItemData(std::vector{sword});
  const auto offered = [this] {
    window->Object().GetBelow<MarketInven>(true)->OpenInven();
    return std::stoi(TextAt("Taps/Btn_Weapon/LB_Count"));
  };
  // This count includes the new sword and whatever weapons the bag held before, so the test
  // expects one fewer after the lock and not a fixed number.
  const int before = offered();
  bag.KeepLock(static_cast<std::int64_t>(sword.uniqueID), true);
  EXPECT_EQ(offered(), before - 1);
  Frame(3);
  EXPECT_FALSE(IsShown("InvenPopup/Empty/Label"));
  // Locks the weapons that are left, so that the list becomes empty by locks alone while the bag
  // stays full.
  for (const SharedItem& weapon : UI_CharManagement::instance->SortListData(ItemCategory::ARMS))
    bag.KeepLock(weapon->GetUniqueID(), true);
  EXPECT_EQ(offered(), 0);
  Frame(3);
  EXPECT_TRUE(IsShown("InvenPopup/Empty/Label"));
  ExpectGoodLooks("InvenPopup");
}

TEST_F(MarketWindow, TradersDealInNoEquipmentThatCantBeWorn) {
  constexpr std::int32_t sealedSword = 11003004;
  practice::Offer offer;
  offer.piece = ServersBag().AddPiece(sealedSword);
  // The offer is handed to the trader directly, without the window. A missing buyer afterwards
  // means that the trader refused it.
  practice::SellToTrader(Market(), offer);
  EXPECT_FALSE(offer.buyer);
  // The rule holds in the other direction too: the market's own offers may not contain this sword.
  EXPECT_EQ(std::ranges::count(Market().offers | std::views::values, sealedSword, &Offer::Item), 0);
}

TEST_F(MarketWindow, PagesFollowTheOrderThatWasChosen) {
  // The commas have to go because atoi stops at the first one and would read "1,200" as 1.
  const auto price = [](int row) {
    std::string text = TextAt(fmt::format("Center/List/{}/Cost/txt_Cost", row));
    std::erase(text, ',');
    return std::atoi(text.c_str());
  };
  const auto heard = [this] { return server.world.TimesReceived(CM_AUCTION_SEARCH); };
  ExpectGoodLooks("UI_MarketKW(Clone)");
  const int before = heard();
  Tap("Buy/Category/View/Table/3"); // too soon after the first request: sends nothing
  EXPECT_EQ(heard(), before);
  EXPECT_FALSE(IsShown("Buy/Category/View/Table/4")); // stays closed, because its offers aren't listed
  Wait(1);
  Tap("Buy/Category/View/Table/3");
  Wait(1);
  EXPECT_TRUE(IsShown("Buy/Category/View/Table/4"));
  EXPECT_EQ(heard(), before + 1);

  window->Object()
      .Find("Panel_Main/Body/Center/LBItemSort")
      ->Get<ChoiceList>()
      ->Choose("IDS_Auction_Dropdown_Price_Low");
  Wait(0.5);
  const int cheapest = price(0);
  // Rising prices are checked within the page by its first two rows, and across pages by the first
  // row of the next one.
  EXPECT_LE(cheapest, price(1));
  Tap("Pages/btn_Right");
  Wait(0.5);
  EXPECT_GE(price(0), cheapest);
  // The three searches are the category, the new order and the next page. The tap that came too
  // soon adds none.
  EXPECT_EQ(heard(), before + 3);

  // A tap on an offer doesn't open the one that the next page shows in its place.
  server.world.Misbehave({Fault::Kind::late, "SM_AUCTION_SEARCH", 1});
  Tap("Pages/btn_Left");
  // The finger goes down on the old page and is lifted after the late answer has replaced it.
  Press("Center/List/0");
  Wait(2);
  Release();
  Frame(3);
  EXPECT_FALSE(IsShown("ItemPopup/Body"));
  Tap("Pages/btn_Right");
  Wait(0.5);

  // The list of another tab never appears here, and the old list returns with its tab.
  const int dearer = price(0);
  // The two taps follow each other without a wait, so an answer for the Sell tab can arrive when
  // that tab has already been left. The same first price afterwards shows that the page and the
  // order were kept.
  Tap("btn_Sell");
  Tap("btn_Buy");
  Wait(1);
  EXPECT_EQ(price(0), dearer);
}

TEST_F(MarketWindow, TheListShowsWhatAnEnchantmentAdds) {
  const auto row = window->Object().GetBelow<UI_MarketListItem>();
  CSPACKET_AUCTION_ITEM_INFO offer;
  offer.equipItemInfo.nItemId = plainSword;
  row->SetlistItem(offer);
  const std::string plain = TextAt("Center/List/0/txt_ItemInfo");
  // An empty text would also differ from the later one, so the plain sword has to show something
  // by itself.
  EXPECT_FALSE(plain.empty());
  offer.equipItemInfo.enchant_level = 2;
  row->SetlistItem(offer);
  EXPECT_NE(TextAt("Center/List/0/txt_ItemInfo"), plain);
}

TEST_F(MarketWindow, OnlyTheLastSearchIsShown) {
  const auto name = [](int row) { return TextAt(fmt::format("Center/List/{}/txt_ItemName", row)); };
  server.world.Misbehave({Fault::Kind::late, "SM_AUCTION_SEARCH", 2});
  // A search that follows too soon after the first request isn't sent, and then there would be no
  // late answer to test.
  Wait(1);
  Tap("Buy/Category/View/Table/3");
  Tap("SearchRow/Input");
  Type("Iron");
  Tap("SearchRow/btn_Search"); // the answer comes at once from the tables
  // Outlasts the delayed answer for the category, so that it had its chance to overwrite the newer
  // result.
  Wait(4);
  EXPECT_EQ(name(0), "Iron Ore");

  // The answer to a closed window is lost, and the next window needs another category.
  server.world.Misbehave({Fault::Kind::missing, "SM_AUCTION_SEARCH"});
  Tap("Center/List/0/btn_SubButton");
  window->BackButtonClick();
  Frame(2);
  constexpr std::int32_t lastOfTree = 59000019;
  OpenMarketFor(lastOfTree);
  const std::string wanted = GameItem::GetItemName(ProductType::MaterialItem, lastOfTree);
  EXPECT_TRUE(Within(60, [&] { return name(0) == wanted; }, 0.1));
  // The fixture's window is the one that was closed, so the new one is reached through
  // UI_Market::instance.
  const auto view =
      FindWidget<ScrollView>(UI_Market::instance->Object(), "Panel_Main/Body/Left/Buy/Category/View");
  const auto row = view->Object().Find("Table/482");
  // The last column of the matrix is the row's position as seen from the view. It has to lie
  // inside the clipped region, which means that the tree was scrolled down to the wanted entry.
  EXPECT_TRUE(view->ClippedPanel()->Region().Contains(Vec2(row->MatrixIn(view->Object())[3])));
}

TEST_F(MarketWindow, AListThatIsLateOrLostStillComes) {
  Tap("SearchRow/Input");
  Type("Iron Ore");
  Tap("SearchRow/btn_Search");
  ASSERT_FALSE(IsShown("Center/List/0/Cost")); // a kind of item
  server.world.Misbehave({Fault::Kind::late, "SM_AUCTION_SEARCH"});
  // The first tap asks for the offers, and both tab changes happen before the late answer comes.
  for (const auto touched : {"Center/List/0/btn_SubButton", "btn_Sell", "btn_Buy"}) Tap(touched);
  EXPECT_TRUE(InTime([] { return IsShown("Center/List/0/Cost"); })); // the offers of the open category

  server.world.Misbehave({Fault::Kind::missing, "SM_AUCTION_SEARCH_MINE_SELL"});
  Tap("btn_Sell");
  Wait(1);
  // An unanswered request doesn't mean an empty list, so after one second the note must still be
  // hidden. It may appear when an answer has come after all.
  EXPECT_FALSE(IsShown("Body/Center/Null"));
  EXPECT_TRUE(Within(60, [] { return IsShown("Body/Center/Null"); }, 0.1));
}

TEST_F(MarketWindow, ManyPagesAreReachedTenByTen) {
  Tap("SearchRow/Input");
  Type("Iron ");
  Tap("SearchRow/btn_Search");
  EXPECT_EQ(TextAt("Center/List/0/txt_ItemName"), "Iron Ore");
  Tap("Center/List/0/btn_SubButton");
  Wait(0.5);
  // The grid has ten places whose labels change with the block of pages, so the first and the last
  // label tell which block is shown.
  const auto pages = [] { return TextAt("Grid/1/Label") + " to " + TextAt("Grid/10/Label"); };
  EXPECT_EQ(pages(), "1 to 10");
  Tap("Grid/10");
  Wait(0.5);
  EXPECT_EQ(pages(), "1 to 10");
  // Page 10 is the last of its block, so one step to the right has to bring up the next ten.
  Tap("Pages/btn_Right");
  Wait(0.5);
  EXPECT_EQ(pages(), "11 to 20");
  window->AskForPage(26);
  Wait(0.5);
  // The third block starts at 21, which puts page 26 in the sixth place. It is the last page, so
  // the seventh place stays hidden.
  EXPECT_EQ(TextAt("Grid/6/Label"), "26");
  EXPECT_FALSE(IsShown("Grid/7"));
}

TEST_F(MarketWindow, ASellersOffersStayWhenAnotherIsUnknown) {
  const std::string row = "Panel_Main/Body/Center/SearchRow/";
  const auto search = [&](std::string_view seller) {
    FindWidget<InputField>(window->Object(), row + "Input")->SetText(seller);
    Tap("SearchRow/btn_Search");
    Wait(0.5);
  };
  const auto seller = [] { return TextAt("Center/List/0/Seller/txt_UserName"); };
  const auto order = FindWidget<ChoiceList>(window->Object(), "Panel_Main/Body/Center/LBItemSort");
  // Chosen on purpose before the search by seller, which can't sort by price: the choice has to
  // fall back to the order of registration.
  order->Choose("IDS_Auction_Dropdown_Price_High");
  FindWidget<ChoiceList>(window->Object(), row + "Type")->Choose("IDS_exchange_seller");
  search("Merchant Ada");
  EXPECT_EQ(seller(), "Merchant Ada");
  EXPECT_EQ(order->Entries().size(), 3) << "that request can't name the others";
  EXPECT_EQ(order->Chosen(), "IDS_Auction_Dropdown_Register");
  search("Nobody");
  // The failed search left Ada's offers on show, so turning the page must ask for her again and
  // not for "Nobody". That makes three requests by name: Ada, Nobody and the next page.
  Tap("Pages/btn_Right");
  Wait(0.5);
  EXPECT_EQ(seller(), "Merchant Ada");
  EXPECT_EQ(server.world.TimesReceived(CM_AUCTION_SEARCH_BYNICK), 3);
  Tap("btn_Buy");
  Wait(0.5);
  EXPECT_EQ(order->Entries().size(), 6) << "the list shows the open category";
}

TEST_F(MarketWindow, ADoubleTapOnAnOfferDoesNotBuyIt) {
  Tap("Center/List/0");
  Wait(secondsOfLateTouches);
  // The popup is opened once just to learn where its Buy button lies, then closed again so that
  // the same spot belongs to the list.
  const Vec2 place = TapTarget("Buttons/Buy").pixel; // also on a row of the list
  window->itemPopup->ItemPopupClose();
  Frame(2);
  for (int taps = 0; taps < 2; ++taps) {
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      // The touch goes to a bare pixel and not to a named widget, so it hits whatever is on top.
      // The first tap opens the popup through the row; the second lands on Buy too early and has
      // to be ignored.
      PostInput(TouchEvent{0, phase, place});
      Frame(2);
    }
    EXPECT_TRUE(IsShown("Buttons/Buy"));
  }
  EXPECT_EQ(server.world.TimesReceived(CM_AUCTION_BUY), 0);
  Wait(secondsOfLateTouches);
  Tap("Buttons/Buy");
  EXPECT_EQ(server.world.TimesReceived(CM_AUCTION_BUY), 1);
}

TEST_F(MarketWindow, WhatWasJustSoldLeavesTheList) {
  const int searches = server.world.TimesReceived(CM_AUCTION_SEARCH);
  Offer& gone = Find([](const Offer& offer) { return offer.IsOnSale() && offer.password == 0; });
  // Gives the offer a buyer at the server while the client still lists it, so the purchase that
  // follows asks for something that is gone.
  gone.buyer = gone.seller;
  Buy(gone);
  Wait(secondsOfLateTouches);
  ExpectGoodLooks("ItemPopup");
  // The window has to search again by itself, since nothing here asks it to.
  EXPECT_TRUE(InTime([&] { return server.world.TimesReceived(CM_AUCTION_SEARCH) > searches; }));
  window->itemPopup->ItemPopupClose();

  Tap("btn_Sell");
  SellSword();
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  ASSERT_TRUE(InTime([] { return IsShown("Center/List/0"); }));
  practice::RunDebugCommand(server.world, "market-sale");
  Own(true).price = 1'000; // high enough for the market to take a fee
  // Tries to withdraw the offer after it was sold but while the list still shows it. The row has
  // to go, and the equal counts below show that the sword did not return to the client's bag
  // alone.
  Tap("Center/List/0/btn_SubButton");
  Confirm();
  EXPECT_TRUE(InTime([] { return !IsShown("Center/List/0"); }));
  EXPECT_EQ(GameItem::instance->GetInventoryAllItemCount(), ServersBag().Entries());

  Tap("btn_Result");
  TapWhenShown("Center/List/0/btn_SubButton");
  TapWhenShown("Buttons/Sold");
  ASSERT_TRUE(InTime([] { return IsShown("Proceeds/Frame/Commission"); }));
  // The fee on a price of 1,000 is 50, or five percent.
  EXPECT_EQ(TextAt("Proceeds/Frame/Commission/Value"), "50");
}

TEST_F(MarketWindow, AnOpenListFollowsASaleAndTheNewsDoesNotWaitForItsEnd) {
  Tap("btn_Sell");
  SellSword();
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  ASSERT_TRUE(InTime([] { return IsShown("Center/List/0"); }));
  practice::RunDebugCommand(server.world, "market-sale");
  // Nothing is tapped between the sale and this check, so the open list has to notice the sale on
  // its own.
  EXPECT_TRUE(Within(12, [] { return !IsShown("Center/List/0"); }));
  EXPECT_TRUE(InTime([] { return FindText(Text("IDS_Notice_Sold")).has_value(); }));
  Back();
  Wait(3);
  EXPECT_FALSE(IsShown("UI_PanelNotice")) << "the player may have settled the sale";
}

TEST_F(MarketWindow, AKindIsFoundByAPartOfItsNameAsItIsWritten) {
  // The kind is called "Helmets". "Helm " finds it because the space at the end is ignored, "helm"
  // fails on the small letter, and "Plain Helmet" fails because it isn't part of that name.
  for (const auto& [typed, isFound] : {std::pair("Helm ", true), {"helm", false}, {"Plain Helmet", false}}) {
    FindShown("Center/SearchRow/Input")->Get<InputField>()->SetText(typed);
    window->IDSearchClick();
    Frame(2);
    EXPECT_EQ(TextAt("UI_Tooltip") != Text("SysMsg_Item_name_typing"), isFound) << typed;
    if (isFound) EXPECT_TRUE(FindText("Helmets"));
  }
}

TEST_F(MarketWindow, AnOfferThatIsWithdrawnInTimeCostsNothing) {
  const std::int64_t gold = UserInfo::instance().GetGold();
  Tap("btn_Sell");
  SellSword();
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  ASSERT_TRUE(InTime([] { return IsShown("Center/List/0"); }));
  // Putting the sword up costs gold at once, for this offer as much as its price. Withdrawing it
  // has to bring back the full amount.
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - Own(false).price);
  Tap("Center/List/0/btn_SubButton");
  Confirm();
  EXPECT_TRUE(InTime([&] { return UserInfo::instance().GetGold() == gold; }));
}

TEST_F(MarketWindow, APasswordIsAskedForAndClosingBuysNothing) {
  Offer& locked = Find([](const Offer& offer) { return offer.IsOnSale(); });
  // Passwords are compared as numbers, so "0042" below matches 42.
  locked.password = 42;
  const auto bought = [this] { return server.world.TimesReceived(CM_AUCTION_BUY); };
  Buy(locked);
  Wait(secondsOfLateTouches);
  ExpectGoodLooks("Password");
  Tap("Password/Frame/btn_Buy");
  // Buying with an empty field closes the question but sends nothing, which the count of 0 further
  // down confirms.
  EXPECT_FALSE(IsShown("Password")) << "also without a password";
  window->itemPopup->ItemPopupBuyButtonClick();
  Frame(2);
  Tap("Password/Frame/Input");
  Type("0041");
  Back(); // closes the keyboard
  Back();
  EXPECT_FALSE(IsShown("Password"));
  EXPECT_EQ(bought(), 0);
  for (const std::string_view typed : {"0041", "0042"}) {
    window->itemPopup->ItemPopupBuyButtonClick();
    Frame(2);
    Tap("Password/Frame/Input");
    Type(typed);
    Tap("Password/Frame/btn_Buy");
    Wait(1);
  }
  // Both tries were sent, since the client can't tell 41 from the right number. The server refuses
  // the first and accepts the second.
  EXPECT_EQ(bought(), 2);
  EXPECT_EQ(locked.buyer, Client().player);
}

TEST_F(MarketWindow, ATotalNeverPassesWhatTheServerCanRead) {
  // Three pieces, because the limit applies to the total of 999,999,999 and so leaves 333,333,333
  // for each.
  const SharedItem item = MakeItem(ProductType::MaterialItem, ore, ore, std::int32_t{3});
  window->itemPopup->Open(item);
  window->itemPopup->ItemPopupRegisterButtonClick();
  Frame(2);
  ExpectGoodLooks("RegisterPopup");
  EXPECT_EQ(TextAt("Frame/Cost/Value"), "1");
  EXPECT_THAT(TextAt("Frame/SaleFee"), testing::HasSubstr("lowest price is 1 each"));
  Tap("Keys/Clear");
  // Ten nines would be 9,999,999,999, which doesn't even fit into 32 bits. The field has to stop
  // at the highest price allowed for three pieces.
  for (int i = 0; i < 10; ++i) Tap("Keys/9");
  EXPECT_EQ(TextAt("Frame/Cost/Value"), "333,333,333");
  EXPECT_EQ(TextAt("Frame/Total/Value"), "999,999,999");
  Tap("Frame/Count");
  Tap("Keys/Clear");
  Tap("Keys/9");
  // The count is held to what the player has, so 9 becomes 3.
  EXPECT_EQ(TextAt("Frame/Count/Value"), "3");
  for (int i = 0; i < 3; ++i) Back();
  EXPECT_FALSE(IsOpen(Page::Market));
}

TEST_F(MarketWindow, TokensAreShownWithTheWalletThatIsLinked) {
  Tap("btn_Tokens");
  ASSERT_TRUE(InTime([] { return IsShown("Panel_Main/Tokens"); }));
  Back(); // closes the question about linking a wallet
  Wait(1);
  EXPECT_EQ(TextAt("Right/Ferl/Value"), "Unknown");
  Tap("btn_Tokens");
  Frame(2);
  Confirm();
  EXPECT_TRUE(InTime([] { return TextAt("Right/Ferl/Value").starts_with("5,000"); }));
  ExpectGoodLooks("Panel_Main");
  Tap("FerlToRedRuby/Btn_Exchange");
  Tap("Frame/Btn_Max");
  // The maximum is the whole balance, and 5,000 Ferl for 60,000 RedRuby is a rate of 12 to one.
  EXPECT_EQ(TextAt("Frame/Ferl/Value"), "5,000");
  EXPECT_EQ(TextAt("Frame/RedRuby/Value"), "60,000");
  ExpectGoodLooks("Popup_FerlExchange");
  Back();

  // The edition KW shows a single rate, and has a number pad.
  GameOption::instance->servermode = e_Server_Mode::KW;
  const auto page = window->Object().GetBelow<UI_MarketKestrixTradingPage>();
  Receive_FT_Exchange_Base_Info rate(WorldMap_SM_Protocol::SM_FT_EXCHANGE_BASE_INFO);
  page->ReceiveFTExchangeBaseInfo(rate);
  // No rate has been filled in yet, so the field shows a dash instead of a computed amount.
  EXPECT_EQ(TextAt("RedRubyToFerl/Ferl/Value"), "-");
  rate.dExchangeRate = 120;
  page->ReceiveFTExchangeBaseInfo(rate);
  Tap("RedRubyToFerl/RedRuby");
  Tap("Keys/5");
  EXPECT_EQ(TextAt("RedRubyToFerl/RedRuby/Value"), "15") << "the field begins with 1";
  // At 120 RedRuby for one Ferl, 15 give 15 / 120 = 0.125.
  EXPECT_EQ(TextAt("RedRubyToFerl/Ferl/Value"), "0.125");
  ExpectGoodLooks("Panel_Main");
  // The mode sits in the shared GameOption, so it is put back before the window is used again.
  GameOption::instance->servermode = e_Server_Mode::GLOBAL;

  // The answers come after the window has closed.
  Tap("btn_Tokens");
  Confirm();
  Back();
  Wait(2);
  EXPECT_FALSE(window);
}
