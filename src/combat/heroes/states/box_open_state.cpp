/*
 * Hands the end of the state to IdleAfter and clears the gadget's target on leaving, so that no
 * target outlives the state.
 */
#include "combat/heroes/states/pc_abstract_state.h"

namespace {

class PC_State_BoxOpen : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_BoxOpen>&) {}

  void UpdateCustom() override { IdleAfter(hashData().paramBoxopen); }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    stateMgr->gadgetObject.target = {};
  }
};

const HeroState boxOpen(E_PC_State::BOX_OPEN, KindOf<PC_State_BoxOpen>);

} // namespace
