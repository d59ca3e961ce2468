/*
 * Holds what the hero cameras share: finding the present camera, zooming, shaking and the move at
 * critical hits. Fingers and the wheel don't change the field of view themselves. They set
 * `vtarget` and `timeSpeed`, and PinchZoom eases the camera toward that target within the limits.
 * Highlight is the exception, as its routine writes to the main camera directly.
 */
#include "combat/cameras/hero_camera.h"

#include <algorithm>

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/random_point.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/scene/scene.h"
#include "engine/widgets/on_interface.h"

namespace {

constexpr float zoomStep = 5, notch = 3; // degrees for each zoom step, with fingers and with the wheel
constexpr float steadyFinger = 10; // pixels that a finger may move without zooming

} // namespace

// The setting for the free camera wins even if its camera doesn't exist yet; the result is null
// then.
Ref<HeroCamera> HeroCamera::Current() {
  if (GlobalUtil::GetUseFreeCamera()) return MainCameraManager::instance;
  if (CameraManager::instance) return CameraManager::instance;
  const Ref<Camera> main = Camera::Main();
  return main ? main->Object().Get<HeroCamera>() : nullptr;
}

Ref<Joystick> HeroCamera::FindJoystick() {
  // Search for the joystick by its name alone, because its path differs between stages, towns and fields.
  const Ref<SceneObject> object = FindObject("VAREdodiz");
  return object ? object->Get<Joystick>() : nullptr;
}

void HeroCamera::JoysticReset() {
  if (joystick) joystick->Reset();
}

float HeroCamera::StoredFov() const {
  return GameOption::instance ? GameOption::instance->GetCameraFOV() : baseFOV;
}

bool HeroCamera::StoredHDR() {
  return !GameOption::instance || GameOption::instance->isHDR;
}

void HeroCamera::TakeZoomBounds() {
  if (!GameOption::instance) return;
  minFOV = GameOption::instance->minFOV;
  maxFOV = GameOption::instance->maxFOV;
}

void HeroCamera::StartView(float fov) {
  // Set all three together, or the next PinchZoom would ease away from `fov` toward an old target.
  baseFOV = preFov = vtarget = fov;
  if (_camera) _camera->fieldOfView = fov;
}

bool HeroCamera::PinchZoom() {
  if (isOpenChat || !joystick || !_camera) return false;
  if (joystick->Held()) {
    // A finger on the joystick moves the hero, so a pinch ends here. The wheel still works.
    isPinching = false;
  } else {
    ReadFingers();
  }
  ReadWheel();
  float& fov = _camera->fieldOfView;
  // With a delta of 0.02 and a speed of 10, each call covers 0.2 of the rest: from 50 toward 40
  // degrees, the first step gives 48.
  fov = std::clamp(Blend(fov, vtarget, Time().delta * timeSpeed), minFOV, maxFOV);
  return true;
}

void HeroCamera::ReadWheel() {
  const float turn = WheelTurn();
  if (turn == 0 || IsMouseOnInterface()) return;
  timeSpeed = pinchSpeed;
  // A turn of 1 brings a target of 35 down to 32 degrees. The setting is stored at once, whereas
  // fingers store theirs when one is lifted.
  vtarget = std::clamp(vtarget - turn * notch, minFOV, maxFOV);
  if (vtarget <= baseFOV) OnPinched(vtarget);
  if (GameOption::instance) GameOption::instance->SetCameraFOV(vtarget);
}

