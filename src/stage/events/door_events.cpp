/*
 * Opens and closes doors as steps in an area's chain of events. OnStart copies the door's parts
 * out of the DoorManager, so the manager must exist by then. Activation starts routines that time
 * the animator, the sounds and the effects by the length of the show-up effect or of the door's
 * clip. The last step of the routine that sets the length ends in HandOver, which deactivates the
 * event and starts the next one. Parts that a door lacks are skipped, and waits that depend on
 * them shrink to nothing.
 */
#include "stage/events/door_events.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/particle_system.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/stage_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(Event_Stage_Open_Door);
COMPONENT(Event_GuildWar_OpenDoor);
COMPONENT(Event_Stage_Close_Door);
COMPONENT(Event_GuildWar_Stage_Close_Door);

namespace {

void PlayIfNamed(std::string_view sound) {
  if (!sound.empty()) SoundManager::Play(sound);
}

} // namespace

void DoorEvent::Describe(Kind<DoorEvent>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("e_doorEventTrigger", &DoorEvent::e_doorEventTrigger);
  kind.Member("waitTime", &DoorEvent::waitTime);
  kind.Member("animatorState", &DoorEvent::animatorState);
}

// Copies the entry, so `door` does not depend on the manager's list afterwards. If nothing is
// found, `door` keeps its empty references, which the other methods check for.
bool DoorEvent::FindDoor() {
  const auto* found =
      DoorManager::instance ? DoorManager::instance->GetDoorEventInfo(e_doorEventTrigger) : nullptr;
  if (found) door = *found;
  return found != nullptr;
}

Ref<Animator> DoorEvent::DoorAnimator() const {
  return door.obj_animatorDoor ? door.obj_animatorDoor->Get<Animator>() : nullptr;
}

// The subclass constructors preset the state to 1 for opening and 2 for closing.
void DoorEvent::MoveDoor() const {
  if (const auto animator = DoorAnimator()) animator->Set("State", animatorState);
}

void Event_Stage_Open_Door::Describe(Kind<Event_Stage_Open_Door>& kind) {
  kind.Extends<DoorEvent>();
  kind.Member("reverse", &Event_Stage_Open_Door::reverse);
  kind.Member("shaderAlphaPropertyName", &Event_Stage_Open_Door::shaderAlphaPropertyName);
  kind.Member("shaderSpeed", &Event_Stage_Open_Door::shaderSpeed);
}

// Without a door, shaderRenderers stays empty and FadeWall ends at once, so the chain still goes
// on.
void Event_Stage_Open_Door::OnStart() {
  if (!FindDoor())
    return LogMgr::LogError(LogEnum::Default, "{0} {1}", NameOf(e_doorEventTrigger),
                            " door event info is null");
  if (door.obj_wallEffect) shaderRenderers = door.obj_wallEffect->GetAllBelow<Model>(true);
  SetShown(door.obj_showupEffect, false);
}

void Event_Stage_Open_Door::ActivateEvent() {
  StageManager::instance->isShowEvent = true;
  StageManager::instance->MoveTarget_EndArea();
  LogMgr::Log(LogEnum::Default, "Event_Open_Door ActivateEvent, reverse :{}", reverse ? "True" : "False");
  if (reverse) {
    ReverseDoorOpen();
    StartRoutine(ReverseDoorEffect());
    return;
  }
  // These two run side by side. DoorOpen decides when the event ends, and DoorEffect just fades
  // the wall meanwhile.
  StartRoutine(DoorOpen());
  StartRoutine(DoorEffect());
  if (const auto tutorial = StageTeacher::Running()) tutorial->FirstGuideEffect();
}

void Event_Stage_Open_Door::DeactivateEvent() {
  // Hiding the object also ends a fade that is still running, which is why the wall is hidden
  // outright below.
  Event_Stage::DeactivateEvent();
  StageManager::instance->isShowEvent = false;
  InitTargetEndArea();
  SetShown(door.obj_wallEffect, false);
  SetShown(door.obj_showupEffect, false);
}

void Event_Stage_Open_Door::InitTargetEndArea() {
  StageManager::instance->InitTarget_EndArea();
}

// Gives 0 if there is no effect or it has no particle system, so the event then does not wait for
// it.
float Event_Stage_Open_Door::ShowupTime() const {
  const auto burst = door.obj_showupEffect ? door.obj_showupEffect->GetBelow<ParticleSystem>(true) : nullptr;
  return burst ? burst->duration : 0;
}

