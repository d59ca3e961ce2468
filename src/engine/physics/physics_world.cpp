/*
 * Keeps a Bullet object for each collider that has been added, and uses it to find contacts, ray
 * hits and overlaps of movers. The objects are leaves of two trees: one for map surfaces, and one
 * for the others, which alone are tested against each other for contacts. `Follow` fetches a
 * collider's pose and size when a query needs them. `SurfaceHeight`, `Obstacles` and `Deepest`
 * don't do this, and see the places from the last time. `Step` compares the sorted pairs that
 * touch now with those of the step before, and only then runs hooks, which may change the scene.
 */
#include "engine/physics/physics_world.h"

#include <BulletCollision/CollisionDispatch/btCollisionWorld.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConcaveShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

#include <algorithm>

#include "engine/drawing/camera.h"
#include "engine/physics/mover.h"
#include "engine/scene/guard.h"
#include "engine/scene/kind.h"

namespace {

// Colliders within this distance touch, although neither is inside the other.
constexpr float touchDistance = 0.01f;
constexpr float leastOverlap = 0.0005f;
// Distance that an object may move before its place in the tree changes.
constexpr float treeMargin = 0.1f;

btTransform Pose(const Vec3& position, const Quat& rotation = noRotation) {
  return btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w), ToBullet(position));
}

btDbvtVolume BoundsOf(const btCollisionShape& shape, const btTransform& pose) {
  btVector3 low, high;
  shape.getAabb(pose, low, high);
  return btDbvtVolume::FromMM(low, high);
}
// Returns bounds that overlap if the two objects touch.
btDbvtVolume BoundsOf(const btCollisionObject& object) {
  // Each side grows by half of the distance, 5 mm, so two bounds with a gap of up to 10 mm still
  // overlap.
  btDbvtVolume bounds = BoundsOf(*object.getCollisionShape(), object.getWorldTransform());
  bounds.Expand(btVector3(1, 1, 1) * (touchDistance / 2));
  return bounds;
}

// Calls `visit` for the triangles of a mesh inside the bounds, which are in the mesh's coordinates.
template <class Visit>
void ForTrianglesIn(const btDbvtVolume& bounds, const btConcaveShape& mesh, const Visit& visit) {
  struct Triangles : btTriangleCallback {
    explicit Triangles(const Visit& visit) : visit(visit) {}
    void processTriangle(btVector3* corners, int, int) override {
      btTriangleShape triangle(corners[0], corners[1], corners[2]);
      // The default margin would make the triangle thicker, and contacts would begin too early.
      // The triangle lives only during this call, so `visit` must not keep it.
      triangle.setMargin(0);
      visit(triangle);
    }
    const Visit& visit;
  } triangles(visit);
  mesh.processAllTriangles(&triangles, bounds.Mins(), bounds.Maxs());
}

// Serves both kinds of tree queries. The parameters of `visit` decide which `Process` does
// something: one collider for rays and volumes, two for pairs. The other one stays empty.
template <class Visit>
struct Visitor : btDbvt::ICollide {
  explicit Visitor(Visit visit) : visit(std::move(visit)) {}
  void Process(const btDbvtNode* leaf) override {
    if constexpr (std::is_invocable_v<Visit, PlacedCollider&>) visit(Placed(leaf));
  }
  void Process(const btDbvtNode* first, const btDbvtNode* second) override {
    if constexpr (!std::is_invocable_v<Visit, PlacedCollider&>) visit(Placed(first), Placed(second));
  }
  static PlacedCollider& Placed(const btDbvtNode* leaf) { return *static_cast<PlacedCollider*>(leaf->data); }
  Visit visit;
};

