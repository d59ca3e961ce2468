// Walks to a place that the player has named, which go on in each new scene.
#include "core/helpers/log_mgr.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_title_type.h"
#include "player/account/user_info.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "world/travel/path_guide_manager.h"

namespace {

bool WalkToGoal() {
  const PointInfo point = PathGuideManager::instance().NextPathPoint(UserInfo::instance().GetPathGoTo());
  if (point.position == Vec3(0)) return false;
  PathGuideManager::PathFind_Start(point);
  return true;
}

} // namespace

bool QuestGuideManager::Call_PathFind(const PathGoTo& goal) {
  UserInfo& player = UserInfo::instance();
  if (player.GetCurrentQuestID() != -1)
    Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, player.GetCurrentQuestID(), false, false);
  player.SetAutoPilot_GoTo(&goal, -1);
  return WalkToGoal();
}

// The walk for a quest: Not built yet.
void QuestGuideManager::Call_PathFind_Auto(int questId) {
  if (!UserInfo::instance().IsAutoPilot() || GetCurrentQuestInfo(questId)) return;
  if (!UserInfo::instance().IsAutoPilot_GoTo())
    return LogMgr::LogWarning(LogEnum::Default,
                              "[Error] 선택되어 있던 퀘스트의 정보가 CurrentQuestList에 없습니다.");
  WalkToGoal();
}

// The request, whose answer the walk is to wait for: Not built yet.
void QuestGuideManager::Request_QuestInfo(bool _PortalEnterAfter_AutoStart, bool) {
  if (_PortalEnterAfter_AutoStart) FuncPortalEnterAfter_AutoStart();
}

void QuestGuideManager::FuncPortalEnterAfter_AutoStart() {
  if (UserInfo::instance().IsAutoPilot()) StartRoutine(AutoPilot_Player());
}

Routine QuestGuideManager::AutoPilot_Player() {
  co_await Seconds(AutoPilot_DelayTime());
  Call_PathFind_Auto(UserInfo::instance().GetCurrentQuestID());
}

QuestTitleType QuestGuideManager::GetQuestTitleType(std::int32_t _questID) {
  if (const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(_questID))
    return QuestTitleType{quest->questType};
  const auto* scroll = TableManager::instance->tableDataQuestScroll.GetData(_questID);
  return scroll ? QuestTitleType{scroll->questType} : QuestTitleType::NONE;
}
