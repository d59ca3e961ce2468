/*
 * Checks the conventions of rotations, with angles read back from 0 to 360 and forward turned by
 * 90 degrees pointing right, and the limits that blends and objects put on bad input.
 */
#include "engine/base/math.h"

#include "kit/headless_game.h"

namespace {

MATCHER_P(IsNear, expected, "") {
  return glm::distance(arg, expected) < 0.01f;
}

} // namespace

TEST(Math, TurnsAreLeftHandedAndReadBackFrom0To360) {
  const struct {
    Vec3 degrees, readBack, looks;
  } cases[] = {
      {{0, 90, 0}, {0, 90, 0}, right},       {{0, -90, 0}, {0, 270, 0}, -right},
      {{0, 360, -10}, {0, 0, 350}, forward}, {{-30, 180, 0}, {330, 180, 0}, {0, 0.5f, -0.866f}},
      {{90, 40, 0}, {90, 40, 0}, -up},
  };
  for (const auto& [degrees, readBack, looks] : cases) {
    SCOPED_TRACE(fmt::format("{} {} {}", degrees.x, degrees.y, degrees.z));
    EXPECT_LT(glm::distance(ToEuler(FromEuler(degrees)), readBack), 0.1f);
    EXPECT_THAT(FromEuler(degrees) * forward, IsNear(looks));
    EXPECT_THAT(LookRotation(looks * 3.0f) * forward, IsNear(looks));
  }
}

TEST(Math, BlendsClampTheirFactor) {
  EXPECT_EQ(Blend(10.0f, 20.0f, -1), 10);
  EXPECT_EQ(Blend(Color{0, 0, 0, 0}, Color{}, 2), Color{});
  // An unclamped factor of 2 would turn by 180 degrees and point back.
  EXPECT_THAT(Blend(noRotation, FromEuler({0, 90, 0}), 2) * forward, IsNear(right));
}

TEST_F(HeadlessGame, AnObjectsRotationIsAlwaysASoundOne) {
  SceneObject& object = NewObject("Hero");
  // The scaled rotation is brought back to unit length, looking at its own place changes nothing
  // for want of a direction, and a rotation of all zeros becomes none.
  object.SetRotation(FromEuler({0, 90, 0}) * 5.0f);
  object.LookAt(object.Position());
  EXPECT_THAT(object.Forward(), IsNear(right));
  object.SetRotation(Quat(0, 0, 0, 0));
  EXPECT_EQ(object.Rotation(), noRotation);
}
