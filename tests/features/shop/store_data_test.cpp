/*
 * Checks the rules by which StoreData decides what is for sale, without any window. Each test
 * builds the shop packet by hand, passes it to StoreData::Init() and asks for the goods, their
 * price or their free uses. Purchases are then reported through UpdateAfterBuyItem() or Update(),
 * which change the data that Init() has loaded. Tests that depend on the clock call SetNow()
 * before Init().
 */
#include "features/shop/store_data.h"

#include <gmock/gmock.h>

#include "core/helpers/ui_server_time.h"
#include "features/shop/shown_goods.h"
#include "kit/inventory_game.h"
#include "protocol/shop/shop_purchases.h"

using namespace std::chrono;
using testing::ElementsAre;

namespace {

class Store : public InventoryGame {
 public:
  // Drops fractions of a second, since the packets carry whole seconds since 1970.
  static std::uint64_t Seconds(DateTime date) {
    return static_cast<std::uint64_t>(floor<seconds>(date).time_since_epoch().count());
  }
  static void SetNow(sys_seconds now) {
    // Sends nine hours, in seconds, along with the time. Tests that need the current moment read
    // it back through UniversalNow() instead of reusing their own value.
    UI_ServerTime::SetServerTime(9 * 3600, static_cast<std::uint64_t>(now.time_since_epoch().count()));
  }
  // Goods that pass every condition for being shown: switched on, sold on all weekdays, priced at
  // 10 and ending only in 2096. A test then spoils just the field it is about.
  static CSPACKET_SHOP_TBL_SHOP Goods(std::uint32_t id, std::uint16_t order = 0) {
    CSPACKET_SHOP_TBL_SHOP row;
    row.nID = id;
    row.nCategory = 23;
    row.nGoods_Order = order;
    row.nEndDay = 4'000'000'000;
    row.saleWeeks.fill(1);
    row.m_nOnOff = 1;
    row.m_nWealth_Value = 10;
    return row;
  }
  static std::vector<int> Ids(const std::vector<StoreData::Goods>& goods) {
    std::vector<int> ids;
    for (const auto& each : goods) ids.push_back(each->id);
    return ids;
  }
  static Receive_Shop_All_Infos Full() {
    Receive_Shop_All_Infos shop;
    shop.nNewVersion = 1;
    return shop;
  }
};

} // namespace

TEST_F(Store, SellsByUniversalTimeWhateverTheZone) {
  SetNow(sys_days(2026y / 12 / 16) + 12h);
  const auto now = Seconds(UI_ServerTime::UniversalNow());
  Receive_Shop_All_Infos shop = Full();
  // Each of the three goods is sold for an hour. The first ended 30 minutes ago, the second is
  // halfway through, and the third begins in 30 minutes. A clock that is off by the zone's nine
  // hours would find none of them.
  for (const int minutes : {-60, 0, 60}) {
    shop.listShop.push_back(Goods(shop.listShop.size() + 1));
    shop.listShop.back().nStartDay = now + minutes * 60 - 1800;
    shop.listShop.back().nEndDay = now + minutes * 60 + 1800;
  }
  StoreData::Init(shop);
  EXPECT_THAT(Ids(StoreData::GoodsOf(23)), ElementsAre(2));
}

TEST_F(Store, ShowsWhatCanBeBoughtFirstAndOfAGroupOnlyTheNext) {
  Receive_Shop_All_Infos shop = Full();
  shop.listShop = {Goods(1, 3), Goods(2, 1), Goods(3, 2), Goods(4, 4), Goods(5, 5)};
  // Goods 1 and 2 share group 7 with list places 2 and 1, so 2 comes first. A limit of one means
  // that a single purchase sells either of them out.
  for (const int place : {0, 1}) {
    shop.listShop[place].m_nOrder_Group = 7;
    shop.listShop[place].m_nOrder_List = 2 - place;
    shop.listShop[place].m_nLimitUse = shop.listShop[place].m_nLimitCount = 1;
  }
  // Goods 4 are switched off and goods 5 have no price, so neither appears in any of the lists
  // below.
  shop.listShop[3].m_nOnOff = 0;
  shop.listShop[4].m_nWealth_Value = 0;
  StoreData::Init(shop);
  EXPECT_THAT(Ids(ShownGoods(23)), ElementsAre(2, 3, 1));
  EXPECT_THAT(Ids(ShownGoodsByGroup(23)), ElementsAre(2, 3));
  StoreData::UpdateAfterBuyItem(*StoreData::Find(2), 1, StoreData::CostType::Normal);
  // Goods 1 follow 2 within the group and stand before 3, although their own order, 3, is behind
  // the 2 of goods 3. What is sold out goes to the end.
  EXPECT_THAT(Ids(ShownGoodsByGroup(23)), ElementsAre(1, 3, 2));
}

