#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/sound/sound_define.h"
#include "engine/host/sound.h"

// Plays all music and effect sounds. The first scene that needs it creates it from its template. It survives
// all scene changes.
class SoundManager : public Component {
 public:
  static inline Ref<SoundManager> instance;

  static void Describe(Kind<SoundManager>& kind);
  void OnCreate() override;

  // Plays an effect sound, or a random one of a group, at the player's volume. Does nothing before there is a
  // manager, and if the same sound or group has just started. `loudness` lowers the volume of sounds that
  // come from afar; 0 is silent.
  static void Play(std::string_view name, float loudness = 1);
  static void PlayOneOf(std::string_view groupName, float loudness = 1);

  // Returns null if there is no such sound yet, or if sounds are off. A bundle may contain the sound later.
  std::shared_ptr<SoundClip> Load(std::string_view name, bool loadFromResourceFolder = false);
  std::shared_ptr<SoundClip> LoadFromGroup(std::string_view groupName);
  // Drops the sound if all sources are in use. Volumes range from 0 to 1; here 0 stands for the player's
  // volume.
  void PlaySFX(const std::shared_ptr<SoundClip>& audioClip, float sfxVolume = 0);
  void StopSFX(std::string_view name);
  void AllStopSFX();
  // Plays music, by group or clip. If it is playing already, it continues.
  void PlayConnection(std::string_view groupName, bool isLoop, bool loadFromResourceFolder = false);
  void UpdateVolume(float bgmVolume, float sfxVolume);

  bool useSound = true;
  int sources = 16; // number of effect sounds that can play at once
  std::vector<Ref<SoundSource>> fxSounds;
  Ref<SoundSource> musicSound;
  Ref<SceneObject> effectSoundParent;

 private:
  void CreateFxSounds();
  struct Start {
    double time; // unscaled
    float loudness;
  };

  // Notes the start of a sound or group. Returns false if the same one has just started equally loud. Two at
  // once would be too loud, and take a source that another sound needs.
  bool MayStart(std::string_view name, float loudness);

  std::map<std::string, Start, std::less<>> lastStarts;
  std::map<std::string, std::shared_ptr<SoundClip>, std::less<>> soundPools;
};
