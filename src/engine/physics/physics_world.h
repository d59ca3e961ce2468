#pragma once
#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <BulletCollision/CollisionDispatch/btCollisionObject.h>
#include <BulletCollision/CollisionShapes/btCollisionShape.h>

#include <array>
#include <unordered_map>
#include <vector>

#include "engine/physics/physics.h"

inline btVector3 ToBullet(const Vec3& v) {
  return {v.x, v.y, v.z};
}
inline Vec3 FromBullet(const btVector3& v) {
  return {v.x(), v.y(), v.z()};
}

// A collider's copy in the physics library. Follow updates it from the collider and its object.
struct PlacedCollider {
  PlacedCollider(Collider& collider, btDbvt& tree) : collider(collider), tree(tree) {
    object.setUserPointer(this);
  }
  // Returns true if the collider has moved or changed since the last call.
  bool Follow();
  bool Seen() const; // returns true if rays can hit it: enabled, and not destroyed in this frame

  Collider& collider; // removed from the physics world before it is destroyed
  btCollisionObject object;
  btDbvt& tree; // belongs to the physics world
  btDbvtNode* leaf = nullptr;
  // Identifies the collider; a new one is given when the collider's contacts are cleared.
  std::uint32_t number = 0;

 private:
  std::unique_ptr<btCollisionShape> shape;
  Vec3 center{0}, measures{-1};
  Quat rotation = noRotation;
};

// A solid that overlaps a mover, and the shortest way out of it.
struct Overlap {
  Vec3 normal;
  float depth = 0;
};

// All colliders of the scene, in trees that can be searched by position.
class PhysicsWorld {
 public:
  static PhysicsWorld& Get();

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void ForgetContacts(const Collider& collider);
  void Follow(const Collider& collider);
  void FollowAll(LayerMask layers);
  void Step();

  std::optional<RayHit> CastRay(const Ray& ray, LayerMask layers);
  std::optional<RayHit> CastRay(const Ray& ray, const Collider& collider);

  // Returns the height of the highest map surface near that point. Uses the last known
  // positions of the surfaces.
  std::optional<float> SurfaceHeight(const Vec3& point, float within) const;

  // Returns the solids that could block a mover on its way, or within the distance `around`. Uses the
  // positions from the last step or ray.
  std::vector<const PlacedCollider*> Obstacles(const Collider& mover, const Vec3& from, const Vec3& to,
                                               float around) const;
  // Returns the deepest overlap that the mover would have at that position.
  std::optional<Overlap> Deepest(const Collider& mover, const Vec3& center,
                                 const std::vector<const PlacedCollider*>& obstacles) const;

 private:
  // Two colliders that touch now. `first` has the lower number.
  struct Touching {
    std::uint64_t numbers;
    const PlacedCollider *first, *second;
  };
  struct Contact {
    // Both colliders' numbers: the first one's in the upper 32 bits, the second one's in the lower 32 bits.
    std::uint64_t numbers;
    Ref<Collider> first, second;
    bool trigger; // whether one of them was a trigger when the contact started
    bool told; // runs hooks; false if both colliders belong to the same body
  };
  enum class Change { Enter, Stay, Exit, Unheard };
  // Components of the objects whose hooks ran in this step. Stored, because a crowd has thousands of contacts
  // between few objects.
  using Listeners = std::unordered_map<const SceneObject*, std::vector<Ref<Component>>>;

  void Follow(PlacedCollider& placed);
  std::vector<Touching> FindTouching();
  static Contact Begin(const Touching& pair);
  bool Stands(const Contact& contact) const;
  void CallListeners(const Contact& contact, Change change, Listeners& listeners) const;

  std::vector<std::unique_ptr<PlacedCollider>> all;
  btDbvt surfaces, others;
  std::vector<Contact> contacts; // sorted by their numbers
  std::uint32_t lastNumber = 0;
};
