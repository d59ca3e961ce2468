/*
 * Finds opponents for a unit and measures the gap between two bodies. The stage type decides who
 * counts: heroes in PVE, heroes and monsters in GUILD, and monsters elsewhere. SearchEnemy tells
 * whether there is anyone to fight, then FindNearEnemy compares the living candidates by
 * GetBetweenDistance. The choice is kept in targetEnemy, which UpdateCharacterDirection turns to,
 * while CheckEnabledAttack judges the range by the same gap.
 */
#include "combat/units/unit_target.h"

#include "combat/gadgets/gadget_controller.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "player/account/played_stage.h"

COMPONENT(UnitTarget);

namespace {

using Objects = std::vector<Ref<SceneObject>>;

bool InStage(E_StageEventType type) {
  return PlayedStage::type == type;
}

Objects ActiveMonsters() {
  return SpawnManager::instance ? SpawnManager::instance->GetActivateMonster() : Objects{};
}

// An object without a UnitController has no IsDie to ask, so it counts as living as long as it
// exists.
bool Lives(Ref<SceneObject> object) {
  const auto unit = object ? object->Get<UnitController>() : nullptr;
  return object && !(unit && unit->IsDie);
}

Ref<SceneObject> FirstLiving(const Objects& candidates) {
  const auto found = std::ranges::find_if(candidates, Lives);
  return found == candidates.end() ? nullptr : *found;
}

template <class Shape>
float ScaledRadius(const SceneObject& unit, Ref<Shape> shape) {
  // Only x is used, so the result fits units that are scaled evenly.
  return shape ? shape->radius * unit.LocalScale().x : 0;
}

// Looks for the agent below the unit first, then above it, and takes `otherwise` if there is none.
float WalkingRadius(const SceneObject& unit, float otherwise) {
  auto agent = unit.GetBelow<Agent>();
  if (!agent) agent = unit.GetAbove<Agent>();
  return agent ? agent->radius : otherwise;
}

} // namespace

Vec3 DirectionTo(const Vec3& from, const Vec3& to) {
  // Normalizing a vector of length 0 would divide by zero, so points that almost coincide give 0.
  return glm::distance(from, to) > 1e-5f ? glm::normalize(to - from) : Vec3(0);
}

void FaceOnGround(SceneObject& unit, const Vec3& point) {
  unit.SetRotation(LookRotation(OnGround(point - unit.Position()), unit.Rotation()));
}

void TurnAlong(SceneObject& unit, Vec2 direction) {
  unit.SetRotation(LookRotation({direction.x, 0, direction.y}, unit.Rotation()));
}

bool UnitTarget::IsEnemySide() const {
  const auto hero = Object().Get<PlayerUnitController2>();
  return hero && hero->isEnemy;
}

Objects UnitTarget::OpposingHeroes() const {
  // The flag is the side of the one who asks, not of the heroes wanted.
  return CharacterManager::instance ? CharacterManager::instance->GetActiveCharacter(IsEnemySide())
                                    : Objects{};
}

Ref<SceneObject> UnitTarget::SearchEnemy() const {
  const Objects monsters = ActiveMonsters();
  // In GUILD the enemy side goes for heroes, while the other side turns to them only when no
  // monsters are active.
  const bool fightsHeroes = InStage(E_StageEventType::PVE) ||
                            (InStage(E_StageEventType::GUILD) && (IsEnemySide() || monsters.empty()));
  return FirstLiving(fightsHeroes ? OpposingHeroes() : monsters);
}

Ref<SceneObject> UnitTarget::FindNearEnemy() const {
  const bool arena = InStage(E_StageEventType::PVE), war = InStage(E_StageEventType::GUILD);
  Objects candidates = arena || war ? OpposingHeroes() : Objects{};
  if (!arena && !(war && IsEnemySide())) std::ranges::copy(ActiveMonsters(), std::back_inserter(candidates));

  Ref<SceneObject> nearest;
  float best = 0;
  // Gaps of 5, 3 and 4 choose the second candidate. If two are equal, the earlier one stays.
  for (const auto& candidate : candidates) {
    if (!Lives(candidate)) continue;
    const float gap = GetBetweenDistance(candidate);
    if (nearest && (gap < 0 || gap >= best)) continue;
    nearest = candidate;
    best = gap;
  }
  return nearest;
}

float UnitTarget::GetBetweenDistance(Ref<SceneObject> target_) const {
  if (!target_) return -1;
  const SceneObject& target = *target_;
  const float distance = glm::distance(Object().Position(), target.Position());
  const float own = ScaledRadius(Object(), Object().Get<Mover>());
  const auto unit = target.Get<UnitData>();
  if (!unit) {
    if (!IsGadget(target) || !target.Get<GadgetController>()) return -1;
    return distance - own - ScaledRadius(target, target.Get<CapsuleCollider>());
  }

  float other = 0;
  if (unit->unitType == UnitDataType::PLAYER) {
    if (!target.Get<PlayerUnitController2>()) return -1;
    other = ScaledRadius(target, target.Get<Mover>());
  } else if (unit->unitType == UnitDataType::MONSTER) {
    const auto monster = target.Get<MonsterController>();
    if (!monster) return -1;
    other = ScaledRadius(target, monster->bodyCol);
  } else {
    // Units of other types are measured from centre to centre, with no radius taken off.
    return distance;
  }
  // Takes off the larger of the two sums, body radii or walking radii. At a distance of 5, with
  // bodies of 0.5 and 1 and agents of 0.8 and 0.9, the gap is 5 - 1.7 = 3.3. Bodies that overlap
  // give less than 0.
  return distance - std::max(own + other, WalkingRadius(Object(), own) + WalkingRadius(target, other));
}

// Both limits lie outside the range: with 1 and 3, a gap of 1 returns -1, 2 returns 0 and 3
// returns 1.
int UnitTarget::CheckEnabledAttack(Ref<SceneObject> enemy, float minDis, float maxDis) const {
  const float gap = GetBetweenDistance(enemy);
  if (gap <= minDis) return -1;
  return gap >= maxDis ? 1 : 0;
}

void UnitTarget::UpdateCharacterDirection() {
  if (targetEnemy) FaceOnGround(Object(), targetEnemy->Position());
}

// Also returns true for a target that doesn't belong in this stage, such as a monster in PVE or a
// gadget in PVE or GUILD, so that it is given up like a dead one.
bool UnitTarget::CheckDieTarget(Ref<SceneObject> tempTarget) {
  if (!tempTarget) return true;
  const bool arena = InStage(E_StageEventType::PVE), war = InStage(E_StageEventType::GUILD);
  if (const auto hero = tempTarget->Get<PlayerUnitController2>(); hero && (arena || war)) return hero->IsDie;
  if (const auto monster = tempTarget->Get<MonsterController>(); monster && !arena) return monster->IsDie;
  const auto gadget = tempTarget->Get<GadgetController>();
  return arena || war || !gadget || !gadget->m_Gadgetobject || gadget->m_Gadgetobject->isDie;
}
