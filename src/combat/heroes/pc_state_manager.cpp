/*
 * Runs a hero's state machine, in which one component per state does the work and the current one
 * gets frame updates, hits and HP changes. HeroState and HeroSkill objects enter component kinds
 * in Kinds, from which OnCreate builds the states in lst_RegisterState. SetState checks a change
 * against several rules, including the Refusals table, while SetStateForce skips them. Both end in
 * SwitchTo, which leaves the old state before it enters the new one.
 */
#include "combat/heroes/pc_state_manager.h"

#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/team/character_manager.h"
#include "core/helpers/log_mgr.h"
#include "player/account/played_stage.h"

COMPONENT(PC_StateManager);

namespace {

using enum E_PC_State;
using States = std::set<E_PC_State>;

States operator+(States states, const States& more) {
  states.insert(more.begin(), more.end());
  return states;
}

// Returns for each state the states that can't interrupt it. States that aren't listed can
// always be interrupted.
const std::map<E_PC_State, States>& Refusals() {
  static const auto table = [] {
    const States skills(std::begin(slotStates), std::end(slotStates));
    const States knocks{KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR};
    const States moves{ATTACK, BTYPEATTACK, ROLL, GUARD, CHARGE_ATTACK};
    const States actions = moves + skills + States{DASH};
    const States helpless = actions + States{HIT};
    const States swapping = moves + States{HIT, SKILL_A, SKILL_B};

    // The key is the current state, the set holds what it refuses. During ATTACK, for example, a
    // HIT is refused, but a ROLL may interrupt.
    std::map<E_PC_State, States> refusals{
        {ATTACK, {HIT, GUARD, BOX_OPEN}},
        {HIT, {ATTACK, BTYPEATTACK, ROLL}},
        {ROLL, moves + knocks + States{HIT, BACKHOLD}},
        {GUARD, {HIT}},
        {SWAP, swapping},
        {CHARGE_ATTACK, {HIT, ATTACK, GUARD, ROLL, BACKHOLD, JUMP}},
        {JUMP, helpless + States{BACKHOLD}},
        {BACKHOLD, helpless},
        {TAG_ATTACK, {ATTACK, BTYPEATTACK, GUARD, HIT}},
        {TAG_SWAP, swapping},
        {BTYPEATTACK, {ATTACK, HIT, GUARD, BOX_OPEN}},
        {VICTORY, knocks + States{HIT}},
        {FLYWALK, helpless},
        {PULLED, helpless + States{MOVE}},
        {STUN, helpless},
        {FREEZE, actions},
        {CATCHED, helpless},
    };
    // ROLL came in through `moves`. SetState refuses a change to the same state anyway, so this
    // matters to direct callers of CanCancel.
    refusals[ROLL].erase(ROLL);
    for (const E_PC_State knock : knocks) refusals[knock] = helpless;
    for (const E_PC_State skill : skills) refusals[skill] = actions + knocks + States{HIT, JUMP, BACKHOLD};
    return refusals;
  }();
  return table;
}

// The components that the source files of the states have registered.
struct Kinds {
  using Maker = const KindInfo& (*)();
  // The enum's zero value is the key for all classes, so a component registered for a class with
  // that value would also become the fallback.
  static constexpr E_CHARACTER anyClass{};

  // Registration objects in different source files are constructed in no fixed order. The local
  // static makes sure that the maps exist when the first of them registers.
  static Kinds& Known() {
    static Kinds kinds;
    return kinds;
  }

  template <class Key>
  static Maker Find(const std::map<Key, Maker>& makers, const Key& key) {
    const auto found = makers.find(key);
    return found == makers.end() ? nullptr : found->second;
  }

  // A component for the hero's own class wins over the general one. The result is null if there is
  // neither.
  Maker OfState(E_PC_State state, E_CHARACTER heroClass) const {
    const Maker own = Find(states, {state, heroClass});
    return own ? own : Find(states, {state, anyClass});
  }

  // A kind registered for this single skill wins over the kind of its family.
  Maker OfSkill(E_PC_SKILL skill) const {
    const Maker own = Find(skills, skill);
    return own ? own : Find(families, PC_AbstractState::GetSkillState(static_cast<int>(skill)));
  }