// Returns the distance between two convex shapes, which is negative if they overlap. The normal points from
// the second shape to the first. Without `depth`, there is no result for shapes that overlap deeply.
btPointCollector Distance(const btCollisionShape& first, const btTransform& firstPose,
                          const btCollisionShape& second, const btTransform& secondPose,
                          btConvexPenetrationDepthSolver* depth = nullptr) {
  btVoronoiSimplexSolver simplex;
  btGjkPairDetector detector(static_cast<const btConvexShape*>(&first),
                             static_cast<const btConvexShape*>(&second), &simplex, depth);
  btGjkPairDetector::ClosestPointInput input;
  input.m_transformA = firstPose;
  input.m_transformB = secondPose;
  btPointCollector closest;
  detector.getClosestPoints(input, closest, nullptr);
  return closest;
}

// A box, or only its part near a point. Distances to very long boxes, such as the rim of a map, are so
// inexact that movers could get through.
struct NearBox {
  NearBox(const btBoxShape& box, const btTransform& whole, const btVector3& point) : pose(whole) {
    constexpr float reach = 5; // metres
    const btVector3 most = box.getHalfExtentsWithMargin();
    btVector3 low = whole.invXform(point), high = low;
    low -= btVector3(reach, reach, reach);
    high += btVector3(reach, reach, reach);
    for (btVector3* corner : {&low, &high}) {
      // Both corners are clamped to both ends of the box, so the size can't become negative. With
      // a half length of 100 and the point at 30, the part reaches from 25 to 35. With the point
      // at 110, both corners end at 100, and the part is a flat piece of the box's end, which
      // still gives the right distance.
      corner->setMax(-most);
      corner->setMin(most);
    }
    shape = btBoxShape((high - low) / 2);
    pose.setOrigin(whole * ((high + low) / 2));
  }

  btBoxShape shape{btVector3(1, 1, 1)};
  btTransform pose;
};

// A sphere or capsule: everything within a distance of a line.
struct Round {
  Vec3 start, way;
  float radius;
};

std::optional<Round> RoundOf(const btCollisionObject& object) {
  const btCollisionShape& shape = *object.getCollisionShape();
  const Vec3 center = FromBullet(object.getWorldTransform().getOrigin());
  if (shape.getShapeType() == SPHERE_SHAPE_PROXYTYPE) {
    return Round{center, Vec3(0), static_cast<const btSphereShape&>(shape).getRadius()};
  }
  if (shape.getShapeType() != CAPSULE_SHAPE_PROXYTYPE) return std::nullopt;
  const auto& capsule = static_cast<const btCapsuleShape&>(shape);
  const Vec3 half = FromBullet(object.getWorldTransform().getBasis().getColumn(capsule.getUpAxis())) *
                    capsule.getHalfHeight();
  return Round{center - half, 2.0f * half, capsule.getRadius()};
}

float Distance(const Round& a, const Round& b) {
  const Vec3 between = a.start - b.start;
  const float aa = glm::dot(a.way, a.way), bb = glm::dot(b.way, b.way), ab = glm::dot(a.way, b.way);
  const float fromA = glm::dot(a.way, between), fromB = glm::dot(b.way, between);
  const auto part = [](float way, float length) {
    return length > 0 ? glm::clamp(way / length, 0.0f, 1.0f) : 0;
  };
  // Finds the nearest points of two segments as fractions of their ways: first on `a` as if the
  // lines had no ends, then on `b` for that point, then on `a` again, because clamping `b` may
  // have moved it. Parallel ways have the divisor 0 and start with 0, which the last step
  // corrects. If `a` goes from height 0 to 2 and `b` beside it from 3 to 5, the results are 0, 0,
  // and 1.5 clamped to 1. A sphere has no way, so its fraction is 0.
  const float alongA = part(ab * fromB - fromA * bb, aa * bb - ab * ab);
  const float alongB = part(ab * alongA + fromB, bb);
  const float nearest = part(ab * alongB - fromA, aa);
  return glm::distance(a.start + a.way * nearest, b.start + b.way * alongB) - a.radius - b.radius;
}

// Goes up from the collider's own object and stops at the first one with a `Body` or `Mover`.
// Returns null if there is none.
SceneObject* BodyOf(const Collider& collider) {
  for (SceneObject* object = &collider.Object(); object; object = object->Parent().Get()) {
    if (object->Get<Body>() || object->Get<Mover>()) return object;
  }
  return nullptr;
}

