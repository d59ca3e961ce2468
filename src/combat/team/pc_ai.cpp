/*
 * Decides frame by frame what a hero under AI control does. OnFrame passes a series of gates, from
 * the player's input to the stage's orders, and only then lets DecideAction choose between a
 * skill, an attack, a chase and the walk to the stage's destination. These steps share the target
 * in unitCon->targetCon, which must be chosen before the range is measured or an attack starts. An
 * attack runs as a routine over several frames, and isAttackingByAI keeps OnFrame from deciding
 * anything meanwhile.
 */
#include "combat/team/pc_ai.h"

#include "combat/fight_director.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/healing.h"
#include "combat/units/unit_target.h"
#include "combat/units/unit_weapon_area.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/physics/agent.h"
#include "player/stats/battle_attribute.h"
#include "player/stats/status_data.h"
#include "tables/rows/kinds/state_attribute.h"

COMPONENT(PC_AI);

using enum E_PC_State;

namespace {

constexpr float moveStopDistance = 0.2f;
constexpr float attackCheckSeconds = 0.2f;
constexpr int attackChecks = 4;
// These are compared with the result of CheckEnabledAttack. With any other result the hero chases
// his target.
constexpr int tooClose = -1, inRange = 0;

// In these states the AI makes no decision, so that it doesn't cut the running action short.
// OnFrame also switches the agent off in them, except in KNOCKOUT.
constexpr std::array listIgnoreState{
    KNOCKOUT,      BTYPEATTACK, CHARGE_ATTACK,   DIE,           GUARD,      JUMP,     ROLL,
    SKILL_A,       SKILL_B,     SKILL_C,         SKILL_D,       SKILL_E,    SWAP,     BACKHOLD,
    START,         BOX_OPEN,    ACTIVATE_GADGET, FLYWALK,       TAG_ATTACK, TAG_SWAP, DEMONFORM_START,
    DEMONFORM_END, VICTORY,     KNOCKDOWN,       KNOCKFLOATAIR, PULLED,     STUN,     FREEZE,
    CATCHED};

// Returns the unit of a listed object. For a monster, the list contains its body collider.
Ref<SceneObject> UnitBehind(SceneObject& listed) {
  // The parent can be null, and ChooseTargetInReach then skips the object.
  if (!HasTag(listed, "enemy") || listed.Get<UnitData>()) return listed;
  if (!listed.Parent()) LogMgr::LogWarning(LogEnum::Default, "weaponArea.lst_target err = {}", listed.name);
  return listed.Parent();
}

bool HisSideNeedsHealing(const PlayerUnitController2& hero) {
  // GetActiveCharacter returns the opponents of the caller, so the negated flag yields the hero's
  // own side. For a hero with isEnemy false it gets true and lists dic_characters.
  const auto team = CharacterManager::instance;
  return team && std::ranges::any_of(team->GetActiveCharacter(!hero.isEnemy), [](const auto& member) {
           const auto unit = member->template Get<UnitData>();
           return unit && NeedsHealing(static_cast<float>(unit->hp), static_cast<float>(unit->maxHp));
         });
}

} // namespace

void PC_AI::Describe(Kind<PC_AI>& kind) {
  kind.Member("SkillRate_A", &PC_AI::SkillRate_A);
  kind.Member("SkillRate_B", &PC_AI::SkillRate_B);
  kind.Member("SkillRate_C", &PC_AI::SkillRate_C);
  kind.Member("SkillRate_D", &PC_AI::SkillRate_D);
  kind.Member("SkillRate_E", &PC_AI::SkillRate_E);
}

void PC_AI::OnCreate() {
  unitCon = Object().Get<PlayerUnitController2>();
}

void PC_AI::OnStart() {
  InitNevi();
  UpdateMoveTarget();
  // Don't interrupt the animation with which the hero enters.
  if (!targetMove && !CheckIgnoreState(unitCon->stateMgr->state)) StandStill();
}

void PC_AI::InitAI(PlayerUnitController2& con, AI_TYPE /*_aiType*/) {
  unitCon = con;
  if (!con.unitData || !con.unitData->statusData) return;
  for (const auto& [button, skill] : con.unitData->statusData->originStatus.SelectSkills) {
    for (std::size_t slot = 0; slot < std::size(slotStates); ++slot) {
      // The buttons are slot numbers written as text: the button "2" adds slotStates[2].
      if (button == std::to_string(slot)) listPossibleSkill.push_back(slotStates[slot]);
    }
  }
}

void PC_AI::InitNevi() {
  if (!unitCon) return;
  if (!unitCon->nav) unitCon->nav = Object().Get<Agent>();
  const auto agent = unitCon->nav;
  if (!agent) return;
  agent->speed = unitCon->unitData->walkSpeed;
  agent->acceleration = unitCon->unitData->walkAccel;
  agent->turnSpeed = unitCon->unitData->rotationSpeed;
  // WalkToTarget measures arrival with this distance, so it has to be read from the agent before
  // the hero walks.
  originalStopDistance = agent->stoppingDistance;
}

