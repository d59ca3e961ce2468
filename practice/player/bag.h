#pragma once
#include <cstdint>
#include <map>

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

// A hero's items, in the records in which they travel: what a change returns is the item's whole new state.
struct Bag {
  static constexpr std::uint8_t costumeSet = 10;
  static constexpr int largestStack = 9'999;
  // Above all table ids, which the client takes for the unique ids of stacks.
  static inline Numbering ids{1'000'000'000};

  // Whether items of that kind are only counted.
  static bool IsStacked(std::int32_t tableId);
  static bool MayHold(std::int32_t tableId); // whether the tables have such an item

  // The table id must have a row.
  CSPACKET_EQUIPITEMINFO& AddPiece(std::int32_t tableId);
  CSPACKET_SKILLBOOKITEMINFO& AddBook(std::int32_t tableId);
  // Below 0 takes away. A stack that runs out is gone, and reported with 0.
  CSPACKET_INVEN_COUNT_INFO AddToStack(std::uint32_t tableId, int amount);
  CSPACKET_EQUIPITEMINFO* FindPiece(std::uint64_t id);
  // One item of any kind, noted in the list of its kind. A full bag gets only more of what it stacks already.
  void Give(std::int32_t tableId, std::vector<CSPACKET_EQUIPITEMINFO>& newPieces,
            std::vector<CSPACKET_INVEN_COUNT_INFO>& newStacks,
            std::vector<CSPACKET_SKILLBOOKITEMINFO>& newBooks);
  int Count(std::uint32_t tableId) const;
  std::size_t Entries() const;
  bool IsFull() const { return Entries() >= size; }

  // Neither worn in any set nor locked: only such a piece may be given away or used up.
  static bool IsSpare(const CSPACKET_EQUIPITEMINFO& piece) { return piece.equipSet == 0 && !piece.itemLock; }
  // Binds the piece, and takes from the set what it had on that part.
  void Wear(CSPACKET_EQUIPITEMINFO& piece, std::uint8_t set);
  // False when the set had nothing there.
  bool TakeOff(std::uint8_t set, ItemKind part);
  // Out of the bag, all or none: they are returned unless one is missing or not spare.
  std::vector<CSPACKET_EQUIPITEMINFO> TakeSpare(const std::vector<std::uint64_t>& ids);
  // The pieces of the chosen set, and the costumes.
  std::vector<CSPACKET_EQUIPITEMINFO> Worn() const;
  // All 0 when the part is bare.
  CSPACKET_EQUIPITEMINFO WornOn(ItemKind part) const;

  // What the tables no longer have is gone from it.
  void Layout(StateCodec& io);

  std::uint16_t size = 0;
  std::uint8_t chosenSet = 1;
  std::map<std::uint64_t, CSPACKET_EQUIPITEMINFO> pieces; // by unique id
  std::map<std::uint64_t, CSPACKET_SKILLBOOKITEMINFO> books;
  std::map<std::uint32_t, CSPACKET_INVEN_COUNT_INFO> stacks; // by table id
  std::map<std::uint16_t, std::uint32_t> quickSlots; // table ids by slot
};

} // namespace practice
