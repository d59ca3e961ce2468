/*
 * Controls how a unit looks: the colour and material of its body models, and its heal and hit
 * effects. SetSkinnedMeshRenderers must run first, since the material setters change just the
 * models it has listed. conditionColor holds the lasting tint; a flash overwrites the material's
 * colour for a moment and RestoreConditionColor brings the tint back. Fetched effects come from
 * the EffectManager, while hit effects are hidden copies that are shown and replayed for each new
 * hit.
 */
#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/particle_system.h"
#include "tables/rows/kinds/state_attribute.h"

using CONDITION_COLOR = CommonData::CONDITION_COLOR;

namespace {

template <class Change>
void ChangeEach(const std::vector<Ref<Model>>& models, const Change& change) {
  for (const auto& model : models) {
    if (model) change(*model);
  }
}

} // namespace

CONDITION_COLOR ConditionColorOf(StateAttribute type) {
  switch (type) {
    case StateAttribute::SLOW:
      return CONDITION_COLOR::SLOW;
    case StateAttribute::POISON_DOT:
      return CONDITION_COLOR::POISON;
    case StateAttribute::BLEEDING:
      return CONDITION_COLOR::BLEED;
    case StateAttribute::FREEZE:
      return CONDITION_COLOR::FREEZE;
    case StateAttribute::ELECTRIC:
      return CONDITION_COLOR::ELECTRIC;
    default:
      return CONDITION_COLOR::NONE;
  }
}

// Steps 0 and 1 have no wing, step 2 gives WING_01 and step 3 the enumerator after it, so the
// wings must be numbered consecutively in the order of the steps.
EffectType WingOfJobStep(int jobStep) {
  constexpr int firstWingedStep = 2;
  if (jobStep < firstWingedStep) return EffectType::NONE;
  return EffectType{static_cast<int>(EffectType::WING_01) + jobStep - firstWingedStep};
}

void ReplayEffect(SceneObject& effect) {
  if (const auto animator = effect.GetBelow<Animator>()) animator->Replay();
  if (const auto clip = effect.GetBelow<ClipPlayer>()) clip->Play();
  for (const auto& particles : effect.GetAllBelow<ParticleSystem>()) particles->Play();
}

void UnitController::SetSkinnedMeshRenderers() {
  const LayerMask bodies = LayerMask::Of("Unit_Body, Player, Enemy");
  skinnedMeshRenderers = Object().GetAllBelow<Model>();
  // Models on other layers leave the list, so tints, dissolving and hiding don't touch them.
  std::erase_if(skinnedMeshRenderers, [&](Ref<Model> model) { return !bodies.Has(model->Object().layer); });
  InitializeSkinnedMeshRenderers();
}

// Clears what earlier use may have left behind: hidden models, a tint and a dissolve. The stored
// conditionColor is reset too, so a later flash doesn't bring an old tint back.
void UnitController::InitializeSkinnedMeshRenderers() {
  SetEnabledSkinnedMeshRenderers(true);
  SetConditionColor(CONDITION_COLOR::NONE);
  SetMaterialDisableKeyword("USE_BURN_DISSOLVE");
  SetMaterialFloatValue("_DestroyValue", 0);
}

void UnitController::SetEnabledSkinnedMeshRenderers(bool enabled) {
  ChangeEach(skinnedMeshRenderers, [&](Model& model) { model.SetEnabled(enabled); });
}

void UnitController::SetMaterialEnableKeyword(const std::string& keyword) {
  ChangeEach(skinnedMeshRenderers, [&](Model& model) { model.material.keywords.insert(keyword); });
}

void UnitController::SetMaterialDisableKeyword(const std::string& keyword) {
  ChangeEach(skinnedMeshRenderers, [&](Model& model) { model.material.keywords.erase(keyword); });
}

void UnitController::SetMaterialFloatValue(const std::string& keyword, float value) {
  ChangeEach(skinnedMeshRenderers, [&](Model& model) { model.material.numbers[keyword] = value; });
}

