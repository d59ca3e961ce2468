#pragma once
#include "engine/physics/physics.h"

class Mover;

// Returns the map's surface straight below the point. Rays don't hit hidden objects.
std::optional<RayHit> CastRayDown(const Vec3& from, float reach = 100);
// Returns false for a body that has fallen through the map, or off its edge.
bool IsOverGround(const Mover& body);
