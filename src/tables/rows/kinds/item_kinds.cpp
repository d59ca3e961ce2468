/*
 * Finds the kind of an item by the first range whose upper bound is above its id. The bounds are
 * exclusive and must ascend: 7999 is Gacha, 8000 already MAX.
 */
#include "tables/rows/kinds/item_kinds.h"

#include "protocol/items/item_records.h"

ProductType ProductTypeById(std::int32_t tableId) {
  using enum ProductType;
  static constexpr struct {
    std::int32_t below;
    ProductType type;
  } ranges[] = {
      {100, MAX},
      {8'000, Gacha},
      {10'000, MAX},
      {100'000, ShopItem},
      {1'000'000, Equip},
      {2'000'000, SecretBook},
      {8'000'000, MAX},
      {40'000'000, Equip},
      {50'000'000, UpgradeItem},
      {51'000'000, Goods},
      {60'000'000, MaterialItem},
  };
  for (const auto& [below, type] : ranges) {
    if (tableId < below) return type;
  }
  return MAX;
}
