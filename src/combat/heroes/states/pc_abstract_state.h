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

// A state of a hero in a stage: a component that his state machine adds and runs. Messages and animation
// events also reach states that aren't current.
class PC_AbstractState : public Component {
 public:
  static void Describe(Kind<PC_AbstractState>&) {}

  // Called when the state begins. Starts the animation of the state.
  virtual void ActivateState();
  virtual void ActivateState(int /*skillId*/) {}
  virtual void DeactivateState();
  virtual void UpdateCustom() {}
  // Called when the hero is hit. This default takes no damage.
  virtual void StateHit(const Hit_Data& hitData);
  virtual void StateAddHP(int value, bool isskill);
  virtual void StateOnTriggerEnter(Collider&) {}
  virtual bool Action(const HitPair&) { return false; }
  virtual bool Action(const Hit_Data&) { return false; }
  virtual void Move() {}
  virtual void ResetSpeed() {}

  // Alternative functions for another driver than the state machine. The state machine only uses the first
  // one, when a hero controlled by the AI enters.
  virtual void AI_ActivateState();
  virtual void AI_DeactivateState() {}
  virtual void AI_UpdateCustom();

  // Returns the value that selects the skill's animation.
  static E_PC_State GetSkillState(int skillId);

  // `stateMgr` and `con` are set right after OnCreate, before any other call.
  Ref<PC_StateManager> stateMgr;
  Ref<PlayerUnitController2> con;
  bool isPlayAniMotion = false; // the state's animation has been seen playing, for which the AI waits

 protected:
  Animator& animator() const { return *con->animator; }
  const PlayerHashData& hashData() const { return *con->hashData; }
  UnitData& unitData() const { return *con->unitData; }
  Ref<UnitWeaponArea> weaponArea() const { return con->weaponArea; }
  Mover& unitCon() const { return *con->controller; }
  Agent& navMeshAgent() const { return *con->nav; }

  bool SetState(E_PC_State state) { return stateMgr->SetState(state); }
  // Calls the handler at the player's clicks until the state ends.
  void ListenTo(E_BUTTONS button, std::function<void()> onClick);
  void StopListening();
  // Returns null if the player never controls this hero.
  Ref<UI_Buttons> Pad() const;
  static void ReportChargeLesson();

  // Animation.
  void CheckPlayingAniMotion(AnimationKey motion);
  bool Reached(AnimationKey motion, float normalizedTime = 1) const;
  // Calls CheckPlayingAniMotion, and changes to IDLE at the animation's end. Many states need nothing else.
  void IdleAfter(AnimationKey motion);

  // Handles a hit completely: effect, voice, damage, numbers and death.
  void TakeStrike(const Hit_Data& hitData);
  // Like TakeStrike, for states that are reactions to hits themselves. Only heroes take the additional
  // damage of skills then.
  void ReactToStrike(Hit_Data hitData);
  // Handles only damage, numbers and death. `guardedShare` is the share of damage that passes a guard.
  // Returns false if the hero is dead.
  bool Suffer(const Hit_Data& hitData, std::optional<float> guardedShare = {});
  // Plays the hit sound of the hero's class, and returns the animation's value for damage.
  float GetDamageState() const;

  // Attacks.
  Hit_Data NewHit(int skillId = 0, bool backHold = false) const;
  void Attack(float angle, int skillid);
  struct Struck {
    bool unit = false, gadget = false;
  };
  // Hits all living targets within the angle that don't evade.
  Struck StrikeAround(float angle, Hit_Data hitData);
  // Shakes the camera and stops time for a moment if a target is in range.
  void HitStop();
  // Call it at each step of an attack chain. Turns the hero to where the player steers, or else to
  // the nearest target.
  void AimBlow();
  // Turns to the nearest enemy and returns his position. Returns `nullopt` if the player steers or no
  // enemy is near enough.
  std::optional<Vec3> ChargeAttackDirection(float mindis, float maxdis);
  // The shield fighter's heavy attack: hits the nearest enemy within reach, or the ground in front of him.
  void SmashGround(const Hit_Data& hitData, float reach);
  void ShowHeldArrow(bool show) const;

  // Effects. ShowEffect returns null if the scene has no effects. The effect returns to its
  // pool automatically.
  static Ref<SceneObject> ShowEffect(EffectType type, const Vec3& position,
                                     const Quat& rotation = noRotation);
  // Shows an effect, and attaches it to `parent`. Position and rotation are relative to `parent`.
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
