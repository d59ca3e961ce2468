/*
 * Plays a list of animated scenes one after another, moving one shared camera from scene to scene.
 * Begin starts the first scene. OnFrame and a skip both go through NextPlay, which resets the
 * scene's events, then either lets SetPlay switch to the next scene or goes idle and calls End.
 * Clips call Story_AniEvent, which reaches the player above it to show titles and to learn how
 * sounds load.
 */
#include "features/tutorial/story_player.h"

#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/popups/quest_popups.h"

COMPONENT(Story_AniEvent);

void StoryPlayer::Describe(Kind<StoryPlayer>& kind) {
  kind.Member("AnimationObj", &StoryPlayer::AnimationObj);
  kind.Member("CameraObj", &StoryPlayer::CameraObj);
  kind.Member("_title", &StoryPlayer::_title);
  kind.Operation("OnClickSkip", &StoryPlayer::OnClickSkip);
}

void StoryPlayer::Begin(Ref<SceneObject> camera) {
  // The two lists are paired by index, so an empty list or unequal lengths end the story before a
  // scene shows.
  if (AnimationObj.empty() || CameraObj.size() != AnimationObj.size()) return End();
  // All children of the interface start on its layer. Move the story's scenes to a layer of their own.
  for (const auto* parts : {&AnimationObj, &CameraObj}) {
    for (const Ref<SceneObject>& part : *parts) part->SetLayerOfAll(LayerNamed("Conversation"));
  }
  mainCamera = camera;
  ShowTitle("");
  isIdle = false;
  SetPlay(0);
  // Must follow SetPlay, which has just set the lock; cleared earlier, it would be overwritten and
  // hold the first step too.
  lockedUntil = 0;
}

void StoryPlayer::SetPlay(std::size_t num) {
  for (std::size_t step = 0; step < AnimationObj.size(); ++step) {
    AnimationObj[step]->SetActive(step == num);
    CameraObj[step]->Parent()->SetActive(step == num);
  }
  stepnumber = num;
  modelanimator = AnimationObj[num]->Get<Animator>();
  if (mainCamera) {
    mainCamera->SetParent(CameraObj[num], KeepPose::Local);
    mainCamera->SetLocalPosition(Vec3(0));
    mainCamera->SetLocalRotation(noRotation);
    mainCamera->SetLocalScale(Vec3(1));
  }
  lockedUntil = RealTime() + secondsBeforeSkip;
}

void StoryPlayer::OnFrame() {
  // A step without an animator counts as finished. NextPlay may still refuse because of the lock,
  // so a clip of 0.4 seconds under a lock of 1 second stays for the full second.
  if (!isIdle && (!modelanimator || modelanimator->NormalizedTime() >= 1)) NextPlay();
}

void StoryPlayer::NextPlay() {
  if (isIdle || RealTime() < lockedUntil) return;
  // Runs before stepnumber moves on, because the sound and title to stop belong to the old step.
  if (const auto events = AnimationObj[stepnumber]->Get<Story_AniEvent>()) events->ReSetData();
  if (stepnumber + 1 < AnimationObj.size()) return SetPlay(stepnumber + 1);
  isIdle = true;
  End();
}

void StoryPlayer::StopSound() const {
  // While idle, AnimationObj may be empty, so it must not be indexed.
  const Ref<SceneObject> step = isIdle ? nullptr : AnimationObj[stepnumber];
  const auto events = step ? step->Get<Story_AniEvent>() : nullptr;
  if (events) events->StopSound();
}

void StoryPlayer::ShowTitle(const std::string& text) const {
  if (!_title) return;
  if (const auto label = _title->GetBelow<Label>(true)) label->SetText(text);
  _title->SetActive(!text.empty());
}

void Story_AniEvent::Describe(Kind<Story_AniEvent>& kind) {
  kind.Member("GroupID", &Story_AniEvent::GroupID);
  kind.Member("sound", &Story_AniEvent::sound);
  kind.Operation("AniEventPlaySound", &Story_AniEvent::AniEventPlaySound);
  kind.Operation("AniEventPlayTitle", &Story_AniEvent::AniEventPlayTitle);
  kind.Operation("AniEventStopTitle", &Story_AniEvent::AniEventStopTitle);
}

void Story_AniEvent::AniEventPlaySound(const std::string& soundName) {
  isPlayingSoundName = soundName.empty() ? sound : soundName;
  const auto sounds = SoundManager::instance;
  const auto player = Player();
  if (sounds && player) sounds->PlaySFX(sounds->Load(isPlayingSoundName, player->isBuiltIn));
}

void Story_AniEvent::AniEventPlayTitle(int num) {
  const auto player = Player();
  const std::string line = player ? player->LineOf(GroupID, num) : std::string();
  if (line.empty()) return CommonMethod::CreateEventClosePopupConversation();
  player->ShowTitle(CommonMethod::WithCommas(line));
}

void Story_AniEvent::AniEventStopTitle() {
  if (const auto player = Player()) player->ShowTitle("");
}

void Story_AniEvent::StopSound() {
  // The exchange empties the name, so a second call has nothing left to stop.
  if (SoundManager::instance && !isPlayingSoundName.empty())
    SoundManager::instance->StopSFX(std::exchange(isPlayingSoundName, {}));
}

void Story_AniEvent::ReSetData() {
  StopSound();
  AniEventStopTitle();
}
