/*
 * Lets stages and trials play themselves until the game reports its Finish status, then checks the
 * result, the window that is shown and the number of finish messages received. A route keeps one
 * sign-in for several stages, so its message count runs on from stage to stage, while each trial
 * is entered and begun in a test of its own. The bonus stage is judged by its kills. The tutorial
 * borrows the managers of a running story stage and loads its own scene into them.
 */
#include "kit/trial_game.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/events/stage_area.h"
#include "stage/run/stage_manager.h"
#include "tables/stage_event_type.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"

namespace {

// Stages that are played one after another after a single sign-in.
struct Route {
  // Played in this order. A stage that fails ends the test, so the later ones aren't tried.
  std::vector<std::int32_t> stages;
  WorldMap_CM_Protocol finish = WorldMap_CM_Protocol::CM_GAME_FINISH_GROW;
};

class ShippedStages : public StageGame, public testing::WithParamInterface<Route> {};

TEST_P(ShippedStages, PlayOnAutoToOneFinish) {
  int runs = 0;
  for (const std::int32_t stage : GetParam().stages) {
    SCOPED_TRACE(stage);
    ASSERT_NO_FATAL_FAILURE(Start(stage));
    // A dead fighter ends the wait too, so a defeat fails at the result check below and isn't
    // reported as being stuck.
    ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1; }, 300))
        << "stuck at " << Fighter().Object().Position().x << ", " << Fighter().Object().Position().z;
    ASSERT_EQ(Run().GetStageResult(), StageResult::Success);
    ASSERT_TRUE(Shows("UI_InGameResultTypeA"));
    // Counts over the whole route: after the third stage exactly 3 messages must have come, so one
    // that is sent twice is noticed as well.
    EXPECT_EQ(TimesReceived(GetParam().finish), ++runs);
  }
}

// Separate suites, so that they run at the same time.
INSTANTIATE_TEST_SUITE_P(Forest, ShippedStages, testing::Values(Route{{101, 102, 103}}));
INSTANTIATE_TEST_SUITE_P(Marsh, ShippedStages, testing::Values(Route{{201, 202, 203}}));
INSTANTIATE_TEST_SUITE_P(Canyon, ShippedStages, testing::Values(Route{{301, 302, 303}}));
INSTANTIATE_TEST_SUITE_P(Tomb, ShippedStages, testing::Values(Route{{401, 402, 403}}));
// The Hard routes use the ids of the plain ones plus 10000, as in 101 and 10101.
INSTANTIATE_TEST_SUITE_P(HardForest, ShippedStages, testing::Values(Route{{10101, 10102, 10103}}));
INSTANTIATE_TEST_SUITE_P(HardMarsh, ShippedStages, testing::Values(Route{{10201, 10202, 10203}}));
INSTANTIATE_TEST_SUITE_P(HardCanyon, ShippedStages, testing::Values(Route{{10301, 10302, 10303}}));
INSTANTIATE_TEST_SUITE_P(HardTomb, ShippedStages, testing::Values(Route{{10401, 10402, 10403}}));

using BonusStages = StageGame;

TEST_F(BonusStages, AreEmptiedOnAuto) {
  practice::ClearStages(*Client().player, 9); // for the stars that open the stage
  ASSERT_NO_FATAL_FAILURE(Start(104));
  ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, 180));
  // The Finish status alone wouldn't tell whether monsters were left behind.
  EXPECT_EQ(CharacterManager::instance->GetMonsterKillCount(), 9);
  ASSERT_TRUE(Shows("UI_InGameResultTypeA"));
}

using TutorialScript = StageGame;

// Uses the team and the runner of a story stage, but without the teacher.
TEST_F(TutorialScript, LeadsThroughAllLessonsToItsEnd) {
  ASSERT_NO_FATAL_FAILURE(Start(101));
  TableManager& tables = *TableManager::instance;
  const StageEventInfo& lessons = *tables.stageEventBaseData.GetTypeList(E_StageEventType::TUTORIAL).at(0);
  // The prefab name and the monster table are switched before the scene is loaded, so that the
  // lessons don't begin with those of stage 101.
  Main::stageEventPrefabName = lessons.prefabName;
  tables.LoadStageMonster(lessons.monsterTableID);
  CommonMethod::LoadLevel(lessons.sceneName, false);
  ASSERT_TRUE(
      PlayUntil([] { return StageManager::instance->GetCurrentEventType() == E_EVENT_TYPE::TUTORIAL; }));
  StageManager::instance->currentActiveArea->CheckFinishEvent({}); // ends the conversation
  EXPECT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, 200))
      << "stuck in " << StageManager::instance->currentActiveArea->currentActiveEvent->Object().name;
}

// All stages of a trial have the same script.
class ShippedTrials : public TrialGame, public testing::WithParamInterface<const Trial*> {};

TEST_P(ShippedTrials, PlayOnAutoToOneFinish) {
  const Trial& trial = *GetParam();
  ASSERT_NO_FATAL_FAILURE(Enter(trial));
  ASSERT_NO_FATAL_FAILURE(Begin(trial));
  ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1; }, 200));
  ASSERT_EQ(Run().GetStageResult(), StageResult::Success);
  EXPECT_GT(CharacterManager::instance->GetMonsterKillCount(), 3);
  ASSERT_TRUE(Shows(trial.result));
  EXPECT_EQ(TimesReceived(trial.finish), 1);
}

INSTANTIATE_TEST_SUITE_P(Daily, ShippedTrials, testing::Values(&TrialGame::tower, &TrialGame::memory));
INSTANTIATE_TEST_SUITE_P(Weekly, ShippedTrials,
                         testing::Values(&TrialGame::defence, &TrialGame::annihilation));

} // namespace
