#include "stage/run/spawn_markers.h"

#include "engine/physics/collider.h"

COMPONENT(Spawn_Info);
COMPONENT(Spawn_Tower);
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

void Spawn_Tower::Describe(Kind<Spawn_Tower>& kind) {
  kind.Member("type", &Spawn_Tower::type);
  kind.Member("index", &Spawn_Tower::index);
}

void Spawn_Gadget::Describe(Kind<Spawn_Gadget>& kind) {
  kind.Member("monsterIndex", &Spawn_Gadget::monsterIndex);
  kind.Member("statusIndex", &Spawn_Gadget::statusIndex);
}

void SpawnArea::Describe(Kind<SpawnArea>& kind) {
  kind.Member("positionGroup", &SpawnArea::positionGroup);
  kind.Member("targetTag", &SpawnArea::targetTag);
}

void SpawnPositionGroup::Collect(const SceneObject& parent) {
  for (const auto& child : parent.Children()) {
    if (!child->Active()) continue;
    lst_pos.push_back(child);
    Collect(*child);
  }
}

Ref<SceneObject> SpawnPositionGroup::GetPosition() {
  if (lst_pos.empty()) return {};
  index = (index + 1) % lst_pos.size();
  return lst_pos[index];
}

std::vector<Ref<SceneObject>> SpawnPosition::GetPositions() {
  std::vector<Ref<SceneObject>> positions;
  for (const auto& group : arr_group) positions.push_back(group->GetPosition());
  return positions;
}

void SpawnArea::OnTriggerEnter(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) isStay = true;
}

void SpawnArea::OnTriggerExit(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) isStay = false;
}

Ref<SceneObject> SpawnAreaManager::GetPosition() {
  const auto occupied = std::ranges::find_if(arr_area, [](Ref<SpawnArea> area) { return area->CheckArea(); });
  return occupied == arr_area.end() ? nullptr : (*occupied)->positionGroup->GetPosition();
}
