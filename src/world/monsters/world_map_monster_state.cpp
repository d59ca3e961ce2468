/*
 * Runs the state machine of one monster. A table gives each state its handlers for entering,
 * updating, leaving and receiving new data; the `ChangeState` functions decide whether a request
 * counts, `Switch` runs the leaving and entering handlers, and `Update` runs the current state's
 * handler each frame. The handlers share the slide positions and the animator helpers at the end.
 * `Initialize` must come first, because the helpers reach the animator and the effects through the
 * controller it stores.
 */
#include "world/monsters/world_map_monster_state.h"

#include "combat/skills/skill_info.h"
#include "combat/skills/skill_object.h"
#include "combat/units/hash_data.h"
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/helpers/place_text.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "player/stats/battle_attribute.h"
#include "tables/rows/skill_tables.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

using enum E_MonsterState;

COMPONENT(WorldMap_Monster_State);

std::string WorldMap_MonsterState::Log() const {
  return fmt::format(
      "ObjectID : {0}, targetObject : {1}, currentPosition : {2}, nextState : {3}, destination : {4}",
      objectID, targetObject ? targetObject->name : "", PlaceText(curPos), NameOf(nextState),
      PlaceText(destnation));
}

void WorldMap_Monster_State::Describe(Kind<WorldMap_Monster_State>& kind) {
  kind.Operation("AttackEffect", &WorldMap_Monster_State::AttackEffect);
  kind.Operation("PreEffect", &WorldMap_Monster_State::PreEffect);
  kind.Operation("AfterEffect", &WorldMap_Monster_State::AfterEffect);
}

// Returns null for a state without an entry, which the `ChangeState` functions treat as a request
// to ignore. The table is built once and never changes, so a returned pointer stays valid even if
// a handler switches the state.
const WorldMap_Monster_State::Handlers* WorldMap_Monster_State::HandlersOf(E_MonsterState state) {
  using S = WorldMap_Monster_State;
  constexpr Handlers skill{&S::EnterSkill, &S::UpdateSkill, &S::LeaveSkill};
  constexpr Handlers expansion{&S::EnterExpansionSkill, &S::UpdateExpansionSkill, &S::ResetPositionData};
  // The order in each entry is enter, update, leave, new data; omitted ones are null and are
  // tested before each call. States without an update handler, such as STUN or FREEZE, don't end
  // by themselves here: they last until another state is requested.
  static const std::map<E_MonsterState, Handlers> table{
      {IDLE, {&S::EnterIdle, &S::UpdateIdle, nullptr, &S::UpdateStateInfoIdle}},
      {CHASE, {&S::EnterMove, &S::UpdateMove, &S::LeaveMove, &S::UpdateStateInfoMove}},
      {HIT, {&S::EnterHit, &S::UpdateHit, &S::ResetPositionData}},
      {DIE, {&S::EnterDie, &S::UpdateDie, &S::LeaveDie}},
      {HIT_NOMOTION, {nullptr, &S::UpdateHitNoMotion}},
      {BATTLE_ATTACK, {&S::EnterAttack, &S::UpdateAttack, &S::ResetPositionData, &S::UpdateStateInfoAttack}},
      {BATTLE_LONG_SKILL, skill},
      {BATTLE_SHORT_SKILL, skill},
      {STUN, {&S::EnterStun}},
      {KNOCKDOWN, {&S::EnterKnockDown, &S::UpdateKnockDown, &S::LeaveKnock}},
      {KNOCKFLOATAIR, {&S::EnterKnockFloatair, &S::UpdateKnockFloatair, &S::LeaveKnock}},
      {KNOCKOUT, {&S::EnterKnockOut, &S::UpdateKnockOut, &S::LeaveKnock}},
      {BACKHOLD, {&S::EnterGrab, &S::UpdateGrab, &S::LeaveGrab}},
      {PULLED, {&S::EnterPulled}},
      {HOLD_START, {&S::EnterHoldStart, &S::UpdateHoldStart}},
      {HOLD, {&S::EnterHold}},
      {HOLD_END, {&S::EnterHoldEnd, &S::UpdateHoldEnd}},
      {EXPANSION_SKILL_1, expansion},
      {EXPANSION_SKILL_2, expansion},
      {EXPANSION_SKILL_3, expansion},
      {ANGRY, {&S::EnterAngry, &S::UpdateAngry}},
      {APPEAR, {&S::EnterAppear, &S::UpdateAppear}},
      {GROGGY, {&S::EnterGroggy}},
      {FREEZE, {&S::EnterFreeze}},
  };
  const auto found = table.find(state);
  return found == table.end() ? nullptr : &found->second;
}

