/*
 * Tests offers that are on sale for a limited time and the window that shows them. An offer runs
 * while the end time kept in the local store lies ahead, so the tests start one by writing that
 * time instead of playing up to it. They then buy, let the time pass, take goods out of the shop's
 * data or keep the player busy. The window or the list of open offers shows the result.
 */
#include "features/limited_offers/limited_offers.h"

#include "engine/base/date.h"
#include "engine/host/store.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/shop/go_shop.h"
#include "features/shop/store_data.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/store_key.h"
#include "ui/hub/page.h"

namespace {

constexpr std::string_view window = "UI_PopupStore(Clone)", buy = "PopupStore/Left_Tab/btn_buy";

class LimitedOffers : public TownGame {
 public:
  // Writes the end time under the account's key, in the format in which the offers read it.
  static void RunFor(std::string_view offer, std::chrono::seconds time) {
    Store().SetText(StoreKey(offer, KeyOwner::Account), FormatDate(LocalNow() + time, "yyyy-MM-dd-HH-mm-ss"));
  }
  static void Open(int group = -1) {
    CommonMethod::GoPopupShop(group);
    ASSERT_TRUE(InTime([] { return IsShown(window); }));
    Frame(3);
  }
  static std::size_t Popups() { return SupportManager::instance->UI_POPUP_STACK.size(); }
};

} // namespace

TEST_F(LimitedOffers, AnOfferGoesWhenItIsBoughtAndTheWindowWhenItsTimeIsUp) {
  // Counted before the window opens, to show at the end that it has left nothing on the stack.
  const std::size_t popups = Popups();
  RunFor("PopupStore4", std::chrono::seconds(30));
  Open(2);
  ExpectGoodLooks(window);
  EXPECT_EQ(TextAt("lbl_packagename"), "Adventurer's Offer");
  const std::int64_t rubies = UserInfo::instance().GetGoods(WealthType::Crystal);
  Tap(buy);
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  // The window stays open after the purchase and moves on to the next offer.
  EXPECT_TRUE(InTime([] { return TextAt("lbl_packagename") == "Jeweller's Offer"; }));
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Crystal), rubies - 100);
  EXPECT_TRUE(UI_PopupStoreListitem::isBuyFinish(2));
  // One second more than the offer's 30, so the window has to close by itself.
  Wait(31);
  EXPECT_FALSE(IsShown(window));
  EXPECT_EQ(Popups(), popups) << "the next press of the back key would be lost";
}

TEST_F(LimitedOffers, WhatTheShopNoLongerSellsIsNoOffer) {
  RunFor("PopupStore4", std::chrono::hours(1));
  Open();
  EXPECT_EQ(OpenOffers().size(), 2u);
  // Without its goods one of the two offers is gone, although its time still runs.
  std::erase_if(StoreData::dic_store_item[limitedPackages],
                [](const auto& goods) { return goods->id == 70004; });
  EXPECT_EQ(OpenOffers().size(), 1u);
  // Now the shop's data are empty, which must not be taken for a shop that sells nothing.
  StoreData::Init();
  EXPECT_TRUE(UI_PopupStoreListitem::IconActive()) << "nothing is known of the shop yet";
}

TEST_F(LimitedOffers, OfALevelWaitForThePlayerToBeFree) {
  ::Open(Page::Friends);
  // With the friends' page open the offer has to wait. It isn't dropped, though: once the page is
  // closed it appears without another call.
  UI_PopupStore::OfferFrom(30);
  Wait(10);
  EXPECT_FALSE(IsShown(window));
  Back();
  EXPECT_TRUE(InTime([] { return IsShown(window); }));
}

TEST_F(LimitedOffers, OfALevelDoesNotComeAgainOnceSeen) {
  UI_PopupStore::OfferFrom(30);
  // Opened by hand, the window shows the offer before its own turn comes. That counts as seen, so
  // nothing follows in the ten seconds after closing.
  Open();
  Back();
  Wait(10);
  EXPECT_FALSE(IsShown(window));
}
