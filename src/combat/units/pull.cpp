/*
 * Works out where pulled units go and moves them there. GetPulledPosition hands out places from a
 * fixed pattern of two rings, and PlaceBeforePuller calculates a single place beside the puller.
 * IsCutOffFrom tests whether a unit can walk to a place, and DrawTowards is called each frame
 * until it reports arrival.
 */
#include "combat/units/pull.h"

#include "combat/units/unit_target.h"
#include "engine/physics/mover.h"

namespace {

constexpr float pulled_radius = 0.26f; // half of the distance between rings, and between neighbouring places
constexpr int pulled_divided_area_num = 8;
constexpr int pulled_depth = 2;

struct OccupationPosition {
  int raw; // number of the ring; 1 is the inner one
  int area;
  Vec3 position; // relative to the hero
};

// Divides the circle around the hero into equal sectors. Returns the index of the one that contains the
// offset, clockwise from straight ahead.
int GetDividedArea(const Vec3& offset) {
  const float angle = glm::degrees(std::atan2(offset.x, offset.z));
  const int whole = static_cast<int>(angle < 0 ? angle + 360 : angle);
  // Sector 0 covers 0 to 44 degrees, and an offset straight to the right, 90 degrees, gives 90 * 8
  // / 360 = 2. The last remainder is needed because a tiny negative angle can round to 360, which
  // would give 8.
  return whole * pulled_divided_area_num / 360 % pulled_divided_area_num;
}

std::vector<OccupationPosition> CalculatePulledPosition() {
  std::vector<OccupationPosition> positions;
  for (int ring = pulled_depth; ring > 0; --ring) {
    const float radius = 2 * pulled_radius * static_cast<float>(ring);
    // Rounding down keeps neighbours at least one diameter apart along the circle. The inner ring,
    // with a radius of 0.52, gets 6 places and the outer one 12.
    const int count = static_cast<int>(radius * glm::two_pi<float>() / (2 * pulled_radius));
    for (int i = 0; i < count; ++i) {
      const float angle = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(count);
      const Vec3 position{radius * std::sin(angle), 0, radius * std::cos(angle)};
      positions.push_back({ring, GetDividedArea(position), position});
    }
  }
  return positions;
}

} // namespace

std::optional<Vec3> GetPulledPosition(std::vector<int>& occupied, const Vec3& offset) {
  // `occupied` holds indices into this list, so its order must stay the same while places are
  // taken.
  static const auto positions = CalculatePulledPosition();
  const int nearest = GetDividedArea(offset);
  // Tries the unit's own sector first, the inner ring before the outer one, and then goes on
  // clockwise. From sector 7 the next is 0. A sector may lack an inner place, since 6 places can't
  // fill 8 sectors.
  for (int turn = 0; turn < pulled_divided_area_num; ++turn) {
    for (int ring = 1; ring <= pulled_depth; ++ring) {
      for (int i = 0; i < std::ssize(positions); ++i) {
        const auto& [raw, area, position] = positions[static_cast<std::size_t>(i)];
        if (raw != ring || area != (nearest + turn) % pulled_divided_area_num) continue;
        if (std::ranges::count(occupied, i) > 0) continue;
        occupied.push_back(i);
        return position;
      }
    }
  }
  return std::nullopt;
}

Vec3 PlaceBeforePuller(const SceneObject& unit, Ref<CapsuleCollider> body, const SceneObject& puller) {
  constexpr float distanceForDesign = 0.3f; // metres between the two bodies
  const auto pullersBody = puller.GetBelow<Mover>();
  // Measured from centre to centre. If neither body is known, the gap is 0.3 + 0.2 + 0.3 = 0.8.
  const float gap =
      (pullersBody ? pullersBody->radius : 0.3f) + (body ? body->radius : 0.2f) + distanceForDesign;
  return puller.Position() + DirectionTo(puller.Position(), unit.Position()) * gap;
}

bool IsCutOffFrom(const SceneObject& unit, const Vec3& place, AreaMask areas) {
  const auto onMesh = NearestOnMesh(place, 1, areas);
  // Only a path that stops short counts. The result is also false if no point of the mesh is found
  // near the place.
  return onMesh && FindPath(unit.Position(), *onMesh, areas).state == PathState::Partial;
}

bool DrawTowards(SceneObject& unit, const Vec3& place) {
  constexpr float speed = 10, nearEnough = 0.5f;
  // Sets the position directly, without a path. A frame of 0.02 seconds moves the unit by up to
  // 0.2.
  unit.SetPosition(MoveTowards(unit.Position(), place, speed * Time().delta));
  return glm::distance(unit.Position(), place) < nearEnough;
}

bool StopsPull(const Collider& met) {
  return met.Object().tag == "Player" || met.Object().tag == "Enumy";
}
