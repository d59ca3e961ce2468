/*
 * Tests items against the filters that the player has chosen, which are kept as one set of numbers
 * for each kind of filter.
 */
#include "gear/bag/item_filter.h"

#include "player/items/item_info.h"

std::set<std::int32_t> ItemFilter::Of(SellPage_SlotType type) const {
  const auto chosen = values.find(type);
  return chosen == values.end() ? std::set<std::int32_t>() : chosen->second;
}

bool ItemFilter::IsEmpty() const {
  // Looks into the sets, because Remove leaves an empty set in the map after its last value is
  // gone.
  return std::ranges::all_of(values, [](const auto& chosen) { return chosen.second.empty(); });
}

bool ItemFilter::Matches(const CommonClass::ItemInfo& item) const {
  using enum SellPage_SlotType;
  if (!Of(ITEM_SALE).empty() && item.item_variety == ItemVariety::SELL) return true;
  if (!Of(ITEM_EXP).empty() && item.item_variety == ItemVariety::LEVLE) return true;
  const auto parts = Of(ITEM_PARTS), grades = Of(ITEM_GRADE);
  // With only ITEM_SALE or ITEM_EXP chosen, an item that failed both tests above ends here.
  if (parts.empty() && grades.empty()) return false;
  // Without a filter for parts, leave out horse tags (MAPAE), which the bag lists with rings and necklaces.
  const bool isOfPart = parts.empty() ? item.item_kind != ItemKind::MAPAE
                                      : parts.contains(static_cast<std::int32_t>(item.item_kind));
  // Grade filters count from 0 but grades from 1, so the value 2 finds grade 3. Without a grade
  // filter, grade 0 is still left out.
  return isOfPart && (grades.empty() ? item.grade >= 1 : grades.contains(item.grade - 1));
}
