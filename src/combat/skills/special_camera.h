#pragma once
#include "engine/scene/object.h"

class SpacialDirectCamera;

// The folder of a class's cameras; "" for a class without.
std::string GetSpecialSkillCameraPath(std::int32_t jobType);
// The cut-in camera of a special skill, below the hero and switched off. None when the skill has none.
Ref<SpacialDirectCamera> MakeSpecialCamera(std::int32_t skillId, SceneObject& hero);
