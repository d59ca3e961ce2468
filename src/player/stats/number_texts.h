#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"
#include "engine/base/math.h"

// Numbers, stats and names in the form in which windows show them.
namespace CommonMethod {

// 1234.5 reads "1,234.5".
std::string GetCommaText(const FormatValue& number);
// Formats a stat of the type "value" or "rate", which is counted in units of `scale`. The key's text
// surrounds the number. If `value` is a double, a rate keeps its decimals, and ends in "%" if `key` is empty.
std::string ExchangeToString(float value, std::string_view type, double scale, int decimals,
                             std::string_view key, int secondType);
std::string ExchangeToString(double value, std::string_view type, double scale, int decimals,
                             std::string_view key, int secondType);
// These return an empty text for a stat or a buff that the tables don't have.
std::string GetOptionText(std::int32_t statusId, float value);
std::string GetBuffMessage(std::int32_t buffId, std::span<const float> values);
std::string GetJobName(std::int32_t heroClass);
std::string GetMonsterGrade(int grade);
// "FF007F", for the colour marks of labels.
std::string ColorToHex(const Color& color);
Color GetChatTextColor(int chattingType);
// Replaces the last character of a sprite's name, by which sprites of a family differ.
std::string ChangeSpriteName_Last(std::string_view name, std::string_view suffix);

} // namespace CommonMethod
