#include "combat/heroes/states/pc_abstract_state.h"

namespace {

// The hero uses a gadget until the gadget, or anything else, requests another state.
class PC_State_Activate_Seal_Ston : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Activate_Seal_Ston>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    if (const auto gadget = stateMgr->gadgetObject.target) gadget->Send("Activate", Ref(Object()));
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    if (const auto gadget = stateMgr->gadgetObject.target) gadget->Send("Deactivate");
  }
};

const HeroState activateGadget(E_PC_State::ACTIVATE_GADGET, KindOf<PC_State_Activate_Seal_Ston>);

} // namespace
