/*
 * Drives the desktop versions of the sign-in, payment, advertising, web page and chat services
 * with small listeners that write down what they are told. Answers come in later frames and not
 * inside the call that asks for them, so each test advances the game with Frame() before it reads
 * the record.
 */
#include "engine/host/host.h"

#include "engine/host/device.h"
#include "kit/headless_game.h"

namespace {

class Player : public ChannelListener {
 public:
  // CallBack() finds an operation by the name given here, with the argument type that the method
  // takes: text for one, a float for the other.
  static void Describe(Kind<Player>& kind) {
    kind.Operation("BatteryState", &Player::BatteryState);
    kind.Operation("BatteryLevel", &Player::BatteryLevel);
  }

  void OnInitSuccess(int) override { told.push_back("ready"); }
  void OnLoginSuccess(const ChannelUser& user) override { told.push_back(user.userName); }
  void OnLoginFailed(const std::string& why) override { told.push_back(why); }
  void OnPaySuccess(const ChannelPayment& payment) override { told.push_back("paid " + payment.orderId); }
  void OnPayCancel(const ChannelPayment&) override { told.push_back("not paid"); }
  void BatteryState(std::string percent) { told.push_back(percent); }
  // 0.5 has an exact binary form, so the comparison needs no tolerance.
  void BatteryLevel(float level) { told.push_back(level == 0.5f ? "half" : "wrong"); }

  std::vector<std::string> told;
};

class Watcher : public RewardVideoListener {
 public:
  static void Describe(Kind<Watcher>&) {}
  // Showing from inside the callback lets loading, showing and completion follow one another
  // without a further call from the test.
  void OnRewardVideoAdLoaded() override { ThisHost().rewardVideo->Show(); }
  void OnRewardVideoPlayCompleted(int, bool completed) override { rewarded = completed; }
  bool rewarded = false;
};

// Writes addresses down and opens nothing. The list is borrowed, so it has to outlive the device.
class FakeDevice : public Device {
 public:
  explicit FakeDevice(std::vector<std::string>& opened) : opened(opened) {}
  void Open(const std::string& address) override { opened.push_back(address); }

 private:
  std::vector<std::string>& opened;
};

} // namespace

using DeskHost = HeadlessGame;

TEST_F(DeskHost, SignsInAndPaysAsThePersonSays) {
  Ref<Player> player = NewObject("Player").Add<Player>();
  ChannelSdk& channel = *ThisHost().channel;
  channel.Initialise(player);
  channel.SignIn();
  EXPECT_TRUE(player->told.empty());
  Frame(2);
  EXPECT_THAT(player->told, testing::ElementsAre("ready", "Player 1"));

  std::vector<std::string> questions;
  // Picks the second choice of every question, which is "Player 2" at the sign-in and "Cancel" at
  // the payment.
  SetAskPerson([&](const std::string& question, const auto& choices, auto answer) {
    questions.push_back(question + " " + choices[1]);
    answer(1);
  });
  player->told.clear();
  channel.SignIn();
  ChannelOrder order;
  order.goodsName = "Gold";
  order.amount = 5.5;
  channel.Pay(order, {});
  Frame();
  EXPECT_THAT(questions, testing::ElementsAre("Who signs in? Player 2", "Gold: 5.5 Cancel"));
  EXPECT_THAT(player->told, testing::ElementsAre("Player 2", "not paid"));

  // The listener is destroyed while its answer is still under way. The test passes if the frames
  // run without touching it.
  channel.SignIn();
  player->Object().Destroy();
  Frame(2); // nothing receives its callbacks any more
}

TEST_F(DeskHost, CallsObjectsByName) {
  Ref<Player> player = NewObject("GameOption").Add<Player>();
  HostActivity::CallBack("GameOption", "BatteryState", "80");
  HostActivity::CallBack("GameOption", "BatteryLevel", 0.5f);
  // No object has this name, so the call has to vanish without reaching the player or stopping the
  // frame.
  HostActivity::CallBack("Nobody", "BatteryState", "80");
  Frame();
  EXPECT_THAT(player->told, testing::ElementsAre("80", "half"));
}

TEST_F(DeskHost, RewardsAWatchedVideo) {
  Ref<Watcher> watcher = NewObject("Watcher").Add<Watcher>();
  ThisHost().rewardVideo->Initialise(watcher);
  ThisHost().rewardVideo->Load();
  Frame(4);
  EXPECT_TRUE(watcher->rewarded);
}

TEST_F(DeskHost, ShowsWebPagesInTheBrowser) {
  std::vector<std::string> opened, events;
  auto before = SetDevice(std::make_unique<FakeDevice>(opened));
  auto view = ThisHost().makeWebView({.failed = [&](const std::string& why) { events.push_back(why); },
                                      .loaded = [&](const std::string& page) { events.push_back(page); }});
  view->Load("https://here/");
  Frame();
  // Loading alone opens nothing; the page goes to the browser when the view is shown.
  EXPECT_TRUE(opened.empty());
  view->Show(true);
  // Showing a view that is already shown must not open the page again: the address is expected
  // once.
  view->Show(true);
  // An address that isn't a web page ends in the failed event and never reaches the device.
  view->Load("file:///etc/passwd");
  view->Show(true);
  Frame();
  view->Load("https://late/");
  // The view goes before the frame that would have reported its last page, so that address is in
  // neither list.
  view.reset();
  Frame();
  EXPECT_THAT(opened, testing::ElementsAre("https://here/"));
  EXPECT_THAT(events, testing::ElementsAre("https://here/", "no web page: file:///etc/passwd"));
  // The fake device refers to a local list, so the former device has to be back before the test
  // ends.
  SetDevice(std::move(before));
}

TEST_F(DeskHost, ChatsWithItself) {
  std::vector<std::string> heard;
  const auto chat = std::move(MakeDeskHost().chat);
  chat->Initialise("sg", "project",
                   {.connected = [&](const std::string&) { chat->Subscribe("all"); },
                    .received =
                        [&](const ChatServiceMessage& message) {
                          heard.push_back(message.sender.nickname + ": " + message.text);
                        }});
  chat->Send("all", "too early");
  chat->Connect("Server_1", {});
  chat->SetNickname("Knight", {});
  // Brings the connected event, whose callback subscribes to "all". Without this frame the next
  // message would have no subscriber.
  Frame();
  chat->Send("all", "hello");
  // Nobody has subscribed to this channel. The two lines heard both stem from the message to
  // "all": the sender's own copy and the parrot's reply.
  chat->Send("others", "hello");
  Frame();
  EXPECT_THAT(heard, testing::ElementsAre("Knight: hello", "Parrot: hello"));
}
