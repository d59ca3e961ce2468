/*
 * Runs timelines that show and hide objects at set times. At the start, the manager adds the
 * tagged objects to each timeline; later it plays and stops timelines by type. A playing timeline
 * advances once per frame in a routine and keeps running after its last entry. Stop reverses the
 * entries, rewinds, and runs the finish handlers, through which CutSceneComplete restores the
 * cool-times.
 */
#include "combat/cutscenes/cut_scene_event_manager.h"

#include "combat/fight_teacher.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/hidden_by.h"
#include "engine/scene/scene.h"
#include "engine/widgets/joystick.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(CutSceneEvent);
COMPONENT(CutSceneEventManager);

void CutSceneActiveInfo::Describe(RecordMembers<CutSceneActiveInfo>& members) {
  members.Member("playObject", &CutSceneActiveInfo::playObject);
  members.Member("playTime", &CutSceneActiveInfo::playTime);
  members.Member("isActive", &CutSceneActiveInfo::isActive);
}

void CutSceneEvent::Describe(Kind<CutSceneEvent>& kind) {
  kind.Member("list_Object", &CutSceneEvent::list_Object);
  kind.Operation("_PlayCutScene", &CutSceneEvent::_PlayCutScene);
}

void CutSceneEvent::OnStart() {
  // A timeline that already plays must not be rewound, or its past entries would be applied again.
  if (!isPlay) InitInfo();
}

void CutSceneEvent::InitInfo() {
  std::ranges::stable_sort(list_Object, {}, &CutSceneActiveInfo::playTime);
  playIndex = 0;
}

void CutSceneEvent::Play() {
  isPlay = true;
  StartRoutine("_PlayCutScene");
}

Routine CutSceneEvent::_PlayCutScene() {
  for (float elapsed = Time().delta; isPlay; elapsed += Time().delta) {
    ActiveObject(playIndex, elapsed);
    co_await NextFrame();
  }
}

void CutSceneEvent::ActiveObject(std::size_t startIndex, float curTime) {
  // The member itself is the loop counter, so it stays on the first entry that isn't due. With
  // times 0, 0 and 2, a call at 0.5 seconds applies two entries and leaves the index at 2. The
  // early return relies on the sorting in InitInfo.
  for (playIndex = startIndex; playIndex < list_Object.size(); ++playIndex) {
    const CutSceneActiveInfo& entry = list_Object[playIndex];
    if (entry.playTime > curTime) return;
    Show(entry, entry.isActive);
  }
}

// The entry's own flag selects the mechanism, not `shown`, so that Stop undoes an entry in the
// same way in which it was applied.
void CutSceneEvent::Show(const CutSceneActiveInfo& entry, bool shown) const {
  // Other scenes and menus may also hide what the timeline hides, such as the HUD.
  entry.isActive ? SetShown(entry.playObject, shown) : SetHiddenBy(*this, entry.playObject, !shown);
}

void CutSceneEvent::Stop() {
  // This reverses all entries, even those whose time hasn't come yet.
  for (const CutSceneActiveInfo& entry : list_Object) Show(entry, !entry.isActive);
  playIndex = 0;
  // The handlers run after the objects are restored, because RestartCoolTimes needs the HUD to be
  // visible.
  CutsceneEventFinished.Run();
  isPlay = false;
  StopRoutine("_PlayCutScene");
}

void CutSceneEventInfo::Describe(RecordMembers<CutSceneEventInfo>& members) {
  members.Member("cutScene", &CutSceneEventInfo::cutScene);
  members.Member("cutSceneType", &CutSceneEventInfo::cutSceneType);
}

void CutSceneEventManager::Describe(Kind<CutSceneEventManager>& kind) {
  kind.Member("lst_cutScene", &CutSceneEventManager::lst_cutScene);
}

void CutSceneEventManager::OnStart() {
  CollectTaggedObjects();
  PlayReady();
  moveStick = FindInScene<Joystick>(true);
}

void CutSceneEventManager::PlayReady() const {
  for (const auto& [timeline, type] : lst_cutScene) {
    if (!timeline) continue;
    // These entries go to the end of the list although they are due at 0, so InitInfo has to sort
    // again afterwards.
    for (const auto& leaving : hideObjects) timeline->list_Object.push_back({leaving, 0, false});
    for (const auto& coming : cutSceneUIs) timeline->list_Object.push_back({coming, 0, true});
    timeline->InitInfo();
    ShowHolder(*timeline, type != E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  }
}

const CutSceneEventInfo* CutSceneEventManager::GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE type) const {
  const auto found = std::ranges::find(lst_cutScene, type, &CutSceneEventInfo::cutSceneType);
  return found == lst_cutScene.end() ? nullptr : &*found;
}

void CutSceneEventManager::PlayCutScene(E_EVENT_CUT_SCENE_TYPE type) const {
  LogMgr::Log(LogEnum::Default, "PlayCutScene");
  if (const auto* info = GetCutSceneInfo(type)) {
    ShowHolder(*info->cutScene, true);
    info->cutScene->Play();
    // The handler is used up by one run, so each playback registers it anew.
    info->cutScene->CutsceneEventFinished.AddOnce(CutSceneComplete);
  }
  ResetStick();
}

void CutSceneEventManager::EndCutScene(E_EVENT_CUT_SCENE_TYPE type) const {
  LogMgr::Log(LogEnum::Default, "EndCutScene");
  if (const auto* info = GetCutSceneInfo(type)) {
    info->cutScene->Stop();
    ShowHolder(*info->cutScene, false);
  }
  // The tutorial is told even if no timeline of this type exists.
  if (const auto tutorial = FightTeacher::Running()) tutorial->BossCutSceneEnd();
}

void CutSceneEventManager::CutSceneComplete() {
  LogMgr::Log(LogEnum::Default, "CutSceneComplete");
  RestartCoolTimes();
}
