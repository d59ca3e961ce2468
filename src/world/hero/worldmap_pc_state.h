#pragma once
#include <deque>
#include <map>
#include <memory>

#include "combat/heroes/charge_effects.h"
#include "combat/heroes/pc_state.h"
#include "engine/scene/component.h"
#include "world/field/world_map_object_state.h"

template <class T>
class Kind;
class PlayerState;
class WorldMap_Monster_Controller;
class WorldMap_PC_Controller;
class WorldMap_UnitData;
class Worldmap_PC_AllSkill;
struct ComboStep;
struct ReceivePacket;
enum class EffectType : std::int32_t;

enum class E_GADGET_INTERACT_TYPE : std::int32_t { NONE, IMMEDIATELY, WAIT, LOOP };

// The state machine of a hero in a field, the player's own or another's. Each state is a PlayerState in the
// file of its topic. This class has what the states share, and what other code calls.
class Worldmap_PC_State : public Component {
 public:
  Worldmap_PC_State();
  ~Worldmap_PC_State() override;
  static void Describe(Kind<Worldmap_PC_State>& kind);
  void OnFrame() override;
  void OnDisable() override;
  // Before this is called, the state is NONE, and the hero can only die.
  void Initialize();

  // Changes of state. The functions return true if the change was allowed.
  bool ChangeState(E_PC_State next);
  // If the hero is in the record's state already, the state is updated with the record.
  bool ChangeState(const WorldMap_PlayerState& record);
  // These ignore the cancel rules. While the new state begins, `curState` is still the old one.
  void ChangeStateForce(const WorldMap_PlayerState& record);
  void ChangeStateForce(E_PC_State next, bool ignoreDeath = false);
  void UpdatePlayerState(const WorldMap_PlayerState& record);
  bool CanCancel(E_PC_State state) const;
  bool CanMove() const;
  bool CheckPossibleDemonform() const;

  // Functions that several states use.
  bool IsLocalPlayer() const;
  void ChangeAnimation(E_PC_State value);
  void SendUpdatePosition() const;
  void ResetAttack(bool resetCombo);
  void UpdateAttackDirection();
  // Returns the hero's position (x and z) after that part of an attack or skill.
  Vec2 GetSkillNextPosition(std::int32_t id, int index) const;
  void UpdateSkillPartIndex(std::int32_t sentSkillID);
  void InitSkillPartIndex() { skillID = skillPartIndex = 0; }

  // Grab, demon form and guard (special_states.cpp, roll_states.cpp).
  void BackHoldHit();
  void ChangeDemonForm();
  void ReleaseDemonForm();
  void GuardMoveUpdate(const ReceivePacket& message);
  void GuardHitEffect(float hitCount);

  // Requests (fighting/attack_requests.cpp). Other players' heroes send nothing.
  void SendAttackPacket(std::int32_t comboID);
  void SendLongAttackPacket(std::int32_t attackID, std::uint32_t targetObjectID);
  void SendGrabAttackPacket(std::uint32_t targetID);
  void SendSkillAttackPacket(std::int32_t id);
  void SendSkillStrikePacket(std::int32_t id);
  void SendTargetSkillStrikePacket(std::int32_t id);
  void SendSkill_Target(std::int32_t id, std::uint32_t targetObjectID);
  void SendSkill_NoneTarget(std::int32_t id);
  E_PC_State GetAttackState(std::int32_t id) const;

  // Presses of buttons (fighting/attack_presses.cpp).
  static constexpr std::string_view chargeClip = "Skill.ChargeAttack";
  void BtnAttack();
  void BtnLongAttack();
  void BtnBTypeAttack();
  bool PossibleBTypeAttack() const;
  static std::uint32_t GetTargetObjectID(Ref<SceneObject> target); // 0 if the target is dead
  ComboStep CurrentStep() const;
  void StartChargeAttack(double time);
  void Charging(double time);
  void StopCharging();
  void DropChargeEffects();
  void SetChargeCoolTime() const;

  // Events in the clips of attacks (fighting/attack_clip_events.cpp).
  void AttackEnemys();
  void AttackEffects(int combo);
  void AddEffect(int combo);
  void PlaySoundFx();
  void BTypeAttackEnemys();
  void ChargeAttack();
  void ChargeAttack_Effect();
  void AniEventArcherChargeAttack();
  // Adds an effect that hits after the delay.
  void AddEffectCollider(EffectType type, const Vec3& pos, const Quat& rot, float delay, int knock);

  Ref<WorldMap_PC_Controller> controller;
  Ref<WorldMap_UnitData> unitData;
  Ref<Worldmap_PC_AllSkill> allSkill;
  E_PC_State preState = E_PC_State::NONE, curState = E_PC_State::NONE;
  bool IsRide = false;

  int currentCombo = 0, nextCombo = 0; // steps of the chain, from 1
  int subComboForEffect = 0; // number of effects that this step has shown
  bool isNext = false; // another step follows
  std::deque<WorldMap_PlayerState> que_combo; // steps that have been received, but not played yet
  int chargeLevel = 0;
  bool isBTypeAttack = false;
  std::int32_t skillID = 0; // last skill that was sent
  int skillPartIndex = 0; // how often `skillID` has been sent in a row before

  Ref<SceneObject> mining; // tool in the hero's hand
  E_GADGET_INTERACT_TYPE gadgetInteractType = E_GADGET_INTERACT_TYPE::NONE;
  bool isGuardMoving = false;
  Vec2 guardMovingDirection{0}; // only for other players' heroes
  // Nothing reads this.
  bool isShowUI = false; // the victory ceremony is nearly over, so the result may be shown

 private:
  void MakeStates();
  PlayerState* FindState(E_PC_State state) const;
  bool Change(E_PC_State next, const WorldMap_PlayerState* record);
  void Force(E_PC_State next, const WorldMap_PlayerState* record);

  static void DescribeAttacks(Kind<Worldmap_PC_State>& kind);
  void SendStrikeAt(std::int32_t id, const Vec3& place);
  bool StepIsPast(float time) const;
  bool TakeAttackPress();
  void PlaceEffect(SceneObject& effect, int sub) const;

  ChargeEffects charge;
  std::map<E_PC_State, std::unique_ptr<PlayerState>> states;
  E_PC_State prevState = E_PC_State::NONE; // last state that was sent to the animator
};
