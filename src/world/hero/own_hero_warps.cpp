/*
 * Moves the hero to another place, either to a position in a region or through a portal, within
 * the scene or into another one. Each InPortal starts a coroutine, kept in `warping`, so that a
 * newer warp replaces the one before it. The coroutine waits while the warp effect shows, then
 * moves the hero or loads the scene, and finishes with EndWarp. A warp without a valid target goes
 * to GiveUpWarp instead. Both release the hero through SetIsWarp, which keeps the three warp
 * fields in step.
 */
#include "combat/cameras/hero_camera.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/present_region.h"
#include "engine/scene/scene.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/stage_popups.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/travel/quest_guide.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

constexpr double zoneWarpSeconds = 1.5, portalWarpSeconds = 1;
// Value of warpPacketCode after the server has allowed the warp. No refusal can end it any more.
constexpr int warpUnderWay = -2;

// Stops handling messages, until the next scene begins to.
void StopHearingTheServer() {
  const auto packets = WorldMap_PacketManager::instance;
  if (!packets) return;
  packets->SetPacketProcess({});
  packets->PacketProcessLock(true);
}

const TableDataFieldArea* AreaAt(std::int32_t regionCode, const Vec3& pos, std::string_view role) {
  const TableDataFieldArea* area = WorldMap_Area::GetFieldAreaInfo(regionCode, pos);
  if (!area)
    LogMgr::LogWarning(LogEnum::Default, "[WorldMap_PC_Controller : InPortal] Not Found {} Area Data Info",
                       role);
  return area;
}

} // namespace

// isWarp and moveStop change together, so a hero in a warp sends no moves. `request` is the code
// that a refusal is compared with, or warpUnderWay, or noWarp.
void WorldMap_PC_Controller::SetIsWarp(bool on, int request) {
  isWarp = moveStop = on;
  warpPacketCode = request;
}

void WorldMap_PC_Controller::ResetWarpFromPacketError(int request) {
  // Once the warp is under way its coroutine will still move the hero, so a late refusal must not
  // release him before that.
  if (warpPacketCode != warpUnderWay && RefusalEndsWarp(request, warpPacketCode)) SetIsWarp(false, noWarp);
}

void WorldMap_PC_Controller::InPortal(std::int32_t regionCode, const vector2& pos) {
  WorldMap_FieldManager::instance->ActiveAllField(); // show all areas, because rays don't hit hidden ground
  SetIsWarp(true, warpUnderWay);
  // Two running warps would both move the hero, and the first to finish would release him during
  // the second.
  warping.Stop();
  warping = StartRoutine(Warp(regionCode, GlobalUtil::GetWorldPosition(pos.x, pos.z)));
}

// The parameters are taken by value because the coroutine goes on after its caller has returned. A
// reference to the position would dangle after the first co_await.
Routine WorldMap_PC_Controller::Warp(std::int32_t regionCode, Vec3 pos) {
  co_await NextFrame(); // the player's order takes AUTO along first
  AutoStop();
  const auto field = WorldMap_FieldManager::instance;
  const TableDataFieldArea* from = AreaAt(PresentRegion(), Object().Position(), "Current");
  const TableDataFieldArea* to = AreaAt(regionCode, pos, "Target");
  const auto* scene = to ? TableManager::instance->tableDataSceneInfo.GetData(to->sceneNumber) : nullptr;
  // This covers both a target outside all areas and an area without a scene row. WarpFieldArea
  // then gets the hero's own position, so he stays where he is although InPortal has shown all
  // areas.
  if (!scene) {
    field->WarpFieldArea(Object().Position());
    GiveUpWarp();
    co_return;
  }
  // There is no area if the hero has fallen off the map. Then compare the scenes.
  const bool staysInScene = from ? from->sceneNumber == to->sceneNumber : scene->sceneName == ActiveScene();

  // `to` isn't null from here on, because `scene` was found through it. `from` still may be.
  StopForWarp();
  pcState->ChangeStateForce(E_PC_State::IDLE);
  CancelCharge();
  WorldMap_Area::SaveWorldMapAreaIndex(scene->regionCode, pos);
  WorldMap_Area::SaveWorldMapSceneNumber(scene->reference_id);
  if (staysInScene) {
    field->monsterMgr->ResetZoneMonsters(to->areaNumber);
    field->AllClearGimmick();
  } else {
    ShowTooltipText("IDS_Scene_Move");
  }
  co_await Seconds(zoneWarpSeconds);

  if (staysInScene) {
    CommonMethod::CreateEventOpenPopupAreaName(regionCode, pos, NameType::MOVE_AREA);
    field->WarpFieldArea(pos);
    ArriveAt(pos);
    if (IsDead()) PlayerRevival(); // the message about his revival is missing
    if (isLocalPlayer && UserInfo::instance().revival) ShowDeadGuid();
  } else {
    AutoInit();
    StopHearingTheServer();
    CommonMethod::LoadLevel(scene->sceneName, true);
  }
  EndWarp();
  if (QuestGuide::instance) QuestGuide::instance->FuncQuestWarpAfter_AutoStart(true);
}

