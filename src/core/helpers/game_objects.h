#pragma once
#include <string>

#include "engine/scene/object.h"

namespace CommonMethod {

// Moves the object to its parent's position, without rotation and at full size.
void ResetTransfrom(SceneObject& object);
SceneObject& CreateGameObject(std::string name, Ref<SceneObject> parent);

} // namespace CommonMethod
