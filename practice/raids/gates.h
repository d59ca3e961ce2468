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

// A visit to a region that counts its entries or limits the time. It ends when the hero leaves the region. If
// a crash or a lost connection interrupts it, the player comes back without another entry.
struct LimitedVisit {
  static constexpr std::string_view savedAs = "limited visit";
  void Layout(StateCodec& io) { io(region, left); }

  std::int32_t region = 0; // 0 if the hero is on no such visit
  double left = 0; // remaining seconds of the visit or of the raid's run; 0 in a region without a limit
  std::uint64_t number = 0; // see Destination::visit
};

// Returns the first portal into the region's dungeon, or null if no portal leads into a dungeon there.
const TableDataPortal* GateInto(std::int32_t region);
// Returns why the portal refuses the player, or `nullopt` if he can enter. Only portals of dungeons ever
// refuse.
std::optional<Refusal> WhyShut(WorldService& world, Player& player, const TableDataPortal& portal);
// Records that the player is entering the portal's dungeon, and counts the entry.
void NoteGate(WorldService& world, Player& player, const TableDataPortal& portal);

// Returns by how much experience, gold and drops are raised in the place, in ten-thousandths: more than 0 in
// regions that can only be entered a few times a day, and in raids that a guild has to open. Other raids pay
// for the victory instead.
float VisitBonus(Place& place); // region_times.cpp

// Returns true if the region is a raid of guilds.
bool IsGuildRaid(std::int32_t region); // guild_raids.cpp
// Sends the hero from a raid to his guild's lobby, or to the town if he has left the guild.
void LeaveGuildRaid(WorldService& world, WorldClient& client); // guild_raids.cpp
// Returns true while the player's guild has opened that raid.
bool IsOpenToGuildOf(WorldService& world, const Player& player, std::int32_t raid); // guild_raids.cpp

// Returns true while the dungeon of the hill is open to the player: at the hours of the timetable, and after
// he has broken its seal stones (field/seal_stones.cpp).
bool IsSealOpen(Player& player);
// Returns how long the timetable still keeps the raids of that group open, or 0 if they are closed at that
// time.
std::chrono::seconds TimeOpen(std::int32_t group, DateTime now);

} // namespace practice
