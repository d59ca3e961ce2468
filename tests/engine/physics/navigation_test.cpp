/*
 * Builds a small walkable map and checks paths, questions to the mesh and agents that walk on it.
 * The fixture copies the yard into the scene before each test. Agents move as frames pass, so the
 * tests give an order, let time run with Wait() or Frame(), and then look at positions.
 */
#include "engine/physics/navigation.h"

#include <gmock/gmock.h>

#include "engine/physics/agent.h"
#include "engine/physics/collider.h"
#include "kit/headless_game.h"

namespace {

// A yard of 20 m with a wall that can be passed at its right end, an island, and a ramp to a roof.
constexpr std::string_view yard = R"(<template name="Yard">
    <surface size="20 0 20"/>
    <surface at="Wall" x="-2" y="1.5" size="16 3 1"/>
    <surface at="Island" x="40" size="4 0 4"/>
    <surface at="Mud" z="20" size="20 0 20" area="1"/>
    <surface at="Ramp" x="-14" z="-8" points="4 0 -2, 4 0 2, -4 4 2, -4 4 -2"/>
  </template>)";

class NavigationTest : public HeadlessGame {
 public:
  // The yard reaches from -10 to 10 in x and z. The wall is centred at x = -2 and 16 long, so it
  // covers x from -10 to 6 and leaves a gap of 4 m at the right.
  NavigationTest() { Template(yard)->Copy(); }
  static void ExpectNear(const Vec3& actual, const Vec3& expected, float tolerance) {
    EXPECT_LT(glm::distance(actual, expected), tolerance)
        << testing::PrintToString(std::vector{actual.x, actual.y, actual.z});
  }
};

} // namespace

TEST_F(NavigationTest, PathsGoAroundWallsAndEndWhereTheMeshDoes) {
  const auto around = FindPath({0, 0, -5}, {0, 0, 5});
  EXPECT_EQ(around.state, PathState::Complete);
  EXPECT_GE(around.corners.size(), 3u);
  // The straight way is 10 m. Around the wall's end at x = 6 it is about 2 * sqrt(6² + 5²) = 15.6
  // m.
  EXPECT_GT(around.Length(), 15);
  ExpectNear(around.corners.back(), {0, 0, 5}, 0.01f);
  EXPECT_EQ(FindPath({0, 0, -5}, {5, 0, -5}).corners.size(), 2u);

  const auto towardsIsland = FindPath({0, 0, -5}, {40, 0, 0});
  EXPECT_EQ(towardsIsland.state, PathState::Partial);
  // The island isn't connected, so the path ends at the yard's edge nearest to it: x = 10 less a
  // margin of about 0.3 that the mesh keeps from edges.
  ExpectNear(towardsIsland.corners.back(), {9.7f, 0, 0}, 0.5f);
  EXPECT_EQ(FindPath({0, 0, -5}, {100, 0, 100}).state, PathState::None);

  // Areas are bits of the mask: the mud is area 1, so its bit is 1 << 1 = 2. It covers z from 10
  // to 30, and the goal at 20 lies in it.
  const AreaMask withoutMud = allAreas & ~2;
  EXPECT_EQ(FindPath({0, 0, 5}, {0, 0, 20}).state, PathState::Complete);
  EXPECT_NE(FindPath({0, 0, 5}, {0, 0, 20}, withoutMud).state, PathState::Complete);
}

TEST_F(NavigationTest, TheMeshAnswersQuestionsOfItsOwn) {
  const auto nearest = NearestOnMesh({3, 0.8f, -3}, 1);
  ASSERT_TRUE(nearest);
  ExpectNear(*nearest, {3, 0, -3}, 0.01f);
  // The ground is 1.2 m below and the search reaches only 1 m, while the point at 0.8 m above was
  // found.
  EXPECT_FALSE(NearestOnMesh({3, 1.2f, -3}, 1));
  EXPECT_FALSE(NearestOnMesh({0, 0.2f, 0}, 0.3f)); // inside the wall
  const auto onRamp = NearestOnMesh({-14, 1.8f, -8}, 1);
  ASSERT_TRUE(onRamp);
  // The ramp rises from 0 at x = -10 to 4 at x = -18, so it is 2 high at x = -14.
  EXPECT_NEAR(onRamp->y, 2, 0.15f);

  const auto edge = NearestEdge({0, 0, -2});
  ASSERT_TRUE(edge);
  // The wall's face is at z = -0.5, and the mesh stops about 0.3 before it.
  ExpectNear(edge->point, {0, 0, -0.8f}, 0.3f);
  const auto blocked = CastRayOnMesh({0, 0, -5}, {0, 0, 5});
  ASSERT_TRUE(blocked && blocked->blocked);
  ExpectNear(blocked->point, {0, 0, -0.8f}, 0.3f);
  EXPECT_FALSE(CastRayOnMesh({0, 0, -5}, {3, 0, -5})->blocked);
  EXPECT_EQ(SlideOnMesh({0, 0, -5}, {0, 0, 5}), blocked->point);
  EXPECT_EQ(SlideOnMesh({0, 0, -5}, {3, 0, -5}), Vec3(3, 0, -5));
}

