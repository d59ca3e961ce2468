/*
 * Walks a hero over the navigation mesh to queued points. OnFrame runs the step stored in
 * `currentUpdate`: NormalUpdate takes a point, CheckConditionUpdate waits for its condition and
 * calls NavStart, which finds the path, and CheckRemainDestinationUpdate watches for the arrival.
 * NavStop ends the walk, settles the player's order and lets the quest or AUTO go on, while
 * NavRelease just clears everything. The NavStart that takes a target bypasses the queue and has
 * an arrival check of its own. While `stop` is set, no step runs.
 */
#include "world/travel/nav_controller.h"

#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "engine/physics/agent.h"
#include "engine/scene/scene.h"
#include "player/account/user_info.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/hunting/ui_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/path_guide_manager.h"
#include "world/travel/quest_guide.h"
#include "world/travel/vehicle_manager.h"

COMPONENT(NavController);

namespace {

constexpr float ridesBeyond = 5; // metres of path from which on the hero mounts
constexpr float missesBeyond = 1; // metres; a hero who stops farther away from the destination hasn't arrived

// HasArrived compares the rest of the path with this distance, so 0.5 lets a walk end just short
// of the point.
float StoppingDistanceAt(PathType point) {
  switch (point) {
    case PathType::PORTAL:
    case PathType::WARPGATE:
    case PathType::PORTAL_FIELD_RAID:
    case PathType::PORTAL_FIELD_DUNGEON:
    case PathType::ISLAND:
      return 0; // the hero must step into the trigger
    default:
      return 0.5f;
  }
}

void MountForALongWay() {
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::MINE) return;
  auto* hero = WorldHero();
  if (hero && hero->vehicleID > 0 && !hero->IsRiding()) hero->BtnEventVehicle();
}

// Cancels the player's order to go somewhere, if the reason requires it. Returns true if the walk should
// continue later.
bool SettleAutoPilot(eSTATUSPLAYER_AUTOPILOT reason) {
  using enum eSTATUSPLAYER_AUTOPILOT;
  UserInfo& player = UserInfo::instance();
  const auto clearGoTo = [&player] {
    if (player.IsAutoPilot_GoTo()) player.SetAutoPilot_GoTo(nullptr, -1);
  };
  switch (reason) {
    // A move by the player drops his order first and then falls through, so a current quest is
    // what can still bring the walk back. The reasons below it keep the order.
    case PALYERMANUAL_MOVE:
      clearGoTo();
      [[fallthrough]];
    case PLAYER_HIT:
    case FIELD_WARP:
    case PALYERMANUAL_ATTACK:
    case PLAYER_ABNORMAL_BEHAVIOR:
      return player.GetCurrentQuestID() != -1 || player.IsAutoPilot_GoTo();
    case PLAYER_DIE:
    case AUTO_HUNTING:
    case DEST_STOP:
    case CHEAT_EXECUTE:
      clearGoTo();
      return false;
    case EVENT_CLICK:
      player.ResetAutoPilot_GoTo();
      return false;
    default:
      return false;
  }
}

// Returns the AUTO with which the hero goes on if he has arrived where the player has sent him.
HeroAuto AutoOnArrival(eSTATUSPLAYER_AUTOPILOT reason) {
  const UserInfo& player = UserInfo::instance();
  // A hero who stopped too far away has the reason DEST_STOP_EXCEPTIN and gets no AUTO here.
  const bool hasArrived = reason == eSTATUSPLAYER_AUTOPILOT::DEST_STOP && player.IsAutoPilot_GoTo();
  return hasArrived ? player.GetPathGoTo().onArrival : HeroAuto{};
}

// Continues the quest at the end of an automatic walk.
void ActOnArrival(eSTATUSPLAYER_AUTOPILOT reason) {
  if (!UserInfo::instance().IsAutoPilot()) return;
  if (reason == eSTATUSPLAYER_AUTOPILOT::QUEST_NPC_POINT && QuestGuide::instance)
    QuestGuide::instance->TalkOnArrival();
  if (reason == eSTATUSPLAYER_AUTOPILOT::DEST_STOP && WorldMap_FieldManager::instance)
    WorldMap_FieldManager::instance->NavStopAndAutoHunting();
}

