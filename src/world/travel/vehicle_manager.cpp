#include "world/travel/vehicle_manager.h"

#include "core/helpers/log_mgr.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

int VehicleManager::GetGroupID(std::int32_t id) const {
  if (const auto* vehicle = TableManager::instance->tableDataVehicleInfo.GetData(id)) return vehicle->groupID;
  LogMgr::LogWarning(LogEnum::Default, "[VehicleManager : GetGroupID] Not Found Table Data.{}", id);
  return 0;
}
