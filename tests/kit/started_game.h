#pragma once
#include "core/settings/game_option.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "kit/headless_game.h"

// A game that starts as the client does, in its first scene, and plays on in the title scene.
class StartedGame : public HeadlessGame {
 public:
  StartedGame() { Store().SetInt("LANGUAGE", 0); } // whatever that of this machine

  static GameOption& Start() {
    LoadScene("GameOption");
    Frame(2);
    return *GameOption::instance;
  }
  // What was saved stays.
  static GameOption& Restart() {
    Lifecycle::EndAll();
    return Start();
  }
};