void HideGuideMark(SceneObject& hero) {
  // Heroes in the field and in lobbies have different controllers, so both are tried.
  if (const auto fighter = hero.Get<WorldMap_PC_Controller>()) fighter->Display_NavigationFX(false);
  if (const auto walker = hero.Get<PC_LobbyController>()) walker->Display_NavigationFX(false);
}

void Warn(std::string_view line) {
  LogMgr::LogWarning(LogEnum::Default, line);
}

} // namespace

void NavController::OnCreate() {
  navMeshAgent = Object().GetOrAdd<Agent>();
  // The agent stays disabled between walks. BeginWalk enables it and DropWalk disables it again.
  navMeshAgent->SetEnabled(false);
}

void NavController::OnFrame() {
  if (!stop) (this->*currentUpdate)();
}

void NavController::Initialize(float radius, float height) {
  navMeshAgent->radius = radius;
  navMeshAgent->height = height;
}

// BeginWalk calls this for every walk, so other values given to these fields elsewhere last until
// the next walk at most. Speed, height and stopping distance aren't touched.
void NavController::SetProperty() {
  navMeshAgent->offset = baseOffset;
  navMeshAgent->radius = 0.25f;
  navMeshAgent->turnSpeed = 120;
  navMeshAgent->acceleration = 200;
  navMeshAgent->yields = false;
}

void NavController::SetMoveSpeed(float speed) {
  navMeshAgent->speed = speed;
}

void NavController::SetRideSetting(std::int32_t vehicleID, bool isRide) {
  // Kept in `baseOffset` because SetProperty copies it to the agent again at the start of each
  // walk. Without a vehicle manager, a rider gets the offset for walking.
  baseOffset = isRide && GlobalUtil::GetVehicleManager() ? VehicleManager::GetVehicleNavOffset(vehicleID)
                                                         : offsetOnFoot;
  SetProperty();
}

void NavController::AddPoint(const PointInfo& point) {
  // Remembered so that NavStop can queue the same point again if the path gets lost.
  latestPoint = point;
  AddPoint(NavPoint{._ePathTye = point._ePathTye, .destination = point.position});
}

void NavController::NormalUpdate() {
  if (!currentPoint && !pointQueue.empty()) SetPoint();
}

// The queue must not be empty, which NormalUpdate checks. The steps take a frame each: the point
// is taken in the first, the condition is checked and the walk started in the second at the
// earliest, and the arrival is checked from the third on.
void NavController::SetPoint() {
  currentPoint = TakeOldest(pointQueue);
  navMeshAgent->stoppingDistance = StoppingDistanceAt(currentPoint->_ePathTye);
  currentUpdate = &NavController::CheckConditionUpdate;
}

void NavController::CheckConditionUpdate() {
  // A condition that returns true holds the hero back. He starts once it returns false, or at once
  // if there is none.
  if (!currentPoint->CheckCondition || !currentPoint->CheckCondition()) NavStart();
}

// Prepares a walk. Returns false if the hero may not move now.
bool NavController::BeginWalk(bool turnCamera) {
  const auto fighter = Object().Get<WorldMap_PC_Controller>();
  // A hero without a field controller has no such state to ask and may go.
  if (fighter && fighter->pcState && !fighter->pcState->CanMove()) return false;
  TurnCameraBehind(turnCamera);
  isMoving = true;
  navMeshAgent->SetEnabled(true);
  navMeshAgent->ForgetPath();
  SetProperty();
  return true;
}

void NavController::TurnCameraBehind(bool turn) const {
  const auto fighter = FieldHero();
  const auto walker = Object().Get<WorldMap_PC_LobbyController>();
  // Walks of other figures must not turn the player's camera. In the field, the hero must be this
  // very object; in a town, the controller itself knows whether it is the player's.
  const bool isLocal = (fighter && &fighter->Object() == &Object()) || (walker && walker->IsLocalPlayer());
  if (isLocal && MainCameraManager::instance && GlobalUtil::GetUseFreeCamera())
    MainCameraManager::instance->ResetCameraRotate(turn);
}

