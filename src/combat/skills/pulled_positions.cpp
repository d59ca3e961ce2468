#include "core/common_method.h"

// Monsters that a skill pulls stand on two rings around the hero, each in a place of its own.

namespace {

constexpr float pulled_radius = 0.26f; // half the way between rings, and between neighbours
constexpr int pulled_divided_area_num = 8;
constexpr int pulled_depth = 2;

struct OccupationPosition {
  int raw; // the ring, 1 is the inner one
  int area;
  Vec3 position; // from the hero
};

// The eighth of the circle in which an offset lies, clockwise from straight ahead.
int GetDivicedArea(const Vec3& offset) {
  const float angle = glm::degrees(std::atan2(offset.x, offset.z));
  const int whole = static_cast<int>(angle < 0 ? angle + 360 : angle);
  return whole * pulled_divided_area_num / 360 % pulled_divided_area_num;
}

std::vector<OccupationPosition> CalculatePulledPosition() {
  std::vector<OccupationPosition> positions;
  for (int ring = pulled_depth; ring > 0; --ring) {
    const float radius = 2 * pulled_radius * static_cast<float>(ring);
    const int count = static_cast<int>(radius * glm::two_pi<float>() / (2 * pulled_radius));
    for (int i = 0; i < count; ++i) {
      const float angle = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(count);
      const Vec3 position{radius * std::sin(angle), 0, radius * std::cos(angle)};
      positions.push_back({ring, GetDivicedArea(position), position});
    }
  }
  return positions;
}

} // namespace

Vec3 CommonMethod::GetPulledPosition(std::vector<int>& occupied, const Vec3& offset) {
  static const auto positions = CalculatePulledPosition();
  const int nearest = GetDivicedArea(offset);
  for (int turn = 0; turn < pulled_divided_area_num; ++turn) {
    for (int ring = 1; ring <= pulled_depth; ++ring) {
      for (int i = 0; i < static_cast<int>(positions.size()); ++i) {
        const auto& [raw, area, position] = positions[static_cast<std::size_t>(i)];
        if (raw != ring || area != (nearest + turn) % pulled_divided_area_num) continue;
        if (std::ranges::find(occupied, i) != occupied.end()) continue;
        occupied.push_back(i);
        return position;
      }
    }
  }
  return Vec3(0);
}
