/*
 * Plays single moves of the heroes and checks the states, damage and effects that come of them. A
 * test spawns a hero and often an opponent, presses a button or sets a state directly, then steps
 * frames until a clip or a state is reached. Damage is read as health lost, so nothing depends on
 * how much health a unit starts with. Tests that spawn new units for each case call Dismiss at the
 * end of the loop, so that neither old units nor cooling buttons reach the next case.
 */
#include <gtest/gtest.h>

#include "core/effects/effect_manager.h"
#include "kit/hero_game.h"
#include "player/account/cool_times.h"
#include "player/account/user_info.h"
#include "player/records_of.h"

namespace {

using enum E_PC_State;
using enum E_CHARACTER;

constexpr E_CHARACTER classes[] = {LONG_SWARD, Macho, BOW, SORCERER};

class MovesTest : public HeroGame {
 protected:
  static int Lost(const UnitController& unit) { return unit.unitData->maxHp - unit.unitData->hp; }
  static std::size_t Playing(EffectType type) {
    return EffectManager::instance->GetActiveEffectList(type).size();
  }

  // Steps at most 400 frames until the clip plays and has reached the given share of its length.
  // It stops at the first frame at or past that point, so the hero can be slightly later than
  // asked. FAIL returns from this helper only, and the calling test goes on after it.
  static void PlayTo(const UnitController& hero, std::string_view clip, float time) {
    for (int frame = 0; frame < 400; ++frame) {
      if (hero.animator->In(clip) && hero.animator->NormalizedTime() >= time) return;
      Frame();
    }
    FAIL() << clip << " doesn't play";
  }

  // For Macho the button is held and not let go here, since his dodge is the shield. The others
  // only need a click.
  static void Dodge(const PlayerUnitController2& hero) {
    hero.stateMgr->characterType == Macho ? Hold(E_BUTTONS::DODGE, true) : Click(E_BUTTONS::DODGE);
  }

