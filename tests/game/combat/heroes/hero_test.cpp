/*
 * Plays a hero through the state machine, from walking and attack chains to blows, freezing,
 * death, cooldowns and grabs. A test makes a hero, causes something by a button, a message or a
 * direct call, then lets frames pass and reads the state, health or position. Some effects must
 * show at once and are checked before any frame runs, while others are awaited with Reaches or
 * Wait. Held buttons, the time scale and the static character table are shared beyond a single
 * hero, so tests with several heroes destroy each one before making the next.
 */
#include <gmock/gmock.h>

#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/team/soul_manager.h"
#include "combat/units/unit_target.h"
#include "core/pools/pool_manager.h"
#include "core/settings/game_option.h"
#include "engine/host/input.h"
#include "engine/widgets/button.h"
#include "hud/in_game_events.h"
#include "hud/ui_buttons.h"
#include "kit/event_recorder.h"
#include "kit/hero_game.h"
#include "player/stats/status_data.h"
#include "stage/run/stage_manager.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

using enum E_PC_State;
using enum E_CHARACTER;
using testing::ElementsAre;

// The classes whose chain length follows the job step; SHINMU has a fixed chain and a test of its
// own.
constexpr E_CHARACTER classes[] = {LONG_SWARD, Macho, BOW, SORCERER};

class HeroTest : public HeroGame {
 protected:
  // Returns the steps of the attack chain that play while `act` runs in each frame.
  static std::vector<int> StepsPlayed(const PlayerUnitController2& hero, const std::function<void()>& act) {
    // The opening click must start the attack at once, because the loop ends as soon as the state
    // is not ATTACK. The 600 frames bound a chain that never ends.
    std::vector<int> steps;
    Click(E_BUTTONS::ATTACK);
    for (int frame = 0; frame < 600 && hero.stateMgr->state == ATTACK; ++frame) {
      act();
      Frame();
      // A step is noted only when it differs from the last one noted, so frames playing 1, 1, 2, 2
      // give {1, 2}, and a chain that starts over shows up as a second 1.
      for (int step = 1; step <= 5; ++step) {
        const bool plays = hero.animator->In(fmt::format("Attack{}", step));
        if (plays && (steps.empty() || steps.back() != step)) steps.push_back(step);
      }
    }
    return steps;
  }

  static MonsterController& Slime(const PlayerUnitController2& hero, float distance) {
    // The managers are made once per test, on the first call; later calls only spawn.
    if (!SpawnManager::instance) {
      NewObject("Team").Add<CharacterManager>();
      NewObject("Stage").Add<StageManager>();
      NewObject("Spawns").Add<SpawnManager>();
    }
    // Set on each call, because a test that goes through several classes destroys the hero
    // registered before.
    CharacterManager::dic_characters[CharacterManager::instance->current_character] = hero.Object();
    return *SpawnManager::instance->Spawn(1, forward * distance, noRotation);
  }

  // The unit is passed as the source of its own affliction, so no enemy is needed.
  static void Afflict(UnitController& hero, StateAttribute attribute, float seconds, float value) {
    hero.unitData->AddStateAttribute(*hero.unitData, 1, static_cast<int>(attribute), seconds, value);
  }
};

TEST_F(HeroTest, WalksByKeysUnlessInputIsLocked) {
  auto& hero = Hero(LONG_SWARD);
  PostInput(KeyEvent{Key::Right, true});
  Wait(1);
  EXPECT_EQ(hero.stateMgr->state, MOVE);
  // One second of walking covers a distance equal to the speed, and a heading of 90 degrees faces
  // along x.
  EXPECT_NEAR(hero.Object().Position().x, hero.unitData->moveSpeed, 0.2);
  EXPECT_NEAR(hero.Object().Position().y, 0, 0.1);
  EXPECT_NEAR(hero.Object().Euler().y, 90, 1);

  // The key is still down here, so standing still can only come from the lock.
  hero.IsLockInput = true;
  Frame(2);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
  EXPECT_TRUE(hero.animator->In("Idle"));
}

