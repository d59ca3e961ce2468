#pragma once
#include <cstdint>

// Some things wait for the quest that teaches them, where the client command says so. True when it isn't done
// yet; the player has then been told.
bool WaitsForQuest(std::int32_t questId, std::int32_t command);