void HeroCamera::ReadFingers() {
  const std::vector<Touch>& fingers = Touches();
  if (fingers.size() < 2) return;
  const std::array now{fingers[0].position, fingers[1].position};
  const float spread = glm::distance(now[0], now[1]), fov = _camera->fieldOfView;
  if (fingers[1].phase == TouchPhase::Began) {
    firstTouches = now;
    initTouchDist = spread;
    // Decided once for the whole pinch: if either finger starts on the interface, moving both onto
    // the scene later doesn't zoom.
    isPinching = !IsOnInterface(fingers[0]) && !IsOnInterface(fingers[1]);
    hasPinched = false;
  }
  if (!isPinching) return;
  const auto moves = [&](std::size_t i) {
    return fingers[i].phase == TouchPhase::Moved && glm::distance(now[i], firstTouches[i]) > steadyFinger;
  };
  if (moves(0) || moves(1)) {
    timeSpeed = pinchSpeed;
    // Movement is measured from the last zoom step, but the direction from the first distance.
    // Fingers that start 200 pixels apart, spread to 260 and return to 230 still zoom in.
    firstTouches = now;
    const bool closer = spread > initTouchDist && fov > minFOV;
    const bool farther = spread < initTouchDist && fov < maxFOV;
    if (closer || farther) {
      hasPinched = true;
      vtarget = closer ? fov - zoomStep : fov + zoomStep;
      if (closer ? fov <= baseFOV : fov < baseFOV) OnPinched(fov);
    }
    vtarget = std::clamp(vtarget, minFOV, maxFOV);
  }
  const auto ends = [](const Touch& finger) { return finger.phase == TouchPhase::Ended; };
  if (hasPinched && GameOption::instance && (ends(fingers[0]) || ends(fingers[1])))
    GameOption::instance->SetCameraFOV(fov);
}

Vec3 HeroCamera::GetChatMovePos() const {
  if (!isOpenChat || !GameOption::instance) return Vec3(0);
  const GameOption& options = *GameOption::instance;
  // If GetChangeCameraDis returns 50, the camera moves aside by 50 * 0.01 * 2 + 0.5 = 1.5.
  return -right * (options.GetChangeCameraDis(options.GetCameraFOV()) * 0.01f * 2 + 0.5f);
}

void HeroCamera::OnShake(int frames, float power, bool onlyUpDown) {
  StartRoutine(Shake(frames, power, onlyUpDown));
}

// Each step of the shake runs after the camera has followed its hero in this frame.
Routine HeroCamera::Shake(int frames, float power, bool onlyUpDown) {
  // Offsets start from this fixed position, so they don't add up from frame to frame.
  const Vec3 start = Object().Position();
  for (int i = 0; i <= frames; ++i) {
    Vec3 offset = RandomInUnitSphere() * power;
    if (onlyUpDown) offset.y = 0;
    Object().SetPosition(start + offset);
    co_await NextFrame();
  }
}

void HeroCamera::PrepareCriticalMove() {
  cameraMoveAni = Object().GetOrAdd<Animator>();
  cameraMoveAni->SetStates(
      LoadAssetAs<StateMachine>("Model/DirectCamera/DirectCameraTitle/Critical_Camera_Controller"));
}

void HeroCamera::CriticalCamera() {
  // Does nothing without PrepareCriticalMove, or while the last jolt still runs.
  if (!Object().Shown() || !cameraMoveAni || criticalMove.Running()) return;
  cameraMoveAni->Set("OnCritical", true);
  cameraMoveAni->Play("Critical_Camera");
  criticalMove = StartRoutine(EndCriticalCamera());
}

Routine HeroCamera::EndCriticalCamera() {
  co_await Seconds(cameraMoveAni->Length());
  cameraMoveAni->Set("OnCritical", false);
  cameraMoveAni->Play("Normal");
}

void HeroCamera::ZoomOnHighlight(bool zoomIn) {
  // Stop the old routine, or two of them would pull the same field of view in different
  // directions.
  highlight.Stop();
  highlight = StartRoutine(Highlight(zoomIn));
}

// Zooms faster and faster, up to the limit for highlights.
Routine HeroCamera::Highlight(bool zoomIn) {
  constexpr float nearest = 20, speed = 5, in = 30, out = 50;
  const Ref<Camera> camera = Camera::Main();
  // The span is fixed at the start. From 50 degrees it is 30, so frames of 0.02 seconds subtract
  // 3, 6, 9 and so on: 47, 41, 32, then the limit of 30. At 20 degrees or less, the loop doesn't
  // run.
  const float span = camera->fieldOfView - nearest;
  for (float passed = 0; passed < span;) {
    passed += span * Time().delta * speed;
    float& fov = camera->fieldOfView;
    fov += zoomIn ? -passed : passed;
    if (fov < in || fov > out) fov = zoomIn ? in : out;
    co_await NextFrame();
  }
}
