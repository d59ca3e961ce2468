#pragma once
#include "engine/component.h"

// The lobby between stages.
class Lobby : public Component {
 public:
  static inline Ref<Lobby> instance;

  void SetEnterWar() {}
};
