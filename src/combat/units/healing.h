#pragma once
#include <cstdint>

// The AI calls both functions, so that a hero only uses a healing skill if somebody needs it.
bool OnlyHeals(std::int32_t skillID);
bool NeedsHealing(float health, float maxHealth);
