// A field is divided into areas, and only one of them is shown.
#include <strings.h>

#include "core/helpers/ground.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/object.h"
#include "world/field/world_map_field_manager.h"
#include "world/maps/ui_world_mini_map.h"

namespace {

// Returns null both for an index outside the list and for an empty entry, so the callers need no
// range check of their own.
Ref<SceneObject> AreaAt(const WorldMap_FieldManager& field, int index) {
  return index >= 0 && index < std::ssize(field.lst_FieldArea) ? field.lst_FieldArea[index] : nullptr;
}

void ShowArea(const WorldMap_FieldManager& field, int index, bool shown) {
  if (const auto area = AreaAt(field, index)) area->SetActive(shown);
}

// Returns the ground below the position. Shows all areas meanwhile, because rays don't hit hidden objects.
Ref<SceneObject> GroundBelow(WorldMap_FieldManager& field, const Vec3& position) {
  std::vector<Ref<SceneObject>> hidden;
  // Remembers only the areas that are hidden now, so that exactly these are hidden again after the
  // ray.
  std::ranges::copy_if(field.lst_FieldArea, std::back_inserter(hidden),
                       [](const auto& area) { return area && !area->Active(); });
  field.ActiveAllField();
  // The ray ignores the height of the position: it starts at 100 and ends at -100.
  const auto hit = CastRayDown({position.x, 100, position.z}, 200);
  for (const auto& area : hidden) area->SetActive(false);
  return hit ? Ref<SceneObject>(hit->collider->Object()) : nullptr;
}

// Returns the first area that has the name of the object or of one of the next `levels` parents. Returns 0 if
// none has.
int AreaOf(const WorldMap_FieldManager& field, Ref<SceneObject> object, int levels) {
  // The object itself counts too, so `levels` = 1 checks two names and `levels` = 2 checks three.
  for (; object && levels >= 0; object = object->Parent(), --levels) {
    if (const int index = field.FindTargetArea(object->name); index >= 0) return index;
  }
  return 0;
}

} // namespace

void WorldMap_FieldManager::ActivateFieldArea(int activateAreaIndex) {
  // Checks the new area before hiding the old one, so a wrong index doesn't leave the hero without
  // ground.
  if (!AreaAt(*this, activateAreaIndex)) return;
  if (currentActiveFieldArea != activateAreaIndex) ShowArea(*this, currentActiveFieldArea, false);
  ShowArea(*this, activateAreaIndex, true);
  currentActiveFieldArea = activateAreaIndex;
}

void WorldMap_FieldManager::ActivateWarpTargetArea(int area) {
  // Leaves `currentActiveFieldArea` as it is, so the old area stays visible too. If area 0 is
  // current and 2 is shown here, a later `ActivateFieldArea(2)` hides 0.
  ShowArea(*this, area, true);
}

void WorldMap_FieldManager::ActiveAllField() {
  for (int index = 0; index < std::ssize(lst_FieldArea); ++index) ShowArea(*this, index, true);
}

void WorldMap_FieldManager::ShowOnlyArea(int index) {
  for (int other = 0; other < std::ssize(lst_FieldArea); ++other) ShowArea(*this, other, other == index);
  // The index isn't checked here; the callers pass the result of `AreaOf`, which is never
  // negative.
  currentActiveFieldArea = index;
}

void WorldMap_FieldManager::WarpFieldArea(const Vec3& position) {
  const Node ground = GroundBelow(*this, position);
  // Without ground, the areas stay as they were, because `GroundBelow` has already restored them.
  if (!ground) return;
  // This only writes to the log; `AreaOf` does the search among the parents.
  if (FindTargetArea(ground->name) < 0)
    LogMgr::Log(LogEnum::Default, "[WorldMap_FieldManager : ActiveStartFieldArea] ReFind Start Area");
  ShowOnlyArea(AreaOf(*this, ground, 2));
}

void WorldMap_FieldManager::ActiveStartFieldArea(const Vec3& position) {
  const Node ground = GroundBelow(*this, position);
  if (!ground) return;
  ShowOnlyArea(AreaOf(*this, ground, 1));
  // Must follow `ShowOnlyArea`, which sets the number that the map receives.
  if (UI_WorldMiniMap::instance) UI_WorldMiniMap::instance->SetZoneNumber(currentActiveFieldArea);
}

int WorldMap_FieldManager::FindTargetArea(const std::string& name) const {
  const auto found = std::ranges::find_if(lst_FieldArea, [&name](const Node& area) {
    return area && strcasecmp(area->name.c_str(), name.c_str()) == 0;
  });
  // Upper and lower case don't matter in the comparison. -1 means that no area has the name.
  return found == lst_FieldArea.end() ? -1 : static_cast<int>(found - lst_FieldArea.begin());
}
