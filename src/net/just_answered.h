#pragma once
#include <cstdint>

enum class WorldMap_CM_Protocol : std::uint32_t;

// Returns true if the server has carried out a request with this id less than `seconds` ago. With this, a
// button can ignore the second tap of a double tap. A `DimButton` does so if its template sets `pause`.
bool WasJustAnswered(WorldMap_CM_Protocol request, double seconds);
