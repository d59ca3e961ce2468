/*
 * Gathers the components of a gadget in one place and gives it the values of its table row, found
 * through GimmickRow.
 */
#include "world/gadgets/world_map_gaget_controller.h"

#include "engine/animation/animator.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"

COMPONENT(WorldMap_Gaget_Controller);

const TableDataWorld_Gimmick* GimmickRow(std::uint32_t gimmickID) {
  const auto tables = TableManager::instance;
  return tables ? tables->tableDataWorldGimmick.GetData(static_cast<std::int32_t>(gimmickID)) : nullptr;
}

void WorldMap_Gaget_Controller::OnCreate() {
  stateMgr = Object().Get<WorldMap_Gaget_StateManager>();
  animator = Object().Get<Animator>();
  gadgetWorldObject = Object().Get<WorldMap_Gadget>();
}

// GetGadgetObject calls this for a new copy. A pooled gadget keeps the values, which still fit
// because pools are kept per gimmick id.
void WorldMap_Gaget_Controller::TakeRow(const TableDataWorld_Gimmick& row) {
  holdTime = static_cast<float>(row.holdtime) * 0.001f;
  eMapIcon = E_Gimmick_MapIcon{row.minimapIcon};
}

void WorldMap_Gaget_Controller::Release() {
  if (gadgetWorldObject) gadgetWorldObject->Release();
}
