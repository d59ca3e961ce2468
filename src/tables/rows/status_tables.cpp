/*
 * Fills rows of the stat, attribute, buff and mount tables from their columns, by position. Arrays
 * take one column for each element, so their sizes in the header are part of the layout.
 */
#include "tables/rows/status_tables.h"

void TableDataStatusID::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, name_eng, name_kor, type, info_col_name, max_limit, min_limit, ui_notation, sprite_name,
        convert_mmo_status, name_alt, desc, sec_type);
}

void TableDataAttribute::Columns(Cells& cells) {
  Keys(cells);
  cells(1, input_id, name, type, grade1_min, grade2_min, grade3_min, grade4_min, grade1_dmgrate,
        grade2_dmgrate, grade3_dmgrate, grade4_dmgrate, advantage, weakness, grade1_ui, grade2_ui, grade3_ui,
        grade4_ui, icon);
}

void TableDataWorldBuff::Columns(Cells& cells) {
  Keys(cells);
  cells(1, engName, korName, needProcess, needrecalability, statusID, spriteName, messageLocalize);
  cells(17, messageValue[0]);
  // Column 18 lies between the first value and the rest and has no field: element 1 is column 19
  // and element 9 is column 27. Reading the array in one call would shift nine values.
  for (int i = 1; i < 10; ++i) cells(18 + i, messageValue[i]);
  cells(28, groupID);
  cells(31, mapBuff);
}

void TableDataWorldBuffSpecial::Columns(Cells& cells) {
  Keys(cells);
  cells(1, buffType, buffGroup, buffName, buffIcon, buffDesc);
}

void TableDataWorldBuffEvent::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, buffValue);
}

void TableDataBuffContinueDefine::Columns(Cells& cells) {
  Keys(cells);
  cells(1, buffName, materialID);
}

void TableDataVehicleInfo::Columns(Cells& cells) {
  Keys(cells);
  // The nine sounds take columns 15 to 23, which leaves 24 for switchOnOff.
  cells(0, id, groupID, name, spriteName, prefabName, grade, levelLimite, unlockLevel, unlockItemID,
        unlockItemCount, boardingStatusRate, unloadStatusRate, upgradeItemID, upgradeItemCount, nextGradeID,
        lst_groundStepSoundType, switchOnOff);
}

void TableDataVehicleStatus::Columns(Cells& cells) {
  Keys(cells);
  // The six ids come first, in columns 5 to 10, then the six values in 11 to 16.
  cells(1, two_key, levelupItemID, levelupItemCount, moveSpeed, statusID, statusValue);
}