void WorldMap_Monster_State::Initialize() {
  const SceneObject& monster = Object();
  controller = monster.Get<WorldMap_Monster_Controller>();
  battleAttribute = monster.Get<BattleAttribute>();
  unitData = monster.Get<WorldMap_UnitData>();
  effectT = monster.Find("EffectPos/AttackEffect");
  preEffectT = monster.Find("EffectPos/AttackPreEffect");
  afterEffectT = monster.Find("EffectPos/AttackAfterEffect");
  skillEffectT = monster.Find("SkillEffectParent");
  // End a skill or a grab during which the monster returned to the pool.
  LeaveSkill();
  if (curState == BACKHOLD) ShowColliders(true);
  // Set directly, so `EnterIdle` doesn't run and the animator isn't touched. A plain
  // `ChangeState(IDLE)` right after this does nothing, because the monster already counts as idle.
  curState = IDLE;
}

// Continues a walk, because the agent forgets its destination while the monster is hidden.
void WorldMap_Monster_State::OnEnable() {
  if (curState == CHASE) controller->navMeshAgent->GoTo(moveDestination);
}

void WorldMap_Monster_State::Update() {
  const Handlers* handlers = HandlersOf(curState);
  if (handlers && handlers->update) (this->*handlers->update)();
}

// While the handlers run, `curState` is still the old state.
void WorldMap_Monster_State::Switch(E_MonsterState next, Record record) {
  const E_MonsterState left = curState;
  // The old state must leave before the new one enters: several states clear the slide positions
  // on leaving, which would wipe out a slide that the new state had just stored.
  if (const Handlers* old = HandlersOf(left); old && old->deactivate) (this->*old->deactivate)();
  if (const Handlers* fresh = HandlersOf(next); fresh && fresh->activate) (this->*fresh->activate)(record);
  // These assignments come after the handlers, so a state change made inside an entering or
  // leaving handler would be overwritten by `next`.
  preState = left;
  curState = next;
}

void WorldMap_Monster_State::ChangeState(const WorldMap_MonsterState& record) {
  if (!HandlersOf(record.nextState)) return;
  // A repeated order for the current state passes on its data without leaving and entering again,
  // so a walk can get a new destination without restarting.
  if (record.nextState == curState) return UpdateMonsterState(record);
  preState = curState;
  // The handlers get a pointer to the caller's record, valid only during this call, so they must
  // copy what they need later.
  Switch(record.nextState, &record);
}

void WorldMap_Monster_State::ChangeState(E_MonsterState next) {
  if (next == curState || !HandlersOf(next)) return;
  preState = curState;
  Switch(next, nullptr);
}

void WorldMap_Monster_State::ChangeStateForce(E_MonsterState next) {
  // Skips the test for the same state, so a repeated state runs its leaving and then its entering
  // handler. A hidden monster isn't switched.
  if (next != NONE && Object().Shown()) Switch(next, nullptr);
}

void WorldMap_Monster_State::UpdateMonsterState(const WorldMap_MonsterState& record) {
  const Handlers* handlers = HandlersOf(curState);
  // Only IDLE, CHASE and BATTLE_ATTACK have this handler. In other states the new data is dropped
  // with the warning below.
  if (handlers && handlers->updateStateInfo) return (this->*handlers->updateStateInfo)(&record);
  LogWarning("Not Found State.{}Next State = {}", NameOf(curState), NameOf(record.nextState));
}

