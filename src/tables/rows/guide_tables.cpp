/*
 * Maps the columns of the help, menu, unlock, guide and tutorial tables to the fields of their
 * rows. A boss guide reuses the reading of the grade guide and adds one column.
 */
#include "tables/rows/guide_tables.h"

#include <algorithm>

void TableDataHelper::Columns(Cells& cells) {
  Keys(cells);
  cells(1, helperType);
  cells(3, localizeName, LinkURL);
}

void TableDataUIMainCategory::Columns(Cells& cells) {
  Keys(cells);
  cells(0, indexID, leftRight, name, icon_path, groupID, subID, event_delegate, locked);
  cells(9, unlockLevel, swapUse, swapOrder);
}

void TableDataUnlockMessage::Columns(Cells& cells) {
  Keys(cells);
  cells(1, level, localize_str, eventId, single_dungeon_type, questId);
}

void TableDataGradeGuide::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, group_id, page_type, tab_localize_id, desc_localize_id, baseMapObject_id, move_ticket_id,
        move_ticket_value, boss_open_time);
  // The file need not list the hours in order; readers of the row rely on the earliest being
  // first.
  std::sort(boss_open_time.begin(), boss_open_time.end());
}

void TableDataBossGuide::Columns(Cells& cells) {
  // The qualified name calls the base version, which reads columns 0 to 11 and sorts the hours.
  // Without it, this method would call itself forever.
  TableDataGradeGuide::Columns(cells);
  cells(12, regionMap_id);
}

void TableDataTutorial::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, tuto_next, tuto_skip, skip_next, tuto_type, cutscene_group_id, tuto_all_skip,
        quest_tutorial, quest, path);
}
