/*
 * Runs a two-blow combo for a player or the AI. Begin plays the first blow, Advance checks on each
 * update whether to go on to the second or back to idle, and Strike deals the damage when one of
 * the operations named in Describe is called. The button handler only sets isNextAttack, and
 * Advance acts on it later.
 */
#include "combat/heroes/states/pc_abstract_state.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

namespace {

constexpr std::string_view firstBlow = "Attack1", secondBlow = "Attack2";
constexpr int secondBlowValue = 4; // value of the parameter "State"

// The spirit's two attacks, which hit everybody around him. Nothing can hurt him meanwhile.
class PC_State_Attack_Sinmu : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Attack_Sinmu>& kind) {
    kind.Operation("SinmuAttack1", &PC_State_Attack_Sinmu::Strike);
    kind.Operation("SinmuAttack2", &PC_State_Attack_Sinmu::Strike);
  }

  void ActivateState() override {
    ListenTo(E_BUTTONS::ATTACK, [this] { BtnEventAttackState(); });
    Begin();
    PC_AbstractState::ActivateState();
    con->MoveInput();
  }

  void UpdateCustom() override {
    if (Advance()) con->MoveInput();
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    AI_DeactivateState();
  }

  void AI_ActivateState() override {
    Begin();
    PC_AbstractState::AI_ActivateState();
    if (weaponArea()) weaponArea()->UpdateTargets();
  }

  void AI_UpdateCustom() override { Advance(); }

  void AI_DeactivateState() override {
    // Begin multiplies the speed instead of setting it, so without this reset the factor would
    // grow from one attack to the next.
    animator().speed = 1;
    isNextAttack = false;
  }

 private:
  void Begin() {
    animator().speed *= con->magnification->attackSpeed;
    animator().Play(firstBlow);
  }

  void BtnEventAttackState() {
    // A press during the second blow is ignored.
    if (animator().In(firstBlow)) isNextAttack = true;
  }

  // Changes to the second attack if it is due. Returns true if it did.
  bool Advance() {
    // An early press is kept: pressed at 0.2 of the first blow, it takes effect once 0.5 is
    // reached.
    if (isNextAttack && Reached(firstBlow, 0.5f)) {
      animator().Set(hashData().paramMainState, secondBlowValue);
      return true;
    }
    if (Reached(isNextAttack ? secondBlow : firstBlow)) SetState(E_PC_State::IDLE);
    return false;
  }

  void Strike() {
    SoundManager::Play(SoundDefine::FX::ATTACK_2);
    if (!weaponArea()) return;
    for (const Ref<SceneObject>& target : weaponArea()->GetTargets(360)) {
      SendHit(*target, NewHit());
      if (con->IsAIPlaying()) HitReceiver(*target).Send("SetTarget", Ref(Object()));
    }
  }

  bool isNextAttack = false;
};

const HeroState spirit(E_PC_State::ATTACK, KindOf<PC_State_Attack_Sinmu>, {E_CHARACTER::SHINMU});

} // namespace
