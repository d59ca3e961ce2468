// Class skills that need more than their table rows and animations. Also registers which
// state runs which skill.
#include "combat/skills/states/pc_state_skill_character.h"
#include "combat/units/pull.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "tables/rows/skill_tables.h"

void PC_State_Skill_Archer_Catapult_Base::Describe(Kind<PC_State_Skill_Archer_Catapult_Base>& kind) {
  kind.Extends<PC_State_Skill_Character>();
  // CallLater and CancelCalls find the operation by this name, so the string here and those in
  // ActivateState must stay the same.
  kind.Operation("InitCool", &PC_State_Skill_Archer_Catapult_Base::InitCool);
}

// The first use opens a window of 10 seconds, and the cool-time starts when that window closes. If
// the first use is at 0 s and the second at 4 s, the second one calls InitCool at once. Without a
// second use, the delayed call does it at 10 s.
void PC_State_Skill_Archer_Catapult_Base::ActivateState(int skillId) {
  constexpr float secondCastWithin = 10; // seconds in which a second use is possible
  PC_State_Skill_Character::ActivateState(skillId);
  SetBtnNum();
  // ReleaseCatapult takes one off this count for each turret that disappears, and stops at 0. Uses
  // on the world map are not counted.
  if (!GlobalUtil::GetCheckWorldmap()) ++aliveCount;
  // Drop the waiting call before either path. After a second use at 4 s it would otherwise still
  // fire at 10 s, and could close a window that a later use has opened.
  CancelCalls("InitCool");
  if (secondCastIsOpen) return InitCool();
  // The button stays usable during the window. SetBtnNum must run before this, because it finds
  // the index.
  con->isCool[skillButtonNum] = false;
  secondCastIsOpen = true;
  CallLater("InitCool", secondCastWithin);
}

void PC_State_Skill_Archer_Catapult_Base::InitCool() {
  con->isCool[skillButtonNum] = true;
  secondCastIsOpen = false;
}

namespace {

using enum E_PC_State;

// The hero waits behind his shield, and strikes back at the first hit. Hits do no damage meanwhile.
class PC_State_Skill_Macho_CounterAttackBase : public PC_State_Skill_Character {
 public:
  static void Describe(Kind<PC_State_Skill_Macho_CounterAttackBase>& kind) {
    kind.Extends<PC_State_Skill_Character>();
  }

  using PC_State_Skill_Character::ActivateState;
  // The base start reaches SetAnimation through InitState. That call is virtual, so the override
  // below runs and the hero takes up the ROLL pose instead of the strike.
  void ActivateState(int skillId) override {
    PC_State_Skill_Character::ActivateState(skillId);
    if (const auto* level = SkillLevelRow(skillId, 1))
      remainedTime = static_cast<float>(level->status_lifeTime);
    isReady = true;
  }

  // While the hero waits, the base update is left out, so the end of an animation can't end the
  // state. After a hit the base update takes over and ends the state with the strike.
  void UpdateCustom() override { isReady ? UpdateReady() : PC_State_Skill_Character::UpdateCustom(); }

  void StateHit(const Hit_Data& hit) override {
    // The exchange lets just the first hit through. Hits that land during the strike return here,
    // and none is handed on to TakeStrike.
    if (!std::exchange(isReady, false)) return;
    // A hit may come without a unit behind it. The hero then keeps his heading.
    if (hit.unitData) FaceOnGround(Object(), hit.unitData->Object().Position());
    // The qualified name bypasses the override below, so this starts the skill's own animation.
    PC_State_Skill_Character::SetAnimation();
  }

 private:
  void SetAnimation() override { animator().Set(hashData().paramMainState, static_cast<int>(ROLL)); }

  void UpdateReady() {
    con->EaseRollState(con->MoveInputForMachoRoll());
    remainedTime -= Time().delta;
    // If no hit comes in time, the state ends without a strike. A status_lifeTime of 3 gives the
    // hero 3 seconds to be hit.
    if (remainedTime <= 0) SetState(IDLE);
  }

  bool isReady = false;
  float remainedTime = 5;
};

// The hero runs where the player steers, between two events of the animation.
class PC_State_Skill_Macho_ShieldCharge : public PC_State_Skill_Character {
 public:
  static void Describe(Kind<PC_State_Skill_Macho_ShieldCharge>& kind) {
    kind.Extends<PC_State_Skill_Character>();
    // The template argument makes two functions without parameters out of one, because each event
    // calls its operation by name alone.
    kind.Operation("AniEventAttackStart", &PC_State_Skill_Macho_ShieldCharge::SetAttack<true>);
    kind.Operation("AniEvetnAttackEnd", &PC_State_Skill_Macho_ShieldCharge::SetAttack<false>);
  }

