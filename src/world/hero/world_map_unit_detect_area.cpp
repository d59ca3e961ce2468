/*
 * Prunes the inherited target list at each request and then picks the nearest unit left, skipping
 * the excluded target and, unless they are asked for, players.
 */
#include "world/hero/world_map_unit_detect_area.h"

#include "core/helpers/nearest.h"
#include "engine/scene/object.h"
#include "world/field/world_map_field_manager.h"

COMPONENT(WorldMap_UnitDetectArea);

Ref<SceneObject> WorldMap_UnitDetectArea::GetWorldTarget(bool includePlayers) {
  const auto field = WorldMap_FieldManager::instance;
  std::erase_if(lst_target, [&](Ref<SceneObject> unit) {
    if (!unit || !unit->Shown()) return true;
    // A dead unit stays while there is no field or it has no object ID.
    return field && field->GetTargetObjectID(unit) != 0 && field->TargetObjectDie(unit) &&
           field->TargetObjectAlliance(unit);
  });

  return Nearest(Object().Position(), GetTargetDetectAreaRadius(), lst_target, [&](Ref<SceneObject> unit) {
    const bool isPlayer = field && field->CheckPlayer(unit);
    return unit == excludedTarget || (isPlayer && !includePlayers) ? nullptr : unit;
  });
}
