#pragma once
#include "core/game_option.h"
#include "engine/application.h"
#include "engine/quality.h"
#include "engine/store.h"
#include "kit/headless_game.h"

// A game that starts as the client does, in its first scene, and plays on in the title scene.
class StartedGame : public HeadlessGame {
 public:
  StartedGame() { Store().SetInt("LANGUAGE", 0); } // whatever that of this machine
  ~StartedGame() override {
    GameSetting::GetInstance() = {};
    GameOption::appliedLanguage = e_Game_language::KOREA;
    quality = {};
    targetFrameRate = 60;
  }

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