  using PC_State_Skill_Character::ActivateState;
  void ActivateState(int skillId) override {
    PC_State_Skill_Character::ActivateState(skillId);
    // The same state object serves every use, so both fields start afresh. A charge that was
    // broken off before its end event would otherwise leave attack set.
    remainedTime = 5;
    attack = false;
  }

  void UpdateCustom() override {
    PC_State_Skill_Character::UpdateCustom();
    if (attack) {
      con->MoveInputForMachoShildCharge();
      con->EaseRollState(false);
    }
    // This limit of 5 seconds runs beside the base update, so the charge ends even if the
    // animation doesn't reach its end.
    remainedTime -= Time().delta;
    if (remainedTime <= 0) SetState(IDLE);
  }

 private:
  template <bool charges>
  void SetAttack() {
    attack = charges;
  }

  float remainedTime = 0;
  bool attack = false;
};

// The player can turn the hero while he raises his sword.
class PC_State_Skill_Oneswordcut : public PC_State_Skill_Character {
 public:
  static void Describe(Kind<PC_State_Skill_Oneswordcut>& kind) { kind.Extends<PC_State_Skill_Character>(); }

  void UpdateCustom() override {
    constexpr float moveSpeed = 0.5f, turnSpeed = 2;
    PC_State_Skill_Character::UpdateCustom();
    // This is a share of the animation's length. At 0.45 the hero can still turn in the other
    // cuts, but no longer in SKILL_ONESWORDCUT_2.
    const float until = E_PC_SKILL{m_skillid} == E_PC_SKILL::SKILL_ONESWORDCUT_2 ? 0.4f : 0.5f;
    // Check the state's name first, because the time of another animation says nothing about how
    // far the cut has come.
    if (animator().In(stateName) && animator().NormalizedTime() <= until)
      con->MoveInput(moveSpeed, turnSpeed);
  }
};

// Pulls monsters. At the start, frees all places around the hero to which monsters can be pulled.
class PC_State_Skill_Pulling : public PC_State_Skill_Character {
 public:
  static void Describe(Kind<PC_State_Skill_Pulling>& kind) { kind.Extends<PC_State_Skill_Character>(); }

  using PC_State_Skill_Character::ActivateState;
  void ActivateState(int skillId) override {
    // The list belongs to CommonMethod and not to this state, so it outlives a single pull. Clear
    // it before the skill starts, or places taken by an earlier pull would still count as
    // occupied.
    CommonMethod::_temp_occupation_position.clear();
    PC_State_Skill_Character::ActivateState(skillId);
  }
};

// Unqualified names are values of E_PC_State and stand for whole families of skills. Names with
// E_PC_SKILL, as further down, stand for single skills.
const HeroSkill plain({SKILL_HUNDREDLONGCUT, SKILL_SWAYINGATTACK, SKILL_SPIRITTORNADO, SKILL_BLOODLUST,
                       SKILL_MACHO_BATTLESHOUT, SKILL_MACHO_SHIELDSTAMP, SKILL_ARCHER_ARROWRAIN,
                       SKILL_ARCHER_EXPLOSIONARROW, SKILL_ARCHER_CHAINARROW, SKILL_SORCERER_HEAL,
                       SKILL_SORCERER_INCREASEPOWER, SKILL_SORCERER_ICEFOG, SKILL_SORCERER_RETURNEDSOUL,
                       SKILL_SORCERER_JUDGMENT},
                      KindOf<PC_State_Skill_Character>);
const HeroSkill catapult({SKILL_ARCHER_CATAPULT}, KindOf<PC_State_Skill_Archer_Catapult_Base>);
const HeroSkill counter({SKILL_MACHO_COUNTERATTACK}, KindOf<PC_State_Skill_Macho_CounterAttackBase>);
const HeroSkill charge({SKILL_MACHO_SHIELDCHARGE}, KindOf<PC_State_Skill_Macho_ShieldCharge>);
const HeroSkill cut({SKILL_ONESWORDCUT}, KindOf<PC_State_Skill_Oneswordcut>);
// These single skills get the base class, although the entries for their families above name a
// class that lets the player steer.
const HeroSkill unsteered({E_PC_SKILL::SKILL_ONESWORDCUT_1, E_PC_SKILL::SKILL_MACHO_SHIELDCHARGE1,
                           E_PC_SKILL::SKILL_MACHO_SHIELDCHARGE2},
                          KindOf<PC_State_Skill_Character>);
const HeroSkill pulling({SKILL_MACHO_PULLING, SKILL_ARCHER_SUPPORTINGFIRE}, KindOf<PC_State_Skill_Pulling>);

} // namespace
