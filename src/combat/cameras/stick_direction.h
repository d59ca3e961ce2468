#pragma once
#include "engine/base/math.h"

// Where the stick points on the ground, when up is away from the action camera.
Vec2 TurnedWithActionCamera(Vec2 stick);
