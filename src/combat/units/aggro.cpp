/*
 * Keeps a list of targets with values for each reason and picks the monster's target from them.
 * SetAggro adds to the lists, TargetReset makes the choice, Update repeats it every update_time
 * seconds, and GetTarget also chooses anew when the current target is no longer usable.
 */
#include "combat/units/aggro.h"

#include "combat/team/character_manager.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_controller.h"

void AggroController::Init() {
  ReleaseAggro();
  SetAggro({eAggroType::Figure, StageHero(), 1});
  // The second hero is listed with 0, so any hit he lands lifts him above his starting value.
  if (CharacterManager::instance)
    SetAggro({eAggroType::Figure, CharacterManager::instance->GetSwapCharacter(), 0});
  remainedTime = update_time;
}

void AggroController::SetAggro(const Aggro& aggro) {
  if (!aggro.transform) return;
  auto& list = ListOf(aggro.type);
  if (const auto known = std::ranges::find(list, aggro.transform, &Aggro::transform); known != list.end()) {
    // Values add up: 1 from Init and 30 from a hit make 31.
    known->value += aggro.value;
  } else {
    list.push_back(aggro);
  }
  if (aggro.type != eAggroType::Figure || (currentAggro && currentAggro->type != eAggroType::Time)) return;
  currentAggro = aggro;
  remainedTime = update_time;
}

void AggroController::Update() {
  remainedTime -= Time().delta;
  if (remainedTime < 0) TargetReset();
}

void AggroController::TargetReset() {
  const auto& list = ListOf(ListOf(eAggroType::Time).empty() ? eAggroType::Figure : eAggroType::Time);
  // Among equal values the first one wins, which is the oldest entry.
  currentAggro = list.empty() ? std::nullopt : std::optional(std::ranges::max(list, {}, &Aggro::value));
  remainedTime = update_time;
}

Ref<SceneObject> AggroController::GetTarget() {
  const auto current = [&] { return currentAggro ? currentAggro->transform : nullptr; };
  if (current() && current()->Shown()) {
    const auto unit = current()->Get<UnitController>();
    if (!unit || !unit->IsDie) return current();
  } else if (currentAggro) {
    ReleaseAggro(*currentAggro);
    TargetReset();
    if (current()) return current();
  }
  SetAggro({eAggroType::Figure, StageHero(), 1});
  TargetReset();
  return current();
}

void AggroController::ReleaseAggro(const Aggro& aggro) {
  // The lambda copies the target, as aggro may itself be a record that moves during the erasure.
  std::erase_if(ListOf(aggro.type),
                [source = aggro.transform](const Aggro& record) { return record.transform == source; });
}

void AggroController::ReleaseAggro() {
  for (auto& list : aggroByTarget) list.clear();
  currentAggro.reset();
}
