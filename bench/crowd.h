#pragma once
#include <vector>

#include "engine/scene/object.h"

// 500 jointed figures that walk over a plain, play their clips and watch for one another: most go by the
// navigation mesh, every fifth moves by hand. They are gone with Lifecycle::EndAll.
std::vector<Ref<SceneObject>> MakeCrowd();
