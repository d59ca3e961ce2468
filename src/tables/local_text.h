#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"

// Texts in the player's language, by key or number: "" for one that isn't known, which is an error.
std::string Text(std::string_view key);
std::string Text(std::int32_t number);
// "[n1]", "[n2]" and so on stand for the values, "[n]" for the first.
std::string Text(std::string_view key, std::span<const std::string> values);
template <class Value, class... Others>
  requires(!std::convertible_to<const Value&, std::span<const std::string>>)
std::string Text(std::string_view key, const Value& value, const Others&... others) {
  const std::array texts{fmt::to_string(value), fmt::to_string(others)...};
  return Text(key, std::span<const std::string>(texts));
}

// The name of a stat; empty when there is none of that id.
std::string StatName(std::int32_t id);

// Whether Text knows the key. Asking for a text that isn't there is an error.
bool HasLocalText(std::string_view id);

namespace CommonMethod {

// Texts of quests and packet errors in the player's language, by key or number; all others: `Text`.
std::string GetQuestLocalText(std::string_view id);
std::string GetLocalTextPacketError(std::string_view id);
std::string GetLocalTextPacketError(std::int32_t id);
// Fills a text that is at hand; "[n]" stays.
std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
// Texts in tables write "^" for a comma.
std::string WithCommas(std::string text);

} // namespace CommonMethod
