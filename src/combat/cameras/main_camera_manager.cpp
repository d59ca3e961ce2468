/*
 * Runs the action camera, which the player can turn freely around the hero. The object itself
 * follows the hero, its child "Camera_Focus" holds the direction of view, and the scene's camera
 * is attached to "Camera_Pos" below that. In each frame, OnFrame moves the object, and Turn then
 * rotates by touch, zooms or swings behind the hero. Touches set the wanted angles, and
 * SetCameraRotate blends the focus toward them. The direction reached is written to the options,
 * from which StartAngles reads it again.
 */
#include "combat/cameras/main_camera_manager.h"

#include <algorithm>

#include "combat/fight_teacher.h"
#include "combat/heroes/online_hero.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/on_interface.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/open_windows.h"

COMPONENT(MainCameraManager);

using enum E_SceneType;

namespace {

constexpr float followSpeed = 1000; // high enough to arrive at once at normal frame rates

struct PresetView {
  float zoom; // zoom setting in percent, as in the player's options
  float pitch;
};
// Indexed by the value of MainCameraModeType, so the order of the rows must match that
// enumeration.
constexpr PresetView presetViews[]{{100, 43}, {50, 22}, {30, 5}};

// Returns the degrees from one direction to the other, the shorter way round.
float AngleBetween(float from, float to) {
  return std::remainder(to - from, 360.0f);
}

float BlendAngle(float from, float to, float factor) {
  // The factor is limited to 1, so that a long frame doesn't turn past the goal.
  return from + AngleBetween(from, to) * std::clamp(factor, 0.0f, 1.0f);
}

bool HasEnded(const Touch& finger) {
  return finger.phase == TouchPhase::Ended || finger.phase == TouchPhase::Canceled;
}

const DefineHook postProcessing(ApplyPostProcessing, [] {
  if (MainCameraManager::instance) MainCameraManager::instance->ApplyPostProcessingOption();
});

} // namespace

void MainCameraManager::Describe(Kind<MainCameraManager>& kind) {
  kind.Extends<HeroCamera>();
  kind.Member("min_vertical_angle", &MainCameraManager::min_vertical_angle);
  kind.Member("max_vertical_angle", &MainCameraManager::max_vertical_angle);
  kind.Member("reset_rotate_power", &MainCameraManager::reset_rotate_power);
  kind.Member("accel_rotate_power", &MainCameraManager::accel_rotate_power);
  kind.Member("smooth_follow_rotate_speed", &MainCameraManager::smooth_follow_rotate_speed);
}

void MainCameraManager::OnCreate() {
  instance = *this;
  // The options must exist before this camera is created, because they are used without a check
  // here and in later methods.
  GameOption& options = *GameOption::instance;
  options.AdjustCameraMaxFov();
  TakeZoomBounds();
  const Vec3 angles = StartAngles();
  // Mind the names: `angleHorizontal` is the pitch, a turn about the horizontal axis, and
  // `angleVertical` is the yaw.
  angleHorizontal = angles.x;
  angleVertical = angles.y;
  cameraFocus = Object().Find("Camera_Focus");
  const Ref<SceneObject> volume = FindObject("Post-process Volume");
  postProcess = volume ? volume->Get<PostProcessVolume>() : nullptr;
  ApplyPostProcessingOption();
}

Vec3 MainCameraManager::StartAngles() const {
  const GameOption& options = *GameOption::instance;
  // Limits just the copy. The stored pitch keeps its value for scenes with wider limits.
  return {ClampPitch(options.camera_angle_x), options.camera_angle_y, 0};
}

float MainCameraManager::ClampPitch(float pitch) const {
  return std::clamp(pitch, static_cast<float>(min_vertical_angle), static_cast<float>(max_vertical_angle));
}

