/*
 * Sends claims for rewards while no other claim is waiting, and reads the missions and
 * achievements again if an answer is lost.
 */
#include "features/missions/claims.h"

#include "net/send_request.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;

bool IsClaiming() {
  // The five requests block each other: while an achievement is being claimed, a daily mission
  // can't be.
  return std::ranges::any_of(
      std::initializer_list{CM_DAILY_QUEST_REWARD, CM_DAILY_QUEST_ALL_COMPLETE, CM_ACHIEVEMENT_REWARD,
                            CM_ACHIEVEMENT_ALL_COMPLETE, CM_EVENT_COMPLETE},
      IsAsked);
}

void ClaimMission(std::int32_t id) {
  Request_DailyQuest_Complete request(CM_DAILY_QUEST_REWARD);
  request.m_nAchievementID = id;
  Claim(request);
}

void ReadMissionsIfLost(AskFailure failure) {
  if (!failure.isLost) return;
  // Both lists are read because this handler serves claims of either kind.
  SendRequest(Request_DailyQuest_Info(CM_DAILY_QUEST_INFO));
  SendRequest(Request_Achievement_Info(CM_ACHIEVEMENT_INFO));
}