// Handing over cuts the fade short. With an effect of 2 seconds, a waitTime of 1.5 and a
// shaderSpeed of 1, the wall still has half its opacity when it is hidden.
Routine Event_Stage_Open_Door::DoorOpen() {
  LogMgr::Log(LogEnum::Default, "Event_Stage_Open_Door _DoorOpen, waitTime : {}", ShowupTime());
  PlayIfNamed(door.animationSound);
  co_await Seconds(ShowupTime());
  MoveDoor();
  HandOver();
}

Routine Event_Stage_Open_Door::DoorEffect() {
  LogMgr::Log(LogEnum::Default, "Event_Stage_Open_Door _DoorEffect");
  SetShown(door.obj_showupEffect, true);
  PlayIfNamed(door.effectSound);
  co_await Seconds(waitTime);
  co_await FadeWall();
}

void Event_Stage_Open_Door::ReverseDoorOpen() const {
  LogMgr::Log(LogEnum::Default, "Event_Stage_Open_Door _ReverseDoorOpen");
  MoveDoor();
  PlayIfNamed(door.animationSound);
}

Routine Event_Stage_Open_Door::ReverseDoorEffect() {
  constexpr float untilItMoves = 0.5f;
  LogMgr::Log(LogEnum::Default, "Event_Stage_Open_Door _ReverseDoorEffect");
  co_await Seconds(untilItMoves);
  if (const auto animator = DoorAnimator()) {
    // Half a second has already passed since the door began to move. For a clip of 2 seconds this
    // waits another 1.5, so the effect starts as the door comes to rest.
    co_await Seconds(animator->Length() - untilItMoves);
    PlayIfNamed(door.effectSound);
    SetShown(door.obj_showupEffect, true);
    co_await FadeWall();
    co_await Seconds(ShowupTime());
  }
  HandOver();
}

// Takes 1 / shaderSpeed seconds: a speed of 0.5 needs 2 seconds. The speed must be above 0, or the
// loop does not end and the reversed door does not hand over.
Routine Event_Stage_Open_Door::FadeWall() {
  if (shaderRenderers.empty()) co_return;
  for (float opacity = 1; opacity > 0; opacity -= shaderSpeed * Time().delta) {
    for (const auto& wall : shaderRenderers) wall->material.numbers[shaderAlphaPropertyName] = opacity;
    co_await NextFrame();
  }
}

// Leaves the chain alone, because the door's own routine hands over.
void Event_GuildWar_OpenDoor::CheckFinishEvent(Ref<SceneObject> gameObject) {
  LogMgr::Log(LogEnum::Default, "Event_GuildWar_OpenDoor CheckFinishEvent");
  if (gameObject) ReportDeath(*gameObject);
}

void Event_Stage_Close_Door::OnStart() {
  if (!FindDoor())
    return LogMgr::LogError(LogEnum::Default, "{} door event info is null", NameOf(e_doorEventTrigger));
  for (const auto& part : {door.obj_animatorDoor, door.obj_wallEffect, door.obj_showupEffect})
    SetShown(part, false);
}

Routine Event_Stage_Close_Door::CloseDoor() {
  if (door.obj_showupEffect) {
    door.obj_showupEffect->SetActive(true);
    for (const auto& burst : door.obj_showupEffect->GetAllBelow<ParticleSystem>()) burst->Play();
  }
  SetShown(door.obj_animatorDoor, true);
  MoveDoor();
  PlayIfNamed(door.effectSound);
  // The wall appears when the burst is over, and then the event finishes itself.
  co_await Seconds(GlobalUtil::GetParticleSystemDuration(door.obj_showupEffect));
  SetShown(door.obj_wallEffect, true);
  CheckFinishEvent({});
}

void Event_GuildWar_Stage_Close_Door::OnStart() {
  Event_Stage_Close_Door::OnStart();
  // The base version has just hidden the door, so this must come after it.
  SetShown(door.obj_animatorDoor, true);
}

void Event_GuildWar_Stage_Close_Door::ActivateEvent() {
  // Event_GuildWar_OpenDoor leaves this target set, so it is cleared here.
  StageManager::instance->InitTarget_EndArea();
  Event_Stage_Close_Door::ActivateEvent();
}
