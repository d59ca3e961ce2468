#pragma once
#include <string_view>
#include <utility>

#include "player/account/hero_class.h"

// As the assets of the four classes are named. The spirit has none.
inline constexpr std::pair<E_CHARACTER, std::string_view> classNames[]{{E_CHARACTER::LONG_SWARD, "Warrior"},
                                                                       {E_CHARACTER::Macho, "Macho"},
                                                                       {E_CHARACTER::BOW, "Archer"},
                                                                       {E_CHARACTER::SORCERER, "Sorcerer"}};
