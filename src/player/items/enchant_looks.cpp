#include "core/common_method.h"
#include "core/effects/effect_type.h"
#include "player/account/hero_class.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"

namespace {

using Look = TableDataClientEnchantEffectColor;

const TableDataEnchantDefine* DefineOf(int enchantLevel) {
  return TableManager::instance->tableDataEnchantDefine.GetData(enchantLevel, 1);
}

const Look* LookOf(int enchantLevel) {
  const auto* level = DefineOf(enchantLevel);
  return level ? TableManager::instance->tableDataClientEnchantEffectColor.GetData(level->effectGrade)
               : nullptr;
}

// White where the tables don't know the level.
Color ColorOf(int enchantLevel, float Look::* red, float Look::* green, float Look::* blue) {
  const Look* look = LookOf(enchantLevel);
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
      return EffectType::WARRIA_ENCHANT;
  }
}

int CommonMethod::GetEnchantGrade(int enchantLevel) {
  const auto* level = DefineOf(enchantLevel);
  return level ? level->effectGrade : 0;
}

float CommonMethod::GetEnchantMainTexturePower(int enchantLevel) {
  const Look* look = LookOf(enchantLevel);
  return look ? look->mainTexturePower : 1;
}

Color CommonMethod::GetEnchantMainColor(int enchantLevel) {
  return ColorOf(enchantLevel, &Look::mainColor_R, &Look::mainColor_G, &Look::mainColor_B);
}

Color CommonMethod::GetEnchantSubColor(int enchantLevel) {
  return ColorOf(enchantLevel, &Look::subColor_R, &Look::subColor_G, &Look::subColor_B);
}

Color CommonMethod::GetArmorEnchantMainColor(int enchantLevel) {
  return ColorOf(enchantLevel, &Look::armor_mainColor_R, &Look::armor_mainColor_G, &Look::armor_mainColor_B);
}

Color CommonMethod::GetArmorEnchantSubColor(int enchantLevel) {
  return ColorOf(enchantLevel, &Look::armor_subColor_R, &Look::armor_subColor_G, &Look::armor_subColor_B);
}
