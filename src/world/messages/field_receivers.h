#pragma once
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_manager.h"

// The field and its managers. Only the handlers of a field may call these functions, because they run after
// the field has created its managers.

inline WorldMap_FieldManager& TheField() {
  return *WorldMap_FieldManager::instance;
}

inline WorldMap_PlayerManager& Players() {
  return *TheField().playerMgr;
}

inline WorldMap_MonsterManager& Monsters() {
  return *TheField().monsterMgr;
}
