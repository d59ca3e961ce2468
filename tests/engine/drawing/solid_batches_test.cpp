/*
 * Checks how a list of solids becomes batches for drawing. Arrange sorts out what the camera can't
 * see, joins solids of one kind and puts their instances in one list, the opaque ones before the
 * clear ones. A kind consists of the solid, its fineness and whether its inside shows. The tests
 * read the batch sizes, the order of the instances and, through SolidMeshes, the number of
 * triangles.
 */
#include "engine/drawing/solid_batches.h"

#include <gmock/gmock.h>

#include <glm/gtx/transform.hpp>

#include "engine/drawing/quality.h"
#include "engine/drawing/solid_meshes.h"

namespace {

// Looks along z from the origin.
const ViewVolume view(glm::perspective(glm::radians(60.0f), 16.0f / 9, 0.1f, 1000.0f), 720);

SolidShape At(const Vec3& place, Solid solid = Solid::Sphere, const Color& color = {}, float size = 1) {
  return {solid, glm::translate(place) * glm::scale(Vec3(size)), {.color = color}};
}

struct Arranged {
  explicit Arranged(const std::vector<SolidShape>& solids) { batches.Arrange(solids, view); }
  std::vector<std::size_t> Counts(std::span<const SolidBatch> of) const {
    std::vector<std::size_t> counts;
    for (const SolidBatch& batch : of) counts.push_back(batch.count);
    return counts;
  }
  SolidBatches batches;
};

} // namespace

TEST(SolidBatches, OneCallDrawsAllOfAKind) {
  std::vector<SolidShape> solids;
  for (int i = 0; i < 300; ++i) {
    // All stand at z = 30, so their size on the screen asks for the same fineness. The colors
    // differ but don't split a batch: every third solid is a box, which gives 100 boxes and 200
    // capsules.
    solids.push_back(
        At({i % 20 - 10, 0, 30}, i % 3 == 0 ? Solid::Box : Solid::Capsule, {0.5f, i / 300.0f, 1, 1}));
  }
  const Arranged drawn(solids);
  EXPECT_THAT(drawn.Counts(drawn.batches.Opaque()), testing::ElementsAre(100, 200));
  EXPECT_THAT(drawn.batches.Clear(), testing::IsEmpty());
}

TEST(SolidBatches, WhatCanBeSeenThroughComesLastAndInItsOrder) {
  const Color clear{1, 1, 1, 0.5f};
  const Arranged drawn({At({0, 0, 9}, Solid::Box, clear), At({0, 0, 8}, Solid::Box, clear), At({0, 0, 7}),
                        At({0, 0, 6}, Solid::Sphere, clear), At({0, 0, 5}, Solid::Box, clear),
                        At({0, 0, 4}, Solid::Box, {1, 1, 1, 0})});
  EXPECT_THAT(drawn.Counts(drawn.batches.Opaque()), testing::ElementsAre(1));
  // Only neighbors in the list are joined. The boxes at 9 and 8 share a batch, but the one at 5
  // comes after the sphere and needs its own, or it would be drawn too early. The box with alpha 0
  // is dropped.
  EXPECT_THAT(drawn.Counts(drawn.batches.Clear()), testing::ElementsAre(2, 1, 1));
  std::vector<float> depths;
  // The fourth column of the matrix holds the position.
  for (const SolidInstance& instance : drawn.batches.Instances()) depths.push_back(instance.place[3].z);
  EXPECT_THAT(depths, testing::ElementsAre(7, 9, 8, 6, 5));
}

TEST(SolidBatches, OnlyWhatTheCameraSeesIsDrawn) {
  const struct {
    const char* what;
    Vec3 place;
    float size;
    bool isSeen;
  } cases[] = {
      {"before the camera", {0, 0, 10}, 1, true}, {"behind it", {0, 0, -10}, 1, false},
      {"to its side", {20, 0, 10}, 1, false},     {"reaching in from the side", {20, 0, 10}, 30, true},
      {"around it", {0, 0, 0}, 5, true},          {"smaller than a pixel", {0, 0, 900}, 0.5f, false},
      {"far and large", {0, 0, 900}, 20, true}};
  // At a distance of 10, the view reaches about 10.3 to the side. A sphere at x = 20 is outside
  // with size 1, but with size 30 it reaches in to x = 5. At 900, a size of 0.5 covers about a
  // third of a pixel and 20 about 14 pixels.
  for (const auto& [what, place, size, isSeen] : cases)
    EXPECT_EQ(Arranged({At(place, Solid::Sphere, {}, size)}).batches.Instances().size(), isSeen) << what;
}

