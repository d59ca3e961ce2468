/*
 * Fetches the glow objects of a hero's weapon and armour and applies their levels at the places
 * found beforehand. FindGlowPlaces has to run first, because ShowGlow passes on the parents stored
 * there. Later calls reuse the fetched objects.
 */
#include "combat/heroes/enchant_glow.h"

#include "combat/heroes/hero_figure.h"
#include "core/effects/effect_manager.h"
#include "player/items/enchant_looks.h"
#include "player/records_of.h"

void EnchantGlow::FindGlowPlaces(const SceneObject& hero, std::string_view armorPlace) {
  EnChantNode_Parent = hero.Find(weaponBone);
  Armor_EnChantNode_Parent = hero.Find(armorPlace);
  armorGlowsOnBones = armorPlace == "root_bone";
}

void EnchantGlow::ShowGlow(std::int32_t heroClass, int weaponLevel, int armorLevel, bool isLocalPlayer) {
  const auto effects = EffectManager::instance;
  if (effects && !EnChantNode) EnChantNode = effects->Fetch(CommonMethod::GetEnchantType(heroClass), false);
  if (effects && !Armor_EnChantNode) {
    Armor_EnChantNode = effects->Fetch(EffectType::FX_ARMOR_ENCHANT, false);
    if (Armor_EnChantNode) Armor_EnChantNode->SetActive(false);
  }
  if (EnChantNode) {
    EnChantNode->SetActive(false);
    SetEnchantEff(EnChantNode_Parent, EnChantNode, weaponLevel);
  }
  // The weapon is finished by now, so an armour level of -1 skips only the armour and leaves the
  // stored ArmorGlow level alone.
  if (armorLevel == -1 || !Armor_EnChantNode) return;
  Armor_EnChantNode->SetActive(false);
  if (isLocalPlayer) ThisHero().Of<ArmorGlow>().level = armorLevel;
  SetArmorEnchantEff(Armor_EnChantNode_Parent, Armor_EnChantNode, armorLevel, armorGlowsOnBones);
}
