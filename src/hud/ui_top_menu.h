#pragma once
#include "engine/scene/component.h"

class UI_TopMenu : public Component {
 public:
  static inline Ref<UI_TopMenu> instance;

  void OnClickGotoLobby() {}
};
