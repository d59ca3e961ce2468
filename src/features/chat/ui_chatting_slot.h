#pragma once
#include "engine/scene/object.h"
#include "player/social/chat_records.h"

class Button;
template <class T>
class Kind;
class Label;
class Sprite;

// A line of a player, with his face, name and grade.
class UI_ChatSpeech : public Component {
 public:
  static void Describe(Kind<UI_ChatSpeech>& kind);
  void Show(const ChatMessage& line);

 private:
  Ref<Sprite> bgTextSlot, faceIcon;
  Ref<Label> messageLabel, guildGradeLabel, nameLabel, serverNameLabel;
};

// Row in a list of lines: the player's own line, another player's, or a notice. A tap on a player opens the
// menu for him. A tap on an item, a boss or a place leads to it.
class UI_Chatting_Slot : public Component {
 public:
  static void Describe(Kind<UI_Chatting_Slot>& kind);
  void OnDisable() override;

  void InitSlot(SharedChatMessage line);

 private:
  void SetNotice(std::string_view tag, const Color& tagColor);
  void OnClickSlot();
  void OnPressSlot();
  void OnReleaseSlot() { SetPressed(false); }
  void SetPressed(bool pressed);
  void OpenMenu(const ChatMessage& line);
  void OnPress_Translation() { touched = messageData; }
  void OnClick_Translation();

  Ref<UI_ChatSpeech> mySpeech, otherSpeech;
  Ref<SceneObject> noticeGroupObject, selectIcon, translationButton;
  Ref<Label> noticeTypeLabel, noticeTextLabel;
  SharedChatMessage messageData;
  // Line that the player has touched. If the list is full, the row may show another line before he lifts his
  // finger.
  SharedChatMessage touched;
  bool isPress = false;
};
