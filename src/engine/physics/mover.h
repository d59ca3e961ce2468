#pragma once
#include "engine/physics/collider.h"
#include "engine/scene/layer_mask.h"

struct PlacedCollider;

// An upright capsule that walks. It slides along solids, and stays on the ground.
class Mover : public Collider {
 public:
  static void Describe(Kind<Mover>& kind);

  // Moves the object. Solids can make the way shorter.
  void Move(const Vec3& way);
  // Returns true if the last move ended on the ground.
  bool OnGround() const { return onGround; }

  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;
  Quat Turn() const override { return noRotation; }

  float radius = 0.5f;
  float height = 2; // includes both round ends
  float slopeLimit = 45; // degrees; steeper ground counts as a wall
  LayerMask passes; // layers through which the mover can walk, although they have contacts

 private:
  // Returns the nearest position without overlaps, and stores whether the mover stands on something.
  Vec3 PushOut(Vec3 place, const std::vector<const PlacedCollider*>& obstacles);

  bool onGround = false;
};
