#include "features/raid/ui_dungeon_complete.h"

#include "engine/scene/kind.h"
#include "features/raid/ui_dungeon_manager.h"

COMPONENT(UI_DungeonComplete);

void UI_DungeonComplete::Activate(E_UIResultDungeon type) const {
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->ActiveResult(type);
}
