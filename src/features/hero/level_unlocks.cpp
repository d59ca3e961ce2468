/*
 * Gathers the levels above the former one, up to the new one, that have an unlock message tied to
 * no quest, and has the quest guide tell them in rising order.
 */
#include "features/hero/level_unlocks.h"

#include <set>

#include "features/quest/quest_guide_manager.h"
#include "tables/rows/guide_tables.h"
#include "tables/table_manager.h"

void TellUnlocks(int formerLevel, int level) {
  const auto guide = QuestGuideManager::instance;
  if (!guide) return;
  // With both at 10 this gives 9, so level 10 is still told.
  const int former = std::min(formerLevel, level - 1); // the new one may have been kept already
  // Several rows of one level lead to a single call.
  std::set<int> unlocking;
  for (const TableDataUnlockMessage* row : TableManager::instance->tableDataUnlockMessage.GetDatas()) {
    if (row->questId == 0 && row->level > former && row->level <= level) unlocking.insert(row->level);
  }
  for (const int reached : unlocking) guide->Call_UnlockMessage(0, reached);
}
