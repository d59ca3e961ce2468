#pragma once
#include "engine/physics/collider.h"
#include "engine/scene/layer_mask.h"

struct PlacedCollider;

// An upright capsule that walks: it slides along solids and keeps to the ground.
class Mover : public Collider {
 public:
  static void Describe(Kind<Mover>& kind);

  // Moves its object by that much at most.
  void Move(const Vec3& way);
  // Since the last move.
  bool OnGround() const { return onGround; }

  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;
  Quat Turn() const override { return noRotation; }

  float radius = 0.5f;
  float height = 2; // with both round ends
  float slopeLimit = 45; // degrees; what is steeper is a wall
  LayerMask passes; // it walks through these, though their layers meet

 private:
  // Out of all that it would overlap at a place; notes whether it stands on something.
  Vec3 PushOut(Vec3 place, const std::vector<const PlacedCollider*>& obstacles);

  bool onGround = false;
};
