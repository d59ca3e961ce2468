#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"

enum class eICON_TYPE : std::int32_t {
  NONE,
  PARTY,
  MONSTER,
  BOSS_MONSTER,
  RAIDBOSS_MONSTER,
  GUARDIAN,
  BONGINSECK,
  BONGINSECK_KILL,
  WARPGATE,
  PORTAL,
  MYPOSITION,
  RAID_GADGET,
  NPC_PLAYER,
  PORTAL_FIELD_RAID,
  PORTAL_FIELD_DUNGEON,
  SINGLE_DUNGEON,
  WAYPOINT,
  MINE,
  GRASS,
  SKULL,
  QUEST_GIMMICK,
  ISLAND,
  PLAYER_OTHER = 98,
  PLAYER
};

// A unit or a place to mark on the minimap. Ids must differ between all kinds of icons.
struct IconInfo {
  eICON_TYPE iconType = eICON_TYPE::NONE;
  Vec3 position{0};
  bool alive = false;
  std::int32_t _objectID = 0;
  bool _status = false; // true if the icon must be shown
};

// Moves the icon with that id. If the minimap has none, adds it to `iconList`.
void ListIcon(std::vector<IconInfo>& iconList, eICON_TYPE type, std::uint32_t id, const Vec3& position);
