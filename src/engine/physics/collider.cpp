/*
 * Describes the collider components and turns them into Bullet shapes. Measures gives an object's
 * size with its scale, and MakeShape builds the shape from those numbers without reading the scale
 * again, so each pair must agree on what x, y and z mean. A collider is in the physics world while
 * its object is shown; disabling it doesn't take it out. Map surfaces also supply their triangles
 * in world coordinates, and make the navigation mesh out of date when they are shown, hidden,
 * enabled or disabled.
 */
#include "engine/physics/collider.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>

#include <algorithm>

#include "engine/physics/navigation.h"
#include "engine/physics/physics_world.h"

COMPONENT(SphereCollider);
COMPONENT(CapsuleCollider);
COMPONENT(BoxCollider);
COMPONENT(MapSurface);
COMPONENT(Body);

namespace {

constexpr float leastSize = 0.001f;

struct TriangleList : btTriangleMesh {
  explicit TriangleList(const std::vector<Vec3>& corners) {
    // An incomplete triangle at the end is left out: 7 corners give two triangles. The sum `i + 2`
    // also works for an empty list, where `size() - 2` would wrap around.
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
      addTriangle(ToBullet(corners[i]), ToBullet(corners[i + 1]), ToBullet(corners[i + 2]));
    }
  }
};

// Triangles as a shape of the library. The shape refers to the list of triangles, which is therefore
// the first base class.
struct MeshShape : private TriangleList, public btBvhTriangleMeshShape {
  // Bullet builds its search tree over the triangles in this constructor, so the list must be
  // filled before.
  explicit MeshShape(const std::vector<Vec3>& corners)
      : TriangleList(corners), btBvhTriangleMeshShape(this, true) {}
  // Both base classes bring their own operator new, which would be ambiguous without this one.
  BT_DECLARE_ALIGNED_ALLOCATOR();
};

std::vector<Vec3> BoxTriangles(const Vec3& size) {
  // Six faces of two triangles each. In the number of a corner, bit 0 stands for x, 1 for y and 2 for z.
  constexpr int corners[] = {2, 6, 7, 2, 7, 3, 0, 1, 5, 0, 5, 4, 0, 2, 3, 0, 3, 1,
                             4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5};
  std::vector<Vec3> triangles;
  // A flat box is only its top face: the first six corners all have bit 1 set, and their order
  // makes the triangles face up.
  const int count = size.y == 0 ? 6 : 36;
  for (int i = 0; i < count; ++i) {
    const int corner = corners[i];
    // With size (2, 4, 6), corner 6 has the bits x 0, y 1, z 1 and becomes (-1, 2, 3).
    triangles.push_back(size * (Vec3(corner & 1, (corner >> 1) & 1, corner >> 2) - 0.5f));
  }
  return triangles;
}

} // namespace

void Collider::Describe(Kind<Collider>& kind) {
  kind.Member("trigger", &Collider::trigger);
  kind.Member("center", &Collider::center);
}

// Stores the pair in both lists, which Ignores depends on. The old entry is removed first, so that
// repeated calls add no duplicates; references to colliders that are gone leave the lists too.
void Collider::Ignore(Collider& other, bool ignore) {
  const auto change = [ignore](Collider& one, Collider& two) {
    std::erase_if(one.ignored, [&two](const Ref<Collider>& known) { return !known || known == Ref(two); });
    if (ignore) one.ignored.emplace_back(two);
  };
  change(*this, other);
  change(other, *this);
}

bool Collider::Ignores(const Collider& other) const {
  // Either list can answer, so the shorter one is searched: with 1 and 200 entries, one comparison
  // is enough.
  const bool isShorter = ignored.size() <= other.ignored.size();
  const auto& list = isShorter ? ignored : other.ignored;
  const Collider* wanted = isShorter ? &other : this;
  return std::any_of(list.begin(), list.end(),
                     [wanted](const Ref<Collider>& known) { return known.Get() == wanted; });
}

void Collider::OnShown(bool shown) {
  if (shown) {
    PhysicsWorld::Get().Add(*this);
  } else if (place >= 0) {
    PhysicsWorld::Get().Remove(*this);
  }
}

// Only ends the contacts. The place in the world stays, because it depends on whether the object
// is shown.
void Collider::OnDisable() {
  PhysicsWorld::Get().ForgetContacts(*this);
}

// Returns radius, length between the round ends, and axis.
Vec3 Collider::MeasureCapsule(float radius, float height, Axis direction) const {
  const Vec3 scale = glm::abs(Object().Scale());
  const int axis = static_cast<int>(direction);
  // The two axes across the capsule decide its width. With radius 0.5, height 2, direction Y and
  // scale (2, 1, 1), the radius becomes 1, and no length is left between the round ends: the
  // capsule is a sphere.
  const float wide = std::max(radius * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]), leastSize);
  return {wide, std::max(height * scale[axis] - 2 * wide, 0.0f), static_cast<float>(axis)};
}

