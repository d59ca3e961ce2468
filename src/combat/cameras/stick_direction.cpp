/*
 * Rotates the stick's vector by the action camera's yaw, or by zero if there is no such camera.
 */
#include "combat/cameras/stick_direction.h"

#include "combat/cameras/main_camera_manager.h"

Vec2 TurnedWithActionCamera(Vec2 stick) {
  const float yaw = MainCameraManager::instance ? MainCameraManager::instance->GetAngleY() : 0;
  const Vec3 turned = FromEuler({0, yaw, 0}) * Vec3(stick.x, 0, stick.y);
  return {turned.x, turned.z};
}
