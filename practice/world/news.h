#pragma once
#include <string>
#include <string_view>

// What the real servers of world and chat say unasked in the course of a day, and these when a test or a
// person wants it.
namespace practice {

class WorldService;

// To all whose hero stands in a place. False for a name that no news has.
bool TellNews(WorldService& world, std::string_view name);
std::string NewsNames();

} // namespace practice
