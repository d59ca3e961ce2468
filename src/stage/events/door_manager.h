#pragma once
#include "engine/scene/object.h"

NAMED_ENUM(E_DOOR_EVENT_TRIGGER, std::int32_t, DOOR_1, DOOR_2, DOOR_3, DOOR_4, DOOR_5, DOOR_6, DOOR_7, DOOR_8,
           DOOR_9, DOOR_10)

// The parts of a door. Any of them may be missing.
struct DoorEventInfo {
  static void Describe(RecordMembers<DoorEventInfo>& members);

  E_DOOR_EVENT_TRIGGER e_doorTrigger{};
  Ref<SceneObject> obj_animatorDoor;
  Ref<SceneObject> obj_wallEffect; // shown while the door is closed
  Ref<SceneObject> obj_showupEffect; // shown when the door moves; the event takes as long as this effect
  std::string animationSound, effectSound;
};

// The doors of a stage's scene. The door events find them by number.
class DoorManager : public Component {
 public:
  static inline Ref<DoorManager> instance;

  static void Describe(Kind<DoorManager>& kind);
  void OnCreate() override { instance = *this; }

  // Returns the first door with that number, or null.
  const DoorEventInfo* GetDoorEventInfo(E_DOOR_EVENT_TRIGGER doorEventTrigger) const;

  std::vector<DoorEventInfo> lst_doorEventInfo;
};

// Plays the sounds that the clips of a door request.
class StageSoundEvent : public Component {
 public:
  static void Describe(Kind<StageSoundEvent>& kind);

  void AniEventSoundWoodDoorOpen() { AniEventSoundBigWoodDoorOpen(); }
  void AniEventSoundBigWoodDoorOpen();
  void AniEventSoundBigMetalDoorOpen();
  void AniEventSoundPillarOpen();
  void AniEventSoundPrisonOpen();
};
