// The attack chain that can follow a charge attack. Each click of the charge button queues one more step.
#include "combat/fight_teacher.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/monsters/monster_state_manager.h"
#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

namespace {

using enum EffectType;
using FX = SoundDefine::FX;

// One entry of the chain: timing, reach and sound sit together, so that a step can be tuned
// without touching the logic that reads it through CurrentStep.
struct ChainStep {
  std::string_view animation;
  float window; // time in the animation, 0 to 1, from which the next step can start
  float angle; // angle in which sword and bow hit
  std::string_view sound{};
};

// The entry of a step is at its number minus one. Step 2 reads steps[1], so its successor can
// start from 0.7 of "Attack.Attack2_1" and its blow covers 140 degrees.
constexpr ChainStep steps[] = {
    {"Attack.Attack1_1", 0.6f, 140, FX::ATTACK_1},
    {"Attack.Attack2_1", 0.7f, 140, FX::ATTACK_2},
    {"Attack.Attack3_1", 0.5f, 360, FX::ATTACK_4},
};
// Stands in when the current number has no entry, so that CurrentStep can return a reference in
// each case. Its empty animation name is what UpdateCustom tests for.
constexpr ChainStep noStep{"", 0, 160};

// Runs the chain for all classes. NextCombo starts a step, a click sets isNext, and UpdateCustom
// starts the next step once the window of the present one is reached. The hits, effects and sounds
// come from the operations registered in Describe, which read currentCombo to find out which step
// they belong to.
class BTypeAttack : public PC_AbstractState {
 public:
  static void Describe(Kind<BTypeAttack>& kind) {
    kind.Operation("BTypeAttackEnemys", &BTypeAttack::BTypeAttackEnemys);
    kind.Operation("AttackEffects", &BTypeAttack::AttackEffects);
    kind.Operation("AddEffect", &BTypeAttack::AddEffect);
    kind.Operation("PlaySoundFx", &BTypeAttack::PlaySoundFx);
  }

  void OnCreate() override { effectPosT = Object().Find("EffectPos"); }

  // The counter must be 0 before NextCombo, which raises it first, so that the chain begins with
  // step 1. NextCombo is virtual, so a class can add to the first step too.
  void ActivateState() override {
    PC_AbstractState::ActivateState();
    con->IsBTypeAttack = true;
    currentCombo = 0;
    NextCombo();
    ListenTo(E_BUTTONS::CHARGE, [this] { BtnAttack(); });
    ReportChargeLesson();
  }

  // A queued step is tested before the end of the animation, so it wins if both are due in the
  // same frame. In step 1 with a click queued, step 2 starts at 0.6; without a click, the
  // animation runs to its end, the cool time starts and the hero becomes idle.
  void UpdateCustom() override {
    const std::string_view animation = CurrentStep().animation;
    CheckPlayingAniMotion(animation);
    if (isNext && Reached(animation, GetAttackTime())) return NextCombo();
    // A step without an animation name can't be looked up by name, so the progress of whatever is
    // playing decides. Otherwise the hero would stay in this state.
    if (animation.empty() ? animator().NormalizedTime() < 1 : !Reached(animation)) return;
    if (animation.empty()) LogMgr::LogWarning(LogEnum::Default, "no hash");
    con->StartChargeCoolTime();
    SetState(E_PC_State::IDLE);
  }

  void StateHit(const Hit_Data& hitData) override { TakeStrike(hitData); }

  // Leaving the state also clears the step number and its animator parameter. Events that come
  // late then find currentCombo at 0, and HasStep or the checks for a certain step reject them.
  void DeactivateState() override {
    animator().speed = 1;
    PC_AbstractState::DeactivateState();
    con->IsBTypeAttack = false; // reset it however the state ends, or the charge button stops working
    currentCombo = 0;
    animator().Set(hashData().paramBTypeCombo, 0);
    if (const auto tutorial = FightTeacher::Running()) tutorial->SuccessCheckOff();
  }

 protected:
  // Guards each index into the table: with three entries, the numbers 1 to 3 pass, while 0 and 4
  // don't.
  bool HasStep() const { return currentCombo >= 1 && currentCombo <= std::ssize(steps); }
  const ChainStep& CurrentStep() const { return HasStep() ? steps[currentCombo - 1] : noStep; }
  virtual float GetAttackTime() const { return CurrentStep().window; }

  // Clears the queue first, so one click buys one step and the player has to click again during
  // the new step. The animator and the cool time check both get the number after the increase.
  virtual void NextCombo() {
    isNext = false;
    AimBlow();
    animator().Set(hashData().paramBTypeCombo, ++currentCombo);
    con->CheckComboCoolTime(currentCombo);
  }

  // Returns a hit of the current step. All steps except the first one knock their targets in the given way.
  Hit_Data StepHit(int knock) const {
    // In step 1, isKnock keeps the value that NewHit gave it. From step 2 on, the value of the
    // caller replaces it.
    Hit_Data hit = NewHit();
    hit.combo = currentCombo;
    if (currentCombo >= 2) hit.isKnock = knock;
    return hit;
  }

  virtual void BTypeAttackEnemys() = 0;
  virtual void AddEffect(int step) = 0;

  int currentCombo = 0; // current step, from 1; 0 if the state isn't active
  Ref<SceneObject> effectPosT;

 private:
  // Further clicks in the same step only set the same flag again. If the maximum count is 4,
  // clicks count in steps 1 and 2, so step 3 is the last.
  void BtnAttack() {
    if (currentCombo < unitData().GetBTypeComboMaxCount() - 1) isNext = true;
  }

