#pragma once
#include <cstdint>

namespace CommonMethod {

void LocalPlayer_LevelUp(int nextLevel, std::int32_t completedQuestId);

} // namespace CommonMethod
// Invites the hero again to a new class that he hasn't taken. Does so once after each choice of a hero.
void RemindOfNewClass();
