#pragma once
#include <cstdint>

#include "core/helpers/hook.h"

// Quests that unlock an action. Until `Combining` is done, the player may neither sell nor take off items,
// because he needs them for it.
enum class TeachingQuest : std::int32_t { Stats, Talismans, Potions, Scrolls, Combining };

// Returns true and shows the player a message if the action is locked until its quest is done. The client
// commands of the tables say which quests lock something.
inline constinit Hook<bool(TeachingQuest teacher)> LockedByQuest;
