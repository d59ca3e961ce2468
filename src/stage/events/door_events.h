#pragma once
#include "stage/events/door_manager.h"
#include "stage/events/event_stage.h"

class Animator;
class Model;

// What opening and closing share. Without an entry for its number, an event runs with no door.
class DoorEvent : public Event_Stage {
 public:
  static void Describe(Kind<DoorEvent>& kind);

  E_DOOR_EVENT_TRIGGER e_doorEventTrigger{};
  float waitTime = 0; // until the wall of an opening door fades
  int animatorState = 0; // the door's "State"

 protected:
  // False when the scene has no such door.
  bool FindDoor();
  Ref<Animator> DoorAnimator() const;
  void MoveDoor() const;

  DoorEventInfo door;
};

// Sends the heroes to the area's end while the wall fades and the door opens.
class Event_Stage_Open_Door : public DoorEvent {
 public:
  static void Describe(Kind<Event_Stage_Open_Door>& kind);
  Event_Stage_Open_Door() { animatorState = 1; }
  void OnStart() override;

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override {}
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::DOOR_OPEN; }

  bool reverse = false; // first the door, then the wall
  std::string shaderAlphaPropertyName = "_MainPower";
  float shaderSpeed = 1; // opacity a second

 protected:
  virtual void InitTargetEndArea();

 private:
  Routine _DoorOpen();
  Routine _DoorEffect();
  void _ReverseDoorOpen() const;
  Routine _ReverseDoorEffect();
  Routine FadeWall();
  float ShowupTime() const;

  std::vector<Ref<Model>> arr_shaderRenderer;
};

// The heroes walk on to the area's end after it, and those who die meanwhile count.
class Event_GuildWar_OpenDoor : public Event_Stage_Open_Door {
 public:
  static void Describe(Kind<Event_GuildWar_OpenDoor>& kind) { kind.Extends<Event_Stage_Open_Door>(); }

  void CheckFinishEvent(Ref<SceneObject> game_object_) override;

 private:
  void InitTargetEndArea() override {}
};

// Its door isn't there until it closes.
class Event_Stage_Close_Door : public DoorEvent {
 public:
  static void Describe(Kind<Event_Stage_Close_Door>& kind) { kind.Extends<DoorEvent>(); }
  Event_Stage_Close_Door() { animatorState = 2; }
  void OnStart() override;

  void ActivateEvent() override { StartRoutine(_CloseDoor()); }
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::DOOR_CLOSE; }

 private:
  Routine _CloseDoor();
};

// Its door is seen from the start, and ends the walk to the area's end.
class Event_GuildWar_Stage_Close_Door : public Event_Stage_Close_Door {
 public:
  static void Describe(Kind<Event_GuildWar_Stage_Close_Door>& kind) {
    kind.Extends<Event_Stage_Close_Door>();
  }
  void OnStart() override;

  void ActivateEvent() override;
};
