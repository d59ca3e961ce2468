// Warps out of a field, and into and out of its dungeons.
#include "combat/heroes/pc_state.h"
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "protocol/account/session.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/scene_exit.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

// One value for the whole exit: CheckOut, SetIsWarp and RegionPortal receive the same protocol id.
constexpr auto checkOut = WorldMap_CM_Protocol::FIELD_CM_ACCOUNT_CHECKOUT;

// Puts the hero into the warp state and starts the effect. A hero without a pcState counts as not
// riding, so isRide is written either way and no older value survives.
void Vanish(WorldMap_PC_Controller& hero) {
  // remember the mount, because the effect makes the hero dismount
  UserInfo::instance().isRide = hero.pcState && hero.pcState->IsRide;
  hero.SetIsWarp(true, static_cast<int>(checkOut));
  hero.SetWarpEffectState(true);
}

// Shared by both kinds of warp. It fetches the hero only after the wait, because he may have come
// or gone in the meantime. His buffs are cleared before the change of server and AutoInit runs
// after it. Callers co_await this, so their last step comes after ChangeServer.
Routine LeaveFor(SOCKADDR_INET address) {
  co_await Seconds(warpSeconds);
  const auto hero = FieldHero();
  if (hero && hero->buffState) hero->buffState->AllBuffClear();
  ChangeServer(address);
  if (hero) hero->AutoInit();
}

// Leaves the field for another region. Doesn't wait for a hero who isn't in the scene yet, because after the
// check-out the server doesn't send him.
Routine _RegionWarp(Receive_RegionWarp warp) {
  CheckOut(checkOut, TooltipOf(warp));
  if (const auto hero = FieldHero()) Vanish(*hero);
  co_await LeaveFor(warp.sockaddr_inet);
  WorldMap_Area::RegionWarp(warp);
}

// Takes the message by value, because a coroutine outlives the call that starts it: a reference
// would dangle once the receiver's caller has moved on during the wait.
Routine _RegionWarp(Receive_PortalWarp warp) {
  CheckOut(checkOut, "IDS_Scene_Move");
  if (const auto hero = FieldHero()) {
    Vanish(*hero);
    hero->pcState->ChangeState(E_PC_State::IDLE);
    // Stops the autopilot before LeaveFor waits, so that it doesn't steer the hero while he is
    // warping.
    if (hero->IsNavigation()) hero->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::FIELD_WARP);
  }
  co_await LeaveFor(warp.sockaddr_inet);
  WorldMap_PortalManager::RegionPortal(warp, checkOut);
}

// Serves both messages; the type of `warp` picks the _RegionWarp overload. A warp that leads to no
// scene starts no routine. It shows a tooltip and takes the hero out of the warp state.
template <class Warp>
void SetOut(WorldMap_FieldManager& field, const Warp& warp) {
  if (LeadsToScene(warp)) {
    field.StartRoutine(_RegionWarp(warp));
    return;
  }
  ShowTooltipText("IDS_Scene_Move_Fail");
  if (const auto hero = FieldHero()) hero->SetIsWarp(false, -1);
}

// A region without a row gives NONE, which NoteDungeons treats like a place outside dungeons.
E_SceneType SceneTypeOf(std::int32_t region) {
  const auto* scene = TableManager::instance->GetRegionScene(region);
  return scene ? E_SceneType{scene->sceneType} : E_SceneType::NONE;
}

// Going from one dungeon to another counts as an entry only, so exitDungeon isn't set and the
// dungeon windows stay.
void NoteDungeons(E_SceneType from, E_SceneType to, bool endsDeath) {
  if (to == E_SceneType::DUNGEON) {
    NoteDungeonEntry();
  } else if (from == E_SceneType::DUNGEON) {
    UserInfo::instance().exitDungeon = true;
    const auto windows = UI_DungeonManager::instance;
    if (!windows) return;
    // Must come before DestroyDungeonManager, which ends the windows. A region warp passes true
    // here, a portal warp false.
    if (endsDeath) windows->SetDungeonDie(false);
    windows->DestroyDungeonManager();
  }
}

} // namespace

void WorldMap_FieldManager::RegionWarp(const Receive_RegionWarp& warp) {
  SetOut(*this, warp);
}

void WorldMap_FieldManager::RegionWarp(const Receive_PortalWarp& warp) {
  SetOut(*this, warp);
}

// Compares the present region with the target, so it must run while PresentRegion still gives the
// region being left.
void WorldMap_FieldManager::DungeonInOut(const Receive_RegionWarp& warp) {
  if (!LeadsToScene(warp)) return;
  NoteDungeons(SceneTypeOf(PresentRegion()), SceneTypeOf(warp.regionCode), true);
}

// Here the portal itself gives both ends: true asks for the side it leaves, false for the side it
// leads to.
void WorldMap_FieldManager::DungeonInOut(const Receive_PortalWarp& warp) {
  if (!LeadsToScene(warp)) return;
  NoteDungeons(GlobalUtil::GetPortalIndexSceneType(warp.portalIndex, true),
               GlobalUtil::GetPortalIndexSceneType(warp.portalIndex, false), false);
}

void WorldMap_FieldManager::OnClickFieldLeave() {
  SendRequest(Request_Portal_ReturnToTown(WorldMap_CM_Protocol::FIELD_CM_PORTAL_RETURNTOTOWN));
}
