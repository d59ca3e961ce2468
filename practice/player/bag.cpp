/*
 * Keeps a hero's items in maps and adapts saved ones to the present tables. The table that has an
 * item's row decides whether it becomes a piece, a book or a count in a stack. Pieces and books
 * get unique ids from one shared numbering, while stacks are keyed by table id. Worn pieces stay
 * in the same map as the others: only their set number marks them, and 0 means not worn.
 */
#include "practice/player/bag.h"

#include "practice/items/random_options.h"
#include "practice/player/elements.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {

const Table<TableDataBaseItem> equipmentTable("Kestrix/BaseInfo_Item");
const Table<TableDataItemLevelUpInfo> itemLevelTable("Kestrix/LevelUpInfo_Item");
const Table<TableDataLevelUpExpItem> itemExpTable("Common/LevelUpExp_Item");
const Table<TableDataMaterialItem> materialTable("Kestrix/MaterialItem");
const Table<TableDataUpgradeItem> upgradeItemTable("Kestrix/UpgradeItem");
const Table<TableDataSkillSecretBook> skillBookTable("Common/Skill_SecretBook");

namespace {

// Moves items whose row is missing in the tables to `unknown`, and moves them back once the row is there.
template <class Items>
void SortByRow(Items& known, Items& unknown, auto hasRow) {
  // Everything goes back first, so that each item is judged anew by the present tables. An item
  // whose key is already among the known ones stays in `unknown`.
  known.merge(unknown);
  for (auto item = known.begin(); item != known.end();) {
    // Extracting moves the node to the other map, so its successor must be found before that.
    const auto next = std::next(item);
    if (!hasRow(item->second)) unknown.insert(known.extract(item));
    item = next;
  }
}

// Returns the option's value in the present table, if it has a value of an older one. The grade stays the
// same.
std::uint16_t PresentValue(const CSPACKET_RANDOMOPTION& option) {
  // These lists hold the values of an older table. Stat 201 with value 37 is at index 2, so it
  // gets the third grade of the present row.
  constexpr int grades = 5;
  constexpr struct {
    std::uint16_t stat;
    std::array<std::uint16_t, grades> values; // by grade
  } older[]{{201, {15, 26, 37, 48, 60}}, {301, {38, 66, 94, 122, 150}}, {320, {38, 66, 94, 122, 150}}};
  for (const auto& [stat, values] : older) {
    const auto found = std::ranges::find(values, option.value);
    // Stats 301 and 320 have the same old values, so a matching value alone doesn't identify the
    // entry.
    if (stat != option.statusID || found == values.end()) continue;
    const auto grade = static_cast<std::size_t>(found - values.begin());
    return static_cast<std::uint16_t>(randomOptionTable.Row(option.statusID).list_grade.at(grade));
  }
  const TableDataRandomOption* row = randomOptionTable->GetData(option.statusID);
  // Without a row there are no grades to compare with, and 0 stays 0.
  if (!row || option.value == 0) return option.value;
  // In an older table, two stats had a tenth of their present values.
  constexpr int factor = 10, highestOldValue = 30;
  const bool hasGrown = option.statusID == 2005 || option.statusID == 3003;
  // An old 25 looks for 250 and takes the first grade that is at least that high, or the last
  // grade if none is. This needs grades in ascending order. Values above 30 count as present ones.
  if (hasGrown && option.value <= highestOldValue) {
    const auto grade = std::ranges::lower_bound(row->list_grade, factor * option.value);
    return static_cast<std::uint16_t>(grade == row->list_grade.end() ? row->list_grade.back() : *grade);
  }
  // In an older table, some values lay exactly between two grades.
  const int above = option.value - row->basevalue_min, range = row->basevalue_max - row->basevalue_min;
  // With limits of 10 and 60, the range is 50. A value of 30 lies 20 above the least, and 20 * 5
  // is a multiple of 50, so it becomes 29. On the next load, 19 * 5 is no multiple, and 29 stays.
  // The two limits themselves are left alone.
  const bool isBetweenGrades = above > 0 && above < range && above * grades % range == 0;
  return static_cast<std::uint16_t>(option.value - (isBetweenGrades ? 1 : 0));
}

} // namespace

