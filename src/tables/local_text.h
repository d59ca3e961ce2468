#pragma once
#include <array>

#include "core/common_method.h"

// A text in the player's language, with the values in the places of its [n1], [n2] and so on.
std::string Text(std::string_view key, const auto&... values) {
  const std::array<std::string, sizeof...(values)> texts{fmt::to_string(values)...};
  return CommonMethod::GetLocalText(key, texts);
}

// Whether it knows the key. Asking for a text that isn't there is an error.
bool HasLocalText(std::string_view id);
