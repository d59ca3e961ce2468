/*
 * Plays the services of a phone on a desktop: sign-in, payment, reward videos, web pages, chat and
 * install attribution. Where a real service would show its own screen, Ask puts a question to the
 * person at the desk, and the choice selects the events that follow. Events are posted to the main
 * queue, so a method returns before its listener hears of the result. Until then the listener may
 * disappear, which is checked at delivery. ThisHost creates the whole set at its first call.
 */
#include <fmt/format.h>

#include <utility>

#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/web.h"
#include "engine/scene/scene.h"

namespace {

AskPerson& CurrentAsk() {
  static AskPerson ask;
  return ask;
}

void Ask(const std::string& question, const std::vector<std::string>& choices,
         std::function<void(std::size_t)> answer) {
  // Without somebody to ask, the answer is 0, so callers list the successful choice first: "Player
  // 1", "Pay" or "Watch it". That answer is posted too, and doesn't arrive inside the call.
  if (CurrentAsk()) return CurrentAsk()(question, choices, std::move(answer));
  PostToMain([answer = std::move(answer)] { answer(0); });
}

// Calls the listener in a later frame, if it still exists.
template <class Listener, class... Args>
void CallListener(Ref<Listener> listener, void (Listener::*event)(Args...), std::decay_t<Args>... args) {
  // The arguments are converted to the event's parameter types without references and kept as
  // copies, because the caller's own values may be gone when the event is delivered.
  PostToMain([listener, event, args...] {
    if (listener) ((*listener).*event)(args...);
  });
}

// Reports a payment to the game's server, and repeats the report until the server accepts it.
Routine ReportPayment(std::string url) {
  // The URL is taken by value, since the routine outlives the caller's temporary string. The pause
  // is in the loop's last part, so the first report leaves at once and only repeats wait.
  for (;; co_await Seconds(5)) {
    const auto report = SendWeb({.url = url});
    co_await Until([&report] { return report->Finished(); });
    if (report->Answer().Ok()) co_return;
  }
}

class DeskChannel : public ChannelSdk {
 public:
  void Initialise(Ref<ChannelListener> heard) override {
    listener = heard;
    CallListener(listener, &ChannelListener::OnInitSuccess, 0);
  }

  void SignIn() override {
    const std::vector<std::string> players{"Player 1", "Player 2", "Player 3", "Cancel"};
    Ask("Who signs in?", players, [listener = listener, players](std::size_t choice) {
      // Index 3 is "Cancel". Choice 0 becomes the user "1" with the name "Player 1". The lambda
      // has its own copies of the list and the listener, as the answer may come much later.
      if (choice >= 3) return CallListener(listener, &ChannelListener::OnLoginFailed, "cancelled");
      const ChannelUser user{std::to_string(choice + 1), players[choice], "desk"};
      CallListener(listener, &ChannelListener::OnLoginSuccess, user);
    });
  }

  void SignOut() override { CallListener(listener, &ChannelListener::OnLogoutSuccess); }

  void Pay(const ChannelOrder& order, const ChannelRole&) override {
    const ChannelPayment payment{"desk-" + order.orderId, order.orderId, order.extras};
    Ask(fmt::format("{}: {}", order.goodsName, order.amount), {"Pay", "Cancel", "Let it fail"},
        [listener = listener, payment, report = order.callbackUrl](std::size_t choice) {
          // Only a completed payment is reported, and only if the order names a URL. The routine
          // is started on the listener, which therefore must still exist. The escaped order number
          // is appended directly, so the URL must end where the number belongs. OnPaySuccess
          // doesn't wait for the server.
          if (choice == 0 && !report.empty() && listener)
            listener->StartRoutine(ReportPayment(report + EscapeForUrl(payment.orderId)));
          const auto event = choice == 0   ? &ChannelListener::OnPaySuccess
                             : choice == 1 ? &ChannelListener::OnPayCancel
                                           : &ChannelListener::OnPayFailed;
          CallListener(listener, event, payment);
        });
  }

  void Report(RoleReport report, const ChannelRole& role) override {
    // Indexed by the value of `report`, so the order must match RoleReport, and a new kind of
    // report needs a text here.
    const char* reports[] = {"was created", "entered the game", "reached another level"};
    LogInformation("The channel learns that {} {}", role.roleName, reports[static_cast<int>(report)]);
  }

  void Exit() override { CallListener(listener, &ChannelListener::OnExitSuccess); }

 private:
  Ref<ChannelListener> listener;
};

class DeskRewardVideo : public RewardVideoSdk {
 public:
  void Initialise(Ref<RewardVideoListener> heard) override {
    listener = heard;
    CallListener(listener, &RewardVideoListener::OnInitializationFinished);
  }
  void SetUser(const std::string&) override {}
  void SetPlacement(const std::string&) override {}
  void Load() override { CallListener(listener, &RewardVideoListener::OnRewardVideoAdLoaded); }

  void Show() override {
    Ask("An advertisement plays here.", {"Watch it", "Close it early", "Let it fail"},
        [listener = listener](std::size_t choice) {
          // A failure is the only event of its attempt: neither opening nor closing is announced.
          if (choice == 2) return CallListener(listener, &RewardVideoListener::OnRewardVideoAdOpenFailed);
          CallListener(listener, &RewardVideoListener::OnRewardVideoAdOpened);
          // Closing early leaves out only this event, so a listener can tell by it whether the
          // video was watched to the end.
          if (choice == 0) CallListener(listener, &RewardVideoListener::OnRewardVideoPlayCompleted, 0, true);
          CallListener(listener, &RewardVideoListener::OnRewardVideoAdClosed);
        });
  }

