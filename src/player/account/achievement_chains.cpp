#include "player/account/achievement_chains.h"

#include "core/helpers/log_mgr.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

std::vector<AchievementChain> AchievementChains() {
  const auto rows = TableManager::instance->tableDataQuestAchieve.GetDatas();
  std::unordered_map<std::int32_t, const TableDataQuestAchieve*> next; // by the id of the achievement before
  for (const auto* row : rows) next.try_emplace(row->preQuest, row);
  std::vector<AchievementChain> chains;
  std::size_t chained = 0;
  for (const auto* row : rows) {
    if (row->preQuest != 0) continue;
    AchievementChain& chain = chains.emplace_back();
    // Limit the length, because a chain that leads back into itself would never end.
    for (const auto* step = row; step && chain.size() < rows.size();) {
      chain.push_back(step);
      const auto after = next.find(step->questID);
      step = after == next.end() ? nullptr : after->second;
    }
    chained += chain.size();
  }
  if (chained != rows.size()) // several achievements follow the same one, or some form a loop
    LogMgr::LogWarning(LogEnum::Default, "{} achievements belong to {} chains of {}: the others never show",
                       rows.size(), chains.size(), chained);
  return chains;
}
