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

// A link in the chain of an area: it does its work when it is activated, and then hands over.
class Event_Stage : public Component {
 public:
  static void Describe(Kind<Event_Stage>& kind);

  virtual void ActivateEvent() {}
  // Hides the object, which ends its routines.
  virtual void DeactivateEvent();
  // That monster has died; none when the event finishes itself.
  virtual void CheckFinishEvent(Ref<SceneObject> game_object_) = 0;
  // So many of that row of the stage's monsters. Only the events that fight answer.
  virtual void _SummonSpawnMonster(std::int32_t /*_index*/, int /*_count*/, MonsterController& /*_con*/) {}
  virtual E_EVENT_TYPE GetEventType() const = 0;

  Ref<Event_Stage> nextEventStage;
  Ref<StageArea> stageArea;

 protected:
  // Deactivates this event, and activates the next one or releases the area. An event hands over once: after
  // that this does nothing, and answers false.
  bool HandOver();
  void ReleaseArea() const;
  // For the guild war, whose rule decides the battle.
  static void ReportDeath(SceneObject& monster);

 private:
  bool handedOver = false;
};
