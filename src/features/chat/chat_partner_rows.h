#pragma once
#include "engine/scene/object.h"
#include "player/social/chat_records.h"

template <class T>
class Kind;
class Label;
class Sprite;

// Somebody with whom the player has whispered. A tap opens the conversation, one on his portrait his card.
class UI_ChattingSlot_WhisperList : public Component {
 public:
  static void Describe(Kind<UI_ChattingSlot_WhisperList>& kind);
  void InitWhisperList(const ChatUserInfoData& partner);

 private:
  void OnClick_SelectSlot();
  void OnClick_Portrait();

  Ref<Sprite> icon_face, icon_guild_mark;
  Ref<Label> lb_name, lb_guild_info;
  ChatUserInfoData whisperData;
};

// Somebody whom the player doesn't hear.
class UI_Chatting_BlockSlot : public Component {
 public:
  static void Describe(Kind<UI_Chatting_BlockSlot>& kind);
  void InitBlockList(const ChatBlockUserData& user);

 private:
  void OnClick_DelectBlock(); // the server's answer takes him off the list

  Ref<Sprite> icon_face;
  Ref<Label> lb_name;
  std::string nick;
};
