#pragma once
#include "engine/scene/kind.h"
#include "features/friends/ui_friend_list.h"

class Button;
class Label;
class PositionTween;
class Sprite;
struct OtherPlayer;

// A player in a list, with what can be done with him there. A kind of row has only some of these widgets.
class UI_FriendListItem : public Component {
 public:
  static void Describe(Kind<UI_FriendListItem>& kind);

  void UIDataSetting(const FriendSimpleInfo& player, UI_FriendList& ofList);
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
  Ref<SceneObject> referralObj; // tells that one has referred the other
  Ref<SceneObject> addButton; // for who isn't a friend yet
  Ref<PositionTween> strip; // what can be done with a friend slides out below him
  Ref<SceneObject> highlight;
  Ref<UI_FriendList> list;
  std::string nickname;
  bool isStripOut = false;
};
