#include "engine/drawing/hidden_ground.h"

#include <gtest/gtest.h>

#include <glm/gtx/transform.hpp>

#include "engine/base/rect.h"

namespace {

// The camera is 7 m above the ground and looks down at the origin.
const Vec3 eye(0, 7, -10);
const Mat4 camera =
    glm::perspective(glm::radians(42.0f), 16.0f / 9, 0.1f, 1000.0f) * glm::lookAt(eye, Vec3(0), up);

SolidShape Flat(Solid solid, float size, float y, const Color& color = {}) {
  return {solid,
          glm::translate(up * y) * glm::scale(Vec3(size, solid == Solid::Ground ? 1 : 0.01f, size)),
          {color}};
}

// Returns true if one of the solids can be seen in that part of the screen. Coordinates range from -1 to 1.
bool IsSeen(const std::vector<SolidShape>& solids, Vec2 place) {
  const Vec4 far = glm::inverse(camera) * Vec4(place, 1, 1);
  return std::ranges::any_of(solids, [&](const SolidShape& shape) {
    const Mat4 toLocal = glm::inverse(shape.place);
    const Vec3 from(toLocal * Vec4(eye, 1)), to(toLocal * (far / far.w));
    const Vec3 there = glm::abs(glm::mix(from, to, from.y / (from.y - to.y)));
    return std::max(there.x, there.z) <= 0.5f;
  });
}

} // namespace

TEST(HiddenGround, IsLeftOutBelowWhatCantBeSeenThrough) {
  const SolidShape land = Flat(Solid::Ground, 600, 0);
  const struct {
    const char* what;
    SolidShape cover;
    bool hides;
  } cases[] = {{"a square", Flat(Solid::Ground, 12, 0.01f), true},
               {"a round clearing", Flat(Solid::Cylinder, 12, 0.01f), true},
               {"glass", Flat(Solid::Ground, 12, 0.01f, {1, 1, 1, 0.5f}), false},
               {"what lies below", Flat(Solid::Ground, 12, -0.01f), false},
               {"what is small", Flat(Solid::Ground, 3, 0.01f), false}};
  for (const auto& [what, cover, hides] : cases) {
    std::vector<SolidShape> solids{land, cover};
    LeaveOutHiddenGround(solids, ViewVolume(camera, 720));
    std::erase_if(solids, [&](const SolidShape& shape) { return shape.place == cover.place; });
    EXPECT_EQ(IsSeen(solids, {0, 0}), !hides) << what;
    EXPECT_LT(solids.size(), 100) << what;
    // Around the hidden part, the ground is still there.
    for (const Vec2& corner : Rect{-0.99f, -0.99f, 1.98f, 1.98f}.Corners())
      EXPECT_TRUE(IsSeen(solids, corner)) << what << " " << corner.x << " " << corner.y;
  }
}
