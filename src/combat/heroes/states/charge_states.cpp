// The charge attack of each class. A second click in the middle of it queues the attack chain that follows.
#include "combat/fight_teacher.h"
#include "combat/heroes/charge_effects.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/skills/archer/arrow_launchers.h"
#include "combat/units/unit_target.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_buttons.h"

namespace {

// All classes use this one name, so the times below apply to each of them. An animation with other
// timing would need its own values.
constexpr std::string_view animation = "Skill.ChargeAttack";
// Times in the animation of the charge attack, 0 to 1.
constexpr float windowOpens = 0.5f, windowCloses = 0.8f, chainBegins = 0.9f;

// The operations StartChargeAttack, Charging and StopCharging handle the charging, and
// ActivateState begins the blow. A click during the blow sets isNextState, and UpdateCustom then
// leads either to the attack chain or to idle. Derived classes supply the hit itself through
// events of the animation.
class ChargeAttackState : public PC_AbstractState {
 public:
  static void Describe(Kind<ChargeAttackState>& kind) {
    kind.Operation("StartChargeAttack", &ChargeAttackState::StartChargeAttack);
    kind.Operation("Charging", &ChargeAttackState::Charging);
    kind.Operation("StopCharging", &ChargeAttackState::StopCharging);
  }

  // Aims before the base class activates the state. The speed is multiplied here and set back to 1
  // in DeactivateState, so the factor doesn't build up over several attacks.
  void ActivateState() override {
    Aim();
    animator().speed *= con->magnification->attackSpeed;
    charge.Release();
    PC_AbstractState::ActivateState();
    isNextState = false;
    ListenTo(E_BUTTONS::CHARGE, [this] { BtnAttack(); });
    if (const auto pad = Pad()) pad->EndChargeTime();
  }

  // A click at 0.6 is remembered and leads to the chain at 0.9. A click at 0.85 comes too late, so
  // the animation runs to its end. The cool time starts here only in that second case; otherwise
  // the chain starts it when it ends.
  void UpdateCustom() override {
    CheckPlayingAniMotion(animation);
    if (isNextState && Reached(animation, chainBegins)) {
      SetState(E_PC_State::BTYPEATTACK);
    } else if (Reached(animation)) {
      unitData().isChargeOn = false;
      con->StartChargeCoolTime();
      SetState(E_PC_State::IDLE);
    }
  }

  void StateHit(const Hit_Data& hitData) override { TakeStrike(hitData); }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    animator().speed = 1;
    charge.Release();
    // Reset the flag, or the charge button stops working. If the attack chain follows, it sets the flag
    // again.
    con->IsBTypeAttack = false;
    if (const auto tutorial = FightTeacher::Running()) tutorial->SuccessCheckOff();
  }

 protected:
  virtual void Aim() { ChargeAttackDirection(0, 3); }
  // The small tolerance lets a charge count as full just before the limit: with a charge time of
  // 1.5, holding for 1.495 is enough.
  virtual bool IsFullyCharged(float held) const { return held >= unitData().chargeAttackTime - 0.01f; }

  // Both borders belong to the window. Clicks outside it are dropped, not kept for later, but they
  // don't cancel a click that was already accepted.
  virtual void BtnAttack() {
    if (Reached(animation, windowOpens) && animator().NormalizedTime() <= windowCloses) isNextState = true;
  }

  // Ends the charging without a blow. Both flags have to go, or the hero would still count as
  // charging or attacking.
  virtual void StopCharging() {
    con->isCharge = con->IsBTypeAttack = false;
    charge.Release();
    if (const auto pad = Pad()) pad->EndChargeTime();
  }

  ChargeEffects charge;
  bool isNextState = false; // the attack chain is queued

 private:
  void StartChargeAttack(double time) { charge.Start(time); }

  // Called in each frame while the button is held.
  void Charging(double now) {
    // ShowCharging can return no time, so the result is tested before it is read. Once the limit
    // is reached, ShowFull is called again in each further frame, so it has to bear repeated
    // calls.
    const auto held = charge.ShowCharging(*con, Pad(), now);
    if (held && IsFullyCharged(*held)) charge.ShowFull(*con);
  }
};

// Charge attack of the three classes that fight hand to hand.
class MeleeChargeAttack : public ChargeAttackState {
 public:
  static void Describe(Kind<MeleeChargeAttack>& kind) {
    kind.Extends<ChargeAttackState>();
    kind.Operation("ChargeAttack", &MeleeChargeAttack::ChargeAttack);
    kind.Operation("ChargeAttack_Effect", &MeleeChargeAttack::ChargeAttack_Effect);
  }

 private:
  // The flag is set at the moment of the blow, whether or not it hits anyone. DeactivateState
  // clears it again.
  void ChargeAttack() {
    ReportChargeLesson();
    Strike();
    con->IsBTypeAttack = true;
  }

  virtual void Strike() = 0;
  virtual void ChargeAttack_Effect() {}
};

class PC_State_ChargeAttack_Warrior : public MeleeChargeAttack {
 public:
  static void Describe(Kind<PC_State_ChargeAttack_Warrior>& kind) { kind.Extends<MeleeChargeAttack>(); }

  // Set after the base class has activated the state; UpdateCustom clears it when the blow ends
  // without a chain.
  void ActivateState() override {
    MeleeChargeAttack::ActivateState();
    unitData().isChargeOn = true;
  }

