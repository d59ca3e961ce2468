// The gathering loop: find a gadget, walk there, and press its button.
#include "core/settings/game_option.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/travel/nav_controller.h"
#include "world/windows/ui_gadget_action_button.h"

using Hunting = WorldMap_PC_AutoHunting;

namespace {

constexpr float stepSeconds = 0.1f, gadgetReach = 0.7f;
constexpr double secondsBetweenReports = 300;

bool IsWorking() {
  return UI_Gadget_ActionButton::instance && UI_Gadget_ActionButton::instance->gadgetActionStart;
}

} // namespace

void Hunting::UpdateAutoCollect() {
  autoMode = E_AutoMode::COLLECT;
  autoCollect == E_AutoCollect::NONE ? AutoCollectStart() : AutoCollectStop();
}

void Hunting::AutoCollectStart(std::int32_t id) {
  // 0 stands for any gadget. The old source is dropped below because it may not be the wanted one.
  questTargetID = id;
  autoMode = E_AutoMode::COLLECT;
  source = {};
  AutoCollectStart();
}

void Hunting::AutoCollectStart() {
  isAuto = true;
  interruption.reset();
  autoUpdate = &Hunting::AutoCollectUpdate;
  autoCollect = E_AutoCollect::NONE;
  RestartSearch();
  UpdateCollectButtonUI(true, true);
}

void Hunting::AutoCollectStop() {
  EndLoop();
  autoMode = E_AutoMode::HUNTING;
  questTargetID = 0;
  autoCollect = E_AutoCollect::NONE;
  UpdateCollectButtonUI(false, false);
  StopGathering();
}

void Hunting::StopGathering() const {
  if (controller->GetState() == E_PC_State::ACTIVATE_GADGET && !controller->IsDie)
    controller->pcState->ChangeState(E_PC_State::IDLE);
  if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->Release(0);
}

void Hunting::AutoCollectPause() {
  // Without a source the loop searches afresh from wherever the hero is when the pause ends.
  source = {};
  isPause = true;
  returnAutoTime = 0;
}

void Hunting::AutoCollectUpdate() {
  if (isPause) {
    if (Idles() && returnAutoTime >= resumeSeconds) isPause = false;
  } else if (controller->IsDead()) {
    Stop();
  } else if (NextCollectBehavior()) {
    UpdateCollectBehavior();
  }
}

bool Hunting::NextCollectBehavior() {
  // Chosen even while the button's action runs, so a source that has been used up is noticed; the
  // step itself waits.
  autoCollect = GetNextBehaviorCollect();
  return !IsWorking();
}

E_AutoCollect Hunting::GetNextBehaviorCollect() {
  using enum E_AutoCollect;
  if (!source) return FINDTARGET;
  if (IsSourceGone()) {
    source = {};
    StopWalking();
    return FINDTARGET;
  }
  // Once begun, gathering goes on without another look at the distance, until the source is
  // dropped.
  if (autoCollect == COLLECT) return COLLECT;
  // At 0.6 he gathers, at 0.8 he still walks.
  if (DistanceTo(source->Position()) > gadgetReach) return MOVE;
  // Runs once on arrival, since the next call returns at the COLLECT check above.
  StopWalking();
  controller->ChangeStateForceIdle();
  return COLLECT;
}

void Hunting::UpdateCollectBehavior() {
  using enum E_AutoCollect;
  if (autoCollect == COLLECT) return Collect();
  // While he walks, control falls through to the IsSpent check, so he gives up a gadget that
  // somebody else has taken before he arrives.
  if (autoCollect == MOVE && !navController->isMoving) return WalkTo(source->Position(), 0);
  if (!WaitCollect(stepSeconds)) return;
  if (autoCollect == FINDTARGET) {
    source = GetCollectTarget();
    // Called once a step, so it is given the step's length and not the frame's.
    if (!source) return ReportSearch(stepSeconds, "IDS_Auto_NothingToGather");
    searchTime = 0;
    // Say it again after this gathering, but not each time that a single plant has grown again.
    if (Time().time >= reportedAt + secondsBetweenReports) hasReportedSearch = false;
  } else if (IsSpent()) {
    source = {};
  }
}

void Hunting::Collect() {
  // Checked in each frame, before the wait, so no press goes to a spent gadget.
  if (IsSpent()) {
    source = {};
    return;
  }
  if (!source->Get<WorldMap_Gaget_Controller>() || !WaitCollect(stepSeconds)) return;
  if (GameOption::instance)
    GameOption::instance->AddScreenLog("UpdateCollectBehavior.E_AutoCollect.COLLECT.collectWaitTime",
                                       fmt::to_string(collectWaitTime));
  if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->OnClickGadgetAutoCollect(source);
}

bool Hunting::IsSourceGone() const {
  // A source without a gadget controller never counts as used.
  const auto gadget = source ? source->Get<WorldMap_Gaget_Controller>() : nullptr;
  return !source || (gadget && gadget->used);
}

// Returns true if somebody works at the gadget, it is empty, or the server has refused its use.
bool Hunting::IsSpent() const {
  // The caller must have a source. UpdateCollectBehavior calls this only in MOVE, and Collect runs
  // only in COLLECT, and both steps need one.
  const auto gadget = source->Get<WorldMap_Gaget_Controller>();
  return gadget && (gadget->used || WorldMap_GagetManager::CheckGadgetComplete(source) ||
                    WorldMap_GagetManager::IsErrorGadgets(gadget->objectID));
}

Hunting::Target Hunting::GetCollectTarget() const {
  constexpr std::int32_t anyGadget = -1;
  if (source) return source;
  return WorldMap_FieldManager::instance->GetCollectTarget(questTargetID != 0 ? questTargetID : anyGadget);
}

bool Hunting::WaitCollect(float seconds) {
  // Call it at most once a frame, since each call adds the frame's time. With frames of 0.03 s and
  // a wait of 0.1 s the fourth call returns true, at 0.12, and the extra 0.02 is dropped.
  collectWaitTime += Time().delta;
  if (collectWaitTime < seconds) return false;
  collectWaitTime = 0;
  return true;
}
