#pragma once
#include "engine/scene/object.h"

class SpacialDirectCamera;

// The cut-in camera of a special skill, below the hero and switched off. None when the skill has none.
Ref<SpacialDirectCamera> MakeSpecialCamera(std::int32_t skillId, SceneObject& hero);