  // Destroys the units at once. The wait of 6 outlasts the charge button's cooldown, which is 5
  // seconds.
  static void Dismiss(std::initializer_list<Ref<UnitController>> units) {
    for (const auto& unit : units) unit->Object().DestroyNow();
    Wait(6); // until the buttons have cooled
  }
};

TEST_F(MovesTest, EachClassLandsItsChargeAttackWhichThenCools) {
  for (const E_CHARACTER heroClass : classes) {
    SCOPED_TRACE(NameOf(heroClass));
    auto &hero = Hero(heroClass), &enemy = Opponent();
    Click(E_BUTTONS::CHARGE);
    ASSERT_EQ(hero.stateMgr->state, CHARGE_ATTACK);
    // The damage is read after the whole move, so it doesn't matter at which moment of the clip
    // the blow lands.
    ASSERT_TRUE(Reaches(hero, IDLE));
    EXPECT_GT(Lost(enemy), 0);
    EXPECT_FALSE(hero.IsBTypeAttack);
    EXPECT_EQ(ThisHero().Of<CoolTimes>().All().at(E_BUTTONS::CHARGE).seconds, 5);
    // Effects may outlast the move a little, so they get one more second before none may be left.
    Wait(1);
    EXPECT_EQ(Playing(EffectType::WARRIOR_CHARGE_ATTACK), 0);
    Dismiss({hero, enemy});
  }
}

TEST_F(MovesTest, OnlyAClickInTheWindowQueuesTheChain) {
  auto& hero = Hero(LONG_SWARD);
  // The window opens between 0.44 and 0.5 of the clip and closes between 0.76 and 0.82. The exact
  // edges aren't tested, because PlayTo can overshoot by a frame.
  for (const auto& [time, chains] : {std::pair{0.44f, false}, {0.5f, true}, {0.76f, true}, {0.82f, false}}) {
    // The state is set directly, so the first attack of each case needs no cooled button.
    hero.stateMgr->SetState(CHARGE_ATTACK);
    PlayTo(hero, "ChargeAttack", time);
    Click(E_BUTTONS::CHARGE);
    ASSERT_TRUE(Reaches(hero, IDLE));
    // Back in IDLE, preState names the move that came last. It is BTYPEATTACK only if the click
    // was queued.
    EXPECT_EQ(hero.stateMgr->preState == BTYPEATTACK, chains) << time;
    Frame(2);
  }
}

TEST_F(MovesTest, TheChainHasAStepForEachJobStepAndKnocksByClass) {
  // Each case gives the class, its job step and the worst state that the enemy may reach.
  // LONG_SWARD stands here twice, as its chain only hits at job step 1 but knocks out at 3.
  const std::tuple<E_CHARACTER, int, E_PC_State> cases[] = {{LONG_SWARD, 1, HIT},
                                                            {LONG_SWARD, 3, KNOCKOUT},
                                                            {Macho, 2, KNOCKFLOATAIR},
                                                            {BOW, 2, KNOCKOUT},
                                                            {SORCERER, 3, HIT}};
  for (const auto& [heroClass, jobStep, worst] : cases) {
    SCOPED_TRACE(NameOf(heroClass));
    auto &hero = Hero(heroClass, jobStep), &enemy = Opponent();
    int steps = 0;
    E_PC_State felt = IDLE;
    hero.stateMgr->SetState(BTYPEATTACK);
    // The loop ends by itself when the chain is over. The 400 frames only keep a chain that never
    // ends from hanging the test.
    for (int frame = 0; frame < 400 && hero.stateMgr->state == BTYPEATTACK; ++frame) {
      // Read while the chain still runs, so the last value kept is the number of its final step.
      steps = static_cast<int>(hero.animator->Get("BTypeCombo"));
      // std::max compares by the order of the enumerators, so the check relies on heavier knocks
      // standing later in E_PC_State. The enemy may recover between two steps, and the worst state
      // is still remembered.
      felt = std::max(felt, enemy.stateMgr->state);
      // With a click in every frame, one falls into each window, so the chain ends only when it
      // has no further step.
      Click(E_BUTTONS::CHARGE);
      Frame();
    }
    EXPECT_EQ(steps, jobStep);
    EXPECT_EQ(felt, worst);
    Dismiss({hero, enemy});
  }
}

TEST_F(MovesTest, AChargeOrChainThatIsBrokenOffLeavesTheButtonAlive) {
  auto& hero = Hero(LONG_SWARD);
  for (const auto& [state, clip] : {std::pair{CHARGE_ATTACK, "ChargeAttack"}, {BTYPEATTACK, "Attack1_1"}}) {
    hero.stateMgr->SetState(state);
    PlayTo(hero, clip, 0.5f);
    // Shows that the flag was on before the break. Without this, the check below would also pass
    // if it had never been set.
    ASSERT_TRUE(hero.IsBTypeAttack);
    // The flag has to go with the change of state itself, since no frame runs before it is checked
    // and the clip never gets to its end.
    hero.stateMgr->SetState(KNOCKDOWN);
    EXPECT_FALSE(hero.IsBTypeAttack);
    ASSERT_TRUE(Reaches(hero, IDLE));
  }
}

TEST_F(MovesTest, AHeldChargeShowsItsEffectsUntilItIsLetGo) {
  auto& hero = Hero(SORCERER);
  Hold(E_BUTTONS::CHARGE, true);
  Wait(0.2);
  // A press of 0.2 seconds doesn't count as charging yet, so nothing may show.
  EXPECT_EQ(Playing(EffectType::CHARGE), 0);
  Wait(1);
  // After 1.2 seconds in all, the looping effect plays exactly once and isn't started anew in each
  // frame.
  EXPECT_EQ(Playing(EffectType::CHARGE_LOOP), 1);
  Hold(E_BUTTONS::CHARGE, false);
  EXPECT_EQ(hero.stateMgr->state, CHARGE_ATTACK);
  // The counts can't be negative, so a sum of 0 means that none of the three effects is left.
  const auto shown = [] {
    return Playing(EffectType::CHARGE) + Playing(EffectType::CHARGE_LOOP) +
           Playing(EffectType::CHARGE_NOTIFY);
  };
  EXPECT_EQ(shown(), 0);

  // Another state has begun when the player releases the button.
  ASSERT_TRUE(Reaches(hero, IDLE));
  Hold(E_BUTTONS::CHARGE, true);
  Wait(0.5);
  hero.stateMgr->SetState(ROLL);
  Hold(E_BUTTONS::CHARGE, false);
  EXPECT_EQ(shown(), 0);
  EXPECT_FALSE(hero.isCharge);
}

TEST_F(MovesTest, NothingHurtsInARoll) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent({4, 0, 0});
  Dodge(hero);
  Blow(enemy, hero);
  // This kind of blow gets through a guard, as the guard's test shows, but not through a roll.
  Blow(enemy, hero, Knock::down);
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_EQ(Lost(hero), 0);
  // The hero still covers the full way of a roll, so the blows haven't cut it short either.
  EXPECT_NEAR(hero.Object().Position().z, 3.2, 0.1);
}

