#include "app/showrooms/training_team.h"
#include "kit/fight_game.h"
#include "stage/run/main.h"

namespace {

class HeroesAgainstMonsters : public FightGame {
 public:
  HeroesAgainstMonsters() { hero->Object().Destroy(); }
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

} // namespace