TEST(SolidBatches, WhatLooksSmallHasFewTriangles) {
  const SolidMeshes meshes;
  // Also the limit for the nearest sphere, which must have fewer than 1000 triangles.
  int last = 1000;
  for (const float away : {2.0f, 10.0f, 30.0f, 60.0f, 200.0f}) {
    const Arranged drawn({At({0, 0, away})});
    const SolidBatch::Kind& kind = drawn.batches.Opaque()[0].kind;
    const int triangles = meshes.PartOf(kind.solid, kind.fineness).count / 3;
    EXPECT_LT(triangles, last) << away;
    last = triangles;
  }
  EXPECT_LT(last, 20);
}

TEST(SolidBatches, SmallSolidsOfACrowdHaveFewerSidesWithoutAGraphicsCard) {
  const SolidMeshes meshes;
  // One object serves all crowds, as it would from frame to frame, so whatever it keeps from one
  // could show in the next.
  SolidBatches batches;
  // Returns the triangles of some spheres between these distances. Invisible solids complete the crowd.
  const auto triangles = [&](std::size_t solids, float nearest = 10, float farthest = 60) {
    std::vector<SolidShape> crowd;
    // The default distances give 100 spheres, those from 3 to 8 give 10. The number of solids must
    // not be smaller, or resize would cut spheres off.
    for (float away = nearest; away < farthest; away += 0.5f) crowd.push_back(At({0, 0, away}));
    crowd.resize(solids, At({0, 0, 10}, Solid::Sphere, {1, 1, 1, 0}));
    batches.Arrange(crowd, view);
    int sum = 0;
    for (const SolidBatch& batch : batches.Opaque())
      sum += static_cast<int>(batch.count) * meshes.PartOf(Solid::Sphere, batch.kind.fineness).count / 3;
    return sum;
  };
  const int all = triangles(100), allNear = triangles(100, 3, 8);
  EXPECT_EQ(triangles(5000), all);

  quality.hasGraphicsCard = false;
  // Up to some size, a crowd costs no detail even without a graphics card. Beyond that the detail
  // falls to a lower limit, the same for 5000 and 50,000 solids, and near spheres keep theirs.
  EXPECT_EQ(triangles(1700), all);
  const int fewest = triangles(5000);
  EXPECT_LT(fewest, all / 2);
  EXPECT_EQ(triangles(50'000), fewest);
  EXPECT_EQ(triangles(5000, 3, 8), allNear);

  const int fewer = triangles(3000);
  EXPECT_GT(fewer, fewest);
  EXPECT_LT(fewer, all);
  // Somebody walks in and out. In between, another camera sees few solids.
  for (const std::size_t solids : {3200, 3050, 100, 3200, 3000})
    EXPECT_EQ(triangles(solids), solids == 100 ? all : fewer) << solids;
  // The setting is global and would change the detail in later tests.
  quality = {};
}

TEST(SolidBatches, TheInsideShowsOnlyToWhoStandsInIt) {
  const auto showsInside = [](const SolidShape& solid) {
    return Arranged({solid}).batches.Opaque()[0].kind.showsInside;
  };
  EXPECT_FALSE(showsInside(At({0, 0, 10})));
  // The box reaches from z = -1 to 3, so the camera at the origin is inside.
  EXPECT_TRUE(showsInside(At({0, 0, 1}, Solid::Box, {}, 4)));
  // The camera is near the middle of the box, and above it.
  EXPECT_FALSE(showsInside({Solid::Box, glm::translate(Vec3(0, -2, 0)) * glm::scale(Vec3(80, 1, 80)), {}}));
  // A negative scale mirrors the box and turns the winding of its triangles around, so culling
  // would remove the wrong sides.
  EXPECT_TRUE(showsInside({Solid::Box, glm::translate(Vec3(0, 0, 10)) * glm::scale(Vec3(-1, 1, 1)), {}}));
}
