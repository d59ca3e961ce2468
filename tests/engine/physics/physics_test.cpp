/*
 * Exercises contacts, ray casts and the mover against small worlds that are written as XML.
 * Listener components turn contact hooks into sentences such as "Area enters Hero" and append them
 * to one shared list. The fixture's Step runs a single short frame and hands over what was heard
 * in it, so a test alternates between changing the world and comparing the sentences of the next
 * step. Other tests call CastRay or Move and compare points and positions with values that follow
 * from the sizes in the XML.
 */
#include "engine/physics/physics.h"

#include <gmock/gmock.h>

#include "engine/physics/mover.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

std::vector<std::string> heard;

// Records the contacts that are reported to it.
class Listener : public Component {
 public:
  static void Describe(Kind<Listener>&) {}
  // The sentence starts with the object that was told, so a contact between two listeners gives
  // two sentences, one from either side.
  void Note(const char* what, Collider& other) {
    heard.push_back(Object().name + what + other.Object().name);
  }
  void OnTriggerEnter(Collider& other) override { Note(" enters ", other); }
  void OnTriggerStay(Collider& other) override { Note(" stays with ", other); }
  void OnTriggerExit(Collider& other) override { Note(" leaves ", other); }
  void OnContactEnter(Collider& other) override { Note(" hits ", other); }
  void OnContactStay(Collider& other) override { Note(" leans on ", other); }
  void OnContactExit(Collider& other) override { Note(" lets go of ", other); }
};
COMPONENT(Listener);

// Looks for ground below it as soon as it is created.
class GroundSeeker : public Component {
 public:
  static void Describe(Kind<GroundSeeker>&) {}
  // The ray starts at y 50 and reaches down to y -50. It is cast from the creation hook on
  // purpose, because the result shows which colliders exist at that moment.
  void OnCreate() override { found = CastRay({{0, 50, 0}, -up, 100}, LayerMask::Of("MMO_Map_Collider")); }
  std::optional<RayHit> found;
};
COMPONENT(GroundSeeker);

class PhysicsTest : public HeadlessGame {
 public:
  PhysicsTest() { heard.clear(); }
  // A frame of 0.02 seconds holds one physics step, so a contact is told once per call. Clearing
  // first drops whatever was heard since the last call.
  static std::vector<std::string> Step() {
    heard.clear();
    Frame(1, 0.02);
    return std::exchange(heard, {});
  }
  // An empty log is required here, so that a complaint about the XML fails the test at its cause
  // and not at a later comparison.
  Ref<SceneObject> Make(std::string_view xml) const {
    const auto copy = Template(xml)->Copy();
    EXPECT_THAT(log, ElementsAre());
    return copy;
  }
  void ExpectNear(const Vec3& actual, const Vec3& expected, float tolerance = 0.002f) const {
    EXPECT_LT(glm::distance(actual, expected), tolerance) << actual.x << " " << actual.y << " " << actual.z;
  }
};

} // namespace

TEST_F(PhysicsTest, TriggersTellWhoEntersStaysAndLeaves) {
  // Hero starts at x 5, outside the area's radius of 2. Its listener is disabled, yet the expected
  // sentences include Hero's side: contact hooks reach disabled components too.
  const auto pair = Make(R"(<template name="Pair">
    <Listener at="Area"/><sphereCollider at="Area" trigger="1" radius="2"/>
    <Listener at="Hero" enabled="0"/><mover at="Hero" x="5"/></template>)");
  const auto hero = pair->Find("Hero");
  EXPECT_THAT(Step(), ElementsAre());
  hero->SetPosition({1, 0, 0});
  EXPECT_THAT(Step(), UnorderedElementsAre("Area enters Hero", "Hero enters Area"));
  EXPECT_THAT(Step(), UnorderedElementsAre("Area stays with Hero", "Hero stays with Area"));
  // The centres are 1 apart. The mover's radius is 0.5 by default, so 0.25 + 0.5 = 0.75 no longer
  // bridges the distance, although neither object moved.
  pair->Find("Area")->Get<SphereCollider>()->radius = 0.25f;
  EXPECT_THAT(Step(), UnorderedElementsAre("Area leaves Hero", "Hero leaves Area"));
}

