/*
 * Stores numbered equipment sets as lists of unique and table ids, and keeps the `isEquip` flag of
 * the bag's records in step with them. The sets hold no records: queries look the ids up in the
 * bag, and pieces that aren't there are left out. Equipping or removing a single piece also passes
 * the change to UserInfo. Private helpers change list and flag together, so changes to a set
 * should go through them.
 */
#include <charconv>

#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"

namespace {

// -1 means that nothing matches. PutInSet then appends, and TakeFromSet does nothing.
int IndexWhere(const std::vector<QuickEquipInfo>& pieces, auto matches) {
  const auto found = std::ranges::find_if(pieces, matches);
  return found == pieces.end() ? -1 : static_cast<int>(found - pieces.begin());
}

int IndexOf(const std::vector<QuickEquipInfo>& pieces, std::int64_t uniqueId) {
  return IndexWhere(pieces, [&](const QuickEquipInfo& piece) { return piece.unique_id == uniqueId; });
}

// The rarity of a costume is only known from the last two digits of its background's name.
int BackgroundGrade(std::string_view sprite) {
  // The parse must reach the end of the name, so both characters have to belong to the number. A
  // name ending in "05" gives 5. One ending in "5a" stops the parser early and gives 0, as does a
  // name shorter than two characters.
  const char* end = sprite.data() + sprite.size();
  int grade = 0;
  return sprite.size() >= 2 && std::from_chars(end - 2, end, grade).ptr == end ? grade : 0;
}

} // namespace

const GameItem::EquipmentSet& GameItem::PiecesOf(std::int32_t set) const {
  // A shared empty list lets const queries return a reference for an unknown set without adding
  // that set to the map.
  static const EquipmentSet empty;
  const auto pieces = quickEquipData.find(set);
  return pieces == quickEquipData.end() ? empty : pieces->second;
}

void GameItem::SetInventoryItem_EquipInfo(std::int64_t uniqueId, bool worn) {
  const SharedItem item = GetInventoryItem(uniqueId);
  if (!item) return;
  // The record is shared, so everyone who holds this pointer sees the new flag. An item that isn't
  // in the bag changes nothing and sends no notification.
  item->isEquip = worn;
  NotifyChanged(Change::Bag);
}

void GameItem::SetWorn(std::int32_t set, bool worn) {
  for (const QuickEquipInfo& piece : PiecesOf(set)) SetInventoryItem_EquipInfo(piece.unique_id, worn);
}

void GameItem::PutInSet(std::int32_t set, int index, QuickEquipInfo piece) {
  if (index < 0) {
    quickEquipData[set].push_back(piece);
  } else {
    // `std::exchange` stores the new piece and hands back the old one, whose flag is cleared here.
    // The new piece must be flagged afterwards: if the same item is equipped again, both ids are
    // equal, and the reverse order would leave it marked as not worn.
    SetInventoryItem_EquipInfo(std::exchange(quickEquipData[set][index], piece).unique_id, false);
  }
  SetInventoryItem_EquipInfo(piece.unique_id, true);
}

void GameItem::TakeFromSet(std::int32_t set, int index) {
  if (index < 0) return;
  // The flag has to be cleared first, because the id is read from the entry that is erased below.
  SetInventoryItem_EquipInfo(PiecesOf(set)[index].unique_id, false);
  EquipmentSet& pieces = quickEquipData[set];
  pieces.erase(pieces.begin() + index);
}

void GameItem::SetQuickEquipItemData(std::int32_t set, SharedItem piece) {
  if (!piece) return;
  // This flags the record that was passed in. PutInSet finds the bag's record by its unique id and
  // flags that one, which may be a different object.
  piece->isEquip = true;
  RemoveNewItem(piece->item_category, piece->item_kind, piece->GetUniqueID());
  PutInSet(set, GetQuickEquipItem_EquipIndex(set, piece->item_kind),
           {piece->GetUniqueID(), piece->GetTableID()});
  UserInfo::instance().UpdateUserInfoEquipInfo_Equip(set, piece);
}

void GameItem::RemoveQuickEquipItem(std::int32_t set, std::int64_t uniqueId) {
  UserInfo::instance().UpdateUserInfoEquipInfo_UnEquip(set, uniqueId);
  TakeFromSet(set, GetQuickEquipItem_EquipIndex(set, uniqueId));
}

