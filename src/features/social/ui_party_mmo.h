#pragma once
#include "engine/scene/component.h"

// The party's panel.
// Not built yet.
class UI_Party_mmo : public Component {
 public:
  static inline Ref<UI_Party_mmo> instance;

  bool IsParty_LocalPlayer() const { return false; }
  bool IsHost() const { return false; }
};
