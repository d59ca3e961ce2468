#pragma once
#include <vector>

#include "world/field/world_map_gaget_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/travel/vehicle_manager.h"

class WorldMap_Monster_Controller;
class WorldMap_MonsterManager;
struct ReceivePacket;
struct Receive_Archer_NormalAttack;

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
  // 0 player, 1 monster, 2 gadget, 3 gimmick, -1 none of these.
  int GetObjectIDType(std::uint32_t /*objectID*/) const { return -1; }
  Ref<SceneObject> GetTarget(std::uint32_t /*objectID*/, int /*type*/) const { return {}; }
  std::uint32_t GetTargetObjectID(int /*type*/, const SceneObject& /*part*/) const { return 0; }
  std::uint32_t GetTargetObjectID(const SceneObject& /*part*/) const { return 0; }
  // Shows the blows on those whom a projectile has reached, and gives the rest back; or shows them all.
  std::shared_ptr<WorldMap_HitInfo> ProjectileHits(const SceneObject&, std::shared_ptr<WorldMap_HitInfo>) {
    return {};
  }
  void ClearProjectileHits(const SceneObject&, std::shared_ptr<WorldMap_HitInfo>) {}
  bool PlayerArrowAttackHits(const Receive_Archer_NormalAttack&) { return false; }
  bool TargetObjectDie(Ref<SceneObject> /*target*/) const { return false; }
  bool TargetObjectAlliance(Ref<SceneObject> /*target*/) const { return false; }

  bool CheckPlayer(std::uint32_t /*id*/) const { return false; }
  bool CheckPlayer(Ref<SceneObject> /*node*/) const { return false; }
  static bool InTheSafeZone(const SceneObject& /*object*/) { return false; }
  void MonsterGrabHit(const Receive_GrabStruck& /*grab*/) {}
  void CleraGrabInfo(const Receive_GrabStruck& /*grab*/) {}
  void GadgetTriggerOn(std::uint32_t /*gadget*/, std::uint32_t /*user*/) {}
  void GadgetTriggerOff(std::uint32_t /*gadget*/, std::uint32_t /*user*/) {}
  Ref<WorldMap_Gaget_Controller> GetTriggerOnGagetController(std::uint32_t /*user*/) const { return {}; }
  void AllClearGimmick() {}
  void ActivateFieldArea(int /*area*/) {}
  void ActivateWarpTargetArea(int /*area*/) {}
  void ActiveAllField() {}
  void WarpFieldArea(const Vec3& /*position*/) {}

  int currentActiveFieldArea = 0;
  Ref<WorldMap_MonsterManager> monsterMgr;
  Ref<WorldMap_PC_Controller> localPlayer;
  Ref<VehicleManager> vehicleManager;
  std::shared_ptr<WorldMap_NickNameManager> nickNameMgr;
  Ref<SceneObject> nickNamePrefab;
  bool IsDungeon = false;
  void PacketProcess(const std::shared_ptr<ReceivePacket>& message);
  void ActiveStartFieldArea(const Vec3& /*start*/) {}
  void OnClickFieldLeave() {}
  Ref<SceneObject> startPoint;
  bool CheckLocalPlayer(std::uint32_t id) const { return localPlayer && localPlayer->objectID == id; }
  Ref<WorldMap_GagetManager> gagetMgr;
  // While one of these holds, messages are dropped.
  bool IsLoadingDungeon = false, IsExitDungeon = false;
};
