#pragma once
#include "stage/events/event_stage.h"

class StageManager;

// A trigger that fires once: it starts its chain of events, and holds the manager's lock until that ends.
class StageArea : public Component {
 public:
  static void Describe(Kind<StageArea>& kind);
  void OnCreate() override;
  void OnTriggerEnter(Collider& other) override;
  // An area in which the hero waits fires as soon as the lock is free.
  void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }

  void PlayEvent();
  void NotifyFinishEvent() const;

  // For the current event.
  void CheckFinishEvent(Ref<SceneObject> game_object_) const;
  void SummonMonster(std::int32_t _index, int _count, MonsterController& _con) const;
  E_EVENT_TYPE GetCurrentEventType() const;

  Ref<Event_Stage> startEvent;
  std::vector<Ref<Event_Stage>> subEvents; // start with it, and hear of no monster
  Ref<SceneObject> endMoveTarget; // where the heroes walk while its door opens
  Ref<StageManager> stageMgr;
  Ref<Event_Stage> currentActiveEvent;
  Ref<SceneObject> targetObject; // who has entered

 protected:
  // He flies only in his own shape.
  static bool IsHeroTransformed();

 private:
  static bool MayFly(const SceneObject& hero);
};

// A trigger on the way through a stage. Who enters it is sent on to the one of the next number.
class MoveTargetArea : public Component {
 public:
  static void Describe(Kind<MoveTargetArea>& kind);
  void OnTriggerEnter(Collider& other) override;

  void SetDestPosition();
  // Its marker, which is put on the ground the first time.
  SceneObject& AllocateTargetPositon();

  int targetNumber = 0; // from 0, without gaps
  Ref<SceneObject> destPosition;
  Ref<StageManager> stageMgr;

 private:
  bool isAllocate = false;
};
