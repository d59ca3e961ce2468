#pragma once
#include "engine/scene/object.h"

NAMED_ENUM(E_DOOR_EVENT_TRIGGER, std::int32_t, DOOR_1, DOOR_2, DOOR_3, DOOR_4, DOOR_5, DOOR_6, DOOR_7, DOOR_8,
           DOOR_9, DOOR_10)

// What a door is made of. Any part may be missing.
struct DoorEventInfo {
  static void Describe(RecordMembers<DoorEventInfo>& members);

  E_DOOR_EVENT_TRIGGER e_doorTrigger{};
  Ref<SceneObject> obj_animatorDoor;
  Ref<SceneObject> obj_wallEffect; // stands while it is shut
  Ref<SceneObject> obj_showupEffect; // bursts when it moves; its length is that of the event
  std::string animationSound, effectSound;
};

// The doors of a stage's scene, which the door events know by number.
class DoorManager : public Component {
 public:
  static inline Ref<DoorManager> instance;

  static void Describe(Kind<DoorManager>& kind);
  void OnCreate() override { instance = *this; }

  // The first of that number, or none.
  const DoorEventInfo* GetDoorEventInfo(E_DOOR_EVENT_TRIGGER e_doorEventTrigger) const;

  std::vector<DoorEventInfo> lst_doorEventInfo;
};

// The sounds that the clips of a door call.
class StageSoundEvent : public Component {
 public:
  static void Describe(Kind<StageSoundEvent>& kind);

  void AniEventSoundWoodDoorOpen() { AniEventSoundBigWoodDoorOpen(); }
  void AniEventSoundBigWoodDoorOpen();
  void AniEventSoundBigMetalDoorOpen();
  void AniEventSoundPillarOpen();
  void AniEventSoundPrisonOpen();
};
