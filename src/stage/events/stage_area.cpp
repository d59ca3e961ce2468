/*
 * Starts a chain of stage events when a hero touches a trigger, and passes later reports of
 * monsters to the event that is current. The trigger asks the manager for permission first, then
 * switches its own collider off and activates the start event and the side events. The other
 * trigger reports its number to the manager and supplies a place for its marker. SetDestPosition
 * has to run before AllocateTargetPositon, which uses destPosition without a check.
 */
#include "stage/events/stage_area.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "combat/units/unit_data.h"
#include "engine/physics/collider.h"
#include "stage/run/stage_manager.h"
#include "ui/popups/alerts.h"

COMPONENT(StageArea);
COMPONENT(MoveTargetArea);

bool StageArea::IsHeroTransformed() {
  const auto team = CharacterManager::instance;
  return team && (team->IsCurrentChracterShimu() || team->IsCurrentCharacterDemonform());
}

// Returns true if the hero may start the flight. Only the player's own hero may. His partner waits at the
// edge. A fallen hero can't fly: the area would be used up, and he could never leave.
bool StageArea::MayFly(const SceneObject& hero) {
  const auto controller = hero.Get<UnitController>();
  if (controller && controller->IsDie) return false;
  const auto team = CharacterManager::instance;
  if (!team) return true;
  if (IsHeroTransformed()) {
    if (team->GetCurrentCharacter().Get() == &hero) ShowTooltipText("IDS_Stage_NoLeap");
    return false;
  }
  // Without a partner or unit data there is nobody to hold back, so the hero may fly.
  const auto* partner = team->GetCurrentSwapCharacterInfo();
  const auto unit = hero.Get<UnitData>();
  if (!partner || !unit || unit->unitId != partner->id) return true;
  team->StopAI(team->GetSwapCharacter());
  return false;
}

void StageArea::Describe(Kind<StageArea>& kind) {
  kind.Member("startEvent", &StageArea::startEvent);
  kind.Member("currentActiveEvent", &StageArea::currentActiveEvent);
  kind.Member("subEvents", &StageArea::subEvents);
  kind.Member("endMoveTarget", &StageArea::endMoveTarget);
}

void StageArea::OnCreate() {
  for (const auto& event : Object().GetAllBelow<Event_Stage>()) event->stageArea = *this;
  // Swaps a target trigger for its marker. This works only if SetDestPosition has already run for
  // that target; otherwise the reference stays as it was set.
  const auto target = endMoveTarget ? endMoveTarget->Get<MoveTargetArea>() : nullptr;
  if (target && target->destPosition) endMoveTarget = target->destPosition;
}

void StageArea::OnTriggerEnter(Collider& other) {
  if (!stageMgr || !stageMgr->Notices(other)) return;
  // Refuse before PlayEvent switches the collider off. The area then stays usable, and
  // OnTriggerStay asks again.
  if (startEvent->GetEventType() == E_EVENT_TYPE::FLYWALK && !MayFly(other.Object())) return;
  // Must be set before the chain starts, because the flight event reads it in ActivateEvent.
  targetObject = other.Object();
  PlayEvent();
}

void StageArea::PlayEvent() {
  // The event may be set already: two heroes may enter in the same step, and a chain may end while it starts.
  if (currentActiveEvent || !stageMgr || !stageMgr->SetArea(*this)) return;
  if (const auto volume = Object().Get<Collider>()) volume->SetEnabled(false);
  // Set before the start, because an event can finish inside ActivateEvent, and reports are
  // dropped while no event is current.
  currentActiveEvent = startEvent;
  startEvent->ActivateEvent();
  for (const auto& event : subEvents) {
    if (event) event->ActivateEvent();
  }
}

void StageArea::NotifyFinishEvent() const {
  stageMgr->isAreaLock = false;
}

void StageArea::CheckFinishEvent(Ref<SceneObject> gameObject) const {
  if (currentActiveEvent) currentActiveEvent->CheckFinishEvent(gameObject);
}

void StageArea::SummonMonster(std::int32_t index, int count, MonsterController& con) const {
  if (currentActiveEvent) currentActiveEvent->_SummonSpawnMonster(index, count, con);
}

E_EVENT_TYPE StageArea::GetCurrentEventType() const {
  return currentActiveEvent ? currentActiveEvent->GetEventType() : E_EVENT_TYPE::NONE;
}

void MoveTargetArea::Describe(Kind<MoveTargetArea>& kind) {
  kind.Member("targetNumber", &MoveTargetArea::targetNumber);
}

void MoveTargetArea::OnTriggerEnter(Collider& other) {
  if (stageMgr && stageMgr->Notices(other)) stageMgr->UpdateMoveTarget(targetNumber);
}

// Looks for the general name first, then for the numbered one, such as "DestPosition_3" for target
// 3. The trigger itself is the last resort, so destPosition is set afterwards in any case.
void MoveTargetArea::SetDestPosition() {
  destPosition = Object().Find("DestPosition");
  if (!destPosition) destPosition = Object().Find(fmt::format("DestPosition_{}", targetNumber));
  if (!destPosition) destPosition = Object();
}

SceneObject& MoveTargetArea::AllocateTargetPositon() {
  // The exchange returns the old flag: false on the first call, which places the marker, and true
  // on later calls, which leave it alone.
  if (!std::exchange(isAllocate, true)) StageManager::AllocateTargetPositon(*destPosition);
  return *destPosition;
}
