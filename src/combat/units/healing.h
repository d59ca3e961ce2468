#pragma once
#include <cstdint>

// For heroes whom the AI controls: they only use a healing skill if somebody needs it.
bool OnlyHeals(std::int32_t skillID);
bool NeedsHealing(float health, float maxHealth);
