#pragma once
#include "features/chat/chat_line_list.h"
#include "features/chat/game_chat_sdk.h"

class InputField;
template <class T>
class Kind;

// The page of the chat that all servers share.
class UI_Chatting_Global : public Component {
 public:
  static void Describe(Kind<UI_Chatting_Global>& kind);
  void OnCreate() override;
  void OnEnable() override;

  void InitChatting(); // call this even while the page is hidden
  void ConnectGameChat() { gameChat.ConnectChatServer(); }
  void Forget(); // call this when the account changes
  void EnableRefreshScroll() { listView.Show(); }
  void UpdateScroll() { listView.Update(); }

 private:
  void SetInputLimit();
  void OnClickInputOk();
  void OnClick_InputLimitChat();

  Ref<InputField> inputMessage;
  Ref<SceneObject> inputLimit, scrollview;
  ChatLineList listView;
  GameChatSdk gameChat;
};
