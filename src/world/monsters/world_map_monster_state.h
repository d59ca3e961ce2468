#pragma once
#include "combat/monsters/monster_state.h"
#include "engine/scene/object.h"
#include "world/field/world_map_object_state.h"

class Animator;
class BattleAttribute;
class WorldMap_Monster_Controller;
class WorldMap_UnitData;
enum class EffectType : std::int32_t;

constexpr bool IsSkillState(E_MonsterState state) {
  using enum E_MonsterState;
  return state == BATTLE_SHORT_SKILL || state == BATTLE_LONG_SKILL ||
         (state >= EXPANSION_SKILL_1 && state <= EXPANSION_SKILL_3);
}

// A state that is requested for a monster, with its data.
struct WorldMap_MonsterState : WorldMap_ObjectState {
  std::string Log() const override;

  E_MonsterState nextState = E_MonsterState::NONE;
  Vec3 destnation{0};
  std::uint8_t moveType = 0;
  bool delay = false;
};

// Plays the states that the server orders for a monster of a field. When a state has ended, the monster
// returns to IDLE.
class WorldMap_Monster_State : public Component {
 public:
  static void Describe(Kind<WorldMap_Monster_State>& kind);
  void OnEnable() override;
  void OnFrame() override { Update(); }

  // The state machine (world_map_monster_state.cpp).

  void Initialize();
  void ChangeState(const WorldMap_MonsterState& record);
  void ChangeState(E_MonsterState next);
  // Restarts the state if the monster is in it already.
  void ChangeStateForce(E_MonsterState next);
  void UpdateMonsterState(const WorldMap_MonsterState& record);

  void SetPositionData(const WorldMap_MonsterState& record);
  void ResetPositionData() { currentPos = destination = Vec3(0); }
  void LerpPosition(float t);
  void DelayMoveUpdate(float t);
  // Applies the controller's speed to a walk that has already begun.
  void UpdateWalkSpeed();

  void NormalAttackEffects(int normalAtkId, int skillIndex);
  void AttackEffect(EffectType type) { ShowEffectAt(effectT, type); }
  void PreEffect(EffectType type) { ShowEffectAt(preEffectT, type); }
  void AfterEffect(EffectType type) { ShowEffectAt(afterEffectT, type); }

  Ref<WorldMap_Monster_Controller> controller;
  Ref<WorldMap_UnitData> unitData;
  Ref<BattleAttribute> battleAttribute; // nothing reads this
  Ref<SceneObject> effectT, preEffectT, afterEffectT, skillEffectT;
  E_MonsterState curState = E_MonsterState::NONE, preState = E_MonsterState::NONE;

 private:
  using Record = const WorldMap_MonsterState*; // null if the state was requested without data
  struct Handlers {
    void (WorldMap_Monster_State::*activate)(Record) = nullptr;
    void (WorldMap_Monster_State::*update)() = nullptr;
    void (WorldMap_Monster_State::*deactivate)() = nullptr;
    void (WorldMap_Monster_State::*updateStateInfo)(Record) = nullptr;
  };
  static const Handlers* HandlersOf(E_MonsterState state);

  void Update();
  void Switch(E_MonsterState next, Record record);
  void ShowEffectAt(Ref<SceneObject> anchor, EffectType type);
  Animator& Clips() const;
  void SetAnimatorState(int value) const;
  void Play(int value, std::string_view clip) const;
  float ClipTime() const;
  bool IsPlaying(std::string_view clip) const;
  bool HasPlayed(std::string_view clip) const;
  void IdleAfter(std::string_view clip);

  // States that the server orders (monster_action_states.cpp).

  void EnterIdle(Record) { SetAnimatorState(1); }
  void UpdateIdle();
  void UpdateStateInfoIdle(Record);
  void EnterMove(Record record);
  void UpdateMove();
  void UpdateStateInfoMove(Record record);
  void LeaveMove();
  void WalkTo(const WorldMap_MonsterState& record);
  void FindGround();
  void EnterAttack(Record record);
  void UpdateAttack();
  void UpdateStateInfoAttack(Record);
  void PlayAttack();
  void EnterSkill(Record record);
  void UpdateSkill();
  void LeaveSkill();
  void EnterExpansionSkill(Record record);
  void UpdateExpansionSkill();

  // Reactions to hits and buffs (monster_reaction_states.cpp).

  void EnterHit(Record) { Play(3, "Base Layer.Hit"); }
  void UpdateHit() { IdleAfter("Hit"); }
  void UpdateHitNoMotion();
  void EnterDie(Record);
  void UpdateDie();
  void LeaveDie();
  void EnterStun(Record) { Play(14, "Base Layer.Stun"); }
  void EnterKnockDown(Record);
  void UpdateKnockDown();
  void EnterKnockFloatair(Record);
  void UpdateKnockFloatair();
  void EnterKnockOut(Record);
  void UpdateKnockOut();
  void Fall(std::string_view clip);
  void SetKnockDownState(int value);
  void LeaveKnock() { SetKnockDownState(0); }
  void EnterGrab(Record);
  void UpdateGrab();
  void LeaveGrab();
  void ShowColliders(bool shown);
  void RestoreGrab();
  void EnterPulled(Record record);
  void EnterHoldStart(Record) { Play(20, "Base Layer.Hold_Start"); }
  void UpdateHoldStart();
  void EnterHold(Record) { Play(21, "Base Layer.Hold"); }
  void EnterHoldEnd(Record) { Play(22, "Base Layer.Hold_End"); }
  void UpdateHoldEnd() { IdleAfter("Base Layer.Hold_End"); }
  void EnterAngry(Record) { Play(24, "Base Layer.Angry"); }
  void UpdateAngry() { IdleAfter("Base Layer.Angry"); }
  void EnterAppear(Record) { Play(19, "Base Layer.Appear"); }
  void UpdateAppear() { IdleAfter("Base Layer.Appear"); }
  void EnterGroggy(Record) { Play(16, "Base Layer.Groggy"); }
  void EnterFreeze(Record);

  // additional speed, so that the monster arrives before the server's next move
  static constexpr float moveSpeedExtra = 0.07f;

  int aniState = 0;
  std::string aniName;
  float animSpeed = 1;
  Vec3 currentPos{0}, destination{0}; // start and end of a slide
  float moveSpeedNav = 1.5f;
  Vec3 moveDestination{0};
  int moveType = 0;
  float dieShaderTime = 0;
  float skillMoveRate = 0; // share of the clip that had played when the slide began
  bool isMoveStart = false;
  bool delayMove = false;
  bool diesAfterSkill = false;
  float scaleFactor = 0, colorFactor = 0; // size and colour of a monster that is about to burst
  int knockDownState = 0; // nothing reads this
  Vec3 startPos{0};
};
