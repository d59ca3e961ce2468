#pragma once
#include <functional>
#include <map>
#include <string_view>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "world/travel/path_node_info.h"
#include "world/travel/quest_way.h"

template <class T>
class Kind;
class PC_LobbyController;
class WorldMap_PC_Controller;
struct PathGoTo;
struct QuestInfo;
struct TableDataFieldArea;

// The player's hero in the active scene: Stroller() in a lobby or town, Fighter() in a field. Null elsewhere.
Ref<PC_LobbyController> Stroller();
Ref<WorldMap_PC_Controller> Fighter();

// Finds the way to a destination, which may be in another scene. Returns the next point in this scene. A zero
// position, a null node and -1 mean that nothing was found.
class PathGuideManager : public Component {
 public:
  // SINGLE: the scenes form one chain. MULTIPLE: a table contains the routes.
  enum class eMODE_PATHWAY : std::int32_t { SINGLE, MULTIPLE };
  using Node = const PathNodeInfo*;

  static PathGuideManager& instance();
  static void Describe(Kind<PathGuideManager>&) {}
  void OnCreate() override;
  void Init();
  void Destroy() { Object().Destroy(); } // nothing calls this

  // Destinations (path_guide_manager.cpp).
  PointInfo NextPathPoint(const QuestInfo* quest, QuestWay way = QuestWay::Usual) const;
  PointInfo NextPathPoint(const PathGoTo& order) const;
  Node DecisionNPC(const QuestInfo* quest, QuestWay way) const;
  static PointInfo GoTo_Place(const PathNodeInfo& node);
  Node GetPathNode_Portal(std::int32_t portalID) const;

  // Exits of a scene (path_guide_routes.cpp).
  PointInfo Decision_WayOut(std::string_view destSceneName) const;
  void GetMapPathWayMultiple_Index(std::string_view current, std::string_view dest, PointInfo& result) const;
  std::vector<std::int32_t> GetPathList_Multiple(std::int32_t start, std::int32_t end) const;
  std::int32_t GetPathPoint_Portal_Multiple(std::int32_t start, std::int32_t next) const;
  static std::int32_t ChoiceNextScene_index(std::string_view current, std::string_view dest);
  static std::int32_t GetMapPathWay_Index(std::string_view scene);

  // The hero's walk (path_guide_walks.cpp).
  static void PathFind_Start(const PointInfo& point);
  static bool IsDestination(const PointInfo& point); // true if the hero is already near the point's NPC
  // Returns the gate or crossing to which the hero must walk, because his path ends before the destination.
  Vec3 Modify_Destination(std::string_view scene, const Vec3& pathEnd, const Vec3& destination) const;
  Vec3 Destination_WarpGate(const Vec3& pathEnd, std::string_view scene, PathType type) const;
  Vec3 Search_CloseWarpGate(std::string_view scene, const Vec3& destination) const;
  static const TableDataFieldArea* GetCurrentPositionFieldAreaData();

  eMODE_PATHWAY eCurrentMode_PathWay = eMODE_PATHWAY::MULTIPLE;

 private:
  using Scenes = std::pair<std::int32_t, std::int32_t>; // from, to
  using NodeTest = std::function<bool(const PathNodeInfo&)>;

  static inline Ref<PathGuideManager> instance_;

  static Vec3 OnMesh(const Vec3& position);
  PointInfo PointTowards(const PathNodeInfo& node) const;
  Node First(const NodeTest& test) const;
  Node Nearest(std::string_view scene, const Vec3& to, const NodeTest& test) const;

  OrderedMap<std::int32_t, PathNodeInfo> listPath; // by portal id
  // If several rows connect the same two scenes, the first one is used.
  std::map<Scenes, std::vector<std::int32_t>> mapMultiPath;
  std::map<Scenes, std::int32_t> mapMultiPortal;
};
