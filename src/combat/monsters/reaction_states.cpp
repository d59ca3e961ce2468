/*
 * Plays out a monster's reaction to hits, from a flinch to a fall, a pull, a stun, ice, a throw or
 * death. The state machine activates a state and updates it until the state asks for the next one,
 * mostly IDLE; further hits arrive through StateHit, which applies their damage. Several states
 * change the animator, colliders or flags on entry and undo this in DeactivateState, so they must
 * be left through ChangeState.
 */
#include "combat/monsters/reaction_states.h"

#include "combat/fight_teacher.h"
#include "combat/heroes/pc_skill.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/pull.h"
#include "combat/units/unit_target.h"
#include "tables/rows/kinds/state_attribute.h"

using enum E_MonsterState;

namespace {

constexpr HitRules standing{.rollsImmunity = true};
constexpr HitRules offItsFeet{.combo = 1};

void PushBack(MonsterController& monster, const Hit_Data& hit) {
  constexpr int finishingBlow = 4;
  // The fourth blow of a combo pushes twice as far as the others.
  monster.KnockBack(hit.unitData->Object().Position(), hit.combo == finishingBlow ? 0.3f : 0.15f);
}

bool WaitsForGrabLesson(const MonsterController& monster) {
  return monster.IsTutorialStun && FightTeacher::Running();
}

// Returns true if the skill pulls all monsters around the hero.
bool PullsCrowd(int skillId) {
  const auto family = SkillFamily::Of(skillId);
  return family && (family->animation == E_PC_State::SKILL_MACHO_PULLING ||
                    family->animation == E_PC_State::SKILL_ARCHER_SUPPORTINGFIRE);
}

} // namespace

void MonsterState_Hit::ActivateState() {
  MonsterState_Abstract::ActivateState();
  animator().Play(hashData().stateHit);
}

void MonsterState_Hit::StateUpdate() {
  // Checked before the animation's end, so a monster that explodes at 0 health goes straight to
  // the skill that does it.
  if (controller().IsBlowingUp()) return ChangeState(BATTLE_SHORT_SKILL);
  if (PlayedThrough(hashData().stateHit)) ChangeState(IDLE);
}

void MonsterState_Hit::StateHit(const Hit_Data& hitData) {
  // Restarts the flinch for each further hit, as a change from HIT to HIT would be ignored.
  animator().Play(hashData().stateHit);
  TakeHit(hitData, standing);
}

void MonsterState_Hit_Nomotion::StateUpdate() {
  // This state starts no animation of its own, so it waits for the end of the one that is playing.
  if (animator().NormalizedTime() < 1) return;
  const bool wasCasting = stateMgr->preState == BATTLE_SHORT_SKILL || stateMgr->preState == BATTLE_LONG_SKILL;
  // A cast that was interrupted at 0 health is started again, so that the monster still explodes.
  ChangeState(wasCasting && controller().IsBlowingUp() ? BATTLE_SHORT_SKILL : IDLE);
}

void MonsterState_Hit_Nomotion::StateHit(const Hit_Data& hitData) {
  TakeHit(hitData, standing);
}

// The last value moves the animator from the fall to the loop, and the next number moves it on to
// the end: 2 and 3 for KNOCKDOWN, 6 and 7 for KNOCKOUT, 10 and 11 for KNOCKFLOATAIR.
MonsterState_Knock::Phases MonsterState_Knock::PhasesNow() const {
  const MonsterHashData& names = hashData();
  if (stateMgr->curState == KNOCKDOWN)
    return {names.stateKnockDownStart, names.stateKnockDown, names.stateKnockDownEnd, 2};
  if (stateMgr->curState == KNOCKOUT)
    return {names.stateKnockOutStart, names.stateKnockOut, names.stateKnockOutEnd, 6};
  return {names.stateKnockFloatairStart, names.stateKnockFloatair, names.stateKnockFloatairEnd, 10};
}

bool MonsterState_Knock::IsFalling() const {
  return animator().In(PhasesNow().start) && animator().NormalizedTime() < 1;
}

void MonsterState_Knock::ActivateState() {
  MonsterState_Abstract::ActivateState();
  animator().Play(PhasesNow().start);
  // Stun is switched off for the whole fall, and the former setting is kept for DeactivateState.
  couldBeStunned = std::exchange(unitData().IsSturn_OK, false);
  unitData().DelStateAttribute(StateAttribute::STUN);
}

void MonsterState_Knock::DeactivateState() {
  unitData().IsSturn_OK = couldBeStunned;
  // Back to 0, so the next fall doesn't start with the value of a later phase.
  animator().Set(hashData().paramKnockDownState, 0);
}

void MonsterState_Knock::StateUpdate() {
  const Phases phases = PhasesNow();
  // The animation of a hit on the ground also leads back to the loop.
  if (PlayedThrough(phases.start) || PlayedThrough(hashData().stateKnockDownHit))
    animator().Set(hashData().paramKnockDownState, phases.toLoop);
  if (PlayedThrough(phases.loop)) animator().Set(hashData().paramKnockDownState, phases.toLoop + 1);
  if (PlayedThrough(phases.end)) ChangeState(IDLE);
}

