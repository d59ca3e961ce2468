#pragma once
#include "world/hero/world_map_unit_weapon_area.h"

// The wide sphere in which the player's hero finds targets. It knows all players of the field, wherever they
// stand.
class WorldMap_UnitDetectArea : public WorldMap_UnitweaponArea {
 public:
  static void Describe(Kind<WorldMap_UnitDetectArea>& kind) { kind.Extends<WorldMap_UnitweaponArea>(); }
  void OnTriggerExit(Collider& other) override { DropTarget(other); }

  // The nearest within the radius; none when there isn't any.
  Ref<SceneObject> GetWorldTarget(bool includePlayers);
};
