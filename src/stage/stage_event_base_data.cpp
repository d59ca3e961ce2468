/*
 * Fetches the table row of a stage event by its id.
 */
#include "stage/stage_event_base_data.h"

#include "tables/stage_tables.h"

const TableDataStageEvent* StageEventBaseData::GetStageEventData(std::int32_t id) const {
  return table.GetData(id);
}
