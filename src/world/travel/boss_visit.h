#pragma once
#include <cstdint>

// A hero whom the player has sent to a visiting boss waits for it in its field, and does no errands that lead
// him away.

// Call this once the hero may go to the boss. `boss` is a row of RandomBossRegion. He waits until some
// minutes after the boss is due.
void WaitForBoss(std::int32_t boss);
// Call this when the boss has fallen, or when the player gives the hero something else to do.
void StopWaitingForBoss();
bool IsWaitingForBoss(); // returns false in other fields
