#pragma once
#include <cstdint>

#include "engine/base/math.h"
#include "tables/rows/kinds/scene_type.h"

enum class QuestTitleType : std::int32_t;

// The kind of a walk's destination.
enum class PathType : std::int32_t {
  NONE,
  NPC,
  PORTAL,
  WARPGATE,
  POSITION,
  PORTAL_FIELD_RAID,
  PORTAL_FIELD_DUNGEON,
  SINGLE_DUNGEON = 10,
  WAYPOINT,
  ISLAND
};

enum class DirectWarp : std::int32_t { NONE, WARP_IN, WARP_OUT };

// The next point in this scene to which the path guide sends the hero.
struct PointInfo {
  // Keeps the quest and the region of the destination.
  void Reset() {
    *this = {.quest_id = quest_id, ._region_code = _region_code, ._dest_sub_type = _dest_sub_type};
  }

  std::int32_t quest_id = 0;
  Vec3 position{0};
  PathType _ePathTye = PathType::NONE;
  QuestTitleType _eQuestType{}; // nothing reads this
  std::int32_t _portalIndex = -1; // portal by which the hero leaves the scene
  // Number of scenes that are left on the route, including this one. 0: the destination is in this scene, but
  // the hero must first go to a gate or a crossing; -1: he can walk there directly.
  std::int32_t _remainPathWayCount = -1;
  DirectWarp _directWarp = DirectWarp::NONE; // a warp that replaces the walk
  std::int32_t _region_code = 0;
  E_FIELDSCENE_SUBTYPE _dest_sub_type = E_FIELDSCENE_SUBTYPE::NONE;
  bool goOverHunting = false; // the hero returns to the hunting ground of a finished quest
};
