#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"

// Texts in the player's language, by key or number. An unknown one gives "" and logs an error.
std::string Text(std::string_view key);
std::string Text(std::int32_t number);
// The values replace "[n1]", "[n2]" and so on, and the first also "[n]".
std::string Text(std::string_view key, std::span<const std::string> values);
template <class Value, class... Others>
  requires(!std::convertible_to<const Value&, std::span<const std::string>>)
std::string Text(std::string_view key, const Value& value, const Others&... others) {
  const std::array texts{fmt::to_string(value), fmt::to_string(others)...};
  return Text(key, std::span<const std::string>(texts));
}

// The name of a stat; empty for an unknown id.
std::string StatName(std::int32_t id);

// Whether the key has a text. Text logs an error for a missing one, this doesn't.
bool HasLocalText(std::string_view id);

namespace CommonMethod {

// Texts of quests and packet errors in the player's language, by key or number. `Text` has all others.
std::string GetQuestLocalText(std::string_view id);
std::string GetLocalTextPacketError(std::string_view id);
std::string GetLocalTextPacketError(std::int32_t id);
// Replaces "[n1]", "[n2]" and so on in a text that the caller already has. Leaves "[n]" as it is.
std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
// Tables write "^" for a comma.
std::string WithCommas(std::string text);

} // namespace CommonMethod