std::unique_ptr<btCollisionShape> Collider::MakeCapsule(const Vec3& measures) {
  // Expects the numbers in the order of MeasureCapsule; z holds the axis.
  switch (static_cast<Axis>(measures.z)) {
    case Axis::X:
      return std::make_unique<btCapsuleShapeX>(measures.x, measures.y);
    case Axis::Z:
      return std::make_unique<btCapsuleShapeZ>(measures.x, measures.y);
    default:
      return std::make_unique<btCapsuleShape>(measures.x, measures.y);
  }
}

void SphereCollider::Describe(Kind<SphereCollider>& kind) {
  kind.Extends<Collider>();
  kind.Name("sphereCollider");
  kind.Member("radius", &SphereCollider::radius);
}

Vec3 SphereCollider::Measures() const {
  const Vec3 scale = glm::abs(Object().Scale());
  // A sphere can't be stretched, so the largest scale counts: radius 0.5 with scale (1, 3, 2)
  // gives 1.5.
  return Vec3(std::max(radius * std::max({scale.x, scale.y, scale.z}), leastSize));
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(const Vec3& measures) const {
  return std::make_unique<btSphereShape>(measures.x);
}

void CapsuleCollider::Describe(Kind<CapsuleCollider>& kind) {
  kind.Extends<Collider>();
  kind.Name("capsuleCollider");
  kind.Member("radius", &CapsuleCollider::radius);
  kind.Member("height", &CapsuleCollider::height);
  kind.Member("direction", &CapsuleCollider::direction);
}

Vec3 CapsuleCollider::Measures() const {
  return MeasureCapsule(radius, height, direction);
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(const Vec3& measures) const {
  return MakeCapsule(measures);
}

void BoxCollider::Describe(Kind<BoxCollider>& kind) {
  kind.Extends<Collider>();
  kind.Name("boxCollider");
  kind.Member("size", &BoxCollider::size);
}

Vec3 BoxCollider::Measures() const {
  return glm::max(glm::abs(Object().Scale() * size), leastSize);
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(const Vec3& measures) const {
  // Bullet wants half of the size, measured from the center.
  return std::make_unique<btBoxShape>(ToBullet(measures / 2.0f));
}

void MapSurface::Describe(Kind<MapSurface>& kind) {
  kind.Extends<Collider>();
  kind.Name("surface");
  kind.Member("size", &MapSurface::size);
  kind.Member("points", &MapSurface::points);
  kind.Member("triangles", &MapSurface::triangles);
  kind.Member("navigation", &MapSurface::navigation);
  kind.Member("area", &MapSurface::area);
}

void MapSurface::OnShown(bool shown) {
  Collider::OnShown(shown);
  if (navigation) ForgetNavigationMesh();
}

void MapSurface::OnEnable() {
  if (navigation) ForgetNavigationMesh();
}

void MapSurface::OnDisable() {
  if (navigation) ForgetNavigationMesh();
}

Vec3 MapSurface::Measures() const {
  // Only the scale, with its sign, so that MakeShape can also mirror the points.
  return Object().Scale();
}

std::vector<Vec3> MapSurface::LocalTriangles() const {
  if (points.size() < 3) return BoxTriangles(size);
  std::vector<Vec3> corners;
  if (triangles.size() < 3) {
    // Makes a fan around the first point: four points give the triangles 0 1 2 and 0 2 3. This
    // fits convex outlines.
    for (std::size_t i = 2; i < points.size(); ++i) {
      for (const std::size_t corner : {std::size_t{0}, i - 1, i}) corners.push_back(points[corner]);
    }
    return corners;
  }
  for (const int corner : triangles) {
    // A negative index becomes a huge number here, so it ends up at the last point like any other
    // index that is too large.
    const auto index = static_cast<std::size_t>(corner);
    corners.push_back(index < points.size() ? points[index] : points.back());
  }
  corners.resize(corners.size() / 3 * 3);
  return corners;
}

std::unique_ptr<btCollisionShape> MapSurface::MakeShape(const Vec3& scale) const {
  // A box with height gets Bullet's simple shape; flat planes and points need triangles.
  if (points.size() < 3 && size.y != 0) {
    return std::make_unique<btBoxShape>(ToBullet(glm::max(glm::abs(scale * size) / 2.0f, leastSize)));
  }
  std::vector<Vec3> corners = LocalTriangles();
  for (Vec3& corner : corners) corner *= scale;
  return std::make_unique<MeshShape>(corners);
}

std::vector<Vec3> MapSurface::Triangles() const {
  std::vector<Vec3> corners = LocalTriangles();
  for (Vec3& corner : corners) corner = Object().ToWorld(center + corner);
  return corners;
}
