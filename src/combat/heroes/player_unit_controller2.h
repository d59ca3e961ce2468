#pragma once
#include <array>
#include <functional>
#include <map>
#include <set>

#include "combat/heroes/pc_buttons.h"
#include "combat/heroes/pc_state.h"
#include "combat/units/unit_controller.h"
#include "tables/rows/kinds/hero_class.h"

class DemonForm;
class Joystick;
class Mover;
class PC_AI;
class PC_State_Skill_Character;
class PC_StateManager;
class PlayerHashData;
class SkillClipEvents;
class UnitTarget;
struct ClipEvent;
struct Receive_SkillStrike;
enum class E_GadgetType : std::int32_t;

// Action of the attack button.
using ButtonAttackAction = std::function<void()>;

// Base of all heroes: turns joystick, buttons and animation events into requests to the state machine. The
// virtual functions work for stages; the hero of a field overrides them. Each topic has its own source file.
class PlayerUnitController2 : public UnitController {
 public:
  static void Describe(Kind<PlayerUnitController2>& kind);
  void OnCreate() override;
  // Hides the hero. The code that lets him enter shows him at least one frame later.
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

  // PlayAI lets the AI control the hero. StopAI lets the player control him.
  void PlayAI();
  void StopAI();
  void SetControll(bool isAI);
  void ChangeControll() { SetControll(!isControlledByAI); }
  void SetUseSkill_AI(bool isUse);
  bool IsAIPlaying() const;
  void SetUserInputAction(bool isAction) { isInputAction = isAction && !isAutoChar; }
  void CheckUserInputBtn(E_BUTTONS button, bool isPress);
  virtual void MessageForceIdleState() {}

  // Demon form and appearance.
  virtual bool CheckPossibleDemonform() const;
  void ActivateDemonForm();
  void DeactivateDemonForm();
  void EnableDemonFormAura(bool isEnabled);
  void EnableChangeStartEffect(bool isEnabled);
  void EnableChangeEndEffect(bool isEnabled);
  virtual void ShowVictoryAction();
  virtual void UpdateWing();

  // Buttons (hero_buttons.cpp).
  virtual void RegistryBtnEvent();
  void RegisterPressBtn();
  virtual void BtnEventAttack();
  virtual void BtnEventAttackPress(bool isPress);
  virtual void BtnEventCharge();
  virtual void BtnEventCharge(bool isPress);
  virtual void BtnEventPressCharge(bool /*isPress*/) {}
  virtual void BtnEventDash(bool isPress);
  virtual void BtnEventGuard(bool isPress);
  virtual void BtnEventDodge();
  virtual void BtnEventDodgeForMacho(bool isPress);
  virtual void BtnEventSwap();
  virtual void BtnEventSkill(int slot);
  virtual void BtnEventPressSkill(int /*slot*/, bool /*isPress*/) {}
  virtual void BtnEventAuto();
  void Normal();
  void OpenTreaserBox();
  ButtonAttackAction GetGadgetAction(E_GadgetType type);
  void SetAttackCoolTime(float coolTime) { attack_cool_time = coolTime; }
  // Called when another hero grabs this one. Returns false if this hero is dead.
  bool Catched();
  static std::string FindSkillDesc(int skillId);

  // Cool-times (hero_cool_times.cpp).
  void SetSkillCooltime(int btnIndex, int skillId);
  void RemainRestartCoolTime(E_BUTTONS button);
  void ClearCoolTime(E_BUTTONS button);
  void ClearAllSkillCoolTime();
  void AllSkillCoolTimeDown(float time);
  // Draws a countdown on the button. It isn't stored for the hero.
  void SeButtonCoolTime(E_BUTTONS button, float maxCoolTime);
  void SetButtonCoolTime(E_BUTTONS button, float coolTime, float maxCool) const;
  bool GetButtonCoolTimeEnd(int skillId) const;
  void SetSkillCooltimeToServerData(int btnIndex, float coolTime) const;
  void CheckComboCoolTime(int combo) const;
  void StartChargeCoolTime() const;