void NavController::NavStart() {
  // `currentUpdate` hasn't changed yet, so a hero who can't move now tries again in the next
  // frame.
  if (!BeginWalk(true)) return;
  const Vec3 destination = currentPoint->destination;
  if (!CalculatePath(destination, currentPath)) {
    Warn("[NavController] There is no path to the destination.");
    // BeginWalk has already set `isMoving`, so NavStop does its full cleanup instead of returning
    // early.
    return NavStop(eSTATUSPLAYER_AUTOPILOT::NONE);
  }
  if (currentPath.state == PathState::Partial)
    ReCalculatePath(destination, currentPath.corners, currentPath); // the way may need a ferry
  if (!navMeshAgent->Follow(currentPath)) Warn("[NavController] The agent refuses the path.");
  autoPilotStatus = eSTATUSPLAYER_AUTOPILOT::NAVCONTROLLER_START;
  currentUpdate = &NavController::CheckRemainDestinationUpdate;
  remainDistance = GetRemainDistance();
  // A path of 12 metres makes the hero mount. One of exactly 5 metres is still walked.
  if (remainDistance > ridesBeyond) MountForALongWay();
}

void NavController::NavStart(const Vec3& target, float moveSpeed, float stoppingDistance) {
  if (!BeginWalk(false)) return;
  // NavStop leaves `stop` set, and OnFrame would then skip the arrival check of this walk.
  stop = false;
  navMeshAgent->speed = moveSpeed;
  navMeshAgent->stoppingDistance = stoppingDistance;
  navMeshAgent->GoTo(target);
  // This walk has no `currentPoint`, which ArrivalReason would read, so it needs its own check.
  currentUpdate = &NavController::CheckRemainDestinationUpdateTarget;
}

bool NavController::HasArrived() const {
  return navMeshAgent->RemainingDistance() <= navMeshAgent->stoppingDistance;
}

void NavController::CheckRemainDestinationUpdate() {
  // The agent has lost a path that was found for this walk. The reason passed on makes NavStop try
  // the same point again.
  if (navMeshAgent->Path().state == PathState::None && !currentPath.corners.empty()) {
    Warn("[NavController] The path on the mesh is gone.");
    return NavStop(eSTATUSPLAYER_AUTOPILOT::NAVCONTROLLER_EXCEPTION);
  }
  if (HasArrived()) return NavStop(ArrivalReason());
  remainDistance = navMeshAgent->RemainingDistance();
}

void NavController::CheckRemainDestinationUpdateTarget() {
  if (HasArrived()) NavStop(eSTATUSPLAYER_AUTOPILOT::DEST_STOP);
}

eSTATUSPLAYER_AUTOPILOT NavController::ArrivalReason() const {
  using enum eSTATUSPLAYER_AUTOPILOT;
  // Comes before the distance check, so an NPC counts as reached even if the path ended farther
  // away.
  if (currentPoint->_ePathTye == PathType::NPC) return QUEST_NPC_POINT;
  const auto hero = FieldHero();
  // Without a field hero, as in a town, the rest is zero and the walk counts as arrived.
  const Vec3 rest = hero ? currentPoint->destination - hero->Object().Position() : Vec3(0);
  // Height is ignored. A hero who is off by 0.6 and 0.7 metres is about 0.92 away and has arrived;
  // at 0.9 and 0.6 it is about 1.08, and he hasn't.
  return glm::length(Vec2(rest.x, rest.z)) > missesBeyond ? DEST_STOP_EXCEPTIN : DEST_STOP;
}

// The later steps read `currentPoint`, so it must be emptied together with the return to
// NormalUpdate. The queue, `latestPoint` and the flags are left to the callers.
void NavController::DropWalk() {
  navMeshAgent->SetEnabled(false);
  currentPath = {};
  currentPoint.reset();
  remainDistance = 0;
  currentUpdate = &NavController::NormalUpdate;
}

