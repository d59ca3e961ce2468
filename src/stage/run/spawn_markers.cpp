/*
 * Gives the points at which monsters of a stage appear. Groups and areas collect what lies below
 * them in OnCreate, so objects added later aren't seen. After that, a request for a position
 * passes down to a SpawnPositionGroup, whose index moves on with each call.
 */
#include "stage/run/spawn_markers.h"

#include "engine/physics/collider.h"

COMPONENT(Spawn_Info);
COMPONENT(Spawn_Gadget);
COMPONENT(SpawnPositionGroup);
COMPONENT(SpawnPosition);
COMPONENT(SpawnArea);
COMPONENT(SpawnAreaManager);

void Spawn_Info::Describe(Kind<Spawn_Info>& kind) {
  kind.Member("monsterIndex", &Spawn_Info::monsterIndex);
  kind.Member("choiceStatusIndex", &Spawn_Info::choiceStatusIndex);
  kind.Member("statusIndex", &Spawn_Info::statusIndex);
  kind.Member("monster_id", &Spawn_Info::monster_id);
  kind.Member("waitTime", &Spawn_Info::waitTime);
  kind.Member("regen_count", &Spawn_Info::regen_count);
  kind.Member("_object", &Spawn_Info::_object);
}

void Spawn_Gadget::Describe(Kind<Spawn_Gadget>& kind) {
  kind.Member("monsterIndex", &Spawn_Gadget::monsterIndex);
  kind.Member("statusIndex", &Spawn_Gadget::statusIndex);
}

// Walks the tree depth first and lists a place before those below it: A with child A1, then B,
// gives A, A1, B. An inactive object is skipped with everything below it.
void SpawnPositionGroup::OnCreate() {
  const auto list = [this](auto& self, const SceneObject& parent) -> void {
    for (const Ref<SceneObject>& place : parent.Children()) {
      if (!place->Active()) continue;
      lst_pos.push_back(place);
      self(self, *place);
    }
  };
  list(list, Object());
}

Ref<SceneObject> SpawnPositionGroup::GetPosition() {
  if (lst_pos.empty()) return {};
  // The index moves before it is used, so three places are returned in the order 1, 2, 0, 1.
  index = (index + 1) % lst_pos.size();
  return lst_pos[index];
}

void SpawnPosition::OnCreate() {
  groups = Object().GetAllBelow<SpawnPositionGroup>();
}

std::vector<Ref<SceneObject>> SpawnPosition::GetPositions() const {
  std::vector<Ref<SceneObject>> places;
  // A group without places adds a null entry, so callers must check each one.
  for (const auto& group : groups) places.push_back(group->GetPosition());
  return places;
}

void SpawnArea::Describe(Kind<SpawnArea>& kind) {
  kind.Member("positionGroup", &SpawnArea::positionGroup);
  kind.Member("targetTag", &SpawnArea::targetTag);
}

void SpawnArea::OnTriggerEnter(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) isStay = true;
}

void SpawnArea::OnTriggerExit(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) isStay = false;
}

void SpawnAreaManager::OnCreate() {
  areas = Object().GetAllBelow<SpawnArea>();
}

Ref<SceneObject> SpawnAreaManager::GetPosition() const {
  const auto entered = std::ranges::find_if(areas, [](const auto& area) { return area->CheckArea(); });
  // Only the first entered area counts. If it has no group, the result is null even when another
  // area is entered too.
  const auto places = entered == areas.end() ? nullptr : (*entered)->positionGroup;
  return places ? places->GetPosition() : nullptr;
}