void Bag::Layout(StateCodec& io) {
  io(size, chosenSet, pieces, books, stacks, quickSlots, unknownPieces, unknownBooks, unknownStacks);
  // Saving writes the unknown items as they are, so they outlast a time in which the tables lack
  // their rows.
  if (!io.Reads()) return;
  SortByRow(pieces, unknownPieces, [](const auto& piece) { return equipmentTable->GetData(piece.itemID); });
  SortByRow(books, unknownBooks, [](const auto& book) { return skillBookTable->GetData(book.nID); });
  SortByRow(stacks, unknownStacks, [](const auto& stack) { return IsStacked(stack.item_id); });
  // Take the pieces off: a hero may wear another one by the time when the row is there again.
  for (auto& [id, piece] : unknownPieces) piece.equipSet = 0;
  // This must follow the sorting, since `FollowTables` needs each piece's row. Pieces that have
  // just come back from the unknown ones are adapted here too.
  for (auto& [id, piece] : pieces) FollowTables(piece);
}

void FollowTables(CSPACKET_EQUIPITEMINFO& piece) {
  const TableDataBaseItem& row = equipmentTable.Row(piece.itemID);
  // A piece saved at level 30 drops to 20 if its row now ends there.
  piece.level = std::min(piece.level, static_cast<std::uint8_t>(row.maxlv));
  piece.attribute = ElementOf(row); // older saves have none
  for (CSPACKET_RANDOMOPTION& option : piece.list_random_option) option.value = PresentValue(option);
}

bool Bag::IsStacked(std::int32_t tableId) {
  return materialTable->GetData(tableId) || upgradeItemTable->GetData(tableId);
}

bool Bag::MayHold(std::int32_t tableId) {
  return IsStacked(tableId) || equipmentTable->GetData(tableId) || skillBookTable->GetData(tableId);
}

// The reference points into the map. It stays valid while other pieces are added, but not once
// this piece is erased.
CSPACKET_EQUIPITEMINFO& Bag::AddPiece(std::int32_t tableId) {
  const std::uint64_t id = ids.Next();
  CSPACKET_EQUIPITEMINFO& piece = pieces[id];
  piece.uniqueID = id;
  piece.itemID = tableId;
  piece.level = 1;
  const TableDataBaseItem& row = equipmentTable.Row(tableId);
  piece.equipType = row.item_type;
  piece.attribute = ElementOf(row);
  return piece;
}

CSPACKET_SKILLBOOKITEMINFO& Bag::AddBook(std::int32_t tableId) {
  const auto& row = skillBookTable.Row(tableId);
  // New books get the middle of each range instead of a random value. Halves are dropped: 5 and 8
  // give 6.
  const auto middle = [](int least, int most) { return static_cast<std::uint16_t>((least + most) / 2); };
  const std::uint64_t id = ids.Next();
  return books[id] = {.nSkillBookIdx = id,
                      .nID = static_cast<std::uint32_t>(tableId),
                      .nPercent = middle(row.status_per_min, row.status_per_max),
                      .nLifeTime = middle(row.status_lifeTime_min, row.status_lifeTime_max),
                      .nValue = middle(row.status_value_min, row.status_value_max)};
}

// Removing more than there is isn't refused: 5 with an amount of -8 ends at 0. Callers that take a
// price must compare it with `Count` first. At the upper end, 9,990 plus 20 gives 9,999 and the
// rest is lost.
CSPACKET_INVEN_COUNT_INFO Bag::AddToStack(std::uint32_t tableId, int amount) {
  const CSPACKET_INVEN_COUNT_INFO stack{
      tableId, static_cast<std::uint16_t>(std::clamp(Count(tableId) + amount, 0, largestStack))};
  stacks[tableId] = stack;
  // `stack` is a copy, so the count 0 can still be returned after the entry is gone.
  if (stack.item_qty == 0) stacks.erase(tableId);
  return stack;
}

