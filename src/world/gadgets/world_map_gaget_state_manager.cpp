/*
 * Runs a gadget's animation as a state machine, with one component for each supported state.
 * OnStart adds these components to the gadget's own object, and ChangeState hands control to the
 * one that belongs to the new state. That component writes the state to the animator and, except
 * in IDLE, starts a routine that waits for the clip. ON and DIE then complete the gadget, while
 * ATTACK calls ChangeState again with the state that follows.
 */
#include "world/gadgets/world_map_gaget_state_manager.h"

#include "combat/units/hash_data.h"
#include "engine/animation/animator.h"
#include "world/gadgets/world_map_gaget_controller.h"

class WorldMap_GagetState_Abstract : public Component {
 public:
  template <class State>
  static void Describe(Kind<State>&) {}

  virtual void ActivateState(e_StateWorldGadget followUp) = 0;

  // OnStart must set this before the first ActivateState, because the helpers below dereference it
  // unchecked.
  Ref<WorldMap_Gaget_StateManager> stateMgr;

 protected:
  Animator& GetAnimator() const { return *stateMgr->unit->animator; }
  WorldMap_Gadget& Gadget() const { return *stateMgr->unit->gadgetWorldObject; }

  void ShowState() const {
    GetAnimator().Set(SharedHashData<GadgetHashData>().paramMainState, static_cast<int>(stateMgr->curState));
  }

  // Checks once per frame, so the gadget is completed only when the animator reports the clip as
  // played.
  Routine CompleteAfter(std::string_view clip) {
    while (!GetAnimator().HasPlayed(clip)) co_await NextFrame();
    Gadget().GadgetComplete();
  }
};

namespace {

class WorldMap_GagetState_Idle : public WorldMap_GagetState_Abstract {
  void ActivateState(e_StateWorldGadget) override {
    Gadget().isComplete = false;
    // The flag above is reset even if the animator has no parameters to write to.
    if (GetAnimator().HasParameters()) ShowState();
  }
};

class WorldMap_GagetState_On : public WorldMap_GagetState_Abstract {
  void ActivateState(e_StateWorldGadget) override {
    ShowState();
    StartRoutine(CompleteAfter("On"));
  }
};

class WorldMap_GagetState_Die : public WorldMap_GagetState_Abstract {
  void ActivateState(e_StateWorldGadget) override {
    ShowState();
    GetAnimator().Play("Die");
    StartRoutine(CompleteAfter("Die"));
  }
};

class WorldMap_GagetState_Attack : public WorldMap_GagetState_Abstract {
  void ActivateState(e_StateWorldGadget followUp) override {
    ShowState();
    StartRoutine(UpdateAnimation(followUp));
  }

  Routine UpdateAnimation(e_StateWorldGadget followUp) {
    while (!GetAnimator().HasPlayed("Attack")) co_await NextFrame();
    // The current state is still ATTACK if nothing else has changed it, so a follow-up of ATTACK
    // would be ignored.
    stateMgr->ChangeState(followUp);
  }
};

} // namespace

COMPONENT(WorldMap_Gaget_StateManager);

void WorldMap_Gaget_StateManager::OnCreate() {
  effectT = Object().Find("EffectPos");
  unit = Object().Get<WorldMap_Gaget_Controller>();
}

void WorldMap_Gaget_StateManager::OnStart() {
  using enum e_StateWorldGadget;
  states = {{IDLE, Object().Add<WorldMap_GagetState_Idle>()},
            {ON, Object().Add<WorldMap_GagetState_On>()},
            {DIE, Object().Add<WorldMap_GagetState_Die>()},
            {ATTACK, Object().Add<WorldMap_GagetState_Attack>()}};
  for (const auto& [name, state] : states) state->stateMgr = *this;
  // Must come before ActivateState, because ShowState writes `curState` to the animator.
  curState = IDLE;
  states[IDLE]->ActivateState(IDLE);
}

// Example: ATTACK during IDLE stores IDLE in `preState` and writes 6 to the animator. After the
// clip, the default follow-up IDLE writes 1.
void WorldMap_Gaget_StateManager::ChangeState(e_StateWorldGadget changeState, e_StateWorldGadget nextState) {
  const auto state = states.find(changeState);
  if (state == states.end() || changeState == curState) return;
  preState = std::exchange(curState, changeState);
  state->second->ActivateState(nextState);
}
