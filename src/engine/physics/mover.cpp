#include "engine/physics/mover.h"

#include "engine/physics/physics_world.h"

COMPONENT(Mover);

namespace {

// Distance above the ground at which the mover still counts as standing on it.
constexpr float groundDistance = 0.02f;
constexpr int mostSteps = 1000, mostPushes = 8;

} // namespace

void Mover::Describe(Kind<Mover>& kind) {
  kind.Extends<Collider>();
  kind.Name("mover");
  kind.Member("radius", &Mover::radius);
  kind.Member("height", &Mover::height);
  kind.Member("slopeLimit", &Mover::slopeLimit);
  kind.Member("passes", &Mover::passes);
}

Vec3 Mover::Measures() const {
  return MeasureCapsule(radius, height, Axis::Y);
}

std::unique_ptr<btCollisionShape> Mover::MakeShape(const Vec3& measures) const {
  return MakeCapsule(measures);
}

void Mover::Move(const Vec3& way) {
  const float length = glm::length(way);
  if (!Enabled() || !Object().Shown() || !std::isfinite(length)) return;
  PhysicsWorld& world = PhysicsWorld::Get();
  world.Follow(*this);

  const Vec3 start = Center();
  // Look for ground below, so that the mover stays on it when it walks down a slope or a step.
  const float flatLength = glm::length(Vec2(way.x, way.z));
  const float drop = groundDistance + (onGround ? flatLength : 0);
  auto obstacles = world.Obstacles(*this, start, start + way, drop);
  std::erase_if(obstacles,
                [this](const PlacedCollider* other) { return passes.Has(other->collider.Object().layer); });
  // Make the steps so short that the mover can't jump over an obstacle.
  const auto stepsFor = [longest = 0.9f * Measures().x](float distance) {
    return std::clamp(static_cast<int>(distance / longest) + 1, 1, mostSteps);
  };
  const int steps = stepsFor(length);
  onGround = false;
  Vec3 place = start;
  for (int i = 0; i < steps; ++i) place = PushOut(place + way / static_cast<float>(steps), obstacles);
  if (!onGround && way.y <= 0) {
    const int stepsDown = stepsFor(drop);
    Vec3 below = place;
    for (int i = 0; i < stepsDown && !onGround; ++i)
      below = PushOut(below - up * (drop / static_cast<float>(stepsDown)), obstacles);
    if (onGround) place = below;
  }

  Object().SetPosition(Object().Position() + place - start);
  world.Follow(*this);
}

Vec3 Mover::PushOut(Vec3 place, const std::vector<const PlacedCollider*>& obstacles) {
  const float flattest = std::cos(glm::radians(slopeLimit));
  for (int i = 0; i < mostPushes; ++i) {
    const auto overlap = PhysicsWorld::Get().Deepest(*this, place, obstacles);
    if (!overlap) break;
    const Vec3& normal = overlap->normal;
    const Vec3 flat(normal.x, 0, normal.z);
    const float steepness = glm::length(flat);
    if (normal.y >= flattest && normal.y > 0.1f) {
      // Move the mover straight up out of the ground, so that it doesn't slide down a slope while it stands.
      onGround = true;
      place.y += overlap->depth / normal.y;
    } else if (normal.y > 0 && steepness > 0.1f) {
      place += flat * (overlap->depth / (steepness * steepness));
    } else {
      place += normal * overlap->depth;
    }
  }
  return place;
}
