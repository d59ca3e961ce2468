#pragma once
#include <string>

#include "world/travel/point_info.h"

struct TableDataPathPoint;
struct TableDataPortal;

// Scenes and kinds are spelled in any case.
bool SameName(std::string_view one, std::string_view other);

// A place that a guide can send the hero to.
struct PathNodeInfo {
  PathNodeInfo() = default;
  explicit PathNodeInfo(const TableDataPortal& row);
  explicit PathNodeInfo(const TableDataPathPoint& row);

  bool IsPortal() const;

  std::int32_t portalID = 0; // or that of a point, which shares their numbers
  PathType _ePathType = PathType::NONE;
  std::string sceneName;
  std::string sceneName_target; // its own, unless it leads somewhere
  Vec3 position{0};
  std::int32_t _remainPathWayCount = -1;
};