TEST_F(HeroTest, EveryStateOfEveryClassPlaysAndEndsOrCanBeLeft) {
  // These states are not expected to end by themselves, so the loop forces them back to IDLE; the
  // others must get there unaided.
  const std::set lasting{GUARD, ACTIVATE_GADGET, VICTORY, DIE, VEHICLE_IDLE, VEHICLE_MOVE};
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER, SHINMU}) {
    auto& hero = Hero(heroClass);
    for (const E_PC_State state : hero.stateMgr->lst_RegisterState) {
      SCOPED_TRACE(NameOf(heroClass) + " " + NameOf(state));
      ASSERT_TRUE(hero.stateMgr->GetState(state));
      // States may move the hero, so each one starts from the origin.
      hero.Object().SetPosition(Vec3(0));
      hero.stateMgr->SetStateForce(state);
      Frame(3);
      if (lasting.contains(state)) hero.stateMgr->SetStateForce(IDLE);
      ASSERT_TRUE(Reaches(hero, IDLE));
      Frame(2);
      EXPECT_TRUE(hero.animator->In("Idle"));
      // A state that changes the animation speed has to restore it on leaving, or the following
      // states would play too fast or too slowly.
      EXPECT_EQ(hero.animator->speed, 1);
    }
    hero.Object().DestroyNow();
  }
}

TEST_F(HeroTest, StatesRefuseWhatMayNotBreakThemOff) {
  PC_StateManager& machine = *Hero(LONG_SWARD).stateMgr;
  // Each row reads: from, to, and whether the change is allowed. The starting state is forced, so
  // a row does not depend on how the previous one ended.
  const std::tuple<E_PC_State, E_PC_State, bool> cases[] = {
      {ATTACK, HIT, false},      {ATTACK, KNOCKDOWN, true},   {HIT, ATTACK, false}, {KNOCKDOWN, HIT, false},
      {KNOCKDOWN, PULLED, true}, {KNOCKDOWN, KNOCKOUT, true}, {FREEZE, HIT, true},  {FREEZE, PULLED, true},
      {PULLED, MOVE, false},     {FLYWALK, PULLED, true},     {DIE, IDLE, false},   {DIE, SWAP, true},
      {IDLE, IDLE, false},       {IDLE, SEAL, false},
  };
  for (const auto& [from, to, allowed] : cases) {
    machine.SetStateForce(from);
    EXPECT_EQ(machine.SetState(to), allowed) << NameOf(from) << " to " << NameOf(to);
  }
  machine.SetStateForce(ATTACK);
  // The second argument overrides the refusal of HIT during ATTACK listed above, but it cannot
  // bring a hero out of DIE.
  EXPECT_TRUE(machine.SetState(HIT, true));
  EXPECT_EQ(machine.preState, ATTACK);
  machine.SetStateForce(DIE);
  EXPECT_FALSE(machine.SetState(IDLE, true));
}

TEST(HeroSkills, BelongToTheirFamilies) {
  // The families are not plain ranges: 3120 and 3135 belong to one, while 3121 and 3127 between
  // them belong to another. An id of no family gives NONE.
  const std::pair<int, E_PC_State> cases[] = {
      {3106, SKILL_HUNDREDLONGCUT},
      {3121, SKILL_HUNDREDLONGCUT},
      {3127, SKILL_HUNDREDLONGCUT},
      {3120, SKILL_BLOODLUST},
      {3135, SKILL_BLOODLUST},
      {3319, SKILL_MACHO_COUNTERATTACK},
      {3530, SKILL_SORCERER_JUDGMENT},
      {3101, NONE},
      {3136, NONE},
  };
  for (const auto& [id, family] : cases) EXPECT_EQ(PC_AbstractState::GetSkillState(id), family) << id;
}

TEST_F(HeroTest, ChainsAsManyBlowsAsHisJobStepAllows) {
  for (const E_CHARACTER heroClass : classes) {
    for (const auto& [jobStep, steps] :
         {std::pair{1, std::vector{1, 2, 3}}, {3, std::vector{1, 2, 3, 4, 5}}}) {
      auto& hero = Hero(heroClass, jobStep);
      // Clicking in every frame keeps the next step requested, so only the job step limits the
      // chain: three blows at step 1, five at step 3.
      EXPECT_EQ(StepsPlayed(hero, [] { Click(E_BUTTONS::ATTACK); }), steps) << NameOf(heroClass);
      hero.Object().DestroyNow();
    }
  }
}