void PC_AI::PlayAI() {
  // Has no effect on a hero whom the AI doesn't control, so isControlledByAI must be set first.
  if (unitCon->isControlledByAI) isPlayAI = true;
}

void PC_AI::StopAI() {
  isPlayAI = false;
  EnableNavigation(false);
}

void PC_AI::SetEndState(E_PC_State state) {
  // The agent would otherwise carry the hero on along its path after he has left the MOVE state.
  if (state == MOVE && unitCon->isControlledByAI) EnableNavigation(false);
}

bool PC_AI::CheckIgnoreState(E_PC_State state) {
  return std::ranges::find(listIgnoreState, state) != listIgnoreState.end();
}

void PC_AI::OnFrame() {
  if (Time().scale == 0) return; // a hero who sets out now stands on one leg until the time continues
  if (!unitCon->isControlledByAI || !isPlayAniMotion) return;
  if (unitCon->isInputAction) return EnableNavigation(false);
  // This comes before the check of isPlayAI, so even a hero whose AI is stopped walks to a
  // compulsory target.
  if (compulsion_Movetarget) return WalkToTarget(compulsion_Movetarget);
  if (!isPlayAI) return EnableNavigation(false);
  const E_PC_State state = unitCon->stateMgr->state;
  if (CheckIgnoreState(state)) return EnableNavigation(GetNavState(state));
  if (FollowStage() || isAttackingByAI) return;
  DecideAction();
}

// In the end area the hero walks to the area's target or stands still, and during an event he
// stands still. In both cases DecideAction is skipped. Without a FightDirector the AI decides
// freely.
bool PC_AI::FollowStage() {
  const auto stage = FightDirector::instance;
  if (!stage) return false;
  if (stage->isEndArea) {
    stage->endAreaTarget ? WalkToTarget(stage->endAreaTarget) : StandStill();
    return true;
  }
  // Outside an end area the arrival is forgotten. Otherwise WalkToTarget would return at once in
  // the next one.
  isArrive = false;
  isEvent = stage->isShowEvent;
  if (isEvent) StandStill();
  return isEvent;
}

void PC_AI::DecideAction() {
  UnitTarget& finder = *unitCon->targetCon;
  const E_CHARACTER heroClass{unitCon->unitData->unitId};
  if (unitCon->weaponArea->lst_target.empty()) {
    finder.UpdateTargetEnemy();
    if (!finder.targetEnemy) return WalkToTarget();
    // Nothing is within the weapon area here, but a bow can hit from further away, so its range is
    // checked separately.
    const bool shoots = heroClass == E_CHARACTER::BOW && RangeOfTarget() == inRange;
    return shoots ? DecideAttackType() : ChaseAction();
  }

  ChooseTargetInReach();
  // The target may be left over from an earlier frame and have died since, if nothing in reach has
  // replaced it.
  if (finder.targetEnemy && UnitTarget::CheckDieTarget(finder.targetEnemy))
    finder.targetEnemy = finder.FindNearEnemy();
  if (!finder.targetEnemy) return WalkToTarget();
  finder.UpdateCharacterDirection();

  const int range = RangeOfTarget();
  if (range == tooClose && TryBackHold()) return;
  const bool shoots = heroClass == E_CHARACTER::BOW || heroClass == E_CHARACTER::SORCERER;
  // A bow or sorcerer hero attacks at the results 0 and -1. Other classes keep walking at 0, and
  // attack only once the result is -1.
  range == tooClose || (range == inRange && shoots) ? DecideAttackType() : ChaseAction();
}

// Chooses the nearest target in reach. Prefers units to gadgets.
void PC_AI::ChooseTargetInReach() {
  UnitTarget& finder = *unitCon->targetCon;
  std::optional<float> nearest;
  bool hasUnit = false;
  for (const auto& listed : unitCon->weaponArea->lst_target) {
    const auto target = listed ? UnitBehind(*listed) : nullptr;
    // The distance -1 means that there is nothing to measure, which is also how null targets are
    // passed over. Of two targets at the same distance, the first one listed stays chosen.
    const float distance = target ? finder.GetBetweenDistance(target) : -1;
    if (distance == -1 || (nearest && *nearest <= distance)) continue;
    if (UnitTarget::CheckDieTarget(target)) {
      finder.UpdateTargetEnemy();
    } else if (!hasUnit || !IsGadget(*target)) {
      finder.targetEnemy = target;
      nearest = distance;
      hasUnit = !IsGadget(*target);
    }
  }
}

int PC_AI::RangeOfTarget() const {
  const UnitData& hero = *unitCon->unitData;
  return unitCon->targetCon->CheckEnabledAttack(unitCon->targetCon->targetEnemy, hero.dashDis_MIN,
                                                hero.dashDis_MAX);
}

