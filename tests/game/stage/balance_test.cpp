/*
 * Plays stages from start to finish without steering the hero, and compares the result with what a
 * hero of the stage's level should achieve. Each fixture first brings a veteran of the wanted
 * class into the town. The test then overwrites the heroes of the client's player with ones built
 * for the level, starts the stage and polls until the run finishes, the fighter falls or the time
 * is up. Story stages are started by number, while the trials also need earlier progress written
 * before their lobby is entered.
 */
#include "kit/trial_game.h"
#include "practice/player/starting_kits.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/menu/enter_content.h"

namespace {

struct Attempt {
  int heroClass; // number of the class's card
  std::int32_t stage;
  // Called with a hero's class and the stage's level. The default lets most rows give only class
  // and stage.
  practice::Hero (*made)(std::int32_t, int) = practice::OrdinaryHero;
  // The expected outcome: with false, a victory fails the test.
  bool wins = true;
};

class StoryBalance : public StageGame, public testing::WithParamInterface<Attempt> {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(GetParam().heroClass));
    ASSERT_TRUE(InTime([] { return bool(Hero()); }));
    EnterContent(SingleDungeonType::STORY);
    ASSERT_TRUE(Reaches("StageSelectTemp4"));
  }
};

TEST_P(StoryBalance, AtTheAdvisedLevelAutoWinsWithAWellKeptHeroButNotUnhurt) {
  const std::int32_t stage = GetParam().stage;
  const int level = TableManager::instance->stageEventBaseData.GetStageEventData(stage).fn_mon_id;
  // Every hero is overwritten in place and keeps its class, so it doesn't matter which of them
  // fights.
  for (practice::Hero& hero : Client().player->heroes) hero = GetParam().made(hero.heroClass, level);
  ASSERT_NO_FATAL_FAILURE(Start(stage));
  bool isHurt = false;
  PlayUntil(
      [&isHurt] {
        // Latched at each poll, because a hero who is healed before the end was hurt all the same.
        isHurt |= Fighter().hp < Fighter().maxHp;
        return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1;
      },
      120);
  // Anything but Success counts as not won, including a run that is still going when the time is
  // up.
  EXPECT_EQ(Run().GetStageResult() == StageResult::Success, GetParam().wins);
  EXPECT_TRUE(isHurt || level == 1);
}

// The sorcerer has the least health, and the swordsman takes the most hits.
INSTANTIATE_TEST_SUITE_P(Newcomers, StoryBalance, testing::Values(Attempt{0, 101}, Attempt{3, 101}));
INSTANTIATE_TEST_SUITE_P(Bosses, StoryBalance, testing::Values(Attempt{0, 103}, Attempt{0, 303}));
INSTANTIATE_TEST_SUITE_P(Neglect, StoryBalance,
                         testing::Values(Attempt{0, 20103, practice::NeglectedHero, false}));
// Beyond the highest level, only equipment improves.
INSTANTIATE_TEST_SUITE_P(Endgame, StoryBalance, testing::Values(Attempt{0, 20403}, Attempt{0, 30403}));

// The inner braces of a row fill the base, whose last two fields keep their defaults. The trial
// test doesn't read those two.
struct TrialAttempt : Attempt {
  const Trial* trial;
};

class TrialBalance : public TrialGame, public testing::WithParamInterface<TrialAttempt> {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(GetParam().heroClass));
    ASSERT_TRUE(InTime([] { return bool(Hero()); }));
  }
};

TEST_P(TrialBalance, AtTheAdvisedLevelAutoWins) {
  const std::int32_t stage = GetParam().stage;
  TableManager& tables = *TableManager::instance;
  // Null if the stage has no row in this table. The level then takes 0 for it, and no floor is
  // written to the progress.
  const auto* floor = tables.tableDataStageResultTrial.GetData(stage);
  const Trial& trial = *GetParam().trial;
  // Some stages advise a lower level than they require.
  const int level = std::max({tables.stageEventBaseData.GetStageEventData(stage).fn_mon_id,
                              EntryPayment::RulesOf(trial.content)->openValue, floor ? floor->NeedLevel : 0});

  // Clear all earlier stages, so that the lobby offers this one.
  practice::TrialProgress& progress = Progress();
  progress = {};
  progress.hasBegun = true; // otherwise he gets the progress of a grown hero
  // The progress names the last cleared stage, so floor 2 needs the number just below its own.
  // Floor 1 has nothing before it and stays at the empty progress.
  if (floor && floor->Floor > 1) progress.floor = stage - 1;
  // The stage before this one is found backwards, through the row that names it as next.
  for (const auto* row : tables.tableDataStageResultDayDungeon.GetDatas()) {
    if (row->NextStageID == stage)
      progress.weekly[E_WayOfAsceticismType{row->DayChallengeType}] = row->reference_id;
  }
  for (const auto* row : tables.tableDataStageResultSeal.GetDatas())
    if (row->reference_id < stage) progress.memories[row->reference_id] = 3;
  ASSERT_NO_FATAL_FAILURE(Enter(trial));

  for (practice::Hero& hero : Client().player->heroes) hero = practice::OrdinaryHero(hero.heroClass, level);
  if (trial.content == memory.content) {
    UI_StageReady::GameStart(stage, tables.stageEventBaseData.GetStageEventData(stage));
    ASSERT_NO_FATAL_FAILURE(AwaitRun());
  } else {
    ASSERT_NO_FATAL_FAILURE(Begin(trial));
  }
  // Begin is given only the trial, not the stage. Without this check, a win in some other stage
  // would pass.
  ASSERT_EQ(Main::stageId, stage);
  PlayUntil([] { return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1; }, 180);
  EXPECT_EQ(Run().GetStageResult(), StageResult::Success);
}

INSTANTIATE_TEST_SUITE_P(Daily, TrialBalance,
                         testing::Values(TrialAttempt{{0, 30000001}, &TrialGame::tower},
                                         TrialAttempt{{3, 4101}, &TrialGame::memory},
                                         TrialAttempt{{0, 1803}, &TrialGame::memory}));
INSTANTIATE_TEST_SUITE_P(Weekly, TrialBalance,
                         testing::Values(TrialAttempt{{3, 1000101}, &TrialGame::defence},
                                         TrialAttempt{{0, 2000101}, &TrialGame::annihilation}));

} // namespace
