#include "engine/host/sound.h"

#include <SDL.h>

#include <atomic>
#include <cmath>
#include <limits>
#include <span>

#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/host/sdl_part.h"

COMPONENT(SoundSource);

namespace {

constexpr int rate = 44100, speakers = 2, sampleBytes = sizeof(float);
constexpr int channels = 32; // number of effects at the same time
constexpr int musicChannel = channels; // has its own functions in the mixer
constexpr double shortestMusic = 10; // seconds

// The mixer calls this in its own thread, with the sum of all sounds.
void SoftenPeaks(void*, Uint8* stream, int bytes) {
  for (float& sample :
       std::span(reinterpret_cast<float*>(stream), static_cast<std::size_t>(bytes) / sampleBytes))
    sample = SoftenPeak(sample);
}

// The sound device, or a silent replacement.
class Mixer {
 public:
  static Mixer& Get() {
    static Mixer mixer;
    return mixer;
  }
  Mixer(const Mixer&) = delete;
  Mixer& operator=(const Mixer&) = delete;

  std::shared_ptr<SoundClip> Load(const std::filesystem::path& file) const {
    const std::shared_ptr<Mix_Music> music(Mix_LoadMUS(file.c_str()), &Mix_FreeMusic);
    if (music && Mix_MusicDuration(music.get()) >= shortestMusic) return std::make_shared<SoundClip>(music);
    const std::shared_ptr<Mix_Chunk> samples(Mix_LoadWAV(file.c_str()), &Mix_FreeChunk);
    return samples ? std::make_shared<SoundClip>(samples) : nullptr;
  }

  // Plays the sound. Returns its channel, or -1 if all are in use.
  int Play(Mix_Chunk& chunk, bool loop, const Ref<SoundSource>& source) {
    for (int channel = 0; channel < channels; ++channel) {
      Ref<SoundSource>& owner = owners[static_cast<std::size_t>(channel)];
      if (owner && owner->Playing()) continue;
      owner = source;
      Mix_PlayChannel(channel, &chunk, loop ? -1 : 0);
      return channel;
    }
    return -1;
  }
  // Plays the music instead of the present one. Returns its channel.
  int Play(Mix_Music& music, bool loop, const Ref<SoundSource>& source) {
    owners[musicChannel] = source;
    Mix_PlayMusic(&music, loop ? -1 : 1);
    return musicChannel;
  }
  void SetVolume(int channel, float volume) const {
    const int value = static_cast<int>(volume * MIX_MAX_VOLUME);
    if (channel == musicChannel) {
      Mix_VolumeMusic(value);
    } else {
      Mix_Volume(channel, value);
    }
  }
  void Stop(int channel) const {
    if (channel == musicChannel) {
      Mix_HaltMusic();
    } else {
      Mix_HaltChannel(channel);
    }
  }
  // Opens the device that is there now, and continues music and other loops on it.
  void ReopenIfLost() {
    constexpr double shortestPause = 2, longestPause = 60; // seconds between two tries
    if (!isDeviceLost || RealTime() < nextTry) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    isDeviceLost = !OpenAny();
    // The picture stands still during a try, so try less often if there is no device for long.
    pause = isDeviceLost ? std::clamp(2 * pause, shortestPause, longestPause) : 0;
    nextTry = RealTime() + pause;
    for (const Ref<SoundSource>& source : std::exchange(owners, {})) {
      if (source && source->loop && source->Playing()) source->Play();
    }
  }
  bool IsOf(int channel, const SoundSource& source) const {
    return channel >= 0 && owners[static_cast<std::size_t>(channel)].Get() == &source;
  }

 private:
  Mixer() {
    if (!OpenAny()) LogWarning("There is no sound device: the client continues without sound.");
    SDL_AddEventWatch(&NoteLostDevice, this);
  }
  ~Mixer() {
    SDL_DelEventWatch(&NoteLostDevice, this);
    Mix_CloseAudio();
  }

  // SDL calls this when the sound server has ended or the only device was removed.
  static int NoteLostDevice(void* mixer, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.iscapture == 0)
      static_cast<Mixer*>(mixer)->isDeviceLost = true;
    return 0;
  }

