/*
 * Switches between two messages, one for a win and one for a loss. Each is compared with the
 * result by itself, so a value that is neither hides both.
 */
#include "features/raid/ui_dungeon_complete.h"

#include "engine/scene/kind.h"
#include "world/dungeon/ui_dungeon_manager.h"

COMPONENT(UI_DungeonComplete);

void UI_DungeonComplete::Describe(Kind<UI_DungeonComplete>& kind) {
  kind.Widget("StageClearMessage", &UI_DungeonComplete::stageClearMessageObject);
  kind.Widget("StageFailMessage", &UI_DungeonComplete::stageFailMessageObject);
}

void UI_DungeonComplete::Activate(E_UIResultDungeon type) const {
  stageClearMessageObject->SetActive(type == E_UIResultDungeon::SUCCESS);
  stageFailMessageObject->SetActive(type == E_UIResultDungeon::FAIL);
}
