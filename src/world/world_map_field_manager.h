/*
 * Gives other code a static way to the manager of the current field, and through it to the local
 * hero and the dungeon flag.
 */
#pragma once
#include "world/world_map_pc_controller.h"

// The owner of a field.
class WorldMap_FieldManager : public Component {
 public:
  static inline Ref<WorldMap_FieldManager> instance;

  static void Describe(Kind<WorldMap_FieldManager>&) {}
  void OnCreate() override { instance = *this; }

  Ref<WorldMap_PC_Controller> GetLocalPlayerController() const { return localPlayer; }

  Ref<WorldMap_PC_Controller> localPlayer;
  bool IsDungeon = false;
};
