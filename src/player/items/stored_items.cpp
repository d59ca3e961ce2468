/*
 * Keeps the account's stored items in one list per category. Init() rebuilds the lists from the
 * server's message through AddStorageItemData(), which also takes single changes and hands amounts
 * below 1 to RemoveStorageItemData(). Both find an existing entry through the same comparison, so
 * an item has one entry in its category's list. The getters search or count these lists.
 */
#include "player/items/stored_items.h"

#include "core/helpers/log_mgr.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "protocol/items/account_storage.h"

using CommonClass::ItemInfo;

namespace {

// A unique item never matches a stack, even if IdentityOf() gives the same value for both.
bool IsSame(const ItemInfo& left, const ItemInfo& right) {
  return IsUnique(left) == IsUnique(right) && IdentityOf(left) == IdentityOf(right);
}

auto Find(SharedItems& items, const ItemInfo& item) {
  return std::ranges::find_if(items, [&item](const SharedItem& other) { return IsSame(*other, item); });
}

} // namespace

void StoredItems::Init(const Receive_Awarehouse_Item_Info& contents) {
  // The message holds the whole storage, so whatever it no longer lists must go first.
  categoryItems.clear();
  for (const auto& piece : contents.listEquipItems) AddStorageItemData(MakeItem(piece));
  for (const auto& stack : contents.listCountItems) AddStorageItemData(MakeItem(stack));
  for (const auto& book : contents.listSkillBookItems) AddStorageItemData(MakeItem(book));
  StorageGold = static_cast<std::int64_t>(contents.nAwarhouseGold);
  MaxStorageSize = contents.nAwrehouseSize;
}

void StoredItems::AddStorageItemData(const SharedItem& item) {
  const auto category = GameItem::GetCategory(item->GetProductType(), item->GetTableID());
  // Items without a category and goods are ignored without a warning.
  if (!category || item->item_kind == ItemKind::GOODS) return;
  // This check comes before the amount, so a record with id 0 can't remove anything, even if its
  // amount is 0.
  if (item->GetUniqueID() == 0) return LogMgr::LogWarning(LogEnum::Default, "Add Item DB Idx == 0");
  // Removal needs only the item's identity, so the record may be a different object from the
  // stored one.
  if (item->GetAmount() < 1) return RemoveStorageItemData(*item);
  SharedItems& items = categoryItems[*category];
  const auto same = Find(items, *item);
  if (same == items.end()) return items.push_back(item);
  *same = item;
}

// Looks through each category and erases at most one entry in each. An unknown item changes
// nothing, and a list that becomes empty stays in the map.
void StoredItems::RemoveStorageItemData(const ItemInfo& item) {
  for (auto& [category, items] : categoryItems) {
    const auto same = Find(items, item);
    if (same != items.end()) items.erase(same);
  }
}

SharedItem StoredItems::GetStorageItem(std::int64_t uniqueId) const {
  for (const auto& [category, items] : categoryItems) {
    for (const SharedItem& item : items) {
      if (IsUnique(*item) && item->GetUniqueID() == uniqueId) return item;
    }
  }
  return nullptr;
}

// Returns the amount of the first stack with this table id, not a sum over several. Unique items
// are skipped, and 0 means that there is no such stack.
int StoredItems::GetStorageItemAmount(std::int32_t tableId) const {
  for (const auto& [category, items] : categoryItems) {
    for (const SharedItem& item : items) {
      if (!IsUnique(*item) && item->GetTableID() == tableId) return item->GetAmount();
    }
  }
  return 0;
}

const SharedItems& StoredItems::GetCategoryStorageItems(ItemCategory category) const {
  // The function returns a reference, so the empty list has to outlive the call.
  static const SharedItems none;
  const auto items = categoryItems.find(category);
  return items == categoryItems.end() ? none : items->second;
}

// Counts entries, not amounts: a stack of 500 and one sword make 2. IsFull() compares this number
// with the storage's size.
int StoredItems::GetCurStorageCount() const {
  std::size_t count = 0;
  for (const auto& [category, items] : categoryItems) count += items.size();
  return static_cast<int>(count);
}
