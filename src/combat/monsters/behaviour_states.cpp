/*
 * Decides what monsters and towers do from frame to frame: wait, chase, circle, attack, use a
 * skill or flee. Most states compare the distance to the target with the limits in battleAttribute
 * and then call ChangeState, or start an animation and leave once it has played through. TryAttack
 * and TrySkill are shared by the hunting states and check the cooldown counters on the controller,
 * which therefore outlast a change of state. States that alter the speed of the agent or the
 * animator put it back when they end.
 */
#include "combat/monsters/behaviour_states.h"

#include "combat/units/unit_detect_area.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/random_point.h"
#include "engine/physics/mover.h"
#include "engine/physics/physics.h"
#include "tables/rows/skill_tables.h"

using enum E_MonsterState;

namespace {

// Value of the animation parameter "State"; E_MonsterState has no state with this number.
constexpr int longAttackAnimation = 11;

// Keeps only the turn about the vertical axis. Dropping x and z shortens the quaternion, hence the
// normalization: (0.5, 0.5, 0.5, 0.5) in the order w, x, y, z becomes (0.5, 0, 0.5, 0) and then
// about (0.707, 0, 0.707, 0), a turn of 90 degrees.
Quat Upright(const Quat& rotation) {
  return Normalized(Quat(rotation.w, 0, rotation.y, 0));
}

} // namespace

// The counter holds the time since the last attack and is ready once it reaches the maximum. True
// means that the state has already changed, so the caller must not choose another one.
bool MonsterState_Hunting::TryAttack() const {
  if (controller().m_AttackCoolTime < controller().m_AttackMaxCoolTime) return false;
  controller().m_AttackCoolTime = 0;
  ChangeState(BATTLE_ATTACK);
  return true;
}

// True tells the caller that the turn is used up, false that it may try something else. A summon
// skill without a level row also returns true, so no ordinary attack replaces it.
bool MonsterState_Hunting::TrySkill(std::size_t slot, std::string_view caller) const {
  MonsterController& monster = controller();
  const MonsterSkillInfo* skill = monster.Skill(slot);
  if (!skill || monster.m_MonSkillCool < skill->skill_cool || monster.SkillToDie()) return false;
  const bool isLong = slot == MonsterController::longSkill;
  if (IsSummonSkill(skill->skill_id)) {
    const auto* level = FirstSkillLevelRow(skill->skill_id);
    if (!level) {
      LogMgr::LogWarning(LogEnum::Default, "[MonsterState_BattleIdle : {}] Not Found Skill Data. ID {}",
                         caller, skill->skill_id);
      return true;
    }
    // The monster uses the skill below a certain health. The tables give this limit in percent for short
    // skills, and as a fraction for long skills.
    const float health = unitData().GetHPUIGage() * (isLong ? 1.0f : 100.0f);
    // Example for a limit of 30 percent on a short skill: at a gauge of 0.5 the health is 50 and
    // the skill is refused, at 0.25 it is 25 and the skill is allowed. A long skill would have 0.3
    // in its table and compare it with 0.25 directly.
    if (level->status_value < health || monster.Summoned(slot) >= skill->summoncountMax) return false;
  } else if (!isLong && monster.IsBoss()) {
    // In the short slot, bosses only use summon skills.
    return false;
  }
  // Both slots share this counter, so using one skill also delays the other.
  monster.m_MonSkillCool = 0;
  ChangeState(isLong ? BATTLE_LONG_SKILL : BATTLE_SHORT_SKILL);
  return true;
}

void MonsterState_BattleIdle::ActivateState() {
  MonsterState_Abstract::ActivateState();
  UpdateDirection();
}

void MonsterState_BattleIdle::StateUpdate() {
  if (controller().IsDie) return ChangeState(DIE);
  if (!animator().In(hashData().stateIdle) || !target()) return;
  const float distance = TargetDistance();
  const bool boss = controller().IsBoss();
  // Bosses skip this limit and take up the chase from any distance.
  if (!boss && distance >= battleAttribute().chaseDistance) return;
  if (!boss && controller().IsBlowingUp()) return ChangeState(BATTLE_SHORT_SKILL);
  // A monster whose agent has no speed can't chase, so it changes to NONE instead. Bosses are not
  // tested for this.
  if (distance > battleAttribute().attackDistance)
    return ChangeState(boss || navMeshAgent().speed > 0 ? CHASE : NONE);
  if (!TrySkill(MonsterController::shortSkill, boss ? "BossAttackState" : "GenericAttackState")) TryAttack();
}

