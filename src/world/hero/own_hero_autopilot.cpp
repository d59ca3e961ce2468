/*
 * Leads the hero along a path to a quest's place and switches his automatic hunting. A new walk
 * ends the hunt and the old walk, waits until the hero is idle, and then hands its point to the
 * navigation controller. Navigation_Stop ends a walk and, unless told otherwise, the hunt with it.
 * The hunting calls pass through LocalHunting, so for other players' heroes nearly all of them do
 * nothing.
 */
#include "core/helpers/log_mgr.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/errands.h"
#include "world/hero/seen_auto_button.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/ui_auto_hunting.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/travel/nav_controller.h"
#include "world/travel/quest_guide.h"

namespace {

void ResetQuestSlots() {
  if (QuestGuide::instance) QuestGuide::instance->UnmarkFollowed();
}

// Returns true if a window or an order of the player has ended the walk, and not a blow, the stick or a warp.
bool IsInterruption(eSTATUSPLAYER_AUTOPILOT reason) {
  return reason == eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK || reason == eSTATUSPLAYER_AUTOPILOT::SCENE_CHANGE;
}

} // namespace

void WorldMap_PC_Controller::Navgation_Add(const PointInfo& nextPoint) {
  if (!navController) return;
  if (IsAuto()) AutoStop();
  // end the old walk, or the hero would finish it and hunt there first
  if (IsNavigation()) navController->NavRelease();
  // An earlier order may still be waiting for the hero to become idle. Without this stop, both
  // routines would add their points.
  navigationAdder.Stop();
  navigationAdder = StartRoutine(AddToNavigation(nextPoint));
  if (!UI_AutoHunting::instance) return;
  UI_AutoHunting::instance->Display(true, UI_AutoHunting::eUIAutoHunting::REMAINDISTANCE, navController,
                                    nextPoint.quest_id, nextPoint._dest_sub_type, nextPoint.goOverHunting);
}

// The point is taken by value, because the routine goes on after the caller's reference may have
// ended.
Routine WorldMap_PC_Controller::AddToNavigation(PointInfo nextPoint) {
  // The flag is set during the wait, when a walk has been ordered but the controller is not moving
  // yet.
  isAddingNavigation = true;
  while (GetState() != E_PC_State::IDLE || CheckSendPacket()) co_await NextFrame();
  NavPlayer_Speed(unitData->moveSpeed);
  // Clears the path once more after the wait, so that the new point is the only one.
  navController->NavRelease();
  navController->AddPoint(nextPoint);
  Display_NavigationFX(true);
  isAddingNavigation = false;
}

bool WorldMap_PC_Controller::Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status, bool keepAutoHunting) {
  // Comes before the check of the controller, so that a waiting order cannot start a walk later. A
  // stopped routine does not reach its own last line, so the flag has to be cleared here.
  navigationAdder.Stop();
  isAddingNavigation = false;
  if (!navController) return false;
  navController->NavStop(status);
  Display_NavigationFX(false);
  if (status == eSTATUSPLAYER_AUTOPILOT::NONE) ResetQuestSlots();
  // A window or an order only interrupts the hunt; every other reason stops it. For example,
  // EVENT_CLICK leads to AutoInterrupt, and NONE to AutoStop.
  if (!keepAutoHunting) IsInterruption(status) ? AutoInterrupt() : AutoStop();
  return true;
}

bool WorldMap_PC_Controller::IsNavigation() const {
  return navController && navController->isMoving;
}

// Resumes the way to the current quest, either because the controller noted an interrupted walk or
// because the guide expects a start after a warp. The note that was used is cleared, so that it
// starts the walk only once.
void WorldMap_PC_Controller::RetureAutoPilot() {
  const auto guide = QuestGuide::instance;
  if (!isLocalPlayer || !guide || !UserInfo::instance().IsAutoPilot()) return;
  // a hunt on AUTO continues without this, even if the quest needs no more monsters
  if (IsAuto()) return NavReset_EnterPortal();
  if (navController && !navController->isMoving && navController->IsReturnAutoPilot()) {
    StartRoutine(CallNavigationAuto());
    navController->ResetReturnAutoPilot();
  } else if (guide->GetWarpEnterAfter_AutoStart()) {
    StartRoutine(CallNavigationAuto());
    guide->SetWarpEnterAfter_AutoStart(false);
  }
}

Routine WorldMap_PC_Controller::CallNavigationAuto() {
  QuestGuide::instance->Call_PathFind_Auto(UserInfo::instance().GetCurrentQuestID());
  co_await NextFrame();
}

