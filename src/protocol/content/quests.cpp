/*
 * Enters the quest, achievement and daily quest messages in the message table, tying each request
 * and reply type to its protocol ids. An entry is a request with its reply, a request alone, or a
 * server message alone. Claims, grade changes and the direct move carry Costs; info queries,
 * progress, give-up and server notices don't.
 */
#include "protocol/content/quests.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddQuestMessages(MessageTable& table) {
  table.Add<Request_Quest_Info, Receive_Quest_Info>({{CM_QUEST_INFO, SM_QUEST_INFO}});
  table.Add<Request_Quest_Progress, Receive_Quest_Progress>({{CM_QUEST_PROGRESS, SM_QUEST_PROGRESS}});
  table.Add<Request_Quest_Complete, Receive_Quest_Complete>({{CM_QUEST_COMPLETE, SM_QUEST_COMPLETE}}, Costs);
  // No request type belongs to this message, so the entry holds one server id instead of a pair.
  table.Add<Receive_Quest_Complete_Notify>({SM_QUEST_COMPLETE_NOTIFY});
  table.Add<Request_Quest_Grade_Change, Receive_Quest_Grade_Change>(
      {{CM_QUEST_GRADE_CHANGE, SM_QUEST_GRADE_CHANGE}}, Costs);
  table.Add<Request_Quest_GiveUp, Receive_Quest_GiveUp>({{CM_QUEST_GIVEUP, SM_QUEST_GIVEUP}});
  table.Add<Request_Quest_DirectMove>({CM_QUEST_DIRECTMOVE}, Costs);
  table.Add<Request_Achievement_Info, Receive_Achievement_Info>({{CM_ACHIEVEMENT_INFO, SM_ACHIEVEMENT_INFO}});
  table.Add<Receive_Achievement_Change>({SM_ACHIEVEMENT_CHANGE});
  // The ids say REWARD where the types say Complete; the daily quest entry below differs in the
  // same way.
  table.Add<Request_Achievement_Complete, Receive_Achievement_Complete>(
      {{CM_ACHIEVEMENT_REWARD, SM_ACHIEVEMENT_REWARD}}, Costs);
  table.Add<Request_Achievement_All_Complete, Receive_Achievement_All_Complete>(
      {{CM_ACHIEVEMENT_ALL_COMPLETE, SM_ACHIEVEMENT_ALL_COMPLETE}}, Costs);
  table.Add<Request_DailyQuest_Info, Receive_DailyQuest_Info>({{CM_DAILY_QUEST_INFO, SM_DAILY_QUEST_INFO}});
  table.Add<Receive_DailyQuest_Change>({SM_DAILY_QUEST_CHANGE});
  table.Add<Request_DailyQuest_Complete, Receive_DailyQuest_Complete>(
      {{CM_DAILY_QUEST_REWARD, SM_DAILY_QUEST_REWARD}}, Costs);
  table.Add<Request_Daily_Quest_All_Complete, Receive_Daily_Quest_All_Complete>(
      {{CM_DAILY_QUEST_ALL_COMPLETE, SM_DAILY_QUEST_ALL_COMPLETE}}, Costs);
}
