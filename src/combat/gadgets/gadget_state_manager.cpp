/*
 * Runs a gadget through idle, hit and broken. GadgetStateManager adds one component for each state
 * and switches between them, while the idle component receives the blows, counts them down and
 * asks for the next state. Breaking hands the effects to GadgetController, turns off the colliders
 * and may drop orbs. The broken state is final.
 */
#include "combat/gadgets/gadget_state_manager.h"

#include "combat/team/soul_manager.h"
#include "combat/units/hash_data.h"
#include "combat/units/hit_object.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"

COMPONENT(GadgetStateManager);

using enum E_GadgetState;

class GadgetState_Abstract : public Component {
 public:
  // Reads curState, so ChangeState must store the new state before it calls this. The idle and hit
  // states override it without calling it, so only DIE reaches the animator from here.
  virtual void ActivateState() {
    const GadgetController& unit = *stateMgr->unit;
    if (unit.animator)
      unit.animator->Set(unit.hashData->paramMainState, static_cast<int>(stateMgr->curState));
  }
  virtual void DeactivateState() {}

  Ref<GadgetStateManager> stateMgr;

 protected:
  void ChangeState(E_GadgetState state) const { stateMgr->ChangeState(state); }
  GadgetObject& Gadget() const { return *stateMgr->unit->m_Gadgetobject; }
};

namespace {

// Receives the messages of the gadget, even if another state is current.
class GadgetState_Idle : public GadgetState_Abstract {
 public:
  static void Describe(Kind<GadgetState_Idle>& kind) {
    kind.Operation("Hit", &GadgetState_Idle::Hit);
    kind.Operation("KnockDownHit", &GadgetState_Idle::Hit);
    kind.Operation("Die", &GadgetState_Idle::Die);
  }

  void ActivateState() override {}

  void Hit() {
    const auto breakable = Object().Get<HitObject>();
    if (!breakable || !breakable->isHit) return;
    // With a count of 3, the first two blows leave 2 and 1 and ask for HIT, and the third leaves 0
    // and breaks the gadget. A blow during HIT still counts, although ChangeState then ignores the
    // request.
    if (--breakable->m_MaxHitCount > 0) return ChangeState(HIT);
    Die();
    // Cleared only after Die(), because GadgetController::Hit, which runs inside that call, shows
    // nothing for a gadget whose isHit is false.
    breakable->isHit = false;
  }

  void Die() {
    ChangeState(DIE);
    Gadget().isDie = true;
  }
};

class GadgetState_Hit : public GadgetState_Abstract {
 public:
  static void Describe(Kind<GadgetState_Hit>&) {}

  void ActivateState() override { StartRoutine(Recover()); }
  void DeactivateState() override { StopAllRoutines(); }

 private:
  Routine Recover() {
    // As long as the white flash in GadgetController. Further blows don't extend the wait, since
    // ChangeState ignores a change to the current state.
    co_await Seconds(0.2);
    ChangeState(IDLE);
  }
};

class GadgetState_Die : public GadgetState_Abstract {
 public:
  static void Describe(Kind<GadgetState_Die>&) {}

  void ActivateState() override {
    stateMgr->unit->Die();
    GadgetState_Abstract::ActivateState();
    if (const auto capsule = Object().Get<CapsuleCollider>()) capsule->SetEnabled(false);
    if (const auto box = Object().Get<BoxCollider>()) box->SetEnabled(false);
    if (Gadget().gadgetstatus.Soul_Use == 1) StartRoutine(DropOrbs());
  }

 private:
  Routine DropOrbs() {
    const auto source = Object().Find("effect");
    co_await Seconds(1);
    // Checked after the wait, because either object may have gone in the meantime.
    if (!source || !SoulManager::instance) co_return;
    const Gadgetstatus& gift = Gadget().gadgetstatus;
    int orb = static_cast<int>(OrbType::GOLD); // the next types have the same order as the fields below
    for (const std::int32_t mount : {gift.Gold, gift.Exp, gift.Hp, gift.Mp, gift.Shinmu, gift.Skill_1,
                                     gift.Skill_2, gift.Skill_3, gift.Skill_4, gift.Skill_5}) {
      if (mount > 0) SoulManager::instance->Active(source->Position(), static_cast<OrbType>(orb), mount);
      // Advances for empty rewards too, to stay in step with the list. With Gold 0 and Exp 5, the
      // first pass drops nothing and the second drops 5 of the type that follows GOLD.
      ++orb;
    }
  }
};

} // namespace

template <class State>
void GadgetStateManager::Install(E_GadgetState number) {
  State& state = Object().Add<State>();
  state.stateMgr = *this;
  states[number] = state;
}

void GadgetStateManager::OnCreate() {
  unit = Object().Get<GadgetController>();
  effectT = Object().Find("EffectPos");
  Install<GadgetState_Idle>(IDLE);
  Install<GadgetState_Hit>(HIT);
  Install<GadgetState_Die>(DIE);
}

void GadgetStateManager::ChangeState(E_GadgetState changeState) {
  // Also refuses states that were never installed, such as ON and OFF, so the lookups below find a
  // component.
  if (changeState == curState || curState == DIE || !states.contains(changeState)) return;
  states[curState]->DeactivateState();
  preState = std::exchange(curState, changeState);
  states[curState]->ActivateState();
}
