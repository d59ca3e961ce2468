/*
 * Finds out through trigger events whom an attack, a throw or a monster's body touches, and reacts
 * to it. NormalAttackCollider is armed by one of its two initialisers and strikes later from a
 * routine. ThrowHitArea knocks monsters out on contact while it is thrown in a stage, and
 * otherwise collects them until CheckAreaAttack. It keeps references in stages and ids in fields.
 * CheckCollider counts the heroes inside a monster and switches the monster's body between solid
 * and trigger.
 */
#include "combat/units/hit_colliders.h"

#include "combat/fight_field.h"
#include "combat/fight_teacher.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_state.h"
#include "combat/units/hit_object.h"
#include "combat/units/unit_area.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"

COMPONENT(NormalAttackCollider);
COMPONENT(ThrowHitArea);
COMPONENT(ThrowHitArea_Tutorial);
COMPONENT(CheckCollider);
COMPONENT(HitObject);

namespace {

// Returns null if there is no field, the unit isn't in it or it isn't a hero of this type.
Ref<PlayerUnitController2> FieldHero(std::uint32_t objectID) {
  const auto unit = FightField::instance ? FightField::instance->GetTarget(objectID) : nullptr;
  return unit ? unit->Get<PlayerUnitController2>() : nullptr;
}

// Returns the server's id of the monster, or 0 if the body belongs to no monster.
std::uint32_t MonsterIdOf(const Collider& body) {
  const auto unit = body.Object().GetAbove<UnitController>();
  return unit ? unit->FieldMonsterID() : 0;
}

} // namespace

void NormalAttackCollider::OnTriggerEnter(Collider& other) {
  if (collects && HasTag(other.Object(), targetTag)) ListOnce(lst_targets, other.Object());
}

void NormalAttackCollider::OnTriggerExit(Collider& other) {
  std::erase(lst_targets, Ref<SceneObject>(other.Object()));
}

// Prepares a strike and stops one that still waits, so that the two don't both hit. If the capsule
// is missing or the object is hidden, it changes nothing, and a waiting strike goes on.
bool NormalAttackCollider::Arm(std::string_view tag, float delay) {
  const auto capsule = Object().Get<CapsuleCollider>();
  if (!capsule || !Object().Shown()) return false;
  strike.Stop();
  targetTag = tag;
  delayDamTime = delay;
  hitTime = 0;
  capsule->SetEnabled(true);
  return true;
}

void NormalAttackCollider::Initialize_Single(const Hit_Data& hitData, std::string_view targetTag_,
                                             float delayDamageTime) {
  if (!Arm(targetTag_, delayDamageTime)) return;
  hitdata = hitData;
  collects = true;
  // With an empty tag no routine starts, so nothing is hit and the capsule stays enabled.
  if (!targetTag.empty()) strike = StartRoutine(SingleUpdate());
}

void NormalAttackCollider::Initalize_MMO(std::string_view targetTag, float delayDamageTime, int,
                                         std::uint32_t ownerObjectID_) {
  if (!Arm(targetTag, delayDamageTime)) return;
  ownerObjectID = ownerObjectID_;
  collects = false;
  if (FieldHero(ownerObjectID)) strike = StartRoutine(UpdateMMO());
}

// Adds the frame's time before it compares. With a delay of 0.05 and frames of 0.02 seconds it
// waits at 0.02 and 0.04, and goes on at 0.06.
Routine NormalAttackCollider::Delay() {
  while ((hitTime += Time().delta) <= delayDamTime) co_await NextFrame();
}

Routine NormalAttackCollider::SingleUpdate() {
  co_await Delay();
  // Empties the list before the hits go out, so that exit events during them can't disturb the
  // sending and no target stays listed for the next strike.
  SendHits(std::exchange(lst_targets, {}), hitdata);
  Object().Get<CapsuleCollider>()->SetEnabled(false);
}

Routine NormalAttackCollider::UpdateMMO() {
  // An empty tag means a strike without delay.
  if (!targetTag.empty()) co_await Delay();
  targetTag.clear();
  // Looks the owner up again, because he may have left the field during the delay.
  if (const auto owner = FieldHero(ownerObjectID)) owner->NormalAttackStrike();
}

void ThrowHitArea::OnCreate() {
  inField = GlobalUtil::GetCheckWorldmap();
}

void ThrowHitArea::OnTriggerEnter(Collider& other) {
  const auto owner = Object().Parent();
  // Ignores bodies below the area's own parent, or the carrying unit would be treated as its own
  // target.
  if (other.Object().tag != "Enemy" || (owner && other.Object().IsBelow(*owner))) return;
  inField ? MMOTriggerEnter(other) : SingleTriggerEnter(other);
}

void ThrowHitArea::OnTriggerExit(Collider& other) {
  if (other.Object().tag == "Enemy") inField ? MMOTriggerExit(other) : SingleTriggerExit(other);
}

