#pragma once
#include <string>

#include "world/travel/point_info.h"

struct TableDataPathPoint;
struct TableDataPortal;

// Returns true if the names are equal, ignoring upper and lower case. The tables mix both in scenes and
// kinds.
bool SameName(std::string_view one, std::string_view other);

// A place to which the path guide can send the hero.
struct PathNodeInfo {
  PathNodeInfo() = default;
  explicit PathNodeInfo(const TableDataPortal& row);
  explicit PathNodeInfo(const TableDataPathPoint& row);

  bool IsPortal() const;

  std::int32_t portalID = 0; // id of a portal or of a point; the two never share an id
  PathType _ePathType = PathType::NONE;
  std::string sceneName;
  // for a portal, the scene to which it leads; otherwise the same as `sceneName`
  std::string sceneName_target;
  Vec3 position{0};
  std::int32_t _remainPathWayCount = -1;
};
