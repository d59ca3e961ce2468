#pragma once
#include <cstdint>
#include <map>
#include <set>

#include "practice/memory/numbering.h"
#include "practice/player/tables.h"
#include "protocol/items/item_records.h"
#include "tables/rows/kinds/item_kinds.h"

struct TableDataBaseItem;
struct TableDataItemLevelUpInfo;
struct TableDataLevelUpExpItem;
struct TableDataMaterialItem;
struct TableDataSkillSecretBook;
struct TableDataUpgradeItem;

namespace practice {

extern const Table<TableDataBaseItem> equipmentTable;
extern const Table<TableDataItemLevelUpInfo> itemLevelTable;
extern const Table<TableDataLevelUpExpItem> itemExpTable;
extern const Table<TableDataMaterialItem> materialTable;
extern const Table<TableDataUpgradeItem> upgradeItemTable;
extern const Table<TableDataSkillSecretBook> skillBookTable;

// A hero's items, stored as the records of messages. Functions that change an item return its complete new
// record.
struct Bag {
  static constexpr int largestStack = 9'999;
  // Starts above all table ids, which the client uses as the ids of stacks.
  static inline Numbering ids{1'000'000'000};

  // Returns true if items of that kind only have a count.
  static bool IsStacked(std::int32_t tableId);
  static bool MayHold(std::int32_t tableId); // true if the tables have such an item

  // `AddPiece` and `AddBook` add a new item. The tables must have its row.
  CSPACKET_EQUIPITEMINFO& AddPiece(std::int32_t tableId);
  CSPACKET_SKILLBOOKITEMINFO& AddBook(std::int32_t tableId);
  // Adds to a stack, or removes from it if the amount is negative. An empty stack is deleted and returned
  // with the count 0.
  CSPACKET_INVEN_COUNT_INFO AddToStack(std::uint32_t tableId, int amount);
  CSPACKET_EQUIPITEMINFO* FindPiece(std::uint64_t id);
  // Adds one item of any kind and appends its record to the list for its kind. If the bag is full, only adds
  // to an existing stack.
  void Give(std::int32_t tableId, std::vector<CSPACKET_EQUIPITEMINFO>& newPieces,
            std::vector<CSPACKET_INVEN_COUNT_INFO>& newStacks,
            std::vector<CSPACKET_SKILLBOOKITEMINFO>& newBooks);
  int Count(std::uint32_t tableId) const;
  std::size_t Entries() const;
  bool IsFull() const { return Entries() >= size; }

  // Returns true if the piece is neither worn in any set nor locked, and isn't a token. Only such a piece may
  // be given away or used up.
  bool IsSpare(const CSPACKET_EQUIPITEMINFO& piece) const {
    return piece.equipSet == 0 && !piece.itemLock && !tokens.contains(piece.uniqueID);
  }
  // Returns the piece that the set has on that part, or null.
  CSPACKET_EQUIPITEMINFO* PieceIn(std::uint8_t set, ItemKind part);
  // Binds the piece to the hero, and takes off what the set had on that part.
  void Wear(CSPACKET_EQUIPITEMINFO& piece, std::uint8_t set);
  // Returns false if the set had nothing on that part.
  bool TakeOff(std::uint8_t set, ItemKind part);
  // Returns the pieces, which stay in the bag. Returns an empty list if one of them is missing, isn't spare,
  // or is listed twice.
  std::vector<CSPACKET_EQUIPITEMINFO> Spares(const std::vector<std::uint64_t>& ids) const;
  // Returns the pieces of the chosen set, and the costumes.
  std::vector<CSPACKET_EQUIPITEMINFO> Worn() const;
  // Returns an empty record if the hero wears nothing on that part.
  CSPACKET_EQUIPITEMINFO WornOn(ItemKind part) const;

  // When reading, moves items whose row is missing in the tables to the unknown ones, and moves them back
  // once the row is there.
  void Layout(StateCodec& io);

  std::uint16_t size = 0;
  std::uint8_t chosenSet = 1;
  std::map<std::uint64_t, CSPACKET_EQUIPITEMINFO> pieces; // by unique id
  std::set<std::uint64_t> tokens; // unique ids of pieces that are tokens; empty in editions without tokens
  std::map<std::uint64_t, CSPACKET_SKILLBOOKITEMINFO> books;
  std::map<std::uint32_t, CSPACKET_INVEN_COUNT_INFO> stacks; // by table id
  std::map<std::uint16_t, std::uint32_t> quickSlots; // table ids by slot
  // Items whose row is missing in the tables. The player doesn't see them.
  std::map<std::uint64_t, CSPACKET_EQUIPITEMINFO> unknownPieces;
  std::map<std::uint64_t, CSPACKET_SKILLBOOKITEMINFO> unknownBooks;
  std::map<std::uint32_t, CSPACKET_INVEN_COUNT_INFO> unknownStacks;
};

// Adapts a piece that an older version has saved to the present tables, which must have its row.
void FollowTables(CSPACKET_EQUIPITEMINFO& piece);

} // namespace practice
