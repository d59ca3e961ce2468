/*
 * Lets other code call a top menu whose handlers have empty bodies.
 */
#pragma once
#include "engine/scene/component.h"

class Label;

// Not built yet.
class UI_TopMenu : public Component {
 public:
  static inline Ref<UI_TopMenu> instance;

  void OnClickGotoLobby() {}
  void UpdateGoods() {}

  Ref<Label> lbPageName;
};
