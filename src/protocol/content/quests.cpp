#include "protocol/content/quests.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddQuestMessages(MessageTable& table) {
  table.Add<Request_Quest_Info>({CM_QUEST_INFO});
  table.Add<Receive_Quest_Info>({SM_QUEST_INFO});
  table.Add<Request_Quest_Progress>({CM_QUEST_PROGRESS});
  table.Add<Receive_Quest_Progress>({SM_QUEST_PROGRESS});
  table.Add<Request_Quest_Complete>({CM_QUEST_COMPLETE});
  table.Add<Receive_Quest_Complete>({SM_QUEST_COMPLETE});
  table.Add<Receive_Quest_Complete_Notify>({SM_QUEST_COMPLETE_NOTIFY});
  table.Add<Request_Quest_Grade_Change>({CM_QUEST_GRADE_CHANGE});
  table.Add<Receive_Quest_Grade_Change>({SM_QUEST_GRADE_CHANGE});
  table.Add<Request_Quest_GiveUp>({CM_QUEST_GIVEUP});
  table.Add<Receive_Quest_GiveUp>({SM_QUEST_GIVEUP});
  table.Add<Request_Quest_DirectMove>({CM_QUEST_DIRECTMOVE});
  table.Add<Request_Achievement_Info>({CM_ACHIEVEMENT_INFO});
  table.Add<Receive_Achievement_Info>({SM_ACHIEVEMENT_INFO});
  table.Add<Receive_Achievement_Change>({SM_ACHIEVEMENT_CHANGE});
  table.Add<Request_Achievement_Complete>({CM_ACHIEVEMENT_REWARD});
  table.Add<Receive_Achievement_Complete>({SM_ACHIEVEMENT_REWARD});
  table.Add<Request_Achievement_All_Complete>({CM_ACHIEVEMENT_ALL_COMPLETE});
  table.Add<Receive_Achievement_All_Complete>({SM_ACHIEVEMENT_ALL_COMPLETE});
  table.Add<Request_DailyQuest_Info>({CM_DAILY_QUEST_INFO});
  table.Add<Receive_DailyQuest_Info>({SM_DAILY_QUEST_INFO});
  table.Add<Receive_DailyQuest_Change>({SM_DAILY_QUEST_CHANGE});
  table.Add<Request_DailyQuest_Complete>({CM_DAILY_QUEST_REWARD});
  table.Add<Receive_DailyQuest_Complete>({SM_DAILY_QUEST_REWARD});
  table.Add<Request_Daily_Quest_All_Complete>({CM_DAILY_QUEST_ALL_COMPLETE});
  table.Add<Receive_Daily_Quest_All_Complete>({SM_DAILY_QUEST_ALL_COMPLETE});
}
