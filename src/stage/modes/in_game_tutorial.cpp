/*
 * Sets up the tutorial's interface without a pause button, opens the fail screen at once when the
 * player gives up, and exits to the stage selection.
 */
#include "stage/modes/in_game_tutorial.h"

#include "core/helpers/scene_name.h"
#include "ui/hub/scene_change.h"

void InGameTutorial::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, DecisionExit, StageSuccess, DecisionRevival, StageFail, Action,
                                ResultTypeA, MonsterHP, Shinmu, CutScene, TargetFrame()});
}

void InGameTutorial::EventClickedButtonGiveUp(EventParam& event) {
  InGamePausable::EventClickedButtonGiveUp(event);
  EndHud();
  // No reply from the server is awaited here.
  InGameManager::CreateEventOpenStageFailUI(true);
}

void InGameTutorial::EventClickedButtonExit(EventParam&) {
  CommonMethod::LoadLevel(SceneName::STAGE_SELECT, true);
}