  std::map<std::pair<E_PC_State, E_CHARACTER>, Maker> states;
  std::map<E_PC_State, Maker> families;
  std::map<E_PC_SKILL, Maker> skills;
};

// Registers the class of a state's component, or animation events that call its operations would be logged as
// errors.
void Introduce(Kinds::Maker kind) {
  KindInfo::Register(kind().name, kind);
}

} // namespace

HeroState::HeroState(E_PC_State state, const KindInfo& (*kind)(),
                     std::initializer_list<E_CHARACTER> classes) {
  Introduce(kind);
  // An empty list fills the entry for all classes. A later registration with the same key replaces
  // the earlier one.
  if (classes.size() == 0) Kinds::Known().states[{state, Kinds::anyClass}] = kind;
  for (const E_CHARACTER heroClass : classes) Kinds::Known().states[{state, heroClass}] = kind;
}

HeroSkill::HeroSkill(std::initializer_list<E_PC_State> families, const KindInfo& (*kind)()) {
  Introduce(kind);
  for (const E_PC_State family : families) Kinds::Known().families[family] = kind;
}

HeroSkill::HeroSkill(std::initializer_list<E_PC_SKILL> skills, const KindInfo& (*kind)()) {
  Introduce(kind);
  for (const E_PC_SKILL skill : skills) Kinds::Known().skills[skill] = kind;
}

void PC_StateManager::Describe(Kind<PC_StateManager>& kind) {
  kind.Member("characterType", &PC_StateManager::characterType);
  kind.Member("lst_RegisterState", &PC_StateManager::lst_RegisterState);
  kind.Member("tag_Attack", &PC_StateManager::tag_Attack);
}

void PC_StateManager::OnCreate() {
  // The unit must be known before the states are built, because AddState hands it to them.
  unit = Object().Get<PlayerUnitController2>();
  RegistryState();
}

void PC_StateManager::RegistryState() {
  for (const E_PC_State listed : lst_RegisterState) {
    const Kinds::Maker kind = Kinds::Known().OfState(listed, characterType);
    // A listed state without a registered component is left out, and SetState later refuses it. A
    // state listed twice gets one component.
    if (kind && !states.contains(listed)) states[listed] = AddState(kind());
  }
}

Ref<PC_AbstractState> PC_StateManager::AddState(const KindInfo& kind) {
  // The cast to a reference throws std::bad_cast if the registered kind isn't a PC_AbstractState.
  auto& added = dynamic_cast<PC_AbstractState&>(Object().Add(kind));
  added.stateMgr = *this;
  added.con = unit;
  return added;
}

void PC_StateManager::OnEnable() {
  // The first state is written directly, because SetState refuses to leave a state that has no
  // component. A hero under AI control keeps START or SEAL, and without a swap state he becomes
  // IDLE without an activation. A hero under the player's control keeps his state if he has no
  // swap state.
  if (!unit || !unit->animator) return;
  const auto swap = GetState(SWAP);
  if (unit->isControlledByAI) {
    if (state == START || state == SEAL) return;
    state = swap ? SWAP : IDLE;
    if (swap) swap->AI_ActivateState();
  } else if (swap) {
    const bool isTag =
        CharacterManager::instance && CharacterManager::instance->tagFlag && GetState(TAG_SWAP);
    state = isTag ? TAG_SWAP : SWAP;
    GetState(state)->ActivateState();
  }
}

void PC_StateManager::OnFrame() {
  if (const auto current = GetState(state)) current->UpdateCustom();
}

