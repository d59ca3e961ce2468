#pragma once
#include "engine/scene/component.h"

// Not built yet.
class WorldMap_PortalManager : public Component {
 public:
  static inline Ref<WorldMap_PortalManager> instance;

  bool isPrivateLobby = false;
};
