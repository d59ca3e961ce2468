/*
 * Keeps the list of a scene's doors and plays door sounds on request. Door events look up their
 * entry by trigger number, while animation clips reach the sound methods through the operations
 * registered here.
 */
#include "stage/events/door_manager.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

COMPONENT(DoorManager);
COMPONENT(StageSoundEvent);

void DoorEventInfo::Describe(RecordMembers<DoorEventInfo>& members) {
  members.Member("e_doorTrigger", &DoorEventInfo::e_doorTrigger);
  members.Member("obj_animatorDoor", &DoorEventInfo::obj_animatorDoor);
  members.Member("obj_wallEffect", &DoorEventInfo::obj_wallEffect);
  members.Member("obj_showupEffect", &DoorEventInfo::obj_showupEffect);
  members.Member("animationSound", &DoorEventInfo::animationSound);
  members.Member("effectSound", &DoorEventInfo::effectSound);
}

void DoorManager::Describe(Kind<DoorManager>& kind) {
  kind.Member("lst_doorEventInfo", &DoorManager::lst_doorEventInfo);
}

// If two entries share a number, the later one is not found. The pointer leads into the list
// itself and becomes invalid when the list changes, so DoorEvent::FindDoor copies the entry at
// once.
const DoorEventInfo* DoorManager::GetDoorEventInfo(E_DOOR_EVENT_TRIGGER doorEventTrigger) const {
  const auto found = std::ranges::find(lst_doorEventInfo, doorEventTrigger, &DoorEventInfo::e_doorTrigger);
  return found == lst_doorEventInfo.end() ? nullptr : &*found;
}

// Clips refer to these operations by name, so renaming one here silently cuts off the clips that
// use it.
void StageSoundEvent::Describe(Kind<StageSoundEvent>& kind) {
  // No layout calls this.
  kind.Operation("AniEventSoundWoodDoorOpen", &StageSoundEvent::AniEventSoundWoodDoorOpen);
  kind.Operation("AniEventSoundBigWoodDoorOpen", &StageSoundEvent::AniEventSoundBigWoodDoorOpen);
  // No layout calls this.
  kind.Operation("AniEventSoundBigMetalDoorOpen", &StageSoundEvent::AniEventSoundBigMetalDoorOpen);
  // No layout calls this.
  kind.Operation("AniEventSoundPillarOpen", &StageSoundEvent::AniEventSoundPillarOpen);
  kind.Operation("AniEventSoundPrisonOpen", &StageSoundEvent::AniEventSoundPrisonOpen);
}

// Also serves AniEventSoundWoodDoorOpen, so a change of sound here affects both operations.
void StageSoundEvent::AniEventSoundBigWoodDoorOpen() {
  SoundManager::Play(SoundDefine::FX::DOOR_BIG_WOOD_OPEN);
}

void StageSoundEvent::AniEventSoundBigMetalDoorOpen() {
  SoundManager::Play(SoundDefine::FX::DOOR_BIG_METAL_OPEN);
}

void StageSoundEvent::AniEventSoundPillarOpen() {
  SoundManager::Play(SoundDefine::FX::PILLAR_OPEN);
}

void StageSoundEvent::AniEventSoundPrisonOpen() {
  SoundManager::Play(SoundDefine::FX::DOOR_PRISON);
}
