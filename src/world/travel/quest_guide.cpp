/*
 * Finds out the type of a quest from its ID, and which of the tracked quests the hero follows.
 */
#include "world/travel/quest_guide.h"

#include <algorithm>

#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

QuestTitleType QuestGuide::GetQuestTitleType(std::int32_t questID) {
  // The MMO table comes first, so it wins if both tables have the ID.
  if (const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(questID))
    return QuestTitleType{quest->questType};
  const auto* scroll = TableManager::instance->tableDataQuestScroll.GetData(questID);
  return scroll ? QuestTitleType{scroll->questType} : QuestTitleType::NONE;
}

QuestGuide::Quest QuestGuide::Followed() {
  if (!instance) return nullptr;
  const auto& quests = instance->TrackedQuests();
  // The current ID may belong to a quest that isn't tracked, which gives null.
  const auto found = std::ranges::find(quests, UserInfo::instance().GetCurrentQuestID(), &QuestInfo::QuestID);
  return found == quests.end() ? nullptr : *found;
}
