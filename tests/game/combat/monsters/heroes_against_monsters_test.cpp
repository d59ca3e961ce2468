/*
 * Puts heroes who act on their own among spawned monsters and checks the balance between them: who
 * wins, how fast and at what cost. A test creates a one-hero team, lets a frame pass, activates
 * the hero, spawns monsters and lets game time run until a condition holds or a limit is reached.
 * Tests of new heroes go through CallNewcomer, which replaces the team's stats and skills with
 * those of the practice server's starting kit. Loops over the classes reuse one scene, so what a
 * pass leaves behind can affect the next.
 */
#include "app/showrooms/training_team.h"
#include "combat/heroes/pc_state_manager.h"
#include "kit/fight_game.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "stage/run/main.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

namespace {

class HeroesAgainstMonsters : public FightGame {
 public:
  // The base fixture brings a hero of its own. Without this he would stay in the scene as a second
  // target and draw monsters away from the team's hero.
  HeroesAgainstMonsters() { hero->Object().Destroy(); }

  // Creates a hero with the stats that the practice server gives to new heroes. He fights automatically, with
  // normal attacks only.
  static UnitData& CallNewcomer(E_CHARACTER heroClass) {
    CharacterManager& team = TrainingTeam{.heroes = {heroClass}}.Create();
    Frame();
    team.ActiveCharacter();
    const practice::HeroStats kit(practice::NewHero(static_cast<std::int32_t>(heroClass)));
    UnitData& unit = *team.GetCurrentCharacter()->Get<UnitData>();
    // Both lists are emptied, so no slot offers a skill and normal attacks remain.
    unit.skill_ID = unit.curPossibleSkill = {};
    Status_Info_Player& stats = unit.statusData->baseStatus.status;
    // Assigning the whole struct resets the stats that aren't named here to their defaults, so
    // nothing of the team's own stats is left in it.
    stats = {.minAttackDamage = kit.MinDamage(),
             .maxAttackDamage = kit.MaxDamage(),
             .defencePoint = kit.Defence(),
             .healthPoint = kit.MaxHp()};
    // Current and greatest health get the same value, so he starts unhurt.
    unit.SetUnitHP(static_cast<int>(kit.MaxHp()), static_cast<int>(kit.MaxHp()));
    return unit;
  }

  static constexpr E_CHARACTER classes[] = {E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW,
                                            E_CHARACTER::SORCERER};
};

TEST_F(HeroesAgainstMonsters, EachClassBeatsTwoSlimesByItself) {
  for (const std::int32_t heroClass : {10101001, 10102001, 10103001, 10104001}) {
    CharacterManager& team =
        TrainingTeam{.heroes = {static_cast<E_CHARACTER>(heroClass)}, .level = 10}.Create();
    Frame();
    team.ActiveCharacter();
    Spawn(1, 5);
    Spawn(1, -5);
    EXPECT_TRUE(Within(30, [&] { return team.GetMonsterKillCount() == 2; })) << heroClass;
  }
}

TEST_F(HeroesAgainstMonsters, ANewcomerBeatsTheFirstMonsterInAFewBlows) {
  for (const E_CHARACTER heroClass : classes) {
    SCOPED_TRACE(NameOf(heroClass));
    const UnitData& newcomer = CallNewcomer(heroClass);
    const UnitData& slime = *Spawn(1).unitData;
    int blows = 0;
    // One pass waits for one drop in health, then stores the new value and counts. A slime with
    // 110 that loses 40 a blow goes 70, 30, -10, which makes three. Two blows between two checks
    // would count as one.
    for (int health = slime.hp; health > 0; health = slime.hp, ++blows)
      ASSERT_TRUE(Within(10, [&] { return slime.hp < health; }));
    EXPECT_GE(blows, 2);
    EXPECT_LE(blows, 4);
    // With a maximum of 100 he must keep at least 76.
    EXPECT_GT(newcomer.hp, newcomer.maxHp * 3 / 4);
  }
}

// A hit that doesn't exceed the defence costs up to 50. So armour could make it hurt more.
TEST_F(HeroesAgainstMonsters, EveryMonstersBlowPassesANewcomersArmour) {
  for (const E_CHARACTER heroClass : classes) {
    const float defence = CallNewcomer(heroClass).GetDefence();
    // The comparison is strict because a blow equal to the defence doesn't exceed it either.
    for (const auto* row : TableManager::instance->tableMonsterInfo.GetDatas())
      ASSERT_GT(row->minAttackDamage, defence) << row->reference_id;
  }
}

TEST_F(HeroesAgainstMonsters, ANewcomerLosesToAPackThatCatchesHimUnawares) {
  constexpr int pack = 16;
  for (const E_CHARACTER heroClass : classes) {
    const UnitData& newcomer = CallNewcomer(heroClass);
    std::vector<Ref<SceneObject>> slimes;
    for (int i = 0; i < pack; ++i) {
      // Sixteen places on a circle, 22.5 degrees apart. The fourth step gives a quarter turn, so
      // that slime stands at x = 4, z = 0. The cast keeps the division from being done in
      // integers.
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / pack;
      const Vec3 place = Vec3(std::sin(angle), 0, std::cos(angle)) * 4.0f;
      slimes.push_back(SpawnManager::instance->Spawn(1, place, noRotation)->Object());
    }
    // Control is withheld until he has lost more than half his health. Then he gets it back, and
    // must still fall within 20 seconds.
    CharacterManager::instance->SetMainCharacterControll(false);
    EXPECT_TRUE(Within(10, [&] { return newcomer.hp < newcomer.maxHp / 2; }));
    CharacterManager::instance->SetMainCharacterControll(true);
    EXPECT_TRUE(Within(20, [&] { return newcomer.hp < 1; })) << NameOf(heroClass);
    // Clears the survivors away, or the next class would face this pack as well as its own.
    for (const auto& slime : slimes) slime->SetActive(false);
  }
}

TEST_F(HeroesAgainstMonsters, AWarriorRollsThroughAMonster) {
  CharacterManager& team = TrainingTeam{.heroes = {E_CHARACTER::LONG_SWARD}, .level = 10}.Create();
  Frame();
  team.ActiveCharacter();
  team.SetMainCharacterControll(false);
  Wait(1);
  SceneObject& warrior = *team.GetCurrentCharacter();
  Spawn(1, 1.5f);
  Frame(2);
  warrior.Get<PC_StateManager>()->SetState(E_PC_State::ROLL);
  Wait(0.6);
  // The slime was put at 1.5, so an end near 3.2 lies beyond it. The narrow limit on x shows that
  // its body hasn't pushed him aside.
  EXPECT_NEAR(warrior.Position().z, 3.2, 0.1);
  EXPECT_NEAR(warrior.Position().x, 0, 0.01);
}

} // namespace