void ThrowHitArea::TargetClear() {
  lst_targets.clear();
  lst_networkTarget.clear();
}

// An owner without an Animator counts as alive.
bool ThrowHitArea::OwnerIsDead() const {
  const auto animator = Object().GetAbove<Animator>();
  return animator && animator->Get("State") == static_cast<int>(E_MonsterState::DIE);
}

void ThrowHitArea::KnockOut(SceneObject& target) {
  // Until SetUnitData has supplied an object, there is no hit to send.
  if (!HitunitData.obj) return;
  HitunitData.isKnock = Knock::out;
  SendHit(target, HitunitData);
}

void ThrowHitArea::SingleTriggerEnter(Collider& col) {
  if (!isThrow) return ListOnce(lst_targets, col.Object());
  if (!OwnerIsDead()) KnockOut(col.Object());
}

void ThrowHitArea::SingleTriggerExit(Collider& col) {
  std::erase(lst_targets, Ref<SceneObject>(col.Object()));
}

void ThrowHitArea::SingleCheckAreaAttack() {
  if (OwnerIsDead()) return;
  // Takes the list out first, so that each monster is knocked out once. If the owner is dead, the
  // list stays as it is.
  for (const auto& target : std::exchange(lst_targets, {})) {
    if (target) KnockOut(*target);
  }
}

void ThrowHitArea::MMOTriggerEnter(Collider& col) {
  const std::uint32_t monster = MonsterIdOf(col);
  // The id 0 stands for a body without a monster and must not get into the list.
  if (monster != 0 && !isThrow && std::ranges::count(lst_networkTarget, monster) == 0)
    lst_networkTarget.push_back(monster);
}

void ThrowHitArea::MMOTriggerExit(Collider& col) {
  std::erase(lst_networkTarget, MonsterIdOf(col));
}

void ThrowHitArea::MMOCheckAreaAttack() {
  if (!OwnerIsDead()) lst_networkTarget.clear();
}

void ThrowHitArea_Tutorial::OnTriggerStay(Collider& other) {
  constexpr float grabRange = 1.2f;
  const auto tutorial = FightTeacher::Running();
  if (!tutorial || other.Object().tag != "Player") return;
  glm::distance(Object().Position(), other.Object().Position()) < grabRange ? tutorial->GrabRangeIn()
                                                                            : tutorial->GrabRangeOut();
}

void ThrowHitArea_Tutorial::OnDisable() {
  // A disabled trigger sends no more stay events, so the tutorial would otherwise go on assuming
  // that the hero is in range.
  if (const auto tutorial = FightTeacher::Running()) tutorial->GrabRangeOut();
}

void CheckCollider::OnTriggerEnter(Collider& other) {
  const auto unit = HasTag(other.Object(), "player") ? other.Object().Get<UnitData>() : nullptr;
  if (!unit || !unit->IsHero()) return;
  ListOnce(heroesInside, other.Object());
  UpdateOwner();
}

void CheckCollider::OnTriggerExit(Collider& other) {
  if (std::erase(heroesInside, Ref<SceneObject>(other.Object())) > 0) UpdateOwner();
}

// Removes hidden heroes from the list, because they get no exit event.
void CheckCollider::OnPhysicsStep() {
  const auto isHidden = [](Ref<SceneObject> hero) { return !hero || !hero->Shown(); };
  if (std::erase_if(heroesInside, isHidden) > 0) UpdateOwner();
}

void CheckCollider::OnDisable() {
  // The list must be empty before UpdateOwner counts it. Then the monster's body becomes solid
  // again.
  if (!std::exchange(heroesInside, {}).empty()) UpdateOwner();
}

void CheckCollider::UpdateOwner() const {
  const auto owner = Object().Parent();
  if (!owner) return;
  const auto monster = owner->Get<UnitController>();
  if (!monster || !monster->LetsHeroesOut()) return;
  monster->ColliderCheck = checkcount() > 0;
  // A trigger body lets heroes through, so it is one exactly while somebody is inside.
  if (monster->bodyCol) monster->bodyCol->trigger = monster->ColliderCheck;
}

// Forgets the heroes inside but leaves the body a trigger, although ColliderCheck is false. The
// body becomes solid when UpdateOwner next runs with an empty list.
void CheckCollider::CheckCountReset(Ref<UnitController> worldMon) {
  if (!worldMon) return;
  if (const auto capsule = Object().Get<CapsuleCollider>()) capsule->trigger = true;
  heroesInside.clear();
  worldMon->ColliderCheck = false;
  if (worldMon->bodyCol) worldMon->bodyCol->trigger = true;
}

void HitObject::Describe(Kind<HitObject>& kind) {
  kind.Extends<GadgetObject>();
  kind.Member("m_MaxHitCount", &HitObject::m_MaxHitCount);
}
