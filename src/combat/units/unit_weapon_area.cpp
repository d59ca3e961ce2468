/*
 * Keeps lst_target, the list of what is inside a unit's attack area, and chooses targets from it.
 * Entries come and go through the trigger handlers, which the physics call and which
 * CheckByDistance also calls at intervals with its own measurements. Between clean-ups the list
 * may hold objects that are dead, hidden or gone, so the choosing methods first run UpdateTargets
 * or UpdateTargets_World. GetTargets then narrows the list by angle without changing it.
 */
#include "combat/units/unit_weapon_area.h"

#include "combat/fight_field.h"
#include "combat/gadgets/gadget_controller.h"
#include "combat/heroes/pc_state.h"
#include "combat/monsters/monster_state.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/helpers/nearest.h"
#include "core/settings/present_region.h"
#include "engine/animation/animator.h"
#include "engine/physics/mover.h"
#include "player/stats/battle_attribute.h"

COMPONENT(UnitWeaponArea);

namespace {

constexpr int stepsBetweenChecks = 10;
constexpr float alwaysInReach = 0.5f; // metres; nearer targets are hit at any angle
constexpr float angleTolerance = 0.001f; // degrees, so that rounding doesn't exclude a target at the edge

bool IsHittableGadget(const SceneObject& object) {
  const auto gadget = object.Get<GadgetController>();
  return gadget && gadget->m_Gadgetobject &&
         gadget->m_Gadgetobject->gadgetInfo.type == E_GadgetType::HITOBJECT;
}

template <class Shape>
float RadiusOf(Ref<Shape> shape) {
  return shape ? shape->radius : 0;
}

bool IsTower(const SceneObject& target) {
  const auto attribute = target.GetAbove<BattleAttribute>();
  return attribute && attribute->monsterType == MonsterType::TOWER;
}

bool InTheSafeZone(const Vec3& place) {
  return GlobalUtil::IsSafeZone(PresentRegion(), place);
}

// Returns the distance from a point to the candidate's body. Returns `nullopt` if the hero may not attack the
// candidate from there.
std::optional<float> HuntingGap(const Vec3& from, const SceneObject& candidate, const UnitData& unit) {
  const bool hero = unit.unitType == UnitDataType::PLAYER;
  if (unit.hp <= 0 || IsGadget(candidate)) return std::nullopt;
  // A safe zone protects heroes on either end: the attacker's place counts as well as the
  // candidate's.
  if (hero && (InTheSafeZone(from) || InTheSafeZone(candidate.Position()))) return std::nullopt;
  // Heroes and monsters number their animator states differently, so the value for death depends
  // on the type.
  const int deadState = hero ? static_cast<int>(E_PC_State::DIE) : static_cast<int>(E_MonsterState::DIE);
  if (const auto animator = candidate.GetAbove<Animator>(); animator && animator->Get("State") == deadState)
    return std::nullopt;

  const float distance = glm::distance(from, candidate.Position());
  if (hero) return distance - RadiusOf(unit.Object().Get<Mover>());
  const bool monster = unit.unitType == UnitDataType::MONSTER || unit.unitType == UnitDataType::BOSS;
  // A unit of another type gets a gap of 0, as if it were touching.
  return monster ? distance - RadiusOf(candidate.GetBelow<CapsuleCollider>()) : 0;
}

// Returns a value for the order of targets. The hero attacks the target with the highest value first.
float Preference(AutoHuntingFindTarget rule, float gap, float health) {
  // Where less is better the value is negated, so that one comparison serves each rule. With NEAR,
  // gaps of 3 and 8 become -3 and -8, and the nearer target wins.
  switch (rule) {
    case AutoHuntingFindTarget::NEAR:
      return -gap;
    case AutoHuntingFindTarget::FAR:
      return gap;
    case AutoHuntingFindTarget::HP_LESS:
      return -health;
    case AutoHuntingFindTarget::HP_MORE:
      return health;
  }
  // This lies below the starting value of the search, so an unknown rule chooses nobody.
  return -std::numeric_limits<float>::infinity();
}

} // namespace

void UnitWeaponArea::OnCreate() {
  col = Object().Get<SphereCollider>();
}

void UnitWeaponArea::SetTriggerRadius(float radius) {
  // Looks the sphere up instead of using `col`, so it also works before OnCreate.
  if (const auto sphere = Object().Get<SphereCollider>()) sphere->radius = radius;
}

Vec3 UnitWeaponArea::UnitPosition() const {
  const auto unit = Object().Parent();
  return unit ? unit->Position() : Object().Position();
}