 private:
  // The sound of charging stops before the hit is sent. Without a weapon area the blow reaches
  // nobody, but ChargeAttack still goes on to set its flag.
  void Strike() override {
    // Selects the damage of a charge attack in the table; lower numbers are steps of the attack chain.
    constexpr int chargeFactor = 10;
    charge.StopSound();
    Hit_Data hit = NewHit();
    hit.combo = chargeFactor;
    if (weaponArea()) SendHits(weaponArea()->GetTargets(180), hit);
  }

  // A hidden hero gets no effect.
  void ChargeAttack_Effect() override {
    if (Object().Shown())
      ShowEffect(EffectType::WARRIOR_CHARGE_ATTACK, con->effectPos->Position(), Object().Rotation());
  }

  // The sound is stopped here as well as in Strike, so it ends both when the charging is given up
  // and when the blow lands.
  void StopCharging() override {
    MeleeChargeAttack::StopCharging();
    charge.StopSound();
  }
};

class PC_State_ChargeAttack_Macho : public MeleeChargeAttack {
 public:
  static void Describe(Kind<PC_State_ChargeAttack_Macho>& kind) { kind.Extends<MeleeChargeAttack>(); }

 private:
  void Strike() override { SmashGround(NewHit(), 2); }
};

class PC_State_ChargeAttack_Sorcerer : public MeleeChargeAttack {
 public:
  static void Describe(Kind<PC_State_ChargeAttack_Sorcerer>& kind) { kind.Extends<MeleeChargeAttack>(); }

 private:
  // However many units are struck, the sound plays once, and only if there was one.
  void Strike() override {
    if (StrikeAround(360, NewHit()).unit) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  }

  void ChargeAttack_Effect() override {
    AttachEffect(EffectType::SORCERER_ATK006, con->effectPos, {0, -0.5f, 0});
  }
};

// The archer has no ChargeAttack event that strikes nearby targets. An event of the animation
// creates a projectile instead, so the lesson is reported on entry and IsBTypeAttack is set by the
// click that queues the chain.
class PC_State_ChargeAttack_Bow : public ChargeAttackState {
 public:
  static void Describe(Kind<PC_State_ChargeAttack_Bow>& kind) {
    kind.Extends<ChargeAttackState>();
    kind.Operation("AniEventArcherChargeAttack", &PC_State_ChargeAttack_Bow::AniEventArcherChargeAttack);
  }

  // The arrow in the hand is hidden for the whole state. DeactivateState shows it again, also when
  // the attack is cut short.
  void ActivateState() override {
    ReportChargeLesson();
    ChargeAttackState::ActivateState();
    ShowHeldArrow(false);
    unitData().isChargeOn = true;
  }

  void DeactivateState() override {
    ChargeAttackState::DeactivateState();
    ShowHeldArrow(true);
  }

 private:
  // The target can be a part of the monster or an object that contains it, so the search goes up
  // first and then down. Without a living monster, the hero keeps his direction.
  void Aim() override {
    const auto target = weaponArea() ? weaponArea()->ChooseTarget() : nullptr;
    if (!target) return;
    auto monster = target->GetAbove<MonsterStateManager>();
    if (!monster) monster = target->GetBelow<MonsterStateManager>();
    if (monster && !IsDeadMonster(monster->Object())) FaceOnGround(Object(), target->Position());
  }

  // Attack speed shortens the charging: with a charge time of 3 and a speed factor of 1.5, the
  // charge is full after 2.
  bool IsFullyCharged(float held) const override {
    return held * con->magnification->attackSpeed >= unitData().chargeAttackTime;
  }

  // Tests isNextState, not the click, so a click outside the window doesn't set the flag unless a
  // step was already queued.
  void BtnAttack() override {
    ChargeAttackState::BtnAttack();
    if (isNextState) con->IsBTypeAttack = true;
  }

  void StopCharging() override {
    ChargeAttackState::StopCharging();
    charge.StopSound();
  }

  // Each stage can be absent: without the bow's object there is no effect, and without an effect
  // there is no shot. SetData ties the new shot to the hero and his unit data.
  void AniEventArcherChargeAttack() {
    const auto bow = Object().Find("EffectPos/AttackArrow");
    const auto effect =
        bow ? ShowEffect(EffectType::PROJECTILE_CHARGE_ATTACK, bow->Position(), Object().Rotation())
            : nullptr;
    if (const auto shot = effect ? effect->Get<Charge_Shot>() : nullptr)
      shot->SetData(Object(), con->unitData);
  }
};

// The class of the hero selects the kind, as for the attack chain that follows.
constexpr E_PC_State heavyBlow = E_PC_State::CHARGE_ATTACK;
const HeroState warriorHeavyBlow(heavyBlow, KindOf<PC_State_ChargeAttack_Warrior>, {E_CHARACTER::LONG_SWARD});
const HeroState machoHeavyBlow(heavyBlow, KindOf<PC_State_ChargeAttack_Macho>, {E_CHARACTER::Macho});
const HeroState archerHeavyBlow(heavyBlow, KindOf<PC_State_ChargeAttack_Bow>, {E_CHARACTER::BOW});
const HeroState sorcererHeavyBlow(heavyBlow, KindOf<PC_State_ChargeAttack_Sorcerer>, {E_CHARACTER::SORCERER});

} // namespace
