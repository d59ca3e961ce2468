#include <gmock/gmock.h>

#include "core/settings/game_option.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/create_dont_destroy.h"
#include "entry/steps/entry_manager.h"
#include "features/shop/purchases.h"
#include "kit/online_game.h"
#include "protocol/account/account.h"
#include "protocol/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"

namespace {

struct ListeningChannel : ChannelSdk {
  void Initialise(Ref<ChannelListener>) override {}
  void SignIn() override {}
  void SignOut() override {}
  void Pay(const ChannelOrder& paid, const ChannelRole&) override { order = paid; }
  void Report(RoleReport, const ChannelRole& role) override {
    reports.push_back(
        fmt::format("{} {} {} {}", role.serverName, role.roleId, role.roleName, role.roleLevel));
  }
  void Exit() override {}

  ChannelOrder order;
  std::vector<std::string> reports;
};

class Channel : public OnlineGame {
 public:
  // The handler member is made before this body runs, so the component exists before the listening
  // channel is in place.
  Channel() { ThisHost().channel = std::make_unique<ListeningChannel>(); }

  // The cast holds because the constructor has put a ListeningChannel there.
  static ListeningChannel& Heard() { return static_cast<ListeningChannel&>(*ThisHost().channel); }

  QuickSDKEventHandler& handler = NewObject("channel").Add<QuickSDKEventHandler>();
};

} // namespace

TEST_F(Channel, HearsOfOneEntryForEachCharacterSelectAndOfEachLevel) {
  handler.SetGameRoleInfo("2", "Cedar");
  handler.SetGameRoleInfo(14);
  CSPACKET_HEROINFO hero;
  hero.nickName = "Aru";
  hero.level = 3;
  handler.EnterGame(hero);
  // Entering again with the same character adds no report, while the new level does.
  handler.EnterGame(hero);
  handler.UpdateRole(4);
  EXPECT_THAT(Heard().reports, testing::ElementsAre("Cedar 14 Aru 3", "Cedar 14 Aru 4"));
}

TEST_F(Channel, IsPaidWhatTheGoodsCost) {
  CreateDontDestroy::CreateDontDestroyObjects_Table();
  StoreData::StoreItem goods;
  goods.title = "IDS_Server_Watting";
  goods.product_amount = 77;
  goods.cost = 5;
  PayAtChannel("order", "rubies", goods);
  EXPECT_THAT(Heard().order.goodsName, testing::HasSubstr("77"));
  EXPECT_EQ(Heard().order.orderId, "order");
  // The amount is the cost of 5, and the 77 pieces appear in the name alone.
  EXPECT_EQ(Heard().order.amount, 5);
}

TEST_F(Channel, ThePushAgreementIsSentFirstAndTakenFromThenOn) {
  using enum EntryManager::PushSetting;
  Connect();
  EntryManager::SetFirstPushSetting(Disagree);
  EXPECT_TRUE(Soon([&] {
    return server.Received<Request_Account_Push_Info>(WorldMap_CM_Protocol::CM_ACCOUNT_PUSH_INFO) != nullptr;
  }));
  // The first answer goes to the server and leaves the option on. It is off after the two calls
  // that follow.
  EXPECT_TRUE(GameOption::GetPush());
  EntryManager::SetFirstPushSetting(Disagree);
  EntryManager::SetPushSetting(MaxPushSetting);
  EXPECT_FALSE(GameOption::GetPush());
}
