#pragma once
#include "practice/player/tables.h"
#include "practice/world_service.h"

struct TableDataPortal;
struct TableDataWorld_BossRaid;

// Portals of dungeons and raids, and the raid that a hero has chosen there.
namespace practice {

extern const Table<TableDataWorld_BossRaid> raidTable;

// Returns the raid that the player has chosen, or else the first raid of the scene. Returns null if the scene
// has none.
const TableDataWorld_BossRaid* RaidOf(Player& player, const Place& place);
// Returns the raid whose run the place holds, or null before the first hero is ready and outside of raids.
const TableDataWorld_BossRaid* RaidIn(Place& place); // runs.cpp

// A player's best victory over each boss, by the group of its dungeons. The points contain the difficulty and
// the seconds that were left.
struct RaidRecord {
  static constexpr std::string_view savedAs = "raid record";
  void Layout(StateCodec& io) { io(points); }

  std::map<std::int32_t, std::uint64_t> points;
};
bool HasRaid(std::int32_t group);

// One visit of a hero to a dungeon: his id, and how many portals he has gone through, including the one into
// the dungeon. It stays the same after a lost connection.
using Visit = std::pair<std::uint32_t, int>;
Visit VisitOf(Player& player);

// Returns why the portal refuses the player, or `nullopt` if he can enter. Only portals of dungeons ever
// refuse.
std::optional<int> WhyShut(WorldService& world, Player& player, const TableDataPortal& portal);
// Records that the player is entering the portal's dungeon, and counts the entry.
void NoteGate(WorldService& world, Player& player, const TableDataPortal& portal);

// Returns true while the dungeon of the hill is open to the player: at the hours of the timetable, and after
// he has broken its seal stones (field/seal_stones.cpp).
bool IsSealOpen(Player& player);
// Returns how long the timetable still keeps the raids of that group open, or 0 if they are closed at that
// time.
std::chrono::seconds TimeOpen(std::int32_t group, DateTime now);

} // namespace practice
