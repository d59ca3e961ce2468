/*
 * Lets the hero sit on and ride a mount, split into a standing and a moving state with a common
 * base. Begin looks up the mount, Seat lifts or lowers the hero, and the two states pass him to
 * each other through RideOn. DeactivateState takes him off the mount unless StaysMounted says
 * otherwise.
 */
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/units/hash_data.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/physics/mover.h"

namespace {

// The hero rides his child object "test_horse". The mount stays on the ground, and the hero is lifted.
class PC_State_Vehicle : public PC_AbstractState {
 public:
  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    if (vehicle && !StaysMounted()) Seat(false);
  }

 protected:
  virtual bool StaysMounted() const { return ridesOn; }

  // Returns false if the hero has no mount.
  bool Begin(bool moves) {
    PC_AbstractState::ActivateState();
    // Cleared on each entry, so that an earlier change between the riding states doesn't keep the
    // hero mounted when he leaves for another state.
    ridesOn = false;
    vehicle = Object().Find("test_horse");
    if (!vehicle) {
      LogMgr::LogWarning(LogEnum::Default, "============== VEHICLE NO SETTING ==========");
      SetState(E_PC_State::IDLE);
      return false;
    }
    SetMountParameter("Move", moves);
    return true;
  }

  void RideOn(E_PC_State next) {
    // Must come before SetState, because DeactivateState reads it to decide whether to dismount.
    ridesOn = true;
    SetState(next);
  }

  void SetMountParameter(AnimationKey parameter, double value) const {
    if (const auto gait = vehicle->Get<Animator>()) gait->Set(parameter, value);
  }

  void Seat(bool mounted) {
    // Idle seats the hero again each time he stops riding; without this check he would be lifted
    // twice.
    if (vehicle->Active() == mounted) return;
    // With a height of 1.5, mounting raises the hero by 1.5, while his collider's centre and the
    // mount go down by 1.5 relative to him, so both stay where they were. Dismounting reverses
    // this.
    const Vec3 lift = up * unitData().vehicle_height * (mounted ? 1.0f : -1.0f);
    unitCon().center -= lift;
    Object().SetPosition(Object().Position() + lift);
    vehicle->SetLocalPosition(mounted ? -lift : Vec3(0));
    if (const auto gait = vehicle->Get<Animator>()) gait->SetEnabled(mounted);
    vehicle->SetActive(mounted);
  }

 private:
  Ref<SceneObject> vehicle;
  bool ridesOn = false; // the hero changes to the other riding state
};

class PC_State_Vehicle_Idle : public PC_State_Vehicle {
 public:
  static void Describe(Kind<PC_State_Vehicle_Idle>& kind) { kind.Extends<PC_AbstractState>(); }

  void ActivateState() override {
    if (Begin(false)) Seat(true);
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(hashData().stateVehicle_Idle);
    if (con->MoveInput()) RideOn(E_PC_State::VEHICLE_MOVE);
  }

 private:
  bool StaysMounted() const override {
    return PC_State_Vehicle::StaysMounted() || (con->isControlledByAI && !con->isInputAction);
  }
};

class PC_State_Vehicle_Move : public PC_State_Vehicle {
 public:
  static void Describe(Kind<PC_State_Vehicle_Move>& kind) { kind.Extends<PC_AbstractState>(); }

  // Seating is left to the idle state, which hands over a hero who is already mounted.
  void ActivateState() override { Begin(true); }

  void UpdateCustom() override {
    CheckPlayingAniMotion(hashData().stateVehicle_Move);
    if (!con->MoveInput() && !con->isControlledByAI) return RideOn(E_PC_State::VEHICLE_IDLE);
    float speed = Blend(static_cast<float>(animator().Get(hashData().paramSpeed)), 0.0f, 10 * Time().delta);
    if (speed != 0) speed = unitData().moveSpeed = unitData().walkSpeed;
    animator().Set(hashData().paramSpeed, speed);
    SetMountParameter("Base Layer.testVehicle_Move", unitData().moveSpeed);
  }
};

const HeroState sitting(E_PC_State::VEHICLE_IDLE, KindOf<PC_State_Vehicle_Idle>);
const HeroState riding(E_PC_State::VEHICLE_MOVE, KindOf<PC_State_Vehicle_Move>);

} // namespace
