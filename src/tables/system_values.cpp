/*
 * Reads single rows and numbers from two tables of the current TableManager; without a manager,
 * the result is the same as for an unknown row.
 */
#include "tables/system_values.h"

#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"

const TableDataSystemClientCommand* ClientCommand(std::int32_t id) {
  const auto tables = TableManager::instance;
  return tables ? tables->tableDataSystemClientCommand.GetData(id) : nullptr;
}

std::optional<std::int32_t> CommandNumber(std::int32_t id, std::size_t index) {
  const auto* command = ClientCommand(id);
  if (!command || index >= command->listParams.size()) return std::nullopt;
  return command->listParams[index];
}

std::optional<std::int32_t> FindSystemVariable(std::int32_t id) {
  const auto tables = TableManager::instance;
  const auto* row = tables ? tables->tableDataSystemVariable.GetData(id) : nullptr;
  return row ? std::optional(row->value) : std::nullopt;
}

// A stored 0 and an unknown row look the same here; FindSystemVariable tells them apart.
std::int32_t SystemVariable(std::int32_t id) {
  return FindSystemVariable(id).value_or(0);
}