void MonsterState_Back::DeactivateState() {
  navMeshAgent().SetEnabled(false);
}

void MonsterState_Back::StateUpdate() {
  MonsterState_Abstract::StateUpdate();
  const MonsterHashData& names = hashData();
  // The left and right motions are checked too because MonsterState_BattleMove ends through this
  // method as well.
  if (PlayedThrough(names.stateBattleBack) || PlayedThrough(names.stateBattleLeft) ||
      PlayedThrough(names.stateBattleRight))
    ChangeState(IDLE);
}

void MonsterState_Back::Move() {
  controller().SlideTo(Object().Position() - Object().Forward() * Time().delta);
}

void MonsterState_BattleMove::ActivateState() {
  stepDirection = Random(0, 2) == 0 ? 1 : -1;
  constexpr int left = 26, right = 27; // values of the animation parameter "State"
  animator().Set(hashData().paramMainState, stepDirection > 0 ? left : right);
}

void MonsterState_BattleMove::StateUpdate() {
  Rotate();
  // Returns at once, so that the end of the motion can't request IDLE on top of CHASE.
  if (TargetDistance() >= battleAttribute().chaseDistance) return ChangeState(CHASE);
  MonsterState_Back::StateUpdate();
}

void MonsterState_BattleMove::Move() {
  if (!target()) return;
  const bool isNear = battleAttribute().attackType == E_Monster_Attack_Type::Short;
  const float speed = isNear ? 30 : 3; // degrees per second around the target
  const Vec3 centre = target()->Position(), offset = Object().Position() - centre;
  // Turning the offset about the target keeps the distance the same. At 30 degrees per second, a
  // frame of 0.02 seconds moves the monster 0.6 degrees along the circle.
  controller().SlideTo(centre + FromEuler(up * (speed * stepDirection * Time().delta)) * offset);
}

void MonsterState_Chase::ActivateState() {
  MonsterState_Abstract::ActivateState();
  // The usual speeds must be saved before ApplySlow changes them; DeactivateState restores them.
  speed = navMeshAgent().speed;
  animSpeed = animator().speed;
  navMeshAgent().SetEnabled(true);
  navMeshAgent().acceleration = 5;
  ApplySlow();
  controller().OldPosion = Object().Position();
  UpdateDirection();
}

void MonsterState_Chase::DeactivateState() {
  navMeshAgent().speed = speed;
  navMeshAgent().SetEnabled(false);
  animator().speed = animSpeed;
}

// Works from the saved speeds, not the current ones, so it can run on every update without adding
// up: a speed of 4 with a factor of 0.5 stays at 2.
void MonsterState_Chase::ApplySlow() const {
  navMeshAgent().speed = speed * SpeedFactor();
  animator().speed = animSpeed * SpeedFactor();
}

void MonsterState_Chase::StateUpdate() {
  ApplySlow();
  if (controller().IsBlowingUp()) return;
  const BattleAttribute& reach = battleAttribute();
  const float distance = TargetDistance();
  if (distance <= reach.attackDistance) {
    // The attack waits until the chase motion is really playing. If the cooldown isn't over, the
    // monster goes idle instead of pushing on into its target.
    if (animator().In(hashData().stateChase) && !TryAttack()) ChangeState(IDLE);
    return;
  }
  // Example with an attack distance of 2, a long skill distance of 8 and a chase distance of 10:
  // at 2.5 the monster just runs on, at 5 it tries the long skill and runs on if that is refused,
  // at 9 it runs on, and at 12 it gives up.
  if (distance > reach.attackDistance + 1 && distance <= reach.longskillDistance) {
    if (TrySkill(MonsterController::longSkill, "StateUpdate")) return;
  } else if (distance >= reach.chaseDistance) {
    return ChangeState(IDLE);
  }
  if (glm::distance(Object().Position(), controller().OldPosion) > 0.5f)
    controller().OldPosion = Object().Position();
  // Finding a path is slow. Only do it if the target has moved or there is no path.
  const Vec3 point = TargetPoint();
  if (glm::distance(navMeshAgent().Destination(), point) > 0.05f || navMeshAgent().Path().corners.empty())
    navMeshAgent().GoTo(point);
}

