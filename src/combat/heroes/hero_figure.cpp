#include "combat/heroes/hero_figure.h"

#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/particle_system.h"
#include "engine/drawing/visual.h"
#include "engine/physics/mover.h"
#include "engine/scene/assets.h"
#include "player/items/enchant_looks.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_character_rotate.h"
#include "world/private_lobby/lobby.h"

namespace {

void PutUnder(SceneObject& object, Ref<SceneObject> parent, const Vec3& scale) {
  object.SetParent(parent, KeepPose::Local);
  CommonMethod::ResetTransfrom(object);
  object.SetLocalScale(scale);
}

// Answers the model whose material takes the colours.
Ref<Model> AttachGlow(Ref<SceneObject> parent, Ref<SceneObject> effect) {
  if (!effect) return {};
  PutUnder(*effect, parent, Vec3(1));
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
    particles->endColor = WithAlpha(color, 0);
  }
}

Ref<SceneObject> CreateCharacter_View(std::int32_t classId, bool rotates) {
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(classId);
  const auto figure = heroClass ? CopyOf(heroClass->outgameprefabPath) : Ref<SceneObject>();
  if (!figure) return {};
  if (const auto mover = figure->Get<Mover>()) {
    mover->SetEnabled(false);
    mover->Remove();
  }
  if (const auto controller = figure->Get<PC_LobbyController>()) controller->Remove();
  for (const auto sign : {"NavigationFX", "ChangeEquipFX"}) {
    if (const auto effect = figure->Find(sign)) effect->SetActive(false); // the controller would have
  }
  if (!rotates) return figure;

  figure->Add<UI_CharacterRotate>();
  auto& touched = figure->Add<CapsuleCollider>();
  touched.center = {0, 0.5f, 0};
  touched.radius = 0.5f;
  touched.height = 1;
  return figure;
}
