/*
 * Declares the show for a new level: banner, effect and messages.
 */
#pragma once
#include <cstdint>

namespace CommonMethod {

// With completedQuestId 0, neither an episode nor unlock messages are shown.
void LocalPlayer_LevelUp(int nextLevel, std::int32_t completedQuestId);

} // namespace CommonMethod
