#pragma once
#include <array>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

// Interfaces to the software of a phone: the SDKs of the publisher, the app stores and other services. On a
// desktop, stand-ins replace them. All callbacks run on the main thread, in a later frame.

// The user who is signed in with the publisher.
struct ChannelUser {
  std::string userId;
  std::string userName;
  std::string token{};
};

// Information about the player's hero for the publisher.
struct ChannelRole {
  std::string serverName, serverId, roleName, roleId, roleBalance, vipLevel, roleLevel, partyName, createTime;
  std::string gender, power, partyId, professionId, profession, partyRoleId, partyRoleName, friendList;
};

struct ChannelOrder {
  std::string goodsId, goodsName, goodsDescription, quantifier, orderId, callbackUrl, extras;
  std::string price;
  double amount = 0;
  int count = 0;
};

struct ChannelPayment {
  std::string channelOrderId, orderId, extras;
};

// Receives the results of the ChannelSdk.
class ChannelListener : public Component {
 public:
  virtual void OnInitSuccess(int /*channelType*/) {}
  virtual void OnInitFailed(const std::string& /*message*/) {}
  virtual void OnLoginSuccess(const ChannelUser&) {}
  virtual void OnLoginFailed(const std::string& /*message*/) {}
  virtual void OnSwitchAccountSuccess(const ChannelUser&) {}
  virtual void OnLogoutSuccess() {}
  virtual void OnSucceed(const std::string& /*information*/) {}
  virtual void OnFailed(const std::string& /*message*/) {}
  virtual void OnPaySuccess(const ChannelPayment&) {}
  virtual void OnPayFailed(const ChannelPayment&) {}
  virtual void OnPayCancel(const ChannelPayment&) {}
  virtual void OnExitSuccess() {}
};

enum class RoleReport { Created, EnteredGame, LevelChanged };

// The publisher's SDK: sign-in, payment, reports about the hero, and exit.
class ChannelSdk {
 public:
  virtual ~ChannelSdk() = default;
  virtual void Initialise(Ref<ChannelListener> listener) = 0;
  virtual void SignIn() = 0;
  virtual void SignOut() = 0;
  virtual void Pay(const ChannelOrder& order, const ChannelRole& role) = 0;
  virtual void Report(RoleReport report, const ChannelRole& role) = 0;
  virtual void Exit() = 0;

  // The id that the game's servers use for the publisher. The game sets it to the value that OnInitSuccess
  // receives.
  int channelType = 0;
};

class RewardVideoListener : public Component {
 public:
  virtual void OnInitializationFinished() {}
  virtual void OnRewardVideoAdLoaded() {}
  virtual void OnRewardVideoAdLoadFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnRewardVideoAdOpened() {}
  virtual void OnRewardVideoAdOpenFailed() {}
  virtual void OnRewardVideoAdClosed() {}
  virtual void OnRewardVideoPlayCompleted(int /*network*/, bool /*completed*/) {}
  virtual void OnRewardVideoAdClicked() {}
};

// Advertisements that give a reward if the player watches them to the end.
class RewardVideoSdk {
 public:
  virtual ~RewardVideoSdk() = default;
  virtual void Initialise(Ref<RewardVideoListener> listener) = 0;
  virtual void SetUser(const std::string& userId) = 0;
  virtual void SetPlacement(const std::string& placement) = 0;
  virtual void Load() = 0;
  virtual void Show() = 0;
};

struct WebViewEvents {
  std::function<void(const std::string& message)> failed{};
  std::function<void(const std::string& message)> refused{};
  std::function<void(const std::string& address)> loaded{};
};

// A web page over the game. It is hidden at first, and disappears with this object.
class WebView {
 public:
  virtual ~WebView() = default;
  virtual void Load(const std::string& address) = 0;
  virtual void Show(bool shown) = 0;
  // Distances from the edges of the screen in pixels.
  virtual void SetMargins(int left, int top, int right, int bottom) = 0;
};

// The phone's program that contains the client.
class HostActivity {
 public:
  virtual ~HostActivity() = default;
  virtual void Call(const std::string& operation) = 0;
  virtual bool HasPackage(const std::string& name) const = 0;
  // Called by the phone's program. Calls an operation of the scene object with that name.
  static void CallBack(std::string object, std::string operation, Value argument = {});
};

struct ChatMember {
  std::string id, nickname, profile;
};

struct ChatServiceMessage {
  std::string channel, text;
  ChatMember sender;
};

struct ChatServiceEvents {
  std::function<void(const std::string& text)> connected{};
  std::function<void(const std::string& text)> disconnected{};
  std::function<void(const std::string& text, int code, const std::string& message)> failed{};
  std::function<void(const ChatServiceMessage&)> received{};
};

// A chat that all servers of the game share.
class ChatService {
 public:
  // Receives the member's new state, or null and an error message.
  using MemberAnswer = std::function<void(const ChatMember* member, const std::string& failure)>;

  virtual ~ChatService() = default;
  virtual void Initialise(const std::string& region, const std::string& project,
                          ChatServiceEvents events) = 0;
  virtual bool Connected() const = 0;
  virtual void Connect(const std::string& memberId, MemberAnswer answer) = 0;
  virtual void Disconnect() = 0; // also cancels an attempt to connect
  virtual void SetNickname(const std::string& nickname, MemberAnswer answer) = 0;
  virtual void SetProfile(const std::string& profile, MemberAnswer answer) = 0;
  virtual void Subscribe(const std::string& channel) = 0;
  virtual void Send(const std::string& channel, const std::string& text) = 0;
};

// Counts installations that came through advertisements, and later events of these players.
class InstallAttribution {
 public:
  virtual ~InstallAttribution() = default;
  virtual void Initialise(const std::string& application) = 0;
  // Reports an event. `token` is the event's code in the app store.
  virtual void Track(const std::string& event, const std::string& token) = 0;
};

struct Host {
  std::unique_ptr<ChannelSdk> channel;
  std::unique_ptr<RewardVideoSdk> rewardVideo;
  std::unique_ptr<HostActivity> activity;
  std::unique_ptr<ChatService> chat;
  std::unique_ptr<InstallAttribution> attribution;
  std::function<std::unique_ptr<WebView>(WebViewEvents events)> makeWebView;
};

// Returns the interfaces to the phone's services. On a desktop they are stand-ins, unless the program or a
// test has set other ones.
Host& ThisHost();
Host MakeDeskHost();

// Shows a person a question with several choices, such as whether a payment succeeds. Used by the stand-ins
// on a desktop. If no function is set, they take the first choice.
using AskPerson = std::function<void(const std::string& question, const std::vector<std::string>& choices,
                                     std::function<void(std::size_t choice)> answer)>;
void SetAskPerson(AskPerson ask);
