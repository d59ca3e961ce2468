/*
 * Checks how scene objects are referred to, found, hidden, moved to other parents and protected as
 * templates. The tests build small trees, from code or from XML, and ask for results directly. A
 * frame is run only where destroyed objects have to be gone for good or the log is to be read
 * after one.
 */
#include <gmock/gmock.h>

#include "engine/physics/collider.h"
#include "engine/scene/hidden_by.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

using ObjectTest = HeadlessGame;

TEST_F(ObjectTest, AReferenceStaysNoneWhenAnotherObjectTakesThePlace) {
  const Ref<SceneObject> gone = NewObject("gone");
  gone->Destroy();
  Frame();
  // The new object may be stored where the old one was. The old reference must still read as none
  // and not turn into a reference to the newcomer.
  const Ref<SceneObject> next = NewObject("next");
  EXPECT_EQ(gone, nullptr);
  EXPECT_NE(gone, next);
  EXPECT_THROW(gone->Path(), MissingReference);
}

TEST_F(ObjectTest, LookUpsInTheSceneFindOnlyWhatIsShown) {
  SceneObject& pool = NewObject("Pool");
  SceneObject &hidden = NewObject("Item", pool), &shown = NewObject("Item", pool);
  hidden.tag = shown.tag = "Loot";
  hidden.SetActive(false);
  // A search from an object includes hidden children and returns the first match. A search of the
  // scene skips hidden objects, with a plain name as well as with a path.
  EXPECT_EQ(pool.Find("Item"), Ref(hidden));
  EXPECT_EQ(pool.FindNamed("Item"), Ref(hidden));
  EXPECT_EQ(FindObject("Item"), Ref(shown));
  EXPECT_EQ(FindObject("Pool/Item"), Ref(shown));
  // Names are matched with regard to upper and lower case.
  EXPECT_EQ(FindObject("pool"), nullptr);
  EXPECT_THAT(FindObjectsWithTag("Loot"), ElementsAre(Ref(shown)));

  // No frame follows, so a destroyed object has to vanish from its parent's children and from
  // look-ups immediately.
  shown.Destroy();
  EXPECT_THAT(pool.Children(), ElementsAre(Ref(hidden)));
  EXPECT_EQ(FindObject("Pool/Item"), nullptr);
  EXPECT_THAT(FindObjectsWithTag("Loot"), ElementsAre());
}

TEST_F(ObjectTest, AnObjectComesBackOnceNobodyHidesIt) {
  SceneObject& hud = NewObject("Hud");
  // The colliders merely serve as two different components that can hide something.
  const auto &pause = NewObject("Pause").Add<BoxCollider>(), &scene = NewObject("Scene").Add<BoxCollider>();
  // Each entry gives who acts, whether it hides or lets go, and whether the object is shown
  // afterwards. Hiding twice counts once: "scene" hides two times and a single release is enough.
  // The last release has nothing left to undo and changes nothing.
  const std::tuple<const Component&, bool, bool> steps[] = {
      {pause, true, false}, {scene, true, false},  {scene, true, false}, {pause, false, false},
      {pause, true, false}, {scene, false, false}, {pause, false, true}, {scene, false, true}};
  for (const auto& [hider, hides, isShown] : steps) {
    SetHiddenBy(hider, hud, hides);
    EXPECT_EQ(hud.Shown(), isShown);
  }
}

TEST_F(ObjectTest, SearchesFindDerivedComponentsAndHiddenOnesWhenAsked) {
  const auto top = Template(R"(<template><boxCollider at="Hidden" active="0"/><object at="Hidden/Low"/>
      <sphereCollider at="Shown"/><object at="Shown/Low"/></template>)")
                       ->Copy();
  // Asking for the base type finds the box and the sphere.
  const auto hidden = top->Find("Hidden")->Get<Collider>(), shown = top->Find("Shown")->Get<Collider>();
  ASSERT_TRUE(hidden && shown);
  // Hidden comes first in the tree but is passed over, unless the search is told to include hidden
  // objects.
  EXPECT_EQ(top->GetBelow<Collider>(), shown);
  EXPECT_THAT(top->GetAllBelow<Collider>(true), ElementsAre(hidden, shown));
  EXPECT_EQ(top->Find("Shown/Low")->GetAbove<Collider>(), shown);
  EXPECT_EQ(top->Find("Hidden/Low")->GetAbove<Collider>(), nullptr);
  EXPECT_EQ(top->Find("Hidden/Low")->GetAbove<Collider>(true), hidden);
  EXPECT_EQ(FindInScene<Collider>(), shown);
}

TEST_F(ObjectTest, ANewParentKeepsTheWorldPoseOrTheLocalOne) {
  const auto parent = Template(R"(<template x="10" rotation="0 90 0" scale="2"/>)")->Copy();
  SceneObject &stays = NewObject("stays"), &goes = NewObject("goes");
  stays.SetPosition({0, 0, 1});
  goes.SetPosition({0, 0, 1});
  stays.SetParent(parent);
  goes.SetParent(parent, KeepPose::Local);
  EXPECT_LT(glm::distance(stays.Position(), Vec3(0, 0, 1)), 0.001f);
  // A product equal to the unit vector shows that neither the direction nor the size was taken
  // over from the turned and doubled parent.
  EXPECT_LT(glm::distance(stays.Forward() * stays.Scale(), forward), 0.001f);
  // The local (0, 0, 1) is doubled to (0, 0, 2), turned by 90 degrees to (2, 0, 0) and moved by
  // the parent's 10.
  EXPECT_LT(glm::distance(goes.Position(), Vec3(12, 0, 0)), 0.001f);
  // Setting the parent that an object already has doesn't move it to the end of the children.
  stays.SetParent(parent);
  EXPECT_THAT(parent->Children(), ElementsAre(Ref(stays), Ref(goes)));
}

TEST_F(ObjectTest, ATemplateCanNeitherBeDestroyedNorPutIntoTheScene) {
  ExpectError("the template A can't");
  const auto original = Template(R"(<template name="A"/>)");
  original->DestroyNow();
  original->SetParent(NewObject("parent"));
  Frame();
  // Both attempts are refused with one log entry each, and the template keeps its place without a
  // parent.
  EXPECT_EQ(log.size(), 2u);
  EXPECT_EQ(original->Path(), "A");
}
