#pragma once
#include <string_view>

#include "engine/scene/kind.h"
#include "features/chat/chatting_manager.h"

// The chat's windows.
// Not built yet.
class UI_Chatting : public Component {
 public:
  static inline Ref<UI_Chatting> instance;

  static void Describe(Kind<UI_Chatting>&) {}
  void OnCreate() override;

  void ClearList() {}
  // Follows a change of the scene.
  void ShowChat(std::string_view /*nextScene*/) {}
  // Sends a command of developers to the server.
  Routine SendCheatMessage_Quest(std::string /*command*/) { co_return; }

  void StartChat_UI(std::string_view /*scene*/) {}
  void StopChat_UI() {}
  void SetChattingState(std::string_view /*scene*/) {}

  bool IsOpenDetailChatting = false;
};
