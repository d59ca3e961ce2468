/*
 * Builds small scenes from inline templates inside a running game and checks which of their
 * objects are shown. One test moves the hero past a door, the other sends events by name to a
 * scene.
 */
#include "engine/physics/collider.h"
#include "engine/widgets/label.h"
#include "kit/hero_game.h"

namespace {

using Passages = HeroGame;

TEST_F(Passages, AFakeDoorOpensForAHeroOfAStageAndClosesBehindHim) {
  SceneObject& hero = Hero(E_CHARACTER::LONG_SWARD).Object();
  const auto door = Template(R"(<template name="Door" layer="Gadget"> <boxCollider size="3 3 3"/>
      <FakeDoor WallCollider="Wall"/> <boxCollider at="Wall" z="1"/> </template>)")
                        ->Copy(forward * 5.0f);
  // The door stands at 5 with a box 3 deep, so the hero is before it at 0, within its 3.5 to 6.5
  // at 4, and beyond it at 9.
  for (const auto [distance, isShut] : {std::pair{0.0f, true}, {4.0f, false}, {9.0f, true}}) {
    hero.SetPosition(forward * distance);
    Wait(0.1);
    EXPECT_EQ(door->Find("Wall")->Shown(), isShut) << distance;
  }
}

TEST_F(Passages, ADirectedSceneShowsOnlyCaptionsThatItHas) {
  const auto scene =
      Template(R"(<template name="Scene"> <TutorialDirect_AniEvent title="Title" GroupID="101"/>
      <object at="Title" active="0"/> <label at="Title/Text"/> </template>)")
          ->Copy();
  const auto caption = scene->GetBelow<Label>(true);
  // The scene has no caption for 7, so the label stays hidden.
  scene->Send("AniEventPlayTitle", 7);
  EXPECT_FALSE(caption->Object().Shown());
  scene->Send("AniEventPlayTitle", 1);
  EXPECT_TRUE(caption->Object().Shown());
  EXPECT_NE(caption->Text(), "");
  scene->Send("AniEventStopTitle");
  EXPECT_FALSE(caption->Object().Shown());
}

} // namespace
