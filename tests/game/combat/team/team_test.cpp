/*
 * Follows a team through swaps, transformations, arenas and rewards, and checks who is shown, who
 * steers and when each change happens. Field leaves the heroes hidden for tests of the entrance
 * itself, while Enter hands an idle first hero to the player, so that he does nothing unasked.
 * Many checks come in pairs around a deadline: shortly before it nothing may have changed, shortly
 * after it the change must be there.
 */
#include "combat/heroes/demon_form.h"
#include "combat/team/move_effect.h"
#include "combat/team/soul_manager.h"
#include "core/effects/effect_manager.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/physics/mover.h"
#include "game/combat/team/team_game.h"
#include "hud/ui_shinmu.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

using TeamTest = TeamGame;
using enum E_PC_State;
using Stage = E_StageEventType;

TEST_F(TeamTest, TheStageSaysWhoIsShownAndWhoSteers) {
  // The two flags are independent: STORY has autoplay and a partner, ORDEAL autoplay alone,
  // TUTORIAL neither.
  const std::tuple<Stage, bool, bool> cases[] = {
      {Stage::STORY, true, true}, {Stage::ORDEAL, true, false}, {Stage::TUTORIAL, false, false}};
  for (const auto& [stage, onAuto, withPartner] : cases) {
    auto& team = Field({{LONG_SWARD, Macho, BOW, SHINMU}, stage});
    EXPECT_EQ(team.GetCurrentSwapCharacterInfo()->e_character, BOW);
    EXPECT_TRUE(team.GetActiveCharacter(true).empty());
    team.ActiveCharacter();
    // At most two are shown although the line-up names four: the first hero and, where the stage
    // allows it, BOW as the partner.
    EXPECT_EQ(team.GetActiveCharacter(true).size(), withPartner ? 2u : 1u);
    EXPECT_EQ(Member(LONG_SWARD).isControlledByAI, onAuto);
    EXPECT_EQ(Member(BOW).isControlledByAI, withPartner);
    EXPECT_EQ(Member(BOW).isAutoChar, withPartner);
  }
}

TEST_F(TeamTest, AReleasedPartnerGoesAfterThreeSeconds) {
  auto& team = Enter({{LONG_SWARD, BOW}, Stage::STORY});
  team.ReleaseSubCharacter();
  // 2.9 s and then 3.1 s enclose the three seconds.
  Wait(2.9);
  EXPECT_TRUE(team.GetSwapCharacter()->Shown());
  Wait(0.2);
  EXPECT_FALSE(team.GetSwapCharacter()->Shown());
}

TEST_F(TeamTest, ThePartnerArrivesASecondAfterTheHeroHasLeft) {
  auto& team = Enter({{LONG_SWARD, BOW}});
  for (const auto& [from, to] : {std::pair{LONG_SWARD, BOW}, {BOW, LONG_SWARD}}) {
    SceneObject& leaving = Member(from).Object();
    // Moved aside so that the final check of x can tell the place of the one who left from the
    // spot where the other stood before.
    leaving.SetPosition(leaving.Position() + right * 3.0f);
    Member(from).BtnEventSwap();
    ASSERT_TRUE(Within(1, [&] { return !leaving.Shown(); }));
    // The team already counts the newcomer as current while he is still hidden, so being current
    // does not mean being visible.
    EXPECT_EQ(team.GetCurrentCharacterInfo()->e_character, to);
    Wait(0.9);
    EXPECT_FALSE(Member(to).Object().Shown());
    Wait(0.5);
    EXPECT_EQ(Member(to).stateMgr->state, SWAP); // long enough for the attack with which he lands
    Wait(1.5);
    EXPECT_TRUE(Member(to).Object().Shown());
    EXPECT_EQ(Member(to).stateMgr->state, IDLE);
    EXPECT_NEAR(Member(to).Object().Position().x, leaving.Position().x, 0.01);
  }
  // The second round has made LONG_SWARD current again. A dead hero must ignore the swap button
  // and stay in DIE.
  Member(LONG_SWARD).stateMgr->SetState(DIE);
  Member(LONG_SWARD).BtnEventSwap();
  EXPECT_EQ(Member(LONG_SWARD).stateMgr->state, DIE);
}

