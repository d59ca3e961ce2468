#pragma once
#include "engine/physics/physics.h"

class Mover;

// The map's surface straight below the point. Rays miss what is hidden.
std::optional<RayHit> CastRayDown(const Vec3& from, float reach = 100);
// False for a body that has fallen through the map, or off it.
bool IsOverGround(const Mover& body);
