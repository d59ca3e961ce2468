#pragma once
#include "engine/scene/scene.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"

// Creates a field's manager that never starts, so it creates nothing. It only knows the player's hero.
inline WorldMap_FieldManager& BareField(Ref<WorldMap_PC_Controller> hero = {}) {
  SceneObject& object = NewObject("Field");
  object.SetActive(false);
  auto& field = object.Add<WorldMap_FieldManager>();
  FightField::instance = WorldMap_FieldManager::instance = field;
  field.playerMgr = object.Add<WorldMap_PlayerManager>();
  if (hero) field.playerMgr->Register(*hero, field.playerMgr->localHeroInfo);
  return field;
}
