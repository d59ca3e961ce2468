/*
 * Opens the exit question and hides the HUD on pause, then closes the question on either answer;
 * giving up finishes the run as a draw.
 */
#include "stage/modes/in_game_pausable.h"

void InGamePausable::EventClickedButtonPause(EventParam&) {
  ShowHud(false);
  InGameManager::CreateEventOpenDecisionExit();
}

void InGamePausable::EventClickedButtonContinue(EventParam&) {
  ShowHud(true);
  InGameManager::CreateEventCloseDecisionExit();
}

void InGamePausable::EventClickedButtonGiveUp(EventParam&) {
  ingamemanager->GameFinish(StageResult::Draw);
  InGameManager::CreateEventCloseDecisionExit();
}