void MainCameraManager::OnStart() {
  joystick = FindJoystick();
  if (GlobalUtil::GetCheckWorldmap()) PrepareCriticalMove();
  TakeCamera();
  if (cameraFocus)
    // Set it again, because OnStart of `cameraFocus` has reset the rotation.
    cameraFocus->SetEuler({angleHorizontal, angleVertical, 0});
}

// Takes over the scene's camera. Disables other hero cameras on the same object, so that they
// no longer move it.
void MainCameraManager::TakeCamera() {
  for (const char* name : {"Main Camera", "Main Camera Test"}) {
    // On the world map, the names are skipped, and the main camera is taken. Elsewhere, the first
    // object with a camera wins.
    const Ref<SceneObject> object = GlobalUtil::GetCheckWorldmap() ? nullptr : FindObject(name);
    if (!_camera && object) _camera = object->Get<Camera>();
  }
  if (!_camera) _camera = Camera::Main();
  if (!_camera) return;
  _camera->highRange = GameOption::instance->isHDR;
  for (const Ref<HeroCamera>& other : _camera->Object().GetAll<HeroCamera>()) other->SetEnabled(false);
  AttachCamera();
  StartView(GameOption::instance->GetCameraFOV());
}

void MainCameraManager::AttachCamera() {
  const Ref<SceneObject> place = Object().Find("Camera_Focus/Camera_Pos");
  if (!place) return;
  SceneObject& eye = _camera->Object();
  // As a child of "Camera_Pos", the camera takes part in each shift that CameraMove makes at
  // walls.
  eye.SetParent(place);
  eye.SetLocalPosition(Vec3(0));
  eye.SetLocalRotation(noRotation);
}

Ref<Camera> MainCameraManager::GetMainCamera() {
  // Try again, because the scene may have had no camera when OnStart ran.
  if (!_camera) TakeCamera();
  return _camera;
}

void MainCameraManager::SetCameraTarget(const Ref<SceneObject>& target) {
  // Keep the present hero instead of following nothing.
  if (!target) return LogMgr::LogError(LogEnum::Default, "Camera Target is Null!!!!!!!!!");
  avatarT = target;
  if (!GetMainCamera()) return;
  if (FightTeacher::Running()) {
    SetCameraMode(MainCameraModeType::TOP_VIEW, 0);
  }
  AttachCamera();
  if (cameraFocus) cameraFocus->SetEuler(StartAngles());
  if (GlobalUtil::GetCheckWorldmap()) StartView(GameOption::instance->GetCameraFOV());
}

void MainCameraManager::OnFrame() {
  if (!avatarT) return;
  const Vec3 goal = avatarT->Position() + GetChatMovePos() + GetVehicleMovePos();
  Object().SetPosition(Blend(Object().Position(), goal, followSpeed * Time().delta));
  if (!cameraFocus) return;
  // The window check comes first, so touches on an open window neither turn nor zoom the view.
  if (!IsWindowOpen() && Turn()) {
    const Vec3 angles = cameraFocus->Euler();
    // If this scene can't show the stored pitch, keep it for the next scene.
    float& pitch = GameOption::instance->camera_angle_x;
    // With a limit of 40, a stored pitch of 60 is shown as 40. The difference is 0, so 60
    // survives; it is replaced once the player tilts the view.
    if (std::abs(ClampPitch(pitch) - angles.x) > 0.01f) pitch = angles.x;
    GameOption::instance->camera_angle_y = angles.y;
  }
  const Vec3 angles = cameraFocus->Euler();
  // Blending whole rotations, as TurnBehindHero does, can tilt the horizon.
  if (angles.z != 0) cameraFocus->SetEuler({angles.x, angles.y, 0});
}

// Raises the view if the hero sits on a high mount.
Vec3 MainCameraManager::GetVehicleMovePos() const {
  const auto* hero = OwnOnlineHero();
  return hero && hero->SitsHigh() ? up * 0.5f : Vec3(0);
}