void GameItem::RemoveQuickEquipItem_PartType(std::int32_t set, ItemKind part) {
  UserInfo::instance().UpdateUserInfoEquipInfo_UnEquip(set, part);
  TakeFromSet(set, GetQuickEquipItem_EquipIndex(set, part));
}

void GameItem::ClearQuickEquipItemData() {
  // Clearing a set empties its list but neither adds nor removes a key, so the loop over the map
  // stays valid.
  for (const auto& [set, pieces] : quickEquipData) ClearQuickEquipItemData(set);
}

void GameItem::ClearQuickEquipItemData(std::int32_t set) {
  // The flags come first, since the ids of the worn pieces are read from the list that is emptied
  // next.
  SetWorn(set, false);
  if (quickEquipData.contains(set)) quickEquipData[set].clear();
}

bool GameItem::IsWorn(const Item& item) const {
  // Only equipment is looked up in the sets. A stack's unique id is its table id, which may equal
  // the unique id of a worn piece, so a stack would otherwise seem to be worn.
  return item.isEquip || (item.equip_item && GetEquipItem_SlotNum(item.GetUniqueID()) != -1);
}

// If several sets contain the item, the one whose key was added first wins.
std::int32_t GameItem::GetEquipItem_SlotNum(std::int64_t uniqueId) const {
  for (const auto& [set, pieces] : quickEquipData) {
    if (IndexOf(pieces, uniqueId) >= 0) return set;
  }
  return -1;
}

// A set doesn't store kinds, so the kind comes from the bag's record, found with the help of the
// table id. A piece without a record never matches. The index operator creates an empty set for a
// new number, which is why this function can't be const.
int GameItem::GetQuickEquipItem_EquipIndex(std::int32_t set, ItemKind part) {
  return IndexWhere(quickEquipData[set], [&](const QuickEquipInfo& piece) {
    const SharedItem stored = GetInventoryItem(piece.unique_id, piece.table_id);
    return stored && stored->item_kind == part;
  });
}

int GameItem::GetQuickEquipItem_EquipIndex(std::int32_t set, std::int64_t uniqueId) {
  return IndexOf(quickEquipData[set], uniqueId);
}

SharedItems GameItem::GetQuickEquipList(std::int32_t set) const {
  SharedItems pieces;
  for (const QuickEquipInfo& piece : PiecesOf(set)) {
    if (SharedItem stored = GetInventoryItem(piece.unique_id)) pieces.push_back(std::move(stored));
  }
  return pieces;
}

SharedItem GameItem::GetQuickEquipItemData(std::int32_t set, ItemKind part) {
  const int index = GetQuickEquipItem_EquipIndex(set, part);
  return index < 0 ? nullptr : GetInventoryItem(PiecesOf(set)[index].unique_id);
}

SharedItem GameItem::GetQuickEquipItemData(std::int32_t set, std::int64_t uniqueId) const {
  return IndexOf(PiecesOf(set), uniqueId) < 0 ? nullptr : GetInventoryItem(uniqueId);
}

SharedItem GameItem::GetQuickEquipItemData(std::int64_t uniqueId) const {
  // For an item in no set, the slot is -1. No pieces are found under that number unless a set is
  // stored with it, so the result is null.
  return GetQuickEquipItemData(GetEquipItem_SlotNum(uniqueId), uniqueId);
}

std::vector<ItemKind> GameItem::GetSetItemInfos(std::int32_t set, std::int32_t setItemId) const {
  std::vector<ItemKind> parts;
  for (const SharedItem& piece : GetQuickEquipList(set)) {
    if (piece->set_item_id == setItemId) parts.push_back(piece->item_kind);
  }
  return parts;
}

bool GameItem::IsEquipEpicCostumeWeapon() const {
  constexpr int rarestLooks = 5; // lowest grade of the rarest looks
  // Works from the table rows alone, so the costume needn't be in the bag. A piece without a row
  // doesn't count.
  return std::ranges::any_of(PiecesOf(costumeSet), [](const QuickEquipInfo& piece) {
    const auto* row = EquipmentRow(piece.table_id);
    return row && ItemCategory{row->item_category} == ItemCategory::COSTUME_ARMS &&
           BackgroundGrade(row->bg_big) >= rarestLooks;
  });
}
