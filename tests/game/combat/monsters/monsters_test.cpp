/*
 * Spawns monsters by their table row near the fixture's hero and checks their states, attacks,
 * deaths and return to the pool. Blow strikes a monster on the hero's behalf, while
 * hero->skillsFelt collects the skill numbers of the hits that he takes himself. Within and Enters
 * let game time run until a condition or state comes about, so most limits are upper bounds in
 * seconds. The hero's record and the spawner outlast a loop's pass, which is why loops clear the
 * one and release monsters to the other.
 */
#include <gmock/gmock.h>

#include "combat/heroes/pc_skill.h"
#include "combat/monsters/monster_unit_controller.h"
#include "combat/skills/monster_missiles.h"
#include "combat/units/hash_data.h"
#include "combat/units/pull.h"
#include "combat/units/unit_detect_area.h"
#include "core/effects/effect_manager.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/navigation.h"
#include "kit/fight_game.h"
#include "kit/ground_marks.h"
#include "stage/run/main.h"

namespace {

using enum E_MonsterState;
using Monsters = FightGame;

// These are row numbers of the monster table, and go to Spawn as they are.
constexpr int slime = 1, bandit = 4, archer = 5, toad = 7, golem = 9, bat = 10, sealedKing = 12,
              arrowTower = 13, flameTower = 14, goldSlime = 15;

// A dying monster still counts here until the spawner has taken it back.
std::size_t Standing() {
  return SpawnManager::instance->GetActivateMonster().size();
}

TEST_F(Monsters, ASlimeFightsDiesAndFightsTheSameWhenSpawnedAgain) {
  for (int life = 0; life < 4; ++life) { // the fourth one is the first object again, from the pool
    MonsterController& monster = Spawn(slime);
    // Hits from the life before would end the following wait at once.
    hero->skillsFelt.clear();
    ASSERT_TRUE(Within(6, [&] { return !hero->skillsFelt.empty(); }));
    // The blow has to meet the same state in each life, or the results couldn't be compared.
    ASSERT_TRUE(Enters(monster, IDLE));
    Blow(monster);
    EXPECT_EQ(monster.stateMgr->curState, HIT);
    EXPECT_EQ(monster.unitData->hp, 110 - 18);
    // A blow takes 18 of the 110. Six of them leave 2, so the seventh, which is the last of this
    // loop, kills.
    for (int blow = 0; blow < 6; ++blow) Blow(monster);
    EXPECT_TRUE(monster.IsDie);
    // The body stays for at least 1.9 seconds and is gone by 3.2.
    EXPECT_FALSE(Within(1.9, [] { return Standing() == 0; }));
    EXPECT_TRUE(Within(1.3, [] { return Standing() == 0; }));
  }
}

TEST_F(Monsters, NoStateOfAnyMachineHangs) {
  for (const int row : {slime, archer, golem, sealedKing, arrowTower, goldSlime}) {
    // Goes through the whole enum and skips what a machine doesn't have, so a state added later is
    // tested without a change here.
    for (const auto& [name, number] : EnumTableOf<E_MonsterState>().Entries()) {
      const auto state = static_cast<E_MonsterState>(number);
      MonsterController& monster = *SpawnManager::instance->Spawn(row, forward * 4.0f, noRotation);
      MonsterStateManager& machine = *monster.stateMgr;
      if (machine.HasState(state)) {
        Frame();
        machine.ChangeState(state);
        // IDLE is excepted because the machine may leave it again within the same call.
        EXPECT_TRUE(state == IDLE || machine.curState == state) << row << " " << name;
        EXPECT_TRUE(Within(5, [&] { return machine.curState != state; })) << row << " " << name;
        // A monster that goes back to the pool from the middle of a state could be handed out
        // again in it, so the machine is brought to rest first.
        machine.ChangeState(IDLE);
      }
      // Some states, such as dying, can end with the monster already released. Only one that is
      // still active may be given back.
      if (monster.Object().Active())
        SpawnManager::instance->Release(monster.unitData->unitId, monster.Object());
    }
  }
}

TEST_F(Monsters, EachKnockHurtsAndEndsOnItsFeet) {
  // The first pair names its type, from which the type of the list is deduced. The plain braces
  // after it rely on that.
  for (const auto& [knock, state] :
       {std::pair{1, KNOCKDOWN}, {2, KNOCKOUT}, {3, KNOCKFLOATAIR}, {4, PULLED}}) {
    MonsterController& monster = Spawn(slime, 6);
    Blow(monster, knock);
    EXPECT_EQ(monster.stateMgr->curState, state);
    EXPECT_EQ(monster.unitData->hp, 110 - 18);
    EXPECT_TRUE(Enters(monster, IDLE, 3));
    // All start at 6. A pull brings the slime to 1.5, near the hero at the origin, a knockout
    // throws it back to 6.8, and the other two leave it in place. The ranges don't overlap: 6 +
    // 0.35 is less than 6.8 - 0.35.
    EXPECT_NEAR(monster.Object().Position().z,
                state == PULLED     ? 1.5
                : state == KNOCKOUT ? 6.8
                                    : 6,
                0.35)
        << knock;
    SpawnManager::instance->Release(monster.unitData->unitId, monster.Object());
  }
}

TEST_F(Monsters, WhoLiesOnTheGroundTwitchesWhenStruckAndStandsUpAllTheSame) {
  MonsterController& monster = Spawn(slime, 6);
  // The animator is asked for these, since the fall, the lying and the twitching are told apart by
  // animation and not by the machine's state.
  const int lying = monster.hashData->stateKnockDown, twitching = monster.hashData->stateKnockDownHit;
  Blow(monster, Knock::down);
  ASSERT_TRUE(Within(1, [&] { return monster.animator->In(lying); }));
  // A blow without a knock must not start the fall again. The slime twitches, lies down within
  // half a second and gets up within two more.
  Blow(monster);
  EXPECT_TRUE(monster.animator->In(twitching));
  EXPECT_TRUE(Within(0.5, [&] { return monster.animator->In(lying); }));
  EXPECT_TRUE(Enters(monster, IDLE, 2));
}

TEST_F(Monsters, EachFigureHasAVoiceOfItsOwn) {
  const auto sounds = LoadTemplate("Prefabs/ETC/SoundManager")->Copy()->Get<SoundManager>();
  // A source counts if it is playing and its object's name begins with the clip's, so an ending
  // after the clip's name doesn't matter.
  const auto isHeard = [&](std::string_view clip) {
    return std::ranges::any_of(sounds->fxSounds, [&](const auto& source) {
      return source->Playing() && source->Object().name.starts_with(clip);
    });
  };
  for (const auto& [row, voice] :
       {std::pair{slime, "Voice_Mon_Small1"}, {sealedKing, "Voice_Mon_Magician2"}}) {
    MonsterController& monster = Spawn(row);
    // The state is forced, so the casting voice doesn't depend on what the monster would choose or
    // when.
    monster.stateMgr->ChangeState(BATTLE_LONG_SKILL);
    EXPECT_TRUE(Within(0.3, [&] { return isHeard(fmt::format("{}_Casting", voice)); })) << voice;
    monster.Killed();
    EXPECT_TRUE(Within(0.3, [&] { return isHeard(fmt::format("{}_Die", voice)); })) << voice;
  }
}

TEST_F(Monsters, AnAreaSkillHurtsOnlyOnTheGroundThatItHasMarked) {
  for (const auto& [row, state] : {std::pair{bandit, BATTLE_SHORT_SKILL},
                                   {toad, BATTLE_LONG_SKILL},
                                   {bat, BATTLE_SHORT_SKILL},
                                   {sealedKing, BATTLE_LONG_SKILL},
                                   {arrowTower, BATTLE_ATTACK},
                                   {flameTower, BATTLE_ATTACK}}) {
    for (const bool isInside : {true, false}) {
      SCOPED_TRACE(fmt::format("row {}, inside {}", row, isInside));
      // The pass before has moved him, and the monster's distance and aim depend on where he
      // stands.
      hero->Object().SetPosition(Vec3(0));
      MonsterController& monster = Spawn(row, 2);
      // A freshly spawned monster may be in another state at first. Forcing the skill before it
      // idles could be undone by that state's end.
      ASSERT_TRUE(Within(4, [&] { return monster.stateMgr->curState == IDLE; }));
      monster.stateMgr->ChangeState(state);
      ASSERT_TRUE(Within(1.5, [] { return !GroundMarks().empty(); }));
      const GroundMark mark = GroundMarks().front();
      // The way from the middle of the mark is a share of its radius. For a radius of 2 he stands
      // at 1.4, which is inside, or at 2.2, which is just outside.
      const Vec3 way = monster.Object().Forward() * mark.radius * (isInside ? 0.7f : 1.1f);
      hero->Object().SetPosition({mark.middle.x + way.x, 0, mark.middle.z + way.z});
      // Cleared after the move, so that only what strikes him at the new place counts.
      hero->skillsFelt.clear();
      // The result is ignored on purpose: this merely waits, for 2.5 seconds at most, until the
      // marks are gone. The short wait after it leaves time for a hit that comes with their end.
      Within(2.5, [] { return GroundMarks().empty(); });
      Wait(0.2);
      EXPECT_EQ(!hero->skillsFelt.empty(), isInside);
      SpawnManager::instance->Release(monster.unitData->unitId, monster.Object());
      // Gives the remains of the skill time to go, as the next pass takes the first mark it finds
      // for its own.
      Wait(1);
    }
  }
}

TEST_F(Monsters, WhoCannotBeKnockedIsHurtAllTheSame) {
  for (const int row : {sealedKing, arrowTower, goldSlime}) {
    MonsterController& monster = Spawn(row);
    // The monster is struck in the middle of an attack. The test asks for the lost health alone
    // and leaves open which state follows.
    monster.stateMgr->ChangeState(BATTLE_ATTACK);
    Blow(monster, Knock::out);
    EXPECT_LT(monster.unitData->hp, monster.unitData->maxHp) << row;
  }
}

TEST_F(Monsters, ABodyLetsAHeroOutAndStandsFirmOnceHeIsHidden) {
  // At 0.1 from the hero the two bodies overlap. While they do, the collider is a mere trigger, so
  // he can walk out.
  MonsterController& monster = Spawn(slime, 0.1f);
  Frame(3);
  EXPECT_TRUE(monster.bodyCol->trigger);
  // He vanishes without having walked out, so the monster has to notice it without his crossing
  // the edge.
  hero->Object().SetActive(false);
  Frame(2);
  EXPECT_FALSE(monster.bodyCol->trigger);
}

TEST_F(Monsters, ATowerForgetsWhoIsHiddenBesideIt) {
  UnitDetectArea& area = *Spawn(arrowTower, 1).detectArea;
  ASSERT_TRUE(Within(1, [&] { return static_cast<bool>(area.GetRandomTarget()); }));
  // No frame passes before the question, so the answer can't come from an update. The area has to
  // check its remembered targets when it is asked.
  hero->Object().SetActive(false);
  EXPECT_FALSE(area.GetRandomTarget());
}

TEST_F(Monsters, AThrownOneKnocksOutItsNeighbour) {
  MonsterController &held = Spawn(slime, 1), &neighbour = Spawn(slime, 2);
  // Without a chase distance the neighbour has no reason to leave its place behind the held one.
  neighbour.battleAttribute()->chaseDistance = 0;
  // Order matters: the slime is first taken hold of, and the hit that follows sends it into the
  // one behind.
  EXPECT_TRUE(held.BackHold());
  held.Hit(Hit_Data(hero->unitData, hero->Object(), 0, true));
  EXPECT_TRUE(Enters(neighbour, KNOCKOUT, 1.5));
  EXPECT_TRUE(Enters(held, IDLE, 1.5));
}

TEST_F(Monsters, EachKindOfAttackReachesTheHero) {
  // Row of the monster, then the skill number that the hero must feel from it. The archer's shot
  // arrives with the number 0.
  const std::pair<int, int> skillOfRow[] = {{2, 10301},          {3, 10302}, {4, 10303},  {archer, 0},
                                            {6, 10304},          {7, 10305}, {11, 10309}, {sealedKing, 10311},
                                            {arrowTower, 10312}, {14, 10313}};
  for (const auto& [row, skill] : skillOfRow) {
    hero->skillsFelt.clear();
    MonsterController& monster =
        *SpawnManager::instance->Spawn(row, forward * (row == 14 ? 3.0f : 4.0f), noRotation);
    monster.m_MonSkillCool = 100;
    // Looks for the exact number, so a hit by another attack of the same monster doesn't satisfy
    // it.
    EXPECT_TRUE(Within(6, [&] { return std::ranges::count(hero->skillsFelt, skill) > 0; })) << row;
    SpawnManager::instance->Release(monster.unitData->unitId, monster.Object());
  }
}

TEST_F(Monsters, ABossStrikesWhoStandsALittleBeyondTheMesh) {
  // Takes the point of the mesh nearest to 21 metres ahead, and goes 0.3 beyond it. The boss,
  // which walks on the mesh, can't come right up to him there.
  hero->Object().SetPosition(*NearestOnMesh(forward * 21.0f, 3) + forward * 0.3f);
  Spawn(sealedKing, 16);
  // More than one hit is asked for, so that a single lucky one at the start isn't enough.
  EXPECT_TRUE(Within(20, [this] { return std::ranges::count(hero->skillsFelt, 0) > 1; }));
}

TEST_F(Monsters, ABossSparesWhoHasJustLeftTheMarkedGround) {
  MonsterController& boss = Spawn(sealedKing, 1.5f);
  ASSERT_TRUE(Enters(boss, BATTLE_ATTACK, 15));
  // By 37% of the attack's animation the ground is marked, but the blow hasn't fallen yet. A boss
  // that still stands at 1.5 sends the hero to -1.7.
  ASSERT_TRUE(Within(2, [&] { return boss.animator->NormalizedTime() > 0.37f; }));
  hero->Object().SetPosition(boss.Object().Position() - forward * 3.2f);
  EXPECT_TRUE(Enters(boss, IDLE, 3));
  // The record is not cleared during the test, so this also excludes a hit before the move.
  EXPECT_TRUE(hero->skillsFelt.empty());
}

TEST_F(Monsters, ABossSendsThreeWavesAlongTheGround) {
  constexpr int generalRook = 18;
  MonsterController& general = Spawn(generalRook, 7);
  general.m_MonSkillCool = 100;
  // All three waves must be in the scene at the same moment.
  ASSERT_TRUE(Within(6, [] { return FindAllInScene<YachaSkillA>().size() == 3; }));
  hero->skillsFelt.clear();
  Wait(0.9);
  // The three run apart from each other, so one hero in the way of the middle one is hit once and
  // not three times.
  EXPECT_EQ(std::ranges::count(hero->skillsFelt, 0), 1);
}

TEST_F(Monsters, ABatSwellsBlastsAndDies) {
  MonsterController& monster = Spawn(bat, 1.3f);
  // This damage equals the bat's whole health and still mustn't kill it, because its end has to go
  // through the blast.
  monster.UIRaceDamage({{3221, static_cast<float>(monster.unitData->hp)}});
  EXPECT_FALSE(monster.IsDie);
  // With 1 left, a blow of 18 is more than enough. Still it isn't dead at once: it swells, strikes
  // the hero with its blast and only then enters DIE.
  monster.unitData->SetHP(1);
  Blow(monster);
  EXPECT_FALSE(monster.IsDie);
  EXPECT_TRUE(Within(2, [&] { return monster.Object().LocalScale().x > 1.69f; }));
  EXPECT_TRUE(Enters(monster, DIE));
  EXPECT_THAT(hero->skillsFelt, testing::Contains(10308));
  // Its size is restored on death, otherwise the next bat from the pool would start swollen.
  EXPECT_EQ(monster.Object().LocalScale().x, 1);
}

TEST_F(Monsters, SummonersKeepToTheirLimitsAndABossNeverFlinches) {
  MonsterController& king = Spawn(sealedKing, 2);
  Blow(king);
  EXPECT_NE(king.stateMgr->curState, HIT);
  EXPECT_LT(king.unitData->hp, king.unitData->maxHp);
  Spawn(golem, -1.5f);
  // The king and the golem themselves, and six summoned by them. The first wait shows that the
  // limit is reached, the second that it holds for 8 more seconds.
  EXPECT_TRUE(Within(16, [] { return Standing() == 2 + 6; }));
  EXPECT_FALSE(Within(8, [] { return Standing() > 2 + 6; }));
}

TEST_F(Monsters, ABossDropsSixteenCoins) {
  Spawn(sealedKing).Killed();
  std::size_t coins = 0;
  // The coins are spread over three effect types, so just the sum is fixed.
  for (const EffectType type : {EffectType::GOLDCOIN, EffectType::GOLDCOIN1, EffectType::GOLDCOIN2})
    coins += EffectManager::instance->GetActiveEffectList(type).size();
  EXPECT_EQ(coins, 16u);
}

TEST_F(Monsters, OneTurnsToWhoHitsItMoreAtTheNextChoice) {
  MonsterController& monster = Spawn(golem);
  // From here on `hero` is the partner, and Blow strikes in his name. The former hero is kept in
  // `first`.
  const auto first = std::exchange(hero, AddPartner());
  Blow(monster);
  Blow(monster);
  // Two blows don't turn the golem at once. It chooses again at intervals, and 2.1 seconds are
  // enough for the next choice.
  EXPECT_EQ(monster.target().Get(), &first->Object());
  Wait(2.1);
  EXPECT_EQ(monster.target().Get(), &hero->Object());
  // A hidden target is replaced without waiting for the next choice.
  hero->Object().SetActive(false);
  EXPECT_EQ(monster.target().Get(), &first->Object());

  hero->Object().SetActive(true);
  // These blows would make the partner the target again, if the golem remembered them after it had
  // been switched off and on.
  for (int blow = 0; blow < 3; ++blow) Blow(monster);
  monster.Object().SetActive(false);
  monster.Object().SetActive(true); // as when it comes from its pool
  Wait(2.1);
  EXPECT_EQ(monster.target().Get(), &first->Object());
}

TEST_F(Monsters, TheTimidOneFleesUntilAllArePaused) {
  MonsterController& monster = Spawn(goldSlime, 2);
  // It starts 2 metres from the hero at the origin, so more than 4 means that it has run away.
  EXPECT_TRUE(Within(6, [&] { return glm::length(monster.Object().Position()) > 4; }));
  // The pause is read from this instance, which the test has to set up itself.
  Main::instance = NewObject("Main").Add<Main>();
  Main::instance->monster_pause = true;
  EXPECT_TRUE(Enters(monster, IDLE, 0.1));
  const Vec3 place = monster.Object().Position();
  // Both checks are needed: the monster must neither start to run again nor slide on in IDLE.
  EXPECT_FALSE(Enters(monster, CHASE, 1));
  EXPECT_LT(glm::distance(monster.Object().Position(), place), 0.01f);
}

TEST_F(Monsters, ThePlainOneTakesBlowsOfThePairForm) {
  const auto dummy = Template(R"(<template name="Dummy">
    <UnitData unitType="MONSTER"/> <MonsterUnitController/> <object at="TargetMark"/> </template>)")
                         ->Copy();
  // The dummy has no animator or state machine of its own, so it is set up by hand. Its health and
  // the damage come out like a slime's.
  dummy->Get<UnitData>()->Initialize(101, 1, "", nullptr, nullptr);
  dummy->Send("Hit", HitPair(hero->Object(), hero->unitData));
  EXPECT_EQ(dummy->Get<UnitData>()->hp, 110 - 18);
}

TEST_F(Monsters, APulledCrowdStandsAroundTheHero) {
  // This list is static and would bring places taken in an earlier test.
  CommonMethod::_temp_occupation_position.clear();
  using enum E_PC_SKILL;
  for (const auto& [aside, skill] : {std::pair(-1.0f, SKILL_MACHO_PULLING1),
                                     {0.0f, SKILL_MACHO_PULLING2},
                                     {1.0f, SKILL_ARCHER_SUPPORTINGFIRE_SPECIAL3}}) {
    MonsterController& monster = Spawn(slime, 5);
    monster.Object().SetPosition({aside, 0, 5});
    Hit_Data pull(hero->unitData, hero->Object(), static_cast<int>(skill), false);
    pull.isKnock = Knock::pulled;
    // The pull goes to the collider's object, as a real hit would, and not to the controller
    // directly.
    SendHit(monster.bodyCol->Object(), pull);
  }
  // One entry per slime means that no two were given the same place.
  EXPECT_EQ(CommonMethod::_temp_occupation_position.size(), 3u);

  std::vector<int> occupied;
  // The search records what it gives out in the list. The first place lies 0.52 from the middle
  // towards the pulled one, and the second, in the same direction, twice as far.
  EXPECT_LT(glm::distance(*GetPulledPosition(occupied, {0, 0, 5}), Vec3(0, 0, 0.52f)), 1e-5f);
  EXPECT_LT(glm::distance(*GetPulledPosition(occupied, {0, 0, 5}), Vec3(0, 0, 1.04f)), 1e-5f);
  // Two places are taken already and sixteen follow, which makes 18. The next request finds none
  // and gets an empty result.
  for (int taken = 2; taken < 18; ++taken) EXPECT_TRUE(GetPulledPosition(occupied, {1, 0, 1})) << taken;
  EXPECT_FALSE(GetPulledPosition(occupied, {1, 0, 1}));
}

} // namespace
