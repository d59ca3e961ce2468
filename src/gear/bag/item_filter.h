#pragma once
#include <cstdint>
#include <map>
#include <set>

namespace CommonClass {
struct ItemInfo;
}

// Kinds of filters. ITEM_SALE finds items that are only good for selling, ITEM_EXP those that only give other
// pieces experience.
enum class SellPage_SlotType : std::int32_t { ITEM_PARTS, ITEM_GRADE, ITEM_SALE, ITEM_EXP };

// The filters that the player has chosen beside a list of equipment.
class ItemFilter {
 public:
  void Add(SellPage_SlotType type, std::int32_t value) { values[type].insert(value); }
  void Remove(SellPage_SlotType type, std::int32_t value) { values[type].erase(value); }
  void Clear() { values.clear(); }
  bool IsEmpty() const;
  // An item for ITEM_SALE or ITEM_EXP matches even if its part and grade don't.
  bool Matches(const CommonClass::ItemInfo& item) const;

 private:
  std::set<std::int32_t> Of(SellPage_SlotType type) const;

  std::map<SellPage_SlotType, std::set<std::int32_t>> values;
};
