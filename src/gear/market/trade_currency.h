#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

enum class WealthType : std::int32_t;

// Highest total price of an offer.
constexpr std::int64_t MAX_COST = 999'999'999;

// Return the currency of the market's prices and its icon, or `nullopt` if the tables have none.
std::optional<WealthType> TradeCurrency();
std::optional<std::string_view> TradeCurrencyIcon();
