#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Helpers that the whole client shares. The functions of a topic stand in a source file of their own.
class CommonMethod {
 public:
  // Texts in the player's language, by key or number: "" for one that isn't known. "[n1]", "[n2]" and so on
  // stand for the values, "[n]" for the first.
  static std::string GetLocalText(std::string_view id);
  static std::string GetLocalText(std::int32_t id);
  static std::string GetLocalText(std::string_view id, std::string_view value);
  static std::string GetLocalText(std::string_view id, std::span<const std::string> values);
  static std::string GetQuestLocalText(std::string_view id);
  static std::string GetQuestLocalText(std::int32_t id);
  static std::string GetLocalTextPacketError(std::string_view id);
  static std::string GetLocalTextPacketError(std::int32_t id);
  // Fills a text that is at hand; "[n]" stays.
  static std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
  // Texts in tables write "^" for a comma.
  static std::string WithCommas(std::string text);
};