// Gadgets are collected only while the area aims at the same tag as its unit, or at ENEMY if there
// is no UnitData on this object.
bool UnitWeaponArea::CollectsGadgets() const {
  const auto unit = Object().Get<UnitData>();
  return targetTag == (unit ? unit->targetTag : E_TagDefine::ENEMY);
}

void UnitWeaponArea::OnTriggerEnter(Collider& other) {
  SceneObject& object = other.Object();
  // The physics and CheckByDistance can both report the same object, so it must be listed only
  // once.
  if (HasTag(object, targetTagString()) ||
      (IsGadget(object) && CollectsGadgets() && IsHittableGadget(object)))
    ListOnce(lst_target, object);
}

void UnitWeaponArea::OnTriggerExit(Collider& other) {
  SceneObject& object = other.Object();
  // Doesn't ask whether the gadget can still be hit. Otherwise one that had changed since it
  // entered would stay in the list.
  if (HasTag(object, targetTagString()) || (IsGadget(object) && CollectsGadgets())) RemoveTarget(object);
}

void UnitWeaponArea::OnPhysicsStep() {
  // The counter runs from 0 to 9 and the check follows when it returns to 0, so once in ten steps.
  fixedUpdateCount = (fixedUpdateCount + 1) % stepsBetweenChecks;
  if (fixedUpdateCount == 0) CheckByDistance();
}

// Passes each body to the enter or exit handler by its distance, so the tag tests there still
// decide who is listed. A tower of radius 3 at a distance of 11 counts as 8 away, and so is inside
// an area of 9.
void UnitWeaponArea::CheckByDistance() {
  const Vec3 centre = UnitPosition();
  const auto check = [&](const SceneObject& unit, Ref<Collider> body, float width = 0) {
    if (!body) return;
    glm::distance(centre, unit.Position()) - width < GetTargetDetectAreaRadius() ? OnTriggerEnter(*body)
                                                                                 : OnTriggerExit(*body);
  };
  // Measure to the wall of a tower, because towers are wide.
  const auto checkMonster = [&](Ref<SceneObject> monster) {
    // Hidden monsters are passed over here. They leave the list in UpdateTargets or
    // UpdateTargets_World.
    const auto child = monster && monster->Shown() ? monster->Find("BodyCollider") : nullptr;
    if (!child) return;
    const auto body = child->Get<CapsuleCollider>();
    check(*monster, body, IsTower(*monster) ? RadiusOf(body) : 0);
  };

  // Only look for monsters if this unit attacks them. Monsters skip this slow search, because there are many
  // of them.
  if (targetTag != E_TagDefine::PLAYER) {
    std::ranges::for_each(GlobalUtil::GetActiveMonster(), checkMonster);
    // The pool is searched for by name only until it is found. Its monsters are two levels down,
    // inside groups.
    if (!monsterPool) monsterPool = FindObject("Pool_Monster");
    for (std::size_t group = 0; monsterPool && group < monsterPool->ChildCount(); ++group)
      std::ranges::for_each(monsterPool->Child(group).Children(), checkMonster);
  }
  if (!CharacterManager::instance) return;
  // Go through the heroes of both sides, because the handlers pick out the right ones by tag.
  for (const bool askerIsEnemy : {true, false}) {
    for (const auto& hero : CharacterManager::instance->GetActiveCharacter(askerIsEnemy))
      check(*hero, hero->GetBelow<Mover>());
  }
}

std::vector<Ref<SceneObject>> UnitWeaponArea::GetTargets(float angle) const {
  std::vector<Ref<SceneObject>> targets;
  for (const auto& target : lst_target) {
    if (!target) continue;
    const Vec3 way = target->Position() - UnitPosition();
    // `angle` is the whole width of the cone: 90 allows 45 degrees to each side, and 360 lets
    // everything through.
    if (glm::length(way) < alwaysInReach || Angle(way, Object().Forward()) <= angle / 2 + angleTolerance)
      targets.push_back(target);
  }
  return targets;
}

// The angle is seen from the unit, but the distance is measured from `centerPos`. Targets exactly
// at either limit are kept.
std::vector<Ref<SceneObject>> UnitWeaponArea::GetTargets(float angle, const Vec3& centerPos,
                                                         float distanceFrom, float distanceTo) const {
  auto targets = GetTargets(angle);
  std::erase_if(targets, [&](Ref<SceneObject> target) {
    const float distance = glm::distance(centerPos, target->Position());
    return distance < distanceFrom || distance > distanceTo;
  });
  return targets;
}

// Looks at the list as it stands, which may be out of date. FindTarget cleans it up first.
bool UnitWeaponArea::CheckTarget(Ref<SceneObject> target) const {
  return target && std::ranges::find(lst_target, target) != lst_target.end();
}