// Turning by finger comes first: it ends a running reset and leaves out the zoom. The result tells
// OnFrame whether there is a new direction to store.
bool MainCameraManager::Turn() {
  RotateByTouch();
  if (isRotating) {
    isResetRotate = false;
    return true;
  }
  PinchZoom();
  if (isResetRotate) TurnBehindHero();
  return isResetRotate;
}

void MainCameraManager::RotateByTouch() {
  if (isOpenChat) {
    isRotating = false;
    return;
  }
  if (!joystick) joystick = FindJoystick();
  if (!joystick) return;
  ChooseFinger();
  const auto& fingers = Touches();
  // Search by number, because a finger's index changes when another one is lifted. If it is gone,
  // the turning ends.
  const auto finger = std::ranges::find(fingers, rotatingFinger, &Touch::number);
  if (finger == fingers.end()) isRotating = false;
  // The finger may have stopped before the view caught up, so Settle covers the rest.
  if (!isRotating) return Settle();
  if (finger->phase == TouchPhase::Moved) Rotate(*finger);
  if (HasEnded(*finger)) isRotating = false;
}

// Chooses the finger that turns the view: a single one on the scene, even if others touch widgets. Two
// fingers on the scene zoom instead.
void MainCameraManager::ChooseFinger() {
  const auto& fingers = Touches();
  if (fingers.empty()) return;
  const auto rotate = [this](const Touch* finger) {
    isRotating = finger != nullptr;
    if (finger) rotatingFinger = finger->number;
  };
  const bool held = joystick->Held();
  const Touch& first = fingers[0];
  if (fingers.size() == 1) {
    if (first.phase == TouchPhase::Began) {
      // Remember whether the first finger holds the joystick. When a second one arrives, this
      // tells which of them is free to turn the view.
      isFirstJoystickTouch = held;
      rotate(held || IsOnWidget(first) ? nullptr : &first);
    } else if (held) {
      rotate(nullptr);
    }
    return;
  }
  const Touch& second = fingers[1];
  if (first.phase == TouchPhase::Began) {
    isFirstJoystickTouch = IsOnInterface(first) && !IsOnWidget(first);
    // With two fingers, the first one turns the view only if the other is busy with the joystick
    // or a widget.
    rotate(!IsOnInterface(first) && (held || IsOnWidget(second)) ? &first : nullptr);
  }
  if (second.phase == TouchPhase::Began && held) {
    // The joystick is held by one finger, so the other one turns: the second if the first took the
    // joystick, otherwise the first.
    rotate(IsOnWidget(second) ? nullptr : isFirstJoystickTouch ? &second : &first);
  } else if (second.phase == TouchPhase::Began && !IsOnWidget(second)) {
    // If the first finger is on the scene as well, neither turns, and PinchZoom gets both.
    rotate(IsOnWidget(first) ? &second : nullptr);
  }
  if (HasEnded(first) || HasEnded(second)) isFirstJoystickTouch = held;
}

// The joystick belongs to the interface but doesn't count as a widget here, so callers check it
// separately.
bool MainCameraManager::IsOnWidget(const Touch& finger) const {
  return IsOnInterface(finger) && &finger.over->Object() != &joystick->Object();
}

void MainCameraManager::Rotate(const Touch& finger) {
  const Vec3 angles = cameraFocus->Euler();
  const Vec2 way = finger.moved * accel_rotate_power * Time().delta;
  angleVertical = angles.y + way.x;
  // Bring the pitch into the range around zero before limiting it. Euler angles may give 350 for
  // -10, which would otherwise jump to the upper limit.
  angleHorizontal = ClampPitch(AngleBetween(0, angles.x) - way.y);
  SetCameraRotate(smooth_follow_rotate_speed * Time().delta);
}

void MainCameraManager::SetCameraRotate(float speed) {
  if (!cameraFocus) return;
  const Vec3 angles = cameraFocus->Euler();
  cameraFocus->SetEuler(
      {BlendAngle(angles.x, angleHorizontal, speed), BlendAngle(angles.y, angleVertical, speed), 0});
}

