/*
 * Checks the things that stand about in a stage: gadgets placed from table rows, statues that a
 * hero wakes by staying with them, and roofs that fade above him. Gadgets come from a small
 * template whose markers are resolved in the next frame, the others from prefabs placed around the
 * hero. Most checks then move a hero or let time pass around a known duration.
 */
#include "combat/gadgets/gadget_state_manager.h"
#include "combat/team/soul_manager.h"
#include "engine/drawing/visual.h"
#include "engine/scene/scene.h"
#include "kit/fight_game.h"
#include "stage/gadgets/activate_guardian_object.h"
#include "tables/table_manager.h"

namespace {

class StageGadgets : public FightGame {
 public:
  // Creates a group for each of those rows of a story stage: 1 is a monster, 5 a barrel and 6 a chest.
  static Ref<SceneObject> Place(std::initializer_list<int> rows) {
    // Has to be loaded before the template is copied, as the markers refer to its rows. The row
    // number also serves as the distance, so a barrel of row 5 stands at z = 5.
    TableManager::instance->LoadStageMonster("Data/Table/StageMonster/StageMonster_101");
    std::string spots;
    for (const int row : rows)
      spots += fmt::format(R"(<Spawn_Gadget at="{0}/A" monsterIndex="{0}" z="{0}"/>)", row);
    Template(fmt::format(R"(<template name="Spots"> <StageGadget/> {} </template>)", spots))->Copy();
    Frame();
    return FindObject("Gadgets");
  }
};

// Row 99 is skipped and 5 is placed. Row 1 is a monster and ends the placing, so the chest of row
// 6 is never reached and one child remains.
TEST_F(StageGadgets, AMissingRowIsSkippedAndOneOfAMonsterEndsThePlacing) {
  const auto placed = Place({99, 5, 1, 6});
  ASSERT_EQ(placed->ChildCount(), 1);
  EXPECT_EQ(placed->Child(0).Position(), forward * 5.0f);
  EXPECT_EQ(placed->Child(0).Get<GadgetObject>()->gadgetstatus.Hp, 20);
}

TEST_F(StageGadgets, ABarrelBreaksAtOneBlowAndDropsOrbs) {
  LoadTemplate("Prefabs/InGame/SoulManager")->Copy();
  ASSERT_TRUE(Within(9, [] { return SoulManager::instance->dic_Soul.contains(OrbType::GOLD); }));
  SceneObject& barrel = Place({5})->Child(0);
  const GadgetStateManager& states = *barrel.Get<GadgetStateManager>();
  // The first blow breaks the barrel; the second must leave it in the same state.
  for (int blow = 0; blow < 2; ++blow) {
    SendHit(barrel, Hit_Data(hero->unitData, hero->Object(), 0, false));
    EXPECT_EQ(states.curState, E_GadgetState::DIE);
  }
  EXPECT_FALSE(barrel.Get<Collider>()->Enabled());
  EXPECT_TRUE(Within(1.5, [] { return FindInScene<Soul>() != nullptr; }));
  EXPECT_EQ(states.curState, E_GadgetState::DIE);
  EXPECT_TRUE(Within(1.5, [&] { return !barrel.Shown(); }));
}

// Waking takes a little longer than the activateTime of 1. The hero leaves after 1 second, and
// that time is lost: the new attempt is unfinished after 1.1 seconds and done after 1.4.
// Completing the other statue first makes this one the last, which wakes the group and later
// reveals the gift.
TEST_F(StageGadgets, TheLastStatueWakesItsGroupAndLeavingOneStartsItAnew) {
  const auto group = Template(R"(<template name="Group">
      <include template="Prefabs/Gadget/Guardian" at="Near"> <ActivateGuardianObject activateTime="1" gift="Gift"/> </include>
      <include template="Prefabs/Gadget/Guardian" at="Far" z="9"/> <object at="Gift" active="0"/> </template>)")
                         ->Copy();
  const auto statues = group->GetAllBelow<ActivateGuardianObject>();
  statues[0]->Object().Send("Activate", Ref(hero->Object())); // as the state of a hero does
  EXPECT_TRUE(statues[0]->activateEffect->Shown());
  Wait(1);
  hero->Object().SetPosition(right * 5.0f);
  Wait(0.5);
  EXPECT_FALSE(statues[0]->completeEffect->Shown());

  statues[1]->Complete(hero->Object());
  EXPECT_FALSE(statues[1]->IsWakingUp());
  statues[0]->Activate(hero->Object());
  Wait(1.1);
  EXPECT_FALSE(statues[0]->completeEffect->Shown());
  Wait(0.3);
  EXPECT_TRUE(statues[0]->completeEffect->Shown());
  EXPECT_TRUE(statues[0]->IsWakingUp());
  EXPECT_FALSE(group->Find("Gift")->Shown());
  Wait(2.1);
  EXPECT_TRUE(group->Find("Gift")->Shown());
}

// The partner walks away after half a second. The hero's work must go on regardless and be done at
// 1.4 seconds, as it would be without him.
TEST_F(StageGadgets, APartnerWhoPassesByHoldsNobodyUp) {
  const auto statue =
      Template(R"(<template name="Statue"> <include template="Prefabs/Gadget/Guardian" at="One">
      <ActivateGuardianObject activateTime="1"/> </include> </template>)")
          ->Copy()
          ->GetBelow<ActivateGuardianObject>();
  const auto partner = AddPartner();
  Wait(0.1);
  statue->Activate(hero->Object());
  Wait(0.5);
  partner->Object().SetPosition(right * 9.0f);
  Wait(0.9);
  EXPECT_TRUE(statue->completeEffect->Shown());
}

TEST_F(StageGadgets, ARoofOfSeveralPiecesFadesAsAWhole) {
  const auto arcade = LoadTemplate("Prefabs/Stage/Arcade")->Copy();
  Wait(0.6);
  for (const char* roof : {"Roof0", "Roof1"})
    EXPECT_EQ(arcade->Find(roof)->Get<Model>()->material.colors["_Color"].a, 0) << roof;
  // The pillars hold no colour of their own, which shows that the fade was applied to the roof
  // pieces and not to the whole building.
  EXPECT_FALSE(arcade->Find("Pillars0")->Get<Model>()->material.colors.contains("_Color"));
}

TEST_F(StageGadgets, ARoofFadesWhileTheHeroIsInside) {
  const auto house = LoadTemplate("Prefabs/Stage/Gatehouse")->Copy();
  // A reference, so the later checks read the current value. The partner's leaving must not change
  // it; only the hero's does.
  const float& alpha = house->Find("Roof")->Get<Model>()->material.colors["_Color"].a;
  const auto partner = AddPartner();
  Wait(0.6);
  EXPECT_EQ(alpha, 0);
  partner->Object().SetPosition(right * 10.0f);
  Wait(0.6);
  EXPECT_EQ(alpha, 0);
  hero->Object().SetPosition(right * 10.0f);
  Wait(0.6);
  EXPECT_EQ(alpha, 1);
}

} // namespace