TEST_F(NavigationTest, AWallThatIsSwitchedOffOpensTheWay) {
  MapSurface& wall = *FindObject("Wall")->Get<MapSurface>();
  // The last round puts the wall back, so the mesh has to follow changes both ways.
  for (const bool stands : {true, false, true}) {
    wall.SetEnabled(stands);
    EXPECT_EQ(FindPath({0, 0, -5}, {0, 0, 5}).Length() > 11, stands);
  }
}

TEST_F(NavigationTest, AnAgentWalksToItsDestination) {
  SceneObject& unit = NewObject("Unit");
  unit.SetPosition({0, 0.1f, -5});
  Agent& agent = unit.Add<Agent>();
  agent.offset = 0.1f;
  agent.stoppingDistance = 0.5f;
  agent.GoTo({0, 0, 5});
  // The order of these three checks matters: GoTo() leaves the path to be found later, and asking
  // for the remaining distance finds it at once, after which nothing is pending.
  EXPECT_TRUE(agent.Pending());
  EXPECT_GT(agent.RemainingDistance(), 15); // never 0 while the path isn't known yet
  EXPECT_FALSE(agent.Pending());

  Wait(1);
  EXPECT_NEAR(glm::length(agent.Velocity()), agent.speed, 0.01f);
  agent.Stop();
  Frame();
  const Vec3 stopped = unit.Position();
  Wait(0.5);
  EXPECT_EQ(unit.Position(), stopped);
  EXPECT_EQ(agent.Velocity(), Vec3(0));
  agent.Resume();
  Wait(8);
  // The agent halts up to 0.5 m short of its goal, its stopping distance; 0.05 is slack. The
  // height includes its offset of 0.1.
  ExpectNear(unit.Position(), {0, 0.1f, 5}, 0.55f);
  EXPECT_LE(agent.RemainingDistance(), agent.stoppingDistance);
}

TEST_F(NavigationTest, AnAgentCanBePlacedSwitchedOffAndReused) {
  SceneObject& unit = NewObject("Unit");
  unit.SetPosition({0, 0, -5});
  Agent& agent = unit.Add<Agent>();
  agent.turnSpeed = 360;
  agent.SetEnabled(false);
  // An order given while the agent is switched off is kept, and carried out once it is switched
  // on.
  agent.GoTo({5, 0, -5});
  Wait(0.5);
  EXPECT_EQ(unit.Position().x, 0);
  agent.SetEnabled(true);
  Wait(0.5);
  EXPECT_GT(unit.Position().x, 0.3f);

  // Moved by hand in the middle of its walk, the agent has to find a new way to the same goal.
  unit.SetPosition({0, 0, -9});
  Wait(5);
  ExpectNear(unit.Position(), {5, 0, -5}, 0.01f);

  agent.GoTo({-5, 0, -5});
  // Switching the object off drops the order that was just given, so the unit stays where it is.
  unit.SetActive(false);
  unit.SetActive(true);
  Wait(0.5);
  ExpectNear(unit.Position(), {5, 0, -5}, 0.01f);
  EXPECT_TRUE(agent.Follow(FindPath(unit.Position(), {5, 0, -8})));
  Wait(3);
  ExpectNear(unit.Position(), {5, 0, -8}, 0.01f);
  EXPECT_LT(Angle(unit.Forward(), -forward), 1);
}

TEST_F(NavigationTest, AnAgentForgetsItsWayWhenItArrivesOrIsSwitchedOff) {
  SceneObject& unit = NewObject("Unit");
  unit.SetPosition({0, 0, -5});
  Agent& agent = unit.Add<Agent>();
  agent.GoTo({2, 0, -5});
  Wait(2);
  // The goal is forgotten on arrival; otherwise the agent would walk back to it from here.
  unit.SetPosition({0, 0, -5});
  Wait(1);
  EXPECT_EQ(unit.Position().x, 0);

  agent.GoTo({2, 0, -5});
  agent.Stop();
  // Switching off clears the earlier Stop() along with the way, so the next GoTo() sets off
  // without Resume().
  agent.SetEnabled(false);
  agent.SetEnabled(true);
  EXPECT_EQ(agent.RemainingDistance(), 0);
  agent.GoTo({2, 0, -5});
  Wait(2);
  ExpectNear(unit.Position(), {2, 0, -5}, 0.01f);
}

TEST_F(NavigationTest, APackArrivesAndStandsApart) {
  const Vec3 goal{5, 0, -5};
  SceneObject& firm = NewObject("Firm");
  firm.SetPosition(goal);
  // An agent that doesn't yield isn't pushed aside, so it must still stand exactly on the goal at
  // the end.
  firm.Add<Agent>().yields = false;
  std::vector<Ref<Agent>> pack;
  for (int i = 0; i < 5; ++i) {
    SceneObject& unit = NewObject("Unit");
    // All five start on one spot, so they have to separate as well as arrive.
    unit.SetPosition({-5, 0, -5});
    pack.emplace_back(unit.Add<Agent>())->GoTo(goal);
  }
  Wait(10);
  EXPECT_EQ(firm.Position(), goal);
  for (const Ref<Agent>& one : pack) {
    // The goal itself is occupied, yet each agent has to count as arrived when it stands close by.
    // Otherwise the pack would push towards it forever.
    EXPECT_EQ(one->RemainingDistance(), 0);
    ExpectNear(one->Object().Position(), goal, 2.5f);
    for (const Ref<Agent>& other : pack) {
      if (one != other) EXPECT_GT(glm::distance(one->Object().Position(), other->Object().Position()), 0.9f);
    }
  }
}
