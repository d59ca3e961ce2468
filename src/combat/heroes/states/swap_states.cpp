#include "combat/heroes/states/pc_abstract_state.h"

namespace {

// Only the half in which a hero arrives.
// Not built yet.
class PC_State_Swap : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Swap>&) {}

  void ActivateState() override { AI_ActivateState(); }

  void AI_ActivateState() override {
    animator().Set(hashData().paramSwap, 1);
    PC_AbstractState::AI_ActivateState();
    animator().Play(hashData().stateSwap);
  }

  void UpdateCustom() override { IdleAfter(hashData().stateSwap); }
};

const HeroState swap(E_PC_State::SWAP, KindOf<PC_State_Swap>);

} // namespace
