/*
 * Gives the enchant effect of a hero class, and the grade, texture strength and colours of an
 * enchant level, with fixed defaults for levels without table rows.
 */
#pragma once
#include <cstdint>

#include "engine/base/math.h"

enum class EffectType : std::int32_t;

namespace CommonMethod {

// The glow of enchanted weapons and armour.
EffectType GetEnchantType(std::int32_t heroClass);
int GetEnchantGrade(int enchantLevel);
float GetEnchantMainTexturePower(int enchantLevel);
Color GetEnchantMainColor(int enchantLevel);
Color GetEnchantSubColor(int enchantLevel);
Color GetArmorEnchantMainColor(int enchantLevel);
Color GetArmorEnchantSubColor(int enchantLevel);

} // namespace CommonMethod
