/*
 * Checks which name tags fade when they overlap on the screen. The first fixture places bare tags
 * at chosen spots and distances, lets time pass and reads each tag's alpha, 1 for shown and 0 for
 * faded. The last test does the same with the tags of real monsters, where the hero's target
 * decides.
 */
#include "hud/yielding_tag.h"

#include "engine/widgets/widget.h"
#include "kit/monster_game.h"
#include "world/field/world_map_nick_name_manager.h"

namespace {

class YieldingTags : public HeadlessGame {
 public:
  // Creates a tag of 100 by 20 units, at that distance from the camera.
  SceneObject& Tag(Vec2 place, float metres, bool isLandmark = false) const {
    const auto original = Template(
        fmt::format(R"(<template><YieldingTag landmark="{:d}"/><widget at="Name" size="100 20"/></template>)",
                    isLandmark));
    SceneObject& tag = *original->CopyUnder(screen);
    Put(tag, place, metres);
    return tag;
  }
  static void Put(SceneObject& tag, Vec2 place, float metres) {
    // Half the interface height becomes 1 in x and y, while the distance goes into z unscaled.
    tag.SetPosition({place * 2.0f / interfaceHeight, metres});
  }
  static float Alpha(const SceneObject& tag) { return tag.Get<Widget>()->Alpha(); }

  Ref<SceneObject> screen = Interface("");
};

TEST_F(YieldingTags, TheNearerStaysAndWhatItCoversComesBackWhenItGoes) {
  // Tags are 100 wide, so far overlaps near (30 apart) and beside (90 apart), but near and beside
  // are 120 apart. Only far has to yield.
  SceneObject &far = Tag({0, 0}, 9), &near = Tag({30, 10}, 5), &beside = Tag({-90, 0}, 12);
  // Both stand at the same spot, and the landmark wins although it is 20 metres away and the
  // passer 5.
  SceneObject &landmark = Tag({0, 200}, 20, true), &passer = Tag({0, 200}, 5);
  Wait(1);
  EXPECT_EQ(Alpha(near), 1);
  EXPECT_EQ(Alpha(far), 0);
  EXPECT_EQ(Alpha(beside), 1) << "one that has faded covers nobody";
  EXPECT_EQ(Alpha(landmark), 1);
  EXPECT_EQ(Alpha(passer), 0);

  near.SetActive(false);
  landmark.Destroy();
  Wait(1);
  EXPECT_EQ(Alpha(far), 1);
  EXPECT_EQ(Alpha(passer), 1);
}

TEST_F(YieldingTags, OneBehindTheHudFades) {
  const auto button =
      Template(R"(<template><widget size="40 40"/><TagObstacle/></template>)")->CopyUnder(screen);
  // The button reaches 20 units from the centre and the first tag begins at 60 - 50 = 10, so they
  // overlap. The second begins at 70.
  const SceneObject &behind = Tag({60, 0}, 5), &beside = Tag({120, 30}, 5);
  Wait(1);
  EXPECT_EQ(Vec2(Alpha(behind), Alpha(beside)), Vec2(0, 1));
  button->SetActive(false);
  Wait(1);
  EXPECT_EQ(Alpha(behind), 1);
}

TEST_F(YieldingTags, JostlingChangesNothing) {
  SceneObject &first = Tag({0, 0}, 5), &second = Tag({0, 0}, 8), &neighbour = Tag({101, 0}, 8);
  Wait(1);
  for (int frame = 0; frame < 120; ++frame) {
    // The sign changes every 10 frames. The second tag swings between 5.4 and 4.6 metres around
    // the first one's 5, and the neighbour between 102 and 98 units, just clear of it and just
    // touching. Neither may make a tag flicker.
    const float sway = frame / 10 % 2 == 0 ? 1 : -1;
    Put(second, {0, 0}, 5 + 0.4f * sway);
    Put(neighbour, {100 + 2 * sway, 0}, 8);
    Frame();
    ASSERT_EQ(Vec3(Alpha(first), Alpha(second), Alpha(neighbour)), Vec3(1, 0, 1)) << frame;
  }
}

using FieldTags = MonsterGame;

TEST_F(FieldTags, TheTargetsWinsOverANearerOne) {
  const auto alpha = [](const Monster& monster) {
    return Owner().nickNameMgr->GetNickInfo(monster->objectID)->nickObj->Get<Widget>()->Alpha();
  };
  for (const float side : {0.3f, -0.3f}) { // the second time with reused tags
    const Monster near = Puppet(wolf, {103, 100}), far = Puppet(wolf, {103, 100 + side}, puppetId + 1);
    // Each monster is the target once, so the order by distance can't explain both results.
    for (const auto& [picked, other] : {std::pair(far, near), std::pair(near, far)}) {
      Hero()->UpdateTargetEffect(picked->Object());
      Wait(0.5);
      EXPECT_EQ(alpha(picked), 1);
      EXPECT_EQ(alpha(other), 0);
    }
    for (const auto id : {puppetId + 1, puppetId}) Monsters().ReleaseMonsters(id, true);
  }
}

} // namespace
