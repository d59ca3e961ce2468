#include "world/hero/world_map_unit_detect_area.h"

#include "engine/scene/object.h"
#include "world/field/world_map_field_manager.h"

COMPONENT(WorldMap_UnitDetectArea);

Ref<SceneObject> WorldMap_UnitDetectArea::GetWorldTarget(bool includePlayers) {
  const auto field = WorldMap_FieldManager::instance;
  std::erase_if(lst_target, [&](Ref<SceneObject> unit) {
    if (!unit || !unit->Shown()) return true;
    return field && field->GetTargetObjectID(unit) != 0 && field->TargetObjectDie(unit) &&
           field->TargetObjectAlliance(unit);
  });

  Ref<SceneObject> nearest;
  float best = GetTargetDetectAreaRadius();
  for (const Ref<SceneObject>& unit : lst_target) {
    const float distance = glm::distance(Object().Position(), unit->Position());
    if (distance >= best || (!includePlayers && field && field->CheckPlayer(unit))) continue;
    nearest = unit;
    best = distance;
  }
  return nearest;
}
