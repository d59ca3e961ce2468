#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "player/account/quest_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/quest_tables.h"

// A quest and its place in its chain.
struct QuestNodeInfo {
  QuestNodeInfo(std::int32_t questID, std::int32_t episodeActionID, const TableDataQuestMMO& row);
  QuestNodeInfo(std::int32_t questID, std::int32_t episodeActionID, const TableDataQuestScroll& row);

  std::shared_ptr<QuestInfo> _qinfo;
  std::int32_t PreQuestID = 0, NextQuestID = 0; // nothing reads NextQuestID
  std::int32_t EpisodeActionID = 0; // episode step that the quest completes; 0 for none
};

// Quests that follow one another. Each scroll's quest is a chain of its own.
using QuestChain = std::vector<std::shared_ptr<QuestNodeInfo>>;

// A step of an episode, and the quest that completes it.
struct EpisodeInfo {
  std::int32_t QuestRefID = 0; // nothing reads this
  eQuestHudType hudType = eQuestHudType::NONE;
  const TableDataQuestEpisode* _tableEpisode = nullptr;
};

// Returns what `read` finds in the quest's row, which belongs to a main quest or to a scroll.
template <class Read>
auto OfRow(const QuestInfo& quest, const Read& read) -> std::decay_t<decltype(read(*quest.QuestMMO))> {
  if (quest.QuestMMO) return read(*quest.QuestMMO);
  if (quest.QuestScroll) return read(*quest.QuestScroll);
  return {};
}
inline QuestTitleType TitleTypeOf(const QuestInfo& quest) {
  return QuestTitleType{OfRow(quest, [](const auto& row) { return row.questType; })};
}
inline QuestRepeatType RepeatTypeOf(const QuestInfo& quest) {
  return QuestRepeatType{OfRow(quest, [](const auto& row) { return row.repeatType; })};
}
inline bool IsHunt(const QuestInfo& quest) {
  return IsHunt(TitleTypeOf(quest));
}
// Returns true if the quest does nothing but teach. Such a lesson starts automatically. Other quests start
// their lesson after the talk with the NPC who gives them.
inline bool IsLesson(const TableDataQuestMMO* row) {
  return row && row->tutorial > 1 && row->npc_start_id == 0;
}
inline std::int32_t CountConditionOf(const QuestInfo& quest) {
  return OfRow(quest, [](const auto& row) { return row.count_condition; });
}

// Returns the quest's title for windows and banners.
std::string TitleOf(const QuestInfo& quest);
