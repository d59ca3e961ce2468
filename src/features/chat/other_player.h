#pragma once
#include <cstdint>
#include <string>

#include "net/ask_once.h"

// Actions with another player, who is known by his name: from his card, the chat, or a list of friends, ranks
// or guild members. When a menu opens, store this as a copy, because the selection behind the menu may
// change.
struct OtherPlayer {
  bool IsMe() const;
  void InviteToParty() const;
  void AskForFriendship() const;
  void Whisper() const; // the chat server's answer opens the conversation
  void LookAt() const; // the server's answer opens a window with the player's heroes and their equipment
  void Block() const;
  void Report() const; // asks for the reason first

  std::string nickname;
  std::int32_t heroClass = 0; // 0: the hero that the player leads now
  std::string said{}; // chat line to be reported
};

namespace CommonMethod {

void PartyJoin(const std::string& nickname); // invites a player

} // namespace CommonMethod

// Reports the player for whom `Report` was called last.
void SendReport(const std::string& reason, AskCallbacks callbacks);
