/*
 * Passes fight events to the area that is currently active, and keeps track of where the heroes
 * should go next. Areas and move targets get a reference to this object in OnCreate. An area
 * becomes current through SetArea, and from then on kills, summons and the event type are taken
 * from it.
 */
#include "stage/run/stage_manager.h"

#include "combat/monsters/monster_controller.h"
#include "core/helpers/ground.h"
#include "engine/physics/collider.h"
#include "stage/events/stage_area.h"

COMPONENT(StageManager);

void StageManager::Describe(Kind<StageManager>& kind) {
  kind.Member("noticedTag", &StageManager::tag); // not "tag", which is the tag of the object
  kind.Member("currentActiveArea", &StageManager::currentActiveArea);
}

void StageManager::OnCreate() {
  // Sets both pointers, so that code which knows only the base class reaches this object too.
  FightDirector::instance = instance = *this;
  for (const auto& area : Object().GetAllBelow<StageArea>()) area->stageMgr = *this;

  listMoveTarget = Object().GetAllBelow<MoveTargetArea>();
  std::ranges::sort(listMoveTarget, {}, [](const auto& target) { return target->targetNumber; });
  for (const auto& target : listMoveTarget) {
    target->stageMgr = *this;
    target->SetDestPosition();
  }
  // Must come after the sorting. -1 stands for "none reached yet" and selects the first target.
  UpdateMoveTarget(-1);
}

void StageManager::KillMonster(SceneObject& object) const {
  if (currentActiveArea) currentActiveArea->CheckFinishEvent(object);
}

void StageManager::SummonMonster(std::int32_t index, int count, MonsterController& con) const {
  if (!currentActiveArea) return;
  // Stored before the event runs, so that it is the position at the moment of the summons.
  con.OldPosion = con.Object().Position();
  currentActiveArea->SummonMonster(index, count, con);
}

E_EVENT_TYPE StageManager::GetCurrentEventType() const {
  return currentActiveArea ? currentActiveArea->GetCurrentEventType() : E_EVENT_TYPE::NONE;
}

// The events of one area run at a time, one after the other. So none of them ends the entrance of another
// when it resets `isShowEvent`.
bool StageManager::SetArea(StageArea& area) {
  // The lock also refuses the area that holds it, until `isAreaLock` is reset.
  if (isAreaLock) return false;
  isAreaLock = true;
  currentActiveArea = area;
  return true;
}

void StageManager::BossRaidActivate() const {
  if (const auto first = Object().GetBelow<StageArea>()) first->PlayEvent();
}

bool StageManager::Notices(const Collider& other) const {
  return HasTag(other.Object(), TagOf(tag));
}

void StageManager::UpdateMoveTarget(int currentIndex) {
  // The target's number is used as its position in the sorted list, so numbers must run 0, 1, 2
  // without gaps. With three targets, reaching 1 selects 2, and reaching 2 leaves no destination.
  destMoveTargetIndex = currentIndex + 1;
  destMoveTarget = {};
  if (destMoveTargetIndex < 0 || destMoveTargetIndex >= std::ssize(listMoveTarget)) return;
  destMoveTarget = listMoveTarget[static_cast<std::size_t>(destMoveTargetIndex)]->AllocateTargetPositon();
}

void StageManager::MoveTarget_EndArea() {
  if (!currentActiveArea || !currentActiveArea->endMoveTarget) return;
  isEndArea = true;
  endAreaTarget = AllocateTargetPositon(*currentActiveArea->endMoveTarget);
}

void StageManager::InitTarget_EndArea() {
  isEndArea = false;
  endAreaTarget = {};
}

SceneObject& StageManager::AllocateTargetPositon(SceneObject& trans) {
  constexpr float reach = 10;
  const Vec3 from = trans.Position();
  // Ground more than 10 below isn't found, and the object then stays where it is. An object at
  // height 5 over ground at 2 moves to 2.
  if (const auto ground = CastRayDown(from, reach)) trans.SetPosition({from.x, ground->point.y, from.z});
  return trans;
}