void WorldMap_Monster_State::SetPositionData(const WorldMap_MonsterState& record) {
  currentPos = record.curPos;
  destination = record.destnation;
}

void WorldMap_Monster_State::LerpPosition(float t) {
  // Equal positions mean that there is no slide. `ResetPositionData` relies on this: it sets both
  // to zero, and the monster then stays where it is instead of jumping to the origin.
  if (currentPos == destination) return;
  const Vec3 place = Blend(currentPos, destination, t);
  // Only x and z of the blended place are used; the height doesn't come from the server's
  // positions.
  Object().SetPosition(GlobalUtil::GetWorldPosition(place.x, place.z));
}

// Moves the monster during a skill. The move starts when the clip allows it, and ends with the clip.
void WorldMap_Monster_State::DelayMoveUpdate(float t) {
  if (!controller->isSkillMove) {
    // Clearing the flag makes the next permitted stretch record its own starting time.
    isMoveStart = false;
    return;
  }
  if (!std::exchange(isMoveStart, true)) skillMoveRate = t;
  // Rescales the rest of the clip to 0..1. If the slide begins at 0.4, a clip time of 0.4 gives 0,
  // 0.7 gives 0.3 / 0.6 = 0.5, and 1 gives 1. A slide that begins at the clip's end goes straight
  // to its destination, which avoids dividing by zero.
  LerpPosition(skillMoveRate < 1 ? (t - skillMoveRate) / (1 - skillMoveRate) : 1);
}

void WorldMap_Monster_State::NormalAttackEffects(int normalAtkId, int skillIndex) {
  const auto index = static_cast<std::size_t>(skillIndex);
  const auto* skill = SkillRow(normalAtkId);
  // A negative index becomes a huge unsigned number, so the size test rejects it too. An entry of
  // 0 or less means that this step has no effect.
  if (!skill || index >= skill->prefabs.size() || skill->prefabs[index] <= 0) return;
  const auto* row = SkillEffectRow(normalAtkId, index);
  const auto effect = row ? controller->FetchEffect(SkillEffectName(normalAtkId, index)) : nullptr;
  if (!effect) return;
  effect->SetParent(skillEffectT);
  EffectTransform(*effect, *row);
  effect->name = std::to_string(normalAtkId);
  // Shown last, once its parent and transform are set, so it doesn't appear at an earlier place.
  effect->SetActive(true);
}

void WorldMap_Monster_State::ShowEffectAt(Ref<SceneObject> anchor, EffectType type) {
  // Passes the anchor's position and rotation as they are at this moment.
  controller->FetchEffect(type, anchor->Position(), anchor->Rotation(), true);
}

Animator& WorldMap_Monster_State::Clips() const {
  return *controller->animator;
}

void WorldMap_Monster_State::SetAnimatorState(int value) const {
  Clips().Set(controller->hashData->paramMainState, value);
}

void WorldMap_Monster_State::Play(int value, std::string_view clip) const {
  // Sets the state parameter along with the clip, so that the two agree; entering HIT, for
  // example, passes 3 with its clip.
  SetAnimatorState(value);
  Clips().Play(clip);
}

float WorldMap_Monster_State::ClipTime() const {
  return Clips().NormalizedTime();
}

bool WorldMap_Monster_State::IsPlaying(std::string_view clip) const {
  return Clips().In(clip);
}

bool WorldMap_Monster_State::HasPlayed(std::string_view clip) const {
  return Clips().HasPlayed(clip);
}

void WorldMap_Monster_State::IdleAfter(std::string_view clip) {
  // Called each frame by the update handlers, it does nothing until the clip has played. For HIT
  // the switch then clears the slide positions and `EnterIdle` sets the parameter to 1; from the
  // next frame on `Update` runs the handler of IDLE.
  if (HasPlayed(clip)) ChangeState(IDLE);
}
