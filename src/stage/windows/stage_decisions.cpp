/*
 * Opens and closes the pause and revival questions by events. A click only posts the button's
 * event; the question stays visible until its close event or GameInitialize arrives.
 */
#include "stage/windows/stage_decisions.h"

#include "tables/local_text.h"

COMPONENT(UI_InGamePause);
COMPONENT(UI_InGamePauseDecisionExit);
COMPONENT(UI_InGameDecisionRevival);

using enum InGameEvent;

void StageDecision::SetUp(InGameEvent open, InGameEvent close) {
  Listen(open, [this](EventParam&) { Show(); });
  HideOn(close);
}

void UI_InGamePauseDecisionExit::OnCreate() {
  SetUp(OpenDecisionExit, CloseDecisionExit);
  BindButton(BT_CONTINUE, ClickedButtonContinue);
  BindButton(BT_GIVEUP, ClickedButtonGiveUp);
  SetLabel("Frame/ButtonContinue/Text", Text("IDS_Continue_Play_botton"));
  SetLabel("Frame/ButtonGiveUp/Text", Text("IDS_QuestScroll_Button_Giveup"));
}

void UI_InGameDecisionRevival::OnCreate() {
  SetUp(OpenDecisionRevival, CloseDecisionRevival);
  BindButton(BT_OK, ClickedButtonRevival);
  // The same event as the exit button of an ExitBanner sends.
  BindButton(BT_CANCEL, ClickedButtonExit);
}