// Returns true once the conditions for the hold are met, even if the state BACKHOLD is refused.
// The caller then does nothing else in this frame. The target must not be null.
bool PC_AI::TryBackHold() {
  SceneObject& target = *unitCon->targetCon->targetEnemy;
  const auto monster = target.GetAbove<BattleAttribute>();
  const auto unit = monster && monster->canBackHold ? monster->Object().Get<UnitData>() : nullptr;
  if (!unit || !unit->FindStateAttribute(StateAttribute::STUN)) return false;
  if (!GameOption::instance || !GameOption::instance->isBattleCatch) return false;
  unitCon->backHoldTarget = target.Find("BodyCollider");
  // A refused hold must not leave its target behind in the controller.
  if (!unitCon->stateMgr->SetState(BACKHOLD)) unitCon->backHoldTarget = {};
  return true;
}

void PC_AI::DecideAttackType() {
  if (!BeginsSkill()) AttackAction();
}

bool PC_AI::BeginsSkill() {
  if (!isUseSkill || IsGadget(*unitCon->targetCon->targetEnemy)) return false;
  const std::array rates{SkillRate_A, SkillRate_B, SkillRate_C, SkillRate_D, SkillRate_E};
  // The search itself triggers the skill: any_of stops at the first one whose roll succeeds and
  // whose button SkillAction presses. Skills earlier in the list therefore get their chance first.
  return std::ranges::any_of(listPossibleSkill, [&](E_PC_State skill) {
    const auto slot = static_cast<std::size_t>(std::ranges::find(slotStates, skill) - slotStates);
    return Random(0, 100) <= rates.at(slot) && SkillAction(slot);
  });
}

bool PC_AI::SkillAction(std::size_t slot) {
  const UnitData& hero = *unitCon->unitData;
  // The slot's normal and special skill must both have cooled down. Returning false lets
  // BeginsSkill try the next skill.
  for (const std::int32_t skill : {hero.skill_ID[slot], hero.special_skillID[slot]}) {
    if (hero.GetRemainCoolTime(std::to_string(skill)) != 0) return false;
  }
  if (OnlyHeals(hero.skill_ID[slot]) && !HisSideNeedsHealing(*unitCon)) return false;
  unitCon->BtnEventSkill(static_cast<int>(slot));
  return true;
}

void PC_AI::AttackAction() {
  if (!isAttackingByAI) StartRoutine(AttackSequence(unitCon->targetCon->targetEnemy));
}

Routine PC_AI::AttackSequence(Ref<SceneObject> target) {
  EnableNavigation(false);
  isAttackingByAI = true;
  const auto finder = unitCon->targetCon;
  for (int check = 0; finder->targetEnemy && !unitCon->isInputAction; ++check) {
    if (finder->targetEnemy != target) {
      StartRoutine(Pause(attackCheckSeconds, IDLE));
      break;
    }
    // The first check is exempt, because the state is only requested below.
    if (check > 0 && unitCon->stateMgr->state != ATTACK) break;
    if (check == 0) {
      unitCon->stateMgr->SetState(ATTACK);
    } else {
      finder->UpdateCharacterDirection();
    }
    if (check == attackChecks) break;
    co_await Seconds(attackCheckSeconds);
  }
  // The loop is left with break rather than co_return, so that this line is reached and OnFrame
  // can decide again.
  isAttackingByAI = false;
}

Routine PC_AI::Pause(float waitTime, E_PC_State state) {
  isEvent = true;
  if (state != NONE) unitCon->stateMgr->SetState(state);
  co_await Seconds(waitTime);
  if (waitTime >= 0) isEvent = false;
}

void PC_AI::WalkToTarget(Ref<SceneObject> compulsionTarget) {
  if (isArrive) return;
  targetMove = compulsionTarget;
  if (!targetMove) UpdateMoveTarget();
  if (!targetMove) return StandStill();
  // The margin of 0.2 lets the hero arrive slightly before the agent's own stopping distance. With
  // a stopping distance of 1 he walks while he is more than 1.2 away.
  if (glm::distance(Object().Position(), targetMove->Position()) - moveStopDistance > originalStopDistance)
    return WalkTo(targetMove->Position());
  StandStill();
  if (compulsionTarget) isArrive = true;
}

void PC_AI::ChaseAction() {
  if (const auto target = unitCon->targetCon->targetEnemy) WalkTo(target->Position());
}

void PC_AI::StandStill() {
  EnableNavigation(false);
  unitCon->stateMgr->SetState(IDLE);
}

void PC_AI::WalkTo(const Vec3& place) {
  // The agent is switched on before it gets its destination, because it loses its path when it is
  // switched off.
  EnableNavigation(true);
  if (unitCon->nav && unitCon->nav->OnMesh()) unitCon->nav->GoTo(place);
  unitCon->UpdateForwardDirection();
  unitCon->stateMgr->SetState(MOVE);
}

void PC_AI::UpdateMoveTarget() {
  targetMove = FightDirector::instance ? FightDirector::instance->destMoveTarget : nullptr;
}

// Switches the hero's agent on or off. An agent that is switched off forgets its path.
void PC_AI::EnableNavigation(bool isActive) {
  // The controller may have no agent yet, so the search is repeated here.
  if (!unitCon->nav) InitNevi();
  if (unitCon->nav) unitCon->nav->SetEnabled(isActive);
}
