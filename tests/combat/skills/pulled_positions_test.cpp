/*
 * Pulls monsters from several directions and checks the places they get, with the list of occupied
 * places carried from call to call.
 */
#include <gmock/gmock.h>

#include "core/common_method.h"

using testing::ElementsAre;

TEST(PulledPositionsTest, MonstersTakeTheNearestFreePlace) {
  std::vector<int> occupied;
  const auto pull = [&](const Vec3& offset) { return CommonMethod::GetPulledPosition(occupied, offset); };
  EXPECT_LT(glm::distance(pull({0, 0, 5}), Vec3(0, 0, 0.52f)), 1e-5f);
  EXPECT_LT(glm::distance(pull({0, 0, 5}), Vec3(0, 0, 1.04f)), 1e-5f);
  pull({0, 0, 5}), pull({0, 0, 5});
  EXPECT_THAT(occupied, ElementsAre(12, 0, 1, 13)); // the inner ring before the outer one, then the next side
  const Vec3 left = pull({-3, 0, 1});
  EXPECT_LT(left.x, 0);
  EXPECT_GE(left.z, 0);

  // Five places are taken by now and the loop takes 13 more, which makes 18. After that, a zero
  // vector means that no place is free.
  for (int taken = 5; taken < 18; ++taken) EXPECT_NE(pull({1, 0, 1}), Vec3(0)) << taken;
  EXPECT_EQ(pull({1, 0, 1}), Vec3(0)); // all are taken
}
