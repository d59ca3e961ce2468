#pragma once
#include <optional>

#include "engine/physics/collider.h"
#include "engine/scene/layer_mask.h"

// Metres a second squared. Bodies know no forces: who falls does so by this.
inline constexpr Vec3 gravity{0, -9.81f, 0};

struct Ray {
  Vec3 origin;
  Vec3 direction;
  float length = 1000;
};

class Camera;
// What the camera sees at that pixel, from its near plane on.
Ray ScreenRay(const Camera& camera, Vec2 pixel, float length = 1000);

struct RayHit {
  Ref<Collider> collider;
  Vec3 point;
  Vec3 normal;
  float distance = 0;
};

// The nearest collider that the ray meets, triggers too, wherever it stands now. A ray doesn't see what it
// starts in.
std::optional<RayHit> CastRay(const Ray& ray, LayerMask layers = LayerMask::All());
// Tests one collider alone.
std::optional<RayHit> CastRay(const Ray& ray, const Collider& collider);

// Objects of two layers that don't meet have no contacts and let one another through. All meet at first.
void SetLayersMeet(int layer, int other, bool meet);
bool LayersMeet(int layer, int other);

// Finds all contacts and tells of them, for the frame loop.
void StepPhysics();