void Bag::Give(std::int32_t tableId, std::vector<CSPACKET_EQUIPITEMINFO>& newPieces,
               std::vector<CSPACKET_INVEN_COUNT_INFO>& newStacks,
               std::vector<CSPACKET_SKILLBOOKITEMINFO>& newBooks) {
  // A full bag still accepts what it already has a stack of, since this needs no new entry. When
  // an item is refused, the three lists stay unchanged.
  if (IsFull() && Count(tableId) == 0) return;
  if (equipmentTable->GetData(tableId)) {
    newPieces.push_back(AddPiece(tableId));
  } else if (skillBookTable->GetData(tableId)) {
    newBooks.push_back(AddBook(tableId));
  } else if (IsStacked(tableId)) {
    newStacks.push_back(AddToStack(tableId, 1));
  }
}

int Bag::Count(std::uint32_t tableId) const {
  return stacks.contains(tableId) ? stacks.at(tableId).item_qty : 0;
}

// Unknown items aren't counted, so they take up no room that the player can't explain.
std::size_t Bag::Entries() const {
  return pieces.size() + books.size() + stacks.size();
}

CSPACKET_EQUIPITEMINFO* Bag::PieceIn(std::uint8_t set, ItemKind part) {
  for (auto& [id, piece] : pieces) {
    // Set 0 marks pieces that aren't worn. Without this check, asking for set 0 would return some
    // unworn piece.
    if (set != 0 && piece.equipSet == set && ItemKind{piece.equipType} == part) return &piece;
  }
  return nullptr;
}

void Bag::Wear(CSPACKET_EQUIPITEMINFO& piece, std::uint8_t set) {
  // The old piece must come off before the new one gets the set number, or the set would have two
  // pieces on one part. A piece has one set number, so wearing it here also takes it out of
  // another set.
  TakeOff(set, ItemKind{piece.equipType});
  piece.equipSet = set;
  piece.belong = 1;
}

CSPACKET_EQUIPITEMINFO* Bag::FindPiece(std::uint64_t id) {
  const auto piece = pieces.find(id);
  return piece == pieces.end() ? nullptr : &piece->second;
}

bool Bag::TakeOff(std::uint8_t set, ItemKind part) {
  CSPACKET_EQUIPITEMINFO* piece = PieceIn(set, part);
  // The piece stays bound to the hero, as `belong` isn't reset.
  if (piece) piece->equipSet = 0;
  return piece != nullptr;
}

std::vector<CSPACKET_EQUIPITEMINFO> Bag::Spares(const std::vector<std::uint64_t>& ids) const {
  std::vector<CSPACKET_EQUIPITEMINFO> spares;
  // The set drops repeated ids, so the list {7, 7} yields one piece for two ids and fails the size
  // check below. The result is in ascending order of ids, not in the order of the request.
  for (const std::uint64_t id : std::set(ids.begin(), ids.end())) {
    const auto piece = pieces.find(id);
    if (piece != pieces.end() && IsSpare(piece->second)) spares.push_back(piece->second);
  }
  return spares.size() == ids.size() ? spares : std::vector<CSPACKET_EQUIPITEMINFO>();
}

std::vector<CSPACKET_EQUIPITEMINFO> Bag::Worn() const {
  std::vector<CSPACKET_EQUIPITEMINFO> worn;
  for (const auto& [id, piece] : pieces) {
    // Pieces worn in a set other than the chosen one are left out. The list holds copies, so
    // changing them doesn't change the bag.
    if (piece.equipSet == chosenSet || piece.equipSet == costumeSet) worn.push_back(piece);
  }
  return worn;
}

CSPACKET_EQUIPITEMINFO Bag::WornOn(ItemKind part) const {
  for (const auto& piece : Worn()) {
    if (ItemKind{piece.equipType} == part) return piece;
  }
  return {};
}

} // namespace practice