bool UnitWeaponArea::FindTarget(Ref<SceneObject> target) {
  UpdateTargets_World();
  return CheckTarget(target);
}

Ref<SceneObject> UnitWeaponArea::GetShortDistanceTargetTransform(const Vec3& pos, float angle) {
  UpdateTargets();
  return Nearest(pos, GetTargetDetectAreaRadius(), GetTargets(angle),
                 [](Ref<SceneObject> target) { return IsGadget(*target) ? nullptr : target; });
}

Ref<SceneObject> UnitWeaponArea::GetShortDistanceTargetTransform(const SceneObject& t, float angle) {
  return GetShortDistanceTargetTransform(t.Position(), angle);
}

Ref<SceneObject> UnitWeaponArea::GetShortDistanceTargetTransform_World(
    const Vec3& pos, float angle, AutoHuntingFindTarget autoHuntingFindTargetType) {
  UpdateTargets_World();
  Ref<SceneObject> chosen;
  float best = std::numeric_limits<float>::lowest();
  for (const auto& candidate : GetTargets(angle)) {
    const auto unit = candidate->GetAbove<UnitData>();
    // Compare the object that holds the UnitData, because the listed target may be a child of it.
    if (!unit || excludedTarget.Get() == &unit->Object()) continue;
    const auto gap = HuntingGap(pos, *candidate, *unit);
    if (!gap || *gap >= GetTargetDetectAreaRadius()) continue;
    // Bodies that overlap have a gap below 0. They are treated as touching, so that a deeper
    // overlap gives no advantage.
    const float preference = Preference(autoHuntingFindTargetType, std::max(*gap, 0.0f), unit->GetHPUIGage());
    // On a tie the later candidate replaces the earlier one.
    if (preference < best) continue;
    chosen = candidate;
    best = preference;
  }
  return chosen;
}

Ref<SceneObject> UnitWeaponArea::GetShortDistanceTargetTransform_World(
    const SceneObject& t, AutoHuntingFindTarget autoHuntingFindTargetType) {
  return GetShortDistanceTargetTransform_World(t.Position(), 360, autoHuntingFindTargetType);
}

// A tower straight ahead comes before nearer targets, whatever the angle. Only without one does
// the nearest target within the angle count.
Ref<SceneObject> UnitWeaponArea::ChooseTarget(float angle) {
  constexpr float aside = 1.2f; // metres by which the middle of the tower may be off the unit's direction
  UpdateTargets();
  const Vec3 here = UnitPosition(), ahead = Object().Forward();
  const auto isFacedTower = [&](const Ref<SceneObject>& target) {
    const Vec3 way = target->Position() - here;
    const float far = glm::dot(way, ahead);
    // `far` is the distance along the unit's direction, and what remains of `way` is the offset to
    // the side. A tower 5 metres ahead and 1 to the side is faced, but at 1.3 to the side it
    // isn't.
    return far > 0 && glm::length(way - ahead * far) < aside && IsTower(*target);
  };
  const auto tower = std::ranges::find_if(lst_target, isFacedTower);
  return tower == lst_target.end() ? GetShortDistanceTargetTransform(here, angle) : *tower;
}

void UnitWeaponArea::UpdateTargets() {
  std::erase_if(lst_target,
                [](Ref<SceneObject> target) { return !target || !target->Shown() || IsDeadUnit(*target); });
}

// Unlike UpdateTargets, leaves it to the FightField to say who is out of play. Without a field,
// only missing and hidden targets are dropped.
void UnitWeaponArea::UpdateTargets_World() {
  const auto field = FightField::instance;
  std::erase_if(lst_target, [&](Ref<SceneObject> target) {
    return !target || !target->Shown() || (field && field->IsOutOfPlay(target));
  });
}

void UnitWeaponArea::TargetTriggerOff() {
  if (targetTag == E_TagDefine::ENEMY) UpdateTargets();
}

void UnitWeaponArea::ClearTargets_OutOfRange() {
  std::erase_if(lst_target, [&](Ref<SceneObject> target) {
    return !target || glm::distance(UnitPosition(), target->Position()) > GetTargetDetectAreaRadius();
  });
  // RestartCollider uses `col` without a test and runs on this object, so both conditions are
  // checked here.
  if (col && Object().Shown()) StartRoutine(RestartCollider());
}

// Restarts the collider, so that the physics report everything inside it again.
Routine UnitWeaponArea::RestartCollider() {
  col->SetEnabled(false);
  co_await EndOfFrame();
  col->SetEnabled(true);
}
