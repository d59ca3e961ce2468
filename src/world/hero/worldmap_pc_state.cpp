/*
 * Moves a hero from state to state and passes each frame, start, end and update to the PlayerState
 * object concerned. FieldHeroState constructors fill a shared registry of makers, from which
 * Initialize builds the objects for this hero's class. ChangeState obeys the cancel rules, while
 * ChangeStateForce skips them; both can carry a record that the new state begins with. A state
 * without an object is still entered, but does nothing. The other functions are shared by the
 * states: aiming, reporting the position and counting the parts of a skill.
 */
#include "world/hero/worldmap_pc_state.h"

#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/animator.h"
#include "net/send_request.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/cancel_rules.h"
#include "world/hero/player_state.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

COMPONENT(Worldmap_PC_State);

namespace {

using enum E_PC_State;

constexpr std::string_view miningPath =
    "root_bone/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bip001 Neck/Bip001 R Clavicle/"
    "Bip001 R UpperArm/Bip001 R Forearm/Bip001 R Hand/Mining";
constexpr E_CHARACTER anyClass{};

std::map<std::pair<E_CHARACTER, E_PC_State>, FieldHeroState::Maker>& Makers() {
  // Built at the first call, so FieldHeroState objects in other files can register themselves
  // before this file's own statics exist.
  static std::map<std::pair<E_CHARACTER, E_PC_State>, FieldHeroState::Maker> makers;
  return makers;
}

} // namespace

FieldHeroState::FieldHeroState(std::initializer_list<E_PC_State> states, Maker make,
                               std::initializer_list<E_CHARACTER> classes) {
  for (const E_PC_State state : states) {
    // An empty class list means any class. A later registration of the same pair replaces the
    // earlier one.
    if (classes.size() == 0) Makers()[{anyClass, state}] = make;
    for (const E_CHARACTER heroClass : classes) Makers()[{heroClass, state}] = make;
  }
}

Worldmap_PC_State::Worldmap_PC_State() = default;
Worldmap_PC_State::~Worldmap_PC_State() = default;

void Worldmap_PC_State::Describe(Kind<Worldmap_PC_State>& kind) {
  // Run before the controller, which resets `prePos`. A walk along a route is measured from there.
  kind.Order(-1);
  DescribeAttacks(kind);
  kind.Operation("BackHoldHit", &Worldmap_PC_State::BackHoldHit);
  kind.Operation("ChangeDemonForm", &Worldmap_PC_State::ChangeDemonForm);
  kind.Operation("ReleaseDemonForm", &Worldmap_PC_State::ReleaseDemonForm);
}

void Worldmap_PC_State::Initialize() {
  controller = Object().Get<WorldMap_PC_Controller>();
  unitData = Object().Get<WorldMap_UnitData>();
  allSkill = Object().Get<Worldmap_PC_AllSkill>();
  allSkill->Initialize(unitData->unitId);
  // Reads the class from unitData, so it must come after the lookup above.
  MakeStates();

  mining = Object().Find(miningPath);
  if (mining) {
    mining->SetActive(false);
  } else {
    LogMgr::LogError(LogEnum::Default, "Not Found Mining Game Object");
  }
  // Set directly, so the idle state's Begin doesn't run here.
  curState = IDLE;
}

void Worldmap_PC_State::MakeStates() {
  states.clear();
  // States for any class come first in the map, so states for the hero's own class replace them.
  for (const auto& [key, make] : Makers()) {
    const auto [heroClass, state] = key;
    if (heroClass == anyClass || heroClass == E_CHARACTER{unitData->unitId})
      states[state] = make(*this, state);
  }
}

PlayerState* Worldmap_PC_State::FindState(E_PC_State state) const {
  const auto found = states.find(state);
  return found == states.end() ? nullptr : found->second.get();
}

void Worldmap_PC_State::OnFrame() {
  if (PlayerState* state = FindState(curState)) state->Frame();
}

void Worldmap_PC_State::OnDisable() {
  if (PlayerState* state = FindState(curState)) state->Hide();
}

bool Worldmap_PC_State::ChangeState(E_PC_State next) {
  return Change(next, nullptr);
}

bool Worldmap_PC_State::ChangeState(const WorldMap_PlayerState& record) {
  if (Change(record.nextState, &record)) return true;
  // Start the cool time although the skill couldn't begin, because the server counts it.
  const int slot = IsLocalPlayer() && record.coolTime > 0 ? allSkill->GetSkillSlotIndex(record.skillID) : -1;
  if (slot >= 0) controller->SetSkillCooltimeToServerData(slot, record.coolTime);
  return false;
}

bool Worldmap_PC_State::Change(E_PC_State next, const WorldMap_PlayerState* record) {
  // This one change skips the checks below, so even a hidden hero can be marked as dead.
  const bool diesUnborn = curState == NONE && next == DIE;
  if (!diesUnborn) {
    if (!Object().Shown() || next == NONE) return false;
    // The update still returns false. A second MOVE record, for example, updates the running move,
    // and no state begins or ends.
    if (next == curState && record) UpdatePlayerState(*record);
    if (next == curState || curState == DIE || !CanCancel(next)) return false;
  }
  // Set before the hit is waved off, so after a hit at a gadget preState is ACTIVATE_GADGET too,
  // and the caller is told true although curState stays.
  preState = curState;
  // a hit doesn't interrupt work at a gadget
  if (!record && next == HIT && curState == ACTIVATE_GADGET) return true;
  // Switched before End and Begin, so both already see the new state, unlike in Force.
  curState = next;
  if (PlayerState* left = FindState(preState)) left->End(nullptr);
  if (PlayerState* entered = FindState(next)) entered->Begin(record);
  return true;
}

