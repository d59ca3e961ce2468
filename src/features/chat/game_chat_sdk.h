#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/host/host.h"
#include "player/social/chat_records.h"

// The chat that all servers of the game share, through an outside service. What others say there comes into
// the chat as lines of their own kind. It is a field of its page, and falls silent with it.
class GameChatSdk {
 public:
  GameChatSdk() = default;
  ~GameChatSdk() { *bound = false; }
  GameChatSdk(const GameChatSdk&) = delete;
  GameChatSdk& operator=(const GameChatSdk&) = delete;

  // `connected` runs each time that the service has let the player in.
  void Initialize(std::function<void()> connected);
  static bool IsConnected();
  void ConnectChatServer();
  // With the account: the next one is another member.
  void DisconnectChatServer();
  void UpdateUserData(); // nickname and class
  // The player's own line appears at once. False while there is no connection.
  bool SendChatMessage(const std::string& text);

 private:
  void SubscribeChannel();
  void PrintChatMessage(const ChatServiceMessage& message) const;
  void SetProfileImage();
  void Keep(const ChatMember* member, const std::string& failure);
  // What the service answers after this has gone is nobody's.
  auto WhileBound(auto answer) const {
    return [bound = bound, answer](const auto&... args) {
      if (*bound) answer(args...);
    };
  }

  std::optional<ChatMember> player; // as the service knows him; none before he was let in
  std::string channelId;
  std::shared_ptr<bool> bound = std::make_shared<bool>(true);
};
