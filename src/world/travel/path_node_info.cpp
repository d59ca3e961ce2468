/*
 * Turns rows of two tables into nodes of one form, so that the path guide can search portals and
 * single points alike. A portal row gives its kind as a number and its scenes through lookups by
 * id, while a point row spells both out as text. In either case a kind that isn't recognised ends
 * as NONE.
 */
#include "world/travel/path_node_info.h"

#include "core/global_util.h"
#include "engine/base/unicode.h"
#include "tables/rows/map_tables.h"

bool SameName(std::string_view one, std::string_view other) {
  return LowerCase(one) == LowerCase(other);
}

// Members are initialised in the order of the header, and both scene lookups read `portalID`, so
// it must stay declared before them.
PathNodeInfo::PathNodeInfo(const TableDataPortal& row)
    : portalID(row.reference_id),
      _ePathType(PathType{row.pathfind_Category}),
      sceneName(GlobalUtil::GetPortalIndex_SceneName(portalID, false)),
      sceneName_target(row.targetPortalIndex >= 1 ? GlobalUtil::GetPortalIndex_SceneName(portalID, true)
                                                  : sceneName) {
  using enum PathType;
  if (_ePathType == NPC || _ePathType == POSITION || _ePathType == WAYPOINT) {
    position = row.endPos;
  } else if (IsPortal() || _ePathType == WARPGATE || _ePathType == ISLAND) {
    position = row.startPos;
  } else {
    // SINGLE_DUNGEON, for example, ends here: the node keeps a zero position and loses its kind.
    _ePathType = NONE;
  }
}

PathNodeInfo::PathNodeInfo(const TableDataPathPoint& row)
    : portalID(row.reference_id),
      sceneName(row.sceneName),
      sceneName_target(row.sceneName_target),
      position(row.pos_x, row.pos_y, row.pos_z) {
  using enum PathType;
  constexpr std::pair<std::string_view, PathType> words[] = {{"NPC", NPC},
                                                             {"PORTAL", PORTAL},
                                                             {"WARPGATE", WARPGATE},
                                                             {"POINT", POSITION},
                                                             {"PORTAL_FIELD_RAID", PORTAL_FIELD_RAID},
                                                             {"PORTAL_FIELD_DUNGEON", PORTAL_FIELD_DUNGEON},
                                                             {"WAYPOINT", WAYPOINT}};
  for (const auto& [word, type] : words) {
    // The whole word must match, so "portal" gives PORTAL but not PORTAL_FIELD_RAID.
    if (SameName(word, row.category)) _ePathType = type;
  }
}

bool PathNodeInfo::IsPortal() const {
  using enum PathType;
  return _ePathType == PORTAL || _ePathType == PORTAL_FIELD_RAID || _ePathType == PORTAL_FIELD_DUNGEON;
}
