/*
 * Buys mission packages on a practice server and checks when their rewards can be claimed, how
 * long a package stays and when it can start again. SetUp reads the shop first, because the checks
 * look at StoreData. BuyPass and Claim wait until their request is no longer pending, so a test
 * can look at the result right after the call. Deeds and days are changed in the server's own
 * world and reach the client later, through a few frames or an answer.
 */
#include "features/shop/purchases.h"
#include "features/shop/shown_goods.h"
#include "kit/town_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/records_of.h"
#include "practice/world/quests/quests.h"
#include "protocol/account/session.h"

namespace {

using enum WorldMap_CM_Protocol;
using State = StoreData::PackageState;

// The id of a package is also the mission id of its last reward, and its other missions follow it:
// 3001 to 3004 for the hunter, with 3000 claimed at the end.
constexpr int growth = 2000, hunter = 3000;

// Packages of missions against the practice server, without a window.
class Passes : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Read();
  }
  void Read() {
    bool isRead = false;
    ReadShop([&isRead] { isRead = true; });
    ASSERT_TRUE(InTime([&isRead] { return isRead; }));
  }
  // True means that a request was sent and answered, not that the purchase succeeded. A refused
  // purchase gives true as well, so callers check the missions afterwards.
  bool BuyPass(int package) {
    const auto& passes = StoreData::GoodsOf(StoreData::MISSION_PACKAGE_CATEGORY_INDEX);
    const auto goods = std::ranges::find(passes, package, &StoreData::StoreItem::mission_package_id);
    return goods != passes.end() && Buy(*goods) && InTime([] { return !IsAsked(CM_SHOP_BUY); });
  }
  void Claim(int mission) {
    ClaimMissionReward(mission);
    ASSERT_TRUE(InTime([] { return !IsAsked(CM_SHOP_MISSION_COMPLETE); }));
  }
  // A mission without any progress entry counts as unpaid.
  static bool IsPaid(int mission) {
    const auto* progress = StoreData::ProgressOf(mission);
    return progress && progress->isComplete > 0;
  }
};

} // namespace

TEST_F(Passes, AllSevenKindsAreOnSaleWithTheirMissions) {
  const auto passes = ShownMissionPackages();
  std::set<int> types;
  for (const auto& pass : passes) {
    const auto* package = StoreData::FindMission(pass->mission_package_id);
    ASSERT_TRUE(package) << pass->title;
    types.insert(package->packageType);
    for (int id = package->missionMinId; id <= package->missionMaxId; ++id)
      EXPECT_TRUE(StoreData::FindMission(id)) << id;
  }
  // Packages of the same type count once here, so only a type that is absent or unknown fails the
  // test.
  EXPECT_EQ(types, (std::set{1, 2, 3, 4, 5, 6, 7}));
}

TEST_F(Passes, WhatHasBeenReachedAlreadyCanBeClaimedOnce) {
  ASSERT_TRUE(BuyPass(growth));
  EXPECT_EQ(StoreData::CheckPackageState(growth), State::None);
  for (int mission = growth + 1; mission <= growth + 5; ++mission) {
    EXPECT_FALSE(IsPaid(mission));
    Claim(mission);
    EXPECT_TRUE(IsPaid(mission));
  }
  // A second claim of a paid mission must still be answered, and must not undo the payment.
  Claim(growth + 1);
  EXPECT_TRUE(IsPaid(growth + 1));
  ASSERT_TRUE(BuyPass(growth)); // refused
  EXPECT_TRUE(IsPaid(growth + 1));
}

TEST_F(Passes, OneThatRunsStaysWhenItsSaleIsOver) {
  ASSERT_TRUE(BuyPass(growth));
  // Ends every sale in two ways, by the switch and by a period without length. After the next
  // reading only the running package may be left.
  for (auto& package : StoreData::_packet_result->packageGoodsEntities) {
    package.onOff = 0;
    package.endSalesDate = package.startSalesDate;
  }
  Read();
  ASSERT_EQ(ShownMissionPackages().size(), 1);
  EXPECT_EQ(ShownMissionPackages().front()->mission_package_id, growth);
}

TEST_F(Passes, TheLastRewardWaitsForAllMissions) {
  ASSERT_TRUE(BuyPass(hunter));
  Claim(hunter + 1);
  EXPECT_FALSE(IsPaid(hunter + 1));
  // One deed of 1000 monsters is enough for all four missions, so the loop below needs no more
  // hunting.
  practice::CountDeed(server.world, *Client().player, QuestTitleType::MONSTER, 20010001, 1000);
  Frame(3);
  Read();
  for (int mission = hunter + 1; mission <= hunter + 4; ++mission) {
    // Checked before each claim: the last reward stays closed while even one of the four is
    // unpaid.
    EXPECT_EQ(StoreData::CheckPackageState(hunter), State::None);
    Claim(mission);
  }
  EXPECT_EQ(StoreData::CheckPackageState(hunter), State::EnableReceive);
  Frame(3);
  EXPECT_TRUE(ThisAccount().Of<MissionRewards>().WaitIn(hunter)); // the red dot
  Claim(hunter);
  EXPECT_FALSE(ThisAccount().Of<MissionRewards>().WaitIn(hunter));
  EXPECT_EQ(StoreData::CheckPackageState(hunter), State::None);

  server.world.daysAhead += std::chrono::days(1);
  ASSERT_TRUE(BuyPass(hunter)); // the package starts again
  EXPECT_FALSE(IsPaid(hunter + 1));
  practice::CountDeed(server.world, *Client().player, QuestTitleType::MONSTER, 20010001, 1000);
  Frame(3);
  Claim(hunter + 1);
  EXPECT_TRUE(IsPaid(hunter + 1));
}

TEST_F(Passes, ADailyOneLosesNoDayIfItsRewardsAreClaimedOnTheNextMorning) {
  ASSERT_TRUE(BuyPass(hunter));
  practice::CountDeed(server.world, *Client().player, QuestTitleType::MONSTER, 20010001, 1000);
  Frame(3);
  server.world.daysAhead += std::chrono::days(1);
  SendRequest(RequestServerGmtOffset(CM_SERVER_GMTOFF)); // the answer contains the new day
  // The package's own reward comes last, because it opens only when the other four are paid.
  for (const int reward : {hunter + 1, hunter + 2, hunter + 3, hunter + 4, hunter}) Claim(reward);
  EXPECT_TRUE(IsPaid(hunter + 1));
  // The day has already changed, so the last claim makes the package purchasable at once, without
  // another day of waiting.
  EXPECT_EQ(StoreData::CheckPackageState(hunter), State::EnablePurchase);
  ASSERT_TRUE(BuyPass(hunter));
  EXPECT_FALSE(IsPaid(hunter + 1));
}
