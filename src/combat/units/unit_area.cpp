/*
 * Keeps target lists free of duplicates and of dead or vanished units.
 */
#include "combat/units/unit_area.h"

#include "combat/heroes/pc_state_manager.h"
#include "combat/monsters/monster_state_manager.h"

void UnitArea::Describe(Kind<UnitArea>& kind) {
  kind.Member("targetTag", &UnitArea::targetTag);
}

void ListOnce(std::vector<Ref<SceneObject>>& list, SceneObject& object) {
  if (std::ranges::find(list, Ref<SceneObject>(object)) == list.end()) list.emplace_back(object);
}

// An object with no such state machine counts as not dead, so Living keeps it.
bool IsDeadMonster(const SceneObject& object) {
  const auto machine = object.GetAbove<MonsterStateManager>();
  return machine && machine->curState == E_MonsterState::DIE;
}

bool IsDeadHero(const SceneObject& object) {
  const auto machine = object.GetAbove<PC_StateManager>();
  return machine && machine->state == E_PC_State::DIE;
}

// Filters its own copy, so the caller's list stays unchanged. The null test must come first,
// because IsDeadUnit gets a dereferenced object.
std::vector<Ref<SceneObject>> Living(std::vector<Ref<SceneObject>> objects) {
  std::erase_if(objects, [](Ref<SceneObject> object) { return !object || IsDeadUnit(*object); });
  return objects;
}