TEST_F(PhysicsTest, SwitchingOffTellsNoExitAndSwitchingOnEntersAnew) {
  const auto pair = Make(R"(<template name="Pair"><Listener at="Area"/><sphereCollider at="Area" trigger="1"/>
    <boxCollider at="Crate"/></template>)");
  const auto area = pair->Find("Area");
  const auto sphere = area->Get<SphereCollider>();
  // Crate has no listener, so only Area's side is heard.
  EXPECT_THAT(Step(), ElementsAre("Area enters Crate"));
  sphere->SetEnabled(false);
  EXPECT_THAT(Step(), ElementsAre());
  sphere->SetEnabled(true);
  EXPECT_THAT(Step(), ElementsAre("Area enters Crate"));
  // Off and on again between two steps.
  sphere->SetEnabled(false);
  // The contact doesn't survive the switch, even though no step saw the collider disabled. The
  // next step tells an enter and not a stay.
  sphere->SetEnabled(true);
  EXPECT_THAT(Step(), ElementsAre("Area enters Crate"));
  area->SetActive(false);
  area->SetActive(true);
  EXPECT_THAT(Step(), ElementsAre("Area enters Crate"));
  // Destroy takes effect at the end of a frame. The step inside the next frame still finds Crate,
  // and the one after that tells no exit.
  pair->Find("Crate")->Destroy();
  EXPECT_THAT(Step(), ElementsAre("Area stays with Crate"));
  EXPECT_THAT(Step(), ElementsAre());
}

TEST_F(PhysicsTest, SolidsTellTheBodyAboveToo) {
  // Skin has the solid collider and Monster, its parent, has the body. Sight overlaps Wall in both
  // steps, but Monster is expected to hear nothing of that trigger: what is passed up to the body
  // here are the solid contacts.
  const auto group = Make(R"(<template name="Group">
    <body at="Monster"/><Listener at="Monster"/>
    <capsuleCollider at="Monster/Skin"/><Listener at="Monster/Skin"/>
    <sphereCollider at="Monster/Sight" trigger="1" radius="3"/>
    <boxCollider at="Wall" x="1"/></template>)");
  // The order matters: the collider's own object is told before the object with the body.
  EXPECT_THAT(Step(), ElementsAre("Skin hits Wall", "Monster hits Wall"));
  group->Find("Wall")->SetPosition({2, 0, 0});
  EXPECT_THAT(Step(), ElementsAre("Skin lets go of Wall", "Monster lets go of Wall"));
}

TEST_F(PhysicsTest, ASolidThatBecomesATriggerKeepsItsContacts) {
  // Crate's face is at x 0.5 and Wall's at 1.005 - 0.5 = 0.505. The gap of 5 mm still counts as
  // touching, for the solid pair and for Area's sphere as well.
  const auto group =
      Make(R"(<template name="Group"><sphereCollider at="Area" trigger="1"/><Listener at="Area"/>
    <boxCollider at="Crate"/><boxCollider at="Wall" x="1.005"/><Listener at="Wall"/></template>)");
  const auto crate = group->Find("Crate")->Get<BoxCollider>();
  Step();
  // The contact between Wall and Crate began as a solid one and goes on as such: Wall "leans on"
  // Crate and doesn't "stay with" it. No exit or new enter is told for the change.
  crate->trigger = true;
  EXPECT_THAT(Step(), UnorderedElementsAre("Area stays with Crate", "Wall leans on Crate",
                                           "Area stays with Wall", "Wall stays with Area"));
}

TEST_F(PhysicsTest, LayersAndPairsCanBeKeptApart) {
  const auto group = Make(R"(<template name="Group"><Listener at="A"/><boxCollider at="A" layer="Enemy"/>
    <boxCollider at="B" layer="Player"/></template>)");
  const auto a = group->Find("A")->Get<Collider>(), b = group->Find("B")->Get<Collider>();
  // The two layers are named in the opposite order when they are allowed to meet again, which
  // shows that the order doesn't matter. Ignore works the same way: b starts it and a ends it.
  SetLayersMeet(LayerNamed("Player"), LayerNamed("Enemy"), false);
  EXPECT_THAT(Step(), ElementsAre());
  SetLayersMeet(LayerNamed("Enemy"), LayerNamed("Player"), true);
  b->Ignore(*a);
  EXPECT_THAT(Step(), ElementsAre());
  a->Ignore(*b, false);
  EXPECT_THAT(Step(), ElementsAre("A hits B"));
}

