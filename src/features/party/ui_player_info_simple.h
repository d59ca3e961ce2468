#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The card of another player.
// Not built yet.
class UI_PlayerInfo_Simple : public Component {
 public:
  static void Describe(Kind<UI_PlayerInfo_Simple>&) {}

  void OpenWindow(std::uint32_t /*objectID*/) {}
  void SetPower(int /*power*/) {}
};