TEST_F(TeamTest, ASkillThatCooledAtTheFirstSwapCanBeCastAfterTheNextOne) {
  auto& team = Enter({{LONG_SWARD, BOW}, Stage::STORY});
  // The first hero comes round again in the third pass, which is the case that matters: his skill
  // was cooling when he left.
  for (const E_CHARACTER heroClass : {LONG_SWARD, BOW, LONG_SWARD}) {
    const auto& hero = Member(heroClass);
    Click(E_BUTTONS::SKILL1);
    EXPECT_EQ(hero.stateMgr->state, SKILL_A) << NameOf(heroClass);
    ASSERT_TRUE(Reaches(hero, IDLE));
    team.Swap();
    // Time for the cooldown to run out while its owner is swapped out.
    Wait(30);
  }
}

TEST_F(TeamTest, AHeroWithoutPartnerStays) {
  auto& team = Enter({{Macho}});
  Member(Macho).BtnEventSwap();
  // The swap still starts, but with nobody to take over he returns to IDLE and is not hidden.
  EXPECT_EQ(Member(Macho).stateMgr->state, SWAP);
  EXPECT_TRUE(Reaches(Member(Macho), IDLE));
  EXPECT_TRUE(team.GetCurrentCharacter()->Shown());
}

TEST_F(TeamTest, TheDemonFormShowsItsEffectsInTurnAndEndsByItsTimer) {
  auto& team = Enter({{LONG_SWARD}});
  auto& hero = Member(LONG_SWARD);
  const DemonForm& form = *hero.demonformSc;
  const auto shows = [](const DemonFormEffect& effect) { return effect.cloneObj->Shown(); };
  // The gauge's time sets how long the form lasts, so it is chosen before the form begins.
  UI_Shinmu::instance->coolTime = 3;
  team.ActivateDemonForm();
  Frame(3);
  // The start effect belongs to the turning alone. The aura must wait until he is back in IDLE.
  EXPECT_TRUE(shows(form.changeStartEffectInfo) && !shows(form.auraEffectInfo));
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_TRUE(!shows(form.changeStartEffectInfo) && shows(form.auraEffectInfo) &&
              shows(form.listEffectInfo.at(0)));
  ASSERT_TRUE(Within(3, [&] { return shows(form.changeEndEffectInfo); }));
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_FALSE(shows(form.changeEndEffectInfo) || shows(form.auraEffectInfo) || hero.isDemonForm);
}

TEST_F(TeamTest, TheDemonFormEndsForWhoDiesInItOrWhileHeTurns) {
  auto& team = Enter({{LONG_SWARD}});
  auto& hero = Member(LONG_SWARD);
  UI_Shinmu::instance->coolTime = 2;
  // The first round kills him during the transformation, the second after it is complete.
  for (const bool turns : {true, false}) {
    team.ActivateDemonForm();
    Frame(3);
    hero.StopAI();
    EXPECT_EQ(hero.stateMgr->state, DEMONFORM_START);
    if (!turns) ASSERT_TRUE(Reaches(hero, IDLE));
    hero.unitData->hp = 0;
    // Writing hp directly does not kill him; this call notices the zero and puts him into DIE.
    hero.Survives();
    EXPECT_EQ(hero.stateMgr->state, DIE);
    // Longer than the form's 2 s, so its timer runs out while he is dead and the revived hero must
    // be himself again.
    Wait(2.5);
    hero.Object().Send("Revival");
    ASSERT_TRUE(Reaches(hero, IDLE));
    EXPECT_FALSE(hero.isDemonForm);
  }
}

TEST_F(TeamTest, TheShinmuTakesTheHerosPlaceUntilItIsCalledOff) {
  auto& team = Enter({{SORCERER, SHINMU}});
  auto& hero = Member(SORCERER);
  // Long enough that only CancelShinmu can end the form within this test.
  UI_Shinmu::instance->coolTime = 30;
  team.ActivateShinmu();
  EXPECT_TRUE(team.IsCurrentChracterShimu());
  EXPECT_NEAR(Member(SHINMU).Object().Position().y, hero.Object().Position().y + 0.2f, 0.001);
  EXPECT_EQ(Member(SHINMU).unitData->maxHp, hero.unitData->maxHp);
  EXPECT_EQ(Member(SHINMU).stateMgr->state, START);
  EXPECT_TRUE(Reaches(Member(SHINMU), IDLE));

  Member(SHINMU).Object().SetPosition({4, 0, 2});
  team.CancelShinmu();
  EXPECT_EQ(team.GetActiveCharacter(true), std::vector{Ref(hero.Object())});
  // The hero returns where the Shinmu stood, not where he himself was, and the lift of 0.2 is not
  // carried over.
  EXPECT_EQ(hero.Object().Position(), Vec3(4, 0, 2));
}

