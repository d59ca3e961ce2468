/*
 * Plays whole stages on auto, route by route, and checks that each one is won, shows the result
 * window and reports its finish once.
 */
#include "kit/stage_game.h"

namespace {

// The stages of a line are played one after the other, with one sign-in.
struct Route {
  std::string_view name;
  std::vector<std::int32_t> stages;
  WorldMap_CM_Protocol finish = WorldMap_CM_Protocol::CM_GAME_FINISH_GROW;
};

const Route routes[] = {
    {"Forest", {101, 102, 103}},           {"Marsh", {201, 202, 203}},
    {"Canyon", {301, 302, 303}},           {"Tomb", {401, 402, 403}},
    {"HardForest", {10101, 10102, 10103}}, {"HardMarsh", {10201, 10202, 10203}},
    {"HardCanyon", {10301, 10302, 10303}}, {"HardTomb", {10401, 10402, 10403}},
};

class ShippedStages : public StageGame, public testing::WithParamInterface<Route> {};

TEST_P(ShippedStages, PlayOnAutoToOneFinish) {
  // The count of finish messages runs on over the stages of a route, so it must be 1, 2 and 3
  // after them. A lost or repeated message breaks the match.
  int runs = 0;
  for (const std::int32_t stage : GetParam().stages) {
    SCOPED_TRACE(stage);
    ASSERT_NO_FATAL_FAILURE(Start(stage));
    // Death ends the wait too, so a defeat fails at the result check below and is not reported as
    // being stuck.
    ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish) || Fighter().hp < 1; }, 300))
        << "stuck at " << Fighter().Object().Position().x << ", " << Fighter().Object().Position().z;
    std::cout << stage << " took " << Run().GetPlayTime() << " hp " << Fighter().hp << "/" << Fighter().maxHp << std::endl;
    ASSERT_EQ(Run().GetStageResult(), StageResult::Success);
    ASSERT_TRUE(Shows("UI_InGameResultTypeA"));
    EXPECT_EQ(Heard(GetParam().finish), ++runs);
  }
}

INSTANTIATE_TEST_SUITE_P(All, ShippedStages, testing::ValuesIn(routes), [](const auto& route) { return std::string(route.param.name); });

} // namespace
