// What the server says of missions and achievements.
#include "features/missions/ui_quest_list_all.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_SM_Protocol;
using Window = UI_QuestListAll;
using Ids = std::vector<std::uint32_t>;

void ShowRewards(const Ids& ids) {
  if (Window::instance) Window::instance->ShowGetItemList(ids);
}

void Add(PacketHandlers& handlers) {
  Forward(handlers, SM_ACHIEVEMENT_INFO, &Window::Reveived_Achievement_Info);
  Forward(handlers, SM_ACHIEVEMENT_CHANGE, &Window::Reveived_Achivement_Change);
  Forward(handlers, SM_DAILY_QUEST_INFO, &Window::Reveived_DailyQuest_Info);
  Forward(handlers, SM_DAILY_QUEST_CHANGE, &Window::Reveived_DailyQuest_Change);
  handlers.On<Receive_Achievement_Complete>({SM_ACHIEVEMENT_REWARD},
                                            [](const auto& claim) { ShowRewards({claim.m_nAchievementID}); });
  handlers.On<Receive_Achievement_All_Complete>(
      {SM_ACHIEVEMENT_ALL_COMPLETE}, [](const auto& claim) { ShowRewards(claim.listAchievement); });
  handlers.On<Receive_DailyQuest_Complete>({SM_DAILY_QUEST_REWARD},
                                           [](const auto& claim) { ShowRewards({claim.questID}); });
  handlers.On<Receive_Daily_Quest_All_Complete>({SM_DAILY_QUEST_ALL_COMPLETE},
                                                [](const auto& claim) { ShowRewards(claim.listDailyQuest); });
}

const PacketFamily missions(PacketFamily::TownAndField, Add);

} // namespace