TEST_F(HeroTest, QueuesOneStepAtMostAndRepeatsWhileTheButtonIsHeld) {
  auto& hero = Hero(LONG_SWARD);
  int clicks = 3;
  // These clicks come in the first three frames, on top of the one that starts the chain. They all
  // fall within the first blow and together queue only the second, hence 1, 2 and not 1 to 4.
  const auto clickThrice = [&] {
    if (clicks-- > 0) Click(E_BUTTONS::ATTACK);
  };
  EXPECT_THAT(StepsPlayed(hero, clickThrice), ElementsAre(1, 2));
  Frame(2);
  Hold(E_BUTTONS::ATTACK, true);
  // Nothing is clicked after the start, so steps 2 and 3 come from the held button alone.
  EXPECT_THAT(StepsPlayed(hero, [] {}), ElementsAre(1, 2, 3));
  Hold(E_BUTTONS::ATTACK, false);
  Wait(1);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
}

TEST_F(HeroTest, TheSpiritHasTwoBlows) {
  EXPECT_THAT(StepsPlayed(Hero(SHINMU), [] { Click(E_BUTTONS::ATTACK); }), ElementsAre(1, 2));
}

TEST_F(HeroTest, TurnsToTheNearestEnemyAndStrikesOnlyAhead) {
  // The enemies stand on opposite sides at distances 1 and 1.5. Turning to the nearer one puts the
  // other behind him, where the blow must not land.
  auto &hero = Hero(LONG_SWARD), &near = Opponent({1, 0, 0}), &far = Opponent({-1.5f, 0, 0});
  StepsPlayed(hero, [] {});
  EXPECT_LT(near.unitData->hp, near.unitData->maxHp);
  EXPECT_EQ(far.unitData->hp, far.unitData->maxHp);
}

TEST_F(HeroTest, AHitStopEndsByItselfOrWhenHeIsHiddenButLeavesAPause) {
  auto& hero = Hero(LONG_SWARD);
  Opponent();
  // The scale is reset first, so that each call proves a new stop began.
  const auto stop = [&] {
    Time().scale = 1;
    hero.Object().Send("SlowTime");
    EXPECT_LT(Time().scale, 0.001);
  };
  stop();
  Frame(6);
  EXPECT_EQ(Time().scale, 1);

  stop();
  // Stands for a pause that begins during the stop. When the stop runs out it must leave the 0
  // alone, or the game would resume by itself.
  Time().scale = 0;
  Frame(6);
  EXPECT_EQ(Time().scale, 0);

  stop();
  // Hiding him has to restore the scale at once, as no frame runs before the check.
  hero.Object().SetActive(false);
  EXPECT_EQ(Time().scale, 1);
}

TEST_F(HeroTest, HeRunsForAsLongAsTheDashButtonIsHeld) {
  auto& hero = Hero(LONG_SWARD);
  UnitData& unit = *hero.unitData;
  const float walk = unit.moveSpeed;
  Hold(E_BUTTONS::DASH, true);
  EXPECT_FLOAT_EQ(unit.moveSpeed, 1.5f * walk);
  unit.UpdateUnitSpeed(); // as after a new buff
  // The recalculation must keep the factor without applying it twice: a walk of 4 gives 6, not 4
  // and not 9.
  EXPECT_FLOAT_EQ(unit.moveSpeed, 1.5f * walk);
  // The button is let go while he is inactive, and the walking speed must still come back.
  hero.Object().SetActive(false);
  Hold(E_BUTTONS::DASH, false);
  EXPECT_EQ(unit.moveSpeed, walk);
}

TEST_F(HeroTest, ALongDashPressVoidsOnlyItsOwnClick) {
  auto& hero = Hero(LONG_SWARD);
  Hold(E_BUTTONS::DASH, true);
  Wait(0.5);
  Hold(E_BUTTONS::DASH, false);
  // This click falls in the same frame as the release and is swallowed. One frame later a click
  // works again.
  Click(E_BUTTONS::ATTACK);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
  Frame();
  Click(E_BUTTONS::ATTACK);
  EXPECT_EQ(hero.stateMgr->state, ATTACK);
}

