/*
 * Checks the shipped figures and scenery as they are used: that the bodies have each clip and
 * joint they are asked for, that no hero's head sinks into the ground while he rolls, and that
 * paths lead through the gate but around the wall.
 */
#include <gmock/gmock.h>

#include "engine/animation/animator.h"
#include "engine/physics/navigation.h"
#include "kit/headless_game.h"

using ShippedFiguresTest = HeadlessGame;

TEST_F(ShippedFiguresTest, BipedAndBeastKnowAllClipsAndHaveTheirJoints) {
  for (const char* body : {"Figures/Biped", "Figures/Beast"}) {
    const auto clips = LoadAssetAs<StateMachine>(body);
    for (const StatePtr& state : LoadAssetAs<StateMachine>("Figures/Poses")->states) {
      EXPECT_TRUE(clips->FindClip(state->clip)) << body << " " << state->clip;
    }
    for (const Joint& joint : clips->joints) EXPECT_TRUE(LoadTemplate(body)->Find(joint.at)) << joint.at;
  }
}

TEST_F(ShippedFiguresTest, HeroesRollOverTheGround) {
  for (const char* hero : {"Warrior", "Macho", "Archer", "Sorcerer"}) {
    const auto figure = LoadTemplate(Format("Figures/Heroes/{0}", hero))->Copy();
    Animator& animator = *figure->Get<Animator>();
    animator.SetStates(LoadAssetAs<StateMachine>("Figures/Poses"));
    for (const float moment : {0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f}) {
      animator.Play("Roll", moment);
      animator.Pose();
      const auto neck = figure->FindNamed("Bip001 Head");
      // A point 0.25 above the joint along its own up axis, so it turns with the head through the
      // roll.
      const Vec3 head = neck->Position() + neck->Rotation() * up * 0.25f;
      EXPECT_GT(head.y, 0.1f) << hero << " at " << moment;
    }
  }
}

TEST_F(ShippedFiguresTest, UnitsWalkThroughTheGateAndAroundTheWall) {
  Template(R"(<template><surface size="40 0 40"/><include template="Scenery/Gate" at="Gate"/>
    <include template="Scenery/Wall" at="Wall" x="8"/></template>)")
      ->Copy();
  EXPECT_NEAR(FindPath({0, 0, -5}, {0, 0, 5}).Length(), 10, 0.2f);
  // The straight way would be 10 long, as at the gate, so more than 12 proves a detour.
  EXPECT_GT(FindPath({8, 0, -5}, {8, 0, 5}).Length(), 12);
}
