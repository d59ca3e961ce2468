#include "combat/units/aggro.h"

#include "combat/team/character_manager.h"
#include "combat/team/stage_hero.h"
#include "combat/units/unit_controller.h"

void AggroController::Init() {
  ReleaseAggro();
  SetAggro({eAggroType::Figure, StageHero(), 1});
  if (CharacterManager::instance)
    SetAggro({eAggroType::Figure, CharacterManager::instance->GetSwapCharacter(), 0});
  remained_time = update_time;
}

void AggroController::SetAggro(const Aggro& aggro_) {
  if (!aggro_.transform) return;
  auto& list = ListOf(aggro_.type);
  if (const auto known = std::ranges::find(list, aggro_.transform, &Aggro::transform); known != list.end()) {
    known->value += aggro_.value;
  } else {
    list.push_back(aggro_);
  }
  if (aggro_.type != eAggroType::Figure || (cur_aggro && cur_aggro->type != eAggroType::Time)) return;
  cur_aggro = aggro_;
  remained_time = update_time;
}

void AggroController::Update() {
  remained_time -= Time().delta;
  if (remained_time < 0) TargetReset();
}

void AggroController::TargetReset() {
  const auto& list = ListOf(ListOf(eAggroType::Time).empty() ? eAggroType::Figure : eAggroType::Time);
  cur_aggro = list.empty() ? std::nullopt : std::optional(std::ranges::max(list, {}, &Aggro::value));
  remained_time = update_time;
}

Ref<SceneObject> AggroController::GetTarget() {
  const auto current = [&] { return cur_aggro ? cur_aggro->transform : nullptr; };
  if (current() && current()->Shown()) {
    const auto unit = current()->Get<UnitController>();
    if (!unit || !unit->IsDie) return current();
  } else if (cur_aggro) {
    ReleaseAggro(*cur_aggro);
    TargetReset();
    if (current()) return current();
  }
  SetAggro({eAggroType::Figure, StageHero(), 1});
  TargetReset();
  return current();
}

void AggroController::ReleaseAggro(const Aggro& aggro_) {
  std::erase_if(ListOf(aggro_.type),
                [source = aggro_.transform](const Aggro& record) { return record.transform == source; });
}

void AggroController::ReleaseAggro() {
  for (auto& list : dic_aggro) list.clear();
  cur_aggro.reset();
}