// Returns true if a component needs hooks for contacts that continue. Only few do.
bool HandlesStays(const Collider& collider) {
  const auto hears = [](const SceneObject* object) {
    return object && std::ranges::any_of(object->Components(), [](const Ref<Component>& component) {
             return component->GetKind().onStay;
           });
  };
  return hears(&collider.Object()) || hears(BodyOf(collider));
}

bool MayMeet(const PlacedCollider& a, const PlacedCollider& b) {
  return a.collider.Enabled() && b.collider.Enabled() &&
         LayersMeet(a.collider.Object().layer, b.collider.Object().layer) && !a.collider.Ignores(b.collider);
}

bool AreTouching(const PlacedCollider& a, const PlacedCollider& b) {
  // Use the fast test for round shapes, because nearly all moving colliders are round.
  const auto roundA = RoundOf(a.object), roundB = RoundOf(b.object);
  if (roundA && roundB) return Distance(*roundA, *roundB) <= touchDistance;
  // The tree's bounds can be larger than the object's, so this cheap test sorts out pairs before
  // the exact one.
  if (!Intersect(BoundsOf(a.object), BoundsOf(b.object))) return false;
  const btPointCollector closest = Distance(*a.object.getCollisionShape(), a.object.getWorldTransform(),
                                            *b.object.getCollisionShape(), b.object.getWorldTransform());
  // Without a depth solver, a deep overlap gives no result, so a missing result counts as
  // touching.
  return !closest.m_hasResult || closest.m_distance <= touchDistance;
}

// Finds the nearest hit of several colliders that are tested one after the other.
class NearestHit : public btCollisionWorld::ClosestRayResultCallback {
 public:
  NearestHit(const Ray& ray, const Vec3& direction)
      : ClosestRayResultCallback(ToBullet(ray.origin), ToBullet(ray.origin + direction * ray.length)),
        from(btQuaternion::getIdentity(), m_rayFromWorld),
        to(btQuaternion::getIdentity(), m_rayToWorld),
        length(ray.length) {
    m_flags = btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest; // makes the result exact to a millimetre
  }

  // All tests share this callback, which remembers the nearest fraction so far. Later colliders
  // count only if they are nearer, so the order of the tests doesn't matter.
  void Test(PlacedCollider& placed) {
    btCollisionWorld::rayTestSingle(from, to, &placed.object, placed.object.getCollisionShape(),
                                    placed.object.getWorldTransform(), *this);
  }

  std::optional<RayHit> Result() const {
    if (!hasHit()) return std::nullopt;
    const auto& placed = *static_cast<const PlacedCollider*>(m_collisionObject->getUserPointer());
    return RayHit{placed.collider, FromBullet(m_hitPointWorld), FromBullet(m_hitNormalWorld),
                  m_closestHitFraction * length};
  }

 private:
  btTransform from, to;
  float length;
};

std::optional<Vec3> DirectionOf(const Ray& ray) {
  const float length = glm::length(ray.direction);
  // Also refuses a direction with NaN, because comparisons with NaN are false.
  const bool leadsSomewhere = length > 0 && std::isfinite(length) && ray.length > 0;
  return leadsSomewhere ? std::optional(ray.direction / length) : std::nullopt;
}

struct NamedHook {
  void (Component::*hook)(Collider&);
  std::string_view name;
};
// The order here and in `contactHooks` has to match the values of `Change`, which `CallListeners`
// uses as an index.
constexpr NamedHook triggerHooks[] = {{&Component::OnTriggerEnter, "OnTriggerEnter"},
                                      {&Component::OnTriggerStay, "OnTriggerStay"},
                                      {&Component::OnTriggerExit, "OnTriggerExit"}};
constexpr NamedHook contactHooks[] = {{&Component::OnContactEnter, "OnContactEnter"},
                                      {&Component::OnContactStay, "OnContactStay"},
                                      {&Component::OnContactExit, "OnContactExit"}};

