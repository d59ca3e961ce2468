#pragma once
#include "core/game_setting.h"
#include "kit/online_game.h"
#include "practice/practice_server.h"

// A headless game that is set up to play against a practice server of its own. Both follow the test's clock.
class PracticeGame : public HeadlessGame {
 public:
  explicit PracticeGame(std::filesystem::path patchFolder = "practice/patch");
  ~PracticeGame() override;

  static bool Soon(const std::function<bool()>& condition) { return OnlineGame::Soon(condition); }
  // The same while time goes by.
  static bool InTime(const std::function<bool()>& condition);

  practice::PracticeServer server;
};
