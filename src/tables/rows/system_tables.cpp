#include "tables/rows/system_tables.h"

#include "tables/table_manager.h"

void TableDataSystemClientCommand::Columns(Cells& cells) {
  Keys(cells);
  cells(1, commandName, listParams, listStringParams);
}

void TableDataSystemVariable::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, value);
}

std::int32_t SystemVariable(std::int32_t id) {
  const auto tables = TableManager::instance;
  const auto* row = tables ? tables->tableDataSystemVariable.GetData(id) : nullptr;
  return row ? row->value : 0;
}

void ITableDataResources::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, spriteName, sprite_square, prefabName);
}
