/*
 * Keeps the hero on guard as long as SpAction succeeds in each update, and returns him to idle
 * when it fails. Entry with sp of 1 or less goes straight to idle, before the base class activates
 * anything. Only LONG_SWARD takes up the stance and answers hits; for the others, StateHit does
 * nothing.
 */
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/units/unit_target.h"

namespace {

// While the player holds the guard button, normal hits do no damage. The warrior turns to block
// hits from the front.
class PC_State_Guard : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Guard>&) {}

  void ActivateState() override {
    if (unitData().sp <= 1) {
      SetState(E_PC_State::IDLE);
      return;
    }
    PC_AbstractState::ActivateState();
    if (Blocks()) Show(Stance::Guarding);
  }

  void UpdateCustom() override {
    if (!unitData().SpAction(E_PC_State::GUARD)) SetState(E_PC_State::IDLE);
    CheckPlayingAniMotion("GuardState");
    if (animator().NormalizedTime() >= 1) Show(Stance::None);
  }

  void StateHit(const Hit_Data& hitData) override {
    constexpr float widestBlock = 100; // degrees to each side
    if (!Blocks() || !hitData.unitData) return;
    const Vec3 attacker = hitData.unitData->Object().Position();
    // An attacker 90 degrees to the side is blocked; at exactly 100 degrees he isn't.
    if (Angle(Object().Forward(), attacker - Object().Position()) >= widestBlock) return;
    Show(Stance::Blocking);
    animator().Play(hashData().stateGuardHit);
    FaceOnGround(Object(), attacker);
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    Show(Stance::None);
  }

 private:
  // The animator gets these as the numbers 0, 1 and 2, so their order matters.
  enum class Stance { None, Guarding, Blocking };

  bool Blocks() const { return stateMgr->characterType == E_CHARACTER::LONG_SWARD; }
  void Show(Stance stance) { animator().Set(hashData().paramGuard, static_cast<int>(stance)); }
};

const HeroState guard(E_PC_State::GUARD, KindOf<PC_State_Guard>);

} // namespace
