#pragma once
#include <cstdint>

#include "engine/base/ref.h"

class SceneObject;

// Makes the figure of a hero for a window. A finger can turn it if `rotates`. Returns null for an unknown
// class.
Ref<SceneObject> CreateCharacter_View(std::int32_t classId, bool rotates);
