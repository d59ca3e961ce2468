// The normal attacks of the warrior, the shield fighter and the sorcerer.
#include "combat/heroes/effect_placement.h"
#include "combat/heroes/states/combo_state.h"
#include "core/effects/effect_type.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

namespace {

using enum EffectType;
using FX = SoundDefine::FX;

// Steps count from 1, so row n - 1 of a table belongs to step n. Step 0 means that no step is
// running.
struct MeleeStep {
  float window; // time in the animation, 0 to 1, from which the next step can start
  float angle; // angle in which the step hits
  EffectType effect;
  std::string_view sound{};
};

// Runs a chain of blows on three shared values: `currentCombo` is the step being played,
// `nextCombo` the one after it, and `isNext` tells that this next step is wanted. Updates move the
// chain on through Advance, while animation events strike, show effects and play sounds for the
// current step. A derived class supplies the table and AddEffect.
class MeleeCombo : public ComboState {
 public:
  static void Describe(Kind<MeleeCombo>& kind) {
    kind.Operation("AttackEnemys", &MeleeCombo::AttackEnemys);
    kind.Operation("AttackEffects", &MeleeCombo::AttackEffects);
    kind.Operation("AddEffect", &MeleeCombo::AddEffect);
    kind.Operation("PlaySoundFx", &MeleeCombo::PlaySoundFx);
    kind.Operation("SlowTime", &MeleeCombo::SlowTime);
  }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    // Multiplying relies on AI_DeactivateState, which sets the speed back to 1. Otherwise a factor
    // of 1.2 would pile up to 1.44 at the next attack.
    animator().speed *= unitData().attackSpeed;
    if (con->isControlledByAI) {
      BeginByItself();
    } else {
      // For a player the first step is queued and started at once, so it has to pass SpAction in
      // NextCombo. If that refuses, `currentCombo` stays 0.
      nextCombo = 1;
      isNext = true;
      NextCombo();
    }
    ListenTo(E_BUTTONS::ATTACK, [this] { BtnAttack(); });
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(GetAttackName());
    Advance(con->IsAIPlaying());
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    AI_DeactivateState();
  }

  void AI_ActivateState() override {
    PC_AbstractState::AI_ActivateState();
    animator().speed *= con->magnification->attackSpeed;
    BeginByItself();
  }

  void AI_UpdateCustom() override { Advance(true); }

  // Both drivers end here, since DeactivateState calls it too. With step 0, effect events that
  // still arrive show nothing.
  void AI_DeactivateState() override {
    animator().speed = 1;
    currentCombo = nextCombo = subComboForEffect = 0;
    animator().Set(hashData().paramCombo, 0);
  }

 protected:
  // `steps` has one row for each step. The last row is used for all steps beyond it.
  explicit MeleeCombo(std::span<const MeleeStep> steps) : steps(steps) {}

  const MeleeStep& CurrentStep() const {
    // With nine rows, steps 1 to 8 read rows 0 to 7, and step 9 or 12 reads row 8. Step 0 also
    // gets the last row, so the index can't become -1.
    return currentCombo >= 1 && currentCombo < std::ssize(steps) ? steps[currentCombo - 1] : steps.back();
  }
  bool IsAllowedStep() const {
    return currentCombo != 0 && currentCombo <= unitData().GetNormalAttackMaxCount();
  }

  Ref<SceneObject> PlaceEffect(EffectType type, const EffectPlacement& placement) const {
    const auto effect = AttachEffect(type, effectPosT, placement.position, placement.degrees);
    if (effect && placement.scale) effect->SetLocalScale(*placement.scale);
    return effect;
  }

  Struck Strike(float angle) {
    Hit_Data hit = NewHit();
    hit.combo = currentCombo;
    return StrikeAround(angle, hit);
  }

  // Returns true if the step has hit somebody, so that a sound should play.
  virtual bool StrikeStep() { return Strike(CurrentStep().angle).unit; }
  virtual void AddEffect(int argument) = 0;

  int subComboForEffect = 0; // number of effects that the present step has shown so far

