/*
 * Keeps a hero's currencies within the limits of their table rows. A currency has no entry until
 * Add, Spend or Fill writes one; until then Amount takes its first amount from the row, so
 * balances are read through Amount.
 */
#include "practice/player/purse.h"

#include "practice/player/tables.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

const Table<TableDataWealth> currencies("Common/Wealth");

const TableDataWealth* RowOf(WealthType currency) {
  return currencies->GetData(static_cast<std::int32_t>(currency));
}

} // namespace

bool Purse::IsCurrency(std::int32_t id) {
  return RowOf(WealthType{id}) != nullptr;
}

std::uint64_t Purse::Amount(WealthType currency) const {
  if (amounts.contains(currency)) return amounts.at(currency);
  return RowOf(currency) ? RowOf(currency)->init_amount : 0;
}

std::uint64_t Purse::RoomFor(WealthType currency) const {
  // Without a row the limit is 0, so Add adds nothing.
  const std::uint64_t most = RowOf(currency) ? RowOf(currency)->max_amount : 0;
  // The hero may hold more than the limit, if it was higher in older tables.
  return most - std::min(most, Amount(currency));
}

CSPACKET_WEALTHINFO Purse::Add(WealthType currency, std::uint64_t amount) {
  // With 90 held and a limit of 100, adding 25 stores 100 and reports 10.
  const std::uint64_t held = Amount(currency), added = std::min(amount, RoomFor(currency));
  amounts[currency] = held + added;
  return {static_cast<std::uint32_t>(currency), added, held + added};
}

bool Purse::Spend(WealthType currency, std::uint64_t amount) {
  const std::uint64_t held = Amount(currency);
  if (held < amount) return false;
  amounts[currency] = held - amount;
  return true;
}

void Purse::Fill() {
  constexpr std::uint64_t savedGold = 3'000'000, savedOfOthers = 5'000;
  for (const auto* row : currencies->GetDatas()) {
    const WealthType currency{row->reference_id};
    // Replaces the amount held. A limit of 6,000 gives 3,000, since half of it is below the 5,000
    // of currencies other than gold.
    amounts[currency] = std::min<std::uint64_t>(row->max_amount / 2,
                                                currency == WealthType::Gold ? savedGold : savedOfOthers);
  }
}

} // namespace practice