bool PC_StateManager::SetState(E_PC_State nextState, bool force) {
  if (!Object().Shown()) return false;
  if (nextState == NONE) {
    LogMgr::LogWarning(LogEnum::Default, "state is None");
    return false;
  }
  if (nextState == state || !GetState(state) || !GetState(nextState)) return false;
  // In the middle of an action, the end of the demon form is queued and the caller gets false. If
  // something is queued already, the request goes on to the checks below.
  if (nextState == DEMONFORM_END && !CanMove() && reservedStates.empty()) {
    SetReserveState(DEMONFORM_END);
    return false;
  }
  // A dead hero can only win or be swapped here, even with `force`.
  if (state == DIE && nextState != VICTORY && nextState != SWAP) return false;
  if (!force && !CanCancel(nextState)) return false;

  if (nextState != DIE) {
    // A queued end of the demon form replaces the requested state. If it was queued during ATTACK,
    // a later request for IDLE leads to DEMONFORM_END and still returns true. CanCancel has judged
    // the requested state, not the replacement. Death skips this step and leaves the queue alone.
    if (GetReserveState() == DEMONFORM_END && GetState(DEMONFORM_END)) nextState = DEMONFORM_END;
    const bool transforms = state == DEMONFORM_START || state == DEMONFORM_END;
    if (transforms && nextState != IDLE && nextState != VICTORY) return false;
  }
  SwitchTo(nextState);
  return true;
}

void PC_StateManager::SetStateForce(E_PC_State nextState) {
  if (!Object().Shown()) return;
  if (state == NONE) return LogMgr::LogWarning(LogEnum::Default, "state is NONE");
  if (GetState(nextState)) SwitchTo(nextState);
}

void PC_StateManager::SwitchTo(E_PC_State nextState) {
  if (const auto current = GetState(state)) current->DeactivateState();
  // Both fields change before the activation, so the new state can see where the hero came from,
  // and a change requested during activation starts from the new state. Callers must have checked
  // that nextState has a component.
  preState = std::exchange(state, nextState);
  GetState(state)->ActivateState();
}

bool PC_StateManager::CanCancel(E_PC_State nextState) const {
  if (!GetState(state)) return false;
  const auto refused = Refusals().find(state);
  return refused == Refusals().end() || !refused->second.contains(nextState);
}

bool PC_StateManager::CanMove() const {
  return state == IDLE || state == MOVE || IsRiding();
}

bool PC_StateManager::CheckPossibleDemonform() const {
  return state == IDLE || state == MOVE || state == ATTACK;
}

void PC_StateManager::StateHit(const Hit_Data& hitData) {
  const bool inArena = PlayedStage::type == E_StageEventType::PVE;
  // The attacker is stored first so that the state can read it while it handles the hit. The arena
  // report comes last, after the state has dealt with the hit.
  if (hitData.unitData) unit->lastAttacker = hitData.unitData->unitId;
  if (const auto current = GetState(state)) current->StateHit(hitData);
  if (inArena) unit->ReportArenaHP();
}

void PC_StateManager::StateAddHP(int value, bool isskill) {
  if (const auto current = GetState(state)) current->StateAddHP(value, isskill);
}

void PC_StateManager::ResetAniSpeed() {
  if (const auto current = GetState(state)) current->ResetSpeed();
}

E_PC_State PC_StateManager::CheckReserveState() const {
  return reservedStates.empty() ? NONE : reservedStates.front();
}

E_PC_State PC_StateManager::GetReserveState() {
  const E_PC_State head = CheckReserveState();
  // An empty queue gives NONE and isn't popped, which would be undefined behaviour.
  if (!reservedStates.empty()) reservedStates.pop();
  return head;
}

Ref<PC_AbstractState> PC_StateManager::GetState(E_PC_State wanted) const {
  const auto found = states.find(wanted);
  return found == states.end() ? nullptr : found->second;
}

Ref<PC_AbstractState> PC_StateManager::GetSkillComponent(E_PC_SKILL skill) {
  const Kinds::Maker kind = Kinds::Known().OfSkill(skill);
  if (!kind) return {};
  const auto family = SkillFamily::Of(static_cast<int>(skill));
  // Each call for a normal skill adds another component, so callers should keep the result.
  // Special skills are looked up by family: with a class's first id F, the ids F + 15, F + 20 and
  // F + 21 share one component, whose kind is that of the skill requested first.
  if (!family || !family->isSpecial) return AddState(kind());
  Ref<PC_AbstractState>& shared = specialSkills[family->animation];
  if (!shared) shared = AddState(kind());
  return shared;
}