// Row n holds the layers that layer n doesn't meet. Storing the exceptions lets the zeroed array
// mean that all layers meet.
std::array<LayerMask, 64>& LayersApart() {
  static std::array<LayerMask, 64> apart{};
  return apart;
}

} // namespace

bool PlacedCollider::Follow() {
  const Vec3 newCenter = collider.Center(), newMeasures = collider.Measures();
  const Quat newRotation = collider.Turn();
  if (newCenter == center && newMeasures == measures && newRotation == rotation) return false;
  if (newMeasures != measures) {
    auto newShape = collider.MakeShape(newMeasures);
    // The Bullet object has only a plain pointer to its shape. It must get the new one before the
    // assignment below destroys the old one.
    object.setCollisionShape(newShape.get());
    shape = std::move(newShape);
  }
  center = newCenter;
  measures = newMeasures;
  rotation = newRotation;
  object.setWorldTransform(Pose(center, rotation));
  return true;
}

bool PlacedCollider::Seen() const {
  return collider.Enabled() && !collider.Object().Leaving();
}

PhysicsWorld& PhysicsWorld::Get() {
  static PhysicsWorld world;
  return world;
}

void PhysicsWorld::Add(Collider& collider) {
  collider.place = static_cast<int>(all.size());
  btDbvt& tree = dynamic_cast<MapSurface*>(&collider) ? surfaces : others;
  // The tree's leaf keeps the address of the placed collider. It stays the same when `all` grows
  // or is reordered, because `all` holds pointers. `Follow` has to come before the insertion,
  // because the bounds need a shape and a pose.
  PlacedCollider& placed = *all.emplace_back(std::make_unique<PlacedCollider>(collider, tree));
  placed.Follow();
  placed.number = ++lastNumber;
  placed.leaf = tree.insert(BoundsOf(placed.object), &placed);
}

void PhysicsWorld::Remove(Collider& collider) {
  // The collider must have been added, because a place of -1 isn't checked here. The last entry
  // fills the gap, so that nothing else has to move: if place 1 of 4 is removed, the entry from
  // place 3 goes there and gets the place 1.
  const auto place = static_cast<std::size_t>(std::exchange(collider.place, -1));
  all[place]->tree.remove(all[place]->leaf);
  std::swap(all[place], all.back());
  all.pop_back();
  if (place < all.size()) all[place]->collider.place = static_cast<int>(place);
}

void PhysicsWorld::ForgetContacts(const Collider& collider) {
  // Contacts are recognized by their colliders' numbers. With a new number, the old contacts end
  // without exit hooks, because `Stands` refuses them, and pairs that still touch begin again with
  // enter hooks.
  if (collider.place >= 0) all[static_cast<std::size_t>(collider.place)]->number = ++lastNumber;
}

void PhysicsWorld::Follow(const Collider& collider) {
  if (collider.place >= 0) Follow(*all[static_cast<std::size_t>(collider.place)]);
}

void PhysicsWorld::Follow(PlacedCollider& placed) {
  if (!placed.Follow()) return;
  btDbvtVolume bounds = BoundsOf(placed.object);
  // Does nothing while the leaf's bounds still contain the new ones. Otherwise the leaf is
  // inserted again with the margin added, so hits in the tree are only candidates.
  placed.tree.update(placed.leaf, bounds, treeMargin);
}

void PhysicsWorld::FollowAll(LayerMask layers) {
  for (const auto& placed : all) {
    if (layers.Has(placed->collider.Object().layer)) Follow(*placed);
  }
}

