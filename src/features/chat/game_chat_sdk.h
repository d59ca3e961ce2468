#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/host/host.h"
#include "player/social/chat_records.h"

// The chat that all servers of the game share, which is run by an external service. What others write there
// appears in the chat as lines of its own kind. A page has this object as a field. Once the object is
// destroyed, the service's answers are ignored.
class GameChatSdk {
 public:
  GameChatSdk() = default;
  ~GameChatSdk() { *bound = false; }
  GameChatSdk(const GameChatSdk&) = delete;
  GameChatSdk& operator=(const GameChatSdk&) = delete;

  // `connected` runs each time that the service has accepted the player.
  void Initialize(std::function<void()> connected);
  static bool IsConnected();
  void ConnectChatServer();
  // Call this when the account changes, because the service has a separate member for each account.
  void DisconnectChatServer();
  void UpdateUserData(); // nickname and class
  // Sends the player's line, and shows it at once. Returns false if there is no connection.
  bool SendChatMessage(const std::string& text);

 private:
  void SubscribeChannel();
  void PrintChatMessage(const ChatServiceMessage& message) const;
  void SetProfileImage();
  void Keep(const ChatMember* member, const std::string& failure);
  // Wraps a callback so that it does nothing once this object is destroyed.
  auto WhileBound(auto answer) const {
    return [bound = bound, answer](const auto&... args) {
      if (*bound) answer(args...);
    };
  }

  // The player's data at the service; `nullopt` until the service has accepted him.
  std::optional<ChatMember> player;
  std::string channelId;
  std::shared_ptr<bool> bound = std::make_shared<bool>(true);
};
