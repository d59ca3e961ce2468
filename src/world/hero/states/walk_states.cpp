#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/physics/mover.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"

namespace {

using enum E_PC_State;

class IdleState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(machine.IsRide ? VEHICLE_IDLE : IDLE);
    if (machine.IsRide) hero.UpdateVehicleAnimation(false);
    machine.ResetAttack(false);
  }
};
const FieldHeroState idle({IDLE}, MakeState<IdleState>);

// The player's hero reports his walk. Other heroes run at their own speed towards the positions that the
// server sends, and never jump there. Obstacles don't stop them, or they would stay behind: the server lets
// its bots walk through obstacles, and a player has walked around them between two reports.
class MoveState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record record) override {
    netDir = record ? record->dir : Vec2(0);
    netPos = record ? record->curPos : Body().Position();
    hero.controller->SetEnabled(true);
    PlayGait();
    hero.SendMovePacket(WorldMap_CM_Protocol::FIELD_CM_MOVE_START);
  }

  void End(Record) override {
    animator.speed = 1;
    hero.SendEndMovePacket(WorldMap_CM_Protocol::FIELD_CM_MOVE_END);
  }

  void UpdateInfo(const WorldMap_PlayerState& record) override {
    if (!animator.In(Gait())) PlayGait();
    netDir = record.dir;
    netPos = record.curPos + Heading() * unit.moveSpeed * secondsAhead;
  }

  void Frame() override {
    if (IsLocalPlayer()) {
      hero.SendContinuousMovePacket();
      hero.SetPrePosition(Vec3(0));
    } else if (hero.controller->Enabled()) {
      netDir == Vec2(0) ? WalkToStop() : WalkOn();
    }
  }

 private:
  static constexpr float secondsAhead = 0.5f;
  static constexpr float stopsWithin = 0.1f, passesWithin = 0.5f; // metres from the point

  const char* Gait() const { return machine.IsRide ? "Vehicle_Move" : "Move"; }
  Vec3 Heading() const { return {netDir.x, 0, netDir.y}; }
  Vec3 WayToGo() const { return (netPos - Body().Position()) * Vec3(1, 0, 1); }
  float Stride() const { return unit.moveSpeed * Time().delta; }

  void PlayGait() {
    machine.ChangeAnimation(machine.IsRide ? VEHICLE_MOVE : MOVE);
    if (machine.IsRide) hero.UpdateVehicleAnimation(true);
    animator.Play(Gait());
    animator.speed = machine.IsRide || unit.walkSpeed <= 0 ? 1 : unit.moveSpeed / unit.walkSpeed;
  }

  void TurnTowards(const Vec3& direction) const {
    const Quat now = Body().Rotation();
    Body().SetRotation(Blend(now, LookRotation(direction, now), unit.rotationSpeed * Time().delta));
  }

  void WalkToStop() {
    const Vec3 way = WayToGo();
    if (glm::length(way) < stopsWithin) return static_cast<void>(machine.ChangeState(IDLE));
    TurnTowards(way);
    // Don't move farther than the point, or the hero could circle around it for ever.
    Advance(MoveTowards(Vec3(0), way, Stride()));
  }

  void WalkOn() {
    TurnTowards(Heading());
    const Vec3 way = WayToGo();
    Advance(DirectionTo(Vec3(0), glm::length(way) < passesWithin ? Heading() : way) * Stride());
  }

  void Advance(const Vec3& way) const {
    const Vec3 next = Body().Position() + way;
    Body().SetPosition(GlobalUtil::GetWorldPosition(next.x, next.y, next.z));
  }

  Vec2 netDir{0}; // zero if the hero has stopped
  Vec3 netPos{0};
};
const FieldHeroState move({MOVE}, MakeState<MoveState>);

} // namespace
