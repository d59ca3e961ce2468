#pragma once
#include "combat/units/target_tag.h"
#include "engine/physics/collider.h"

// A trigger sphere below a unit. Lists the colliders of one side in the order in which they entered.
class UnitArea : public Component {
 public:
  static void Describe(Kind<UnitArea>& kind);

  void SetTargetTag(E_TagDefine targetTag_) { targetTag = targetTag_; }
  std::string_view targetTagString() const { return TagOf(targetTag); }
  void RemoveTarget(Ref<SceneObject> obj) { std::erase(lst_target, obj); }
  void ClearTargets() { lst_target.clear(); }

  E_TagDefine targetTag = E_TagDefine::ENEMY;
  std::vector<Ref<SceneObject>> lst_target;
};

// Adds the object unless it is listed.
void ListOnce(std::vector<Ref<SceneObject>>& list, SceneObject& object);
// Return true if the object belongs to a unit in a stage whose state is DIE.
bool IsDeadMonster(const SceneObject& object);
bool IsDeadHero(const SceneObject& object);
inline bool IsDeadUnit(const SceneObject& object) {
  return IsDeadMonster(object) || IsDeadHero(object);
}
// Returns the objects without those that are dead or no longer exist.
std::vector<Ref<SceneObject>> Living(std::vector<Ref<SceneObject>> objects);
