/*
 * Lets heroes play by themselves and checks what they do within a time limit. The usual path is to
 * set the stage's target or named points, create the hidden team with Field, show it with one of
 * the ActiveCharacter calls, and then poll hero states, positions and health through Within or
 * Reaches. The stage and the spawn manager belong to the fixture, so both exist before a test
 * creates its team.
 */
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/units/healing.h"
#include "engine/physics/agent.h"
#include "game/combat/team/team_game.h"
#include "player/stats/status_data.h"
#include "stage/run/stage_manager.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

using enum E_PC_State;

class AutoBattle : public TeamGame {
 public:
  static constexpr std::int32_t slime = 1;

  static MonsterController& Spawn(const Vec3& place) {
    return *SpawnManager::instance->Spawn(slime, place, noRotation);
  }
  static SceneObject& Point(const Vec3& place) {
    SceneObject& point = NewObject("Point");
    point.SetPosition(place);
    return point;
  }
  // Both conditions count: a hero who merely walks across the point is not IDLE, and one who idles
  // elsewhere is too far away.
  static bool StandsAt(const PlayerUnitController2& hero, const SceneObject& point) {
    return hero.stateMgr->state == IDLE && glm::distance(hero.Object().Position(), point.Position()) < 0.5f;
  }

  StageManager& stage = NewObject("Stage").Add<StageManager>();
  SpawnManager& spawns = NewObject("Spawns").Add<SpawnManager>();
};

TEST_F(AutoBattle, HeroAndPartnerClearAPackAndWalkOn) {
  // The target lies behind the heroes, away from the pack at z = 9, so reaching it shows that they
  // turned to it after the fight.
  stage.destMoveTarget = Point({0, 0, -8});
  auto& team = Field({{LONG_SWARD, SORCERER}, E_StageEventType::STORY});
  for (const float x : {-3.0f, 0.0f, 3.0f})
    Spawn({x, 0, 9}).unitData->SetUnitHP(300, 300); // more health than one skill can take
  team.ActiveCharacter();
  ASSERT_TRUE(Within(60, [&] { return team.GetMonsterKillCount() == 3; }));
  for (const E_CHARACTER heroClass : {LONG_SWARD, SORCERER})
    EXPECT_GT(team.dicLogData[static_cast<int>(heroClass)].totalAttackDamage, 0);
  EXPECT_TRUE(Within(15, [&] { return StandsAt(Member(LONG_SWARD), *stage.destMoveTarget); }));
}

TEST_F(AutoBattle, LeaderAndPartnerNeverWalkOrWaitInsideOneAnother) {
  constexpr float shoulders = 0.6f;
  constexpr E_CHARACTER partnerClass = SORCERER;
  // The leader may have been held up for some seconds.
  for (const auto& [leaderClass, delay] : {std::pair{LONG_SWARD, 0.0}, {BOW, 2.0}}) {
    stage.destMoveTarget = Point({0, 0, -12});
    auto& team = Field({{leaderClass, partnerClass}, E_StageEventType::STORY});
    team.ActiveCharacter();
    const PlayerUnitController2 &leader = Member(leaderClass), &partner = Member(partnerClass);
    const auto at = [](const PlayerUnitController2& hero) { return hero.Object().Position(); };
    // Starting both at the same spot gives a distance of 0, the worst case, which they must
    // resolve by themselves.
    partner.Object().SetPosition(at(leader));
    team.SetMainCharacterControll(false);
    Wait(delay);
    team.SetMainCharacterControll(true);
    // Halfway to z = -12 the leader is still walking, so the first distance is measured on the
    // move and the second at rest.
    ASSERT_TRUE(Within(15, [&] { return at(leader).z < -6; }));
    EXPECT_GT(glm::distance(at(leader), at(partner)), shoulders);
    // Only the leader has to stand on the target. The partner may idle anywhere, since he must
    // keep his distance.
    ASSERT_TRUE(Within(
        15, [&] { return StandsAt(leader, *stage.destMoveTarget) && partner.stateMgr->state == IDLE; }));
    EXPECT_GT(glm::distance(at(leader), at(partner)), shoulders);
  }
}

TEST_F(AutoBattle, APartnerWhoStoodWhenHeWasSwappedInFightsOn) {
  auto& team = Field({{LONG_SWARD, SORCERER}, E_StageEventType::STORY});
  team.ActiveCharacter();
  Wait(1);
  Member(LONG_SWARD).BtnEventSwap();
  ASSERT_TRUE(Within(5, [&] {
    return team.GetCurrentCharacter() == Ref(Member(SORCERER).Object()) &&
           Member(SORCERER).stateMgr->state == IDLE;
  }));
  // The target is set only once the new hero idles, so he has to notice it from a standstill.
  stage.destMoveTarget = Point({0, 0, -8});
  EXPECT_TRUE(Within(15, [&] { return StandsAt(Member(SORCERER), *stage.destMoveTarget); }));
}

