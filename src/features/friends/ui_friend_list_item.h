#pragma once
#include "engine/scene/kind.h"
#include "features/friends/ui_friend_list.h"

class Button;
class Label;
class PositionTween;
class Sprite;
struct OtherPlayer;

// Row for a player, with buttons for what can be done with him. Each kind of row has only some of these
// widgets.
class UI_FriendListItem : public Component {
 public:
  static void Describe(Kind<UI_FriendListItem>& kind);

  void UIDataSetting(const FriendSimpleInfo& player, UI_FriendList& ofList);
  const std::string& Nickname() const { return nickname; }
  void SlideStrip(bool out);
  bool IsStripMoving() const;
  void StripStopped();

  void ListItemClick();
  void PartyButtonClick();
  void InfoButtonClick();
  void DeleteButtonClick();
  void SendMassageButtonClick();
  void OnClick_Slient();
  void ApproveButtonClick();
  void RejectButtonClick();
  void ApplyButtonClick();

 private:
  OtherPlayer Player() const;
  void ShowState(const FriendSimpleInfo& player);
  void ShowReferral();

  Ref<Sprite> CharacterImg;
  Ref<Label> Level, NickName, State, referralLabel;
  Ref<Button> SlientTalkButton, PartyButton;
  Ref<SceneObject> referralObj; // shown if one of the two players has referred the other
  Ref<SceneObject> addButton; // shown if the player isn't a friend yet
  Ref<PositionTween> strip; // buttons for a friend, which slide out below his row
  Ref<SceneObject> highlight;
  Ref<UI_FriendList> list;
  std::string nickname;
  bool isStripOut = false;
};