void UnitController::SetMaterialColor(const Color& color) {
  ChangeEach(skinnedMeshRenderers, [&](Model& model) { model.material.colors["_Emit"] = color; });
}

// Takes the colour by value, because a reference could dangle once the routine is suspended. After
// the wait it restores the tint that is valid then, which may have changed since the start.
Routine UnitController::SetMaterialColorInSeconds(Color color, float waitForSeconds) {
  SetMaterialColor(color);
  co_await Seconds(waitForSeconds);
  RestoreConditionColor();
}

void UnitController::Flash(const Color& color) {
  if (Object().Shown()) StartRoutine(SetMaterialColorInSeconds(color, m_Hit03fSecond));
}

// The caller keeps growth and heat between frames and starts them at 0. `size` must be the
// original scale, or the growth would compound. Heat is full after about 0.67 seconds (1 / 1.5)
// and growth after about 0.93 (0.7 / 0.75), at 1.7 times the size.
void UnitController::Swell(const Vec3& size, float& growth, float& heat) {
  growth = std::min(growth + 0.75f * Time().delta, 0.7f);
  heat = std::min(heat + 1.5f * Time().delta, 1.0f);
  Object().SetLocalScale(size * (1 + growth));
  SetMaterialColor(Blend(FromRgb(0, 0, 0), FromRgb(216, 76, 0), heat));
}

void UnitController::RestoreConditionColor() {
  // The enumerator's number is the index, so ConditionColor must keep the order of
  // CONDITION_COLOR.
  SetMaterialColor(CommonData::ConditionColor.at(static_cast<std::size_t>(conditionColor)));
}

void UnitController::SetConditionColor(CONDITION_COLOR newConditionColor) {
  conditionColor = newConditionColor;
  RestoreConditionColor();
}

// Picks the tint of the attribute with the longest m_LifeTime, skipping the one being removed
// because its record may still be in the map. With SLOW at 5 and POISON_DOT at 3, removing SLOW
// gives the poison tint. Without another record above 0 the tint becomes NONE.
void UnitController::SetNextConditionColor(StateAttribute removeStateAttribute) {
  StateAttribute longest = StateAttribute::NONE;
  float longestLife = 0;
  for (const auto& [num, record] : unitData->m_SkillAttribute) {
    if (num == static_cast<int>(removeStateAttribute) || record.m_LifeTime <= longestLife) continue;
    longest = static_cast<StateAttribute>(num);
    longestLife = record.m_LifeTime;
  }
  SetConditionColor(ConditionColorOf(longest));
}

// Changes no health; it only plays the sound, effect and flash of a heal.
void UnitController::AddHP(bool isskill, int) {
  if (!Object().Shown()) return;
  SoundManager::Play("Health");
  if (!isskill) FetchEffect(EffectType::ADD_HP_UP, effectPos->Position(), noRotation, true);
  // The visibility test is needed here, because ShowSkillHeal can show a kept effect again without
  // passing through FetchEffect.
  if (isskill && IsEffectVisible()) ShowSkillHeal();
  Flash(FromRgb(255, 235, 4));
}

void UnitController::ShowSkillHeal() {
  constexpr std::string_view name = "Add_HP_UP_SKILL";
  unitData->SetSkillEffectParentRoot();
  const auto parent = unitData->skillEffectParent;
  if (!parent) return;
  // Finds the effect by the name and parent that the other branch gave it, so repeated heals reuse
  // one object. A reused one must be hidden again by _Release.
  if (const auto kept = parent->Find(name)) {
    kept->SetActive(true);
    StartRoutine(_Release(EffectType::ADD_HP_UP_SKILL, kept));
  } else if (const auto effect = FetchEffect(EffectType::ADD_HP_UP_SKILL, "Prefabs/Effect/FX_Heal_Body",
                                             parent->Position(), parent->Rotation(), true)) {
    effect->SetParent(parent);
    effect->name = name;
  }
}

