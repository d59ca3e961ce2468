#pragma once
#include <optional>
#include <string_view>

enum class WealthType : std::int32_t;

// What the market's prices are paid in. None while the tables don't say.
std::optional<WealthType> TradeCurrency();
std::optional<std::string_view> TradeCurrencyIcon();
