/*
 * Puts a field hero on his mount, takes him off and fits his collider to either case. The riding
 * flag in pcState steers it all: UpdateVehicle loads a mount when the flag is set and only looks
 * for one below the hero when it isn't. loadedVehicleID names the mount that is really there,
 * while vehicleID names the one he should ride. The flag must therefore be set before
 * UpdateVehicle is called.
 */
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/physics/mover.h"
#include "hud/ui_button_icons.h"
#include "world/hero/any_field_hero.h"
#include "world/travel/nav_controller.h"
#include "world/travel/vehicle_manager.h"
#include "world/windows/ui_gadget_action_button.h"

namespace {

// Returns null if the hero has no mount. Use this instead of the manager's own function, which logs a warning
// then.
Ref<SceneObject> MountBelow(const SceneObject& rider) {
  return rider.Find(VehicleManager::vehicleName);
}

} // namespace

void AnyFieldHero::SetVehicle(bool riding) {
  // A different mount must go first, because GetVehicle returns whatever mount it finds below the
  // hero without comparing IDs.
  if (!riding || loadedVehicleID != vehicleID) DropVehicle();
  // DropVehicle may just have cleared this flag, so it is set after that call and before
  // UpdateVehicle reads it.
  pcState->IsRide = riding;
  UpdateVehicle();
  pcState->ChangeStateForce(E_PC_State::IDLE);
  if (!isLocalPlayer) return;

  ShowRideButton();
  navController->SetRideSetting(vehicleID, riding);
  // An interaction begun before the change can't go on, so it is stopped.
  if (const auto button = UI_Gadget_ActionButton::instance; button && button->gadgetActionStart)
    button->GadgetInteractionStop();
  if (const auto vehicles = GlobalUtil::GetVehicleManager())
    animator->Set("Vehicle", vehicles->GetGroupID(vehicleID));
  pcState->ResetAttack(true);
  ObjectHitForce();
}

void AnyFieldHero::ShowRideButton() const {
  if (isLocalPlayer)
    UI_ButtonIcons::SetButtonIcon(E_BUTTONS::VEHICLE, IsRiding() ? "btn_riding_02" : "btn_riding_01", 0);
}

void AnyFieldHero::ReleaseVehicle() {
  // false if he was on foot: the field also calls this for heroes who arrive without a mount
  const bool rode = IsRiding();
  DropVehicle();
  pcState->ChangeStateForce(E_PC_State::IDLE);
  const Vec3 place = Object().Position();
  Object().SetPosition(GlobalUtil::GetWorldPosition(place.x, place.y, place.z));
  if (rode && !IsDead()) FetchEffect(EffectType::VEHICLE_OFF, Object().Position(), noRotation, true);
  ShowRideButton();
  navController->SetRideSetting(vehicleID, false);
}

void AnyFieldHero::DropVehicle() {
  // Cleared before UpdateVehicle, which would otherwise fit the collider for riding and could load
  // a mount just to release it.
  if (pcState) pcState->IsRide = false;
  // True means that both the mount and the manager exist, so neither needs a check here.
  // loadedVehicleID is passed because vehicleID may already name the next mount.
  if (UpdateVehicle()) GlobalUtil::GetVehicleManager()->ReleaseVehicle(MountBelow(Object()), loadedVehicleID);
}

bool AnyFieldHero::UpdateVehicle() {
  const bool riding = IsRiding();
  // GetVehicle may load a mount; MountBelow never does. A hero on foot with no mount below him
  // thus returns false with his collider unchanged.
  const auto vehicle = riding ? GetVehicle() : MountBelow(Object());
  const auto vehicles = vehicle ? GlobalUtil::GetVehicleManager() : nullptr;
  if (!vehicles) return false;
  controller->center = riding ? VehicleManager::GetPlayerCenter(vehicleID) : Vec3(0, 0.5f, 0);
  controller->height = riding ? VehicleManager::GetCharacterControllerHeight(vehicleID) : 1;
  const VehicleType group{vehicles->GetGroupID(vehicleID)};
  if (controller->Enabled() && (group == VehicleType::HORSE || group == VehicleType::WOLF)) {
    // Lift the hero above the ground, because his collider has changed, and put him down again.
    Object().SetPosition(Object().Position() + up * (controller->height / 2));
    // The drop is twice the lift: at height 2 he rises by 1 and is then moved down by up to 2, so
    // he reaches ground that lies a little lower.
    controller->Move(-up * controller->height);
  }
  vehicle->SetLocalPosition(VehicleManager::GetVechielPosition(vehicleID));
  vehicle->SetLocalRotation(VehicleManager::GetVehicleRotation(vehicleID));
  return true;
}

Ref<SceneObject> AnyFieldHero::GetVehicle() {
  if (const auto vehicle = MountBelow(Object())) return vehicle;
  const auto vehicles = GlobalUtil::GetVehicleManager();
  const auto vehicle = vehicles ? vehicles->LoadVehicle(Object(), vehicleID) : nullptr;
  if (!vehicle) return {};
  // SetVehicle compares this with vehicleID later to notice a change of mount.
  loadedVehicleID = vehicleID;
  vehicle->SetActive(true);
  ShowVehicleEffect();
  return vehicle;
}

Ref<Animator> AnyFieldHero::GetVehicleAnimator(Ref<SceneObject> vehicle) {
  if (!vehicle) vehicle = GetVehicle();
  return vehicle ? vehicle->Get<Animator>() : nullptr;
}

// Doesn't load a mount: during a warp, the hero counts as riding although his mount is hidden.
void AnyFieldHero::UpdateVehicleAnimation(bool isMove) {
  const auto vehicle = MountBelow(Object());
  if (const auto gait = vehicle ? GetVehicleAnimator(vehicle) : nullptr) gait->Set("State", isMove ? 1 : 0);
}

void AnyFieldHero::ShowVehicleEffect() {
  // A hidden hero gets no glow.
  if (Object().Shown()) StartRoutine(ShowVehicleEffectRoutine());
}

// Makes the hero glow white for a second.
Routine AnyFieldHero::ShowVehicleEffectRoutine() {
  constexpr Color white{1, 1, 1, 1}, black{0, 0, 0, 1};
  SetMaterialColor(white);
  const auto effect = FetchEffect(EffectType::VEHICLE_ON, false);
  if (effect) {
    effect->SetParent(Object());
    effect->SetLocalPosition(Vec3(0));
  }
  co_await Seconds(0.1);
  for (float elapsed = 0; elapsed < 1; elapsed += Time().delta) {
    SetMaterialColor(Blend(white, black, elapsed));
    co_await NextFrame();
  }
  // The loop stops before it blends at exactly 1, so the final colour is set here.
  SetMaterialColor(black);
  // The manager is checked again because it may have gone while the routine was waiting.
  if (effect && EffectManager::instance) EffectManager::instance->Release(EffectType::VEHICLE_ON, effect);
}
