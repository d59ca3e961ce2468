#pragma once
#include <cstdint>
#include <string>

#include "core/effects/effect_type.h"
#include "engine/scene/component.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"

template <class T>
class Kind;
enum class E_BUTTONS : std::int32_t;

// The owner of a town.
// Not built yet.
class WorldMapLobby : public Component {
 public:
  static inline Ref<WorldMapLobby> instance;

  static void Describe(Kind<WorldMapLobby>&) {}
  void OnCreate() override { instance = *this; }

  Ref<WorldMap_PC_LobbyController> GetLocalPlayerController() const { return localPlayer; }

  void UpdatePlayersWing() {}
  void Visible_CollisionWall(bool /*visible*/) {}
  bool IsConversation() const { return false; }

  Ref<WorldMap_PC_LobbyController> localPlayer;
  Ref<VehicleManager> vehicleManager;
  std::shared_ptr<WorldMap_NickNameManager> nickNameManager;
  Ref<SceneObject> nickNamePrefab;
};
