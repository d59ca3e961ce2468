/*
 * Hangs a glow object on an enchanted item and colours the material of the model below it by the
 * enchantment level. Both entry points go through AttachGlow and stop if it finds no model. They
 * hide the glow at grade 0. The armour version also hangs a new copy of the ray particles below a
 * visible glow, tinted with the glow's main colour.
 */
#include "combat/heroes/hero_figure.h"

#include "core/helpers/copy_of.h"
#include "core/helpers/game_objects.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/particle_system.h"
#include "engine/drawing/visual.h"
#include "player/items/enchant_looks.h"

namespace {

void PutUnder(SceneObject& object, Ref<SceneObject> parent, const Vec3& scale) {
  object.SetParent(parent, KeepPose::Local);
  CommonMethod::ResetTransfrom(object);
  // The scale comes last so that the reset of the transform can't overwrite it.
  object.SetLocalScale(scale);
}

// Attaches the glow to its parent. Returns the model whose material gets the colours, or null.
Ref<Model> AttachGlow(Ref<SceneObject> parent, Ref<SceneObject> effect) {
  if (!effect) return {};
  PutUnder(*effect, parent, Vec3(1));
  // If there is no model, the glow still stays attached, but the callers leave its colours and
  // active flag as they are.
  const auto glow = effect->GetBelow<Model>(true);
  if (!glow) LogMgr::LogWarning(LogEnum::Default, "==== EbchantEffect Meshrebderer == null ====");
  return glow;
}

} // namespace

void SetEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel) {
  const auto glow = AttachGlow(parent, effect);
  if (!glow) return;
  glow->material.colors["_MainColor"] = CommonMethod::GetEnchantMainColor(enchantLevel);
  glow->material.colors["_SubColor"] = CommonMethod::GetEnchantSubColor(enchantLevel);
  glow->material.numbers["_MainPower"] = CommonMethod::GetEnchantMainTexturePower(enchantLevel);
  effect->SetActive(CommonMethod::GetEnchantGrade(enchantLevel) != 0);
}

void SetArmorEnchantEff(Ref<SceneObject> parent, Ref<SceneObject> effect, std::int32_t enchantLevel,
                        bool onRootBone) {
  const auto glow = AttachGlow(parent, effect);
  if (!glow) return;
  const Color color = CommonMethod::GetArmorEnchantMainColor(enchantLevel);
  glow->material.colors["_effMainColor"] = color;
  glow->material.colors["_effSubColor"] = CommonMethod::GetArmorEnchantSubColor(enchantLevel);
  effect->SetActive(CommonMethod::GetEnchantGrade(enchantLevel) != 0);
  if (!effect->Active()) return;

  // The previous call's rays are found by the name given below. Without this step, repeated
  // enchanting would pile up rays on the same glow.
  if (const auto old = effect->Find("ptcl")) old->Destroy();
  const auto rays = CopyOf("Prefabs/Effect/Ptcl_Ray007");
  if (!rays) return;
  rays->name = "ptcl";
  PutUnder(*rays, effect, {0.5f, 1, 0.5f});
  if (onRootBone) {
    effect->SetLocalPosition({0, 0.5f, 0});
  } else if (const auto ring = effect->Find("Mesh_PowerRing001b")) {
    ring->SetLocalPosition(Vec3(0));
  }
  if (const auto particles = rays->Get<ParticleSystem>()) {
    particles->color = color;
    // The end colour differs only in its alpha, so the rays fade out without changing their hue.
    particles->endColor = WithAlpha(color, 0);
  }
}
