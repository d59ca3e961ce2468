#pragma once
#include <cstdint>

// For heroes who fight by themselves: a skill that only heals waits until somebody needs it.
bool OnlyHeals(std::int32_t skillID);
bool NeedsHealing(float health, float maxHealth);
