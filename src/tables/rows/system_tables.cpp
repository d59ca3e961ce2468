/*
 * Lists the columns of three tables: each call names a first column, and the fields after it take
 * the following ones.
 */
#include "tables/rows/system_tables.h"

void TableDataSystemClientCommand::Columns(Cells& cells) {
  Keys(cells);
  cells(1, commandName, listParams, listStringParams);
}

void TableDataSystemVariable::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, value);
}

void ITableDataResources::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, spriteName, sprite_square, prefabName);
}
