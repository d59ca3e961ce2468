/*
 * Two classes for the same state, ROLL: the Macho hero raises a guard, and the heroes without an
 * entry of their own roll. A roll ends with its clip. A guard follows the stick for the local
 * player and reports the walk; for other players' heroes, GuardMoveUpdate stores the direction
 * from the server's messages, and Frame walks along it. GuardHitEffect shows whether the shield
 * has held.
 */
#include "combat/units/hash_data.h"
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/physics.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"

namespace {

using enum WorldMap_CM_Protocol;

class RollState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(id);
    // From here to End the hero passes through the layers that SetSolid names. Each way out must
    // undo this, hence the calls in End and Hide.
    SetSolid(false);
    if (hero.IsNavigation()) hero.Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_ATTACK);
    if (E_CHARACTER{unit.unitId} == E_CHARACTER::SORCERER) LeaveDecoy();
  }

  void End(Record) override {
    machine.ResetAttack(true);
    machine.SendUpdatePosition();
    SetSolid(true);
    hero.ObjectHitForce();
  }

  void Frame() override { IdleAfter(Hashes().stateRoll); }
  // Make the hero solid again: the layers' settings are global, and would stay for the next scene.
  void Hide() override { SetSolid(true); }

 private:
  static void SetSolid(bool solid) {
    // Three layers times two kinds of hero make six pairs, and all of them are switched together.
    for (const char* layer : {"Enemy", "Unit_Body", "Default"}) {
      for (const char* heroes : {"Player", "LocalPlayer"})
        SetLayersMeet(LayerNamed(heroes), LayerNamed(layer), solid);
    }
  }

  void LeaveDecoy() {
    constexpr float burstsAfter = 1.2f;
    const Vec3 place = Body().Position();
    // The decoy bursts where the roll began. Without the visible effect no collider is added, so
    // nothing unseen can knock anyone out.
    if (hero.FetchEffect(EffectType::SORCERER_ROLL, place, Body().Rotation(), true))
      machine.AddEffectCollider(EffectType::SORCERER_ROLL_DECOY, place, Body().Rotation(), burstsAfter,
                                Knock::out);
  }
};
const FieldHeroState roll({E_PC_State::ROLL}, MakeState<RollState>);

// The shield fighter raises his guard instead of rolling. He may walk meanwhile. The controller ends the
// state.
class GuardState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record record) override {
    machine.ChangeAnimation(id);
    // 0 is the guard of a hero who stands, 1 that of one who walks, as in GuardMoveUpdate.
    animator.Set(Hashes().paramRoll, 0);
    hero.StartRoutine(hero.StartGuard());
    machine.isGuardMoving = false;
    sendUpdate = 0;
    // A change without a message from the server leaves the hero where he is. With one, he takes
    // the place and direction it gives.
    if (!record) return;
    Body().SetPosition(GlobalUtil::GetWorldPosition(record->curPos.x, record->curPos.y, record->curPos.z));
    Body().SetRotation(hero.LookDirection(record->dir));
  }

  void End(Record) override {
    if (IsLocalPlayer()) {
      // isGuardMoving still being true means that the walk's end hasn't been reported. It must be
      // read before it is cleared below. The cool time starts when the guard ends, not when it
      // begins.
      if (machine.isGuardMoving) hero.SendMove(FIELD_CM_MOVE_END, Vec2(0));
      StartCoolTime();
    }
    machine.ResetAttack(true);
    machine.isGuardMoving = false;
  }

  void Frame() override {
    if (IsLocalPlayer()) return FollowStick();
    if (machine.isGuardMoving)
      machine.isGuardMoving = hero.MoveInputForMachoRoll(machine.guardMovingDirection);
    hero.EaseRollState(machine.isGuardMoving);
  }

 private:
  void FollowStick() {
    const bool walks = hero.MoveInputForMachoRoll();
    hero.EaseRollState(walks);
    // std::exchange stores the new value and passes on the old one. If he stood and now walks, the
    // call gets false and true, and reports a start.
    hero.ReportGuardedWalk(std::exchange(machine.isGuardMoving, walks), walks, sendUpdate);
  }

  void StartCoolTime() {
    const std::int32_t skill = unit.GetSpecialActionSkillID();
    const auto* row = FirstSkillLevelRow(skill);
    // Without a row the button gets no cool time, and only the log tells of it.
    if (!row) {
      return LogMgr::LogWarning(LogEnum::Default,
                                "[Worldmap_PC_State : DeactiveGuard] Not Found Skill Data. ID {0}", skill);
    }
    hero.StartRoutine(hero.EtcActionCoolTime(E_BUTTONS::DODGE, row->coolTime));
  }

  float sendUpdate = 0; // seconds since the last report
};
const FieldHeroState guard({E_PC_State::ROLL}, MakeState<GuardState>, {E_CHARACTER::Macho});

} // namespace

void Worldmap_PC_State::GuardMoveUpdate(const ReceivePacket& message) {
  const auto* walk = dynamic_cast<const Receive_MoveStart*>(&message);
  // Messages that carry no move are ignored.
  if (!walk) return;
  const bool stops = message.protocol == WorldMap_SM_Protocol::FIELD_SM_MOVE_END;
  // A position update changes the direction but leaves the animator's parameter alone. A start
  // sets it to 1, an end to 0.
  if (message.protocol != WorldMap_SM_Protocol::FIELD_SM_UPDATE_POSITION)
    controller->animator->Set(controller->hashData->paramRoll, stops ? 0 : 1);
  guardMovingDirection = stops ? Vec2(0) : Vec2(walk->move.dir.x, walk->move.dir.z);
  // An end clears the direction but not this flag, which Frame updates on its next run.
  if (!stops) isGuardMoving = true;
}

void Worldmap_PC_State::GuardHitEffect(float hitCount) {
  // A count of 0 or less means that the shield is broken. The sound plays even if no effect could
  // be fetched.
  const bool holds = hitCount > 0;
  const auto effect =
      controller->FetchEffect(holds ? EffectType::MACHO_SHIELD_DEFENCE : EffectType::MACHO_SHIELD_BROKEN,
                              Object().Position(), Object().Rotation(), true);
  if (effect) effect->SetLocalScale(Object().LocalScale());
  SoundManager::Play(holds ? SoundDefine::FX::SHIELD_GUARD : SoundDefine::FX::SHIELD_BROKEN);
}
