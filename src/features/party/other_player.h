#pragma once
#include <cstdint>
#include <string>

// What can be done with a player by his name, wherever it stands: on a card, in the chat, in a list of
// friends, ranks or guild members. Keep it by value from the moment that a menu opens: what is chosen behind
// it may change meanwhile.
struct OtherPlayer {
  bool IsMe() const;
  void InviteToParty() const;
  void AskForFriendship() const;
  void Whisper() const; // the chat server's answer opens the conversation
  void LookAt() const; // the answer opens his heroes and what they wear
  void Block() const;
  void Report() const; // asks for the reason first

  std::string nickname;
  std::int32_t heroClass = 0; // 0: the hero that he leads
  std::string said{}; // the line that is reported
};

// To whoever was reported last.
void SendReport(const std::string& reason);
