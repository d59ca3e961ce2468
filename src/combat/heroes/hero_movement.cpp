/*
 * Turns key and stick input into movement and rotation of the hero, and makes him face targets or
 * his path. Input starts as a 2D direction from GetInputDirection, where zero means no input. It
 * then runs through Steer and Move to MoveAlong, which adds gravity and drives the controller.
 * KnockBack works differently: it places the hero on the navigation mesh and lets the agent carry
 * on.
 */
#include "combat/cameras/stick_direction.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "combat/units/unit_weapon_area.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/animator.h"
#include "engine/host/input.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "engine/physics/physics.h"
#include "engine/widgets/joystick.h"
#include "ui/hub/open_windows.h"

namespace {

constexpr float shieldChargeSpeed = 1.2f; // factor for the hero's normal speed

// The input's y becomes the world's z, so (0, 1) turns into (0, 0, 1).
Vec3 Ground(Vec2 input) {
  return {input.x, 0, input.y};
}

} // namespace

Vec2 PlayerUnitController2::GetInputDirection() const {
  // An automatic hero or an open window looks like released controls to the methods that ask here.
  if (isAutoChar || IsWindowOpen()) return Vec2(0);
  Vec2 input = KeyAxes();
  // Keys win over the stick. The stick's direction is normalized, so a half-pushed stick at (0.3,
  // 0.4) counts as (0.6, 0.8) and gives full speed. The check for zero must come first because a
  // zero vector can't be normalized.
  if (input == Vec2(0) && moveStick && moveStick->Direction() != Vec2(0))
    input = glm::normalize(moveStick->Direction());
  if (input == Vec2(0)) return input;
  return GlobalUtil::GetUseFreeCamera() ? GetInputDirection_ActionCamera(input) : input;
}

Vec2 PlayerUnitController2::GetInputDirection_ActionCamera(Vec2 direction) {
  return TurnedWithActionCamera(direction);
}

// Turns the hero to the input at once and doesn't move him, whereas Steer turns him gradually.
bool PlayerUnitController2::CheckInput() {
  const Vec2 input = GetInputDirection();
  if (input == Vec2(0)) return false;
  Object().SetRotation(LookDirection(input));
  return true;
}

Quat PlayerUnitController2::LookDirection(Vec2 direction) const {
  return LookRotation(Ground(direction), Object().Rotation());
}

// The vector may have any length, such as the gap to a target, since just its direction counts.
// Gravity is added after the multiplication by the speed, so a faster hero doesn't fall faster.
void PlayerUnitController2::MoveAlong(const Vec3& direction, float moveSpeed) {
  controller->Move((DirectionTo(Vec3(0), direction) * moveSpeed + gravity) * Time().delta);
}

void PlayerUnitController2::Move(Vec2 direction, float moveSpeed) {
  MoveAlong(Ground(direction), moveSpeed);
}

void PlayerUnitController2::Steer(Vec2 direction, float moveSpeed, float rotSpeed) {
  Move(direction, moveSpeed);
  Object().SetRotation(Blend(Object().Rotation(), LookDirection(direction), rotSpeed * Time().delta));
}

// A locked input gives false, just like no input. The overload with speeds doesn't check the lock,
// so callers that use it directly can steer in spite of it.
bool PlayerUnitController2::MoveInput() {
  return !IsLockInput && MoveInput(unitData->moveSpeed, unitData->rotationSpeed);
}

bool PlayerUnitController2::MoveInput(float moveSpeed, float rotSpeed) {
  const Vec2 input = GetInputDirection();
  if (input == Vec2(0)) return false;
  Steer(input, moveSpeed, rotSpeed);
  return true;
}

bool PlayerUnitController2::MoveInputForMachoRoll(Vec2 direction) {
  if (direction == Vec2(0)) return false;
  Move(direction, unitData->moveSpeed * macho_roll_speed);
  return true;
}

void PlayerUnitController2::EaseRollState(bool walks) const {
  // At 0.02 seconds per frame, the share passed to Blend is 10 * 0.02 = 0.2, so the animation
  // parameter eases towards 1 or 0 instead of jumping.
  constexpr float rate = 10;
  const auto now = static_cast<float>(animator->Get(hashData->paramRoll));
  animator->Set(hashData->paramRoll, Blend(now, walks ? 1.0f : 0.0f, rate * Time().delta));
}

