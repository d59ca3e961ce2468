#pragma once
#include <string>

#include "engine/scene/object.h"

namespace CommonMethod {

// Puts the object at its parent's position, unrotated and in full size.
void ResetTransfrom(SceneObject& object);
SceneObject& CreateGameObject(std::string name, Ref<SceneObject> parent);

} // namespace CommonMethod
