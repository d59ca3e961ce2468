/*
 * Remembers which items are marked as new, as sets of ids grouped by category and kind. The
 * overloads for items, equipment, stacks and books work out these keys and pass them to the first
 * `AddNewItem`, which stores the mark and notifies. Removing or clearing marks sends no
 * notification; only `DropStaleMarks` does so itself.
 */
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"

// Gives an empty map for a category without marks, so that reading never adds an entry.
const GameItem::MarksByKind& GameItem::MarksOf(ItemCategory category) const {
  static const MarksByKind none;
  const auto marks = newItemIds.find(category);
  return marks == newItemIds.end() ? none : marks->second;
}

void GameItem::AddNewItem(ItemCategory category, ItemKind kind, std::int64_t id) {
  // `insert` reports false for an id that is already marked, so repeated calls don't notify again.
  // `GOODS` is tested first, before `operator[]` could create entries for it.
  if (kind == ItemKind::GOODS || !newItemIds[category][kind].insert(id).second) return;
  for (const Change what : {Change::NewItem, Change::Bag}) NotifyChanged(what);
}

void GameItem::AddNewItem(ItemCategory category, const SharedItem& item) {
  if (item) AddNewItem(category, item->item_kind, item->GetUniqueID());
}

void GameItem::AddNewItem(const SharedItem& item) {
  if (item) AddNewItem(item->item_category, item);
}

// `ItemID` only helps to find the category; the mark is stored under `ID`.
void GameItem::AddNewItem(const BaseEquipItem& piece) {
  const ItemKind kind{piece.EquipType};
  AddNewItem(GetItemCategory(kind, piece.ItemID), kind, piece.ID);
}

void GameItem::AddNewItem(const BaseItem& stack) {
  const ProductType type{stack.Type};
  // Unique types are left out here, because this overload marks by the stack's `ID`, which is a
  // table id and not that of a single piece.
  if (IsUnique(type)) return;
  const ItemKind kind = GetItemKind(type, stack.ID);
  // Don't ask for the category by kind: some kinds have none, and the mark would stay on the bag forever.
  if (const auto category = GetCategory(type, stack.ID)) AddNewItem(*category, kind, stack.ID);
}

void GameItem::AddNewItem_SkillBook(const SecretBook& book) {
  const ItemKind kind = GetItemKind(ProductType{book.Type}, book.ID);
  AddNewItem(GetItemCategory(kind, book.ID), kind, book.UniqueID);
}

void GameItem::RemoveNewItem(ItemCategory category, ItemKind kind, std::int64_t id) {
  // Checking first means that `operator[]` finds existing entries and creates none. The set stays
  // in place even when its last id goes, and then counts as 0.
  if (CheckNewItem(category, kind, id)) newItemIds[category][kind].erase(id);
}

bool GameItem::CheckNewItem(ItemCategory category, ItemKind kind, std::int64_t id) const {
  const MarksByKind& marks = MarksOf(category);
  return marks.contains(kind) && marks.at(kind).contains(id);
}

// For callers that don't know the category: it looks for the kind and id in each one.
bool GameItem::CheckNewItem_Kind(ItemKind kind, std::int64_t id) const {
  return std::ranges::any_of(newItemIds,
                             [&](const auto& marks) { return CheckNewItem(marks.first, kind, id); });
}

bool GameItem::CheckNewCategory(ItemCategory category) const {
  return GetNewItemCount_Category(category) > 0;
}

int GameItem::GetNewItemCount_Category(ItemCategory category) const {
  std::size_t count = 0;
  for (const auto& [kind, ids] : MarksOf(category)) count += ids.size();
  return static_cast<int>(count);
}

int GameItem::GetNewItemCount_All() const {
  int count = 0;
  for (const auto& [category, marks] : newItemIds) count += GetNewItemCount_Category(category);
  return count;
}

// Empties the category but keeps its entry. `ClearNewItemCount_All` relies on this, since it calls
// this method while iterating over the same map.
void GameItem::ClearNewItemCount(ItemCategory category) {
  if (newItemIds.contains(category)) newItemIds[category].clear();
}

void GameItem::ClearNewItemCount_All() {
  for (const auto& [category, marks] : newItemIds) ClearNewItemCount(category);
}

// Drops the marks whose id `GetInventoryItem` no longer finds. Only the innermost sets shrink, so
// both loops stay valid. The bag is notified once at the end, even if no mark was dropped.
void GameItem::DropStaleMarks() {
  for (const auto& [category, marks] : newItemIds) {
    for (const auto& [kind, ids] : marks)
      std::erase_if(newItemIds.at(category).at(kind),
                    [this](std::int64_t id) { return !GetInventoryItem(id); });
  }
  NotifyChanged(Change::Bag);
}
