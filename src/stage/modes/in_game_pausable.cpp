#include "stage/modes/in_game_pausable.h"

#include "stage/run/stage_manager.h"

void InGamePausable::EventClickedButtonPause(EventParam&) {
  ShowHud(false);
  InGameManager::CreateEventOpenDecisionExit();
}

void InGamePausable::EventClickedButtonContinue(EventParam&) {
  // After a cutscene, the HUD comes back automatically.
  if (!StageManager::instance || !StageManager::instance->activate_cutscene) ShowHud(true);
  InGameManager::CreateEventCloseDecisionExit();
}

void InGamePausable::EventClickedButtonGiveUp(EventParam&) {
  ingamemanager->GameFinish(StageResult::Draw);
  InGameManager::CreateEventCloseDecisionExit();
}
