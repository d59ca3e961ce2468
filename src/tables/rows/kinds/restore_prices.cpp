/*
 * Computes what restoring lost experience costs and how much of it is free or covered by an item,
 * rounding up.
 */
#include "tables/rows/kinds/restore_prices.h"

#include <algorithm>
#include <cmath>

#include "tables/rows/kinds/chance.h"

namespace {

std::int64_t Ceil(float amount) {
  constexpr float most = 9e18f;
  // The cap keeps the cast within std::int64_t. A division by a variable that is 0 isn't finite
  // and gives 0.
  return std::isfinite(amount) ? static_cast<std::int64_t>(std::min(std::ceil(amount), most)) : 0;
}

} // namespace

RestorePrices::RestorePrices(std::int64_t lost, int level, std::int64_t levelNeed,
                             const std::function<std::int32_t(std::int32_t)>& variable) {
  constexpr std::int32_t freeShare = 5047, itemShare = 5050, expPerGold = 5051, fromLevel = 5054,
                         expPerCrystal = 5040, stepShare = 5038, crystalsPerStep = 5055;
  const auto value = [&variable](std::int32_t id) { return static_cast<float>(variable(id)); };
  const auto all = static_cast<float>(lost), need = static_cast<float>(levelNeed);
  freeExp = std::min(lost, Ceil(value(freeShare) * perTenThousand * need));
  itemExp = std::min(lost, Ceil(value(itemShare) * perTenThousand * need));
  gold = Ceil(all / value(expPerGold));
  // From fromLevel on, the price depends on the share of the level that was lost: 250 lost of 1000
  // with steps of 10 % are 2.5 steps, which at 3 crystals each cost 8.
  crystals = level < variable(fromLevel)
                 ? Ceil(all / value(expPerCrystal))
                 : Ceil(all / (value(stepShare) * perTenThousand * need) * value(crystalsPerStep));
}
