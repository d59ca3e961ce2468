#pragma once
#include <vector>

#include "world/field/world_map_nick_name_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/travel/vehicle_manager.h"

class WorldMap_Monster_Controller;

// The owner of a field.
// Not built yet.
class WorldMap_FieldManager : public Component {
 public:
  static inline Ref<WorldMap_FieldManager> instance;

  static void Describe(Kind<WorldMap_FieldManager>&) {}
  void OnCreate() override { instance = *this; }

  Ref<WorldMap_PC_Controller> GetLocalPlayerController() const { return localPlayer; }

  Ref<WorldMap_PlayerManager> GetPlayerManager() const { return {}; }
  Ref<SceneObject> GetMonster(std::uint32_t /*objectID*/) const { return {}; }
  Ref<SceneObject> GetActivateGadget(std::uint32_t /*objectID*/) const { return {}; }
  Ref<WorldMap_Monster_Controller> GetMonsterController(std::uint32_t /*objectID*/) const { return {}; }
  void NavStopAndAutoHunting() {}
  std::vector<Ref<SceneObject>> GetActiveMonsters() const { return {}; }
  Ref<WorldMap_PC_Controller> GetPlayerController(std::uint32_t /*objectID*/) const { return {}; }
  bool CheckLocalPlayer(std::uint32_t /*objectID*/) const { return false; }
  bool TargetObjectDie(Ref<SceneObject> /*target*/) const { return false; }
  bool TargetObjectAlliance(Ref<SceneObject> /*target*/) const { return false; }

  Ref<WorldMap_PC_Controller> localPlayer;
  Ref<VehicleManager> vehicleManager;
  std::shared_ptr<WorldMap_NickNameManager> nickNameMgr;
  Ref<SceneObject> nickNamePrefab;
  bool IsDungeon = false;
};
