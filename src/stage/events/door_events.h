#pragma once
#include "stage/events/door_manager.h"
#include "stage/events/event_stage.h"

class Animator;
class Model;

// Common base for opening and closing a door. If the scene has no door with its number, the event runs
// without one.
class DoorEvent : public Event_Stage {
 public:
  static void Describe(Kind<DoorEvent>& kind);

  E_DOOR_EVENT_TRIGGER e_doorEventTrigger{};
  float waitTime = 0; // seconds until the wall of an opening door fades
  int animatorState = 0; // the door's "State"

 protected:
  // Returns false if the scene has no such door.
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

  bool reverse = false; // if true, the door moves first, and then the wall fades
  std::string shaderAlphaPropertyName = "_MainPower";
  float shaderSpeed = 1; // opacity a second

 protected:
  virtual void InitTargetEndArea();

 private:
  Routine DoorOpen();
  Routine DoorEffect();
  void ReverseDoorOpen() const;
  Routine ReverseDoorEffect();
  Routine FadeWall();
  float ShowupTime() const;

  std::vector<Ref<Model>> shaderRenderers;
};

// Unlike in other stages, the heroes keep walking to the area's end after this event, and deaths during it
// count.
class Event_GuildWar_OpenDoor : public Event_Stage_Open_Door {
 public:
  static void Describe(Kind<Event_GuildWar_OpenDoor>& kind) { kind.Extends<Event_Stage_Open_Door>(); }

  void CheckFinishEvent(Ref<SceneObject> gameObject) override;

 private:
  void InitTargetEndArea() override {}
};

// The door is hidden until it closes.
class Event_Stage_Close_Door : public DoorEvent {
 public:
  static void Describe(Kind<Event_Stage_Close_Door>& kind) { kind.Extends<DoorEvent>(); }
  Event_Stage_Close_Door() { animatorState = 2; }
  void OnStart() override;

  void ActivateEvent() override { StartRoutine(CloseDoor()); }
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::DOOR_CLOSE; }

 private:
  Routine CloseDoor();
};

// The door is visible from the start. When this event begins, the heroes stop walking to the area's end.
class Event_GuildWar_Stage_Close_Door : public Event_Stage_Close_Door {
 public:
  static void Describe(Kind<Event_GuildWar_Stage_Close_Door>& kind) {
    kind.Extends<Event_Stage_Close_Door>();
  }
  void OnStart() override;

  void ActivateEvent() override;
};
