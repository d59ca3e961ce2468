#pragma once
#include "engine/scene/component.h"
#include "protocol/wire/protocol_ids.h"

struct Receive_PortalWarp;

// Not built yet.
class WorldMap_PortalManager : public Component {
 public:
  static inline Ref<WorldMap_PortalManager> instance;

  bool isPrivateLobby = false;
  void Initialize(int) {}
  static void RegionPortal(const Receive_PortalWarp&, WorldMap_CM_Protocol) {}
};
