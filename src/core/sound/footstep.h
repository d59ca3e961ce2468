#pragma once
#include <string_view>

// Plays a footstep, softer than other effects. An empty name stands for ground that makes no sound.
void PlayFootstep(std::string_view name);