Routine UnitController::_Release(EffectType effectType, Ref<SceneObject> obj) {
  co_await Seconds(GlobalUtil::GetParticleSystemDuration(obj));
  Release(effectType, obj);
}

// Only hides the object, which leaves it available for the next use; the type has no influence.
void UnitController::Release(EffectType, Ref<SceneObject> obj) {
  if (obj) obj->SetActive(false);
}

// The copy stays hidden until SetHitEffect shows it. Without a manager or an original the result
// is empty, which the methods below check for.
Ref<SceneObject> UnitController::MakeHitEffect(EffectType type) const {
  const auto original = EffectManager::instance ? EffectManager::instance->GetEffect(type) : nullptr;
  if (!original) return {};
  const auto effect = original->Copy(effectPos->Position());
  effect->SetParent(effectPos);
  effect->SetActive(false);
  return effect;
}

// Every type except RAID_BOSS_SHIELD_HIT shows the normal hit object. The position is set anew
// each time, and the replay starts an effect from the beginning even if it is still visible.
void UnitController::SetHitEffect(EffectType type, Ref<SceneObject>) {
  const bool shield = type == EffectType::RAID_BOSS_SHIELD_HIT;
  const auto effect = shield ? m_EffectRechargeShieldHitObj : m_EffectHitObj;
  if (!effect) return;
  effect->SetRotation(shield ? effectPos->Rotation() : noRotation);
  effect->SetPosition(effectPos->Position());
  effect->SetActive(true);
  ReplayEffect(*effect);
}

void UnitController::ShowHitEffect(float seconds) {
  // The test for an active effect keeps a second hit from starting another routine while the first
  // one is still showing.
  if (Object().Shown() && m_EffectHitObj && !m_EffectHitObj->Active())
    StartRoutine(HitEffectRoutine(seconds));
}

Routine UnitController::HitEffectRoutine(float seconds) {
  SetHitEffect(EffectType::MONSTER_HIT);
  co_await Seconds(seconds);
  Release(EffectType::MONSTER_HIT, m_EffectHitObj);
  Release(EffectType::MONSTER_HIT, m_EffectBarrierHitObj);
}

Ref<SceneObject> UnitController::FetchEffect(EffectType effectType, std::string_view name, const Vec3& pos,
                                             const Quat& rot, bool isAutoRelease) const {
  if (!IsEffectVisible() || !EffectManager::instance) return {};
  return EffectManager::instance->Fetch(effectType, name, pos, rot, isAutoRelease);
}

Ref<SceneObject> UnitController::FetchEffect(EffectType effectType, const Vec3& pos, const Quat& rot,
                                             bool isAutoRelease) const {
  return IsEffectVisible() ? FetchEffectOptionIgnore(effectType, pos, rot, isAutoRelease) : nullptr;
}

Ref<SceneObject> UnitController::FetchEffect(EffectType effectType, bool isAutoRelease) const {
  return FetchEffect(effectType, Vec3(0), noRotation, isAutoRelease);
}

Ref<SceneObject> UnitController::FetchEffect(std::string_view path, const Vec3& pos, const Quat& rot,
                                             bool isAutoRelease) const {
  const EffectType type =
      EffectManager::instance ? EffectManager::instance->GetEffectType(path) : EffectType::NONE;
  return type == EffectType::NONE ? nullptr : FetchEffect(type, pos, rot, isAutoRelease);
}

// Skips the IsEffectVisible test that the FetchEffect overloads apply, so the effect appears even
// when effects are switched off for this unit.
Ref<SceneObject> UnitController::FetchEffectOptionIgnore(EffectType effectType, const Vec3& pos,
                                                         const Quat& rot, bool isAutoRelease) {
  return EffectManager::instance ? EffectManager::instance->Fetch(effectType, pos, rot, isAutoRelease)
                                 : nullptr;
}
