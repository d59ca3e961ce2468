#pragma once
#include <memory>
#include <vector>

#include "engine/scene/object.h"

class btCollisionShape;

NAMED_ENUM(Axis, int, X, Y, Z)

// A shape that meets others: solid, or a trigger that lets everything through. While it overlaps another one,
// the contact hooks of both objects run, each with the other collider; those of solids also on the object
// above that carries the body. All fields may change at any time.
class Collider : public Component {
 public:
  static void Describe(Kind<Collider>& kind);

  // The two let one another through from now on, or no longer.
  void Ignore(Collider& other, bool ignore = true);
  bool Ignores(const Collider& other) const;

  Vec3 Center() const { return Object().ToWorld(center); }
  // Its measures in the world, at the scale that its object has.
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
  int place = -1; // in the physics world, while its object is shown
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
  float height = 2; // with both round ends
  Axis direction = Axis::Y;
};

class BoxCollider : public Collider {
 public:
  static void Describe(Kind<BoxCollider>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;

  Vec3 size{1};
};

// A piece of the map: blocks movers, is hit by rays, and units walk on it. It has no contacts. Without points
// it is a box, or a flat plane when its height is 0.
class MapSurface : public Collider {
 public:
  static void Describe(Kind<MapSurface>& kind);
  Vec3 Measures() const override;
  std::unique_ptr<btCollisionShape> MakeShape(const Vec3& measures) const override;
  // Corners in the world, three for each triangle.
  std::vector<Vec3> Triangles() const;
  void OnShown(bool shown) override;
  void OnEnable() override;
  void OnDisable() override;

  Vec3 size{1, 0, 1};
  std::vector<Vec3> points;
  std::vector<int> triangles; // three points each; without any, the points are the outline of one face
  bool navigation = true; // the navigation mesh goes by it
  int area = 0; // of that mesh, 0 to 15; below 0 nobody walks on it

 private:
  std::vector<Vec3> LocalTriangles() const;
};

// Stands on an object whose colliders, its own and those below, are one body: they have no contacts among
// themselves, and the body's object hears of all contacts between them and other solids.
class Body : public Component {
 public:
  static void Describe(Kind<Body>& kind) { kind.Name("body"); }
};
