#pragma once
#include <functional>
#include <optional>

#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_weapon_area.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"

class TouchArea;
class UI_Buttons;

// A state of a hero in a stage: a component that his state machine adds and drives. Messages and clip events
// reach it whether it is current or not.
class PC_AbstractState : public Component {
 public:
  static void Describe(Kind<PC_AbstractState>&) {}

  // Lets the animation follow the state.
  virtual void ActivateState();
  virtual void ActivateState(int /*skillId*/) {}
  virtual void DeactivateState();
  virtual void UpdateCustom() {}
  // By itself a state takes no damage.
  virtual void StateHit(const Hit_Data& hitData);
  virtual void StateAddHP(int value, bool isskill);
  virtual void StateOnTriggerEnter(Collider&) {}
  virtual bool Action(const HitPair&) { return false; }
  virtual bool Action(const Hit_Data&) { return false; }
  virtual void Move() {}
  virtual void ResetSpeed() {}

  // For a driver other than the state machine, which only uses the first when the AI's hero enters.
  virtual void AI_ActivateState();
  virtual void AI_DeactivateState() {}
  virtual void AI_UpdateCustom();

  // The value that makes the animation play a skill.
  static E_PC_State GetSkillState(int skillId);

  // Both are set right after OnCreate, and before all else.
  Ref<PC_StateManager> stateMgr;
  Ref<PlayerUnitController2> con;
  bool isPlayAniMotion = false; // its animation has been seen to play: the AI waits for that

 protected:
  Animator& animator() const { return *con->animator; }
  const PlayerHashData& hashData() const { return *con->hashData; }
  UnitData& unitData() const { return *con->unitData; }
  Ref<UnitWeaponArea> weaponArea() const { return con->weaponArea; }
  Mover& unitCon() const { return *con->controller; }
  Agent& navMeshAgent() const { return *con->nav; }

  bool SetState(E_PC_State state) { return stateMgr->SetState(state); }
  // Hears the player's clicks until the state is left.
  void ListenTo(E_BUTTONS button, std::function<void()> onClick);
  void StopListening();
  // None for a hero who is never under the player's hand.
  Ref<UI_Buttons> Pad() const;
  static void ReportChargeLesson();

  // The animation.
  void CheckPlayingAniMotion(AnimationKey motion);
  bool Reached(AnimationKey motion, float normalizedTime = 1) const;
  // Both of them: all the work of many states.
  void IdleAfter(AnimationKey motion);

  // Being struck, the whole of it: effect, voice, damage, numbers and death.
  void TakeStrike(const Hit_Data& hitData);
  // The same in a state that is itself a reaction, where only the player's kind feels what a skill adds.
  void ReactToStrike(Hit_Data hitData);
  // Only its damage, numbers and death. Behind a guard, a share gets through. False when he is dead.
  bool Suffer(const Hit_Data& hitData, std::optional<float> guardedShare = {});
  // Plays the voice of his class.
  float GetDamageState() const;

  // Striking.
  Hit_Data NewHit(int skillId = 0, bool backHold = false) const;
  void Attack(float angle, int skillid);
  struct Struck {
    bool unit = false, gadget = false;
  };
  // All within the angle that live and don't evade.
  Struck StrikeAround(float angle, Hit_Data hitData);
  // Shakes the camera and stops time for a moment, if somebody is in reach.
  void HitStop();
  // Each step of a chain: the stick goes before the nearest target.
  void AimBlow();
  // Faces the nearest enemy and says where it is; none while the player steers, or none is near enough.
  std::optional<Vec3> ChargeAttackDirection(float mindis, float maxdis);
  // The shield fighter's heavy blow: on the nearest enemy within reach, or else just ahead.
  void SmashGround(const Hit_Data& hitData, float reach);
  void ShowHeldArrow(bool show) const;

  // Effects. This one goes back to its pool by itself; none where the scene has no effects.
  static Ref<SceneObject> ShowEffect(EffectType type, const Vec3& position,
                                     const Quat& rotation = noRotation);
  // The same below an object, with a place and turn of its own there.
  static Ref<SceneObject> AttachEffect(EffectType type, Ref<SceneObject> parent,
                                       const Vec3& position = Vec3(0), const Vec3& degrees = Vec3(0));
  void AddEffectCollider(EffectType type, const Hit_Data& hitData, const Vec3& position, const Quat& rotation,
                         float delay, bool hitProcess);
  void Skill_Effect(int skillid, const Vec3& position, const Quat& rotation);
  Ref<SceneObject> GetSkillEffect_Character(int skillid, const Vec3& position, const Quat& rotation,
                                            int fxChildIndex, bool isFinish);

 private:
  Ref<TouchArea> heardButton;
  int clickHandler = 0;
};