// Without input, the hero charges on in the direction he faces. A normal speed of 5 becomes 5 *
// 1.2 = 6.
void PlayerUnitController2::MoveInputForMachoShildCharge() {
  const float speed = unitData->moveSpeed * shieldChargeSpeed;
  if (MoveInput(speed, unitData->rotationSpeed)) return;
  const Vec3 ahead = Object().Forward();
  Steer({ahead.x, ahead.z}, speed, unitData->rotationSpeed);
}

// Uses the normal speed without the charge factor and leaves the hero's rotation alone.
void PlayerUnitController2::MoveInputForMachoShildCharge_World(Ref<SceneObject> target) {
  MoveAlong(target ? target->Position() - Object().Position() : Object().Forward(), unitData->moveSpeed);
}

// The path to a point one step away from the attacker decides whether the hero can be pushed at
// all. He is then put at the end of the slide before the agent is enabled, and the agent heads for
// a point further away. With a distance of 2, the slide aims 2 units away and the agent's goal
// lies another 2 beyond its end.
void PlayerUnitController2::KnockBack(const Vec3& targetpos, float distance) {
  const Vec3 from = Object().Position(), away = DirectionTo(targetpos, from);
  if (FindPath(from, from + away, nav->areas).state == PathState::None) return;
  const Vec3 to = SlideOnMesh(from, from + away * distance, nav->areas);
  Object().SetPosition(to);
  nav->SetEnabled(true);
  nav->GoTo(to + DirectionTo(targetpos, to) * distance);
}

void PlayerUnitController2::UpdateDirection() {
  if (targetCon->targetEnemy) FaceOnGround(Object(), targetCon->targetEnemy->Position());
}

void PlayerUnitController2::UpdateForwardDirection() {
  const std::vector<Vec3>& corners = nav->Path().corners;
  // A direction needs two corners. The first segment is added to the hero's own position, so he
  // looks parallel to it even if he stands beside the path.
  if (corners.size() > 1) FaceOnGround(Object(), Object().Position() + corners[1] - corners[0]);
}

void PlayerUnitController2::CheckDetect() {
  if (!weaponArea) return;
  // A search without a result also clears the previous target. FaceNearestTarget, in contrast,
  // leaves target_transform untouched.
  target_transform = weaponArea->ChooseTarget();
  if (target_transform) FaceOnGround(Object(), target_transform->Position());
}

void PlayerUnitController2::FaceNearestTarget() {
  if (!weaponArea) return;
  Ref<SceneObject> target = weaponArea->ChooseTarget(180);
  if (!target) target = weaponArea->ChooseTarget();
  if (target) FaceOnGround(Object(), target->Position());
}

void PlayerUnitController2::SetMonsterCollider(bool isActivate) {
  if (!SpawnManager::instance) return;
  for (const Ref<SceneObject>& monster : SpawnManager::instance->GetActivateMonster()) {
    const auto unit = monster ? monster->Get<UnitController>() : nullptr;
    // The flag is negated: false lets the hero pass through the monsters, true makes them solid
    // for him again. Monsters that join the list later aren't affected by this call.
    if (unit && unit->bodyCol) controller->Ignore(*unit->bodyCol, !isActivate);
  }
}

float PlayerUnitController2::GetSpeed(float speed) {
  // isBtnPress must be set before TakeGait, which chooses between dash and walk speed by it.
  isBtnPress = CheckSpAction(E_PC_State::MOVE);
  TakeGait();
  return isBtnPress ? speed : 0;
}

void PlayerUnitController2::TakeGait() {
  unitData->moveSpeed = isBtnPress ? unitData->dashSpeed : unitData->walkSpeed;
  LogMgr::Log(LogEnum::Default, "BtnEventDash moveSpeed : {0}", unitData->moveSpeed);
}

bool PlayerUnitController2::CheckSpAction(E_PC_State state) {
  return unitData->SpAction(state);
}
