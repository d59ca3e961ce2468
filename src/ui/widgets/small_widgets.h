#pragma once
#include <string>

#include "engine/scene/kind.h"

class Button;
class Label;
class Sprite;

// Passes the pressed look of its button on to a button below it.
class UI_ButtonLinkChildUIButton : public Component {
 public:
  static void Describe(Kind<UI_ButtonLinkChildUIButton>& kind);
  void OnCreate() override;

  void OnPressListener(bool isPressed);
  void OnClickTeamManagement() {}
  void OnClickGuild() {}

 private:
  Ref<Button> child;
};

// The mailbox button.
class UI_ClickMailBox : public Component {
 public:
  static void Describe(Kind<UI_ClickMailBox>& kind);

  void CreateEventClickedMailBox();
};

// The rest only mark an object or hold what others read.

class UI_Label : public Component {
 public:
  static void Describe(Kind<UI_Label>&) {}
};

class UI_ClickEffect : public Component {
 public:
  static void Describe(Kind<UI_ClickEffect>&) {}
};

class UIPositionOnNpc : public Component {
 public:
  static void Describe(Kind<UIPositionOnNpc>&) {}
};

class CardPlane : public Component {
 public:
  static void Describe(Kind<CardPlane>& kind) { kind.Member("_idx", &CardPlane::_idx); }

  int _idx = 0; // the card's number
};

class UI_ScrollItemSelectGuildMemberParticipated : public Component {
 public:
  static void Describe(Kind<UI_ScrollItemSelectGuildMemberParticipated>& kind);

  void OnClickCheck() {}
  void OnClickUnCheck() {}

  Ref<Label> label_level, label_nickname;
  Ref<Sprite> sprite_entry;
  std::string nick_name;
};
