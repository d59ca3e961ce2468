/*
 * Checks that a paid request is sent once and stays locked until it ends. The fixture's packet
 * handler notes which mount the pending request named, and the callbacks note how the asking
 * ended. An answer passes through both: the handler runs while the request can still be looked up,
 * and the callback for the window comes after the lock is gone. Refusals, timeouts, lost
 * connections and dropped answers must release the lock too.
 */
#include <gmock/gmock.h>

#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"
#include "kit/errors.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "protocol/account/session.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum WorldMap_CM_Protocol;

namespace {

// The player pays for a mount. The request contains the mount's id, the answer doesn't.
class AskingOnce : public WithWindows<OnlineGame> {
 public:
  AskingOnce() {
    Connect().SetPacketProcess_Force([this](const auto&) {
      const auto* asked = Asked<Request_Vehicle_LevelUp>();
      // A 0 stands for a message that arrived with nothing pending, so the tests use mounts from 1
      // up.
      handled.push_back(asked ? static_cast<int>(asked->vehicleIndex) : 0);
    });
  }

  // Returns false, and sends nothing new, while a request of this kind is pending or when there is
  // no connection.
  bool Ask(int mount) {
    Request_Vehicle_LevelUp request(CM_VEHICLE_LEVELUP);
    request.vehicleIndex = mount;
    return AskOnce(request, Hearer());
  }
  template <class Message>
  void Answer(Message message) {
    // The count is taken before sending, so that an earlier message can't pass for this one. The
    // handler must run for the wait to end, which is why a test with locked packets can't use this
    // method.
    const auto before = handled.size();
    server.Send(std::move(message));
    ASSERT_TRUE(Soon([&] {
      Frame(1, 0);
      return handled.size() > before;
    }));
  }
  void Answer() { Answer(Receive_Vehicle_LevelUp(WorldMap_SM_Protocol::SM_VEHICLE_LEVELUP)); }
  AskCallbacks Hearer() {
    return {window, [this](const Receive_Vehicle_LevelUp&) { ends.push_back("answered"); },
            [this](AskFailure failure) {
              ends.push_back(failure.isLost ? "lost" : fmt::format("refused: {}", failure.error));
            }};
  }
  // Hands over the endings and empties the list, so each check sees only what came since the last
  // one.
  std::vector<std::string> Ends() { return std::exchange(ends, {}); }

  // The callbacks belong to this component. Once its object is destroyed, they are no longer
  // called.
  Ref<Component> window = NewObject("Window").Add<Label>();
  std::vector<int> handled; // for each message, the mount in the request
  std::vector<std::string> ends;
};

} // namespace

TEST_F(AskingOnce, ASecondRequestWaitsForTheAnswerWhichKnowsTheFirst) {
  for (const int mount : {7, 8}) {
    handled.clear();
    EXPECT_TRUE(Ask(mount));
    EXPECT_FALSE(Ask(9));
    EXPECT_TRUE(IsAsked(CM_VEHICLE_LEVELUP));
    Answer();
    EXPECT_FALSE(IsAsked(CM_VEHICLE_LEVELUP));
    EXPECT_THAT(handled, ElementsAre(mount));
    EXPECT_THAT(Ends(), ElementsAre("answered"));
  }
  // The list was last cleared before mount 8, so it holds 8 and now a 0.
  Answer();
  EXPECT_THAT(handled, ElementsAre(8, 0)) << "nobody had asked";
}

TEST_F(AskingOnce, AButtonThatPaysOtherwiseIsReported) {
  Interface(R"(<widget at="Raise" size="100 100"/><touch at="Raise"/>)");
  TouchArea::At(Vec2(640, 360))->click.Set([] { SendRequest(Request_Vehicle_LevelUp(CM_VEHICLE_LEVELUP)); });
  Tap("Raise");
  ExpectError("send CM_VEHICLE_LEVELUP with AskOnce");
}