  // Opens the sound device. If there is none, opens a silent replacement and returns false.
  static bool OpenAny() {
    constexpr const char* driver = "SDL_AUDIODRIVER";
    const char* wanted = SDL_getenv(driver);
    const std::string before = wanted ? wanted : "";
    const bool isOpen = Open();
    if (!isOpen) {
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      SDL_setenv(driver, "dummy", 1);
      Open();
      SDL_setenv(driver, before.c_str(), 1);
    }
    Mix_AllocateChannels(channels);
    Mix_SetPostMix(&SoftenPeaks, nullptr);
    return isOpen;
  }

  // Opens the device. Counts the devices first, because the system's library prints errors when it
  // opens a missing one.
  static bool Open() {
    // Don't let the device choose another rate or number of speakers, because the lengths of clips are
    // calculated for ours.
    constexpr int noChanges = 0;
    // Whole numbers would cut off the sum of loud sounds before `SoftenPeaks` gets it.
    return StartSdlPart(SDL_INIT_AUDIO) && SDL_GetNumAudioDevices(0) != 0 &&
           Mix_OpenAudioDevice(rate, AUDIO_F32SYS, speakers, 1024, nullptr, noChanges) == 0;
  }

  std::array<Ref<SoundSource>, channels + 1> owners;
  std::atomic<bool> isDeviceLost = false; // SDL's sound threads set it
  double nextTry = 0, pause = 0;
};

std::shared_ptr<Asset> ReadSound(const std::filesystem::path& file) {
  return Mixer::Get().Load(file);
}

const bool isRegistered = RegisterAssetReader(".ogg", &ReadSound) && RegisterAssetReader(".wav", &ReadSound);

} // namespace

float SoftenPeak(float sample) {
  constexpr float knee = 0.7f, rest = 1 - knee;
  const float size = std::abs(sample);
  return size <= knee ? sample : std::copysign(knee + rest * std::tanh((size - knee) / rest), sample);
}

void RestoreSound() {
  Mixer::Get().ReopenIfLost();
}

SoundClip::SoundClip(std::shared_ptr<Mix_Chunk> recorded)
    : samples(std::move(recorded)),
      length(static_cast<float>(samples->alen) / static_cast<float>(rate * speakers * sampleBytes)) {}

SoundClip::SoundClip(std::shared_ptr<Mix_Music> recorded)
    : music(std::move(recorded)), length(static_cast<float>(Mix_MusicDuration(music.get()))) {}

std::size_t SoundClip::MemorySize() const {
  return samples ? samples->alen : 0;
}

void SoundSource::Describe(Kind<SoundSource>& kind) {
  kind.Name("sound");
  kind.Property("clip", &SoundSource::Clip, &SoundSource::SetClip);
  kind.Property("volume", &SoundSource::Volume, &SoundSource::SetVolume);
  kind.Member("loop", &SoundSource::loop);
  kind.Member("playWhenShown", &SoundSource::playWhenShown);
  kind.Operation("Play", &SoundSource::Play);
  kind.Operation("Stop", &SoundSource::Stop);
}

void SoundSource::SetClip(std::shared_ptr<SoundClip> newClip) {
  Stop();
  clip = std::move(newClip);
}

void SoundSource::SetVolume(float newVolume) {
  volume = glm::clamp(newVolume, 0.0f, 1.0f);
  if (Playing() && Mixer::Get().IsOf(channel, *this)) Mixer::Get().SetVolume(channel, volume);
}

void SoundSource::Play() {
  Stop();
  if (!clip || !Object().Shown()) return;
  Mixer& mixer = Mixer::Get();
  channel = clip->music ? mixer.Play(*clip->music, loop, *this) : mixer.Play(*clip->samples, loop, *this);
  if (channel >= 0) mixer.SetVolume(channel, volume);
  end = loop ? std::numeric_limits<double>::infinity() : Time().unscaledTime + clip->length;
}

void SoundSource::Stop() {
  if (Playing() && Mixer::Get().IsOf(channel, *this)) Mixer::Get().Stop(channel);
  end = 0;
}

bool SoundSource::Playing() const {
  return Time().unscaledTime < end;
}

void SoundSource::OnShown(bool shown) {
  if (shown && playWhenShown) Play();
  if (!shown) Stop();
}