 private:
  Ref<RewardVideoListener> listener;
};

// Opens the page in the desktop's own browser.
class DeskWebView : public WebView {
 public:
  explicit DeskWebView(WebViewEvents heard) : events(std::make_shared<WebViewEvents>(std::move(heard))) {}

  // Only remembers the address and announces the result; the browser opens in Show. Anything but
  // an http or https address fails and also clears an address that is still waiting.
  void Load(const std::string& wanted) override {
    const bool page = wanted.starts_with("http://") || wanted.starts_with("https://");
    address = page ? wanted : "";
    // The weak pointer drops the event if the view is gone by then. The lock keeps the callbacks
    // alive while one of them runs, even if it destroys the view.
    PostToMain([events = std::weak_ptr(events), wanted, page] {
      const auto held = events.lock();
      if (!held) return;
      if (page && held->loaded) held->loaded(wanted);
      if (!page && held->failed) held->failed("no web page: " + wanted);
    });
  }

  void Show(bool shown) override {
    // Taking the address out means that hiding and showing the view again doesn't open the page a
    // second time.
    if (shown && !address.empty()) ThisDevice().Open(std::exchange(address, ""));
  }

  void SetMargins(int, int, int, int) override {}

 private:
  std::shared_ptr<WebViewEvents> events;
  std::string address; // URL that hasn't been shown yet
};

class DeskActivity : public HostActivity {
 public:
  void Call(const std::string& operation) override { LogInformation("A phone would now run {}", operation); }
  bool HasPackage(const std::string&) const override { return false; }
};

// A chat whose only other member is a parrot. It repeats every message of the channel.
class DeskChat : public ChatService {
 public:
  void Initialise(const std::string&, const std::string&, ChatServiceEvents heard) override {
    events = std::make_shared<ChatServiceEvents>(std::move(heard));
  }
  bool Connected() const override { return connected; }

  void Connect(const std::string& memberId, MemberAnswer answer) override {
    // Takes effect at once, so Connected() is true before the answer and the event are delivered.
    // The answer is posted first.
    connected = true;
    member.id = memberId;
    Answer(answer);
    CallEvents([](const ChatServiceEvents& heard) {
      if (heard.connected) heard.connected("connected");
    });
  }

  void Disconnect() override {
    // A second call does nothing and announces nothing. The channel is forgotten, so it must be
    // subscribed again after connecting, while nickname and profile are kept.
    if (!std::exchange(connected, false)) return;
    channel.clear();
    CallEvents([](const ChatServiceEvents& heard) {
      if (heard.disconnected) heard.disconnected("disconnected");
    });
  }

  void SetNickname(const std::string& nickname, MemberAnswer answer) override {
    member.nickname = nickname;
    Answer(answer);
  }
  void SetProfile(const std::string& profile, MemberAnswer answer) override {
    member.profile = profile;
    Answer(answer);
  }
  // There is one channel at a time; a new one replaces the last.
  void Subscribe(const std::string& joined) override { channel = joined; }

  void Send(const std::string& target, const std::string& text) override {
    // Messages to a channel that isn't subscribed are dropped without an event.
    if (!connected || target != channel) return;
    // The message comes back twice: first from the player, then from the parrot, which borrows the
    // player's profile.
    for (const ChatMember& sender : {member, ChatMember{"Desk_0", "Parrot", member.profile}}) {
      CallEvents([message = ChatServiceMessage{target, text, sender}](const ChatServiceEvents& heard) {
        if (heard.received) heard.received(message);
      });
    }
  }

 private:
  void Answer(const MemberAnswer& answer) const {
    // The member is copied now, so a later change of name doesn't alter this answer. The pointer
    // refers to that copy and is only valid during the call.
    PostToMain([answer, member = member] {
      if (answer) answer(&member, "");
    });
  }
  void CallEvents(std::function<void(const ChatServiceEvents&)> event) const {
    // Initialise replaces the set of events, so whatever was posted for the former set is dropped.
    PostToMain([events = std::weak_ptr(events), event = std::move(event)] {
      if (const auto held = events.lock()) event(*held);
    });
  }

  // Starts as an empty set, so that events before Initialise find no function to call, rather than
  // no set.
  std::shared_ptr<ChatServiceEvents> events = std::make_shared<ChatServiceEvents>();
  ChatMember member;
  std::string channel;
  bool connected = false;
};

class DeskAttribution : public InstallAttribution {
 public:
  void Initialise(const std::string& application) override {
    LogInformation("The install attribution counts for \"{}\"", application);
  }
  void Track(const std::string& event, const std::string& token) override {
    LogInformation("The install attribution counts {} \"{}\"", event, token);
  }
};

} // namespace

// An empty function brings back the automatic first choice.
void SetAskPerson(AskPerson ask) {
  CurrentAsk() = std::move(ask);
}

void HostActivity::CallBack(std::string object, std::string operation, Value argument) {
  PostToMain([object = std::move(object), operation = std::move(operation), argument = std::move(argument)] {
    // The object is looked up by name at delivery, so one that has gone by then is skipped.
    if (const Ref<SceneObject> target = FindObject(object)) target->SendRequired(operation, argument);
  });
}

Host MakeDeskHost() {
  // The order must match the fields of Host. The last entry is a function, because each web view
  // is a separate object with its own events, while the other services exist once.
  return {std::make_unique<DeskChannel>(),
          std::make_unique<DeskRewardVideo>(),
          std::make_unique<DeskActivity>(),
          std::make_unique<DeskChat>(),
          std::make_unique<DeskAttribution>(),
          [](WebViewEvents events) { return std::make_unique<DeskWebView>(std::move(events)); }};
}

Host& ThisHost() {
  static Host host = MakeDeskHost();
  return host;
}
