/*
 * Puts gadgets and visiting objects into a headless game, runs some frames and checks what the
 * gadgets told the visitors. GadgetVisitor stands in for a hero's component and notes each call in
 * a list that the tests compare.
 */
#include <gmock/gmock.h>

#include "combat/gadgets/gadget_object.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

class GadgetVisitor : public Component {
 public:
  // Static, so one list gathers the calls to all visitors in order. It outlives a test, which is
  // why the fixture's constructor clears it.
  static inline std::vector<std::string> told;

  // The gadgets don't know this class and reach its methods through these names.
  static void Describe(Kind<GadgetVisitor>& kind) {
    kind.Operation("AddHP", &GadgetVisitor::AddHP);
    kind.Operation("InGadget", &GadgetVisitor::InGadget);
    kind.Operation("OutGadget", &GadgetVisitor::OutGadget);
  }
  void AddHP(int hp) { told.push_back(fmt::format("healed by {}", hp)); }
  void InGadget(GadgetInfo gadget) { told.push_back("at " + gadget.target->name); }
  void OutGadget() { told.push_back("away"); }
};

class Gadgets : public HeadlessGame {
 protected:
  Gadgets() { GadgetVisitor::told.clear(); }

  static Ref<SceneObject> Visit(std::string tag) {
    const auto visitor = Template(R"(<template><GadgetVisitor/><mover/></template>)")->Copy();
    visitor->tag = std::move(tag);
    return visitor;
  }
};

} // namespace

// Registers the class so that the templates can name it as an element.
COMPONENT(GadgetVisitor);

TEST_F(Gadgets, FoodHealsOnlyTheFirstHeroAndVanishes) {
  const auto food =
      Template(R"(<template><FoodObject Hp="40"/><sphereCollider trigger="1"/></template>)")->Copy();
  // The enemy comes alone and first, so the food's survival shows that it was passed over. The
  // object stays in the scene although the returned Ref is dropped.
  Visit("Enemy");
  Frame(5);
  EXPECT_TRUE(food->Shown());
  Visit("Player");
  // Both heroes touch the food in the same frames, yet only one healing may be told.
  Visit("Player");
  Frame(5);
  EXPECT_THAT(GadgetVisitor::told, ElementsAre("healed by 40"));
  EXPECT_FALSE(food->Shown());
}

TEST_F(Gadgets, ABoxTellsAHeroWhenItIsWithinReach) {
  Template(R"(<template><OpenBoxObject/><sphereCollider trigger="1"/></template>)")->Copy()->name = "Box";
  const auto hero = Visit("Player");
  Frame(5);
  // Ten units away is out of the box's reach.
  hero->SetLocalPosition({10, 0, 0});
  Frame(5);
  EXPECT_THAT(GadgetVisitor::told, ElementsAre("at Box", "away"));
}
