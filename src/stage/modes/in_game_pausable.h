#pragma once
#include "stage/modes/in_game_base.h"

// A mode whose pause asks the player whether to continue or to give up.
class InGamePausable : public InGameBase {
 public:
  using InGameBase::InGameBase;

  void EventClickedButtonPause(EventParam&) override;
  void EventClickedButtonContinue(EventParam&) override;
  void EventClickedButtonGiveUp(EventParam&) override;
};
