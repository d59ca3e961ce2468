/*
 * Shows the names of region crossings and warp gates, and passes on the travel requests that start
 * at them. Both kinds build their tag in the same order: FindParent, because the tag is copied
 * below that parent, then PivotSetting for the offset from the table, then PotalLabelSetting.
 * After that, OnLateFrame moves the tag in each frame. Crossings only offer operations for other
 * objects to call, while a warp gate acts by itself when the hero enters it.
 */
#include "world/travel/way_point_triggers.h"

#include "core/helpers/log_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/stage_popups.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/local_hero.h"
#include "world/travel/scene_exit.h"

COMPONENT(WorldMap_Field_PotalTrigger);
COMPONENT(WorldMap_Lobby_PotalTrigger);
COMPONENT(WarpTrigger);

using enum WorldMap_CM_Protocol;

namespace {

// Rows of TableDataRegionWP and TableDataWP both have these three columns, so crossings and gates
// share this.
template <class Row>
Vec3 OffsetOf(const Row& row) {
  return {row.Offset_x, row.Offset_y, row.Offset_z};
}

void LogMissingRow(std::string_view trigger, std::string_view step, std::string_view table, int index) {
  LogMgr::Log(LogEnum::Default, "{} - {} - {} data is null({})", trigger, step, table, index);
}

} // namespace

void WayPointTrigger::Describe(Kind<WayPointTrigger>& kind) {
  kind.Member("mapIndex", &WayPointTrigger::mapIndex);
  kind.Member("potalLable", &WayPointTrigger::potalLable);
}

void WayPointTrigger::OnCreate() {
  // An unset crossing switches its whole object off and gets no tag.
  if (IsUnset()) return Object().SetActive(false);
  uiNameTransform = Object().Find("UITransform");
  if (!FindParent()) return;
  PivotSetting();
  PotalLabelSetting();
}

void WayPointTrigger::OnLateFrame() {
  // Create the tag here, because the first scene exists before the HUD.
  if (!uiParent && Row() && FindParent()) {
    // FindParent sets uiParent, so this is tried until the HUD is found and then stops. Without a
    // row the HUD isn't even looked for.
    PivotSetting();
    PotalLabelSetting();
  }
  constexpr float sight = 60; // farther away, the fog hides the shrine
  const auto eye = Camera::Main();
  // The limit itself is excluded: at 59.9 the tag can show, at 60 it is hidden. Without a main
  // camera the crossing counts as far away.
  const bool isNear = eye && glm::distance(eye->Object().Position(), Object().Position()) < sight;
  IsUnset() || !isNear ? UpdateReturn() : PlaceTag(true);
}

const TableDataRegionWP* WayPointTrigger::Row() const {
  return TableManager::instance->tableDataRegionWP.GetData(RowIndex());
}

void WayPointTrigger::PivotSetting() {
  const auto* row = Row();
  // Without a row, pivot keeps its value, which is 0 at first, so the offset adds nothing.
  if (!row) return LogMissingRow(KindName(), "PivotSetting", "TableDataRegionWP", RowIndex());
  pivot = OffsetOf(*row);
}

void WayPointTrigger::PotalLabelSetting() {
  constexpr std::string_view maker = "WorldMap_Field_PotalTrigger";
  const auto* row = Row();
  if (!row) return LogMissingRow(maker, "PotalLabelSetting", "TableDataRegionWP", RowIndex());
  // At first potalLable is the label that the scene has set, and its object is the source of the
  // copy. MakeTag then replaces the field with the label of the copy, or leaves it null if a part
  // is missing.
  if (potalLable) MakeTag(potalLable->Object(), row->nametag, row->fieldtype, maker);
}

void WorldMap_Field_PotalTrigger::Describe(Kind<WorldMap_Field_PotalTrigger>& kind) {
  kind.Extends<WayPointTrigger>();
  kind.Operation("SendGoToField", &WorldMap_Field_PotalTrigger::SendGoToField);
  kind.Operation("SendGoToLobby", &WorldMap_Field_PotalTrigger::SendGoToLobby);
}

void WorldMap_Field_PotalTrigger::SendGoToField() const {
  ReserveField(mapIndex);
}

void WorldMap_Field_PotalTrigger::SendGoToLobby() const {
  // mapIndex plays no part here. Outside the field there is no manager, and the call does nothing.
  if (WorldMap_FieldManager::instance) WorldMap_FieldManager::instance->OnClickFieldLeave();
}

void WarpTrigger::Describe(Kind<WarpTrigger>& kind) {
  kind.Member("PotalIndex", &WarpTrigger::PotalIndex);
  kind.Member("warpAreaIndex", &WarpTrigger::warpAreaIndex);
}

void WarpTrigger::OnCreate() {
  if (const auto gate = Object().Parent()) warpTarget = gate->Find("WarpTarget");
  // A gate without a target still gets its name tag, but OnTriggerEnter then ignores the hero.
  if (!warpTarget)
    LogMgr::LogWarning(LogEnum::Default, "[WarpTrigger : Awake] Not Found WarpTarget Transform!!!!!!");
  // The tag hangs over the gate itself, whereas a crossing uses its child "UITransform".
  uiNameTransform = Object();
  if (!FindParent()) return;
  PivotSetting();
  PotalLabelSetting();
}

void WarpTrigger::PivotSetting() {
  const auto* row = TableManager::instance->tableDataWP.GetData(PotalIndex);
  if (!row) return LogMissingRow("WarpTrigger", "PivotSetting", "TableDataWP", PotalIndex);
  pivot = OffsetOf(*row);
}

void WarpTrigger::PotalLabelSetting() {
  // Returns before the lookup, so a gate without a name logs no missing row here.
  if (PotalIndex == 0) return;
  const auto* row = TableManager::instance->tableDataWP.GetData(PotalIndex);
  if (!row) return LogMissingRow("WarpTrigger", "PotalLabelSetting", "TableDataWP", PotalIndex);
  MakeTag(LoadTemplate(tagTemplate), row->nametag, row->fieldtype, "WarpTrigger");
}

void WarpTrigger::OnTriggerEnter(Collider& other) {
  const auto hero = IsTaggedPlayer(other) ? LocalFieldHero(other) : nullptr;
  // The state is tested only at the moment of entry. A hero who comes in while doing something
  // else isn't warped and has to leave and enter again.
  if (!hero || !hero->IsIdleOrMoveState() || !warpTarget) return;
  hero->SetWarpAreaIndex(warpAreaIndex);
  // Only x and z are sent; the height of the target is left out.
  hero->SendWarp(vector2{warpTarget->Position().x, warpTarget->Position().z});
  if (PotalIndex != 0) CommonMethod::CreateEventOpenPopupFieldName(PotalIndex);
}
