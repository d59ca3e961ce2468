/*
 * Decides whether an item is known by its unique id or its table id, and asks the bag with that id
 * whether the item is marked as new.
 */
#include "player/items/item_identity.h"

#include "player/items/game_item.h"
#include "player/items/item_info.h"

bool IsUnique(ProductType type) {
  return type == ProductType::Equip || type == ProductType::SecretBook;
}

bool IsUnique(const CommonClass::ItemInfo& item) {
  return IsUnique(item.GetProductType());
}

std::int64_t IdentityOf(const CommonClass::ItemInfo& item) {
  return IsUnique(item) ? item.GetUniqueID() : item.GetTableID();
}

bool IsMarkedNew(const CommonClass::ItemInfo& item) {
  return GameItem::instance->CheckNewItem_Kind(item.item_kind, IdentityOf(item));
}
