#pragma once
#include "practice/player/tables.h"
#include "practice/world_service.h"

struct TableDataPortal;
struct TableDataWorld_BossRaid;

// The gates of dungeons and raids, and which of them a hero has chosen.
namespace practice {

extern const Table<TableDataWorld_BossRaid> raidTable;

// The raid that the hero has come to play here; else the first that is played in the scene. Null elsewhere.
const TableDataWorld_BossRaid* RaidOf(Player& player, const Place& place);
// Returns the raid whose run the place holds, or null before the first hero is ready and outside of raids.
const TableDataWorld_BossRaid* RaidIn(Place& place); // runs.cpp

// A player's best victory over each boss, by the group of his dungeons: in points for the difficulty and for
// the seconds that were left.
struct RaidRecord {
  static constexpr std::string_view savedAs = "raid record";
  void Layout(StateCodec& io) { io(points); }

  std::map<std::int32_t, std::uint64_t> points;
};
bool HasRaid(std::int32_t group);

// A hero, and how often he had gone through a gate when he came. It outlasts a lost connection.
using Visit = std::pair<std::uint32_t, int>;
Visit VisitOf(Player& player);

// Why the player can't go through the portal; none when he can. Only those of dungeons are ever shut.
std::optional<int> WhyShut(WorldService& world, Player& player, const TableDataPortal& portal);
// He is on his way through it.
void NoteGate(WorldService& world, Player& player, const TableDataPortal& portal);

// Whether he has broken the seal of the hill; for a while (field/seal_stones.cpp).
bool HasBrokenSeal(Player& player);

} // namespace practice