TEST_F(HeroTest, ReactsToEachKindOfBlowAndGetsUpAgain) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent({0, 0, 4});
  // A kind of blow, the state it must cause and where he stands afterwards. The enemy is at z = 4,
  // so negative values are pushes away from it and 2.75 is a pull towards it.
  struct Case {
    int knock;
    E_PC_State state;
    float endsAtZ;
  };
  for (const auto [knock, state, endsAtZ] : {Case{Knock::none, HIT, -0.35f},
                                             {Knock::down, KNOCKDOWN, 0},
                                             {Knock::out, KNOCKOUT, -1.8f},
                                             {Knock::intoTheAir, KNOCKFLOATAIR, 0},
                                             {Knock::pulled, PULLED, 2.75f}}) {
    SCOPED_TRACE(NameOf(state));
    hero.Object().SetPosition(Vec3(0));
    // Health is not refilled between the cases, so each blow is compared with the value just
    // before it.
    const int hp = hero.unitData->hp;
    Blow(enemy, hero, knock);
    EXPECT_EQ(hero.stateMgr->state, state);
    EXPECT_LT(hero.unitData->hp, hp);
    ASSERT_TRUE(Reaches(hero, IDLE));
    // The knock-out gets a wider margin: anything from -2.6 to -1.0 passes.
    EXPECT_NEAR(hero.Object().Position().z, endsAtZ, state == KNOCKOUT ? 0.8 : 0.15);
    EXPECT_NEAR(hero.Object().Position().y, 0, 0.15);
    EXPECT_TRUE(hero.unitData->IsSturn_OK);
  }
  hero.Object().SetPosition(Vec3(0));
  Blow(Opponent({0, 0, -4}), hero, Knock::out); // a hit from behind
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_NEAR(hero.Object().Position().z, 1.8, 0.8);
}

TEST_F(HeroTest, IsNotThrownOffTheGround) {
  constexpr float edge = -30;
  auto& hero = Hero(LONG_SWARD);
  // He starts at -29.5, and the usual throw of about 1.8 would carry him to -31.3, past the edge.
  hero.Object().SetPosition({0, 0, edge + 0.5f});
  Blow(Opponent(), hero, Knock::out);
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_GT(hero.Object().Position().z, edge);
  EXPECT_NEAR(hero.Object().Position().y, 0, 0.15);
}

TEST_F(HeroTest, MayDodgeOrBlockABlowOfAMonster) {
  constexpr int blows = 200;
  auto& hero = Hero(LONG_SWARD);
  const auto& monster = Slime(hero, 2);
  // A reference into the live status, so the rates set below count from the next blow on.
  Status_Info_Player& own = hero.unitData->statusData->baseStatus.status;
  const auto landed = [&] {
    int count = 0;
    for (int i = 0; i < blows; ++i) {
      // Refilled before each blow, so that every hit counts on its own and he cannot die midway.
      hero.unitData->hp = hero.unitData->maxHp;
      Blow(monster, hero);
      count += hero.unitData->hp < hero.unitData->maxHp;
    }
    return count;
  };
  EXPECT_EQ(landed(), blows);
  own.avoidRate = 0.5f;
  // Half of 200 blows should land, give or take 40. With the second rate on top it is half of that
  // half: 200 * 0.5 * 0.5 = 50, with the same margin.
  EXPECT_NEAR(landed(), blows / 2, blows / 5);
  own.immuneRate = 0.5f;
  EXPECT_NEAR(landed(), blows / 4, blows / 5);
}

TEST_F(HeroTest, IsHurtButNotStoppedWhileAttackingAndUnhurtAsADemon) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent();
  // In this form neither the plain blow nor the knock may cost health.
  hero.isDemonForm = true;
  Blow(enemy, hero);
  Blow(enemy, hero, Knock::down);
  EXPECT_EQ(hero.unitData->hp, hero.unitData->maxHp);

  hero.isDemonForm = false;
  Click(E_BUTTONS::ATTACK);
  Blow(enemy, hero);
  // ATTACK refuses HIT, so he goes on attacking although the blow costs him health.
  EXPECT_EQ(hero.stateMgr->state, ATTACK);
  EXPECT_LT(hero.unitData->hp, hero.unitData->maxHp);
}

