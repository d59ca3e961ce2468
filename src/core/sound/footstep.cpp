/*
 * Plays a step at 60% of the player's effect volume (0.5 gives 0.3), or at full volume without
 * settings.
 */
#include "core/sound/footstep.h"

#include "core/settings/game_option.h"
#include "core/sound/sound_manager.h"

void PlayFootstep(std::string_view name) {
  constexpr float stepVolume = 0.6f;
  const auto sounds = SoundManager::instance;
  if (name.empty() || !sounds) return;
  const float volume = GameOption::instance ? GameOption::instance->GetSFXVolume() * stepVolume : 1;
  sounds->PlaySFX(sounds->Load(name), volume);
}
