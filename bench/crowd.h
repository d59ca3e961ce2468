#pragma once
#include <vector>

#include "engine/scene/object.h"

// 500 jointed figures that walk over a plain, play their clips and avoid one another. Every fifth moves by
// hand, the others by the navigation mesh. Lifecycle::EndAll removes them.
std::vector<Ref<SceneObject>> MakeCrowd();