TEST_F(HeroTest, WithTheBowsControllerHeFlinchesButIgnoresKnocks) {
  // Builds an archer with PC_BowController and an arrow object, which the last checks watch.
  const auto archer = Template(R"(<template name="Archer">
    <include template="Figures/Heroes/Archer"> <animator states="Machines/Heroes/Archer"/> </include>
    <object at="Arrow"/>
    <PC_BowController obj_arrow="Arrow"/>
    <include template="Prefabs/Character/StageHero"> <PC_StateManager characterType="BOW"/> </include>
  </template>)");
  auto& hero = Hero(BOW, 1, archer);
  const auto& enemy = Opponent({0, 0, 5});
  Blow(enemy, hero, Knock::down);
  EXPECT_EQ(hero.stateMgr->state, IDLE);
  EXPECT_EQ(hero.unitData->hp, hero.unitData->maxHp);
  Blow(enemy, hero);
  EXPECT_EQ(hero.stateMgr->state, HIT);
  EXPECT_LT(hero.unitData->hp, hero.unitData->maxHp);

  ASSERT_TRUE(Reaches(hero, IDLE));
  Click(E_BUTTONS::ATTACK);
  // The arrow is hidden as soon as the attack starts and has to be back once he is idle.
  EXPECT_FALSE(hero.Object().Find("Arrow")->Active());
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_TRUE(hero.Object().Find("Arrow")->Active());
}

TEST_F(HeroTest, IceTakesAllBlowsAndHurtsOnceWhenItBreaks) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent();
  Afflict(hero, StateAttribute::FREEZE, 1, 25.9f);
  Blow(enemy, hero);
  ASSERT_EQ(hero.stateMgr->state, FREEZE);
  // Set after the first blow so that the sum below starts from a round number.
  hero.unitData->hp = 100;
  Blow(enemy, hero);
  hero.DotDamage(0, 10, E_PoolObjectType::UI_POSIONDAMAGE, E_DAMAGE_TPYE::POSION);
  EXPECT_EQ(hero.stateMgr->state, FREEZE);
  ASSERT_TRUE(Reaches(hero, HIT));
  // The blow costs nothing, the poison takes 10 and the breaking ice 25.9 truncated to 25: 100 -
  // 10 - 25 = 65.
  EXPECT_EQ(hero.unitData->hp, 65);
  EXPECT_FALSE(hero.unitData->m_unitstate_skill.IsFreeze);

  // More than his health, so this time the breaking ice kills him instead of ending in HIT.
  Afflict(hero, StateAttribute::FREEZE, 1, 500);
  hero.stateMgr->SetState(FREEZE);
  EXPECT_TRUE(Reaches(hero, DIE));
}

TEST_F(HeroTest, ADeathIsReportedOnceAfterTwoSecondsAndARevivalEndsIt) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent();
  const auto& team = NewObject("Team").Add<CharacterManager>();
  CharacterManager::dic_characters[team.current_character] = hero.Object();
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_INGAME, InGameEvent::PlayerDie, "died");
  StatusData& stats = *hero.unitData->statusData;
  CharacterStatus record = stats.originStatus;
  // The ability is changed in a copy of the record and takes effect through Activate. It adds 1.9
  // health per call: 3 + 1.9 is cut to 4.
  record.StatusAbility[2020] = 1.9f;
  stats.Activate(record, UnitDataType::PLAYER, "Ann", record.ID);
  hero.unitData->hp = 3;
  hero.RegeinAddHp();
  EXPECT_EQ(hero.unitData->hp, 4); // regenerated health is truncated, not rounded
  // Truncated one by one, the two damages would come to 0. Their sum of 1.8 is cut to 1, which
  // leaves 3.
  hero.UIRaceDamage({{.ID = 1, .Damage = 0.9f}, {.ID = 2, .Damage = 0.9f}});
  EXPECT_EQ(hero.unitData->hp, 3); // the sum is truncated, too
  hero.unitData->hp = 1;
  Blow(enemy, hero);
  // Neither healing nor an orb may raise the health of a dead hero.
  hero.AddHP(50);
  hero.unitData->CatchOrb(OrbType::HP, 50);
  EXPECT_EQ(hero.unitData->hp, 0);
  Wait(1);
  // Another damage call one second after death must not restart the delay: nothing is reported at
  // 1.9 seconds, and the event is there at 2.1.
  hero.UIRaceDamage({});
  Wait(0.9);
  EXPECT_THAT(events.Taken(), ElementsAre());
  Wait(0.2);
  EXPECT_THAT(events.Taken(), ElementsAre("died"));

  // Taken() also empties the record, so the empty list after two more seconds means that no second
  // report came.
  hero.Object().Send("Revival");
  Wait(2);
  EXPECT_THAT(events.Taken(), ElementsAre());
  EXPECT_EQ(hero.stateMgr->state, IDLE);
  EXPECT_TRUE(hero.controller->Enabled());
}

