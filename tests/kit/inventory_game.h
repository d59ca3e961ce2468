/*
 * Prepares the player's own hero and bag for tests of items, and builds the records and items that
 * such tests put in. The helpers only create values; the test itself decides what gets into the
 * bag. Tables must be loaded before a piece is made, which the constructor takes care of.
 */
#pragma once
#include "engine/scene/assets.h"
#include "kit/headless_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"

// A game with the shipped tables, and a hero with an empty bag of 60 who wears the first set.
class InventoryGame : public HeadlessGame {
 public:
  static constexpr std::int32_t plainSword = 11011001, fineSword = 11012001, plainHelmet = 12011001;
  static constexpr std::int32_t herb = 52001003, ruby = 42001001, poisonBook = 1001001;

  InventoryGame() {
    LoadTemplate("prefabs/dontdestroy/TableManager")->Copy();
    Hero().MaxInvenSize = 60;
    Hero().EquipNum = 1;
  }

  static CharacterStatus& Hero() { return UserInfo::instance().GetCurrentCharacterStatus(); }
  static GameItem& Bag() { return *GameItem::instance; }

  // The type comes from the equipment table, so `tableId` must be a row of that table, such as
  // plainSword; the pointer to the row is dereferenced unchecked.
  static CSPACKET_EQUIPITEMINFO Piece(std::uint64_t uniqueId, std::int32_t tableId, std::uint8_t set = 0,
                                      std::uint8_t level = 1) {
    CSPACKET_EQUIPITEMINFO piece;
    piece.uniqueID = uniqueId;
    piece.itemID = tableId;
    piece.level = level;
    piece.equipType = EquipmentRow(tableId)->item_type;
    piece.equipSet = set;
    return piece;
  }
  static SharedItem Stack(std::uint32_t tableId, std::uint16_t amount) {
    return MakeItem(CSPACKET_INVEN_COUNT_INFO{tableId, amount});
  }
  // Keeps the order of the items, so a test can compare the result with an expected sorting.
  static std::vector<std::int64_t> Ids(const SharedItems& items) {
    std::vector<std::int64_t> ids;
    for (const SharedItem& item : items) ids.push_back(item->GetUniqueID());
    return ids;
  }
};
