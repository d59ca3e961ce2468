/*
 * Moves a camera that keeps its starting yaw and sinks as the player zooms in. AllowZoom must run
 * first, because it records the angles that AimAnew restores. SetCameraView or a pinch sets the
 * target depth, Sink approaches it gradually, and Follow subtracts the depth reached from the
 * given point.
 */
#include "combat/cameras/offset_camera.h"

#include "engine/base/game_time.h"

void OffsetCamera::SetHDR(bool isHDR) {
  if (const Ref<Camera> eye = Object().Get<Camera>()) eye->highRange = isHDR;
}

void OffsetCamera::AllowZoom(float fov) {
  joystick = FindJoystick();
  _camera = Camera::Main();
  StartView(fov);
  firstAngle = Object().Euler();
}

float OffsetCamera::SinkingAt(float fov) const {
  constexpr float deepest = 2; // metres by which the camera sinks when the player has zoomed in fully
  if (fov > baseFOV) return 0;
  // With a base of 40 and a minimum of 20, a field of view of 30 gives 2 * (1 - 0.5) = 1 metre.
  // Equal limits would divide by zero, so they give half the depth.
  return deepest * (baseFOV == minFOV ? 0.5f : 1 - (fov - minFOV) / (baseFOV - minFOV));
}

void OffsetCamera::SetCameraView(float fov) {
  vtarget = fov;
  htarget = SinkingAt(fov);
}

void OffsetCamera::EaseZoom() {
  if (PinchZoom()) Sink();
}

void OffsetCamera::Sink() {
  sinkHeight = Blend(sinkHeight, htarget, Time().delta * timeSpeed);
}

void OffsetCamera::Follow(const Vec3& point) {
  constexpr float speed = 1000; // high enough to arrive at once at normal frame rates
  Object().SetPosition(Blend(Object().Position(), point - up * sinkHeight, speed * Time().delta));
}

void OffsetCamera::LookAtHero() {
  if (avatarT) Object().LookAt(avatarT->Position() + up * 0.5f);
}

void OffsetCamera::AimAnew() {
  if (sinkHeightAtTurn == sinkHeight) return;
  sinkHeightAtTurn = sinkHeight;
  LookAtHero();
  // Only the new pitch is kept; yaw and roll return to their starting values.
  Object().SetEuler({Object().Euler().x, firstAngle.y, firstAngle.z});
}
