#pragma once
#include "world/gadgets/world_map_gadget.h"

class ProgressBar;

// The seal stone of a field dungeon. It is never removed; the server switches it on and off.
class WorldMap_ActivateGuardianObject : public WorldMap_Gadget {
 public:
  static void Describe(Kind<WorldMap_ActivateGuardianObject>& kind);
  void OnCreate() override;

  void Activate(std::uint32_t gimmickID, std::uint32_t objectID, int count) override;
  void GadgetReady(Ref<SceneObject> object, float holdTime, std::uint32_t userObjectID) override;
  void GadgetComplete() override;
  void GadgetCancel(const WorldMap_PC_Controller& user) override;
  void Deactivate();

  bool IsActive = false; // a hero is switching it on; nothing reads this

 private:
  void Enter(WorldMap_PC_Controller& player) override;
  void Exit(WorldMap_PC_Controller& player) override;
  void HideEffects();

  Ref<Collider> col;
  Ref<ProgressBar> slider;
  Ref<SceneObject> activateEffect, completeEffect;
};
