/*
 * Answers look-ups and counts from the bag, which is divided into one shelf per category. With a
 * table id, a search goes straight to one shelf; with only a unique id, quest or kind, it goes
 * through the shelves in turn. A missing category acts as an empty shelf, so callers needn't check
 * for it. The bag's size and last count are kept in the current hero's status in UserInfo, not
 * here.
 */
#include "player/items/game_item.h"

#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"

COMPONENT(GameItem);

namespace {

using Item = GameItem::Item;

// Each flag only leaves items out: with both false, every item counts. Worn means the record's own
// `isEquip` flag here; the sets aren't searched.
bool Counts(const Item& item, bool ignoreWorn, bool ignoreLocked) {
  return !(ignoreWorn && item.isEquip) && !(ignoreLocked && item.GetLock());
}

int CountWhere(const ItemShelf& shelf, auto matches) {
  return static_cast<int>(
      std::ranges::count_if(shelf.Items(), [&](const auto& item) { return matches(*item); }));
}

// Passing in the result of an earlier call appends to it, so one list can be collected over
// several shelves.
SharedItems Select(const ItemShelf& shelf, auto matches, SharedItems found = {}) {
  for (const SharedItem& item : shelf.Items()) {
    if (matches(*item)) found.push_back(item);
  }
  return found;
}

} // namespace

const ItemShelf& GameItem::Shelf(std::optional<ItemCategory> category) const {
  static const ItemShelf empty;
  // Items without a category, such as currencies, take the same path as a category with no shelf.
  const auto shelf = category ? categoryItems.find(*category) : categoryItems.end();
  return shelf == categoryItems.end() ? empty : shelf->second;
}

SharedItem GameItem::GetInventoryItem(std::int64_t uniqueId) const {
  // Zero stands for no item, so a stored record with that id is never returned.
  if (uniqueId == 0) return nullptr;
  SharedItem stack;
  for (const auto& [category, shelf] : categoryItems) {
    const SharedItem item = shelf.Find(uniqueId);
    // Equal ids mean a stack, which is only remembered while the search goes on. If stack 500 is
    // found first and a piece with unique id 500 and table id 7 later, the piece is returned. The
    // stack is returned only if no such piece turns up.
    if (item && item->GetTableID() != uniqueId) return item;
    if (item) stack = item;
  }
  return stack;
}

SharedItem GameItem::GetInventoryItem(std::int64_t uniqueId, std::int32_t tableId) const {
  const ProductType type = GetItemType_ProductType(tableId);
  // Without a product type there is no shelf to search, so an unknown table id gives null even if
  // the unique id is in the bag.
  return type == ProductType::MAX ? nullptr : GetInventoryItem(type, uniqueId, tableId);
}

SharedItem GameItem::GetInventoryItem(ProductType type, std::int64_t uniqueId, std::int32_t tableId) const {
  return uniqueId == 0 ? nullptr : Shelf(GetCategory(type, tableId)).Find(uniqueId);
}

SharedItem GameItem::GetInventoryItem_QuestID(std::int32_t questId) const {
  if (questId == 0) return nullptr;
  for (const auto& [category, shelf] : categoryItems) {
    for (const SharedItem& item : shelf.Items()) {
      if (item->questID == questId && item->GetUniqueID() != 0) return item;
    }
  }
  return nullptr;
}

SharedItems GameItem::GetFindItem_Category(ItemCategory category) const {
  const auto& items = Shelf(category).Items();
  return {items.begin(), items.end()};
}

SharedItems GameItem::GetFindItems_Kind(ItemCategory category, ItemKind kind) const {
  return Select(Shelf(category), [&](const Item& item) { return item.item_kind == kind; });
}

SharedItems GameItem::GetFindItems_Kind(ItemKind kind, bool ignoreWorn) const {
  const auto matches = [&](const Item& item) {
    return item.item_kind == kind && Counts(item, ignoreWorn, false);
  };
  SharedItems found;
  for (const auto& [category, shelf] : categoryItems) found = Select(shelf, matches, std::move(found));
  return found;
}

SharedItems GameItem::GetFindItemsFromTableID(std::int32_t tableId) const {
  SharedItems found;
  for (const auto& [category, shelf] : categoryItems) {
    std::ranges::copy(shelf.WithTableId(tableId), std::back_inserter(found));
  }
  return found;
}

int GameItem::GetCategoryItemCount(ItemCategory category, CountRule rule) const {
  return CountWhere(Shelf(category), [&](const Item& item) {
    return !rule.ignoresWorn || Counts(item, true, rule.ignoresLocked);
  });
}

int GameItem::GetInventoryAllItemCount() const {
  std::size_t count = 0;
  for (const auto& [category, shelf] : categoryItems) count += shelf.Items().size();
  return static_cast<int>(count);
}

int GameItem::GetItemCount(ProductType type, std::int32_t tableId, CountRule rule) const {
  int amount = 0;
  for (const SharedItem& item : Shelf(GetCategory(type, tableId)).WithTableId(tableId)) {
    if (Counts(*item, rule.ignoresWorn, rule.ignoresLocked)) amount += item->GetAmount();
  }
  return amount;
}

int GameItem::GetItemAmount_UniqueID(std::int64_t uniqueId) const {
  // The id may be a stack's table id or the unique id of an equipment item. If the tables list it as a stack,
  // count the stack.
  const auto row = static_cast<std::int32_t>(uniqueId);
  // An id that doesn't survive the cast to 32 bits can't be a table id. For example, 4294967297
  // becomes 1, which differs, so it is searched for as a unique id only.
  const ProductType type = row == uniqueId ? GetItemType_ProductType(row) : ProductType::MAX;
  const bool isStack = type == ProductType::MaterialItem || type == ProductType::UpgradeItem;
  const SharedItem item = isStack ? GetInventoryItem(type, row, row) : GetInventoryItem(uniqueId);
  return item ? item->GetAmount() : 0;
}

int GameItem::GetMaxInvenSize() const {
  return UserInfo::instance().GetCurrentCharacterStatus().MaxInvenSize;
}

void GameItem::SetMaxInvenSize(int size) {
  UserInfo::instance().GetCurrentCharacterStatus().MaxInvenSize = size;
}

int GameItem::GetCurInvenItemAmount() {
  // Also stores the fresh count in the hero's status, which is why this getter isn't const.
  return UserInfo::instance().GetCurrentCharacterStatus().CurrentInvenSize = GetInventoryAllItemCount();
}

int GameItem::GetInvenSizePercent() {
  const int count = GetCurInvenItemAmount();
  const int size = GetMaxInvenSize();
  // A size below 1 counts as full, which also avoids dividing by zero.
  if (size < 1) return 100;
  const float ratio = static_cast<float>(count) / static_cast<float>(size);
  // The cast drops fractions, so 1 item in 200 slots would give 0. The lower bound raises that to
  // 1, and only an empty bag shows 0. An overfull bag, such as 250 items in 200 slots, stays at
  // 100.
  return std::clamp(static_cast<int>(ratio * 100), count > 0 ? 1 : 0, 100);
}

void GameItem::KeepLock(std::int64_t uniqueId, bool isLocked) {
  // Changes the shared record in place. The notification is sent even if the item isn't in the
  // bag.
  if (const SharedItem item = GetInventoryItem(uniqueId)) item->SetLock(isLocked);
  NotifyChanged(Change::Bag);
}
