#pragma once
#include "core/settings/game_setting.h"
#include "kit/headless_game.h"
#include "practice/practice_server.h"

// A headless game that is set up to play against a practice server of its own. Both follow the test's clock.
// What greets a newcomer stays away, unless a test sets `server.world.greetsNewcomers`; so do quests, unless
// it sets `givesQuests`. The veteran has cleared only the first stages, unless it sets
// `server.realm.veteransHavePlayed`.
class PracticeGame : public HeadlessGame {
 public:
  explicit PracticeGame(std::filesystem::path patchFolder = "practice/patch");

  // As if its program had ended, and been started anew.
  void RestartServer();
  // Client and server, from now on.
  void PlayInKw();

  practice::PracticeServer server;

 private:
  void Introduce();
};