// Unlike the warp to a position, this one learns from the portal manager whether the scene
// changes, and passes the answer on to OutPortal.
void WorldMap_PC_Controller::InPortal(std::int32_t portalIndex) {
  const auto* portal = TableManager::instance->tableDataPortal.GetData(portalIndex);
  if (!portal || !WorldMap_PortalManager::LeadsToScene(portalIndex)) {
    LogMgr::LogWarning(LogEnum::Default, "Table Data Portal Is Null. Warp Fail");
    return GiveUpWarp();
  }
  underWay.End();
  // The table's area is lowered by one for this call: area 3 is passed as 2.
  WorldMap_FieldManager::instance->ActivateWarpTargetArea(portal->portalArea - 1);
  StopForWarp();
  const bool changeScene = WorldMap_PortalManager::ChangeScene(portalIndex);
  // Messages stop before the wait here, whereas Warp stops them after it, just before it loads the
  // scene.
  if (changeScene) StopHearingTheServer();
  WorldMap_Area::SaveWorldMapAreaIndex(portal->arrival_region, portal->endPos);
  warping.Stop();
  warping = StartRoutine(OutPortal(portalIndex, changeScene));
}

Routine WorldMap_PC_Controller::OutPortal(std::int32_t portalIndex, bool changeScene) {
  const auto field = WorldMap_FieldManager::instance;
  const int targetArea = WorldMap_PortalManager::GetOutPortalArea(portalIndex, false);
  // The target area's monsters are prepared before the wait, and only if the hero stays in this
  // scene.
  if (!changeScene) field->monsterMgr->Initialize(0, targetArea);
  co_await Seconds(portalWarpSeconds);

  if (changeScene) {
    WorldMap_PortalManager::instance->Warp(portalIndex);
  } else {
    field->ActivateFieldArea(targetArea);
    ArriveAt(WorldMap_PortalManager::GetOutPortalPosition(portalIndex));
  }
  EndWarp();
}

void WorldMap_PC_Controller::StopForWarp() {
  // For a portal, this is where the warp gets under way and refusals stop counting. The warp to a
  // position has set the same values in InPortal already.
  SetIsWarp(true, warpUnderWay);
  // End the walk, or the hero would leave the portal, or walk back from where he arrives.
  if (UserInfo::instance().IsAutoPilot() || IsNavigation())
    Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::FIELD_WARP);
  SetWarpEffectState(true);
}

// Call this after the field has switched areas, as both callers do, because the mini map gets the
// area that is active now. The camera goes 3 up and 2 back along z: for a hero at (10, 0, 5) it is
// put at (10, 3, 3). A free camera stays where it is.
void WorldMap_PC_Controller::ArriveAt(const Vec3& pos) {
  Object().SetPosition(pos);
  if (const auto camera = HeroCamera::Current(); camera && !GlobalUtil::GetUseFreeCamera())
    camera->Object().SetPosition(pos + Vec3(0, 3, -2));
  if (UI_WorldMiniMap::instance)
    UI_WorldMiniMap::instance->SetZoneNumber(WorldMap_FieldManager::instance->currentActiveFieldArea);
}

void WorldMap_PC_Controller::EndWarp() {
  SetWarpEffectState(false);
  // GiveUpWarp leaves this call out. The hero is released last, when the effect is over.
  RetureAutoPilot();
  SetIsWarp(false, noWarp);
}

// Also ends the warp effect, because an earlier warp that this one replaced may have hidden the hero.
void WorldMap_PC_Controller::GiveUpWarp() {
  SetWarpEffectState(false);
  SetIsWarp(false, noWarp);
}

void WorldMap_PC_Controller::ReleaseVehicle() {
  AnyFieldHero::ReleaseVehicle();
  AutoRestart();
}

void WorldMap_PC_Controller::UpdateVehicleState() const {
  AskToRideOn(vehicleID);
}