std::vector<PhysicsWorld::Touching> PhysicsWorld::FindTouching() {
  FollowAll(LayerMask::All());
  std::vector<Touching> found;
  found.reserve(contacts.size());
  Visitor visitor([&found](const PlacedCollider& one, const PlacedCollider& other) {
    if (!MayMeet(one, other) || !AreTouching(one, other)) return;
    // The tree reports each pair once, but in either order. Putting the lower number first gives a
    // pair the same key in every step: 3 and 7 always give 3 << 32 | 7. `Step` relies on the keys
    // being sorted.
    const bool inOrder = one.number < other.number;
    const PlacedCollider &first = inOrder ? one : other, &second = inOrder ? other : one;
    found.push_back({std::uint64_t{first.number} << 32 | second.number, &first, &second});
  });
  others.collideTT(others.m_root, others.m_root, visitor);
  std::sort(found.begin(), found.end(),
            [](const Touching& a, const Touching& b) { return a.numbers < b.numbers; });
  return found;
}

PhysicsWorld::Contact PhysicsWorld::Begin(const Touching& pair) {
  Collider &first = pair.first->collider, &second = pair.second->collider;
  const SceneObject* body = BodyOf(first);
  // Two colliders of the same body are recorded as a contact, but their hooks aren't called.
  // Whether it is a trigger contact is decided here once, so that the exit hook is of the same
  // kind as the enter hook.
  return {pair.numbers, first, second, first.trigger || second.trigger, !body || body != BodyOf(second)};
}

void PhysicsWorld::Step() {
  // These entries have plain pointers to placed colliders. They are used only before the first
  // hook runs, because a hook may remove colliders. After that, only contacts are used, which hold
  // references.
  const std::vector<Touching> touching = FindTouching();
  const std::vector<Contact> before = std::exchange(contacts, {});
  contacts.reserve(touching.size());

  // Remembers for each place whether anyone hears stays, so that a collider with many contacts is
  // asked once. The places are valid here, because no hook has run yet.
  std::vector<std::optional<bool>> hearing(all.size());
  const auto hears = [&hearing](const PlacedCollider* placed) {
    std::optional<bool>& known = hearing[static_cast<std::size_t>(placed->collider.place)];
    if (!known) known = HandlesStays(placed->collider);
    return *known;
  };

  // `touching` and `before` have the same order, so one loop can compare them.
  std::vector<Change> changes(before.size(), Change::Exit);
  std::vector<Contact> begun;
  std::size_t old = 0;
  // Old contacts count as ended until their key turns up again. With the keys 5 and 9 before and 7
  // and 9 now, 7 skips 5, which stays an exit, and is itself new. Then 9 matches and goes on.
  // Contacts that go on are copied from `before`, so they keep what `Begin` decided. `contacts`
  // gets the order of `touching`, as the next step needs.
  for (const Touching& pair : touching) {
    while (old < before.size() && before[old].numbers < pair.numbers) ++old;
    const bool goesOn = old < before.size() && before[old].numbers == pair.numbers;
    if (goesOn) changes[old] = hears(pair.first) || hears(pair.second) ? Change::Stay : Change::Unheard;
    contacts.push_back(goesOn ? before[old] : begun.emplace_back(Begin(pair)));
  }

  Listeners listeners;
  // Hooks for stays and exits run before those for new contacts. `contacts` is already complete,
  // so hooks can't disturb the comparison.
  for (std::size_t i = 0; i < before.size(); ++i) CallListeners(before[i], changes[i], listeners);
  for (const Contact& contact : begun) CallListeners(contact, Change::Enter, listeners);
}

// Returns false if a collider was disabled, hidden or destroyed during the step. Its contacts
// end without hooks.
bool PhysicsWorld::Stands(const Contact& contact) const {
  const auto stands = [this](const Ref<Collider>& collider, std::uint64_t number) {
    // The number has to match as well, because `ForgetContacts` may have changed it since the
    // contact was recorded. The cast keeps the lower 32 bits, which belong to the second collider.
    // For the first, the caller has shifted them down.
    return collider && collider->place >= 0 &&
           all[static_cast<std::size_t>(collider->place)]->number == static_cast<std::uint32_t>(number);
  };
  return stands(contact.first, contact.numbers >> 32) && stands(contact.second, contact.numbers);
}

