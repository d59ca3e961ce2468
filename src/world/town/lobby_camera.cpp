/*
 * Moves the camera in each frame to the hero's position plus the offset that Init() measured, or
 * to another object while the target view is on. `isFieldLobby` chooses between two ways of
 * working: in a field lobby the camera zooms and aims anew in each frame, elsewhere it only blends
 * towards a stored rotation. HighlightZoom changes the field of view in a routine of its own, over
 * several frames.
 */
#include "world/town/lobby_camera.h"

#include <algorithm>

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "world/windows/ui_world_map.h"

COMPONENT(Camera_Test);

void Camera_Test::Describe(Kind<Camera_Test>& kind) {
  kind.Extends<HeroCamera>();
  kind.Member("unit", &Camera_Test::avatarT);
  kind.Member("staticCameraPosition", &Camera_Test::staticCameraPosition);
  kind.Member("distanceBetweenCamAndStartPos", &Camera_Test::distanceBetweenCamAndStartPos);
  kind.Operation("TargetViewEnter", &Camera_Test::TargetViewEnter);
  kind.Operation("TargetViewExit", &Camera_Test::TargetViewExit);
}

Camera_Test::Camera_Test() {
  timeSpeed = 10;
}

void Camera_Test::OnStart() {
  TakeZoomBounds();
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Must be set before Init(), which reads it.
  isFieldLobby = scene != E_SceneType::PRIVATELOBBY && scene != E_SceneType::GUILDLOBBY;
  if (avatarT) {
    if (UI_WorldMap::instance) UI_WorldMap::instance->Initialize();
    Init(avatarT);
    isOpenChat = false;
  }
  SetHDR(StoredHDR());
}

void Camera_Test::Init(const Ref<SceneObject>& target) {
  avatarT = target;
  const Vec3 hero = target->Position(), way = hero - Object().Position();
  LogMgr::Log(LogEnum::Default, "({}, {}, {})", way.x, way.y, way.z);
  if (staticCameraPosition) Object().SetPosition(hero + distanceBetweenCamAndStartPos);
  // Measured after the possible move above, so that the camera keeps the new distance.
  relativePos = Object().Position() - hero;
  relativeRot = Object().Rotation();
  if (!isFieldLobby) return;
  LookAtHero();
  AllowZoom(StoredFov());
}

void Camera_Test::TargetViewEnter(Ref<SceneObject> target) {
  // FindPlace and OnFrame read `target` in each frame, so it must exist until TargetViewExit.
  isTargetView = true;
  targetView = target;
}

Vec3 Camera_Test::GetChatMovePos() const {
  if (!isOpenChat || GlobalUtil::GetCheckWorldmap()) return HeroCamera::GetChatMovePos();
  return right * (isTargetView ? -0.5f : -1.0f);
}

// Returns the camera's next position. If the chat is open, the position is shifted, because the chat covers a
// part of the screen.
Vec3 Camera_Test::FindPlace() const {
  if (!isTargetView) return avatarT->Position() + relativePos + GetChatMovePos();
  // The shift is added before the conversion, so it is in the parent's space.
  const Vec3 local = targetView->LocalPosition() + GetChatMovePos();
  const Ref<SceneObject> parent = targetView->Parent();
  return parent ? parent->ToWorld(local) : local;
}

void Camera_Test::OnFrame() {
  if (!avatarT) return;
  const Vec3 place = FindPlace();
  if (isFieldLobby) EaseZoom();
  Follow(place);
  if (isFieldLobby) return AimAnew();
  const Quat wanted = isTargetView ? targetView->Rotation() : relativeRot;
  // A frame of 0.02 s gives a factor of 0.1, so the turn slows down towards its end.
  Object().SetRotation(Blend(Object().Rotation(), wanted, Time().delta * 5));
}

void Camera_Test::HighlightZoom(bool isZoom) {
  if (!isFieldLobby) return;
  // Two routines at once would both change the field of view.
  zooming.Stop();
  zooming = StartRoutine(ZoomStepwise(isZoom));
}

Routine Camera_Test::ZoomStepwise(bool isZoom) {
  constexpr float step = 10, speed = 5;
  // Zooming out returns to this value, so a zoom in has to come first.
  if (isZoom) preFov = _camera->fieldOfView;
  const float whole = preFov - minFOV;
  for (float passed = 0; passed < whole;) {
    // `whole` cancels out: the loop takes about 1 / `speed` = 0.2 s for any distance. It doesn't
    // run if `whole` is 0 or less.
    passed += whole * Time().delta * speed;
    float& fov = _camera->fieldOfView;
    vtarget = isZoom ? fov - step : fov + step;
    if (isZoom && fov < minFOV) vtarget = fov = minFOV;
    if (!isZoom && fov > preFov) vtarget = fov = preFov;
    // An open chat lowers the upper limit to `baseFOV`.
    vtarget = std::clamp(vtarget, minFOV, isOpenChat ? baseFOV : maxFOV);
    // For example, from 60 with a target of 50, a frame of 0.02 s blends by 0.2, to 58.
    fov = Blend(fov, vtarget, Time().delta * timeSpeed);
    Sink();
    co_await NextFrame();
  }
}
