/*
 * Collects the objects with the wanted tag as physics reports them, until a gadget fetches them in
 * its OnFrame. TakeFirst and TakeAll empty the list, so no report is handled twice.
 */
#include "stage/gadgets/gadget_object.h"

#include "engine/physics/collider.h"

COMPONENT(GadgetObject);

void GadgetObject::Describe(Kind<GadgetObject>& kind) {
  kind.Member("TargetName", &GadgetObject::TargetName);
  kind.Member("isHit", &GadgetObject::isHit);
  kind.Property("Hp", &GadgetObject::GetHp, &GadgetObject::SetHp);
  kind.Operation("SetTargetName", &GadgetObject::SetTargetName);
}

void GadgetObject::OnTriggerEnter(Collider& other) {
  if (other.Object().tag == TargetName) lsTriggerEnter.emplace_back(other.Object());
}

void GadgetObject::OnTriggerExit(Collider& other) {
  if (other.Object().tag != TargetName) return;
  // Someone who comes and goes between two frames is reported only as having left.
  std::erase(lsTriggerEnter, Ref<SceneObject>(other.Object()));
  lsTriggerExit.emplace_back(other.Object());
}

Ref<SceneObject> GadgetObject::TakeFirst(std::vector<Ref<SceneObject>>& noticed) {
  const Ref<SceneObject> first = noticed.empty() ? Ref<SceneObject>() : noticed.front();
  noticed.clear();
  return first;
}

std::vector<Ref<SceneObject>> GadgetObject::TakeAll(std::vector<Ref<SceneObject>>& noticed) {
  std::vector<Ref<SceneObject>> all = std::exchange(noticed, {});
  // Objects may have been destroyed since the report, so callers get only references they can use.
  std::erase_if(all, [](const auto& object) { return !object; });
  return all;
}