void PhysicsWorld::CallListeners(const Contact& contact, Change change, Listeners& listeners) const {
  if (!contact.told || change == Change::Unheard) return;
  const NamedHook& named = (contact.trigger ? triggerHooks : contactHooks)[static_cast<int>(change)];
  const auto callObject = [&](const SceneObject& object, Collider& other) {
    const auto [known, isNew] = listeners.try_emplace(&object);
    // The components are copied once per object and step, because a hook may add or remove some
    // while the loop runs. Added ones aren't in the copy, and destroyed ones are skipped below.
    if (isNew) known->second = object.Components();
    for (const Ref<Component>& component : known->second) {
      if (component) Guard(*component, named.name, [&](Component& c) { (c.*named.hook)(other); });
    }
  };
  const auto tell = [&](const Ref<Collider>& told, const Ref<Collider>& other) {
    // Checked again for each side, because the hooks of the first side may have removed either
    // collider.
    if (!Stands(contact)) return;
    const SceneObject& object = told->Object();
    // Trigger contacts reach only the collider's own object. Other contacts also reach the body
    // above it, but only once if both are the same object. The body is looked up first, because
    // the hooks may destroy `told`.
    const SceneObject* body = contact.trigger ? nullptr : BodyOf(*told);
    callObject(object, *other);
    if (body && body != &object && other) callObject(*body, *other);
  };
  tell(contact.first, contact.second);
  tell(contact.second, contact.first);
}

std::optional<RayHit> PhysicsWorld::CastRay(const Ray& ray, LayerMask layers) {
  const auto direction = DirectionOf(ray);
  if (!direction) return std::nullopt;
  // Colliders of other layers may stay at old places, because the visitor leaves them out anyway.
  FollowAll(layers);
  NearestHit nearest(ray, *direction);
  Visitor visitor([&](PlacedCollider& placed) {
    if (layers.Has(placed.collider.Object().layer) && placed.Seen()) nearest.Test(placed);
  });
  for (const btDbvt* tree : {&surfaces, &others}) {
    btDbvt::rayTest(tree->m_root, nearest.m_rayFromWorld, nearest.m_rayToWorld, visitor);
  }
  return nearest.Result();
}

std::optional<RayHit> PhysicsWorld::CastRay(const Ray& ray, const Collider& collider) {
  const auto direction = DirectionOf(ray);
  if (!direction || collider.place < 0) return std::nullopt;
  PlacedCollider& placed = *all[static_cast<std::size_t>(collider.place)];
  if (!placed.Seen()) return std::nullopt;
  Follow(placed);
  NearestHit nearest(ray, *direction);
  nearest.Test(placed);
  return nearest.Result();
}

std::optional<float> PhysicsWorld::SurfaceHeight(const Vec3& point, float within) const {
  // The ray goes down from `within` above the point to `within` below it: for a height of 3 and
  // 0.5, from 3.5 to 2.5. So the highest surface in that range wins.
  NearestHit nearest({point + up * within, -up, 2 * within}, -up);
  Visitor visitor([&](PlacedCollider& placed) {
    if (placed.Seen()) nearest.Test(placed);
  });
  btDbvt::rayTest(surfaces.m_root, nearest.m_rayFromWorld, nearest.m_rayToWorld, visitor);
  const auto hit = nearest.Result();
  return hit ? std::optional(hit->point.y) : std::nullopt;
}

std::vector<const PlacedCollider*> PhysicsWorld::Obstacles(const Collider& mover, const Vec3& from,
                                                           const Vec3& to, float around) const {
  std::vector<const PlacedCollider*> found;
  const PlacedCollider& own = *all[static_cast<std::size_t>(mover.place)];
  Visitor visitor([&](const PlacedCollider& other) {
    const Collider& collider = other.collider;
    if (collider.trigger || !MayMeet(own, other) || collider.Object().IsBelow(mover.Object())) return;
    found.push_back(&other);
  });
  // The bounds enclose the mover's shape, without rotation, at both ends of the way and everything
  // between them. `Deepest` sees only what is found here, so `around` must cover how far the mover
  // may stray from the way.
  btDbvtVolume way = BoundsOf(*own.object.getCollisionShape(), Pose(from));
  Merge(way, BoundsOf(*own.object.getCollisionShape(), Pose(to)), way);
  way.Expand(btVector3(around, around, around));
  for (const btDbvt* tree : {&surfaces, &others}) tree->collideTV(tree->m_root, way, visitor);
  return found;
}

