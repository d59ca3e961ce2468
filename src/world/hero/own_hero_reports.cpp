/*
 * Tells the server how the local player's hero moves, and asks it for a new position when he has
 * had no ground under him for too long. The public senders check ReportsMoves and then build their
 * message in SendMove. SendMove and ReportGuardedWalk don't check anything, so a caller that uses
 * them directly must know that the hero is the local player's. The continuous sender also decides
 * whether the stick, a route or AUTO leads the hero.
 */
#include "core/helpers/ground.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/physics/mover.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/worldmap_pc_all_skill.h"

using enum WorldMap_CM_Protocol;

namespace {

constexpr float fieldInterval = 0.2f, dungeonInterval = 0.1f; // seconds between two reports
// seconds until the hero asks for a position, and until he may ask again
constexpr float undergroundPatience = 1, undergroundWait = 5;

} // namespace

bool WorldMap_PC_Controller::ReportsMoves() const {
  // SetIsWarp sets moveStop, so these senders are silent during a warp.
  return isLocalPlayer && !moveStop && WorldMap_PacketManager::instance;
}

void WorldMap_PC_Controller::SendMove(WorldMap_CM_Protocol id, Vec2 direction) const {
  Request_Move report(id);
  report.pos = OnMap(Object().Position());
  report.dir = {direction.x, direction.y};
  SendRequest(report);
}

// A start or an end is sent at once and leaves the timer as it is. During the walk the timer adds
// up: with frames of 0.06 s it reaches 0.24 in the fourth frame, exceeds 0.2, and a position is
// sent.
void WorldMap_PC_Controller::ReportGuardedWalk(bool walked, bool walks, float& secondsSinceReport) const {
  if (walks != walked) return SendMove(walks ? FIELD_CM_MOVE_START : FIELD_CM_MOVE_END, GetInputDirection());
  if (!walks || (secondsSinceReport += Time().delta) <= fieldInterval) return;
  secondsSinceReport = 0;
  SendMove(FIELD_CM_UPDATE_POSITION, GetInputDirection());
}

void WorldMap_PC_Controller::SendMovePacket(WorldMap_CM_Protocol id) {
  if (!ReportsMoves()) return;
  SendMove(id, GetInputDirection());
  sendMoveTime = 0;
}

void WorldMap_PC_Controller::SendContinuousMovePacket() {
  if (!ReportsMoves()) return;
  Vec2 direction = GetInputDirection();
  // The stick comes first: it pauses AUTO and ends a route. Without it, a route gives the
  // direction. With neither, AUTO may go on.
  if (direction != Vec2(0)) {
    if (IsAuto()) AutoPause();
    if (!isAddingNavigation) Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_MOVE, true);
  } else if (IsNavigation()) {
    direction = FollowRoute();
  } else {
    if (!IsAuto()) AutoRestart();
    if (!userInput) RetureAutoPilot();
  }

  const double now = Time().unscaledTime;
  if (tick && now - *tick <= (WorldMap_FieldManager::InDungeon() ? dungeonInterval : fieldInterval)) return;
  // Standing still returns before tick is set, so the first step after a long enough stand is
  // reported without a wait.
  if (direction == Vec2(0)) {
    sendMoveTime = 0;
    return;
  }
  // Set before the ground test, so that an underground hero is tested once per interval too, and
  // not in each frame.
  tick = now;
  if (IsUnderground()) return;
  SendMove(FIELD_CM_UPDATE_POSITION, direction);
  sendMoveTime = 0;
}

// Turns the hero in the direction of his last step along the route. Returns that step.
Vec2 WorldMap_PC_Controller::FollowRoute() {
  // Zero means that there is no earlier position. Without this test the step would be the hero's
  // whole distance from the origin.
  if (prePos == Vec3(0)) return Vec2(0);
  const Vec3 way = Object().Position() - prePos;
  const Vec2 step{way.x, way.z};
  Object().SetRotation(
      Blend(Object().Rotation(), LookDirection(step), unitData->rotationSpeed * Time().delta));
  return step;
}

void WorldMap_PC_Controller::SendEndMovePacket(WorldMap_CM_Protocol id) {
  if (!ReportsMoves()) return;
  SendMove(id, Vec2(0));
  sendMoveTime = 0;
}

void WorldMap_PC_Controller::AdjustAboveGround() {
  // One timer serves two purposes. Up to 1 s it counts the time without ground; passing 1 s sends
  // the request. Above that it is the wait until 5 s, in which the ground isn't tested, so the
  // request isn't repeated in each frame.
  if (underGroundElapsedTime > undergroundPatience) {
    underGroundElapsedTime += Time().delta;
    if (underGroundElapsedTime > undergroundWait) ResetUndergroundElapsedTime();
    return;
  }
  if (IsOverGround(*controller)) return ResetUndergroundElapsedTime();
  underGroundElapsedTime += Time().delta;
  if (underGroundElapsedTime <= undergroundPatience) return;
  SendRequest(Request_AdjustStartPosition(CM_ADJUST_START_POSITION));
  if (GameOption::instance) GameOption::instance->AddScreenLog("send CM_ADJUST_START_POSITION");
}

// Returns false in the lower right corner, where the buttons are.
bool WorldMap_PC_Controller::CheckPickingArea(Vec2 screenPos) {
  // Shares of the screen make the limits independent of its resolution. On 1000 x 500, the point
  // (800, 100) gives 0.8 and 0.2 and is refused; (800, 250) gives 0.8 and 0.5 and is accepted.
  const Vec2 place = screenPos / Vec2(ScreenSize());
  return place.x <= 0.75f || place.y >= 0.4f;
}