// The free uses are refilled at the time that the server has sent, and then every day.
TEST_F(Store, GivesFreeUsesAnewEachDay) {
  SetNow(sys_days(2026y / 12 / 16) + 12h);
  Receive_Shop_All_Infos shop = Full();
  shop.listShop = {Goods(1)};
  shop.listShop[0].m_nFree_Count = 2;
  shop.nextRefillTime = Seconds(UI_ServerTime::UniversalNow() + 1h);
  // Two uses are on record from 24 hours ago. They lie before the last refill, so both free uses
  // are there again at the start.
  shop.listFreeTicket = {{1, 2, Seconds(UI_ServerTime::UniversalNow() - 24h)}};
  StoreData::Init(shop);
  const auto goods = StoreData::Find(1);
  for (const int left : {2, 1}) {
    EXPECT_EQ(goods->FreeUsesLeft(), left);
    EXPECT_EQ(goods->GetCostValue(), 0);
    // Being free for now differs from having no price: goods without a price are hidden, these are
    // not.
    EXPECT_EQ(Ids(ShownGoods(23)).size(), 1) << "shown while it is free";
    StoreData::UpdateAfterBuyItem(*goods, 1, StoreData::CostType::Ticket);
  }
  EXPECT_EQ(goods->GetCostValue(), 10);
  // The refill was set one hour ahead. The tolerance allows for the clock running on during the
  // test.
  EXPECT_NEAR(goods->SecondsToFreeUse(), 3600, 1);
  SetNow(sys_days(2026y / 12 / 16) + 13h + 1s);
  EXPECT_EQ(goods->FreeUsesLeft(), 2);
}

// Daily, weekly and monthly packages return at a calendar boundary, however short the time since
// the purchase: an hour from 23:00 to midnight is enough. Weeks begin on Monday. AfterDays instead
// counts full days from the hour of completion, so 3 days from the 5th at 12:00 end on the 8th at
// 12:00, not at 11:00.
TEST_F(Store, SellsPackagesAgainByTheCalendar) {
  struct Case {
    StoreData::RepurchaseType rule;
    sys_seconds completed, now;
    bool isSold;
  };
  using enum StoreData::RepurchaseType;
  const auto at = [](int month, int day, int hour = 12) {
    return sys_days(year(2026) / month / day) + hours(hour);
  };
  for (const auto& [rule, completed, now, isSold] :
       std::vector<Case>{{Never, at(3, 5), at(12, 5), false},
                         {Daily, at(3, 5, 23), at(3, 6, 0), true},
                         {Daily, at(3, 5), at(3, 5, 23), false},
                         {Weekly, at(3, 29, 23), at(3, 30, 0), true}, // Sunday, Monday
                         {Weekly, at(3, 31), at(4, 1), false},
                         {Monthly, at(3, 31), at(4, 1), true},
                         {Monthly, at(3, 1), at(3, 31), false},
                         {AfterDays, at(3, 5, 12), at(3, 8, 11), false},
                         {AfterDays, at(3, 5, 12), at(3, 8, 12), true}}) {
    SCOPED_TRACE(testing::Message() << static_cast<int>(rule) << ' ' << completed.time_since_epoch().count());
    SetNow(now);
    Receive_Shop_All_Infos shop = Full();
    // The package has two numbers: purchases refer to it by nID, 5, while IsEnablePurchase() is
    // asked with the mission package, 50.
    CSPACKET_SHOP_TBL_PACKAGEGOODS package;
    package.nID = 5;
    package.m_nMission_Package_Id = 50;
    package.m_nRepurchaseType = static_cast<std::uint16_t>(rule);
    package.m_nRepurchaseDay = 3;
    shop.listPackageGoods = {package};
    shop.listPurchasePackage = {
        {.nPackageIdx = 1,
         .nPackageId = 5,
         .nIsGetReward = 1,
         .nCompleteDate = static_cast<std::uint64_t>(completed.time_since_epoch().count())}};
    StoreData::Init(shop);
    EXPECT_EQ(StoreData::IsEnablePurchase(50), isSold);

    // A second purchase that isn't completed yet blocks the package, even in the cases where the
    // first one would already allow another.
    Receive_Shop_Buy again;
    CSPACKET_SHOPPACKAGEINFO purchase;
    purchase.nPackageIdx = 2;
    purchase.nPackageId = 5;
    again.listPackage = {purchase};
    StoreData::Update(again);
    EXPECT_FALSE(StoreData::IsEnablePurchase(50)) << "only the last purchase counts";
  }
}
