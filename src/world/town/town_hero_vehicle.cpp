/*
 * Puts a hero on a mount and takes him off again. Both directions must change the collider, the
 * animator, the navigation settings and the mount's model together, because movement and animation
 * depend on isRide. The model is loaded from the vehicle manager and must go back to it with the
 * ID it was loaded for. MountEffect runs on as a routine after SetVehicle has returned.
 */
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/physics/mover.h"
#include "world/hero/world_hero.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/nav_controller.h"
#include "world/travel/vehicle_manager.h"

void WorldMap_PC_LobbyController::SetVehicle(std::int32_t id) {
  const auto vehicles = GlobalUtil::GetVehicleManager();
  // Hands back the previous mount while vehicleID still belongs to it; the new ID is stored below.
  if (vehicles && isRide) vehicles->ReleaseVehicle(VehicleManager::FindVehicle(Object()), vehicleID);
  isRide = true;
  if (!vehicles) return;
  vehicleID = id;
  controller->center = VehicleManager::GetPlayerCenter(id) + up * 0.005f;
  controller->height = VehicleManager::GetCharacterControllerHeight(id);
  animator->Set("Vehicle", vehicles->GetGroupID(id));
  // The hero's standing pose on a mount. SetMoveState isn't used, as the new model isn't loaded
  // yet; its animator is set further down.
  animator->Set("MoveState", 2);
  navController->SetRideSetting(id, true);
  // Lift the hero above the ground, because his collider has changed, and put him down again.
  Object().SetPosition(Object().Position() + up * (controller->height / 2));
  // Moves down by twice the lift. With a height of 2 he is raised by 1 and can sink by 2, so he
  // still reaches ground up to 1 below his old position.
  controller->Move(-up * controller->height);

  const auto vehicle = vehicles->LoadVehicle(Object(), id);
  if (!vehicle) return;
  vehicle->SetLocalPosition(VehicleManager::GetVechielPosition(id));
  vehicle->SetLocalRotation(VehicleManager::GetVehicleRotation(id));
  vehicle->SetActive(true);
  UpdateVehicleAnimation(0);
  StartRoutine(MountEffect(vehicle));
}

// The mount glows white, and fades within a second.
Routine WorldMap_PC_LobbyController::MountEffect(Ref<SceneObject> vehicle) {
  constexpr Color white{1, 1, 1, 1}, black{0, 0, 0, 1};
  const auto body = vehicle->GetBelow<Model>();
  if (!body) co_return;
  const auto effects = EffectManager::instance;
  // The effect is optional: without it the mount still glows.
  const auto effect = effects ? effects->Fetch(EffectType::VEHICLE_ON, false) : nullptr;
  if (effect) {
    effect->SetParent(body->Object());
    effect->SetLocalPosition(Vec3(0));
  }
  // The model is tested again after each wait, because the mount may be gone by then.
  for (float elapsed = 0; body && elapsed < 1; elapsed += Time().delta) {
    body->material.colors["_Emit"] = Blend(white, black, elapsed);
    co_await NextFrame();
  }
  // The last step usually falls short of a full second. At 0.98, for example, 2% of the white
  // would remain.
  if (body) body->material.colors["_Emit"] = black;
  if (effects && effect) effects->Release(EffectType::VEHICLE_ON, effect);
}

void WorldMap_PC_LobbyController::ReleaseVehicle() {
  // Cleared first, so that SetMoveState below chooses the pose on foot, 0, and leaves the mount's
  // animator alone.
  isRide = false;
  const auto vehicles = GlobalUtil::GetVehicleManager();
  if (!vehicles) return;
  vehicles->ReleaseVehicle(VehicleManager::FindVehicle(Object()), vehicleID);
  controller->center = VehicleManager::GetPlayerCenter(vehicleID);
  controller->height = VehicleManager::GetCharacterControllerHeight(vehicleID);
  SetMoveState(false);
  navController->SetRideSetting(vehicleID, false);
  const Vec3 place = Object().Position();
  Object().SetPosition(GlobalUtil::GetWorldPosition(place.x, place.y, place.z));
  if (EffectManager::instance)
    EffectManager::instance->Fetch(EffectType::VEHICLE_OFF, Object().Position(), noRotation, true);
}

void WorldMap_PC_LobbyController::UpdateVehicleState() {
  // ReleaseVehicle doesn't clear vehicleID, so after dismounting this asks for the same mount
  // again.
  AskToRideOn(vehicleID);
}

void WorldMap_PC_LobbyController::UpdateVehicleAnimation(int state) {
  // The mount is looked up by name below the hero. Nothing happens if he has none or it has no
  // animator.
  const auto vehicle = Object().Find(VehicleManager::vehicleName);
  if (const auto gait = vehicle ? vehicle->Get<Animator>() : nullptr) gait->Set("State", state);
}

float WorldMap_PC_LobbyController::HeightOfVehicleName() const {
  const auto vehicles = isRide ? GlobalUtil::GetVehicleManager() : nullptr;
  if (!vehicles) return 0;
  // Added to the name tag's anchor by PlaceNameTag. Groups without a case, and heroes on foot, add
  // nothing.
  switch (static_cast<VehicleType>(vehicles->GetGroupID(vehicleID))) {
    case VehicleType::HORSE:
      return 0.5f;
    case VehicleType::WOLF:
    case VehicleType::TIGER:
    case VehicleType::FOX:
    case VehicleType::KIRIN:
      return 0.4f;
  }
  return 0;
}
