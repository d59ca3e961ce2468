#pragma once
#include "stage/modes/in_game_pausable.h"

// The stage that teaches the controls. The tutorial decides its course. No clock runs, and the server isn't
// notified.
class InGameTutorial : public InGamePausable {
 public:
  using InGamePausable::InGamePausable;

  void Initialize() override;
  void EventClickedButtonGiveUp(EventParam& event) override;
  void EventClickedButtonRevival(EventParam&) override { ReviveHeroes(); }
  void EventClickedButtonExit(EventParam&) override;
};
