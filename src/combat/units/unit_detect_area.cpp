#include "combat/units/unit_detect_area.h"

COMPONENT(UnitDetectArea);

void UnitDetectArea::OnTriggerEnter(Collider& other) {
  if (HasTag(other.Object(), targetTagString())) ListOnce(lst_target, other.Object());
}

void UnitDetectArea::OnTriggerExit(Collider& other) {
  if (HasTag(other.Object(), targetTagString())) RemoveTarget(other.Object());
}

void UnitDetectArea::UpdateTargets() {
  std::erase_if(lst_target, [](Ref<SceneObject> target) {
    return !target || !target->Shown() || IsDeadMonster(*target);
  });
}

Ref<SceneObject> UnitDetectArea::GetShortDistanceTargetTransform(const SceneObject& t) {
  UpdateTargets();
  Ref<SceneObject> nearest;
  float best = 100;
  for (const auto& target : lst_target) {
    const float distance = glm::distance(t.Position(), target->Position());
    if (distance > best) continue;
    nearest = target;
    best = distance;
  }
  return nearest;
}

Ref<SceneObject> UnitDetectArea::GetRandomTarget() {
  UpdateTargets();
  const auto living = Living(lst_target);
  return living.empty() ? nullptr : living[Random(0, static_cast<int>(living.size()))];
}
