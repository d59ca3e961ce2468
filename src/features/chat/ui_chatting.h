#pragma once
#include <string_view>

#include "engine/component.h"

// The chat's windows.
class UI_Chatting : public Component {
 public:
  static inline Ref<UI_Chatting> instance;

  void ClearList() {}
  // Follows a change of the scene.
  void ShowChat(std::string_view /*nextScene*/) {}
};
