/*
 * Moves heroes through a town, from input, from automatic navigation or from positions the server
 * reports. MoveInput steers and passes each position to SendMovePacket, which limits how often
 * reports go out. For other players, PacketProcess queues the reports and Network_Move walks
 * towards them. Both ways start and stop through SetMoveState and look at the animator's current
 * state first. A warp sets isWarp, which blocks MoveInput until SetIsWarp clears it.
 */
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/ground.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/physics/mover.h"
#include "engine/scene/scene.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/nav_controller.h"

using enum WorldMap_CM_Protocol;

namespace {

constexpr float reportInterval = 0.2f; // seconds
constexpr float undergroundWait = 5; // seconds to wait for the server's answer
constexpr float stopsWithin = 0.1f, passesWithin = 0.3f; // metres from a reported point

// Drops the height, so that slopes don't count in distances and directions. The y of the result is
// the world's z.
Vec2 OnGround(const Vec3& point) {
  return {point.x, point.z};
}

} // namespace

void WorldMap_PC_LobbyController::MoveInput() {
  if (isLocalPlayer) AdjustAboveGround();
  if (isWarp) {
    // Repeated on each call during a warp, so neither held input nor navigation can carry the hero
    // on.
    SetMoveState(false);
    if (IsNavigation()) Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::FIELD_WARP);
    return;
  }
  const auto town = WorldMapLobby::instance;
  Vec2 direction = GetDirection();
  if (animator->Length() <= 0) return;
  // A conversation counts as no input: the hero stops in the usual way below, and navigation isn't
  // cancelled by it.
  if (town && isLocalPlayer && town->IsConversation()) direction = Vec2(0);
  const bool steered = direction != Vec2(0);

  if (IsNavigation()) {
    // Steering by hand cancels navigation. This call only stops it, and walking by input begins
    // with the next one.
    if (steered) return static_cast<void>(Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::NONE));
    // Navigation has no input direction, so the way the hero faces is reported instead.
    SendMovePacket(Object().Position(), OnGround(Object().Forward()));
    if (CanStartWalking()) SetMoveState(true);
    return;
  }
  // Comes before the check for input, because the others must also learn that the hero has
  // stopped, which is a report with direction zero.
  SendMovePacket(Object().Position(), direction);
  if (!steered) {
    if (IsRunning()) SetMoveState(false);
    return;
  }
  if (CanStartWalking()) {
    SetMoveState(true);
    if (town) town->Visible_CollisionWall(true);
  }
  Move(direction);
  TurnTowards(direction);
}

bool WorldMap_PC_LobbyController::CanStartWalking() const {
  return animator->In("lobbyidle") || animator->In("Vehicle_Idle");
}

bool WorldMap_PC_LobbyController::IsRunning() const {
  return animator->In("lobbyrun") || animator->In("Vehicle_Move");
}

void WorldMap_PC_LobbyController::SetMoveState(bool moving) {
  // 0 is standing and 1 running on foot; 2 is standing and 3 moving on a mount. The mount's own
  // animator gets just 0 or 1.
  animator->Set("MoveState", (isRide ? 2 : 0) + (moving ? 1 : 0));
  if (isRide) UpdateVehicleAnimation(moving ? 1 : 0);
}

void WorldMap_PC_LobbyController::SendMovePacket(const Vec3& position, Vec2 direction) {
  // A standing hero is silent once his stop is reported. A stop that falls within the interval
  // isn't lost: preNetDir keeps the old direction, so the following calls try again.
  const bool stoodStill = !IsNavigation() && preNetDir == Vec2(0) && direction == Vec2(0);
  if (stoodStill || sendMoveTime <= reportInterval || !GlobalUtil::GetCheckWorldmap()) return;
  // Positions below the ground are not sent, but the direction and timer below are updated all the
  // same.
  if (!IsUnderground()) {
    Request_Move report(LOBBY_CM_HERO_MAPMOVE);
    report.pos = {position.x, position.z};
    report.dir = {direction.x, direction.y};
    SendRequest(report);
  }
  preNetDir = direction;
  sendMoveTime = 0;
}

void WorldMap_PC_LobbyController::AdjustAboveGround() {
  // While the hero counts as underground, no new request is sent. After 5 seconds the wait is
  // reset, so the server can be asked again.
  if (IsUnderground()) {
    underGroundElapsedTime += Time().delta;
    if (underGroundElapsedTime > undergroundWait) ResetUndergroundElapsedTime();
    return;
  }
  if (IsOverGround(*controller)) return;
  underGroundElapsedTime += Time().delta;
  SendRequest(Request_AdjustStartPosition(CM_ADJUST_START_POSITION));
}

void WorldMap_PC_LobbyController::AdjustPosition() {
  ResetUndergroundElapsedTime();
  const auto* region = TableManager::instance->tableDataWorldRegion.GetData(
      GlobalUtil::GetApplicationLoaded_Region(ActiveScene()));
  if (!region) return;
  // The ray starts at height 5 above the region's default place. If it meets no ground, the hero
  // stays where he is.
  if (const auto ground = CastRayDown({region->defaultPosX, 5, region->defaultPosZ}))
    Object().SetPosition(ground->point);
}

