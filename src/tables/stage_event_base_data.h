#pragma once
#include <utility>

#include "tables/table_parser.h"

struct TableDataStageEvent;

// The stages, as the stage runtime reads them.
class StageEventBaseData {
 public:
  StageEventBaseData() = default;
  explicit StageEventBaseData(TableParser<TableDataStageEvent> table) : table(std::move(table)) {}

  const TableDataStageEvent* GetStageEventData(std::int32_t stageID) const;

 private:
  TableParser<TableDataStageEvent> table;
};
