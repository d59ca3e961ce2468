#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/sound/sound_define.h"
#include "engine/host/sound.h"

// Plays all music and effect sounds. It is made from its template by the first scene that needs it, and lives
// through all others.
class SoundManager : public Component {
 public:
  static inline Ref<SoundManager> instance;

  static void Describe(Kind<SoundManager>& kind);
  void OnCreate() override;

  // An effect sound, or one of a group, at the player's volume. Nothing happens before there is a manager.
  static void Play(std::string_view name);
  static void PlayOneOf(std::string_view groupName);

  // None when there is no such sound, or sounds are off. A bundle may bring it later.
  std::shared_ptr<SoundClip> Load(std::string_view name, bool loadFromResourceFolder = false);
  std::shared_ptr<SoundClip> LoadFromGroup(std::string_view groupName);
  // Dropped when all sources play. Volumes go from 0 to 1; here 0 means the player's.
  void PlaySFX(const std::shared_ptr<SoundClip>& audioClip, float sfxVolume = 0);
  void StopSFX(std::string_view name);
  void AllStopSFX();
  // Music, by group or clip. The same one plays on.
  void PlayConnection(std::string_view groupName, bool isLoop, bool loadFromResourceFolder = false);
  void UpdateVolume(float bgmVolume, float sfxVolume);

  bool useSound = true;
  int sources = 16; // for effects
  std::vector<Ref<SoundSource>> fxSounds;
  Ref<SoundSource> musicSound;
  Ref<SceneObject> effectSoundParent;

 private:
  void CreateFxSounds();

  std::map<std::string, std::shared_ptr<SoundClip>, std::less<>> dicSoundPools;
};
