#pragma once
#include <cstdint>

struct TableDataWorld_BossRaid;

// Raids whose monsters appear in waves. The boss comes with the last wave.
namespace practice {

struct Place;

// Returns true if the monster of that spawn row only appears with a wave of the raid in the place.
bool ComesWithWave(Place& place, std::int32_t spawnId);
// Schedules the raid's waves. Does nothing for a raid whose monsters are there from the start.
void BeginWaves(Place& place, const TableDataWorld_BossRaid& raid);
// Cancels all waves that haven't come yet.
void CancelWaves(Place& place);

} // namespace practice
