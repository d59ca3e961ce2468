#pragma once
#include "engine/scene/object.h"

class MonsterController;
class StageArea;

enum class E_EVENT_TYPE : std::int32_t {
  NONE,
  SPAWN,
  BOSS,
  DOOR_OPEN,
  DOOR_CLOSE,
  FINISH,
  FLYWALK,
  SEALSTONE_SPAWN,
  WAVE,
  CONVERSATION,
  TUTORIAL
};

// One event in the chain of a stage's area. It does its work when it is activated, and then activates the
// next event.
class Event_Stage : public Component {
 public:
  static void Describe(Kind<Event_Stage>& kind);

  virtual void ActivateEvent() {}
  // Hides the event's object, which also ends its routines.
  virtual void DeactivateEvent();
  // Called when a monster has died, or with null when the event finishes itself.
  virtual void CheckFinishEvent(Ref<SceneObject> gameObject) = 0;
  // Summons that many monsters of that row of the stage. Only events with fights do this.
  virtual void _SummonSpawnMonster(std::int32_t /*_index*/, int /*_count*/, MonsterController& /*_con*/) {}
  virtual E_EVENT_TYPE GetEventType() const = 0;

  Ref<Event_Stage> nextEventStage;
  Ref<StageArea> stageArea;

 protected:
  // Deactivates this event, and activates the next one or releases the area. This happens only once: later
  // calls do nothing and return false.
  bool HandOver();
  void ReleaseArea() const;
  // Reports the death to the guild war, whose rule decides when the battle ends.
  static void ReportDeath(SceneObject& monster);

 private:
  bool handedOver = false;
};
