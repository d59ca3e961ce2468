#pragma once
#include "core/settings/game_option.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "kit/headless_game.h"

// A game that starts in the client's first scene, and continues in the title scene.
class StartedGame : public HeadlessGame {
 public:
  StartedGame() { Store().SetInt("LANGUAGE", 0); } // whatever the language of this machine

  static GameOption& Start() {
    LoadScene("GameOption");
    Frame(2);
    return *GameOption::instance;
  }
  // Starts again, with the saved settings.
  static GameOption& Restart() {
    Lifecycle::EndAll();
    return Start();
  }
};
