#pragma once
#include <array>
#include <cstdint>

// State of a field dungeon, as the server has sent it to the hero's party.
struct WorldMap_DungeonInfo {
  struct _Condition {
    std::int32_t zenID = 0; // id of the spawn that places a seal stone
    bool terminated = false;
  };

  WorldMap_DungeonInfo(std::int32_t dungeonid, std::int32_t dungeonType, bool isopen)
      : dungeonID(dungeonid), dungeonType(dungeonType), isOpen(isopen) {}
  void Reset() { *this = {0, 0, false}; }

  std::int32_t dungeonID;
  std::int32_t dungeonType; // 1: opened by breaking seal stones
  bool isOpen;
  std::array<_Condition, 4> Bonginseok{};
};
