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

// A collider as the library knows it. The fields of the collider and its object lead; this follows them.
struct PlacedCollider {
  PlacedCollider(Collider& collider, btDbvt& tree) : collider(collider), tree(tree) {
    object.setUserPointer(this);
  }
  // True when it has moved or changed since the last time.
  bool Follow();
  bool Seen() const; // by rays: switched on, and not destroyed in this frame

  Collider& collider; // leaves the world before it goes
  btCollisionObject object;
  btDbvt& tree; // of the world that owns this
  btDbvtNode* leaf = nullptr;
  std::uint32_t number = 0; // another one each time that its contacts are forgotten

 private:
  std::unique_ptr<btCollisionShape> shape;
  Vec3 center{0}, measures{-1};
  Quat rotation = noRotation;
};

// Something solid that a mover stands in, and the way out of it.
struct Overlap {
  Vec3 normal;
  float depth = 0;
};

// All colliders of the scene, in trees that are searched by space.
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

  // The highest surface of the map above or below a point, where it was followed last.
  std::optional<float> SurfaceHeight(const Vec3& point, float within) const;

  // What could be in the way of a mover between two places, or so far around it, as it stood at the last step
  // or ray.
  std::vector<const PlacedCollider*> Obstacles(const Collider& mover, const Vec3& from, const Vec3& to,
                                               float around) const;
  // The worst that the mover would be in if it stood there.
  std::optional<Overlap> Deepest(const Collider& mover, const Vec3& center,
                                 const std::vector<const PlacedCollider*>& obstacles) const;

 private:
  // Two colliders that touch now; the first has the lower number.
  struct Touching {
    std::uint64_t numbers;
    const PlacedCollider *first, *second;
  };
  struct Contact {
    std::uint64_t numbers; // the first's in the upper half
    Ref<Collider> first, second;
    bool trigger; // as it began
    bool told; // not among the colliders of one body
  };
  enum class Change { Enter, Stay, Exit, Unheard };
  // The components of the objects that have been told something in this step: a crowd has thousands of
  // contacts among few objects.
  using Listeners = std::unordered_map<const SceneObject*, std::vector<Ref<Component>>>;

  void Follow(PlacedCollider& placed);
  std::vector<Touching> FindTouching();
  static Contact Begin(const Touching& pair);
  bool Stands(const Contact& contact) const;
  void CallListeners(const Contact& contact, Change change, Listeners& listeners) const;

  std::vector<std::unique_ptr<PlacedCollider>> all;
  btDbvt surfaces, others;
  std::vector<Contact> contacts; // in the order of their numbers
  std::uint32_t lastNumber = 0;
};
