#pragma once
#include "engine/scene/object.h"

// Hides an object for a scene or menu, or shows it again. Several may hide the same object: it stays hidden
// until none of them hides it any more. Does nothing if the object is null.
void SetHiddenBy(const Component& hider, Ref<SceneObject> object, bool hidden);
