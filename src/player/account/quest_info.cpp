/*
 * Compares a quest with the one that the hero follows; ids of 0 or less never match.
 */
#include "player/account/quest_info.h"

#include "player/account/user_info.h"

bool QuestInfo::Clicked() const {
  return QuestID > 0 && QuestID == UserInfo::instance().GetCurrentQuestID();
}