void MonsterState_Knock::StateHit(const Hit_Data& hitData) {
  TakeHit(hitData, offItsFeet);
  if (unitData().hp < 1) return ChangeState(DIE);
  // Only a monster that already lies in the loop of KNOCKDOWN plays the extra hit; one that is
  // falling or floating just takes the damage.
  if (!animator().In(hashData().stateKnockDown)) return;
  animator().Set(hashData().paramKnockDownState, 1);
  animator().Play(hashData().stateKnockDownHit); // the monster stays on the ground
}

void MonsterState_KnockOut::StateUpdate() {
  // Pushes fast in the first half of the fall and slowly in the second. For a fall of 1 second
  // this asks for 2 * 0.5 + 0.7 * 0.5 = 1.35 units in all.
  if (IsFalling())
    controller().KnockBack(targetpos, (animator().NormalizedTime() <= 0.5f ? 2 : 0.7f) * Time().delta);
  MonsterState_Knock::StateUpdate();
}

void MonsterState_KnockOut::StateHit(const Hit_Data& hitData) {
  if (WaitsForGrabLesson(controller())) return;
  // Only hits during the fall change the point from which the monster is pushed. It is stored
  // first, because the call below may already change the state to DIE.
  if (IsFalling()) targetpos = hitData.unitData->Object().Position();
  MonsterState_Knock::StateHit(hitData);
}

void MonsterState_Pulled::ActivateState() {
  MonsterState_Abstract::ActivateState();
  // Until a hit names a destination, the monster is drawn to where it already stands.
  destination = Object().Position();
  exitState = false;
}

void MonsterState_Pulled::StateUpdate() {
  if (!exitState) return MonsterState_Abstract::StateUpdate();
  const UnitState_Skill& flags = unitData().m_unitstate_skill;
  // A stun or freeze that is still set takes over after the pull; stun wins if both are.
  ChangeState(flags.IsSturn ? STUN : flags.IsFreeze ? FREEZE : IDLE);
}

void MonsterState_Pulled::Move() {
  // This can't overwrite the true that a contact has set, because StateUpdate stops calling Move
  // from then on.
  exitState = DrawTowards(Object(), destination);
}

void MonsterState_Pulled::OnContactEnter(Collider& other) {
  if (StopsPull(other)) exitState = true;
}

void MonsterState_Pulled::StateHit(const Hit_Data& hitData) {
  // This may already end the state, but the damage below still counts.
  ChooseDestination(hitData);
  TakeHit(hitData, offItsFeet);
  if (unitData().hp < 1) ChangeState(DIE);
}

// Chooses the place to which the monster is pulled. Ends the state if no path leads there.
void MonsterState_Pulled::ChooseDestination(const Hit_Data& hitData) {
  const SceneObject& attacker = hitData.unitData->Object();
  destination = PlaceBeforePuller(Object(), controller().bodyCol, attacker);
  if (PullsCrowd(hitData.skill_id)) {
    // If the skill pulls several monsters, each gets its own place.
    const Vec3 puller = attacker.Position();
    // The place is an offset from the puller. If there is none, the destination in front of the
    // puller stays.
    const auto place =
        GetPulledPosition(CommonMethod::_temp_occupation_position, Object().Position() - puller);
    if (place) destination = puller + *place;
  }
  if (IsCutOffFrom(Object(), destination, navMeshAgent().areas)) ChangeState(IDLE);
}

void MonsterState_Stun::ActivateState() {
  MonsterState_Abstract::ActivateState();
  animator().Play(hashData().stateStun);
}

void MonsterState_Stun::StateUpdate() {
  // While time is left, the stun goes on; afterwards the attribute is removed before the monster
  // returns to IDLE.
  if (unitData().RunDown(StateAttribute::STUN)) return;
  unitData().DelStateAttribute(StateAttribute::STUN);
  ChangeState(IDLE);
}

void MonsterState_Stun::StateHit(const Hit_Data& hitData) {
  PushBack(controller(), hitData);
  TakeHit(hitData, {});
}

void MonsterState_Freeze::ActivateState() {
  MonsterState_Abstract::ActivateState();
  animator().Play(hashData().stateIdle);
  // Speed 0 holds the pose. The old speed is kept, as it may differ from 1.
  speed = std::exchange(animator().speed, 0);
  controller().ShowFrozen(true);
}

