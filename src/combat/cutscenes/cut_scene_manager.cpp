/*
 * Plays cutscenes of fixed length by type, and lets the player cut the opening of a raid short. On
 * creation, the tagged objects become actors of the cutscenes; on start, the hero becomes the
 * object that triggers them. PlayCutScene shows the holder, hides the chat and remembers the
 * index, and CutSceneComplete undoes the first two when the cutscene finishes. A skip plays a
 * second cutscene during the opening, then starts the raid and stops the opening.
 */
#include "combat/cutscenes/cut_scene_manager.h"

#include "combat/fight_director.h"
#include "combat/heroes/pc_buttons.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/team/stage_hero.h"
#include "core/helpers/log_mgr.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"
#include "engine/widgets/joystick.h"
#include "net/network_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(CutSceneManager);
COMPONENT(CutsceneEnd);
COMPONENT(CutsceneSpawn);

using enum E_EVENT_CUT_SCENE_TYPE;

namespace {

void StartRaid() {
  if (FightDirector::instance) FightDirector::instance->BossRaidActivate();
}

} // namespace

void CutScenePlayer::CollectTaggedObjects() {
  hideObjects = FindObjectsWithTag("CutsceneHideObject");
  cutSceneUIs = FindObjectsWithTag("CutsceneUI");
}

void CutScenePlayer::ResetStick() const {
  if (moveStick) moveStick->Reset();
}

void CutScenePlayer::ShowHolder(const Component& cutscene, bool show) {
  SetShown(cutscene.Object().Parent(), show);
}

void CutScenePlayer::RestartCoolTimes() {
  const auto hero = StageHero();
  if (!hero) return LogMgr::Log(LogEnum::Default, "CutSceneComplete obj == null");
  const auto controller = hero->Get<PlayerUnitController2>();
  if (!controller) return LogMgr::Log(LogEnum::Default, "CutSceneComplete con == null");
  using enum E_BUTTONS;
  // Each button is refreshed separately, and only after both the hero and its controller are known
  // to exist.
  for (const E_BUTTONS button : {SKILL1, SKILL2, SKILL3, SKILL4, SKILL5})
    controller->RemainRestartCoolTime(button);
  LogMgr::Log(LogEnum::Default, "CutSceneComplete Returned");
}

void CutSceneInfo::Describe(RecordMembers<CutSceneInfo>& members) {
  members.Member("cutScene", &CutSceneInfo::cutScene);
  members.Member("cutSceneTrigger", &CutSceneInfo::cutSceneTrigger);
  members.Member("cutSceneType", &CutSceneInfo::cutSceneType);
}

void CutSceneManager::Describe(Kind<CutSceneManager>& kind) {
  kind.Member("lst_cutScene", &CutSceneManager::lst_cutScene);
}

void CutSceneManager::OnCreate() {
  instance = *this;
  CollectTaggedObjects();
  const auto isFlyCol = [](const auto& object) { return object->name == "FlyCol"; };
  std::ranges::copy_if(hideObjects, std::back_inserter(flyColliders), isFlyCol);
  // The walls must leave this list before Cast hands it to the cutscenes as actors. From then on
  // SetFlyColHide switches them separately.
  std::erase_if(hideObjects, isFlyCol);
  for (const CutSceneInfo& info : lst_cutScene) Cast(info);
}

void CutSceneManager::Cast(const CutSceneInfo& info) const {
  const SceneObject& cutscene = info.cutScene->Object();
  const auto leaving = cutscene.GetBelow<MultiActorTrackGroup>(true);
  // Without this track, or the one on "CutSceneUI" below, the holder keeps the visibility that it
  // has in the scene.
  if (!leaving) return;
  leaving->actors = hideObjects;
  const auto window = cutscene.Find("CutSceneUI");
  const auto coming = window ? window->Get<ActorTrackGroup>() : nullptr;
  if (!coming) return;
  // The track takes a single actor, so if several objects have the tag, the last one found is
  // used.
  if (!cutSceneUIs.empty()) coming->actor = cutSceneUIs.back();
  ShowHolder(*info.cutScene, info.cutSceneType != RAID_OPENING);
}

void CutSceneManager::OnStart() {
  moveStick = FindInScene<Joystick>(true);
  SetTriggerObject(StageHero());
}

void CutSceneManager::OnFrame() {
  // Only the first frame of a touch counts, so a finger that is held down doesn't ask for a skip
  // in every frame.
  const bool tapped = !Touches().empty() && Touches().front().phase == TouchPhase::Began;
  if ((tapped || KeyPressed(Key::F9) || KeyPressed(Key::Escape)) && IsPlaying()) BossRaidCutSceneSkip();
}

