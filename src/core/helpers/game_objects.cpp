/*
 * Creates named objects below a parent, and resets an object's pose relative to its parent.
 */
#include "core/helpers/game_objects.h"

#include "engine/scene/scene.h"

void CommonMethod::ResetTransfrom(SceneObject& object) {
  object.SetLocalPosition(Vec3(0));
  object.SetLocalRotation(noRotation);
  object.SetLocalScale(Vec3(1));
}

SceneObject& CommonMethod::CreateGameObject(std::string name, Ref<SceneObject> parent) {
  return NewObject(std::move(name), parent);
}