std::optional<Overlap> PhysicsWorld::Deepest(const Collider& mover, const Vec3& center,
                                             const std::vector<const PlacedCollider*>& obstacles) const {
  const btCollisionShape& shape = *all[static_cast<std::size_t>(mover.place)]->object.getCollisionShape();
  const btTransform pose = Pose(center);
  btGjkEpaPenetrationDepthSolver depth;
  // Starting with the least depth lets smaller overlaps fail the same comparison as those that
  // aren't the deepest. If the depth is still the same at the end, nothing counted. The normal
  // points from the obstacle to the mover, the direction that leads out.
  Overlap deepest{{}, leastOverlap};
  const auto test = [&](const btCollisionShape& obstacle, const btTransform& obstaclePose) {
    const btPointCollector closest = Distance(shape, pose, obstacle, obstaclePose, &depth);
    if (!closest.m_hasResult || -closest.m_distance <= deepest.depth) return;
    deepest = {FromBullet(closest.m_normalOnBInWorld), -closest.m_distance};
  };
  for (const PlacedCollider* placed : obstacles) {
    const btCollisionShape& obstacle = *placed->object.getCollisionShape();
    const btTransform& obstaclePose = placed->object.getWorldTransform();
    if (obstacle.getShapeType() == BOX_SHAPE_PROXYTYPE) {
      const NearBox box(static_cast<const btBoxShape&>(obstacle), obstaclePose, pose.getOrigin());
      test(box.shape, box.pose);
    } else if (obstacle.isConvex()) {
      test(obstacle, obstaclePose);
    } else {
      // The mesh is searched in its own coordinates, so the mover's pose is converted to them. The
      // triangles come out in these coordinates, too, and are tested with the mesh's pose.
      ForTrianglesIn(BoundsOf(shape, obstaclePose.inverseTimes(pose)),
                     static_cast<const btConcaveShape&>(obstacle),
                     [&](const btTriangleShape& triangle) { test(triangle, obstaclePose); });
    }
  }
  return deepest.depth > leastOverlap ? std::optional(deepest) : std::nullopt;
}

std::optional<RayHit> CastRay(const Ray& ray, LayerMask layers) {
  return PhysicsWorld::Get().CastRay(ray, layers);
}
std::optional<RayHit> CastRay(const Ray& ray, const Collider& collider) {
  return PhysicsWorld::Get().CastRay(ray, collider);
}

Ray ScreenRay(const Camera& camera, Vec2 pixel, float length) {
  const Vec3 origin = camera.FromScreen({pixel, camera.nearest});
  return {origin, glm::normalize(camera.FromScreen({pixel, camera.farthest}) - origin), length};
}

void SetLayersMeet(int layer, int other, bool meet) {
  for (const auto& [one, two] : {std::pair(layer, other), std::pair(other, layer)}) {
    // Writes both directions, so that `LayersMeet` has to read only one row. Keeping 2 and 5 apart
    // sets bit 5 in row 2 and bit 2 in row 5. `& 63` keeps the row inside the array, so 64 uses
    // row 0.
    std::uint64_t& bits = LayersApart()[static_cast<std::size_t>(one & 63)].bits;
    bits = meet ? bits & ~LayerMask::Of(two).bits : bits | LayerMask::Of(two).bits;
  }
}

bool LayersMeet(int layer, int other) {
  return !LayersApart()[static_cast<std::size_t>(layer & 63)].Has(other);
}

void StepPhysics() {
  PhysicsWorld::Get().Step();
}
