#include "tables/stage_event_base_data.h"

#include <algorithm>

#include "tables/rows/stage_tables.h"

const TableDataStageEvent* StageEventBaseData::GetStageEventData(std::int32_t stageID) const {
  const auto stages = table.GetDatas();
  const auto found = std::ranges::find(stages, stageID, &TableDataStageEvent::stageid);
  return found == stages.end() ? nullptr : *found;
}