 private:
  // Counts step 1 as running and step 2 as queued, so the first Advance that finds the window
  // reached goes on to step 2. The animator's combo value has to be 0 here, which stands for step
  // 1 in NextCombo.
  void BeginByItself() {
    currentCombo = 1;
    nextCombo = 2;
    isNext = true;
    con->FaceNearestTarget();
  }

  void Advance(bool queuesByItself) {
    // A queued step goes first: with a window of 0.6 it starts at 60% of the animation. The chain
    // ends only if no step is due.
    if (isNext && Reached(GetAttackName(), CurrentStep().window)) {
      NextCombo();
      // Comes after NextCombo, which clears `isNext`; a press made before it would be lost.
      if (queuesByItself) BtnAttack();
    } else if (StepHasEnded()) {
      EndChain();
    }
  }

  void NextCombo() {
    // The exchange clears `isNext` even if SpAction refuses, so a refused step isn't tried again
    // at each update. SpAction is asked only when a step is queued.
    if (!std::exchange(isNext, false) || !unitData().SpAction(E_PC_State::ATTACK)) return;
    AimBlow();
    // Step 1 is sent as 0, but step 2 as 2; the value 1 isn't used.
    animator().Set(hashData().paramCombo, nextCombo == 1 ? 0 : nextCombo);
    currentCombo = nextCombo;
    subComboForEffect = 0;
  }

  void AttackEnemys() {
    if (StrikeStep()) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  }

  // Ignore the event while the charge attack's chain is running, which has the same event.
  void AttackEffects(int argument) {
    if (con->IsBTypeAttack) return;
    // Runs before the count rises, so it sees 0 at the first effect of a step and 1 at the second.
    AddEffect(argument);
    ++subComboForEffect;
  }

  void PlaySoundFx() {
    if (!CurrentStep().sound.empty()) SoundManager::Play(CurrentStep().sound);
  }

  void SlowTime() { HitStop(); }

  const std::span<const MeleeStep> steps;
};

class PC_State_Attack_Warrior : public MeleeCombo {
 public:
  static void Describe(Kind<PC_State_Attack_Warrior>& kind) { kind.Extends<MeleeCombo>(); }

  PC_State_Attack_Warrior() : MeleeCombo(steps) {}

  void ActivateState() override {
    // Refreshed before the base call, which can already turn the hero to a target.
    if (weaponArea()) weaponArea()->UpdateTargets();
    MeleeCombo::ActivateState();
  }

 private:
  static constexpr MeleeStep steps[] = {
      {0.6f, 180, PLAYER_ATTACK, FX::ATTACK_1},
      {0.6f, 180, PLAYER_ATTACK, FX::ATTACK_2},
      {0.8f, 120, PLAYER_ATTACK, FX::ATTACK_4},
      {0.7f, 240, PLAYER_ATTACK_04, FX::ATTACK_5},
      {0.6f, 140, WARRIOR_ATTACK_5, FX::ATTACK_1},
      {0.6f, 140, PLAYER_ATTACK},
      {0.8f, 90, PLAYER_ATTACK},
      {0.7f, 240, PLAYER_ATTACK},
      {0, 160, PLAYER_ATTACK},
  };

  void AddEffect(int) override {
    static const std::map<int, EffectPlacement> placements{
        {1, {Vec3(0), {-76.9, -120.6, 156.2}, Vec3(1.5f)}},
        {2, {Vec3(0), {88.5, 108, 69}, Vec3(1.6f)}},
        {3, {Vec3(0), {1.6, -92.5, -60}, Vec3(1.6f)}},
        {5, {{0, 0.59, 0}, {0, -93.4, 0}, Vec3(1)}},
    };
    if (!IsAllowedStep()) return;
    const auto own = placements.find(currentCombo);
    PlaceEffect(CurrentStep().effect,
                own == placements.end() ? EffectPlacement{.scale = Vec3(1)} : own->second);
  }
};