  // Ignore the event unless this chain is running, because the chain of normal attacks has the same event.
  void AttackEffects(int step) {
    if (con->IsBTypeAttack) AddEffect(step);
  }

  void PlaySoundFx() {
    if (HasStep()) SoundManager::Play(CurrentStep().sound);
  }

  bool isNext = false; // another step is queued
};

// Chain for sword and bow. Nobody can evade its hits, and it stops time for a moment.
class SweepingBTypeAttack : public BTypeAttack {
 public:
  static void Describe(Kind<SweepingBTypeAttack>& kind) {
    kind.Extends<BTypeAttack>();
    kind.Operation("SlowTime", &SweepingBTypeAttack::SlowTime);
  }

 private:
  // Targets without the tag "Enemy" count as struck for the sound but get no hit. Dead enemies
  // count for neither. The one Hit_Data is reused, so obj must be set anew before each SendHit.
  void BTypeAttackEnemys() override {
    if (!weaponArea()) return;
    Hit_Data hit = StepHit(Knock::out);
    bool hasLanded = false;
    for (const Ref<SceneObject>& target : weaponArea()->GetTargets(CurrentStep().angle)) {
      const bool isEnemy = target->tag == "Enemy";
      if (isEnemy && IsDeadUnit(*target)) continue;
      hasLanded = true;
      if (!isEnemy) continue;
      hit.obj = target;
      SendHit(*target, hit);
    }
    // Played after the loop, so a sweep through five enemies makes one sound, not five.
    if (hasLanded) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  }

  // Ignores an event that arrives when no step is active.
  void SlowTime() {
    if (currentCombo != 0) HitStop();
  }
};

class PC_State_BTypeAttack_Warrior : public SweepingBTypeAttack {
 public:
  static void Describe(Kind<PC_State_BTypeAttack_Warrior>& kind) { kind.Extends<SweepingBTypeAttack>(); }

 private:
  // The step comes from currentCombo, not from the event's argument. The third effect is placed in
  // the world from the hero's position and rotation, while the first two are attached to
  // effectPosT.
  void AddEffect(int) override {
    if (currentCombo == 1) AttachEffect(WARRIOR_BTYPEATTACK_1, effectPosT, Vec3(0), {19.2f, -148, -177.5f});
    if (currentCombo == 2) AttachEffect(WARRIOR_BTYPEATTACK_2, effectPosT, {0, -0.5f, 0});
    if (currentCombo == 3)
      ShowEffect(WARRIOR_BTYPEATTACK_3, Object().Position() + up * 1.2f,
                 Object().Rotation() * FromEuler({90, -90, 0}));
  }
};

class PC_State_BTypeAttack_Archer : public SweepingBTypeAttack {
 public:
  static void Describe(Kind<PC_State_BTypeAttack_Archer>& kind) { kind.Extends<SweepingBTypeAttack>(); }

 private:
  // Step 3 has no effect here.
  void AddEffect(int) override {
    if (currentCombo == 1 || currentCombo == 2)
      AttachEffect(currentCombo == 1 ? ARCHER_ATK003 : ARCHER_ATK004, effectPosT, {0, -0.5f, 0});
  }
};

class PC_State_BTypeAttack_Macho : public BTypeAttack {
 public:
  static void Describe(Kind<PC_State_BTypeAttack_Macho>& kind) { kind.Extends<BTypeAttack>(); }

 private:
  // The base class reports the lesson when the chain starts; this override reports it for the
  // later steps as well.
  void NextCombo() override {
    BTypeAttack::NextCombo();
    ReportChargeLesson();
  }

  void BTypeAttackEnemys() override { SmashGround(StepHit(Knock::intoTheAir), 3); }

  // Here the number in the event decides, not currentCombo. With a maximum count of 4, the numbers
  // up to 3 show PLAYER_ATTACK and 4 shows PLAYER_ATTACK_04.
  void AddEffect(int step) override {
    AttachEffect(step < unitData().GetBTypeComboMaxCount() ? PLAYER_ATTACK : PLAYER_ATTACK_04, effectPosT);
  }
};

class PC_State_BTypeAttack_Sorcerer : public BTypeAttack {
 public:
  static void Describe(Kind<PC_State_BTypeAttack_Sorcerer>& kind) { kind.Extends<BTypeAttack>(); }

 private:
  // Replaces the window of the table, so each step can be followed from 0.8 on.
  float GetAttackTime() const override { return 0.8f; }

  // The sound depends on the result of the strike: if no unit is returned, the blow stays silent.
  void BTypeAttackEnemys() override {
    if (StrikeAround(360, NewHit()).unit) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  }

  void AddEffect(int) override {
    // Must have as many entries as steps, because HasStep checks the index against the length of
    // that table only.
    constexpr EffectType ofStep[] = {SORCERER_ATK007, SORCERER_CHARGE_ATTACK, SORCERER_BTYPEATTACK_1};
    if (con->IsBTypeAttack && HasStep()) AttachEffect(ofStep[currentCombo - 1], effectPosT);
  }
};

// All four registrations share one state and differ in the class of the hero, which selects the
// kind.
constexpr E_PC_State chain = E_PC_State::BTYPEATTACK;
const HeroState warriorChain(chain, KindOf<PC_State_BTypeAttack_Warrior>, {E_CHARACTER::LONG_SWARD});
const HeroState machoChain(chain, KindOf<PC_State_BTypeAttack_Macho>, {E_CHARACTER::Macho});
const HeroState archerChain(chain, KindOf<PC_State_BTypeAttack_Archer>, {E_CHARACTER::BOW});
const HeroState sorcererChain(chain, KindOf<PC_State_BTypeAttack_Sorcerer>, {E_CHARACTER::SORCERER});

} // namespace