TEST_F(HeroTest, LandsBeforeHeDies) {
  auto& hero = Hero(LONG_SWARD);
  hero.stateMgr->SetStateForce(FLYWALK);
  // Damage equal to his whole health leaves him in FLYWALK. He has to land first, and the next
  // damage, however small, then brings DIE.
  hero.DotDamage(0, hero.unitData->hp, E_PoolObjectType::UI_DAMAGE, {});
  EXPECT_EQ(hero.stateMgr->state, FLYWALK);
  ASSERT_TRUE(Reaches(hero, IDLE));
  hero.DotDamage(0, 1, E_PoolObjectType::UI_DAMAGE, {});
  EXPECT_EQ(hero.stateMgr->state, DIE);
}

TEST_F(HeroTest, ACoolTimeRunsOnWhenHeIsBackAndHitsShortenIt) {
  auto& hero = Hero(LONG_SWARD);
  UnitData& data = *hero.unitData;
  data.curPossibleSkill[0] = 3106;
  data.SetSkillCoolTime("3106", 4);
  hero.SetSkillCooltime(0, 3106);
  Wait(1);
  hero.Object().SetActive(false);
  Wait(1);
  hero.Object().SetActive(true);
  hero.AllSkillCoolTimeDown(1);
  Wait(1);
  // The second spent inactive does not count: 4 - 1 before it, - 1 by the call and - 1 after it
  // leave 1.
  EXPECT_NEAR(data.GetRemainCoolTime("3106"), 1, 0.1);
  Wait(1.1);
  EXPECT_EQ(data.GetRemainCoolTime("3106"), 0);
}

TEST_F(HeroTest, OnlyARollCoolsTheDodgeDown) {
  auto& hero = Hero(LONG_SWARD);
  const auto cools = [] {
    return !UI_Buttons::GetEventListener(E_BUTTONS::DODGE)->Object().Get<Button>()->Touchable();
  };
  // HIT refuses the roll, so this click must not cost him the cooldown; the button is blocked only
  // once ROLL has begun.
  hero.stateMgr->SetState(HIT);
  Click(E_BUTTONS::DODGE);
  EXPECT_FALSE(cools());
  ASSERT_TRUE(Reaches(hero, IDLE));
  Click(E_BUTTONS::DODGE);
  EXPECT_EQ(hero.stateMgr->state, ROLL);
  EXPECT_TRUE(cools());
}

TEST_F(HeroTest, ABlowThrownBackMayBeHisLast) {
  auto& hero = Hero(LONG_SWARD);
  Opponent().unitData->statusData->baseStatus.status.reflectDamage_rate = 1;
  // With 1 health left, the first blow thrown back kills him.
  hero.unitData->hp = 1;
  Hold(E_BUTTONS::ATTACK, true); // only half of the blows are thrown back
  EXPECT_TRUE(Reaches(hero, DIE));
}

TEST_F(HeroTest, DashesAtHisTargetAndThenAttacks) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent({5, 0, 0});
  hero.targetCon->targetEnemy = enemy.Object();
  hero.stateMgr->SetState(DASH);
  // The dash has to go over into the attack by itself, after covering more than 3 of the 5 units
  // to the target, and with navigation off again.
  ASSERT_TRUE(Reaches(hero, ATTACK));
  EXPECT_GT(hero.Object().Position().x, 3);
  EXPECT_FALSE(hero.nav->Enabled());
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_LT(enemy.unitData->hp, enemy.unitData->maxHp);
}

