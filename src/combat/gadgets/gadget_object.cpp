/*
 * Records which objects with the wanted tag enter and leave a gadget's trigger, and offers helpers
 * that empty these lists. Collider events only append; derived classes collect the entries later
 * with TakeFirst or TakeAll.
 */
#include "combat/gadgets/gadget_object.h"

#include "engine/physics/collider.h"

COMPONENT(GadgetObject);

void GadgetObject::Describe(Kind<GadgetObject>& kind) {
  kind.Member("TargetName", &GadgetObject::TargetName);
  kind.Member("isHit", &GadgetObject::isHit);
  // All rewards are integers inside gadgetstatus, so one table of names and member pointers
  // registers them.
  constexpr std::pair<std::string_view, int Gadgetstatus::*> rewards[] = {
      {"Soul_Use", &Gadgetstatus::Soul_Use},
      {"Gold", &Gadgetstatus::Gold},
      {"Exp", &Gadgetstatus::Exp},
      {"Hp", &Gadgetstatus::Hp},
      {"Mp", &Gadgetstatus::Mp},
      {"Shinmu", &Gadgetstatus::Shinmu},
      {"Skill_1", &Gadgetstatus::Skill_1},
      {"Skill_2", &Gadgetstatus::Skill_2},
      {"Skill_3", &Gadgetstatus::Skill_3},
      {"Skill_4", &Gadgetstatus::Skill_4},
      {"Skill_5", &Gadgetstatus::Skill_5}};
  for (const auto& [name, reward] : rewards)
    kind.Member(std::string(name), &GadgetObject::gadgetstatus, reward);
  kind.Operation("SetTargetName", &GadgetObject::SetTargetName); // no layout calls this
}

void GadgetObject::OnTriggerEnter(Collider& other) {
  if (other.Object().tag == TargetName) lsTriggerEnter.emplace_back(other.Object());
}

void GadgetObject::OnTriggerExit(Collider& other) {
  if (other.Object().tag != TargetName) return;
  // Someone who comes and goes before the lists are read is reported only as leaving. Entering
  // doesn't erase an earlier exit, so one object can be in both lists.
  std::erase(lsTriggerEnter, Ref<SceneObject>(other.Object()));
  lsTriggerExit.emplace_back(other.Object());
}

Ref<SceneObject> GadgetObject::TakeFirst(std::vector<Ref<SceneObject>>& noticed) {
  // Copies the reference before the list is cleared; the other entries are dropped unread.
  const Ref<SceneObject> first = noticed.empty() ? Ref<SceneObject>() : noticed.front();
  noticed.clear();
  return first;
}

std::vector<Ref<SceneObject>> GadgetObject::TakeAll(std::vector<Ref<SceneObject>>& noticed) {
  std::vector<Ref<SceneObject>> all = std::exchange(noticed, {});
  std::erase_if(all, [](const auto& object) { return !object; });
  return all;
}
