#pragma once
#include <cstdint>
#include <memory>
#include <utility>

#include "protocol/items/item_records.h"

struct StatV {
  std::int32_t ID = 0;
  float Value = 0;
};

// Something that is only counted.
struct BaseItem {
  std::int32_t Type = 0; // a ProductType
  std::int32_t ID = 0;
  std::int32_t Value = 0; // how many
};

struct SecretBook : BaseItem {
  SecretBook() { Type = static_cast<std::int32_t>(ProductType::SecretBook); }
};

// A piece of equipment.
struct BaseEquipItem {
  std::int64_t ID = 0;
  std::int32_t ItemID = 0;
  std::int32_t ItemLevel = 0;
  std::int32_t enchant_level = 0;
  std::int32_t EquipType = 0; // the part it is worn on
  std::shared_ptr<StatV> MainAbility; // none until it has been worked out
};

namespace CommonClass {

// An entry of the inventory: one of the three.
struct ItemInfo {
  ItemInfo() = default;
  explicit ItemInfo(std::shared_ptr<BaseEquipItem> item) : equip_item(std::move(item)) {}
  explicit ItemInfo(std::shared_ptr<BaseItem> item) : base_item(std::move(item)) {}
  explicit ItemInfo(std::shared_ptr<SecretBook> book) : skill_book(std::move(book)) {}

  std::shared_ptr<BaseItem> base_item;
  std::shared_ptr<SecretBook> skill_book;
  std::shared_ptr<BaseEquipItem> equip_item;
};

} // namespace CommonClass
