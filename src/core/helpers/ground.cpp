/*
 * Looks for the map's surface with rays that hit only its collider layer.
 */
#include "core/helpers/ground.h"

#include "engine/physics/mover.h"

std::optional<RayHit> CastRayDown(const Vec3& from, float reach) {
  return CastRay({from, -up, reach}, LayerMask::Of("MMO_Map_Collider"));
}

bool IsOverGround(const Mover& body) {
  // Starting 2 above the position still finds ground that the body has sunk into slightly. With
  // the default reach of 100, ground up to 98 below the position counts.
  return body.OnGround() || CastRayDown(body.Object().Position() + up * 2.0f);
}
