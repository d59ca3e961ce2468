#pragma once
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_manager.h"

// Only for the handlers of a field. They run only after the field has created all of these.

inline WorldMap_FieldManager& TheField() {
  return *WorldMap_FieldManager::instance;
}

inline WorldMap_PlayerManager& Players() {
  return *TheField().playerMgr;
}

inline WorldMap_MonsterManager& Monsters() {
  return *TheField().monsterMgr;
}