void WorldMap_PC_Controller::NavReset_EnterPortal() {
  if (navController) navController->ResetReturnAutoPilot();
}

void WorldMap_PC_Controller::NavPlayer_Speed(float speed) {
  if (navController) navController->SetMoveSpeed(speed);
}

bool WorldMap_PC_Controller::IsActive_WarpGate(const Vec3& pos) const {
  return navController && navController->IsActive_FieldArea(pos);
}

Vec3 WorldMap_PC_Controller::GetCurrentNavMeshDestination() const {
  return navController ? navController->GetCurrentNavMeshDestination() : Vec3(0);
}

void WorldMap_PC_Controller::Display_NavigationFX(bool show) {
  SetShown(navigationFX, show);
}

// Null for other players' heroes and for a hero without hunting. Callers use hunting directly
// after this check, so a new method that skips it could reach a null pointer.
WorldMap_PC_AutoHunting* WorldMap_PC_Controller::LocalHunting() const {
  return isLocalPlayer ? hunting.get() : nullptr;
}

void WorldMap_PC_Controller::AutoStart(QuestTitleType questType, std::int32_t questTargetID) {
  if (!LocalHunting()) return;
  hunting->Start(questType, questTargetID);
  DismountToHunt();
}

void WorldMap_PC_Controller::AutoStart(const HeroAuto& before) {
  if (!LocalHunting()) return;
  hunting->Start(before);
  DismountToHunt();
}

// Start has already begun the hunt, so it is paused while the hero is still mounted and the
// request to get off is under way.
void WorldMap_PC_Controller::DismountToHunt() {
  if (!IsRiding()) return;
  hunting->Pause();
  AskToRide(false);
  LogMgr::Log(LogEnum::Default, "Send Vehicle Get Off Packet");
}

// Does what the hunting button does: the mode moves on, and a hunt that is then running counts as
// the player's own and not as part of an errand.
void WorldMap_PC_Controller::BtnEventAutoHunting() {
  if (!LocalHunting()) return;
  // Checked before and after the change. If everything was off, the first call frees the quest
  // slots before the player's own hunt; if the press has switched it off, the second call does.
  const auto resetSlotsWhenOff = [this] {
    if (!hunting->isAuto && !hunting->IsAutoHuntingMode()) ResetQuestSlots();
  };
  resetSlotsWhenOff();
  hunting->UpdateAutoHuntingMode();
  if (hunting->isAuto) {
    ThisHero().Of<Errands>().Forget();
    hunting->isForPlayer = true;
    SeenAutoButton().Set({1});
  }
  resetSlotsWhenOff();
  if (IsRiding()) AskToRide(false);
}

void WorldMap_PC_Controller::AutoStop() {
  if (LocalHunting()) hunting->Stop();
}

void WorldMap_PC_Controller::AutoInterrupt() {
  if (LocalHunting()) hunting->Interrupt();
}

void WorldMap_PC_Controller::AutoPause() {
  if (LocalHunting()) hunting->Pause();
}

// IsAutoPause already includes the check by LocalHunting, so hunting is not null here.
void WorldMap_PC_Controller::AutoRestart() {
  if (IsAutoPause()) hunting->AutoRestart();
}

void WorldMap_PC_Controller::AutoInit() {
  if (!LocalHunting()) return;
  hunting->Stop();
  hunting->DestroyEffect();
}

bool WorldMap_PC_Controller::IsAuto() const {
  return LocalHunting() && hunting->isAuto;
}

// Tells a hunt that the player began with the button from one that serves a quest. LetQuestsLead
// clears the mark without stopping the hunt.
bool WorldMap_PC_Controller::IsOnPlayersAuto() const {
  return IsAuto() && hunting->isForPlayer;
}

void WorldMap_PC_Controller::LetQuestsLead() {
  if (LocalHunting()) hunting->isForPlayer = false;
}

bool WorldMap_PC_Controller::IsAutoPause() const {
  return LocalHunting() && hunting->isPause;
}

bool WorldMap_PC_Controller::IsAutoMode() const {
  return LocalHunting() && hunting->IsAutoMode();
}

void WorldMap_PC_Controller::HuntingStart() {
  if (hunting) hunting->UpdateTargetList();
}

void WorldMap_PC_Controller::SetAutoHuntingMode(int battleType) {
  if (LocalHunting()) hunting->SetHuntingMode(battleType);
}

void WorldMap_PC_Controller::SetQuestMonsterFind(bool mode) {
  if (LocalHunting()) hunting->UpdateFindMode(mode);
}