TEST_F(TeamTest, TheArenaPlacesBothSidesAndOneEditionOnlyWarriors) {
  NewObject("PlayerPoint_0").SetPosition({-3, 0, 0});
  NewObject("PlayerPoint_1").SetPosition({-3, 0, 2});
  NewObject("EnemyPoint_0").SetPosition({3, 0, 0});
  const TrainingTeam lineUp{{BOW, LONG_SWARD, SHINMU}, Stage::PVE, {Macho, LONG_SWARD}};
  auto& team = Field(lineUp);
  team.ActiveCharacter_PVE();
  const auto rivals = team.GetActiveCharacter(false);
  ASSERT_EQ(rivals.size(), 2u);
  EXPECT_EQ(rivals[0]->Position().x, 3);
  // There is no EnemyPoint_1, so the second rival stays at x = 0.
  EXPECT_EQ(rivals[1]->Position().x, 0);
  EXPECT_EQ(rivals[0]->tag, "Enemy");
  EXPECT_EQ(Member(LONG_SWARD).Object().Position().z, 2);
  EXPECT_TRUE(Member(BOW).IsLockInput);
  team.PlayPVECharacter();
  EXPECT_TRUE(team.isControlledByAI && !Member(BOW).IsLockInput);

  // With BOW dead, LONG_SWARD moves up from the second point, z = 2, to the first, z = 0.
  Member(BOW).IsDie = true;
  team.ResetCharPosition_PVE();
  EXPECT_EQ(Member(LONG_SWARD).Object().Position().z, 0);

  // Set before Field, because the heroes are filtered when the team is created: of Macho and
  // LONG_SWARD, only the latter remains among the rivals.
  GameOption::instance->servermode = e_Server_Mode::KW;
  Field(lineUp);
  EXPECT_EQ(CharacterManager::dic_characters.size(), 1u);
  EXPECT_EQ(CharacterManager::dic_enemyCharacters.size(), 1u);
}

TEST_F(TeamTest, TheDefenderOfAGuildWarComesOutLater) {
  GameOption::instance->servermode = e_Server_Mode::KW; // in KW, no Macho can enter the arena
  auto& team = Field({{LONG_SWARD, BOW}, Stage::GUILD, {Macho}});
  // The limit on classes concerns the arena, so Macho can still defend here, but he is not active
  // until he is spawned at the gate.
  team.ActiveCharacter_GuildWar();
  EXPECT_TRUE(Member(BOW).isControlledByAI && !Member(LONG_SWARD).isControlledByAI);
  EXPECT_TRUE(team.GetActiveCharacter(false).empty());
  auto& gate = NewObject("Gate");
  gate.SetPosition({0, 0, 9});
  team.SpawnEnemyCharacter_GuildWar(gate, 4);
  const auto defender = team.GetActiveCharacter(false).at(0);
  EXPECT_EQ(defender->Position().z, 9);
  EXPECT_EQ(defender->Get<UnitData>()->spawn_index, 4);
}

TEST_F(TeamTest, AStunLastsItsTime) {
  auto& hero = Hero(LONG_SWARD);
  hero.unitData->AddStateAttribute(*Opponent().unitData, 0, static_cast<int>(StateAttribute::STUN), 1, 0);
  hero.stateMgr->SetState(STUN);
  // Neither letting go of guard nor stopping the AI may cut the stun short.
  Hold(E_BUTTONS::GUARD, false);
  hero.StopAI();
  Wait(0.9);
  EXPECT_EQ(hero.stateMgr->state, STUN);
  Wait(0.2);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
  EXPECT_FALSE(hero.unitData->FindStateAttribute(StateAttribute::STUN));
}

