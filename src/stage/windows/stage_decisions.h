#pragma once
#include "stage/windows/stage_window.h"

class UI_InGamePause : public StageWindow {
 public:
  static constexpr std::string_view BT_PAUSE = "PauseButton";

  static void Describe(Kind<UI_InGamePause>&) {}
  void OnCreate() override { BindButton(BT_PAUSE, InGameEvent::ClickedButtonPause); }
};

// A question that stays until the runner takes it away.
class StageDecision : public StageWindow {
 protected:
  void SetUp(InGameEvent open, InGameEvent close);
};

// While the stage is paused: go on, or give up?
class UI_InGamePauseDecisionExit : public StageDecision {
 public:
  static constexpr std::string_view BT_CONTINUE = "ButtonContinue", BT_GIVEUP = "ButtonGiveUp";

  static void Describe(Kind<UI_InGamePauseDecisionExit>&) {}
  void OnCreate() override;
};

// When the hero has fallen: rise again, or leave?
class UI_InGameDecisionRevival : public StageDecision {
 public:
  static constexpr std::string_view BT_OK = "OkButton", BT_CANCEL = "CancelButton";

  static void Describe(Kind<UI_InGameDecisionRevival>&) {}
  void OnCreate() override;
};
