#pragma once
#include <cstdint>

// Until combining is taught, he may neither sell nor take off what he needs for it.
enum class TeachingQuest : std::int32_t { Stats, Talismans, Potions, Scrolls, Combining };

// Some things wait for the quest that teaches them, where the client command says so. True when it isn't done
// yet; the player has then been told.
bool LockedByQuest(TeachingQuest teacher);
