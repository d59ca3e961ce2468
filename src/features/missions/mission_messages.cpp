// Server messages about missions and achievements. They are handled in all scenes, because fights in stages
// also count for missions.
#include "features/missions/mission_rewards.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/new_day.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"

namespace {

using enum WorldMap_SM_Protocol;
using Ids = MissionProgress::Ids;

// Each receiver is checked on its own, since the messages also arrive in scenes where some of them
// don't exist. All of them read MissionProgress, so call this after the change has been stored.
void ShowChanges() {
  if (UI_QuestListAll::instance) UI_QuestListAll::instance->RefreshQuestTab();
  if (NoticeManager::instance) NoticeManager::instance->UpdateNewNotice(NoticeType::ACHIEVEMENT);
  const auto menu = UI_Shortcut_MMO::instance;
  if (!menu) return;
  const auto hasReward = [](QUEST_TAB tab) { return MissionProgress::instance().HasReward(tab); };
  // The menu has two marks. HasReward without a tab leaves out the advertisements, so the second
  // mark asks for their three tabs one by one.
  menu->SetDirty_Achivements(MissionProgress::instance().HasReward());
  menu->SetDirty_ADAchivements(hasReward(QUEST_TAB::ADREPEAT) || hasReward(QUEST_TAB::ADDAILY) ||
                               hasReward(QUEST_TAB::ADWEEKLY));
}

// Registers a handler that stores the message through a method of MissionProgress and then
// redraws. The result of the method is dropped, which is why Receive_Achievement_Change has a
// handler of its own: the ids it yields are announced.
template <class Message, class Result>
void Keep(PacketHandlers& handlers, WorldMap_SM_Protocol id,
          Result (MissionProgress::*keep)(const Message&)) {
  handlers.On<Message>({id}, [keep](const Message& update) {
    (MissionProgress::instance().*keep)(update);
    ShowChanges();
  });
}

// During a lesson, or while the player may not be interrupted, the alarms are dropped and not
// shown later. The marks set by ShowChanges still point to the rewards.
void Announce(const Ids& achievements) {
  if (IsLessonRunning() || !MayBeInterrupted()) return;
  for (const std::int32_t id : achievements) {
    const std::string title = CommonMethod::GetQuestLocalText(
        TableManager::instance->tableDataQuestAchieve.GetData(id)->localize_title);
    AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::ALARM_MISSION, eDialogType::ONLY_TIME,
                                                Text("IDS_Achievement_Complete", title), {}, [] {
                                                  // The menu is looked up when the alarm is tapped,
                                                  // not when it is created, because the scene may have
                                                  // changed in between.
                                                  if (UI_MainCategory::instance)
                                                    UI_MainCategory::instance->OnAchievement_Tap();
                                                });
  }
}

void HandleChange(const Receive_Achievement_Change& changes) {
  const Ids complete = MissionProgress::instance().Reveived_Achivement_Change(changes);
  ShowChanges();
  Announce(complete);
}

// Serves single claims and claims of many alike; a single one arrives as a list with one id. The
// popup needs only the ids, because ShowGetItemList reads the rewards from the tables.
void HandleRewards(QuestType type, const std::vector<std::uint32_t>& claimed) {
  const Ids ids(claimed.begin(), claimed.end());
  MissionProgress::instance().MarkRewarded(type, ids);
  ShowChanges();
  ShowGetItemList(type, ids);
}

void Add(PacketHandlers& handlers) {
  using enum QuestType;
  Keep(handlers, SM_DAILY_QUEST_INFO, &MissionProgress::Reveived_DailyQuest_Info);
  Keep(handlers, SM_DAILY_QUEST_CHANGE, &MissionProgress::Reveived_DailyQuest_Change);
  Keep(handlers, SM_ACHIEVEMENT_INFO, &MissionProgress::Reveived_Achievement_Info);
  handlers.On<Receive_Achievement_Change>({SM_ACHIEVEMENT_CHANGE}, HandleChange);
  // DAILY stands here for all missions with a period. The window also claims the rewards of
  // weekly, monthly and advertisement groups with CM_DAILY_QUEST_REWARD, and they share one table.
  handlers.On<Receive_DailyQuest_Complete>({SM_DAILY_QUEST_REWARD},
                                           [](const auto& claim) { HandleRewards(DAILY, {claim.questID}); });
  handlers.On<Receive_Daily_Quest_All_Complete>(
      {SM_DAILY_QUEST_ALL_COMPLETE}, [](const auto& claim) { HandleRewards(DAILY, claim.listDailyQuest); });
  handlers.On<Receive_Achievement_Complete>({SM_ACHIEVEMENT_REWARD}, [](const auto& claim) {
    HandleRewards(ACHIVEMENTS, {claim.m_nAchievementID});
  });
  handlers.On<Receive_Achievement_All_Complete>({SM_ACHIEVEMENT_ALL_COMPLETE}, [](const auto& claim) {
    HandleRewards(ACHIVEMENTS, claim.listAchievement);
  });
}

// Missions with a period begin anew by the server's clock, so the list is requested again instead
// of being reset here. Achievements have no period and are not requested.
const DailyData ofPeriods([] {
  SendRequest(Request_DailyQuest_Info(WorldMap_CM_Protocol::CM_DAILY_QUEST_INFO));
});
const PacketFamily missions(PacketFamily::Everywhere, Add);

} // namespace