void WorldMap_PC_LobbyController::UpdateMoveSpeed(float speed) {
  moveSpeed = speed;
  // Navigation keeps its own speed, which must match the one for input and reported moves.
  NavPlayer_Speed(speed);
}

void WorldMap_PC_LobbyController::PacketProcess(const std::shared_ptr<ReceivePacket>& message) {
  const auto* move = dynamic_cast<const Receive_Move*>(message.get());
  // Other packets are ignored here, including a Receive_Move with a different protocol, such as a
  // warp.
  if (!move || move->protocol != WorldMap_SM_Protocol::LOBBY_SM_HERO_MAPMOVE) return;
  moveQueue.push_back({{move->pos.x, move->pos.z}, {move->dir.x, move->dir.z}});
}

// Takes the next reported move. Returns false if there is none.
bool WorldMap_PC_LobbyController::UpdateNetworkMoveInfo() {
  if (moveQueue.empty()) return false;
  netPos = moveQueue.front().pos;
  netDir = moveQueue.front().dir;
  // Must be cleared for each new point, or the hero would keep walking straight ahead instead of
  // turning to it.
  passedNetPos = false;
  moveQueue.pop_front();
  return true;
}

bool WorldMap_PC_LobbyController::CheckMoveEnd() const {
  return glm::distance(OnGround(Object().Position()), netPos) < stopsWithin;
}

void WorldMap_PC_LobbyController::Network_Move() {
  // Takes one report per call, even if the last point hasn't been reached, so a backlog shrinks
  // quickly instead of being walked in full.
  const bool reported = UpdateNetworkMoveInfo();
  if (CanStartWalking()) {
    // The hero doesn't move until the animator has left its idle state, so he never slides while
    // standing.
    if (reported) SetMoveState(true);
    return;
  }
  const bool stops = netDir == Vec2(0);
  if (stops && CheckMoveEnd()) return SetMoveState(false);

  const Vec2 toGo = netPos - OnGround(Object().Position());
  const float distance = glm::length(toGo);
  TurnTowards(stops ? toGo : netDir);
  if (!stops && distance < passesWithin) passedNetPos = true;
  // The division can't be by zero: a stopping hero closer than 0.1 has already returned, and a
  // passing one closer than 0.3 takes the forward direction.
  const Vec2 heading = passedNetPos ? OnGround(Object().Forward()) : toGo / distance;
  // Don't go past the last point, or the hero could circle around it for ever.
  const float stride = moveSpeed * Time().delta;
  // With a stride of 0.5 and 0.2 left to the last point, the step is 0.2. A hero who walks on
  // takes the full 0.5.
  const Vec2 step = heading * (stops ? std::min(stride, distance) : stride);
  controller->Move({step.x, 0, step.y});
}

void WorldMap_PC_LobbyController::SetIsWarp(bool warping, int request) {
  isWarp = warping;
  // Remembered so that ResetWarpFromPacketError can tell whether a refusal concerns this warp.
  // Call this before SetWarpEffectState, which may dismount the hero and so clear the isRide that
  // is copied below.
  warpPacketCode = request;
  UserInfo::instance().isRide = isRide; // tells the next scene to ask for the mount
}

void WorldMap_PC_LobbyController::SetWarpEffectState(bool warping) {
  if (!warping) return;
  if (EffectManager::instance)
    EffectManager::instance->Fetch(EffectType::WARP_IN, Object().Position(), noRotation, true);
  // Release the mount first, or its model would be disabled as well, and stay so in the pool.
  if (isRide) ReleaseVehicle();
  for (const Ref<Model>& model : Object().GetAllBelow<Model>()) model->SetEnabled(false);
  if (nickNameLabel) nickNameLabel->SetActive(false);
  if (buffState) buffState->SetTarlismanEffect(false);
  if (isLocalPlayer) SoundManager::Play(SoundDefine::FX::WAYPOINT_WARP);
}

void WorldMap_PC_LobbyController::Received_HeroWarpPacket(const Receive_Move& warp) {
  if (!GlobalUtil::GetCheckWorldmap()) return;
  // Reports from before the warp would make the hero walk back to the old place. The target
  // becomes the new place with direction zero, so Network_Move treats him as arrived.
  moveQueue.clear();
  netPos = {warp.pos.x, warp.pos.z};
  netDir = Vec2(0);
  preNetDir = {warp.dir.x, warp.dir.z};
  Object().SetPosition(GlobalUtil::GetWorldPosition(warp.pos.x, Object().Position().y, warp.pos.z));
}

void WorldMap_PC_LobbyController::ResetWarpFromPacketError(int failedRequest) {
  // Gives control back to MoveInput, but only if the refused request belongs to the current warp.
  if (RefusalEndsWarp(failedRequest, warpPacketCode)) SetIsWarp(false, -1);
}

void WorldMap_PC_LobbyController::NavReset_EnterPortal() {
  if (navController) navController->ResetReturnAutoPilot();
}