const CutSceneInfo* CutSceneManager::GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE type) const {
  const auto found = std::ranges::find(lst_cutScene, type, &CutSceneInfo::cutSceneType);
  return found == lst_cutScene.end() ? nullptr : &*found;
}

void CutSceneManager::PlayCutScene(E_EVENT_CUT_SCENE_TYPE type) {
  if (const auto* info = GetCutSceneInfo(type)) {
    HideChat(true);
    ShowHolder(*info->cutScene, true);
    // The back key skips the opening of a raid, and opens the pause during a flight.
    if (type != FLYCHARACTER) DisableBackKeyWhile(info->cutScene->Object());
    info->cutScene->Play();
    info->cutScene->CutsceneFinished.AddOnce(CutSceneComplete);
    // `info` points into the vector, so the subtraction gives its index. The index stays set after
    // the cutscene ends, and a skip uses it to tell what was played last.
    currentCutSceneIndex = static_cast<std::size_t>(info - lst_cutScene.data());
  }
  ResetStick();
}

void CutSceneManager::CutSceneComplete(Cutscene& sender) {
  ShowHolder(sender, false);
  HideChat(false);
  RestartCoolTimes();
}

void CutSceneManager::StopCutScene(std::size_t cutSceneIndex) const {
  if (cutSceneIndex >= lst_cutScene.size()) return;
  Cutscene& cutscene = *lst_cutScene[cutSceneIndex].cutScene;
  cutscene.Stop();
  ShowHolder(cutscene, false);
  HideChat(false);
}

void CutSceneManager::StopCutScene(E_EVENT_CUT_SCENE_TYPE type) const {
  for (std::size_t index = 0; index < lst_cutScene.size(); ++index) {
    const CutSceneInfo& info = lst_cutScene[index];
    // Several cutscenes may share a type. The check for visibility leaves alone those that aren't
    // shown.
    if (info.cutSceneType == type && info.cutScene->Object().Shown()) StopCutScene(index);
  }
}

bool CutSceneManager::IsPlaying() const {
  return std::ranges::any_of(lst_cutScene, [](const CutSceneInfo& info) { return info.cutScene->Playing(); });
}

float CutSceneManager::GetCutSceneTime(std::size_t cutSceneIndex) const {
  return cutSceneIndex < lst_cutScene.size() ? lst_cutScene[cutSceneIndex].cutScene->duration : 0;
}

void CutSceneManager::BossRaidCutSceneSkip() {
  // The index starts at 0, which is valid only if the list has an entry. A second tap is ignored
  // while a skip is still in progress.
  if (lst_cutScene.empty() || skipping.Running()) return;
  if (lst_cutScene[currentCutSceneIndex].cutSceneType == RAID_OPENING)
    skipping = StartRoutine(StopBossRaidCutScene());
}

Routine CutSceneManager::StopBossRaidCutScene() {
  // Playing the skip cutscene overwrites the current index, so the opening's index is saved first.
  const std::size_t opening = currentCutSceneIndex;
  PlayCutScene(SKIP);
  // If the skip cutscene lasts 3 seconds, the raid starts after 1.5. If there is none, the index
  // still refers to the opening, and half of the opening's duration is used.
  co_await Seconds(GetCutSceneTime(currentCutSceneIndex) / 2);
  StartRaid();
  Cutscene& skipped = *lst_cutScene[opening].cutScene;
  if (!skipped.Playing()) co_return; // the opening has ended in the meantime
  StopCutScene(opening);
  // Stopping doesn't report the end, so the handlers are run here. Otherwise CutSceneComplete
  // wouldn't restart the cool-times, and its one-time registration would remain.
  skipped.CutsceneFinished.Run(skipped);
}

void CutSceneManager::SetTriggerObject(const Ref<SceneObject>& obj) const {
  for (const CutSceneInfo& info : lst_cutScene) {
    // A cutscene may have no trigger; it then starts only through PlayCutScene.
    if (info.cutSceneTrigger) info.cutSceneTrigger->triggerObject = obj;
  }
}

void CutSceneManager::SetFlyColHide(bool visible) const {
  for (const auto& wall : flyColliders) SetShown(wall, visible);
}

void CutsceneEnd::OnEnable() {
  StartRaid();
}

void CutsceneSpawn::OnEnable() {
  if (CharacterManager::instance && !NetworkManager::instance().UseNetwork)
    CharacterManager::instance->ActiveCharacter();
}
