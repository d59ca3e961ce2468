#include "combat/units/pull.h"

#include "combat/units/unit_target.h"
#include "engine/physics/mover.h"

Vec3 PlaceBeforePuller(const SceneObject& unit, Ref<CapsuleCollider> body, const SceneObject& puller) {
  constexpr float distance_for_design = 0.3f; // between the two bodies
  const auto pullersBody = puller.GetBelow<Mover>();
  const float gap =
      (pullersBody ? pullersBody->radius : 0.3f) + (body ? body->radius : 0.2f) + distance_for_design;
  return puller.Position() + DirectionTo(puller.Position(), unit.Position()) * gap;
}

bool IsCutOffFrom(const SceneObject& unit, const Vec3& place, AreaMask areas) {
  const auto onMesh = NearestOnMesh(place, 1, areas);
  return onMesh && FindPath(unit.Position(), *onMesh, areas).state == PathState::Partial;
}

bool DrawTowards(SceneObject& unit, const Vec3& place) {
  constexpr float speed = 10, nearEnough = 0.5f;
  unit.SetPosition(MoveTowards(unit.Position(), place, speed * Time().delta));
  return glm::distance(unit.Position(), place) < nearEnough;
}

bool StopsPull(const Collider& met) {
  return met.Object().tag == "Player" || met.Object().tag == "Enumy";
}
