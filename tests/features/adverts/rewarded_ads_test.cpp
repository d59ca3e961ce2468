/*
 * Plays rewarded adverts from the tap to the server's payment. An advert stands as a question that
 * a scripted viewer answers, so a test decides whether it is watched, closed or fails. The results
 * are then read on both sides: the client's record of rewards and waiting time, and the purse that
 * the practice server keeps.
 */
#include <gmock/gmock.h>

#include "core/helpers/ui_server_time.h"
#include "core/settings/game_option.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "kit/road_game.h"
#include "kit/window_game.h"
#include "net/packet_handlers.h"
#include "net/world_map_packet_manager.h"
#include "player/account/mission_progress.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

namespace {

class RewardedAds : public RoadGame {
 public:
  enum Viewer { Watches, ClosesEarly, Fails };

  // The viewer's enum value is passed on as the number of the chosen answer, so the enum's order
  // must match that of the answers offered. The frames afterwards let the reply arrive.
  void Show(int adID, Viewer viewer) {
    SetAskPerson([viewer](const auto&, const auto&, const auto& answer) { answer(viewer); });
    ads.ShowAd(adID);
    Frame(10);
  }

  AdPopcornSdkEventhandler& ads = NewObject("Ads").Add<AdPopcornSdkEventhandler>();
};

} // namespace

TEST_F(RewardedAds, OnlyAnAdThatWasAskedForAndWatchedIsRewarded) {
  ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
  int answers = 0;
  // Counts the server's replies and still hands every packet to the usual handler. Errors count as
  // well, so zero means that the client didn't even ask.
  WorldMap_PacketManager::instance->SetPacketProcess([&answers](const auto& packet) {
    using enum WorldMap_SM_Protocol;
    answers += packet->protocol == SM_ADVERTISEMENT_REWARD || packet->protocol == SM_ERROR;
    PacketHandlers::OfTown().Handle(packet);
  });
  const auto& row = *ads.GetTableDataMarketingReward(3, 1);

  Show(1, ClosesEarly);
  Show(1, Fails);
  EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"), Text("IDS_Ad_Failed"));
  // No advert is open at this point, so a report of a finished one must not lead to a request.
  ads.OnRewardVideoPlayCompleted(0, true);
  Frame(10);
  EXPECT_EQ(answers, 0);
  EXPECT_FALSE(ads.IsRewarded(row, UI_ServerTime::ServerToday()));

  Show(1, Watches);
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(ads.IsRewarded(row, UI_ServerTime::ServerToday()));
  EXPECT_EQ(server.world.Playing().front().player->Leader().purse.Amount(WealthType::Crystal), 105u);
}

TEST_F(RewardedAds, AMissionsAdPaysOnceAndCountsEachTime) {
  constexpr int repeated = 6, mission = 13007;
  ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
  const auto& row = *TableManager::instance->tableDataQuestPeriod.GetData(mission);
  const auto crystals = [this] {
    return server.world.Playing().front().player->Leader().purse.Amount(WealthType::Crystal);
  };
  Show(repeated, Watches);
  const auto paid = crystals();
  const float wait = ads.GetCoolTime();
  EXPECT_NEAR(wait, AdPopcornSdkEventhandler::ADMAXCOOLTIME, 1);
  // The second viewing comes during the waiting time: it neither restarts the wait nor pays again,
  // but the mission's count goes up to 2.
  Show(repeated, Watches);
  EXPECT_LT(ads.GetCoolTime(), wait) << "it isn't begun again";
  EXPECT_EQ(crystals(), paid);
  EXPECT_EQ(MissionProgress::instance().StateOf(row, QuestType::DAILY).CurCount, 2);
}

TEST_F(RewardedAds, ARewardCountsUntilItsPeriodBeginsAnew) {
  SignIn(Who::Newcomer);
  UI_ServerTime::SetServerTime(0, 0);
  const auto at = [](const char* date) { return *ParseDate(date, "yyyy-MM-dd HH:mm"); };
  // With resetDay 7 a reward lasts until the week ends, so Sunday's is void on Monday the 21st.
  // With resetDay 1 and 18000 seconds the day begins at 05:00: a reward at 05:00 counts, one at
  // 04:59 belongs to the day before.
  const struct {
    int resetDay, resetSeconds;
    const char *had, *today;
    bool rewarded;
  } cases[] = {{7, -1, "2026-12-14 00:00", "2026-12-20 00:00", true}, // Monday and Sunday of one week
               {7, -1, "2026-12-20 22:00", "2026-12-21 00:00", false},
               {1, 18000, "2026-12-16 05:00", "2026-12-16 00:00", true},
               {1, 18000, "2026-12-16 04:59", "2026-12-16 00:00", false}};
  for (const auto& each : cases) {
    TableDataMarketingReward row;
    row.reference_id = 1;
    row.resetDay = each.resetDay;
    row.resetSeconds = each.resetSeconds;
    // Each call replaces the time kept for advert 1. If the third case's 05:00 were still there,
    // the fourth would count as rewarded.
    ads.AddAdInfo(1, at(each.had).time_since_epoch().count() / 1000);
    EXPECT_EQ(ads.IsRewarded(row, at(each.today)), each.rewarded) << each.had;
  }
}