void Worldmap_PC_State::ChangeStateForce(const WorldMap_PlayerState& record) {
  Force(record.nextState, &record);
}

void Worldmap_PC_State::ChangeStateForce(E_PC_State next, bool ignoreDeath) {
  // The overload with a record has no such check, so a record can bring a dead hero back.
  if (curState != DIE || ignoreDeath) Force(next, nullptr);
}

void Worldmap_PC_State::Force(E_PC_State next, const WorldMap_PlayerState* record) {
  if (!Object().Shown() || curState == NONE) return;
  if (PlayerState* left = FindState(curState)) left->End(record);
  if (PlayerState* entered = FindState(next)) entered->Begin(record);
  // Written last: a change of state made inside End or Begin is overwritten here.
  preState = std::exchange(curState, next);
}

void Worldmap_PC_State::UpdatePlayerState(const WorldMap_PlayerState& record) {
  if (PlayerState* state = FindState(curState)) state->UpdateInfo(record);
}

bool Worldmap_PC_State::CanCancel(E_PC_State state) const {
  return MayCancel(curState, state);
}

bool Worldmap_PC_State::CanMove() const {
  return curState == IDLE || curState == MOVE || curState == ACTIVATE_GADGET || curState == VEHICLE_MOVE;
}

bool Worldmap_PC_State::CheckPossibleDemonform() const {
  constexpr E_PC_State allowed[] = {IDLE, MOVE, ATTACK, CHARGE_ATTACK, HIT, BTYPEATTACK, ACTIVATE_GADGET};
  return std::ranges::count(allowed, curState) > 0;
}

bool Worldmap_PC_State::IsLocalPlayer() const {
  return controller && controller->IsLocalPlayer();
}

void Worldmap_PC_State::ChangeAnimation(E_PC_State value) {
  if (prevState == BACKHOLD && value != BACKHOLD)
    LogMgr::Log(LogEnum::Default, "ChangeAnimation {} {}", NameOf(prevState), NameOf(value));
  prevState = value;
  controller->animator->Set(controller->hashData->paramMainState, static_cast<int>(value));
}

void Worldmap_PC_State::SendUpdatePosition() const {
  if (!IsLocalPlayer() || controller->GetIsWarp()) return;
  Request_PositionUpdate report(WorldMap_CM_Protocol::FIELD_CM_ADJUST_POSITION);
  report.pos = OnMap(Object().Position());
  report.dir = OnMap(Object().Forward());
  SendRequest(report);
}

// Ends an attack in two degrees. With resetCombo the queued steps go too and the attack under way
// ends at once; without it the chain and an attack that awaits its answer survive.
void Worldmap_PC_State::ResetAttack(bool resetCombo) {
  if (resetCombo) {
    que_combo.clear();
    currentCombo = nextCombo = subComboForEffect = 0;
    isNext = false;
  }
  chargeLevel = 0;
  isBTypeAttack = false;
  if (!controller) return;
  // An attack may still wait for its answer: a hero who attacks while running becomes idle in the next frame.
  // Don't end it then.
  if (resetCombo || !controller->underWay.Awaits()) controller->underWay.End();
  controller->isGuard = false;
  controller->backHoldTarget = {};
  unitData->isChargeOn = false;
}

void Worldmap_PC_State::UpdateAttackDirection() {
  Ref<SceneObject> monster = controller->GetTargetMonster();
  // A target out of reach counts as none, so the hero keeps his direction.
  if (monster && !controller->IsInWeaponArea(monster)) monster = {};
  if (IsLocalPlayer()) controller->UpdateTargetEffect(monster);
  if (monster) FaceOnGround(Object(), monster->Position());
}

// Takes the distance from the first level of the skill's grade, not from the hero's own level. A
// listed 400 gives 400 * 0.005 = 2 metres ahead; an index outside the list gives 1 metre, and an
// unknown skill the present position.
Vec2 Worldmap_PC_State::GetSkillNextPosition(std::int32_t id, int index) const {
  constexpr float metresOfAUnit = 0.005f;
  const auto* skill = SkillRow(id);
  const auto* row = skill ? SkillLevelRow(id, FirstLevelOfGrade(skill->skill_grade)) : nullptr;
  Vec3 end = Object().Position();
  if (row) {
    const bool isListed = index >= 0 && index < std::ssize(row->moveDistance);
    end += Object().Forward() * (isListed ? row->moveDistance[index] * metresOfAUnit : 1);
  }
  return {end.x, end.z};
}

void Worldmap_PC_State::UpdateSkillPartIndex(std::int32_t sentSkillID) {
  // Skill 7 sent three times in a row gives 0, 1, 2; skill 9 after it starts at 0 again.
  skillPartIndex = sentSkillID == skillID ? skillPartIndex + 1 : 0;
  skillID = sentSkillID;
}