void MonsterState_Chase::StateHit(const Hit_Data& hitData) {
  TakeHit(hitData, {.rollsImmunity = true});
}

void MonsterState_Attack::Describe(Kind<MonsterState_Attack>& kind) {
  kind.Operation("AttackEffect", &MonsterState_Attack::AttackEffect);
  kind.Operation("PreEffect", &MonsterState_Attack::PreEffect);
  kind.Operation("AfterEffect", &MonsterState_Attack::AfterEffect);
}

void MonsterState_Attack::ActivateState() {
  const bool shoots = battleAttribute().attackType == E_Monster_Attack_Type::Long;
  animator().Set(hashData().paramMainState, shoots ? longAttackAnimation : static_cast<int>(BATTLE_ATTACK));
  animator().speed = SpeedFactor();
  UpdateDirection();
}

void MonsterState_Attack::DeactivateState() {
  animator().speed = 1;
}

void MonsterState_Attack::StateUpdate() {
  // Repeated on each update so that a slow which starts or ends during the attack takes effect.
  animator().speed = SpeedFactor();
  if (battleAttribute().attackRotation) Rotate();
  if (PlayedThrough(GetAttackTypeHash(battleAttribute().attackType))) ChangeState(IDLE);
}

void MonsterState_Attack::ShowEffect(EffectType type, Ref<SceneObject> place) const {
  if (place) controller().FetchEffect(type, place->Position(), place->Rotation(), true);
}

void MonsterState_Appear::StateUpdate() {
  if (PlayedThrough(hashData().stateAppear)) ChangeState(IDLE);
}

void MonsterState_Idle::StateUpdate() {
  if (TargetDistance() < battleAttribute().chaseDistance) ChangeState(CHASE);
}

void MonsterState_EscapeChase::ActivateState() {
  MonsterState_Abstract::ActivateState();
  animator().Set(hashData().paramChaseState, 1);
  navMeshAgent().SetEnabled(true);
  // Has to stay below the 0.3 at which StateUpdate counts the point as reached; otherwise the
  // agent could stop short and the state would not end.
  navMeshAgent().stoppingDistance = 0.1f;
  navMeshAgent().GoTo(FindFleePoint());
}

void MonsterState_EscapeChase::DeactivateState() {
  animator().Set(hashData().paramChaseState, 0);
  navMeshAgent().SetEnabled(false);
}

// Chooses a reachable point around the monster: away from the target if possible, otherwise to the side,
// otherwise past the target.
Vec3 MonsterState_EscapeChase::FindFleePoint() const {
  constexpr int tries = 16;
  // Lower limits for the cosine between the escape direction and straight away from the target:
  // within 60 degrees, within 90, and within about 143. Points beyond that lead almost straight at
  // the target and are dropped.
  constexpr std::array leastAway{0.5f, 0.0f, -0.8f};
  const Vec3 here = Object().Position();
  const Vec3 away = target() ? DirectionTo(target()->Position(), here) : Object().Forward();
  std::array<std::vector<Vec3>, leastAway.size()> byPriority;
  for (int turn = 0; turn < tries; ++turn) {
    // The 16 tries are 22.5 degrees apart, starting with straight away from the target, or
    // straight ahead if there is none.
    const Vec3 direction = FromEuler(up * (360.0f * static_cast<float>(turn) / tries)) * away;
    const auto point = NearestOnMesh(here + direction * 2.0f + RandomInUnitSphere(), 1, navMeshAgent().areas);
    // A partial path ends before the point, so the monster could never get there.
    if (!point || FindPath(here, *point, navMeshAgent().areas).state == PathState::Partial) continue;
    // The first limit that is met decides the list. A cosine of 0.2 fails 0.5 but passes 0.0, so
    // the point goes into the second list.
    const auto priority = std::ranges::find_if(
        leastAway, [&](float least) { return glm::dot(away, DirectionTo(here, *point)) >= least; });
    if (priority != leastAway.end()) byPriority[priority - leastAway.begin()].push_back(*point);
  }
  // A later list is only used if all earlier ones are empty; within a list the choice is random.
  for (const auto& points : byPriority) {
    if (!points.empty()) return points[Random(0, static_cast<int>(points.size()))];
  }
  // With the monster's own position as the goal, StateUpdate finds it already reached and returns
  // to IDLE.
  return here; // cornered
}

