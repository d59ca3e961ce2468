/*
 * Runs the state machine of one monster: it builds the states that suit the monster's type, enters
 * the first one, and then updates the current one on each frame. Later changes go through
 * ChangeState, which lets the tutorial replace the request before checking it. A state that isn't
 * installed is refused, so the set chosen at creation also limits how the monster can react.
 */
#include "combat/monsters/monster_state_manager.h"

#include "combat/fight_director.h"
#include "combat/fight_teacher.h"
#include "combat/monsters/behaviour_states.h"
#include "combat/monsters/reaction_states.h"
#include "combat/monsters/skill_states.h"
#include "core/effects/effect_type.h"
#include "tables/rows/kinds/state_attribute.h"

COMPONENT(MonsterStateManager);

using enum E_MonsterState;

void MonsterStateManager::Describe(Kind<MonsterStateManager>& kind) {
  kind.Operation("NormalAttack", &MonsterStateManager::NormalAttack);
  kind.Operation("StartSkill", &MonsterStateManager::StartSkill);
  kind.Operation("AniMonsetSkill_ShortAttack", &MonsterStateManager::AniMonsetSkill_ShortAttack);
  kind.Operation("AniMonsetSkill_LongAttack", &MonsterStateManager::AniMonsetSkill_LongAttack);
  kind.Operation("AniEventAttack", &MonsterStateManager::AniEventAttack); // no layout calls this
  kind.Operation("AniEventAttackEffect", &MonsterStateManager::AniEventAttackEffect);
  kind.Operation("AniEventTowerShortAttackEffect", &MonsterStateManager::AniEventTowerShortAttackEffect);
  kind.Operation("AniEventMon_ShortSkillEffect", &MonsterStateManager::AniEventMon_ShortSkillEffect);
  kind.Operation("AniEventLongSkillEffect", &MonsterStateManager::AniEventLongSkillEffect);
  kind.Operation("AniEventSound", &MonsterStateManager::AniEventSound);
  kind.Operation("AniEventMonSound", &MonsterStateManager::AniEventMonSound);
  kind.Operation("AniEventMonSoundGroup", &MonsterStateManager::AniEventMonSoundGroup);
  kind.Operation("ShakeCamera", &MonsterStateManager::ShakeCamera);
}

void MonsterStateManager::OnCreate() {
  unit = Object().Get<MonsterController>();
  battleAttribute = Object().Get<BattleAttribute>();
  effectT = Object().Find("EffectPos/AttackEffect");
  preEffectT = Object().Find("EffectPos/AttackPreEffect");
  afterEffectT = Object().Find("EffectPos/AttackAfterEffect");
  SkillEffectT = Object().Find("SkillEffectParent");
  // Has to come after battleAttribute is found, because the type and the attack type choose the
  // states.
  InstallStates();
}

// Adds one component of this class for each of the states.
template <class State>
void MonsterStateManager::Install(std::initializer_list<E_MonsterState> numbers) {
  for (const E_MonsterState number : numbers) {
    State& state = Object().Add<State>();
    // A state reaches the monster only through this reference, so it is set before the state can
    // be entered.
    state.stateMgr = *this;
    states[number] = state;
  }
}

// Each type leaves as soon as its set is complete. A generic monster without an attack type gets
// no states at all, so hits and requests for a change have no effect on it. Towers can't flinch,
// and bosses can't be knocked down, grabbed, pulled or frozen, since they lack those states.
void MonsterStateManager::InstallStates() {
  const MonsterType type = battleAttribute->monsterType;
  if (type == MonsterType::GENERIC && battleAttribute->attackType == E_Monster_Attack_Type::None) return;
  Install<MonsterState_Die>({DIE});
  if (type == MonsterType::TOWER) {
    Install<MonsterState_TowerIdle>({IDLE});
    return Install<MonsterState_TowerAttack>({BATTLE_ATTACK});
  }
  Install<MonsterState_Hit>({HIT});
  Install<MonsterState_Stun>({STUN});
  if (type == MonsterType::ESCAPE) {
    Install<MonsterState_EscapeIdle>({IDLE});
    return Install<MonsterState_EscapeChase>({CHASE});
  }
  Install<MonsterState_BattleIdle>({IDLE});
  Install<MonsterState_Chase>({CHASE});
  Install<MonsterState_Attack>({BATTLE_ATTACK});
  Install<MonsterState_Appear>({APPEAR});
  if (type == MonsterType::BOSS)
    return Install<MonsterState_BossSkill>({BATTLE_SHORT_SKILL, BATTLE_LONG_SKILL});
  Install<MonsterState_GSkill>({BATTLE_SHORT_SKILL, BATTLE_LONG_SKILL});
  Install<MonsterState_Hit_Nomotion>({HIT_NOMOTION});
  Install<MonsterState_Knock>({KNOCKDOWN, KNOCKFLOATAIR});
  Install<MonsterState_KnockOut>({KNOCKOUT});
  Install<MonsterState_BackHold>({BACKHOLD});
  Install<MonsterState_Pulled>({PULLED});
  Install<MonsterState_Freeze>({FREEZE});
}

