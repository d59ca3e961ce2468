#pragma once
#include "engine/scene/object.h"

class SpacialDirectCamera;

// Returns the folder with the cameras of a class, or "" if it has none.
std::string GetSpecialSkillCameraPath(std::int32_t jobType);
// Creates the camera for the cinematic of a special skill. The camera is below the hero, and hidden at first.
// Returns null if the skill has none.
Ref<SpacialDirectCamera> MakeSpecialCamera(std::int32_t skillId, SceneObject& hero);
