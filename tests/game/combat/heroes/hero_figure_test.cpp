/*
 * Builds a figure for each id in the character table and checks that a capsule collider is present
 * only when the second argument asks for it. It then attaches weapon and armour effects to one
 * warrior and compares their colours with those computed for the enchantment level.
 */
#include "combat/heroes/hero_figure.h"

#include "engine/animation/particle_system.h"
#include "engine/drawing/visual.h"
#include "engine/physics/collider.h"
#include "gear/hero/character_view.h"
#include "kit/class_ids.h"
#include "kit/inventory_game.h"
#include "player/items/enchant_looks.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

using HeroFigure = InventoryGame;

TEST_F(HeroFigure, EveryClassHasAFigureThatCanGlow) {
  for (const auto id : TableManager::instance->tableBaseCharacter.GetIDList()) {
    EXPECT_FALSE(CreateCharacter_View(id, false)->Get<CapsuleCollider>());
  }
  const auto figure = CreateCharacter_View(warrior, true);
  EXPECT_TRUE(figure->Get<CapsuleCollider>());
  const auto weapon = LoadTemplate("Prefabs/Effect/Heroes/EnchantWeapon")->Copy();
  SetEnchantEff(figure, weapon, 7);
  EXPECT_EQ(weapon->GetBelow<Model>()->material.colors["_MainColor"], CommonMethod::GetEnchantMainColor(7));

  const auto armour = LoadTemplate("Prefabs/Effect/Heroes/EnchantArmor")->Copy();
  // Level 0 switches the effect object off.
  SetArmorEnchantEff(figure, armour, 0, false);
  EXPECT_FALSE(armour->Active());
  // Applying level 3 and then 12 must replace the first effect: after a frame one particle system
  // is left, coloured for 12.
  for (const int level : {3, 12}) SetArmorEnchantEff(figure, armour, level, false);
  Frame();
  ASSERT_EQ(armour->GetAllBelow<ParticleSystem>().size(), 1);
  EXPECT_EQ(armour->GetBelow<ParticleSystem>()->color, CommonMethod::GetArmorEnchantMainColor(12));
}
