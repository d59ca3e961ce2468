// Passes calls on to the managers of gadgets and turrets.
#include "engine/scene/object.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"

// Forwards calls to the gadget, player or gimmick manager that the field holds, after testing the
// pointer. Without the manager a command does nothing and a query answers false or null, so
// callers needn't ask for the manager but must be ready for a null result.
void WorldMap_FieldManager::Release_Gaget(std::uint32_t id) {
  if (gadgetMgr) gadgetMgr->Release_Gaget(id);
}

// Turrets belong to the player manager here, unlike the gadgets around them.
void WorldMap_FieldManager::ReleaseTurret(std::int32_t skillId, Node turret) const {
  if (playerMgr) playerMgr->ReleaseTurret(skillId, turret);
}

void WorldMap_FieldManager::GadgetTriggerOn(std::uint32_t gimmickObjectID, std::uint32_t userObjectID) {
  if (gadgetMgr) gadgetMgr->TriggerOnGadget(gimmickObjectID, userObjectID);
}

void WorldMap_FieldManager::GadgetTriggerOff(std::uint32_t gimmickObjectID, std::uint32_t userObjectID) {
  if (gadgetMgr) gadgetMgr->TriggerOffGadget(gimmickObjectID, userObjectID);
}

bool WorldMap_FieldManager::CheckGadget(std::uint32_t id) const {
  return gadgetMgr && gadgetMgr->Check_ActivateGadgetObject(id);
}

// Searches by the user's id, the second argument of GadgetTriggerOn. GetActivateGadget takes the
// gadget's own id instead.
Ref<WorldMap_Gaget_Controller> WorldMap_FieldManager::GetTriggerOnGagetController(
    std::uint32_t userObjectID) const {
  return gadgetMgr ? gadgetMgr->GetTriggerOnGagetController(userObjectID) : nullptr;
}

Ref<WorldMap_Gaget_Controller> WorldMap_FieldManager::GetActivateGadget(std::uint32_t id) const {
  return gadgetMgr ? gadgetMgr->GetGaget_ObjectID(id) : nullptr;
}

Ref<SceneObject> WorldMap_FieldManager::GetCollectTarget(std::int32_t id) const {
  return gadgetMgr ? gadgetMgr->GetAutoCollectTarget(id) : nullptr;
}

void WorldMap_FieldManager::AllClearGimmick() {
  // The two managers are tested apart, so a missing one doesn't keep the other from being cleared.
  if (gimmickMgr) gimmickMgr->ReleaseGimmick();
  if (gadgetMgr) gadgetMgr->GadgetAllClear();
}
