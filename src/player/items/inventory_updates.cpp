/*
 * Changes what the player's bag holds: it stores items on the shelf of their category, takes them
 * off again, and rebuilds a whole group of shelves from a server list. Callers that pass no
 * category get one from CategoryOf, and items without a category are ignored. Single removals end
 * in TakeOut, which also clears marks and equipment sets, while the Clear methods for one group go
 * through RemoveWhere, which only empties shelves. The Init methods clear their group first,
 * refill it without marking items as new, and then call DropStaleMarks. The flag storeDropped
 * links storing with ClearInventoryItemData.
 */
#include "core/helpers/log_mgr.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using Item = GameItem::Item;

// Relies on GetCategory_equipType returning an empty list for categories that hold no equipment.
bool HoldsEquipment(ItemCategory category) {
  return !GameItem::GetCategory_equipType(category).empty();
}

bool IsStack(const Item& item) {
  return item.GetProductType() != ProductType::Equip && item.GetProductType() != ProductType::SecretBook;
}

// Gives no category for a null item or for a table id without a row, and the callers then skip the
// item.
std::optional<ItemCategory> CategoryOf(const SharedItem& item) {
  if (!item) return {};
  // This check comes before the table lookup, because a stack with an unlocked token belongs on a
  // shelf of its own and not in its table's category.
  if (!IsStack(*item) && item->GetNftItemState() == Item::NftItemState::UnlockedNftItem)
    return ItemCategory::UNLOCKED_NFT;
  return GameItem::GetCategory(item->GetProductType(), item->GetTableID());
}

void LogAdded(ItemCategory category, const Item& item) {
  // Leaving early saves the name lookups below when the log wouldn't write them.
  if (!LogMgr::Writes(LogEnum::Inventory, eSHOW_LOG_LEVEL::ALL)) return;
  LogMgr::Log(LogEnum::Inventory, "GameItem.AddInventoryItemData");
  LogMgr::Log(LogEnum::Inventory,
              " ItemName : {} ItemCategory : {} ItemKind : {} ProductType : {} itemID : {} itemAmount : {}"
              " tableID : {} level : {} isEquip : {}",
              GameItem::GetItemName(item.GetProductType(), item.GetTableID()), NameOf(category),
              NameOf(item.item_kind), NameOf(item.GetProductType()), item.GetUniqueID(), item.GetAmount(),
              item.GetTableID(), item.GetLevel(), item.isEquip ? "True" : "False");
}

template <class Record>
void AddAsNew(GameItem& inventory, const std::vector<Record>& records, SharedItems* shown) {
  for (const Record& record : records) {
    const SharedItem item = MakeItem(record);
    inventory.AddInventoryItemData(item, true);
    if (shown) shown->push_back(item);
  }
}

} // namespace

// Stores the item as the new state of its id, so the amount of a stack is a total here.
// AddInventoryItemData_InsertAmount treats it as a gain instead.
void GameItem::AddInventoryItemData(ItemCategory category, SharedItem item, bool isNew) {
  if (!item) return;
  LogAdded(category, *item);
  // Currencies are logged but not kept on a shelf.
  if (item->item_kind == ItemKind::GOODS) return;
  // Lets the next ClearInventoryItemData clear the shelves again.
  storeDropped = false;
  ItemShelf& shelf = categoryItems[category];
  // A total below 1 means that the stack is used up. Pieces and books don't get here, since their
  // amount is 1.
  if (item->GetAmount() < 1) return RemoveInventoryItemData(item);

  // Has to be asked before Put, after which the id would be found in any case.
  const bool replaces = shelf.Find(item->GetUniqueID()) != nullptr;
  shelf.Put(item);
  // A piece or book that is sent again under a known id isn't marked a second time, but a stack is
  // marked with each addition.
  if (isNew && (!replaces || IsStack(*item))) AddNewItem(category, item);
  NotifyChanged(Change::Bag);
}

void GameItem::AddInventoryItemData(SharedItem item, bool isNew) {
  if (const auto category = CategoryOf(item)) AddInventoryItemData(*category, std::move(item), isNew);
}

void GameItem::AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces, SharedItems* shown) {
  AddAsNew(*this, pieces, shown);
}

void GameItem::AddInventoryItemData(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books,
                                    SharedItems* shown) {
  AddAsNew(*this, books, shown);
}

// Only fills the list to show. Unlike the overloads for pieces and books, it doesn't store
// anything in the bag.
void GameItem::AddInventoryItemData(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                                    SharedItems* shown) {
  if (!shown) return;
  for (const auto& stack : stacks) shown->push_back(MakeItem(stack));
}

// The list to show is ordered by type: pieces first, then stacks, then books.
SharedItems GameItem::AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces,
                                           const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                                           const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books) {
  SharedItems shown;
  AddInventoryItemData(pieces, &shown);
  AddInventoryItemData(stacks, &shown);
  AddInventoryItemData(books, &shown);
  return shown;
}

void GameItem::AddInventoryItemData_InsertAmount(ItemCategory category, SharedItem item, bool isNew) {
  if (!item) return;
  if (item->GetUniqueID() == 0) return LogMgr::LogWarning(LogEnum::Default, "Add Item DB Idx == 0");
  if (item->item_kind == ItemKind::GOODS) return;
  storeDropped = false;
  NotifyChanged(Change::Bag);

  ItemShelf& shelf = categoryItems[category];
  // A known id is changed in place and gets no new mark. For a piece or book this changes nothing,
  // since SetAmount ignores it and its amount stays 1.
  if (const SharedItem stored = shelf.Find(item->GetUniqueID())) {
    constexpr std::int64_t most = std::numeric_limits<std::int32_t>::max();
    // The sum is formed in 64 bits, so 2,000,000,000 plus 500,000,000 doesn't overflow but is cut
    // to 2,147,483,647 below. A stack of 3 that gains -5 ends at 0 and is removed.
    const std::int64_t sum = std::int64_t{stored->GetAmount()} + item->GetAmount();
    stored->SetAmount(static_cast<std::int32_t>(std::clamp<std::int64_t>(sum, 0, most)));
    if (stored->GetAmount() < 1) RemoveInventoryItemData(item);
    return;
  }
  shelf.Put(item);
  if (isNew) AddNewItem(item);
}