TEST_F(HeroTest, AtAGuardianTheAttackButtonWakesIt) {
  auto& hero = Hero(LONG_SWARD);
  const GadgetInfo guardian{NewObject("Guardian"), E_GadgetType::GUARDIANWAKEUP};
  hero.Object().Send("InGadget", guardian);
  // Deactivating him drops the remembered gadget, so the message is sent again before the button
  // is tried.
  hero.Object().SetActive(false);
  hero.Object().SetActive(true);
  EXPECT_FALSE(hero.stateMgr->gadgetObject.target);
  ASSERT_TRUE(Reaches(hero, IDLE));
  hero.Object().Send("InGadget", guardian);
  Click(E_BUTTONS::ATTACK);
  EXPECT_EQ(hero.stateMgr->state, ACTIVATE_GADGET);
  // The message ends the activation at once: the next click, with no frame between, is an ordinary
  // attack.
  hero.Object().Send("EndActivateGadget");
  Click(E_BUTTONS::ATTACK);
  EXPECT_EQ(hero.stateMgr->state, ATTACK);
}

TEST_F(HeroTest, ThePlayersHandPausesTheAIUntilAMomentAfterHeLetsGo) {
  auto& hero = Hero(LONG_SWARD);
  hero.isControlledByAI = true;
  Hold(E_BUTTONS::DODGE, true);
  Hold(E_BUTTONS::DODGE, false);
  // The flag outlasts the release: still set after 0.2 seconds, cleared by 0.3.
  Wait(0.2);
  EXPECT_TRUE(hero.isInputAction);
  Wait(0.1);
  EXPECT_FALSE(hero.isInputAction);
}

TEST_F(HeroTest, BeatsASlimeByHoldingTheAttackButton) {
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, SORCERER}) {
    auto& hero = Hero(heroClass);
    const MonsterController& slime = Slime(hero, 4);
    Hold(E_BUTTONS::ATTACK, true);
    // Stops as soon as the slime is dead; the limit of 40 seconds keeps a hero who never hits from
    // hanging the test.
    for (int second = 0; second < 40 && !slime.IsDie; ++second) Wait(1); // without a weapon it takes long
    EXPECT_TRUE(slime.IsDie) << NameOf(heroClass);
    Wait(4);
    hero.Object().DestroyNow();
  }
}

TEST_F(HeroTest, GrabsAStunnedMonsterOnlyWhenThePlayerWantsThat) {
  GameOption& options = NewObject("GameOption").Add<GameOption>();
  options.SetEnabled(false);
  auto& hero = Hero(LONG_SWARD);
  MonsterController& slime = Slime(hero, 1);
  Frame(3);
  Afflict(slime, StateAttribute::STUN, 5, 0);
  for (const bool wanted : {false, true}) {
    // Brings him out of the attack of the first round, so that both rounds start alike while the
    // stun lasts.
    hero.stateMgr->SetState(IDLE);
    options.isBattleCatch = wanted;
    Click(E_BUTTONS::ATTACK);
    EXPECT_EQ(hero.stateMgr->state, wanted ? BACKHOLD : ATTACK);
  }
  EXPECT_EQ(slime.stateMgr->curState, E_MonsterState::BACKHOLD);
  ASSERT_TRUE(Reaches(hero, IDLE));
  EXPECT_LT(slime.unitData->hp, slime.unitData->maxHp);
}

TEST_F(HeroTest, GrabsAndThrowsAHeroAndIsUnhurtMeanwhile) {
  auto &hero = Hero(LONG_SWARD), &enemy = Opponent();
  // Set before the state, because entering BACKHOLD catches the target at once, as the next check
  // shows.
  hero.backHoldTarget = enemy.Object();
  enemy.targetCon->targetEnemy = hero.Object();
  hero.stateMgr->SetState(BACKHOLD);
  EXPECT_EQ(enemy.stateMgr->state, CATCHED);
  // Struck during the hold, by the very enemy he is holding; his health must still be full at the
  // end.
  Blow(enemy, hero, Knock::down);
  ASSERT_TRUE(Reaches(hero, IDLE));
  ASSERT_TRUE(Reaches(enemy, IDLE));
  EXPECT_EQ(hero.unitData->hp, hero.unitData->maxHp);
  EXPECT_GT(enemy.Object().Position().z, 1.3);
  EXPECT_FALSE(hero.backHoldTarget);
}

} // namespace
