/*
 * Turns an enchant level into the colours and strength of its glow. The level's row supplies an
 * effect grade, and that grade is the key of the row with the colours, so levels of the same grade
 * look alike. If either row is missing, the getters fall back to fixed values instead of failing.
 * The effect type is separate from this chain and depends only on the hero's class.
 */
#include "player/items/enchant_looks.h"

#include "core/effects/effect_type.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"

namespace {

using EnchantLook = TableDataClientEnchantEffectColor;

const TableDataEnchantDefine* DefineOf(int enchantLevel) {
  return TableManager::instance->tableDataEnchantDefine.GetData(enchantLevel, 1);
}

// Null if the level has no row, or if its grade has no row in the colour table. Callers must check
// for both with this one test.
const EnchantLook* LookOf(int enchantLevel) {
  const auto* level = DefineOf(enchantLevel);
  return level ? TableManager::instance->tableDataClientEnchantEffectColor.GetData(level->effectGrade)
               : nullptr;
}

// Returns white if the tables don't have the level.
Color ColorOf(int enchantLevel, float EnchantLook::* red, float EnchantLook::* green,
              float EnchantLook::* blue) {
  // The tables store channels on a scale up to 255, while `Color` gets fractions: 51 becomes 0.2.
  // Alpha is fixed at 1. The member pointers let one function serve the weapon and armour columns.
  const EnchantLook* look = LookOf(enchantLevel);
  return look ? Color{look->*red / 255, look->*green / 255, look->*blue / 255, 1} : Color();
}

} // namespace

EffectType CommonMethod::GetEnchantType(std::int32_t heroClass) {
  switch (static_cast<E_CHARACTER>(heroClass)) {
    case E_CHARACTER::Macho:
      return EffectType::MACHO_ENCHANT;
    case E_CHARACTER::BOW:
      return EffectType::ARCHER_ENCHANT;
    case E_CHARACTER::SORCERER:
      return EffectType::SORCERER_ENCHANT;
    default:
      // Any other class number, even one outside the enum, ends up here, so the caller always gets
      // a usable effect.
      return EffectType::WARRIA_ENCHANT;
  }
}

int CommonMethod::GetEnchantGrade(int enchantLevel) {
  const auto* level = DefineOf(enchantLevel);
  return level ? level->effectGrade : 0;
}

float CommonMethod::GetEnchantMainTexturePower(int enchantLevel) {
  const EnchantLook* look = LookOf(enchantLevel);
  return look ? look->mainTexturePower : 1;
}

Color CommonMethod::GetEnchantMainColor(int enchantLevel) {
  return ColorOf(enchantLevel, &EnchantLook::mainColor_R, &EnchantLook::mainColor_G,
                 &EnchantLook::mainColor_B);
}

Color CommonMethod::GetEnchantSubColor(int enchantLevel) {
  return ColorOf(enchantLevel, &EnchantLook::subColor_R, &EnchantLook::subColor_G, &EnchantLook::subColor_B);
}

Color CommonMethod::GetArmorEnchantMainColor(int enchantLevel) {
  return ColorOf(enchantLevel, &EnchantLook::armor_mainColor_R, &EnchantLook::armor_mainColor_G,
                 &EnchantLook::armor_mainColor_B);
}

Color CommonMethod::GetArmorEnchantSubColor(int enchantLevel) {
  return ColorOf(enchantLevel, &EnchantLook::armor_subColor_R, &EnchantLook::armor_subColor_G,
                 &EnchantLook::armor_subColor_B);
}