void GameItem::AddInventoryItemData_InsertAmount(SharedItem item, bool isNew) {
  if (const auto category = CategoryOf(item))
    AddInventoryItemData_InsertAmount(*category, std::move(item), isNew);
}

void GameItem::ClearInventoryItemData() {
  // The exchange sets the flag and returns its old value, so repeated calls do nothing until an
  // item is stored again.
  if (!std::exchange(storeDropped, true)) categoryItems.clear();
}

// Expects an item that is on the shelf of that category. The marks and the equipment set go first,
// so nothing refers to the id once it has left the shelf.
void GameItem::TakeOut(ItemCategory category, const Item& stored) {
  const std::int64_t id = stored.GetUniqueID();
  // An unlocked token is stored and marked in a category of its own.
  for (const ItemCategory marked : {category, stored.item_category})
    RemoveNewItem(marked, stored.item_kind, id);
  // Only equipment can be in a set, and -1 stands for none.
  if (const int set = stored.equip_item ? GetEquipItem_SlotNum(id) : -1; set != -1)
    RemoveQuickEquipItem(set, id);
  categoryItems[category].Remove(id);
  NotifyChanged(Change::Bag);
}

// Uses the given item only for its id and works on the stored one. If the shelf doesn't have that
// id, nothing changes and no change is reported.
void GameItem::RemoveInventoryItemData(ItemCategory category, SharedItem item) {
  const SharedItem stored = item ? Shelf(category).Find(item->GetUniqueID()) : nullptr;
  if (stored) TakeOut(category, *stored);
}

void GameItem::RemoveInventoryItemData(SharedItem item) {
  if (const auto category = CategoryOf(item)) RemoveInventoryItemData(*category, std::move(item));
}

void GameItem::RemoveInventoryItemData(std::int64_t uniqueId) {
  RemoveInventoryItemData_GetItemClass(uniqueId);
}

std::string GameItem::RemoveInventoryItemData_GetName(std::int64_t uniqueId) {
  const SharedItem item = RemoveInventoryItemData_GetItemClass(uniqueId);
  // The name can still be looked up after the removal, because it comes from the tables and not
  // from the bag.
  return item ? GetItemName(GetItemType_ProductType(item->GetTableID()), item->GetTableID()) : "";
}

SharedItem GameItem::RemoveInventoryItemData_GetItemClass(std::int64_t uniqueId) {
  const SharedItem stored = GetInventoryItem(uniqueId);
  // Falls back to the category noted in the item when the tables have no row for it.
  if (stored) TakeOut(CategoryOf(stored).value_or(stored->item_category), *stored);
  return stored;
}

// Reports one change for the whole batch. It leaves new marks and equipment sets alone, so callers
// have to tidy those themselves. Emptied shelves stay in the map, which keeps the outer loop
// valid.
void GameItem::RemoveWhere(const std::function<bool(ItemCategory, const Item&)>& goes) {
  for (const auto& [category, shelf] : categoryItems) {
    for (const SharedItem& item : GetFindItem_Category(category)) {
      if (goes(category, *item)) categoryItems.at(category).Remove(item->GetUniqueID());
    }
  }
  NotifyChanged(Change::Bag);
}

void GameItem::ClearEquipItemList() {
  RemoveWhere([](ItemCategory category, const Item&) { return HoldsEquipment(category); });
}

// The conditions of this method, ClearEquipItemList and ClearSkillBookList don't overlap and
// together cover all items, so each Init method can replace its own group without touching the
// other two.
void GameItem::ClearCostItemList() {
  RemoveWhere([](ItemCategory category, const Item& item) {
    return !HoldsEquipment(category) && item.item_kind != ItemKind::SKILL_BOOK;
  });
}

void GameItem::ClearSkillBookList() {
  RemoveWhere([](ItemCategory category, const Item& item) {
    return !HoldsEquipment(category) && item.item_kind == ItemKind::SKILL_BOOK;
  });
}

void GameItem::InitEquipItemList(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces) {
  ClearEquipItemList();
  // The sets have to be empty before the loop fills them from the list.
  ClearQuickEquipItemData();
  UserInfo::instance().GetCurrentCharacterStatus().ClearCharacterEquipList();
  for (const auto& piece : pieces) {
    const SharedItem item = MakeItem(piece);
    // A set number of 0 means that the piece isn't worn in a set.
    if (piece.equipSet != 0) SetQuickEquipItemData(piece.equipSet, item);
    // The list tells what the player already owns, so nothing in it is marked as new.
    AddInventoryItemData(item, false);
  }
  // Comes after the refill, when the bag holds the items that marks may refer to.
  DropStaleMarks();
  SendRequest(Request_Inven_Equip_RestoreBox_List(WorldMap_CM_Protocol::CM_INVEN_EQUIP_RESTOREBOX_LIST));
}

void GameItem::InitCostItemList(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks) {
  ClearCostItemList();
  for (const auto& stack : stacks) AddInventoryItemData(MakeItem(stack), false);
  DropStaleMarks();
}

void GameItem::InitSkillBookList(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books) {
  ClearSkillBookList();
  for (const auto& book : books) AddInventoryItemData(MakeItem(book), false);
  DropStaleMarks();
}
