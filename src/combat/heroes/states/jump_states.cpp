// The jump from a jump plate. Its curve is part of the animations. In the air, the attack button hits
// everybody around the hero.
#include "combat/cameras/hero_camera.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/skills/archer/archer_projectile.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"

namespace {

// Shared by the landing effect of all classes and the archer's blast.
constexpr std::string_view landingSound = "Impact_Jump_ATK";

// Leads the jump through its phases: take-off, flight and, after a click, the attack. The phase is
// kept here and copied to the animator by SetPhase, and the animations in turn decide when
// UpdateCustom moves on. It ends with a landing or with the end of the attack.
class JumpState : public PC_AbstractState {
 public:
  static void Describe(Kind<JumpState>& kind) {
    kind.Operation("HitEnemys", &JumpState::HitEnemys);
    kind.Operation("CameraShake", &JumpState::CameraShake);
    kind.Operation("FXJumpAttackEffect", &JumpState::FXJumpAttackEffect);
  }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    con->SetMonsterCollider(false);
    SetPhase(Phase::TakeOff);
    ListenTo(E_BUTTONS::ATTACK, [this] { BtnJumpAttack(); });
    // Keeps the old limit while the jump uses 90. BecomeSolid puts it back, so this must run
    // before any click can start an attack.
    slopeLimit = std::exchange(unitCon().slopeLimit, 90.0f);
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(hashData().stateJumpStart);
    if (Reached(hashData().stateJumpStart, 0.7f)) {
      SetPhase(Phase::InTheAir);
      unitCon().SetEnabled(true);
    } else if (Reached(hashData().stateJumpEnd) && con->IsGround()) {
      // Both conditions are needed: the landing animation may end while the hero is still above
      // the ground.
      SetState(E_PC_State::IDLE);
    } else if (Reached(hashData().stateJumpAttack, AttackEnds())) {
      // Counterpart of TargetsTriggerOn in BtnJumpAttack.
      if (weaponArea()) weaponArea()->TargetTriggerOff();
      SetState(E_PC_State::IDLE);
    }
  }

  // After an attack, BecomeSolid runs for the second time here. That does no harm, because it
  // writes the same values again.
  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    SetPhase(Phase::None);
    BecomeSolid();
  }

 protected:
  // Returns the time in the attack's animation at which the attack ends, 0 to 1.
  virtual float AttackEnds() const = 0;
  virtual Hit_Data JumpHit() const { return NewHit(JumpAttack_Blast::jumpAttackSkill); }

 private:
  // The animator gets these as the numbers 0 to 3, so a new phase in the middle would shift the
  // others.
  enum class Phase { None, TakeOff, InTheAir, Attack };

  void SetPhase(Phase phase) {
    jumpState = phase;
    animator().Set(hashData().paramJump, static_cast<int>(phase));
  }

  void BecomeSolid() {
    con->SetMonsterCollider(true);
    unitCon().slopeLimit = slopeLimit;
  }

  // A click during the attack is ignored, so the targets' trigger is turned on once. The collider
  // and the slope limit return to normal at the start of the attack, not at the landing.
  void BtnJumpAttack() {
    if (jumpState == Phase::Attack) return;
    SetPhase(Phase::Attack);
    BecomeSolid();
    if (weaponArea()) weaponArea()->TargetsTriggerOn();
  }

  // JumpHit is called anew for each target, so no target sees changes made to the hit of another.
  void HitEnemys() {
    if (!weaponArea()) return;
    for (const Ref<SceneObject>& target : weaponArea()->GetTargets(360)) SendHit(*target, JumpHit());
  }

  void CameraShake() {
    if (const auto camera = HeroCamera::Current()) camera->OnShake(10, 0.05f, false);
  }

  void FXJumpAttackEffect() {
    ShowEffect(EffectType::SWAP_SHOW, Object().Position() + up * 0.1f, Object().Rotation());
    SoundManager::Play(landingSound);
  }

  Phase jumpState = Phase::None;
  float slopeLimit = 0; // slope limit of the hero's mover before the jump
};

class PC_State_Jump_Warrior : public JumpState {
 public:
  static void Describe(Kind<PC_State_Jump_Warrior>& kind) { kind.Extends<JumpState>(); }

  float AttackEnds() const override { return 0.7f; }
};

// Differs from the warrior's jump only in the log entry.
class PC_State_Jump_Macho : public JumpState {
 public:
  static void Describe(Kind<PC_State_Jump_Macho>& kind) { kind.Extends<JumpState>(); }

  float AttackEnds() const override { return 0.7f; }

  void ActivateState() override {
    LogMgr::Log(LogEnum::Default, "PC_State_Jump_Macho ActivateState");
    JumpState::ActivateState();
  }
};

class PC_State_Jump_Sorcerer : public JumpState {
 public:
  static void Describe(Kind<PC_State_Jump_Sorcerer>& kind) { kind.Extends<JumpState>(); }

  // The sorcerer stays in the attack longer than the warrior and the macho, who leave it at 0.7.
  float AttackEnds() const override { return 0.85f; }
};

// The archer's attack adds a blast on the ground, which an event of the animation sets off.
class PC_State_Jump_Archer : public JumpState {
 public:
  static void Describe(Kind<PC_State_Jump_Archer>& kind) {
    kind.Extends<JumpState>();
    kind.Operation("AniEventArcherJumpAttack", &PC_State_Jump_Archer::AniEventArcherJumpAttack);
  }

  // The attack lasts until its animation is complete.
  float AttackEnds() const override { return 1; }

  void ActivateState() override {
    JumpState::ActivateState();
    // Taken on entry, because the blast later needs the height of the ground and the hero is in
    // the air by then.
    groundPosition = Object().Position();
  }

 private:
  // Replaces the skill hit of the other classes with a plain one that knocks its targets down.
  Hit_Data JumpHit() const override {
    Hit_Data hit = NewHit();
    hit.isKnock = Knock::down;
    hit.combo = 0;
    return hit;
  }

  // Takes x and z from the aim and y from the place of the jump. With the aim at height 4 and a
  // jump from height 1, the blast appears at height 1.
  void AniEventArcherJumpAttack() {
    const auto aim = Object().Find("EffectPos/JumpAttackArrow");
    if (!aim) return;
    const auto effect = ShowEffect(EffectType::ARCHER_JUMP_ATTACK_BLAST,
                                   {aim->Position().x, groundPosition.y, aim->Position().z});
    SoundManager::Play(landingSound);
    if (const auto blast = effect ? effect->Get<JumpAttack_Blast>() : nullptr) {
      // The blast needs the hero's unit data before it is fired, so Activate comes first.
      blast->Activate(unitData());
      blast->Fire(0);
    }
  }

  Vec3 groundPosition{0}; // place where the hero jumped
};

// One kind for each class, since the end of the attack and the hit differ.
const HeroState warriorJump(E_PC_State::JUMP, KindOf<PC_State_Jump_Warrior>, {E_CHARACTER::LONG_SWARD});
const HeroState machoJump(E_PC_State::JUMP, KindOf<PC_State_Jump_Macho>, {E_CHARACTER::Macho});
const HeroState archerJump(E_PC_State::JUMP, KindOf<PC_State_Jump_Archer>, {E_CHARACTER::BOW});
const HeroState sorcererJump(E_PC_State::JUMP, KindOf<PC_State_Jump_Sorcerer>, {E_CHARACTER::SORCERER});

} // namespace
