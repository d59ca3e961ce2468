#pragma once
#include <chrono>
#include <cstdint>
#include <functional>

namespace practice {

class WorldService;

// The server's time zone. Not that of universal time, or tests wouldn't notice mistakes with time zones.
inline std::chrono::seconds aheadOfUniversal = std::chrono::hours(9);

// Saves the time zone with a state that has moments in server time. Returns by how much the zone has changed
// since the state was written: add that to those moments. Call it at the end of the layout.
std::chrono::seconds ZoneChange(auto& io) {
  std::chrono::seconds ahead = aheadOfUniversal; // older states don't have it
  io(ahead);
  return aheadOfUniversal - ahead;
}

// Calls `act` once, at that moment in seconds since 1970. Unlike WorldService::After, it counts the time in
// which the computer sleeps.
void CallAt(WorldService& world, std::uint64_t moment, std::function<void()> act);

} // namespace practice
