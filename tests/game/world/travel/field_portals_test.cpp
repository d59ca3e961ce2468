/*
 * Leads a hero in the field to portals and a shrine and checks when they ask, warn, refuse or let
 * him through. The tests put him outside a trigger and then inside it, because the crossing is
 * what sets it off, and wait a little after each step. Battle state, level and edition are set
 * before he steps in, since they decide what happens there. Whether he goes is read from GetIsWarp
 * or from the scene that follows.
 */
#include "core/settings/game_option.h"
#include "engine/physics/mover.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "world/travel/point_info.h"
#include "world/travel/portal_trigger.h"
#include "world/travel/way_point_object.h"

namespace {

class FieldPortals : public FieldGame {
 public:
  // Portal 103 leads to the shore.
  void StandAt(float x) {
    // Server and client both have to learn the place: the figure sets off the trigger, but the
    // server judges the warp by its own record. The wait gives the trigger time to notice him.
    Client().player->location.position = {x, 100};
    Hero()->Object().SetPosition({x, 0, 100});
    Wait(0.4);
  }
};

TEST_F(FieldPortals, AHeroWhoIsHitWhileHeIsAskedStaysFreeAndGoesLater) {
  StandAt(189);
  Hero()->SetBattleState(true);
  // The question was opened in peace and the fight began afterwards, so the battle has to be
  // looked at again when the answer is given.
  Tap("ButtonOK");
  Wait(0.4);
  EXPECT_FALSE(Hero()->GetIsWarp());

  for (const bool fights : {true, false}) {
    // He steps out to 185 in each round, so that he enters the gate anew with the battle state of
    // that round. In the first no question may appear, in the second it must.
    StandAt(185);
    Hero()->SetBattleState(fights);
    StandAt(189);
    ASSERT_EQ(IsShown("ButtonOK"), !fights);
  }
  Tap("ButtonOK");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "Level_Mmo01_B");
}

TEST_F(FieldPortals, AGateWarnsAHeroOfMuchStrongerMonsters) {
  for (const int level : {1, 50}) {
    UserInfo::instance().GetCurrentCharacterStatus().Level = level;
    StandAt(185);
    StandAt(189);
    const std::string question = TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent");
    // Both sides are truth values: the warning has to be there at level 1 and missing at level 50.
    EXPECT_EQ(question.find("The monsters there are level") != std::string::npos, level == 1) << question;
  }
}

TEST_F(FieldPortals, AHeroWhoWalksByHimselfGoesThroughOnceHisFightIsOver) {
  StandAt(180);
  Hero()->SetBattleState(true);
  PointInfo gate;
  gate.position = {190, 0, 100};
  gate._ePathTye = PathType::PORTAL;
  Hero()->Navgation_Add(gate);
  Wait(3);
  EXPECT_FALSE(Hero()->GetIsWarp());
  // Nothing here ends the battle; it has to run out by itself. The new scene counts as well,
  // because the warp may be over between two looks at the flag.
  EXPECT_TRUE(InTime([] { return Hero()->GetIsWarp() || ActiveScene() == "Level_Mmo01_B"; }));
}

TEST_F(FieldPortals, AShrineServesOnlyThePlayersOwnHeroAndNotInBattle) {
  const auto other = Players().GetPlayerController(Stranger("Bori", {103, 100})->location.objectId);
  EXPECT_FALSE(WayPointObject::PlayerCheck(*other->Object().Get<Mover>()));
  EXPECT_TRUE(WayPointObject::PlayerCheck(*Hero()->Object().Get<Mover>()));

  Hero()->SetBattleState(true);
  Hero()->Object().SetPosition({107, 0, 103});
  Wait(0.4);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_PK_BattleIng_CantUse"));
  EXPECT_FALSE(IsOpen(Page::WayPoints));

  struct Step {
    bool isNear, fights, isOpen;
  };
  // He opens the page in peace, then leaves while he fights, and it stays open. It stays so when
  // the fight ends with him outside, since he crosses no edge then. He has to come back and leave
  // in peace, as he does below, to close it.
  for (const Step& step :
       {Step{false, false, false}, {true, false, true}, {false, true, true}, {false, false, true}}) {
    Hero()->SetBattleState(step.fights);
    Hero()->Object().SetPosition({step.isNear ? 107.f : 100.f, 0, 103});
    Wait(0.6);
    EXPECT_EQ(IsOpen(Page::WayPoints), step.isOpen) << step.isNear << step.fights;
  }
  Hero()->Object().SetPosition({107, 0, 103});
  Wait(0.6);
  Hero()->Object().SetPosition({100, 0, 103});
  Wait(0.6);
  EXPECT_FALSE(IsOpen(Page::WayPoints));
}

TEST_F(FieldPortals, OneEditionDoesNotAsk) {
  const auto edition = std::exchange(GameOption::instance->servermode, e_Server_Mode::KW);
  StandAt(189);
  // Put back before the check, so that the edition doesn't leak into the tests that follow. No
  // button is tapped: standing in the gate is enough here.
  GameOption::instance->servermode = edition;
  EXPECT_TRUE(Hero()->GetIsWarp());
}

TEST_F(FieldPortals, NorDoesAPlainPortal) {
  // Has the same portal index as the real gate but lies at 185, where that gate doesn't ask yet.
  // So a warp from there can come from this one alone.
  auto& plain = Template(R"(<template name="Plain" layer="Portal">
      <sphereCollider trigger="1" radius="1"/> <PortalTrigger portalIndex="103"/>
    </template>)")
                    ->Copy({185, 0, 100})
                    ->GetOrAdd<PortalTrigger>();
  StandAt(185);
  EXPECT_TRUE(plain.IsTriggerStay());
  EXPECT_TRUE(Hero()->GetIsWarp());
}

} // namespace