// Turns the camera further until it has the chosen direction.
void MainCameraManager::Settle() {
  constexpr float speed = 50, almost = 0.05f, there = 0.01f;
  const Vec3 angles = cameraFocus->Euler();
  const float distance =
      glm::length(Vec2(AngleBetween(angles.x, angleHorizontal), AngleBetween(angles.y, angleVertical)));
  // Above 0.05 degrees, blend; a frame of 0.01 seconds covers half the way. Between 0.01 and 0.05,
  // jump to the goal, since blending alone would never quite arrive. Below that, leave the
  // rotation alone.
  if (distance > there) SetCameraRotate(distance > almost ? speed * Time().delta : 1);
}

// Keeps the pitch and blends just the yaw toward the hero's. Within 0.1 degrees, it takes the
// hero's direction exactly.
void MainCameraManager::TurnBehindHero() {
  const Vec3 angles = cameraFocus->Euler();
  const float yaw = avatarT->Euler().y;
  const bool isThere = std::abs(AngleBetween(angles.y, yaw)) < 0.1f;
  cameraFocus->SetRotation(Blend(cameraFocus->Rotation(), FromEuler({angles.x, yaw, 0}),
                                 isThere ? 1 : reset_rotate_power * Time().delta));
  // Take over the new direction as the wanted one, or Settle would turn the view back in the next
  // frame.
  angleHorizontal = cameraFocus->Euler().x;
  angleVertical = cameraFocus->Euler().y;
}

void MainCameraManager::SetCameraMode(MainCameraModeType mode, float yaw) {
  if (mode == MainCameraModeType::NOT_SETTED) return;
  const PresetView& view = presetViews[static_cast<std::size_t>(mode)];
  isResetRotate = false;
  vtarget = GameOption::instance->GetChangeCameraFOV(view.zoom);
  // The preset also becomes the player's stored zoom.
  GameOption::instance->SetCameraFOV(vtarget);
  angleHorizontal = view.pitch;
  angleVertical = yaw;
  // This is a single step toward the preset. Settle does the rest in the following frames.
  SetCameraRotate(smooth_follow_rotate_speed * Time().delta);
}

void MainCameraManager::HighlightZoom(bool zoomIn) {
  constexpr float highlightView = 30;
  if (GlobalUtil::GetCheckWorldmap()) return ZoomOnHighlight(zoomIn);
  if (zoomIn) timeSpeed = 5;
  // Store the field of view to which the camera is zooming, because it may not have arrived yet after
  // the last highlight.
  if (zoomIn && !std::exchange(isHighlighted, true)) preFov = vtarget;
  isHighlighted = zoomIn;
  vtarget = zoomIn ? highlightView : preFov;
}

void MainCameraManager::Enable(bool PostProcessVolume::* effect, bool enable) {
  if (postProcess) (*postProcess).*effect = enable;
}

void MainCameraManager::ApplyPostProcessingOption() {
  const auto scene = WorldScene();
  if (!scene) return;
  // The player's graphics option counts in fields and the lobby. Other scenes use level 2, which
  // turns on color grading, depth of field and bloom.
  const int level = scene == FIELD || scene == LOBBY ? GameOption::instance->graphicsOption : 2;
  EnableColorGrading(level >= 0 && level <= 2);
  EnableDepthOfField(level == 2);
  EnableBloom(level == 2);
  EnableVignette(false);
}

// Creates the action camera. Until there is a hero, it looks at the place below the scene's own camera.
void MakeFreeCamera() {
  // An object of this name means that the scene already has its action camera, so don't add a
  // second one.
  if (!GlobalUtil::GetUseFreeCamera() || FindObject("MainCameraManager")) return;
  const auto eye = Camera::Main();
  const Vec3 place = eye ? eye->Object().Position() : Vec3(0);
  if (const auto camera = LoadTemplate("Prefabs/InGame/MainCameraManager"))
    camera->Copy(Vec3(place.x, 0, place.z));
}
