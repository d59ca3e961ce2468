#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

enum class WealthType : std::int32_t;

// The highest price of all that is offered together.
constexpr std::int64_t MAX_COST = 999'999'999;

// What the market's prices are paid in. None while the tables don't say.
std::optional<WealthType> TradeCurrency();
std::optional<std::string_view> TradeCurrencyIcon();
