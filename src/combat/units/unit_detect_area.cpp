/*
 * Tracks which objects with the target's tag enter and leave a trigger area, and drops hidden or
 * dead ones before it picks a random target.
 */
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

Ref<SceneObject> UnitDetectArea::GetRandomTarget() {
  UpdateTargets();
  const auto living = Living(lst_target);
  // The test for an empty list comes first, because no valid index exists then.
  return living.empty() ? nullptr : living[Random(0, static_cast<int>(living.size()))];
}
