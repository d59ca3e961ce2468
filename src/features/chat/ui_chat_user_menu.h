#pragma once
#include "engine/scene/object.h"
#include "features/chat/other_player.h"

class Button;
class Label;
template <class T>
class Kind;

// Menu for the player who has written a line. It remembers for whom it was opened.
class UI_ChatUserMenu : public Component {
 public:
  static void Describe(Kind<UI_ChatUserMenu>& kind);

  void EnableCharMenu(const OtherPlayer& player);
  void DisableCharMenu() { Object().SetActive(false); }
  // Returns true if this menu has asked about that member of the guild. Each question counts once.
  bool HasAskedAbout(const std::string& nickname);

 private:
  void OnClick_SendWhisper() { chosen.Whisper(); }
  void OnClick_OpenUserInfo();
  void OnClick_JoinParty();
  void OnClick_AddFriend();
  void OnClick_BlockRegist();
  void OnClick_Report();

  Ref<Label> name;
  Ref<Button> invitePartyButton, friendButton;
  OtherPlayer chosen;
  std::string askedMember;
};
