#pragma once
#include <cstdint>

#include "engine/base/math.h"
#include "tables/rows/kinds/scene_type.h"

enum class QuestTitleType : std::int32_t;

// What stands at the end of a walk.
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

// The next point in this scene to which a guide sends the hero.
struct PointInfo {
  // Quest and destination's region stay.
  void Reset() {
    *this = {.quest_id = quest_id, ._region_code = _region_code, ._dest_sub_type = _dest_sub_type};
  }

  std::int32_t quest_id = 0;
  Vec3 position{0};
  PathType _ePathTye = PathType::NONE;
  QuestTitleType _eQuestType{};
  std::int32_t _portalIndex = -1; // by which he leaves the scene
  // Scenes still on the route, with this one. 0: here, but beyond a gate or the water; -1: here.
  std::int32_t _remainPathWayCount = -1;
  DirectWarp _directWarp = DirectWarp::NONE; // in place of the walk
  std::int32_t _region_code = 0;
  E_FIELDSCENE_SUBTYPE _dest_sub_type = E_FIELDSCENE_SUBTYPE::NONE;
  bool goOverHunting = false; // back to the hunting ground of a quest that is done
};
