/*
 * Turns a quest or a go-to order into the next point that the hero should reach in the active
 * scene. Init fills lookup maps from the tables: nodes, portals by pair of scenes, and routes by
 * their first and last scene. A quest is resolved to a node through its NPC's portal, while an
 * order becomes a temporary node. Both then pass through PointTowards, which takes the node itself
 * if it is in the active scene and otherwise the exit that Decision_WayOut finds. Without a
 * TableManager the maps stay empty, so the lookups find nothing.
 */
#include "world/travel/path_guide_manager.h"

#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/scene/scene.h"
#include "player/account/path_go_to.h"
#include "player/account/quest_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "world/travel/quest_guide.h"

COMPONENT(PathGuideManager);

using Node = PathGuideManager::Node;

namespace {

constexpr std::int32_t noPortal = -1;

// Returns the portal to which a finished quest leads: that of its reward, or of its hunting ground.
std::int32_t PortalOfDoneQuest(const QuestInfo& quest, QuestWay way) {
  // The row is dereferenced unchecked. DecisionNPC calls this only after it has made sure that the
  // quest has one.
  const TableDataQuestMMO& row = *quest.QuestMMO;
  const QuestTitleType type{row.questType};
  if (type != QuestTitleType::BATTLE && type != QuestTitleType::MONSTER) return row.complete_npc_portalID;
  const int battleType = GameOption::instance ? GameOption::instance->BattleType : huntingFirst;
  if (battleType != huntingFirst && battleType != questFirst) return noPortal;
  // The hero returns to the hunting ground only while all three hold. As soon as bFullCount is
  // set, even a ToHunt request leads to the NPC that completes the quest.
  const bool huntsOn = way == QuestWay::ToHunt && battleType == huntingFirst && !quest.bFullCount;
  return huntsOn ? row.progress_npc_portalID : row.complete_npc_portalID;
}

} // namespace

PathGuideManager& PathGuideManager::instance() {
  // Nothing is assigned here. OnCreate hands instance_ to BecomeLastingInstance, and the
  // dereference below relies on it being set by then.
  if (!instance_) NewObject("PathGuideManager").Add<PathGuideManager>();
  return *instance_;
}

void PathGuideManager::OnCreate() {
  // An object that doesn't become the lasting instance is destroyed before Init, so it builds no
  // maps.
  if (!BecomeLastingInstance(*this, instance_)) return Object().Destroy();
  Init();
}

void PathGuideManager::Init() {
  if (!TableManager::instance) return;
  const TableManager& tables = *TableManager::instance;
  for (const std::int32_t id : tables.tableDataPortal.GetIDList()) {
    const PathNodeInfo& node = listPath[id] = PathNodeInfo(*tables.tableDataPortal.GetData(id));
    // Such a node stays in listPath and can still be found by its ID. It just can't serve as a
    // link between two scenes.
    if (!node.IsPortal() || node.sceneName.empty() || node.sceneName_target.empty()) continue;
    const Scenes scenes{GlobalUtil::GetApplicationLoaded_SceneIndex(node.sceneName),
                        GlobalUtil::GetApplicationLoaded_SceneIndex(node.sceneName_target)};
    // The key has a direction: a portal from scene 2 to scene 5 isn't found for the way from 5 to
    // 2. Indices below 1 are not accepted as scenes.
    if (scenes.first >= 1 && scenes.second >= 1) mapMultiPortal.try_emplace(scenes, id);
  }
  for (const auto* point : tables.tableDataPathPoint.GetDatas())
    listPath.try_emplace(point->reference_id, PathNodeInfo(*point));
  for (const std::int32_t id : tables.tableDataMapPathWay_Multiple.GetIDList()) {
    const auto& route = tables.tableDataMapPathWay_Multiple.GetData(id)->pathWay;
    // A route {3, 4, 7} is stored under (3, 7). Shorter rows are dropped because
    // GetMapPathWayMultiple_Index reads the second scene without checking the size.
    if (route.size() >= 2) mapMultiPath.try_emplace({route.front(), route.back()}, route);
  }
}

Node PathGuideManager::DecisionNPC(const QuestInfo* quest, QuestWay way) const {
  if (!quest) return nullptr;
  const auto* main = quest->eQuestType == QuestType::MMO ? quest->QuestMMO : nullptr;
  const auto* scroll = quest->eQuestType == QuestType::SCROLL ? quest->QuestScroll : nullptr;
  // Comes before the reward check, so a quest in progress leads to its progress NPC whatever
  // Reward says. Quests that are neither MMO nor SCROLL get noPortal here. A SCROLL quest has a
  // destination in this state only.
  if (quest->Proceeding && !quest->Complete)
    return GetPathNode_Portal(scroll ? scroll->progress_npc_portalID
                              : main ? main->progress_npc_portalID
                                     : noPortal);
  if (quest->Reward) {
    LogMgr::LogWarning(LogEnum::Default, "Quest {} leads nowhere: its reward has been taken", quest->QuestID);
    return nullptr;
  }
  if (!main) return nullptr;
  if (!quest->Complete) return GetPathNode_Portal(main->ready_npc_portalID);
  return GetPathNode_Portal(PortalOfDoneQuest(*quest, way));
}

PointInfo PathGuideManager::NextPathPoint(const QuestInfo* quest, QuestWay way) const {
  if (!quest) return {};
  const Node node = DecisionNPC(quest, way);
  if (!node) return {}; // the quest is done in a window
  PointInfo point = PointTowards(*node);
  point._eQuestType = QuestGuide::GetQuestTitleType(quest->QuestID);
  point.quest_id = quest->QuestID;
  point.goOverHunting = way == QuestWay::ToHunt;
  return point;
}

PointInfo PathGuideManager::NextPathPoint(const PathGoTo& order) const {
  // A zero position means that there is no place, so such an order gives an empty point.
  if (order.destSceneName.empty() || order.position == Vec3(0)) return {};
  PathNodeInfo place;
  place._ePathType = PathType::POSITION;
  place.sceneName = order.destSceneName;
  place.position = order.position;
  return PointTowards(place);
}

PointInfo PathGuideManager::PointTowards(const PathNodeInfo& node) const {
  const bool isHere = SameName(node.sceneName, ActiveScene());
  // For another scene the node's own position is not used: the hero is sent to the exit, and the
  // way is worked out again from the next scene.
  PointInfo point = isHere ? GoTo_Place(node) : Decision_WayOut(node.sceneName);
  point.position = OnMesh(point.position);
  return point;
}

PointInfo PathGuideManager::GoTo_Place(const PathNodeInfo& node) {
  return {.position = node.position, ._ePathTye = node._ePathType};
}

// Leaves a zero position as it is, because it means that there is no place.
Vec3 PathGuideManager::OnMesh(const Vec3& position) {
  // Only x and z are passed on, so the height given in the table has no effect on the result.
  return position == Vec3(0) ? position : GlobalUtil::GetNavMeshPosition(position.x, position.z);
}

Node PathGuideManager::First(const NodeTest& test) const {
  for (const auto& [id, node] : listPath) {
    if (test(node)) return &node;
  }
  return nullptr;
}

Node PathGuideManager::GetPathNode_Portal(std::int32_t portalID) const {
  // Compares the node's portalID and not the map's key, since path points are entered under their
  // reference_id.
  return First([portalID](const PathNodeInfo& node) { return node.portalID == portalID; });
}
