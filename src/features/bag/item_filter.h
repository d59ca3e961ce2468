#pragma once
#include <cstdint>
#include <map>
#include <set>

namespace CommonClass {
struct ItemInfo;
}

// By what the bag is searched: the part, the grade, or what is only there to be sold or fed to other pieces.
enum class SellPage_SlotType : std::int32_t { ITEM_PARTS, ITEM_GRADE, ITEM_SALE, ITEM_EXP };

// The filters beside a list of pieces that the player has chosen.
class ItemFilter {
 public:
  void Add(SellPage_SlotType type, std::int32_t value) { values[type].insert(value); }
  void Remove(SellPage_SlotType type, std::int32_t value) { values[type].erase(value); }
  void Clear() { values.clear(); }
  bool IsEmpty() const;
  // What is only there to be sold or fed needs neither part nor grade.
  bool Matches(const CommonClass::ItemInfo& item) const;

 private:
  std::set<std::int32_t> Of(SellPage_SlotType type) const;

  std::map<SellPage_SlotType, std::set<std::int32_t>> values;
};