TEST_F(TeamTest, TheVictorIsLitAndFilmed) {
  auto& fill = NewObject("Directional light", NewObject("CharacterManagement_Light02")).Add<Light>();
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    auto& hero = Hero(heroClass);
    hero.ShowVictoryAction();
    Wait(2);
    EXPECT_TRUE(hero.animator->In("Victory.VictoryIdle"));
    EXPECT_TRUE(hero.Object().GetBelow<Camera>());
  }
  // The value is still exactly 0.2 after four victories, so each one sets the light and does not
  // scale it further.
  EXPECT_EQ(fill.intensity, 0.2f);
}

TEST_F(TeamTest, ARiderIsLiftedOnceAndSetDownAgain) {
  auto& hero = Hero(Macho);
  const float center = hero.controller->center.y;
  for (const E_PC_State state : {VEHICLE_IDLE, VEHICLE_MOVE, VEHICLE_IDLE}) {
    hero.stateMgr->SetState(state);
    Frame(2);
    // Lowering the capsule's center raises the body by the same height. Each state expects one
    // height below the original center, not three after three changes, so the shift must not add
    // up.
    EXPECT_FLOAT_EQ(hero.controller->center.y, center - hero.unitData->vehicle_height);
    EXPECT_NEAR(hero.Object().Find("test_horse")->Position().y, 0, 0.1);
  }
  hero.stateMgr->SetState(IDLE);
  EXPECT_FLOAT_EQ(hero.controller->center.y, center);
  EXPECT_FALSE(hero.Object().Find("test_horse")->Active());
}

TEST_F(TeamTest, SoulsSplitTheirLoadAndDeliverAllOfIt) {
  auto& team = Enter({{LONG_SWARD, BOW}});
  auto& souls = *LoadTemplate("Prefabs/InGame/SoulManager")->Copy()->Get<SoulManager>();
  int& gauge = Member(LONG_SWARD).unitData->demonformGauge_amount;
  Frame();
  // Without orbs to carry it, the load goes straight to the gauge.
  souls.Active({5, 0, 0}, OrbType::SHINMU, 70); // before the pool exists
  EXPECT_EQ(gauge, 70);
  ASSERT_TRUE(Within(10, [&] { return souls.dic_Soul.contains(OrbType::SHINMU); }));

  souls.Active({5, 0, 0}, OrbType::SHINMU, 1000);
  Wait(0.5);
  std::vector<int> loads;
  for (const auto& orb : souls.dic_Soul[OrbType::SHINMU]) {
    // The pool also holds idle orbs; MoveIn picks out those in flight.
    if (orb->MoveIn) loads.push_back(orb->orbMount);
  }
  EXPECT_EQ(loads, (std::vector{300, 300, 400}));
  // The 1000 is split as 300 + 300 + 400 and still under way, so the gauge shows only the first
  // 70.
  EXPECT_EQ(gauge, 70);
  Wait(1.1);
  EXPECT_EQ(gauge, 1070);

  for (int monster = 0; monster < 9; ++monster) souls.Active({5, 0, 0}, OrbType::SHINMU, 100);
  EXPECT_EQ(gauge, 1070 + 400); // four of the monsters get no orb, so they count at once
  // The other five loads are in flight during the swap. They go to whoever is current when they
  // land, so BOW receives 5 * 100 = 500.
  team.Swap();
  Wait(3);
  EXPECT_EQ(Member(BOW).unitData->demonformGauge_amount, 500);
}

TEST_F(TeamTest, ACoinWaitsEvenAtHisFeetAndThenFliesIn) {
  Enter({{LONG_SWARD}});
  for (const float distance : {5.0f, -1.0f}) {
    const auto coin =
        EffectManager::instance->Fetch(EffectType::GOLDCOIN, {0, 0.2f, distance}, noRotation, true);
    coin->Get<MoveEffect>()->init();
    Wait(1);
    // In the second round the coin is put at the hero's feet after one second, and at 2.1 s it
    // must still be there: being close does not shorten the wait.
    if (distance < 0) coin->SetPosition(up * 0.5f);
    Wait(1.1);
    EXPECT_TRUE(coin->Active());
    Wait(1.6);
    EXPECT_FALSE(coin->Active());
  }
}

} // namespace
