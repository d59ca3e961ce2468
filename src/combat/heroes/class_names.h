#pragma once
#include <string_view>
#include <utility>

#include "tables/rows/kinds/hero_class.h"

// Names of the four classes in the paths of assets. The spirit has none.
inline constexpr std::pair<E_CHARACTER, std::string_view> classNames[]{{E_CHARACTER::LONG_SWARD, "Warrior"},
                                                                       {E_CHARACTER::Macho, "Macho"},
                                                                       {E_CHARACTER::BOW, "Archer"},
                                                                       {E_CHARACTER::SORCERER, "Sorcerer"}};

// Returns the class's name in the paths of assets, or "" for the spirit.
constexpr std::string_view ClassNameOf(E_CHARACTER heroClass) {
  for (const auto& [named, name] : classNames) {
    if (named == heroClass) return name;
  }
  return {};
}
