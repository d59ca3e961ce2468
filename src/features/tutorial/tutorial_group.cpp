/*
 * Builds a tutorial's steps from its table rows, in order.
 */
#include "features/tutorial/tutorial_group.h"

#include "tables/rows/guide_tables.h"
#include "tables/table_manager.h"

TutorialGroupData::TutorialGroupData(std::int32_t id) {
  const TableManager& tables = *TableManager::instance;
  // Stops at the first missing number: rows 1, 2 and 4 give two steps.
  for (int number = 1; const auto* row = tables.tableDataTutorial.GetData(id, number); ++number) {
    TutorialData& step = lstTutorialData.emplace_back(row->tuto_skip != 0, row->skip_next);
    constexpr std::int32_t talk = 1;
    if (row->tuto_type == talk) step.lines = LinesOf(tables.tableConversation, row->cutscene_group_id);
    // Settings of the whole tutorial come from row 1 alone.
    if (number > 1) continue;
    GroupID = id;
    quest_tutorial = row->quest_tutorial;
    canSkipAll = row->tuto_all_skip != 0;
    if (row->quest == 1) Path = row->path;
  }
}
