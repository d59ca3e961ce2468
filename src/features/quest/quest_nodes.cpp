/*
 * Builds the nodes of quest chains from table rows, and makes the titles that are shown for them.
 */
#include "features/quest/quest_nodes.h"

#include "engine/base/replaced.h"
#include "tables/local_text.h"

// The quest keeps a pointer to the row, not a copy, so the row must outlive it.
QuestNodeInfo::QuestNodeInfo(std::int32_t questID, std::int32_t episodeActionID, const TableDataQuestMMO& row)
    : _qinfo(std::make_shared<QuestInfo>(
          QuestInfo{.QuestID = questID, .eQuestType = QuestType::MMO, .QuestMMO = &row})),
      EpisodeActionID(episodeActionID) {}

QuestNodeInfo::QuestNodeInfo(std::int32_t questID, std::int32_t episodeActionID,
                             const TableDataQuestScroll& row)
    : _qinfo(std::make_shared<QuestInfo>(
          QuestInfo{.QuestID = questID, .eQuestType = QuestType::SCROLL, .QuestScroll = &row})),
      EpisodeActionID(episodeActionID) {}

std::string TitleOf(const QuestInfo& quest) {
  const std::string title =
      CommonMethod::GetQuestLocalText(OfRow(quest, [](const auto& row) { return row.localize_questtitle; }));
  // Only main quests have a number to fill in: with displayIndex 12, "Part [n]" becomes "Part 12".
  return quest.QuestMMO ? Replaced(title, "[n]", std::to_string(quest.QuestMMO->displayIndex)) : title;
}