TEST_F(AskingOnce, WhoOnlyInquiresHearsTheAnswerThatIsOnItsWay) {
  EXPECT_TRUE(Ask(7));
  // This joins the pending request instead of being refused, and one answer serves both hearers.
  EXPECT_TRUE(AskOrJoin(Request_Vehicle_LevelUp(CM_VEHICLE_LEVELUP), Hearer()));
  Answer();
  EXPECT_THAT(Ends(), ElementsAre("answered", "answered"));
  // With nothing pending it asks by itself, and giving up then ends it as lost.
  EXPECT_TRUE(AskOrJoin(Request_Vehicle_LevelUp(CM_VEHICLE_LEVELUP), Hearer()));
  GiveUpAsking(CM_VEHICLE_LEVELUP);
  EXPECT_THAT(Ends(), ElementsAre("lost"));
  EXPECT_FALSE(IsAsked(CM_VEHICLE_LEVELUP));
}

TEST_F(AskingOnce, ARefusalFreesOnlyItsOwnRequest) {
  EXPECT_TRUE(Ask(7));
  Receive_Error refusal(WorldMap_SM_Protocol::SM_ERROR);
  refusal.errorCode = 9001;
  // The error's packetID names the refused request. The first refusal concerns another kind, so
  // the lock must still be there when the second round begins.
  for (const auto request : {CM_VEHICLE_CHANGE, CM_VEHICLE_LEVELUP}) {
    refusal.packetID = static_cast<std::uint32_t>(request);
    EXPECT_TRUE(IsAsked(CM_VEHICLE_LEVELUP));
    Answer(refusal);
  }
  EXPECT_THAT(Ends(), ElementsAre("refused: 9001"));
  EXPECT_TRUE(Ask(8));
}

TEST_F(AskingOnce, ALostConnectionAndALostAnswerFreeItToo) {
  EXPECT_TRUE(Ask(7));
  // One second more than the keep-alive limit is enough for an unanswered request to count as
  // lost.
  Wait(WorldMap_PacketManager::maxKeepAliveTime + 1);
  EXPECT_THAT(Ends(), ElementsAre("lost"));
  EXPECT_TRUE(Ask(8));
  ClientNetwork::Instance().WorldMap_Disconnect();
  // The loss is reported in a frame, not within the disconnecting call.
  Frame();
  EXPECT_THAT(Ends(), ElementsAre("lost"));
  EXPECT_FALSE(Ask(9)) << "there is no connection";
  EXPECT_FALSE(IsAsked(CM_VEHICLE_LEVELUP));
}

TEST_F(AskingOnce, AnAnswerThatAChangeOfSceneDropsFreesItToo) {
  EXPECT_TRUE(Ask(7));
  WorldMap_PacketManager::instance->PacketProcessLock(true);
  server.Send(Receive_Vehicle_LevelUp(WorldMap_SM_Protocol::SM_VEHICLE_LEVELUP));
  EXPECT_TRUE(Soon([] {
    Frame(1, 0);
    return !IsAsked(CM_VEHICLE_LEVELUP);
  }));
  EXPECT_THAT(handled, IsEmpty());
}

TEST_F(AskingOnce, AClosedWindowHearsNothingAndLeavesNoLock) {
  EXPECT_TRUE(Ask(7));
  window->Object().DestroyNow();
  EXPECT_TRUE(IsAsked(CM_VEHICLE_LEVELUP)) << "opened anew, it can't ask twice either";
  Answer();
  EXPECT_THAT(handled, ElementsAre(7)) << "the data hears it all the same";
  EXPECT_THAT(Ends(), IsEmpty());
  EXPECT_FALSE(IsAsked(CM_VEHICLE_LEVELUP));
}

TEST_F(AskingOnce, AWindowAsksForEachTabAndWaitsForTheLast) {
  std::string shown;
  const auto select = [&](int tab) {
    Request_Vehicle_LevelUp request(CM_VEHICLE_LEVELUP);
    request.vehicleIndex = tab;
    const auto show = [&shown] {
      // When an answer calls this, its own request is no longer counted, so the check is true only
      // after the last one.
      if (!IsAsked(CM_VEHICLE_LEVELUP)) shown += "the last";
    };
    AskToShow(*window, request, {.answered = show});
  };
  select(1);
  // Unlike AskOnce, this goes out while the first is pending, and the answers are matched in the
  // order of asking.
  select(2);
  Answer();
  EXPECT_EQ(shown, "");
  Answer();
  EXPECT_EQ(shown, "the last");
  EXPECT_THAT(handled, ElementsAre(1, 2));

  select(3);
  Wait(WorldMap_PacketManager::maxKeepAliveTime + 1);
  EXPECT_FALSE(IsAsked(CM_VEHICLE_LEVELUP)) << "no hero is in the world to ask again";
}
