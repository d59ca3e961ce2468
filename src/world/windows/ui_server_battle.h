#pragma once
#include "engine/scene/object.h"

// The field's panel for a battle between servers.
class UI_ServerBattle : public Component {
 public:
  static void Describe(Kind<UI_ServerBattle>&) {}

  void Open() { Object().SetActive(true); }
  void Close() { Object().SetActive(false); }
};