TEST_F(MovesTest, TheDecoyStrikesFromTheThirdJobStep) {
  for (const int jobStep : {2, 3}) {
    auto &hero = Hero(SORCERER, jobStep), &enemy = Opponent({1.2f, 0, 0});
    Dodge(hero);
    Wait(1.1);
    // The strike falls between 1.1 and 1.3 seconds after the dodge: nothing has happened before,
    // and by the later check the enemy is knocked out, if the job step is 3.
    EXPECT_EQ(Lost(enemy), 0);
    Wait(0.2);
    EXPECT_EQ(enemy.stateMgr->state, jobStep == 3 ? KNOCKOUT : IDLE);
    Dismiss({hero, enemy});
  }
}

TEST_F(MovesTest, TheShieldLetsSevenTenthsThroughAndBreaksInItsLastSecond) {
  auto &hero = Hero(Macho), &enemy = Opponent({4, 0, 0});
  const auto damageOfBlow = [&] {
    const int before = Lost(hero);
    // The same seed before each blow gives the same random part of the damage, so two blows differ
    // only by the shield.
    SeedRandom(7);
    Blow(enemy, hero);
    return Lost(hero) - before;
  };
  const int whole = damageOfBlow();
  // The first blow is the measure without a shield. The hero has to recover from it before he can
  // dodge.
  ASSERT_TRUE(Reaches(hero, IDLE));
  Dodge(hero);
  // The fraction is cut off, not rounded: a blow of 15 becomes 10.5 and so 10.
  EXPECT_EQ(damageOfBlow(), static_cast<int>(static_cast<float>(whole) * 0.7f));
  Wait(2.5);
  // The state is still ROLL, so the blow at the start hasn't broken the shield. The same blow does
  // so now.
  ASSERT_EQ(hero.stateMgr->state, ROLL);
  damageOfBlow();
  EXPECT_EQ(hero.stateMgr->state, HIT);
}

TEST_F(MovesTest, TheShieldsTimerEndsWithItsState) {
  auto& hero = Hero(Macho);
  Dodge(hero);
  hero.stateMgr->SetStateForce(GUARD);
  // Long enough for the shield's timer to run out. If it were still running, it would end the
  // guard that has replaced the shield.
  Wait(4);
  EXPECT_EQ(hero.stateMgr->state, GUARD);
}

