#pragma once
#include "core/settings/game_setting.h"
#include "kit/headless_game.h"
#include "practice/practice_server.h"

// A headless game that is set up to play against a practice server of its own. Both use the test's clock. The
// server doesn't greet newcomers unless a test sets `server.world.greetsNewcomers`, and gives no quests
// unless it sets `givesQuests`. The veteran has cleared only the first stages, unless it sets
// `server.realm.veteransHavePlayed`.
class PracticeGame : public HeadlessGame {
 public:
  explicit PracticeGame(std::filesystem::path patchFolder = "practice/patch");

  // Restarts the server as if its program had ended.
  void RestartServer();
  // Switches client and server to the edition KW.
  void PlayInKw();

  practice::PracticeServer server;

 private:
  void Introduce();
};
