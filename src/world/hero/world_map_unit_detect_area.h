#pragma once
#include "world/hero/world_map_unit_weapon_area.h"

// The wide sphere in which the player's hero finds targets. Players of the field are included at any
// distance.
class WorldMap_UnitDetectArea : public WorldMap_UnitweaponArea {
 public:
  static void Describe(Kind<WorldMap_UnitDetectArea>& kind) { kind.Extends<WorldMap_UnitweaponArea>(); }
  void OnTriggerExit(Collider& other) override { DropTarget(other); }

  // Returns the nearest target within the radius, or null if there is none.
  Ref<SceneObject> GetWorldTarget(bool includePlayers);
};
