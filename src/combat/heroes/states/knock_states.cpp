// States of a hero who was knocked down, knocked out or thrown into the air.
#include "combat/heroes/states/pc_abstract_state.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

// The hero falls, lies and gets up. He can't be stunned meanwhile.
class KnockState : public PC_AbstractState {
 public:
  void ActivateState() override {
    PC_AbstractState::ActivateState();
    first = true;
    getsUp = false;
    animator().Play(motion.start);
    couldBeStunned = std::exchange(unitData().IsSturn_OK, false);
    unitData().DelStateAttribute(StateAttribute::STUN);
  }

  void StateHit(const Hit_Data& hitData) override {
    if (std::exchange(first, false) && motion.facesAttacker && hitData.unitData)
      Object().LookAt(hitData.unitData->Object().Position());
    ReactToStrike(hitData);
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(motion.start);
    if (Reached(motion.start) || Reached(motion.loop, motion.lyingTime)) {
      getsUp = true;
      animator().Set(hashData().paramKnockDownState, motion.gettingUp);
    } else if (Reached(motion.end)) {
      SetState(E_PC_State::IDLE);
    }
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    unitData().IsSturn_OK = couldBeStunned;
    animator().Set(hashData().paramKnockDownState, 0);
  }

 protected:
  struct Motion {
    std::string_view start, loop, end;
    float lyingTime; // time in the loop, 0 to 1, after which the hero gets up
    int gettingUp; // value of the animation parameter "KnockDownState" with which the hero gets up
    bool facesAttacker;
  };

  explicit KnockState(const Motion& motion) : motion(motion) {}

  const Motion motion;
  bool getsUp = false;

 private:
  bool first = false; // the hit that knocked the hero hasn't been handled yet
  bool couldBeStunned = true; // whether the hero could be stunned before he fell
};

class PC_State_KnockDown : public KnockState {
 public:
  static void Describe(Kind<PC_State_KnockDown>&) {}

  PC_State_KnockDown()
      : KnockState({"Knock Down.KnockDown_Start", "Knock Down.KnockDown_Loop", "Knock Down.KnockDown_End",
                    0.1f, 3, false}) {}
};

class PC_State_KnockFloatair : public KnockState {
 public:
  static void Describe(Kind<PC_State_KnockFloatair>&) {}

  PC_State_KnockFloatair()
      : KnockState({"Knock Floatair.KnockFloatair_Start", "Knock Floatair.KnockFloatair_Loop",
                    "Knock Floatair.KnockFloatair_End", 1, 9, true}) {}
};

// The hero was knocked out. He flies backward as he falls.
class PC_State_KnockOut : public KnockState {
 public:
  static void Describe(Kind<PC_State_KnockOut>&) {}

  PC_State_KnockOut()
      : KnockState(
            {"Knock Out.KnockOut_Start", "Knock Out.KnockOut_Loop", "Knock Out.KnockOut_End", 1, 6, true}) {}

  void ActivateState() override {
    KnockState::ActivateState();
    targetpos = Object().Position() + Object().Forward();
    navMeshAgent().SetEnabled(true);
  }

  void StateHit(const Hit_Data& hitData) override {
    if (!getsUp && hitData.unitData) targetpos = hitData.unitData->Object().Position();
    KnockState::StateHit(hitData);
  }

  void UpdateCustom() override {
    constexpr float flyingSpeed = 2, slidingSpeed = 0.7f;
    KnockState::UpdateCustom();
    if (!animator().In(motion.start) || Reached(motion.start)) return;
    con->KnockBack(targetpos,
                   Time().delta * (animator().NormalizedTime() <= 0.5f ? flyingSpeed : slidingSpeed));
  }

  void DeactivateState() override {
    KnockState::DeactivateState();
    navMeshAgent().SetEnabled(false);
  }

 private:
  Vec3 targetpos{0}; // place from which the hero is thrown away
};

const HeroState knockDown(E_PC_State::KNOCKDOWN, KindOf<PC_State_KnockDown>);
const HeroState knockOut(E_PC_State::KNOCKOUT, KindOf<PC_State_KnockOut>);
const HeroState knockFloatair(E_PC_State::KNOCKFLOATAIR, KindOf<PC_State_KnockFloatair>);

} // namespace
