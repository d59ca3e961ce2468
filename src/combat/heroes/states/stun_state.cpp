#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/units/hash_data.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

// The hero is stunned. The time of the stun only passes while the hero is in this state.
class PC_State_Stun : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Stun>& kind) { kind.Extends<PC_AbstractState>(); }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateStun);
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(hashData().stateStun);
    if (unitData().RunDown(StateAttribute::STUN)) return;
    unitData().DelStateAttribute(StateAttribute::STUN);
    SetState(E_PC_State::IDLE);
  }

  void StateHit(const Hit_Data& hitData) override { ReactToStrike(hitData); }
};

const HeroState stunned(E_PC_State::STUN, KindOf<PC_State_Stun>);

} // namespace
