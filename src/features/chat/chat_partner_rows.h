#pragma once
#include "engine/scene/object.h"
#include "player/social/chat_records.h"

template <class T>
class Kind;
class Label;
class Sprite;

// Row for a player with whom this player has whispered. A tap opens their conversation, and a tap on the
// portrait opens the partner's card.
class UI_ChattingSlot_WhisperList : public Component {
 public:
  static void Describe(Kind<UI_ChattingSlot_WhisperList>& kind);
  void InitWhisperList(const ChatUserInfoData& partner);

 private:
  void OnClick_SelectSlot();
  void OnClick_Portrait();

  Ref<Sprite> faceIcon, guildMarkIcon;
  Ref<Label> nameLabel, guildInfoLabel;
  ChatUserInfoData whisperData;
};

// Row for a player who is blocked.
class UI_Chatting_BlockSlot : public Component {
 public:
  static void Describe(Kind<UI_Chatting_BlockSlot>& kind);
  void InitBlockList(const ChatBlockUserData& user);

 private:
  void OnClick_DelectBlock(); // the row stays until the server has answered

  Ref<Sprite> faceIcon;
  Ref<Label> nameLabel;
  std::string nick;
};