  // Moving and facing (hero_movement.cpp). In an input, x is to the right and y is forward on the ground.
  Vec2 GetInputDirection() const;
  static Vec2 GetInputDirection_ActionCamera(Vec2 direction);
  bool MoveInputCheck() const { return GetInputDirection() != Vec2(0); }
  bool CheckInput();
  Quat LookDirection(Vec2 direction) const;
  void Move(Vec2 direction, float moveSpeed);
  // Return true if the player moves the hero.
  bool MoveInput();
  bool MoveInput(float moveSpeed, float rotSpeed);
  bool MoveInputForMachoRoll() { return MoveInputForMachoRoll(GetInputDirection()); }
  bool MoveInputForMachoRoll(Vec2 direction);
  // Call it in each frame in which the hero guards with his shield. Blends between standing and walking.
  void EaseRollState(bool walks) const;
  void MoveInputForMachoShildCharge();
  void MoveInputForMachoShildCharge_World(Ref<SceneObject> target);
  void KnockBack(const Vec3& targetpos, float distance);
  void UpdateDirection();
  void UpdateForwardDirection();
  void CheckDetect();
  // Returns the unit at which the running skill aims, or null.
  virtual Ref<SceneObject> SkillTarget() const { return target_transform; }
  // Prefers a target in front of the hero.
  void FaceNearestTarget();
  void SetMonsterCollider(bool isActivate);
  float GetSpeed(float speed);
  bool CheckSpAction(E_PC_State state);

  // Damage, healing and death (hero_damage.cpp). Functions that return `bool` return true if the
  // hero is still alive.
  virtual void UpdateUIDamage(int damage, bool guard);
  bool UIRaceDamage(const std::vector<AttibuteDamage>& damages) override;
  bool DotDamage(int hpType, int damage, E_PoolObjectType poolType, E_DAMAGE_TPYE damageType) override;
  virtual void Die();
  using UnitController::AddHP;
  void AddHP(int value) { Heal(value, false); }
  void AddHP_Skill(int value) { Heal(value, true); }
  void RegeinAddHp();
  // Updates the arena's HUD, and reports who has defeated this hero if he is an enemy without health.
  void ReportArenaHP() const;
  // Rolls the hero's chance to dodge a monster's hit. Heroes who attack him have rolled it already.
  bool Dodges(const Hit_Data& hit) const;
  // Returns true if the hero has health left. Otherwise lets him fall, and reports the death later.
  bool Survives();
  // Reports the hero's death, once for each death.
  void SingleDie();

  // Animation events that differ between stages and fields (hero_clip_events.cpp).
  virtual SkillClipEvents* GetSkillClipEvents();
  virtual void AniEventSkillStrike() {}
  virtual void AniEventSlowTime(float rate);
  virtual void AniEventSkill_ActiveSpecialCamera();
  virtual void AniEventNormalAttack();
  virtual void AniEventDemonForm_StartEffect() { EnableChangeStartEffect(true); }
  virtual void AniEventDemonForm_EndEffect() { EnableChangeEndEffect(true); }
  virtual void AniEventDemonForm_Roar();
  virtual void AniEventDemonForm_StartChangeParts() { Object().Send("ChangeDemonForm"); }
  virtual void AniEventDemonForm_EndChangeParts() { Object().Send("ReleaseDemonForm"); }
  virtual void AniEventLocalPlayerSound(std::string_view /*soundName*/) {}
  virtual std::string GetStepSound();
  virtual void PlayFootStepSound();

  // Only the hero of a field overrides the next three functions.
  virtual void NormalAttackStrike() {}
  virtual void ShowStrike(const Receive_SkillStrike& /*strike*/) {} // shows all hits of the strike at once
  virtual void SendHeroTransform() {}

  // Returns the skill that runs in this state, or null if the state belongs to no skill slot.
  Ref<PC_State_Skill_Character> GetSkillTypeComponent(E_PC_State state) const;
  void ProjectileAttack(EffectType type);
  // Returns false for partners and for other heroes of the arena, because they don't move the camera.
  bool HighlightZoom(bool zoomIn) const;

