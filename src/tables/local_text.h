#pragma once
#include <array>

#include "core/common_method.h"

// A text in the player's language, with the values in the places of its [n1], [n2] and so on.
std::string Text(std::string_view key, const auto&... values) {
  const std::array<std::string, sizeof...(values)> texts{fmt::to_string(values)...};
  return CommonMethod::GetLocalText(key, texts);
}

// The name of a stat; empty when there is none of that id.
std::string StatName(std::int32_t id);

// Whether Text knows the key. Asking for a text that isn't there is an error.
bool HasLocalText(std::string_view id);
