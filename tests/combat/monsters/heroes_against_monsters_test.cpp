/*
 * Lets training heroes and spawned monsters meet in a running fight. One test leaves each class to
 * fight alone until both its slimes are dead, the other checks that a monster in the way doesn't
 * stop a roll.
 */
#include "app/showrooms/training_team.h"
#include "combat/heroes/pc_state_manager.h"
#include "kit/fight_game.h"
#include "stage/run/main.h"

namespace {

class HeroesAgainstMonsters : public FightGame {
 public:
  // Removes the hero of the base fixture, so that only the team's hero fights.
  HeroesAgainstMonsters() { hero->Object().Destroy(); }
  // stageType is static and would otherwise carry over into the next test.
  ~HeroesAgainstMonsters() override { Main::stageType = E_StageEventType::NONE; }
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
  // The monster stood at 1.5, yet the roll is as long as one with a free path, and x shows that
  // the hero wasn't pushed aside.
  EXPECT_NEAR(warrior.Position().z, 3.2, 0.1);
  EXPECT_NEAR(warrior.Position().x, 0, 0.01);
}

} // namespace
