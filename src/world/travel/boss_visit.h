#pragma once
#include <cstdint>

// Keeps a hero in the field of a visiting boss if the player has sent him there. Errands don't lead him away.

// Call this once the hero may go to the boss. `boss` is a row of RandomBossRegion. He waits until some
// minutes after the boss is due, and longer if he sees it.
void WaitForBoss(std::int32_t boss);
// Call this when the player sends the hero to a place of the map, a row of BaseMapObject. The hero waits
// there if a boss lives in that place. Any other wait ends.
void WaitForBossAt(std::int32_t mapPoint);
// Call this when the player gives the hero something else to do.
void StopWaitingForBoss();
// Call this when a monster has fallen. The wait ends if that was the boss.
void StopWaitingForBoss(std::int32_t monster);
// Call this when the server says that the visiting boss has gone. The wait ends, unless the hero still sees
// the boss: it stays until its last fight is over.
void NoteGoneVisitor();
// Returns true if the boss, a row of RandomBossRegion, visits the hero's field.
bool ComesToThisField(std::int32_t boss);
bool IsWaitingForBoss(); // returns false in other fields