TEST_F(AutoBattle, EachClassCastsAllItsSkillsAndStillAttacks) {
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    Field({{heroClass}}).ActiveCharacter();
    auto& hero = Member(heroClass);
    hero.unitData->SetUnitHP(60'000, 99'999); // the healer ignores healthy heroes
    auto& monster = Spawn({0, 0, 9});
    monster.unitData->SetUnitHP(99'999, 99'999);
    std::set unseen{ATTACK, SKILL_A, SKILL_B, SKILL_C, SKILL_D, SKILL_E};
    // The result of Within is dropped on purpose: comparing the set afterwards prints the states
    // that were never reached.
    Within(40, [&] {
      unseen.erase(hero.stateMgr->state);
      return unseen.empty();
    });
    EXPECT_EQ(unseen, std::set<E_PC_State>()) << NameOf(heroClass);
    EXPECT_LT(monster.unitData->hp, monster.unitData->maxHp) << NameOf(heroClass);
    // Hidden so that the next class does not meet this monster as well as its own.
    monster.Object().SetActive(false);
  }
}

TEST_F(AutoBattle, ABarrelCostsNoSkill) {
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    const Ref<SceneObject> barrel = LoadTemplate("Prefabs/Gadget/Barrel")->Copy();
    barrel->SetPosition({0, 0, 2});
    Field({{heroClass}}).ActiveCharacter();
    const auto& hero = Member(heroClass);
    const bool breaks = Within(8, [&] {
      // Checked at each poll, so even a brief skill state before the barrel breaks fails the test.
      EXPECT_EQ(std::ranges::count(slotStates, hero.stateMgr->state), 0) << NameOf(heroClass);
      // A broken barrel is either destroyed or left with its collider off. The reference has to be
      // tested first, because a destroyed barrel has no collider to ask.
      return !barrel || !barrel->Get<CapsuleCollider>()->Enabled();
    });
    EXPECT_TRUE(breaks) << NameOf(heroClass);
    if (barrel) barrel->Destroy();
  }
}

TEST_F(AutoBattle, AHealingWaitsUntilSomebodyIsHurt) {
  Field({{SORCERER}}).ActiveCharacter();
  auto& hero = Member(SORCERER);
  Spawn({0, 0, 9}).unitData->SetUnitHP(99'999, 99'999);
  // The position in skill_ID is also the index into slotStates, so this finds the state in which
  // the healing skill is cast.
  const auto slot =
      std::ranges::find_if(hero.unitData->skill_ID, OnlyHeals) - hero.unitData->skill_ID.begin();
  const auto heals = [&] { return hero.stateMgr->state == slotStates[slot]; };
  hero.unitData->SetUnitHP(99'999, 99'999);
  EXPECT_FALSE(Within(20, heals));
  hero.unitData->SetUnitHP(60'000, 99'999);
  EXPECT_TRUE(Within(20, heals));
}

TEST_F(AutoBattle, HeGrabsAStunnedMonsterWhenThePlayerWantsThat) {
  GameOption::instance->isBattleCatch = true;
  Field({{LONG_SWARD}}).ActiveCharacter();
  auto& hero = Member(LONG_SWARD);
  UnitData& monster = *Spawn({0, 0, 4}).unitData;
  monster.SetUnitHP(99'999, 99'999);
  Frame(3);
  // Nine seconds of stun outlast the hero's approach from four metres.
  monster.AddStateAttribute(monster, 1, static_cast<int>(StateAttribute::STUN), 9, 0);
  ASSERT_TRUE(Reaches(hero, BACKHOLD));
  // Read when the hold has begun, so that earlier blows cannot pass for the damage of the grab.
  const int before = monster.hp;
  ASSERT_TRUE(Within(2, [&] { return hero.stateMgr->state != BACKHOLD; }));
  EXPECT_LT(monster.hp, before);
}

TEST_F(AutoBattle, AHeroWhoFallsOffTheArenaIsPutBack) {
  auto& start = Point({-4, 0, 0});
  // The point is found by its name, so it needs that name before the arena places the heroes.
  start.name = "PlayerPoint_0";
  Field({{LONG_SWARD}, E_StageEventType::PVE, {Macho}}).ActiveCharacter_PVE();
  auto& hero = Member(LONG_SWARD);
  hero.Object().SetPosition({50, -5, 0});
  // He is walking as he falls. StandsAt asks for IDLE, so putting him back has to end the walk
  // too.
  hero.Move({1, 0}, hero.unitData->moveSpeed);
  Wait(0.9);
  // The two waits enclose the delay: not yet back after 0.9 s, back after 1.2 s.
  EXPECT_FALSE(StandsAt(hero, start));
  Wait(0.3);
  EXPECT_TRUE(StandsAt(hero, start));
}

