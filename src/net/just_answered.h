#pragma once

enum class WorldMap_CM_Protocol : std::uint32_t;

// Returns true if the server has carried out a request with this id less than `seconds` ago. Buttons use it
// to ignore the second tap of a double tap. In a template, set the `pause` of a `DimButton`.
bool WasJustAnswered(WorldMap_CM_Protocol request, double seconds);
