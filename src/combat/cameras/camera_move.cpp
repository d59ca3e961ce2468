/*
 * Casts a ray from the camera's focus to its usual place in each frame, and moves `cameraSpot` to
 * the wall that the ray hits. If nothing is hit, Retreat eases the spot back to `originCamPos`.
 * OnCreate has to find "Camera_Pos", or OnFrame does nothing.
 */
#include "combat/cameras/camera_move.h"

#include "combat/cameras/main_camera_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/physics/physics.h"

COMPONENT(CameraMove);

namespace {

constexpr float speed = 10;
constexpr float almost = 0.1f; // metres; at this distance from its goal, the camera jumps there

} // namespace

void CameraMove::Describe(Kind<CameraMove>& kind) {
  // Run after the hero cameras, so that the ray starts where the focus is in this frame.
  kind.Order(HeroCamera::frameOrder + 1);
  kind.Member("originCamPos", &CameraMove::originCamPos);
  kind.Member("originCamRot", &CameraMove::originCamRot);
  kind.Member("isActivate", &CameraMove::isActivate);
}

void CameraMove::OnCreate() {
  Object().SetLocalPosition({0, 0.75f, 0});
  Object().SetLocalEuler(originCamRot);
  cameraSpot = Object().Find("Camera_Pos");
}

void CameraMove::OnFrame() {
  if (!isActivate || !cameraSpot) return;
  const Vec3 eye = Object().Position();
  const Vec3 way = Object().Up() * originCamPos.y + Object().Forward() * originCamPos.z;
  const auto hit = CastRay({eye, glm::normalize(way), glm::length(way)});
  // A hit on a layer other than "MMO_Map_Collider" leaves the spot where it is.
  if (!hit) {
    Retreat();
  } else if (hit->collider->Object().layer == LayerNamed("MMO_Map_Collider")) {
    const Vec3 now = cameraSpot->Position();
    const bool isFar = std::abs(now.z - hit->point.z) > almost;
    cameraSpot->SetPosition(Blend(now, hit->point, isFar ? speed * Time().delta : 1));
  }
  // Disable the blur while the camera is near, or the hero himself would be blurred.
  const auto camera = MainCameraManager::instance;
  if (camera && GameOption::instance->graphicsOption == 2)
    camera->EnableDepthOfField(std::abs(cameraSpot->LocalPosition().z) >= 3);
}

void CameraMove::Retreat() {
  const Vec3 now = cameraSpot->LocalPosition();
  // Only the depth counts here. A frame of 0.02 seconds covers 0.2 of the way.
  const bool isFar = std::abs(now.z - originCamPos.z) > almost;
  cameraSpot->SetLocalPosition(Blend(now, originCamPos, isFar ? speed * Time().delta : 1));
}
