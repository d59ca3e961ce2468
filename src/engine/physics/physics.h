#pragma once
#include <optional>

#include "engine/physics/collider.h"
#include "engine/scene/layer_mask.h"

// Metres per second squared. There are no forces: code that lets an object fall uses this value.
inline constexpr Vec3 gravity{0, -9.81f, 0};

struct Ray {
  Vec3 origin;
  Vec3 direction;
  float length = 1000;
};

class Camera;
// Returns the ray from the camera's near plane through that pixel.
Ray ScreenRay(const Camera& camera, Vec2 pixel, float length = 1000);

struct RayHit {
  Ref<Collider> collider;
  Vec3 point;
  Vec3 normal;
  float distance = 0;
};

// Returns the nearest collider on the ray, at its present position. Triggers count, too. Ignores colliders in
// which the ray starts.
std::optional<RayHit> CastRay(const Ray& ray, LayerMask layers = LayerMask::All());
// Tests only this collider.
std::optional<RayHit> CastRay(const Ray& ray, const Collider& collider);

// Sets whether objects of two layers have contacts. Without contacts, they can pass through each other. At
// first, all layers have contacts.
void SetLayersMeet(int layer, int other, bool meet);
bool LayersMeet(int layer, int other);

// Called by the frame loop. Finds all contacts, and runs their hooks.
void StepPhysics();