// Normal attacks of the shield fighter. Some steps have several effects, which stay where they were created.
class PC_State_Attack_Macho : public MeleeCombo {
 public:
  static void Describe(Kind<PC_State_Attack_Macho>& kind) { kind.Extends<MeleeCombo>(); }

  PC_State_Attack_Macho() : MeleeCombo(steps) {}

 private:
  static constexpr MeleeStep steps[] = {
      {0.9f, 150, MACHO_ATTACK_01, FX::MACHO_ATTACK_1},   {0.9f, 360, MACHO_ATTACK_01, FX::MACHO_ATTACK_2},
      {0.9f, 360, MACHO_ATTACK_01, FX::MACHO_ATTACK_3_1}, {0.9f, 180, MACHO_ATTACK_01, FX::MACHO_ATTACK_4},
      {0.9f, 160, MACHO_ATK_3, FX::MACHO_ATTACK_2},       {0, 160, MACHO_ATTACK_01},
  };

  bool StrikeStep() override {
    // In step 3 the blows use 360 degrees until two effects have been shown. From then on the
    // angle is 0.
    const bool whirlIsOver = currentCombo == 3 && subComboForEffect > 1;
    const Struck struck = Strike(whirlIsOver ? 0 : CurrentStep().angle);
    // Gadgets count here too, so hitting only a gadget also plays the hit sound, unlike in the
    // base.
    return struck.unit || struck.gadget;
  }

  // `type` is an effect that the animation has chosen; 0: the step's usual effect.
  void AddEffect(int type) override {
    if (currentCombo == 0) return;
    // In step 5 the first effect is MACHO_ATK_3, and the later ones are the smoke.
    const EffectType usual =
        currentCombo == 5 && subComboForEffect > 0 ? MACHO_ATK_3_SMOKE : CurrentStep().effect;
    if (const auto effect = PlaceEffect(type != 0 ? EffectType{type} : usual, CurrentPlacement()))
      effect->SetParent({});
  }

  EffectPlacement CurrentPlacement() const {
    return MachoEffectPlacement(currentCombo, subComboForEffect).value_or(EffectPlacement{});
  }
};

class PC_State_Attack_Sorcerer : public MeleeCombo {
 public:
  static void Describe(Kind<PC_State_Attack_Sorcerer>& kind) { kind.Extends<MeleeCombo>(); }

  PC_State_Attack_Sorcerer() : MeleeCombo(steps) {}

  void OnCreate() override {
    MeleeCombo::OnCreate();
    // If this is null, AddEffect shows nothing in steps 1 to 3, while the later steps still work.
    normalAttackPos = Object().Find("EffectPos/AttackPos");
  }

 private:
  static constexpr MeleeStep steps[] = {
      {0.6f, 90, SORCERER_ATTACK_1, FX::ATTACK_1},
      {0.6f, 90, SORCERER_ATTACK_2, FX::ATTACK_2},
      {0.9f, 160, SORCERER_ATTACK_3, FX::ATTACK_4},
      {0.9f, 120, SORCERER_ATK004},
      {0.9f, 120, SORCERER_ATK005},
      {0.9f, 120, SORCERER_ATTACK_1},
  };

  // The effects of the first three steps appear in front of the hero. The others follow him.
  void AddEffect(int) override {
    if (!IsAllowedStep()) return;
    if (currentCombo > 3) {
      PlaceEffect(CurrentStep().effect, {});
    } else if (normalAttackPos) {
      ShowEffect(CurrentStep().effect, normalAttackPos->Position(), Object().Rotation());
    }
  }

  Ref<SceneObject> normalAttackPos;
};

// All three serve ATTACK; the character in the last argument tells them apart.
const HeroState warriorCombo(E_PC_State::ATTACK, KindOf<PC_State_Attack_Warrior>, {E_CHARACTER::LONG_SWARD});
const HeroState machoCombo(E_PC_State::ATTACK, KindOf<PC_State_Attack_Macho>, {E_CHARACTER::Macho});
const HeroState sorcererCombo(E_PC_State::ATTACK, KindOf<PC_State_Attack_Sorcerer>, {E_CHARACTER::SORCERER});

} // namespace
