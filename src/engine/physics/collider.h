#pragma once
#include <memory>
#include <vector>

#include "engine/scene/object.h"

class btCollisionShape;

NAMED_ENUM(Axis, int, X, Y, Z)

// A shape that can touch others. It is solid, or a trigger that others can pass through. While two colliders
// overlap, the contact hooks of both objects run, and receive the other collider. For solids, they also run
// on the object above that has the Body. All fields may change at any time.
class Collider : public Component {
 public:
  static void Describe(Kind<Collider>& kind);

  // Lets the two colliders pass through each other, or ends this.
  void Ignore(Collider& other, bool ignore = true);
  bool Ignores(const Collider& other) const;

  Vec3 Center() const { return Object().ToWorld(center); }
  // Returns the size in world units, which includes the object's scale.
  virtual Vec3 Measures() const = 0;
  virtual std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const = 0;
  virtual Quat Turn() const { return Object().Rotation(); }

  void OnShown(bool shown) override;
  void OnDisable() override;

  bool trigger = false;
  Vec3 center{0};

 protected:
  Vec3 MeasureCapsule(float radius, float height, Axis direction) const;
  static std::unique_ptr<btCollisionShape> MakeCapsule(const Vec3& measures);

 private:
  friend class PhysicsWorld;
  std::vector<Ref<Collider>> ignored;
  int place = -1; // index in the physics world while the object is shown, otherwise -1
};

class SphereCollider : public Collider {
 public:
  static void Describe(Kind<SphereCollider>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;

  float radius = 0.5f;
};

class CapsuleCollider : public Collider {
 public:
  static void Describe(Kind<CapsuleCollider>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;

  float radius = 0.5f;
  float height = 2; // includes both round ends
  Axis direction = Axis::Y;
};

class BoxCollider : public Collider {
 public:
  static void Describe(Kind<BoxCollider>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;

  Vec3 size{1};
};

// A part of the map. It blocks movers and rays, and units can walk on it. It has no contacts. Without points
// it is a box, or a flat plane if its height is 0.
class MapSurface : public Collider {
 public:
  static void Describe(Kind<MapSurface>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;
  // Returns the corners in world coordinates, three for each triangle.
  std::vector<Vec3> Triangles() const;
  void OnShown(bool shown) override;
  void OnEnable() override;
  void OnDisable() override;

  Vec3 size{1, 0, 1};
  std::vector<Vec3> points;
  // Three indices of points for each triangle; empty: the points are the outline of one flat face.
  std::vector<int> triangles;
  bool navigation = true; // part of the navigation mesh
  int area = 0; // area in the navigation mesh, 0 to 15; negative: nobody can walk here

 private:
  std::vector<Vec3> LocalTriangles() const;
};

// Combines the colliders on and below its object into one body. They have no contacts with each other. The
// body's object is notified of all their contacts with other solids.
class Body : public Component {
 public:
  static void Describe(Kind<Body>& kind) { kind.Name("body"); }
};