Ref<MonsterState_Abstract> MonsterStateManager::Current() const {
  const auto found = states.find(curState);
  return found == states.end() ? nullptr : found->second;
}

void MonsterStateManager::OnStart() {
  if (PlaysCutScenes()) ActiveBossState();
  // A boss that has just entered APPEAR above is no longer in NONE, so its entrance isn't
  // replaced.
  if (curState == NONE) EnterFirst(IDLE);
}

void MonsterStateManager::ActiveBossState() {
  // ChangeState refuses to leave NONE, so a boss without a state yet has to enter APPEAR directly.
  if (unit->IsBoss()) curState == NONE ? EnterFirst(APPEAR) : ChangeState(APPEAR);
}

// Sets the state even if none is installed for it; Current() is then null and callers skip it.
void MonsterStateManager::EnterFirst(E_MonsterState state) {
  curState = state;
  if (const auto first = Current()) first->ActivateState();
}

// A pause sends the monster to IDLE and skips the rest of the frame. Monsters that explode are
// left out of the check for death, because their skill has to run first. Once the monster is in
// DIE, repeating that request does nothing.
void MonsterStateManager::OnFrame() {
  const bool paused = CommonMethod::GetMonsterPause();
  // The stage waits for the end of a boss's entrance, so a pause doesn't interrupt it.
  if (paused && curState != DIE && curState != APPEAR) return ChangeState(IDLE);
  // The monster may have died without a hit, by breaking ice or reflected damage.
  if (IsActivate && unit->unitData->hp < 1 && !unit->SkillToDie()) ChangeState(DIE);
  // A pause gets this far only in DIE or APPEAR, so a dying monster goes on dissolving even if it
  // isn't activated.
  if (const auto state = Current(); state && (IsActivate || paused || curState == APPEAR))
    state->StateUpdate();
}

void MonsterStateManager::ChangeState(E_MonsterState nextState) {
  if (nextState == NONE) return;
  const E_MonsterState next = FilterForTutorial(nextState);
  // The check for an installed state also guarantees that Current() isn't null after the switch.
  if (curState == NONE || next == curState || !HasState(next)) return;
  if ((curState == FREEZE && IsKnockedOrStunned(next)) || (next == FREEZE && IsKnockedOrStunned(curState)))
    return;
  Current()->DeactivateState();
  // The number changes between the two calls: the old state cleans up under its own number, and
  // the new one picks its animation by the new number. MonsterState_Hit_Nomotion reads preState to
  // learn what it interrupted.
  preState = std::exchange(curState, next);
  Current()->ActivateState();
}

// Replaces a request during a tutorial. The result may equal the current state, and ChangeState
// then does nothing, so a held monster that asks for CHASE simply stays in IDLE.
E_MonsterState MonsterStateManager::FilterForTutorial(E_MonsterState request) {
  const auto tutorial = FightTeacher::Running();
  if (!tutorial) return request;
  const bool held = unit->IsTutorialHold;
  // Until the lesson succeeds, a held monster gets IDLE for every request, even for DIE.
  if (held && !tutorial->GetSuccessCheck()) return IDLE;
  // Death ends one restriction at a time: the hold if there is one, otherwise the stun.
  if (request == DIE) {
    if (battleAttribute->chaseDistance == 0) battleAttribute->chaseDistance = tutorial->ChaseDis;
    (held ? unit->IsTutorialHold : unit->IsTutorialStun) = false;
    return DIE;
  }
  if (held)
    return request == HIT || request == PULLED || (IsKnockedOrStunned(request) && request != STUN) ? request
                                                                                                   : IDLE;
  if (!unit->IsTutorialStun) return request;

  constexpr std::int32_t stunningSkill = 3109;
  UnitData& data = *unit->unitData;
  // Added only if it is missing, as this runs for each request.
  if (!data.FindStateAttribute(StateAttribute::STUN))
    data.AddStateAttribute(data, stunningSkill, static_cast<int>(StateAttribute::STUN), 9999, 0);
  return request == HIT ? STUN : request;
}

void MonsterStateManager::StateHit(const Hit_Data& hitData) {
  if (const auto state = Current()) state->StateHit(hitData);
}
