#pragma once
#include "stage/windows/stage_window.h"

class UI_InGamePause : public StageWindow {
 public:
  static constexpr std::string_view BT_PAUSE = "PauseButton";

  static void Describe(Kind<UI_InGamePause>&) {}
  void OnCreate() override { BindButton(BT_PAUSE, InGameEvent::ClickedButtonPause); }
};

// A question that stays open until the InGameManager closes it.
class StageDecision : public StageWindow {
 protected:
  void SetUp(InGameEvent open, InGameEvent close);
};

// Asks the player of a paused stage whether to continue or to give up.
class UI_InGamePauseDecisionExit : public StageDecision {
 public:
  static constexpr std::string_view BT_CONTINUE = "ButtonContinue", BT_GIVEUP = "ButtonGiveUp";

  static void Describe(Kind<UI_InGamePauseDecisionExit>&) {}
  void OnCreate() override;
};

// Asks the player of a fallen hero whether to revive him or to leave.
class UI_InGameDecisionRevival : public StageDecision {
 public:
  static constexpr std::string_view BT_OK = "OkButton", BT_CANCEL = "CancelButton";

  static void Describe(Kind<UI_InGameDecisionRevival>&) {}
  void OnCreate() override;
};