TEST_F(PhysicsTest, RaysSeeTheWorldAsItStands) {
  const auto world =
      Make(R"(<template name="World"><surface at="Ground" layer="MMO_Map_Collider" size="200 0 200"/>
    <sphereCollider at="Ball" y="3" trigger="1"/><boxCollider at="Crate" layer="MMO_Map_Collider" x="5" size="1 2 1"/>
    </template>)");
  const auto ball = world->Find("Ball");
  // Without a mask the ray also hits triggers. Ball hangs at y 3 above Ground and is therefore met
  // first.
  auto hit = CastRay({{0.1f, 50, 0.1f}, -up, 100});
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider->Object().name, "Ball");
  // At x 50.1 the ray is far from Ball and from Crate at x 5, so it falls the full 50 to Ground.
  hit = CastRay({{50.1f, 50, 0}, -up, 100}, LayerMask::Of("MMO_Map_Collider"));
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider->Object().name, "Ground");
  ExpectNear(hit->point, {50.1f, 0, 0});
  ExpectNear(hit->normal, up);
  EXPECT_NEAR(hit->distance, 50, 0.002f);

  // No frame runs between the move and the ray, so a cast has to see new positions at once. Crate
  // is 2 high and centred at y 0, which puts its top at y 1.
  world->Find("Crate")->SetPosition({50, 0, 0});
  hit = CastRay({{50.1f, 50, 0}, -up, 100}, LayerMask::Of("MMO_Map_Collider"));
  ASSERT_TRUE(hit);
  ExpectNear(hit->point, {50.1f, 1, 0});
  // A reach of 40 from y 50 ends at y 10, above Crate.
  EXPECT_FALSE(CastRay({{50.1f, 50, 0}, -up, 40}));
  // A ray without a direction hits nothing and raises no error.
  EXPECT_FALSE(CastRay({{50.1f, 50, 0}, Vec3(0), 40}));

  const Ray through{{0, 3, -5}, forward};
  EXPECT_TRUE(CastRay(through, *ball->Get<Collider>()));
  EXPECT_FALSE(CastRay(through, *world->Find("Crate")->Get<Collider>()));
  // Rays miss a destroyed object immediately, unlike contacts, which are still told in the frame
  // that removes it.
  ball->Destroy();
  EXPECT_FALSE(CastRay(through));
}

TEST_F(PhysicsTest, ACreatedHookSeesTheWholeSceneThatIsBeingMade) {
  AssetFiles files;
  // First stands before Rock in the file, so its creation hook can only find Rock if the colliders
  // of the whole scene are in place before the first hook runs. Rock's top is at 2 + 1 = 3.
  files.Write("Scenes/Island.scene", R"(<scene><GroundSeeker at="First"/>
    <surface at="Map/Rock" layer="MMO_Map_Collider" y="2" size="4 2 4"/></scene>)");
  LoadScene("Island");
  Frame();
  const auto& found = FindObject("First")->Get<GroundSeeker>()->found;
  ASSERT_TRUE(found);
  ExpectNear(found->point, {0, 3, 0});
}

TEST_F(PhysicsTest, AMoverSlidesAndStandsOnGround) {
  // Wall's near face is at x 3 - 0.5 = 2.5. Hill rises 5 over a length of 10, about 27 degrees,
  // and Cliff rises 20 over 10, about 63 degrees.
  const auto world = Make(R"(<template name="World"><surface size="100 0 100"/>
    <surface at="Wall" x="3" size="1 4 20"/><surface at="Hill" z="20" points="-5 0 0, 5 0 0, 5 5 10, -5 5 10"/>
    <surface at="Cliff" z="-20" points="-5 0 0, 5 0 0, 5 20 -10, -5 20 -10"
      triangles="0, 1, 2, 0, 2, 3"/>
    <mover at="Hero" center="0 1 0" radius="0.3" y="1"/></template>)");
  const auto hero = world->Find("Hero");
  Mover& mover = *hero->Get<Mover>();
  // From y 1 this ends at 0.5, still in the air. The next move would end at -4.5 and is stopped by
  // the floor.
  mover.Move({0, -0.5f, 0});
  EXPECT_FALSE(mover.OnGround());
  mover.Move({0, -5, 0});
  EXPECT_TRUE(mover.OnGround());
  ExpectNear(hero->Position(), {0, 0, 0});

  // The mover slides along the wall. The wall is 2.5 m away, minus the mover's own width. Even long moves
  // don't go through it.
  mover.Move({10, -0.1f, 4});
  ExpectNear(hero->Position(), {2.2f, 0, 4});
  EXPECT_TRUE(mover.OnGround());

  // One climb: where the mover starts, how far it is pushed in total, its slope limit in degrees,
  // and the height it should end at. In the first row it goes from z 19 to 24, which is 4 past the
  // foot of the hill, and 4 * 0.5 gives 2.
  struct Slope {
    Vec3 foot, way;
    float limit, height;
  };
  const Slope slopes[] = {
      {{0, 0, 19}, {0, 0, 5}, 45, 2}, // up a hill of 27 degrees
      {{0, 0, 19}, {0, 0, 5}, 20, 0},
      {{0, 0, -19}, {0, 0, -5}, 45, 0}, // against a cliff of 63 degrees
  };
  for (const Slope& slope : slopes) {
    hero->SetPosition(slope.foot);
    mover.slopeLimit = slope.limit;
    // The push is split into 50 moves of 0.1 without a downward part. The mover must still count
    // as standing on the ground afterwards.
    for (int i = 0; i < 50; ++i) mover.Move(slope.way / 50.0f);
    EXPECT_NEAR(hero->Position().y, slope.height, 0.1f) << slope.limit;
    EXPECT_TRUE(mover.OnGround());
  }
}

