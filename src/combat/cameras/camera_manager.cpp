/*
 * Moves a scene's camera along with its hero, and plays the short camera moves for a hero who
 * enters the fight. OnCreate places the camera and reads the zoom limits, and OnStart picks the
 * hero and the offset for the kind of scene. After that, OnFrame follows the hero unless
 * `swapMove` names a running move. The moves write to the same position and rotation, so following
 * stops until SwapEventFinish resets `swapMove`.
 */
#include "combat/cameras/camera_manager.h"

#include <algorithm>

#include "combat/cutscenes/cut_scene_manager.h"
#include "combat/fight_field.h"
#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/base/unicode.h"
#include "engine/scene/scene.h"
#include "hud/stage/ui_black_screen.h"

COMPONENT(CameraManager);

void CameraManager::Describe(Kind<CameraManager>& kind) {
  kind.Extends<HeroCamera>();
  kind.Member("defaultZoomPower", &CameraManager::defaultZoomPower);
  kind.Member("distanceBetweenCamAndStartPos", &CameraManager::distanceBetweenCamAndStartPos);
}

void CameraManager::OnCreate() {
  instance = *this;
  // Adjust the options first, because TakeZoomBounds copies their limits.
  if (GameOption::instance) GameOption::instance->AdjustCameraMaxFov();
  TakeZoomBounds();
  const auto starts = FindObjectsWithTag("StartPoint");
  if (!starts.empty()) Object().SetPosition(starts.front()->Position() + distanceBetweenCamAndStartPos);
  if (GlobalUtil::GetCheckWorldmap()) PrepareCriticalMove();
}

void CameraManager::OnEnable() {
  // Without a hero, the position chosen in OnCreate stays.
  if (avatarT) Object().SetPosition(avatarT->Position() + startPoint);
}

void CameraManager::OnStart() {
  if (CharacterManager::instance) avatarT = CharacterManager::instance->GetCurrentCharacter();
  startPoint = distanceBetweenCamAndStartPos;
  // A fight field waits for SetCameraTarget to allow zooming. The scene "pve" has a fixed offset
  // and no zoom of its own. Elsewhere, zooming starts at once.
  if (FightField::instance) {
    startPoint = usualOffset;
  } else if (LowerCase(ActiveScene()) == "pve") {
    startPoint = {0, 3.5f, -4};
    joystick = FindJoystick();
  } else {
    LookAtAvatarT();
    AllowZoom(maxFOV);
    canZoom = true;
  }
  UI_BlackScreen::SetEnabled(false);
  SetHDR(StoredHDR());
}

// Outside a fight field, this just stores the target. A null target stops the following, because
// OnFrame returns without a hero.
void CameraManager::SetCameraTarget(const Ref<SceneObject>& target) {
  avatarT = target;
  if (!FightField::instance || !target) return;
  Object().SetPosition(target->Position() + startPoint);
  LookAtHero();
  AllowZoom(StoredFov());
  canZoom = true;
}

void CameraManager::Swap(const Ref<SceneObject>& character) {
  avatarT = character;
  if (CutSceneManager::instance) CutSceneManager::instance->SetTriggerObject(character);
}

void CameraManager::LookAtAvatarT() {
  if (!avatarT && CharacterManager::instance) avatarT = CharacterManager::instance->GetCurrentCharacter();
  LookAtHero();
}

void CameraManager::OnFrame() {
  if (!avatarT) return;
  if (swapMove != SwapMove::None) return RunSwapMove();
  const Vec3 goal =
      avatarT->Position() + startPoint + Object().Forward() * defaultZoomPower + GetChatMovePos();
  if (canZoom) EaseZoom();
  Follow(goal);
  if (canZoom) AimAnew();
}

// The camera's move around a hero pauses the game. End the pause here, or the game stays frozen.
void CameraManager::OnDestroy() {
  if (swapMove == SwapMove::Rotation) Time().scale = 1;
}

// With `canZoom`, setting the target is enough, and the normal smooth zoom does the rest.
// Otherwise a routine changes the field of view.
void CameraManager::HighlightZoom(bool zoomIn) {
  if (!canZoom) return ZoomOnHighlight(zoomIn);
  if (zoomIn) timeSpeed = 5;
  vtarget = zoomIn ? 30 : baseFOV;
}

void CameraManager::BeginSwapMove(SwapMove move) {
  swapMove = move;
  accumulateTime = 0;
}

void CameraManager::SwapEventCameraUp(const Ref<SceneObject>& character) {
  BeginSwapMove(SwapMove::Up);
  // Keep the rotation before LookAt overwrites it; SwapEventFinish restores it.
  originRot = Object().Rotation();
  const Vec3 place = character->Position(), front = place + character->Forward() * 4.0f;
  Object().SetPosition({front.x, place.y + 2, front.z});
  Object().LookAt(place);
}

void CameraManager::SwapEventCameraDown(const Ref<SceneObject>&) {
  BeginSwapMove(SwapMove::Down);
}

void CameraManager::SwapEventCameraRotation(const Ref<SceneObject>& character) {
  BeginSwapMove(SwapMove::Rotation);
  rotationTargetPos = character->Position();
  Time().scale = 0;
}

// The time scale is left to Circle, which sets it back to 1 after two seconds.
void CameraManager::SwapEventFinish(const Ref<SceneObject>& character) {
  BeginSwapMove(SwapMove::None);
  Object().SetPosition(character->Position() + startPoint);
  Object().SetRotation(originRot);
}

void CameraManager::RunSwapMove() {
  if (swapMove == SwapMove::Rotation) return Circle();
  accumulateTime += Time().delta;
  const bool isUp = swapMove == SwapMove::Up;
  const float pitch = (isUp ? -15 : 60) * accumulateTime;
  // Both moves last a third of a second and then hold: up reaches -5 degrees at 15 degrees a
  // second, down reaches 20 at 60. After 0.2 seconds, the pitch is -3 or 12.
  if (pitch < -5 || pitch > 20) return;
  const Vec3 angles = Object().Euler();
  Object().SetEuler({pitch, angles.y, angles.z});
}

// Moves the camera around the hero for two seconds, half a turn each second.
void CameraManager::Circle() {
  // Count unscaled time, because the paused game has a normal delta of zero and the move would
  // never end.
  accumulateTime += Time().unscaledDelta;
  if (accumulateTime > 2) {
    Time().scale = 1;
    return;
  }
  // A frame of 0.02 seconds turns by 3.6 degrees. Position and rotation get the same turn, so the
  // hero keeps his place in the picture.
  const Quat turn = FromEuler({0, 180 * Time().unscaledDelta, 0});
  Object().SetPosition(rotationTargetPos + turn * (Object().Position() - rotationTargetPos));
  Object().SetRotation(turn * Object().Rotation());
}
