#pragma once
#include "engine/scene/object.h"
#include "features/chat/other_player.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class Button;

// The card of another player, which opens when his name tag is tapped.
class UI_PlayerInfo_Simple : public Component {
 public:
  static void Describe(Kind<UI_PlayerInfo_Simple>& kind);

  // Returns false if there is no card to show: the other player has gone, it is the player himself, or a
  // window is open.
  bool OpenWindow(std::uint32_t objectID);
  void SetPower(int power);
  void OnClickPartyJoin();
  void OnClickAddFriend();
  void OnClickUserInfo();
  void OnClickClose() { backEntry.Close(); }

 private:
  void CloseEvent() { Object().Destroy(); }

  Ref<Button> inviteButton;
  OtherPlayer player;
  std::uint32_t currentPlayerObjectID = 0;
  BackEntry backEntry;
};
