/*
 * Buys wares from the practice server and compares what the client believes with what the server
 * holds, also when answers are late, denied or lost and when payments stay open. The fixture
 * replaces the question to the paying person with a function, so each test decides the outcome: 0
 * pays, 1 cancels, 2 fails, and no answer leaves the order open. SetUp reads the shop first,
 * because goods are looked up in the list it fills. The comparison means something only when no
 * request or order is pending, which is what BuyAndWait waits for.
 */
#include "features/shop/purchases.h"

#include "engine/base/date.h"
#include "engine/host/host.h"
#include "features/shop/iap_bridge.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "protocol/account/session.h"

namespace {

using enum WorldMap_CM_Protocol;
using practice::Fault;

// Products of the shop against the practice server, without a window.
class Purchases : public TownGame {
 public:
  void SetUp() override {
    // A fatal failure in the base would otherwise only end the base's own SetUp, and the next
    // lines would use a player who isn't there.
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    SetAskPerson([](const auto&, const auto&, const auto& answer) { answer(0); }); // the player pays
    Leader().bag.size = 1000;
    Read();
  }
  // A test's handler may refer to its local variables, so it must not outlive the test.
  void TearDown() override { SetAskPerson({}); }

  void Read() {
    bool isRead = false;
    ReadShop([&isRead] { isRead = true; });
    ASSERT_TRUE(InTime([&isRead] { return isRead; }));
  }
  practice::Hero& Leader() { return Client().player->Leader(); }
  static StoreData::Goods Find(int id) { return StoreData::Find(id); }
  // A purchase can pass through several requests and leave an order open in between, so a single
  // quiet request doesn't mean that it is over.
  static bool IsDone() {
    return !IsAsked(CM_SHOP_BUY) && !IsAsked(CM_SHOP_INAPP_RESERVE) && !IsAsked(CM_SHOP_ALLINFOS) &&
           StoreData::openOrders.empty();
  }
  void BuyAndWait(int id, int count = 0) {
    ASSERT_TRUE(Buy(Find(id), count));
    ASSERT_TRUE(Within(60, IsDone));
    Frame(3);
  }

  void ExpectSameAsServer(const StoreData::StoreItem& goods) {
    const practice::Hero& hero = Leader();
    for (const auto currency : {WealthType::Gold, WealthType::Crystal, WealthType::Cash, WealthType::PKGold})
      EXPECT_EQ(UserInfo::instance().GetGoods(currency), hero.purse.Amount(currency)) << NameOf(currency);
    // Stacked goods are compared by amount. Other pieces have ids of their own, so each one in the
    // server's bag is looked up by its id.
    if (practice::Bag::IsStacked(goods.product_id))
      EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(goods.product_id),
                hero.bag.Count(goods.product_id));
    for (const auto& [id, piece] : hero.bag.pieces)
      EXPECT_TRUE(GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(id)));
    const practice::Ware& ware = *practice::FindWare(goods.id);
    // A limit of 0 means that there is no limit, so there is nothing left to count.
    if (ware.limit > 0)
      EXPECT_EQ(StoreData::RemainValue(goods), practice::LeftToBuy(server.world, Client(), ware));
    EXPECT_EQ(goods.FreeUsesLeft(), practice::LeftForFree(server.world, Client(), ware));
  }
};

} // namespace

// Whatever happens to the answer, currencies, bag, limits and free uses are the same as on the server in the
// end.
TEST_F(Purchases, OfEveryWareAgreeWithTheServer) {
  using enum Fault::Kind;
  // Taken from the back, one per ware: first a missing answer, then a denied request, then a late
  // answer.
  std::vector<Fault> faults{{late, "SM_SHOP_BUY", 2}, {denied, "CM_SHOP_BUY"}, {missing, "SM_SHOP_BUY"}};
  // A copy, so that the loop stays valid if the shop is read again during a purchase.
  const auto categories = StoreData::dic_store_item;
  for (const auto& [category, wares] : categories) {
    for (const StoreData::Goods& goods : wares) {
      SCOPED_TRACE(goods->title + " " + std::to_string(goods->id));
      if (goods->purchase_id == 0 && !faults.empty()) {
        server.world.Misbehave(faults.back());
        faults.pop_back();
      }
      // A product without a fixed amount needs a count from the buyer, here 3. Other wares are
      // bought with 0.
      BuyAndWait(goods->id, goods->product_id != 0 && goods->product_amount == 0 ? 3 : 0);
      ExpectSameAsServer(*goods);
    }
  }
}