TEST_F(MovesTest, APlateTurnsADodgeIntoAJumpThatCanAttackOnceInTheAir) {
  const auto plate = LoadTemplate("Scenery/JumpPanel")->Copy();
  for (const E_CHARACTER heroClass : classes) {
    SCOPED_TRACE(NameOf(heroClass));
    plate->SetPosition({0, 0, heroClass == BOW ? 1.2f : 0}); // the archer rolls onto the plate
    auto &hero = Hero(heroClass), &enemy = Opponent({1, 0, 5});
    Dodge(hero);
    ASSERT_TRUE(Reaches(hero, JUMP));
    Click(E_BUTTONS::ATTACK); // too early, so the hero doesn't attack
    PlayTo(hero, "JumpEnd", 0.05f);
    EXPECT_GT(hero.Object().Position().y, 1.5);
    Click(E_BUTTONS::ATTACK);
    // Counts the frames in which the enemy loses health, so two hits in one frame would count as
    // one blow.
    int blows = 0;
    for (int frame = 0; frame < 400 && hero.stateMgr->state != IDLE; ++frame) {
      const auto before = Lost(enemy);
      Frame();
      if (Lost(enemy) > before) ++blows;
    }
    EXPECT_EQ(hero.stateMgr->state, IDLE);
    EXPECT_EQ(blows, heroClass == BOW ? 2 : 1); // the archer shoots two arrows
    EXPECT_NEAR(hero.Object().Position().y, 0, 0.1);
    // The jump must not leave the controller with another slope limit, which would change where
    // the hero can walk afterwards.
    EXPECT_EQ(hero.controller->slopeLimit, 45);
    Dismiss({hero, enemy});
  }
}

TEST_F(MovesTest, AGuardStopsPlainBlowsAndTheWarriorTurnsToThoseFromAhead) {
  // The hero looks along z, so one opponent stands right behind him and the other at exactly 90
  // degrees to his right.
  auto &hero = Hero(LONG_SWARD), &behind = Opponent({0, 0, -2}), &beside = Opponent({2, 0, 0});
  hero.BtnEventGuard(true);
  Blow(behind, hero);
  // The blow from behind is stopped, but he keeps looking along z. The one from the side counts as
  // ahead and turns him to x.
  EXPECT_NEAR(hero.Object().Forward().z, 1, 0.01);
  Blow(beside, hero);
  EXPECT_NEAR(hero.Object().Forward().x, 1, 0.01);
  EXPECT_EQ(Lost(hero), 0);
  Blow(beside, hero, Knock::down);
  EXPECT_GT(Lost(hero), 0);

  ASSERT_TRUE(Reaches(hero, IDLE));
  // With so little sp the guard doesn't begin, and the hero stays in IDLE.
  hero.unitData->sp = 1;
  hero.BtnEventGuard(true);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
}

TEST_F(MovesTest, AtABoxTheAttackButtonOpensIt) {
  auto& hero = Hero(LONG_SWARD);
  // The message tells the hero that he stands at a box, so no real box has to be placed and walked
  // to.
  hero.Object().Send("InGadget", GadgetInfo{NewObject("Box"), E_GadgetType::TREASUREBOX});
  Click(E_BUTTONS::ATTACK);
  EXPECT_EQ(hero.stateMgr->state, BOX_OPEN);
  ASSERT_TRUE(Reaches(hero, IDLE));
  // The box has to be forgotten after it is opened, or the attack button could go on meaning the
  // box.
  EXPECT_FALSE(hero.stateMgr->gadgetObject.target);
}

TEST_F(MovesTest, TheDemonFormEndsAfterAnAttackAlsoWithoutItsEffects) {
  auto& hero = Hero(LONG_SWARD);
  // Start and end of the form have to work with this reference empty.
  hero.demonformSc = {};
  hero.ActivateDemonForm();
  ASSERT_TRUE(Reaches(hero, IDLE));
  Click(E_BUTTONS::ATTACK);
  // Ending the form in the middle of an attack doesn't cut the attack off. DEMONFORM_END follows
  // it, and isDemonForm stays true until that state is over as well.
  hero.DeactivateDemonForm();
  EXPECT_EQ(hero.stateMgr->state, ATTACK);
  ASSERT_TRUE(Reaches(hero, DEMONFORM_END));
  EXPECT_TRUE(hero.isDemonForm);
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_FALSE(hero.isDemonForm);
}

} // namespace