TEST_F(PhysicsTest, AMoverKeepsToThinGroundThroughTheLongStridesOfSlowFrames) {
  // Ground has no thickness. Fountain covers z 100.6 to 104.4 and stands between many of the
  // goals, so the hero keeps running into it.
  const auto world =
      Make(R"(<template name="World"><surface at="Ground" position="100 0 100" size="200 0 200"/>
    <surface at="Fountain" position="100 1 102.5" size="3.8 2 3.8"/>
    <mover at="Hero" position="100 0 100" center="0 0.9 0" radius="0.2" height="1.8"/></template>)");
  const auto hero = world->Find("Hero");
  for (int step = 0; step < 5000; ++step) {
    // Strides grow from 0 to 1.9 and start over. The step number serves as an angle in radians, so
    // successive goals jump around a circle of radius 4. The height may change neither by sinking
    // through Ground nor by climbing Fountain.
    const float stride = 0.01f * static_cast<float>(step % 191), turn = static_cast<float>(step);
    const Vec3 goal = Vec3(100, 0, 101) + Vec3(std::cos(turn), 0, std::sin(turn)) * 4.0f;
    const Vec3 way = glm::normalize(goal - hero->Position()) * stride;
    hero->Get<Mover>()->Move({way.x, 0, way.z});
    ASSERT_NEAR(hero->Position().y, 0, 0.005f) << "after a stride of " << stride;
  }
}

TEST_F(PhysicsTest, ALongWallHoldsWhoeverPressesOn) {
  const auto world =
      Make(R"(<template name="World"><surface at="Ground" position="100 0 100" size="200 0 200"/>
    <surface at="Rim" center="100 0.5 197" size="200 1 1"/>
    <mover at="Hero" position="50 0 195" center="0 0.5 0" radius="0.3" height="1"/></template>)");
  const auto hero = world->Find("Hero");
  // 20,000 steps of 0.005 carry the hero 100 along Rim, from x 50 to 150, while it is pressed
  // against it all the way.
  for (int step = 0; step < 20'000; ++step) {
    hero->Get<Mover>()->Move({0.005f, -0.3f, 0.166f});
    ASSERT_LT(hero->Position().z, 196.25f) << "after " << step << " steps";
  }
}

TEST_F(PhysicsTest, AMoverPassesTriggersAndWhatItIgnores) {
  // Portal spans x 1.5 to 2.5 and Guard 3.5 to 4.5. The hero's radius is 0.5, so Guard stops it at
  // x 3, where it still touches Portal.
  const auto world = Make(R"(<template name="World"><mover at="Hero"/><Listener at="Hero"/>
    <boxCollider at="Portal" x="2" trigger="1"/><boxCollider at="Guard" x="4"/></template>)");
  const auto hero = world->Find("Hero");
  Mover& mover = *hero->Get<Mover>();
  mover.Move({2, 0, 0});
  EXPECT_THAT(Step(), ElementsAre("Hero enters Portal"));
  mover.Move({2, 0, 0});
  ExpectNear(hero->Position(), {3, 0, 0});
  EXPECT_THAT(Step(), UnorderedElementsAre("Hero stays with Portal", "Hero hits Guard"));
  // From here on the same move passes through Guard and covers its full length, 3 + 2 = 5.
  mover.Ignore(*world->Find("Guard")->Get<Collider>());
  mover.Move({2, 0, 0});
  ExpectNear(hero->Position(), {5, 0, 0});
}
