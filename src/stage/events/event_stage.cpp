/*
 * Passes control along an area's chain of events: the finished event is hidden, then the next is
 * activated, or the area is released at the end.
 */
#include "stage/events/event_stage.h"

#include "core/helpers/log_mgr.h"
#include "hud/in_game_events.h"
#include "stage/events/stage_area.h"

void Event_Stage::Describe(Kind<Event_Stage>& kind) {
  kind.Member("nextEventStage", &Event_Stage::nextEventStage);
}

void Event_Stage::DeactivateEvent() {
  LogMgr::Log(LogEnum::Default, "Event_Stage DeactivateEvent, name : {}", Object().name);
  Object().SetActive(false);
}

bool Event_Stage::HandOver() {
  // Set before anything else, so a second call made during the handover cannot activate the next
  // event twice.
  if (std::exchange(handedOver, true)) return false;
  DeactivateEvent();
  if (nextEventStage) {
    stageArea->currentActiveEvent = nextEventStage;
    nextEventStage->ActivateEvent();
  } else {
    ReleaseArea();
  }
  return true;
}

void Event_Stage::ReleaseArea() const {
  stageArea->NotifyFinishEvent();
  stageArea->targetObject = {};
}

void Event_Stage::ReportDeath(SceneObject& monster) {
  PostInGameEvent<EventParamMonsterDie>(InGameEvent::MonsterDie).monster = monster;
}
