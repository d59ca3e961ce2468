#pragma once
#include "kit/stage_game.h"
#include "practice/single/trials.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/menu/enter_content.h"

// How a player reaches and plays one of the trials.
struct Trial {
  SingleDungeonType content;
  std::string_view lobby;
  WorldMap_CM_Protocol start, finish;
  std::vector<std::string_view> taps; // touches that start a stage of the trial
  std::string_view result = "UI_InGameResultTypeB";
};

// The veteran plays the trials, on a Sunday unless a test sets another day. He has cleared two floors, two
// weekly trials of each kind and two memories.
class TrialGame : public StageGame {
 public:
  using enum WorldMap_CM_Protocol;
  static inline const Trial tower{SingleDungeonType::TRIALTOWER,
                                  "TowerOfOrdeal",
                                  CM_GAME_START_ENDLESS,
                                  CM_GAME_FINISH_ENDLESS,
                                  {"ButtonOrdealStart"}};
  static inline const Trial defence{SingleDungeonType::DAYDUNGEON,
                                    "WayOfAsceticism",
                                    CM_GAME_START_WEEK,
                                    CM_GAME_FINISH_WEEK,
                                    {"Weekly/Defence", "Stage/StartButton"}};
  static inline const Trial annihilation{SingleDungeonType::DAYDUNGEON,
                                         "WayOfAsceticism",
                                         CM_GAME_START_WEEK,
                                         CM_GAME_FINISH_WEEK,
                                         {"Stage/StartButton"}};
  static inline const Trial memory{SingleDungeonType::SEALSTONE,
                                   "SealedMemory",
                                   CM_GAME_START_MEMORY,
                                   CM_GAME_FINISH_MEMORY,
                                   {"SealedMemoryStage3", "Managed/StartButton"},
                                   "UI_InGameResultTypeA"};

  TrialGame() { server.world.daysAhead = std::chrono::days(4); }
  void SetUp() override { TownGame::SetUp(); }

  static void Enter(const Trial& trial) {
    EnterContent(trial.content);
    ASSERT_TRUE(Reaches(trial.lobby));
    Pass(0.5);
  }
  // Starts a stage from the trial's lobby, and waits until its banner has closed.
  static void Begin(const Trial& trial) {
    for (const std::string_view button : trial.taps) Choose(button);
    AwaitRun();
  }
  static void AwaitRun() {
    using enum InGameManager::InGameStatus;
    ASSERT_TRUE(PlayUntil([] { return Is(Started) && !Is(Finish); }));
    Frame(3);
  }

  practice::TrialProgress& Progress() { return practice::TrialsOf(*Client().player); }
};