// Leaving the ice costs health, whatever the next state is: the value stored with the freeze is
// dealt as damage. If the attribute is already gone, there is no such damage.
void MonsterState_Freeze::DeactivateState() {
  animator().speed = speed;
  controller().ShowFrozen(false);
  const AttrbuteInfo* freeze = unitData().FindStateAttribute(StateAttribute::FREEZE);
  if (!freeze) return;
  const float critical = unitData().m_unitstate_skill.IsStaminabarrier ? 0 : unitData().GetCriticalDamage();
  // Takes the health before the damage, so it has to be built before HitDamage is called.
  const HitOutcome thaw{unitData().hp, static_cast<int>(freeze->m_Value), critical};
  unitData().HitDamage(thaw.damage);
  controller().ShowHit(thaw);
  unitData().DelStateAttribute(StateAttribute::FREEZE);
}

void MonsterState_Freeze::StateUpdate() {
  // Thawing leads to HIT rather than IDLE, so the monster flinches as the ice breaks.
  if (!unitData().RunDown(StateAttribute::FREEZE)) ChangeState(HIT);
}

void MonsterState_Freeze::StateHit(const Hit_Data& hitData) {
  PushBack(controller(), hitData);
  controller().ShowHit(controller().TakeHit(hitData, {.barrierStopsCritical = false, .raceDamage = false}),
                       false);
}

void MonsterState_BackHold::ActivateState() {
  MonsterState_Abstract::ActivateState();
  isStab = false;
  // Moves the monster close to the hero, on the side where it already stood.
  if (const auto hero = target())
    Object().SetPosition(hero->Position() + DirectionTo(hero->Position(), Object().Position()));
  UpdateDirection();
  unitData().DelStateAttribute(StateAttribute::STUN);
  controller().throwHitArea->Object().SetActive(true);
  controller().throwHitArea->TargetClear();
  SetTouchable(false);
}

void MonsterState_BackHold::DeactivateState() {
  controller().throwHitArea->isThrow = false;
  controller().throwHitArea->Object().SetActive(false);
  // Needed when the grab ends before the throw has made the monster touchable again.
  SetTouchable(true);
}

void MonsterState_BackHold::SetTouchable(bool touchable) const {
  for (const char* name : {"BodyCollider", "CheckCollider"}) {
    if (const auto child = Object().Find(name)) child->SetActive(touchable);
  }
}

// The animation's progress drives the throw. Up to 0.44 the monster is held; at 0.5 it flies away
// from the hero and strikes those in its area; at 0.7 the flight is over and it can be touched
// again; at 1 it returns to IDLE.
void MonsterState_BackHold::StateUpdate() {
  constexpr float throwBegins = 0.44f, throwEnds = 0.6f, throwSpeed = 2.5f;
  const float played = animator().NormalizedTime();
  if (!animator().In(hashData().stateBackHold) || played <= throwBegins) return;
  if (played >= 1) return ChangeState(IDLE);
  ThrowHitArea& area = *controller().throwHitArea;
  area.isThrow = played <= throwEnds;
  if (!area.isThrow) return SetTouchable(true);
  area.CheckAreaAttack();
  if (const auto hero = target()) controller().KnockBack(hero->Position(), throwSpeed * Time().delta);
}

void MonsterState_BackHold::StateHit(const Hit_Data& hitData) {
  // During the lesson only hits that belong to the grab count.
  if (WaitsForGrabLesson(controller()) && !hitData.isBackHold) return;
  constexpr int stab = 11, toss = 12;
  // The first hit after the grab counts as the stab and later ones as the toss, since the exchange
  // returns false only once.
  TakeHit(hitData, {.combo = std::exchange(isStab, true) ? toss : stab});
  // Gives the throw area the data of the latest hit for its own strikes.
  controller().throwHitArea->SetUnitData(hitData);
}

void MonsterState_Die::ActivateState() {
  dieShaderTime = 0.4f;
  if (controller().IsBlowingUp()) {
    controller().SetEnabledSkinnedMeshRenderers(false); // the monster has exploded, so hide its body
    return controller().Die(false);
  }
  const bool wastesAway = unitData().FindStateAttribute(StateAttribute::BLEEDING) ||
                          unitData().FindStateAttribute(StateAttribute::POISON_DOT);
  // Without bleeding or poison, about 70 of 100 deaths are quick.
  const bool quickly = !wastesAway && Random(0, 100) >= 30;
  animator().speed = 1;
  // DIE2 only selects the animation here; the state machine itself stays in DIE.
  animator().Set(hashData().paramMainState, static_cast<int>(quickly ? DIE2 : DIE));
  controller().SetMaterialEnableKeyword("USE_BURN_DISSOLVE");
  controller().Die(quickly);
}

void MonsterState_Die::DeactivateState() {
  // The object is used again, so a hidden or dissolved body must not carry over to the next
  // monster.
  controller().InitializeSkinnedMeshRenderers();
}

void MonsterState_Die::StateUpdate() {
  // Starts at 0.4 and grows by 0.25 a second, so it reaches 1 after 2.4 seconds.
  dieShaderTime += 0.25f * Time().delta;
  controller().SetMaterialFloatValue("_DestroyValue", dieShaderTime);
}
