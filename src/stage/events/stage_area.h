#pragma once
#include "stage/events/event_stage.h"

class StageManager;

// A trigger that works only once. It starts its chain of events, and keeps the manager locked until the chain
// ends.
class StageArea : public Component {
 public:
  static void Describe(Kind<StageArea>& kind);
  void OnCreate() override;
  void OnTriggerEnter(Collider& other) override;
  // Starts the area for a hero who is already waiting in it, as soon as the lock is free.
  void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }

  void PlayEvent();
  void NotifyFinishEvent() const;

  // These pass the call on to the current event.
  void CheckFinishEvent(Ref<SceneObject> gameObject) const;
  void SummonMonster(std::int32_t index, int count, MonsterController& con) const;
  E_EVENT_TYPE GetCurrentEventType() const;

  Ref<Event_Stage> startEvent;
  std::vector<Ref<Event_Stage>> subEvents; // start with `startEvent`, but receive no reports of monsters
  Ref<SceneObject> endMoveTarget; // the heroes walk here while the area's door opens
  Ref<StageManager> stageMgr;
  Ref<Event_Stage> currentActiveEvent;
  Ref<SceneObject> targetObject; // the hero who has entered

 protected:
  // A transformed hero can't fly.
  static bool IsHeroTransformed();

 private:
  static bool MayFly(const SceneObject& hero);
};

// A trigger on the way through a stage. It sends a hero who enters it to the trigger with the next number.
class MoveTargetArea : public Component {
 public:
  static void Describe(Kind<MoveTargetArea>& kind);
  void OnTriggerEnter(Collider& other) override;

  void SetDestPosition();
  // Returns the marker of this target, and puts it on the ground the first time.
  SceneObject& AllocateTargetPositon();

  int targetNumber = 0; // from 0, without gaps
  Ref<SceneObject> destPosition;
  Ref<StageManager> stageMgr;

 private:
  bool isAllocate = false;
};
