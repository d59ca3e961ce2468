/*
 * Loads clips by name, keeps them, and plays them on a fixed set of sources for effects and a
 * separate one for music. The static Play and PlayOneOf first ask MayStart, then load a clip and
 * hand it to PlaySFX, which looks for an idle source. Calling PlaySFX directly skips the check for
 * repeated starts. Music goes through PlayConnection.
 */
#include "core/sound/sound_manager.h"

#include <algorithm>

#include "core/helpers/lasting_instance.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/base/text_parts.h"
#include "engine/scene/assets.h"

COMPONENT(SoundManager);

namespace {

constexpr float usualVolume = 0.5f; // if there are no settings

float PlayersVolume() {
  return GameOption::instance ? GameOption::instance->GetSFXVolume() : usualVolume;
}

} // namespace

void SoundManager::Describe(Kind<SoundManager>& kind) {
  kind.Member("useSound", &SoundManager::useSound);
  kind.Member("sources", &SoundManager::sources);
  kind.Widget("Music", &SoundManager::musicSound);
  kind.Widget("Effects", &SoundManager::effectSoundParent);
}

void SoundManager::OnCreate() {
  // A later scene may bring its own manager. That one destroys itself before it creates any
  // sources.
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  if (useSound) CreateFxSounds();
}

void SoundManager::CreateFxSounds() {
  for (int i = 0; i < sources; ++i) {
    fxSounds.emplace_back(NewObject("SoundManager", effectSoundParent).Add<SoundSource>());
  }
}

void SoundManager::Play(std::string_view name, float loudness) {
  if (instance && instance->MayStart(name, loudness))
    instance->PlaySFX(instance->Load(name), loudness * PlayersVolume());
}

void SoundManager::PlayOneOf(std::string_view groupName, float loudness) {
  if (instance && instance->MayStart(groupName, loudness))
    instance->PlaySFX(instance->LoadFromGroup(groupName), loudness * PlayersVolume());
}

// Example: a sound starts at 10.00 with loudness 0.5. At 10.05 the same loudness is refused, but
// 0.8 starts and is noted. At 10.12 a loudness of 0.5 is refused, because 10.05 and 0.8 now count.
// Refused starts aren't noted, so constant calls still give a sound about every 0.1 seconds.
bool SoundManager::MayStart(std::string_view name, float loudness) {
  constexpr double pause = 0.1; // seconds
  if (loudness <= 0) return false;
  // Unscaled time keeps the pause equally long when the game runs slower or stands still.
  const Start start{Time().unscaledTime, loudness};
  const auto last = lastStarts.find(name);
  if (last == lastStarts.end()) return lastStarts.emplace(name, start).second;
  if (start.time < last->second.time + pause && loudness <= last->second.loudness) return false;
  last->second = start;
  return true;
}

std::shared_ptr<SoundClip> SoundManager::Load(std::string_view name, bool loadFromResourceFolder) {
  if (!useSound || name.empty()) return nullptr;
  if (const auto known = soundPools.find(name); known != soundPools.end()) return known->second;
  const std::string_view folder = loadFromResourceFolder ? "NotBundle/Sound/Impact" : "Sound/Impact";
  const std::string path = fmt::format("{}/{}", folder, name);
  // Don't log a missing sound at the first start: the bundles with nearly all sounds are still being
  // downloaded.
  if (!FindAssetFile(path) && !FindAssetFile("Sound/Impact/BGM_Login")) return nullptr;
  auto clip = LoadAssetAs<SoundClip>(path);
  // Only clips that were found are kept, so a missing one is looked for again at the next call.
  if (clip) soundPools.emplace(name, clip);
  return clip;
}

std::shared_ptr<SoundClip> SoundManager::LoadFromGroup(std::string_view groupName) {
  const auto clips = SoundDefine::ClipsOfGroup(groupName);
  if (!useSound || clips.empty()) return nullptr;
  // Random must leave out its upper bound here: six clips have the indexes 0 to 5.
  return Load(clips[static_cast<std::size_t>(Random(0, static_cast<int>(clips.size())))]);
}

void SoundManager::PlaySFX(const std::shared_ptr<SoundClip>& audioClip, float sfxVolume) {
  if (!useSound || !audioClip) return;
  const auto idle = std::ranges::find_if(fxSounds, [](const auto& source) { return !source->Playing(); });
  if (idle == fxSounds.end()) return;
  // When Play passes 0, the player's own volume is 0, so the sound stays silent.
  if (sfxVolume == 0) sfxVolume = PlayersVolume();
  SoundSource& source = **idle;
  source.SetClip(audioClip);
  source.SetVolume(sfxVolume);
  // StopSFX finds the sound by this name.
  source.Object().name = LastName(audioClip->path);
  source.Play();
}

// Stops only the first source that plays this sound. Others with the same sound go on.
void SoundManager::StopSFX(std::string_view name) {
  const auto playing = std::ranges::find_if(
      fxSounds, [name](const auto& source) { return source->Playing() && source->Object().name == name; });
  if (playing == fxSounds.end()) return;
  (*playing)->Object().name = "SoundManager";
  (*playing)->Stop();
}

void SoundManager::AllStopSFX() {
  for (const auto& source : fxSounds) source->Stop();
}

void SoundManager::PlayConnection(std::string_view groupName, bool isLoop, bool loadFromResourceFolder) {
  const auto clip = Load(SoundDefine::MusicOf(groupName), loadFromResourceFolder);
  if (!clip || musicSound->Clip() == clip) return;
  musicSound->SetClip(clip);
  musicSound->SetVolume(GameOption::instance ? GameOption::instance->GetBGMVolume() : usualVolume);
  musicSound->loop = isLoop;
  musicSound->Play();
}

void SoundManager::UpdateVolume(float bgmVolume, float sfxVolume) {
  if (!useSound) return;
  if (musicSound->Clip()) musicSound->SetVolume(bgmVolume);
  for (const auto& source : fxSounds) {
    if (source->Clip()) source->SetVolume(sfxVolume);
  }
}