TEST_F(AutoBattle, ThePlayersHandAndTheStagesEventsHoldHim) {
  stage.destMoveTarget = Point({0, 0, 25});
  Field({{Macho}}).ActiveCharacter();
  auto& hero = Member(Macho);
  for (bool* holds : {&stage.isShowEvent, &hero.isInputAction}) {
    // In the second round this also proves that he walks again once the first flag is released.
    ASSERT_TRUE(Within(3, [&] { return hero.nav->Enabled(); }));
    // The flag is raised anew before each frame, so a reset during a frame does not let him go.
    for (int frame = 0; frame < 5; ++frame) {
      *holds = true;
      Frame();
    }
    EXPECT_FALSE(hero.nav->Enabled());
    *holds = false;
  }
}

TEST_F(AutoBattle, AForcedTargetGoesBeforeEnemies) {
  Field({{LONG_SWARD}}).ActiveCharacter();
  auto& hero = Member(LONG_SWARD);
  auto& goal = Point({-6, 0, 0});
  hero.ai_con->SetCompulsionMoveTarget(goal);
  // The enemy is on the opposite side, so a hero who preferred it would move away from the goal.
  Spawn({25, 0, 0});
  EXPECT_TRUE(Within(5, [&] { return hero.ai_con->isArrive && StandsAt(hero, goal); }));
}

TEST_F(AutoBattle, HeStillFightsAfterHeWasHiddenInMidBlowWithAButtonHeld) {
  Field({{LONG_SWARD}}).ActiveCharacter();
  auto& hero = Member(LONG_SWARD);
  hero.SetUseSkill_AI(false);
  Spawn({0, 0, 2}).unitData->SetUnitHP(99'999, 99'999);
  ASSERT_TRUE(Reaches(hero, ATTACK));
  Hold(E_BUTTONS::DODGE, true);
  hero.Object().SetActive(false);
  // The button is released while he is hidden, so he has to recover without having been active at
  // that moment.
  Hold(E_BUTTONS::DODGE, false);
  hero.Object().SetActive(true);
  EXPECT_TRUE(Reaches(hero, ATTACK));
}

TEST_F(AutoBattle, TheArenaIsFoughtToTheLastDeathOfASide) {
  for (const int place : {0, 1}) {
    Point({-4, 0, place * 3}).name = fmt::format("PlayerPoint_{}", place);
    Point({4, 0, place * 3}).name = fmt::format("EnemyPoint_{}", place);
  }
  auto& team = Field({{BOW, SORCERER}, E_StageEventType::PVE, {Macho, LONG_SWARD}});
  team.ActiveCharacter_PVE();
  team.PlayPVECharacter();
  const auto hasFallen = [&](bool own) {
    // A side has fallen when each hero in its list is in DIE; all_of also holds for an empty list.
    return std::ranges::all_of(team.GetActiveCharacter(own), [](Ref<SceneObject> hero) {
      return hero->Get<PC_StateManager>()->state == DIE;
    });
  };
  EXPECT_TRUE(Within(120, [&] { return hasFallen(true) || hasFallen(false); }));
  EXPECT_GT(team.dicLogData[static_cast<int>(BOW)].totalAttackDamage, 0);
  EXPECT_GT(team.dicEnemyLogData[static_cast<int>(Macho)].totalAttackDamage, 0);
}

TEST_F(AutoBattle, AHeroWhoArrivesKnocksOutWhatIsWithinAMetre) {
  Enter({{LONG_SWARD}});
  auto& near = Spawn({9, 0, 0});
  auto& far = Spawn({0, 0, -9});
  Frame(3);
  near.Object().SetPosition({0.99f, 0, 0});
  far.Object().SetPosition({0, 0, -1});
  // No frame passes between placing the units and the blow, so nobody can move and 0.99 and 1 are
  // the exact distances. A monster at exactly one metre is spared.
  Member(LONG_SWARD).Object().SetPosition(Vec3(0));
  Member(LONG_SWARD).Object().Send("SwapAttack");
  EXPECT_LT(near.unitData->hp, near.unitData->maxHp);
  EXPECT_EQ(far.unitData->hp, far.unitData->maxHp);
}

} // namespace
