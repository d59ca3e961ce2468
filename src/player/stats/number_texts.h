#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"
#include "engine/base/math.h"

// Numbers, stats and names as windows show them.
namespace CommonMethod {

// 1234.5 reads "1,234.5".
std::string GetCommaText(const FormatValue& number);
// A stat of the type "value" or "rate", which is counted in parts of the scale. The key's text goes around
// it. Given as a double, a rate is not cut to a whole number and ends in "%".
std::string ExchangeToString(float value, std::string_view type, double scale, int decimals,
                             std::string_view key, int sec_type);
std::string ExchangeToString(double value, std::string_view type, double scale, int decimals,
                             std::string_view key, int sec_type);
// "" for a stat or a buff that the tables don't know.
std::string GetOptionText(std::int32_t statusId, float value);
std::string GetBuffMessage(std::int32_t buffId, std::span<const float> values);
std::string GetJobName(std::int32_t heroClass);
std::string GetMonsterGrade(int grade);
// "FF007F", for the colour marks of labels.
std::string ColorToHex(const Color& color);
Color GetChatTextColor(int chattingType);
// Sprites of a family differ in their last character.
std::string ChangeSpriteName_Last(std::string_view name, std::string_view suffix);

} // namespace CommonMethod