void NavController::NavStop(eSTATUSPLAYER_AUTOPILOT reason) {
  using enum eSTATUSPLAYER_AUTOPILOT;
  // A retry, not an end: the player's order, `isMoving` and `stop` stay as they are, and
  // `latestPoint` is still there to be queued.
  if (reason == NAVCONTROLLER_EXCEPTION) {
    DropWalk();
    return AddPoint(latestPoint);
  }
  // With no walk under way there is nothing to clear, but DEST_STOP still counts as an arrival.
  if (!isMoving) {
    if (reason == DEST_STOP) ActOnArrival(reason);
    return;
  }

  autoPilotStatus = reason;
  if (reason == DEST_STOP && QuestGuide::instance) QuestGuide::instance->UpdateFirstNPC_Alarm();
  const HeroAuto onArrival = AutoOnArrival(reason); // ask first, because the next line forgets the goal
  returnsToAutoPilot = SettleAutoPilot(reason);
  stop = true;
  isMoving = false;
  TurnCameraBehind(false);
  // Forgets the point, so that a later retry can't lead the hero back to a walk that has ended.
  latestPoint.Reset();
  DropWalk();
  HideGuideMark(Object());
  if (UI_AutoHunting::instance)
    UI_AutoHunting::instance->Display(false, UI_AutoHunting::eUIAutoHunting::REMAINDISTANCE);
  // The last two calls come after the cleanup, which would otherwise wipe out a walk that they
  // start.
  ActOnArrival(reason);
  GoOnWithAuto(onArrival);
}

// Unlike NavStop, this also empties the queue and clears `stop`, so the next point added is taken
// up. It neither settles the player's order nor acts on an arrival.
void NavController::NavRelease() {
  pointQueue.clear();
  stop = isMoving = false;
  TurnCameraBehind(false);
  latestPoint.Reset();
  DropWalk();
}

float NavController::GetDelayTime_AutoPilot() const {
  return autoPilotStatus == eSTATUSPLAYER_AUTOPILOT::ENTER_PORTAL ? 1 : 0.5f;
}

void NavController::ResetReturnAutoPilot() {
  returnsToAutoPilot = false;
  autoPilotStatus = eSTATUSPLAYER_AUTOPILOT::NONE;
}

bool NavController::CalculatePath(const Vec3& to, NavigationPath& path) const {
  if (!navMeshAgent->Live()) return false;
  path = FindPath(Object().Position(), to, navMeshAgent->areas);
  if (path.state == PathState::None) Warn("[NavController] The destination isn't on the mesh.");
  // A partial path counts as success. NavStart then looks for a crossing.
  return path.state != PathState::None;
}

bool NavController::LeadToCrossing(const Vec3& pathEnd, const Vec3& destination, NavigationPath& path) const {
  // A zero vector stands for "no point", both for the end of the path and for the crossing.
  if (pathEnd == Vec3(0)) return false;
  const Vec3 crossing = PathGuideManager::instance().Modify_Destination(ActiveScene(), pathEnd, destination);
  if (crossing == Vec3(0)) return false;
  CalculatePath(crossing, path);
  return true;
}

void NavController::ReCalculatePath(const Vec3& destination, std::span<const Vec3> corners,
                                    NavigationPath& path) {
  // `corners` may belong to `path`, as in NavStart, so the end must be used before CalculatePath
  // overwrites the path. A count other than -1 is kept.
  if (LeadToCrossing(GetPathEnd(corners), destination, path) && latestPoint._remainPathWayCount == -1)
    latestPoint._remainPathWayCount = 0;
}

bool NavController::IsActive_FieldArea(const Vec3& pos) const {
  // Asks for a complete path over the areas open to the agent, so a place that can be reached just
  // in part gives false.
  return FindPath(Object().Position(), pos, navMeshAgent->areas).state == PathState::Complete;
}

Vec3 NavController::GetCurrentNavMeshDestination() const {
  // The agent is missing until OnCreate has run. The result is then a zero vector.
  return navMeshAgent ? navMeshAgent->Destination() : Vec3(0);
}