// The path must have at least two corners. StateUpdate makes sure of it by testing the size first
// in the same condition.
bool MonsterState_EscapeChase::TargetBlocks(const NavigationPath& path) const {
  const auto body = target() ? target()->Get<Mover>() : nullptr;
  if (!body) return false;
  const Vec3 direction = DirectionTo(path.corners[0], path.corners[1]);
  // Two parallel rays, one body radius to each side of the path, also find a target that stands
  // slightly off the line.
  const Vec3 side = glm::cross(up, direction) * body->radius, start = path.corners[0] + up * 0.5f;
  return CastRay({start + side, direction, 5}, *body) || CastRay({start - side, direction, 5}, *body);
}

void MonsterState_EscapeChase::StateUpdate() {
  const NavigationPath& path = navMeshAgent().Path();
  if (path.corners.size() < 2 || glm::distance(path.corners.back(), Object().Position()) < 0.3f ||
      TargetBlocks(path))
    ChangeState(IDLE);
}

void MonsterState_TowerAbstract::StateHit(const Hit_Data& hitData) {
  TakeHit(hitData, {.raceDamage = false});
}

void MonsterState_TowerIdle::ActivateState() {
  MonsterState_Abstract::ActivateState();
  LogMgr::Log(LogEnum::Default, "MonsterState_TowrIdle ActivateState");
  time = 0;
  stateMgr->IsActivate = true;
  if (battleAttribute().attackType == E_Monster_Attack_Type::None) return;
  effect = controller().FetchEffect(EffectType::TOWER_IDEL, Object().Position(),
                                    Upright(Object().LocalRotation()), false);
  if (effect) effect->SetParent(Object());
}

void MonsterState_TowerIdle::DeactivateState() {
  // The exchange empties the member, so the state keeps no hold on an effect it has given back.
  if (effect && EffectManager::instance)
    EffectManager::instance->Release(EffectType::TOWER_IDEL, std::exchange(effect, {}));
}

void MonsterState_TowerIdle::StateUpdate() {
  const auto& skills = controller().m_MySkillList;
  // The first skill's cooldown sets the pause between shots; without a skill, or with a cooldown
  // of 0, the tower waits 1.85 seconds.
  const float idleTime = !skills.empty() && skills[0].skill_cool > 0 ? skills[0].skill_cool : 1.85f;
  // The time keeps running while nobody is in range, so a tower that has waited long enough fires
  // as soon as a target appears.
  if (time >= idleTime && controller().detectArea->GetRandomTarget()) ChangeState(BATTLE_ATTACK);
  time += Time().delta;
}

void MonsterState_TowerAttack::ActivateState() {
  animator().Set(hashData().paramMainState, longAttackAnimation);
  LogMgr::Log(LogEnum::Default, "MonsterState_TowrAttack ActivateState");
  stateMgr->IsActivate = true;
  const MonsterSkillInfo* skill = controller().Skill(MonsterController::shortSkill);
  if (skill && SkillIsOfType(skill->skill_id, "tower_attack_long"))
    controller().FetchEffect(SkillEffectName(skill->skill_id), Object().Position(),
                             Upright(Object().LocalRotation()));
}

void MonsterState_TowerAttack::StateUpdate() {
  if (animator().NormalizedTime() >= 1) ChangeState(IDLE);
}
