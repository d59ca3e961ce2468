#pragma once
#include <SDL_mixer.h>

#include "engine/scene/assets.h"
#include "engine/scene/object.h"

// A recording from an .ogg or .wav file.
class SoundClip : public Asset {
 public:
  explicit SoundClip(std::shared_ptr<Mix_Chunk> samples);
  explicit SoundClip(std::shared_ptr<Mix_Music> music);
  float Length() const { return length; } // in seconds
  std::size_t MemorySize() const override;

 private:
  friend class SoundSource;
  // One of the two is null. The mixer reads music in parts while it plays.
  std::shared_ptr<Mix_Chunk> samples;
  std::shared_ptr<Mix_Music> music;
  float length;
};

// Presses a sample of the mixed sounds into the range from -1 to 1. The device would cut off what is louder,
// which crackles.
float SoftenPeak(float sample);

// Opens the sound device again after it was lost, for example because the sound server has restarted. Call it
// in each frame.
void RestoreSound();

// Plays one clip at a time. Only one source can play music; the last one that starts does. Without a sound
// device everything works the same way, but silently.
class SoundSource : public Component {
 public:
  static void Describe(Kind<SoundSource>& kind);

  std::shared_ptr<SoundClip> Clip() const { return clip; }
  // Stops the present clip. Doesn't play the new one.
  void SetClip(std::shared_ptr<SoundClip> newClip);
  float Volume() const { return volume; }
  void SetVolume(float newVolume); // 0 to 1

  // Plays from the beginning.
  void Play();
  void Stop();
  bool Playing() const;

  void OnShown(bool shown) override;

  bool loop = false;
  bool playWhenShown = false;

 private:
  std::shared_ptr<SoundClip> clip;
  float volume = 1;
  double end = 0; // end of the clip in unscaled game time
  int channel = -1; // channel of the mixer
};
