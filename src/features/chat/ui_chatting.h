#pragma once
#include "engine/component.h"

// The chat's windows.
class UI_Chatting : public Component {
 public:
  static inline Ref<UI_Chatting> instance;

  void ClearList() {}
};