TEST_F(Purchases, LostWithTheConnectionAreToldOfOnceHeIsBack) {
  const auto box = Find(23005);
  server.world.Misbehave({Fault::Kind::dropped, "SM_SHOP_BUY"});
  ASSERT_TRUE(Buy(box));
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  EXPECT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK"); }));
  ExpectSameAsServer(*box);
}

TEST_F(Purchases, OnTheWayTogetherKeepTheirOwnGoods) {
  const auto rubies = Find(7004), box = Find(23005);
  std::function<void(std::size_t)> pay;
  // Keeps the answer instead of giving it, so the payment stays open while the box is bought.
  SetAskPerson([&pay](const auto&, const auto&, const auto& answer) { pay = answer; });
  ASSERT_TRUE(Buy(rubies));
  ASSERT_TRUE(InTime([&pay] { return pay != nullptr; }));
  EXPECT_FALSE(Buy(rubies)) << "they are being paid for";
  ASSERT_TRUE(Buy(box));
  EXPECT_FALSE(Buy(box)) << "one at a time";
  pay(0);
  ASSERT_TRUE(Within(10, IsDone));
  // Exactly one less for each, so the two refused attempts have not been counted.
  for (const auto& goods : {box, rubies}) EXPECT_EQ(StoreData::RemainValue(*goods), goods->m_nLimitCount - 1);
  ExpectSameAsServer(*rubies);
}

TEST_F(Purchases, ThatNobodyPaysBringNothing) {
  const auto rubies = Find(7004);
  const auto held = Leader().purse.Amount(WealthType::Cash);
  for (const std::size_t choice : {1, 2}) { // cancelled, failed
    SetAskPerson([choice](const auto&, const auto&, const auto& answer) { answer(choice); });
    BuyAndWait(rubies->id);
    // Leaves time for goods that might still arrive by mistake.
    Wait(5);
    EXPECT_EQ(Leader().purse.Amount(WealthType::Cash), held);
  }
  server.world.daysAhead += std::chrono::days(31);
  // The handler of the last round is still set, so this payment fails too.
  BuyAndWait(rubies->id);
  EXPECT_FALSE(practice::HandlePayment(server.world, "order-1")) << "forgotten by now";
  EXPECT_TRUE(Buy(rubies)) << "it can still be bought";
}

// Neither the client's message nor the store's is enough. If the client doesn't confirm the payment, the
// order waits until the client claims it or signs in again.
TEST_F(Purchases, ForMoneyNeedTheWordOfTheStoreAndOfTheClient) {
  const auto held = Leader().purse.Amount(WealthType::Cash);
  SetAskPerson([](const auto&, const auto&, const auto&) {}); // the player hasn't decided yet
  ASSERT_TRUE(Buy(Find(7004)));
  ASSERT_TRUE(InTime([] { return !StoreData::openOrders.empty(); }));
  // This is the client's word alone. The purse must stay as it was until the store's word for the
  // same order follows, which then brings 30.
  IapBridge::instance->BuyProductId("order-1", "ware-7004");
  Wait(3);
  EXPECT_EQ(Leader().purse.Amount(WealthType::Cash), held);
  EXPECT_TRUE(practice::HandlePayment(server.world, "order-1"));
  ASSERT_TRUE(Within(10, IsDone));
  ExpectSameAsServer(*Find(7004));
  EXPECT_EQ(Leader().purse.Amount(WealthType::Cash), held + 30);
}

TEST_F(Purchases, OfOldGoodsAreRefusedAndTheShopIsReadAgain) {
  practice::RunDebugCommand(server.world, "new-goods");
  // Remembered before the purchase, so that a higher number proves a new reading of the shop.
  const int version = StoreData::version;
  BuyAndWait(23003);
  EXPECT_TRUE(InTime([version] { return StoreData::version > version; }));
  // BuyAndWait looks the ware up by its id again, so this attempt uses the goods just read.
  BuyAndWait(23003);
  ExpectSameAsServer(*Find(23003));
}

TEST_F(Purchases, AreCountedByTheSameDaysAsOnTheServer) {
  // Also buy after the server's midnight, and after midnight in universal time.
  for (const int hours : {0, 4, 9}) {
    SetClock(UniversalNow() + std::chrono::hours(hours));
    // The client asks for the server's time offset again after the clock has moved, and the wait
    // lets the answer arrive before days are counted.
    SendRequest(RequestServerGmtOffset(CM_SERVER_GMTOFF));
    Wait(0.5);
    for (const int id : {23004, 23005}) { // one is free twice a day, the other is sold three times a day
      // Compared before buying too, because a new day alone must renew the limits and free uses on
      // both sides.
      ExpectSameAsServer(*Find(id));
      BuyAndWait(id);
      ExpectSameAsServer(*Find(id));
    }
  }
}
