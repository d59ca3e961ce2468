/*
 * Holds a flag for a private lobby, beside a static reference.
 */
#pragma once
#include "engine/component.h"

class WorldMap_PortalManager : public Component {
 public:
  static inline Ref<WorldMap_PortalManager> instance;

  bool isPrivateLobby = false;
};