  Ref<PC_StateManager> stateMgr; // null in fields
  std::int32_t lastAttacker = 0; // unit id of the monster or hero that last hit this one in a stage; 0: none
  Ref<PlayerHashData> hashData;
  Ref<Mover> controller; // disabled once the hero's death has been reported
  Ref<Agent> nav;
  Ref<Joystick> moveStick;
  Ref<UnitMagnification> magnification;
  Ref<UnitTarget> targetCon;
  Ref<PC_AI> ai_con;
  Ref<DemonForm> demonformSc;
  Ref<SceneObject> targetMark; // place where numbers for healing and damage over time are shown
  Ref<SceneObject> target_transform; // target of the running skill
  Ref<SceneObject> backHoldTarget;

  bool isEnemy = false; // the hero belongs to the other team
  bool isAutoChar = false; // the player never controls this hero
  bool isControlledByAI = false;
  bool IsLockInput = false;
  bool isInputAction = false; // the player controls the hero at the moment, so the AI is paused
  bool isInputMove = false;
  bool isUserUserInputBtn = false;

  ButtonAttackAction btnAction;
  // Times of the last press and release of the dash or charge button.
  double btnPressStartTime = 0, btnPressEndTime = 0;
  bool isBtnPress = false; // the hero dashes
  bool isCharge = false; // the charge button is held
  bool IsBTypeAttack = false; // the attack chain after a charge attack is running
  bool swapFlag = false, tagFlag = false; // the hero is the one who leaves in a swap or tag swap
  float attack_cool_time = 0;
  float macho_roll_speed = 0.6f; // share of his normal speed while he walks behind his shield
  // For each skill slot: true if using the skill starts its cool-time.
  std::array<bool, skillSlots> isCool{true, true, true, true, true};

  bool isDemonForm = false;
  bool isDemonAni = false; // the hero is turning into his demon form
  bool isUseDirect_SpecialSkill = true; // special skills use their own camera and slow motion
  bool isVictoryAction = false;

 private:
  struct Countdown {
    int skillId = 0;
    RoutineHandle routine;
  };

  static void DescribeClipEvents(Kind<PlayerUnitController2>& kind);

  void Walk();
  void CheckInputRelease(double afterSeconds);
  Routine NoticeInputRelease(double afterSeconds);
  void ShowProfile(bool ofDemon) const;

  bool TakesInput() const { return Object().Shown() && !IsLockInput; }
  bool EndsLongPress() const;
  Routine RepeatAttack();
  bool TryBackHold();
  Ref<SceneObject> GetBackHoldTarget();

  void RegisterCoolTimeRoutine(E_BUTTONS button, int skillId);
  void UnregisterCoolTimeRoutine(E_BUTTONS button);
  void ResumeCoolTimes();
  Routine CountDown(E_BUTTONS button, int skillId);

  void TakeGait();
  void Steer(Vec2 direction, float moveSpeed, float rotSpeed);
  void MoveAlong(const Vec3& direction, float moveSpeed);

  void Heal(int value, bool bySkill);
  Routine ShowRaceDamage(int attribute, int damage);

  void RelayClipEvent(const ClipEvent& event);
  template <auto call, class Argument>
  void CallSkillWith(Argument argument);
  template <auto call>
  void CallSkill();
  template <EffectType type>
  void ShowClipEffect();
  template <bool zoomIn>
  void ZoomOnDemonForm();
  void AniEventFxStart();
  void AniEventSwapFxCharacterHide();
  void AniEventCameraShake(float power);
  virtual float Loudness() const { return 1; } // of the sounds in the hero's clips, from 0 to 1
  void AniEventPlaySound(std::string_view soundName);
  void AniEventPlaySoundGroup(std::string_view groupName);

  std::set<E_BUTTONS> userInputButtons; // buttons that the player holds now
  RoutineHandle corCheckUserInput, attackRepeat;
  std::map<E_BUTTONS, Countdown> coolTimeRoutines;
};

void PlayHitVoice(E_CHARACTER heroClass);
