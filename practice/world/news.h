#pragma once
#include <string>
#include <string_view>

// What a real server says unasked in the course of a day, and this one when a test or a person wants it.
namespace practice {

class WorldService;

// To all whose hero stands in a place. False for a name that no news has.
bool TellNews(WorldService& world, std::string_view name);
std::string NewsNames();

} // namespace practice
