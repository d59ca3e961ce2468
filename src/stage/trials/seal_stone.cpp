/*
 * Controls how the seal stone looks, sounds and moves, while the states under
 * SealStoneStateManager decide when. On creation, a state calls Init, then Normal, then UpdatePos
 * in each frame until it returns true. Hits arrive at Hit, which starts the flash and the sound
 * and hands the damage to the state manager. The member state tells which form is in use, both for
 * the flash and for the manager's choice of the next state. SealStoneAggro draws monsters to the
 * stone.
 */
#include "stage/trials/seal_stone.h"

#include <glm/gtx/string_cast.hpp>

#include "combat/monsters/monster_controller.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/units/hit_data.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/mesh_model.h"
#include "engine/physics/collider.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(SealStoneController);
COMPONENT(SealStoneAggro);

void SealStoneController::Describe(Kind<SealStoneController>& kind) {
  kind.Widget("Normal", &SealStoneController::normalSealStone);
  kind.Widget("Broken", &SealStoneController::brokenSealStone);
  kind.Member("StartPos", &SealStoneController::StartPos);
  kind.Member("EndPos", &SealStoneController::EndPos);
  kind.Operation("Hit", &SealStoneController::Hit);
}

void SealStoneController::OnCreate() {
  stateManager = Object().Get<SealStoneStateManager>();
  unit_data = Object().Get<UnitData>();
  constexpr std::pair<eSealStoneState, std::string_view> meshes[] = {
      {eSealStoneState::Normal, "Normal/probe01"},
      {eSealStoneState::Normal, "Normal/Object001"},
      {eSealStoneState::Broken, "Broken/probe01"}};
  for (const auto& [form, path] : meshes) {
    const auto model = FindWidget<Model>(Object(), path);
    // Models that the layout lacks, or whose material is not named for Probe01, take no part in
    // the flash.
    if (!model || model->material.name.find("Probe01") == std::string::npos) continue;
    // A material without this colour gets a zero one, so that there is a value to go back to. The
    // colour is recorded here and not in Flash, since a second hit during a flash would read
    // white.
    glows[form].push_back(
        {model, model->material.colors.try_emplace("_Emit", Color{0, 0, 0, 0}).first->second});
  }
}

// The stone must already stand at its final place, which becomes EndPos. At a height of 10,
// StartPos is at 7.5. The stone itself does not move until the first UpdatePos.
void SealStoneController::Init() {
  constexpr float depth = 2.5f;
  state = eSealStoneState::Normal;
  EndPos = Object().Position();
  StartPos = EndPos - up * depth;
  factor = 0;
}

void SealStoneController::ShowForm(eSealStoneState form) const {
  normalSealStone->SetActive(form == eSealStoneState::Normal);
  brokenSealStone->SetActive(form == eSealStoneState::Broken);
}

void SealStoneController::Broken() {
  SoundManager::Play(SoundDefine::FX::SEAL_STONE_HALF_BREAK);
  // The new state also makes later hits flash the broken model and lead to BrokenHit.
  ShowForm(state = eSealStoneState::Broken);
}

void SealStoneController::Hit(const Hit_Data& hitData) {
  StartRoutine(Flash());
  SoundManager::Play(SoundDefine::FX::SEAL_STONE_HIT);
  stateManager->StateHit(hitData);
}

Routine SealStoneController::Flash() {
  constexpr double seconds = 0.3;
  for (const Glow& glow : glows[state]) glow.model->material.colors["_Emit"] = Color{1, 1, 1, 1};
  co_await Seconds(seconds);
  for (const Glow& glow : glows[state]) glow.model->material.colors["_Emit"] = glow.color;
}

void SealStoneController::Die() const {
  SpawnManager::instance->ReleaseSealStone(unit_data->unitId, Object());
}

bool SealStoneController::UpdatePos() {
  // The share grows with the frame time and stops at 1, so the rise takes one second at any frame
  // rate.
  factor = std::min(factor + Time().delta, 1.0f);
  const Vec3 position = Blend(StartPos, EndPos, factor);
  Object().SetPosition(position);
  LogMgr::Log(LogEnum::Default, "UpdatePos : {0}, {1}, {2}", glm::to_string(StartPos), glm::to_string(EndPos),
              glm::to_string(position));
  // The comparison is exact, so it relies on Blend giving EndPos itself at a factor of 1.
  return position == EndPos;
}

Ref<Animator> SealStoneController::GetNormalSealStoneAnimator() const {
  return normalSealStone->Get<Animator>();
}

Ref<Animator> SealStoneController::GetBrokenSealStoneAnimator() const {
  return brokenSealStone->Get<Animator>();
}

void SealStoneAggro::OnTriggerEnter(Collider& other) {
  // The collider may lie below the monster's controller or above it, so both directions are
  // searched.
  auto monster = other.Object().GetAbove<MonsterController>();
  if (!monster) monster = other.Object().GetBelow<MonsterController>();
  if (monster) monster->aggro_controller.SetAggro({eAggroType::Time, Object().Parent(), 1});
}
