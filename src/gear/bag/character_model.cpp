// The hero's figure in the character window, and the power popup beside it.
#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/hero_figure.h"
#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "engine/animation/tween.h"
#include "engine/drawing/visual.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_mini_status.h"
#include "gear/hero/character_view.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/quest_gate.h"
#include "gear/items/ui_view_power.h"
#include "net/ask_to_show.h"
#include "player/account/user_info.h"
#include "player/items/enchant_looks.h"
#include "player/items/game_item.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/widgets/ui_character_rotate.h"
#include "ui/widgets/ui_utility.h"

namespace {

// Builds the model of the hero on its stage, dresses it, adds the weapon and armor glows and takes
// it all apart again. InitCharacter drops the old model, creates the new one and ends in
// DressCharacter, which needs an existing model and curCharId. Both glows are fetched on first use
// and kept in enchantNode and armorEnchantNode, so dressing the same model again reuses them until
// ReleaseModel gives them back. The remaining methods turn the figure, slide the panels in and
// hand power values to the status panels.
struct Staging {
  std::string_view light; // name of the class's light; empty for a class without one
  float scale = 1.4f;
};

// A case that gives only a name keeps the default scale: LONG_SWARD yields 1.4, Macho 1.3. An
// unlisted class gets no light and also 1.4.
Staging StagingOf(E_CHARACTER heroClass) {
  switch (heroClass) {
    case E_CHARACTER::LONG_SWARD:
      return {"Light_Warrior"};
    case E_CHARACTER::Macho:
      return {"Light_Macho", 1.3f};
    case E_CHARACTER::BOW:
      return {"Light_Bow"};
    case E_CHARACTER::SORCERER:
      return {"Light_Sorcerer", 1.55f};
    default:
      return {};
  }
}

} // namespace

// DressCharacter reads curCharId and not this argument, so the caller must have set curCharId to
// the same hero, as OpenInventory does.
void UI_CharManagement::InitCharacter(std::int32_t id) {
  ReleaseModel();
  const Staging staging = StagingOf(E_CHARACTER{id});
  // One pass lights the lamp of the new class and puts out that of the previous one.
  for (const Ref<SceneObject>& light : character->Find("InventoryLight")->Children())
    light->SetActive(light->name == staging.light);
  curCharModel = CreateCharacter_View(id, true);
  if (!curCharModel) return;
  curCharModel->SetParent(character, KeepPose::Local);
  curCharModel->SetLocalPosition(Vec3(0));
  curCharModel->SetLocalEuler({0, 180, 0});
  curCharModel->SetLocalScale(Vec3(staging.scale));
  const auto root = curCharModel->Find("root_bone");
  // Only the Model component is disabled. The bone itself must stay, because DressCharacter passes
  // it to SetArmorEnchantEff.
  if (const auto mesh = root ? root->Get<Model>() : nullptr) mesh->SetEnabled(false);
  if (const auto parts = curCharModel->Get<PlayerParts>())
    parts->ChangeWingEffect(WingOfJobStep(UserInfo::instance().GetJobStep()), false);
  DressCharacter(UserInfo::instance().GetCurrentCharacterStatus().GetCurrentCharEquipInfo());
}

// The visible pieces come from `parts`, but the glows come from the quick equip set that is
// current in UserInfo. Both have to be up to date before the call.
void UI_CharManagement::DressCharacter(std::span<const std::uint32_t> parts) {
  const auto figure = curCharModel ? curCharModel->Get<PlayerParts>() : nullptr;
  if (!figure) return;
  figure->ChangeParts(E_CHARACTER{curCharId}, parts);

  const std::int32_t set = UserInfo::instance().GetQuickEquipSlotIndex();
  const SharedItem weapon = GameItem::instance->GetQuickEquipItemData(set, ItemKind::WEAPON);
  const SharedItem armor = GameItem::instance->GetQuickEquipItemData(set, ItemKind::ARMOR);
  // An empty slot hides its glow without giving it back, so the same effect can be shown when a
  // piece returns.
  SetShown(enchantNode.effect, weapon != nullptr);
  SetShown(armorEnchantNode.effect, armor != nullptr);
  if (weapon && weapon->equip_item)
    SetEnchantEff(curCharModel->Find(EnchantGlow::weaponBone),
                  FetchGlow(enchantNode, CommonMethod::GetEnchantType(curCharId)),
                  weapon->equip_item->enchant_level);
  if (armor && armor->equip_item)
    SetArmorEnchantEff(curCharModel->Find("root_bone"),
                       FetchGlow(armorEnchantNode, EffectType::FX_ARMOR_ENCHANT),
                       armor->equip_item->enchant_level, true);
}

Ref<SceneObject> UI_CharManagement::FetchGlow(Glow& glow, EffectType type) {
  // An effect that is already held is returned whatever `type` says. The weapon's type depends on
  // the class, so a change of class has to go through ReleaseModel first. Without an EffectManager
  // the result is null, and the next call tries again.
  if (!glow.effect && EffectManager::instance) glow = {type, EffectManager::instance->Fetch(type, false)};
  return glow.effect;
}

// Destroys the figure. The glow effects below it belong to the scene's pool, so gives them back first.
void UI_CharManagement::ReleaseModel() {
  // The exchange empties the member before the release, so a second call finds nothing to give
  // back. The stored type is needed to return the effect.
  for (Glow* glow : {&enchantNode, &armorEnchantNode}) {
    const Ref<SceneObject> effect = std::exchange(glow->effect, nullptr);
    if (effect && EffectManager::instance) EffectManager::instance->Release(glow->type, effect);
  }
  const auto model = std::exchange(curCharModel, nullptr);
  if (!model) return;
  if (const auto parts = model->Get<PlayerParts>()) parts->RemoveWingEffect();
  model->Destroy();
}

void UI_CharManagement::ActiveCharacterRotate() {
  if (const auto turning = curCharModel ? curCharModel->Get<UI_CharacterRotate>() : nullptr)
    turning->ActiveRotate();
}

void UI_CharManagement::DeactiveCharacterRotate() {
  if (const auto turning = curCharModel ? curCharModel->Get<UI_CharacterRotate>() : nullptr)
    turning->DeactiveRotate();
}

// Lets the two panels slide in.
Routine UI_CharManagement::PlayTween() {
  const std::array slides{equipPanel->Object().Get<PositionTween>(), managementGroup->Get<PositionTween>()};
  for (const auto& slide : slides) slide->Reset();
  co_await Seconds(0.1);
  for (const auto& slide : slides) slide->PlayForward();
}

void UI_CharManagement::UpdateMiniStat() {
  if (miniStat) miniStat->InitMiniStat(curCharId);
}

void UI_CharManagement::UpdateInvenCharacterTotalPower(float power) {
  if (miniStat) miniStat->SetTotalPower(power);
  if (statusPanel) statusPanel->UpdateTotalPower_Server(power);
}

void UI_CharManagement::OpenPopup_ViewPower(float before, float after) {
  // The popup lies below miniStatPanel in the tree, so it is opened only while that panel is
  // active.
  if (miniStatPanel && miniStatPanel->Active() && powerPanel) powerPanel->OpenPopup(before, after);
}

void UI_CharManagement::OnClick_StatusInfo() {
  if (LockedByQuest(TeachingQuest::Stats)) return;
  sendType = eINVEN_PACKET_SEND_TYPE::STATUS;
  StartRoutine(SendStatusWindow());
}

Routine UI_CharManagement::SendStatusWindow() {
  co_await Seconds(0.3);
  AskToShow(*this, Request_Hero_StatWindow_AllInfos(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS));
}
