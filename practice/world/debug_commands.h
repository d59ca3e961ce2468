#pragma once
#include <string>
#include <string_view>

// Commands for tests and developers. Most of them have the practice server send a message that the real
// servers send without a request in the course of a day.
namespace practice {

class WorldService;
struct WorldClient;

// A feature has one of these for each of its commands.
struct DebugCommand {
  using Run = void (*)(WorldService&, WorldClient&);
  DebugCommand(std::string_view name, Run run);
};

// Runs the command for every client whose hero is in a place. Returns false if no command has that name.
bool RunDebugCommand(WorldService& world, std::string_view name);
std::string DebugCommandNames();

} // namespace practice
