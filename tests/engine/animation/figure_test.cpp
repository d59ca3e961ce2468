/*
 * Checks how a clip poses the joints of a figure and how its mesh and shadow follow. The fixture
 * writes the states, the clip with its joints and the mesh as assets and then makes the figure
 * from a template that refers to them, so the files must exist first. Tests let time pass, then
 * read the solids the camera sees, the flat vertices, or the place of Prop, a joint that follows
 * the hand.
 */
#include <gmock/gmock.h>

#include "engine/animation/animator.h"
#include "engine/animation/mesh_model.h"
#include "engine/drawing/frame_drawer.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

namespace {

// A stick figure that lifts its arm within two seconds, before a camera.
class FigureTest : public HeadlessGame {
 public:
  FigureTest() {
    assets.Write("Stick.states", R"(<states>
      <joint name="Arm" at="Bones/My R Arm" position="0 1 0"/><joint name="Hand" at="Bones/My R Arm/Hand"/>
      <joint name="Prop" at="Bones/Prop" follows="Hand"/>
      <clip name="lift"><key/><key at="1" Arm="-180" Arm.move="0 2 0"/></clip></states>)");
    assets.Write("Greeter.states", R"(<states><state name="Greet" length="2" clip="lift"/></states>)");
    assets.Write("Stick.meshes", R"(<meshes><mesh name="Arms" bone="My R Arm" color="skin" mirror="1">
      <Box at="0.5 -1 0"/></mesh></meshes>)");
    figure = Template(R"(<template><animator states="Greeter" clips="Stick"/>
      <object at="Bones/My R Arm/Hand" y="-1"/><object at="Bones/My L Arm"/><object at="Bones/Prop"/>
      <mesh at="Body" library="Stick" meshes="Arms" palette="skin=FF0000" skeleton="Bones"/></template>)")
                 ->Copy({0, 0, 10});
  }

  std::vector<SolidShape> Look() const {
    WorldPicture picture;
    LookAtWorld(*eye, picture);
    return picture.scene.solids;
  }
  // The place is relative to Bones. Prop shows the pose of the whole chain, since it has to follow
  // Hand, which hangs from Arm.
  bool PropIsAt(const Vec3& place) const {
    return glm::distance(figure->Find("Bones/Prop")->LocalPosition(), place) < 0.001f;
  }

  AssetFiles assets;
  Ref<Camera> eye = NewObject("Eye").Add<Camera>();
  Ref<SceneObject> figure;
};

} // namespace

TEST_F(FigureTest, AClipIsStretchedOverItsStateAndTheMeshGoesWithTheBones) {
  figure->Find("Bones")->SetActive(false);
  // One second is half of the state, so the one-second clip stands at 0.5: Arm is turned by -90
  // and raised from 1 to 2. The box at 0.5 -1 0 thus swings to 0.5 0 1 and lands at 0.5 2 11. The
  // mirrored box hangs from the left arm, which no clip moves.
  Frame(1, 1);
  const auto solids = Look();
  ASSERT_EQ(solids.size(), 2);
  EXPECT_LT(glm::distance(Vec3(solids[0].place[3]), Vec3(0.5f, 2, 11)), 0.001f);
  EXPECT_LT(glm::distance(Vec3(solids[1].place[3]), Vec3(-0.5f, -1, 10)), 0.001f);
  EXPECT_EQ(solids[0].look.color, (Color{1, 0, 0, 1}));
  EXPECT_TRUE(PropIsAt({0, 2, 1}));
}

TEST_F(FigureTest, JointsRestUnlessTheyAreSeenOrCarrySomething) {
  eye->Object().SetEuler({0, 180, 0});
  Frame(1, 1);
  EXPECT_THAT(Look(), testing::IsEmpty());
  EXPECT_TRUE(PropIsAt({0, 0, 0}));
  // A model below Prop makes the joints move though the camera still looks away. At the end of the
  // clip Arm is at height 3 and turned by 180, so the hand points up to 4.
  NewObject("Glow", figure->Find("Bones/Prop")).Add<Model>();
  Frame(20, 0.1);
  EXPECT_TRUE(PropIsAt({0, 4, 0}));
}

TEST_F(FigureTest, ItsShadowStaysOnTheGroundInAJump) {
  Template(R"(<template><boxCollider at="Floor" y="-0.5"/></template>)")->Copy({0, 0, 10});
  MeshModel& body = *figure->Find("Body")->Get<MeshModel>();
  body.shadow = true;
  body.ground = LayerMask::All();
  const auto shadowAt = [&](float height) {
    figure->SetPosition({0, height, 10});
    Frame();
    WorldPicture picture;
    LookAtWorld(*eye, picture);
    // Without a shadow the result is NAN, which is near nothing, so the comparison below fails
    // instead of passing on two missing shadows.
    return picture.flat.Vertices().empty() ? NAN : picture.flat.Vertices().front().position.y;
  };
  EXPECT_NEAR(shadowAt(0), shadowAt(2), 0.01f);
}
