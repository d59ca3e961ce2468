#include "core/effects/billboard.h"

#include "core/cameras/camera_manager.h"
#include "core/cameras/main_camera_manager.h"
#include "core/global_util.h"

COMPONENT(Billboard1);

void Billboard1::Describe(Kind<Billboard1>& kind) {
  kind.Member("axis", &Billboard1::axis);
}

void Billboard1::OnStart() {
  Ref<Camera> camera = Camera::Main();
  if (GlobalUtil::GetUseFreeCamera() && MainCameraManager::instance) {
    camera = MainCameraManager::instance->GetMainCamera();
  } else if (CameraManager::instance) {
    camera = CameraManager::instance->Object().Get<Camera>();
  }
  if (camera) target_camera = camera->Object();
}

void Billboard1::OnFrame() {
  if (!target_camera) return;
  const Quat look = LookRotation(Object().Position() - target_camera->Position(), prev_look);
  if (look == prev_look) return;
  prev_look = look;
  const Vec3 angles = ToEuler(look);
  const Vec3 turned = axis == eAxis::X   ? Vec3(angles.x, 0, 0)
                      : axis == eAxis::Y ? Vec3(0, angles.y, 0)
                      : axis == eAxis::Z ? Vec3(0, 0, angles.z)
                                         : angles;
  Object().SetEuler(turned);
}
