/*
 * Reads the currency of the market from the system values and finds its icon. Both results are
 * empty if the value is missing.
 */
#include "gear/market/trade_currency.h"

#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"

std::optional<WealthType> TradeCurrency() {
  const auto id = FindSystemVariable(VariableId::marketCurrency);
  return id ? std::optional(WealthType{*id}) : std::nullopt;
}

std::optional<std::string_view> TradeCurrencyIcon() {
  const auto currency = TradeCurrency();
  const auto* row = currency ? WealthRow(static_cast<std::int32_t>(*currency)) : nullptr;
  if (!row) return std::nullopt;
  // Crystal and Cash have fixed icons, but they too need a row in the table. Other currencies use
  // the icon of their row.
  if (currency == WealthType::Crystal) return "UI/prefab/ATL_Common/indicator_money_icon_3";
  if (currency == WealthType::Cash) return "UI/prefab/ATL_Common/indicator_money_icon_4";
  return row->IconImage;
}
