#pragma once
#include <string_view>

// Softer than other effects. An empty name is a ground that makes no sound.
void PlayFootstep(std::string_view name);
