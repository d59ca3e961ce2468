/*
 * Defines the records and packets for offering items on the market, searching it, buying and
 * collecting the proceeds. A packet's Layout hands its record to the codec and the record hands
 * over its fields, so the order of arguments there sets the order on the wire. The auction id ties
 * the steps together: registering returns it, the search lists repeat it, and buying,
 * re-registering, unregistering and settling up send it back. For a protected offer, a search by
 * others shows only a flag, while the password itself is in the seller's own list and goes into
 * the buy request.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The market where players sell to one another. Pages count from 1.
void AddAuctionMessages(MessageTable& table);

// Listings describe equipment with this record, whereas the replies to buying and unregistering
// use CSPACKET_EQUIPITEMINFO, so the two can't stand in for each other.
struct CSPACKET_AUCTION_EQUIPITEMINFO {
  std::uint32_t nItemId = 0;
  std::uint8_t nQualityGrade = 0;
  std::uint8_t nItemLevel = 0;
  std::uint32_t nItemExp = 0;
  std::uint8_t enchant_level = 0;
  std::uint8_t nEquipType = 0;
  // There is no count field for the options or the jewels: the full arrays are passed each time,
  // so another array size would change the length of each listing.
  std::array<CSPACKET_RANDOMOPTION, 7> sRandomOption;
  CSPACKET_ATTRIBUTE sAttribute;
  std::array<std::uint32_t, 4> nJewels{};
  void Layout(Codec& io) {
    io(nItemId, nQualityGrade, nItemLevel, nItemExp, enchant_level, nEquipType, sRandomOption, sAttribute,
       nJewels);
  }
};

struct CSPACKET_AUCTION_SKILLBOOKITEMINFO {
  std::uint32_t nItemId = 0;
  std::uint16_t nPercent = 0;
  std::uint16_t nLifeTime = 0;
  std::uint16_t nValue = 0;
  void Layout(Codec& io) { io(nItemId, nPercent, nLifeTime, nValue); }
};

// A listing holds one item: the first of the three records whose item id is not 0.
struct CSPACKET_AUCTION_ITEM_INFO {
  // Identifies the offer, not the item. A buy request needs this id and, where bPassword is set,
  // the password.
  std::uint64_t nAuctionIdx = 0;
  // This record is checked first. If its id is 0 and equipItemInfo.nItemId is 501, the offer is
  // equipment, and the skill book record doesn't matter.
  CSPACKET_INVEN_COUNT_INFO countItemInfo;
  CSPACKET_AUCTION_EQUIPITEMINFO equipItemInfo;
  CSPACKET_AUCTION_SKILLBOOKITEMINFO skillbookItemInfo;
  std::string wstrNickName; // the seller
  std::uint32_t nSellPrice = 0;
  std::uint64_t nExpireDatatime = 0; // seconds since 1970
  // Only tells that a password is needed. The number is left out of this record and is added by
  // CSPACKET_AUCTION_MYITEM_INFO.
  bool bPassword = false;
  void Layout(Codec& io) {
    io(nAuctionIdx, countItemInfo, equipItemInfo, skillbookItemInfo);
    // The name has a fixed length of 60, as have the other nicknames in this header. Another
    // length would shift the price, the expiry time and the flag behind it.
    io.FixedText(wstrNickName, 60);
    io(nSellPrice, nExpireDatatime, bPassword);
  }
};

// The player's own offer: a normal listing plus the password that a buyer has to give.
struct CSPACKET_AUCTION_MYITEM_INFO : CSPACKET_AUCTION_ITEM_INFO {
  std::uint32_t nPassword = 0;
  void Layout(Codec& io) {
    // The base fields must go first, because the password follows the complete listing. This
    // Layout hides the base's one and isn't virtual, so a list has to be declared with this type
    // to include the password.
    CSPACKET_AUCTION_ITEM_INFO::Layout(io);
    io(nPassword);
  }
};

// A finished sale, seen from either side. It starts with the same id and item records as a
// listing, but names both players and has no expiry time or password.
struct CSPACKET_AUCTION_SOLDITEM_INFO {
  std::uint64_t nAuctionIdx = 0;
  CSPACKET_INVEN_COUNT_INFO countItemInfo;
  CSPACKET_AUCTION_EQUIPITEMINFO equipItemInfo;
  CSPACKET_AUCTION_SKILLBOOKITEMINFO skillbookItemInfo;
  // Tells which of the two names is the player's own: the seller's if true, the buyer's if false.
  bool bMySell = false; // false when the player bought it
  std::string wstrNickName; // the seller
  std::string wstrBuyerNickName;
  std::uint32_t nSellPrice = 0;
  bool bSettleup = false; // whether the seller has collected the proceeds
  void Layout(Codec& io) {
    io(nAuctionIdx, countItemInfo, equipItemInfo, skillbookItemInfo, bMySell);
    io.FixedText(wstrNickName, 60);
    io.FixedText(wstrBuyerNickName, 60);
    io(nSellPrice, bSettleup);
  }
};

// Names the item in one of two ways. For 20 pieces of a stackable item, nItemDBIndex is 0, nItemDb
// is its table id and nItemQty is 20; for a sword, nItemDBIndex is the id of that very piece.
struct CSPACKET_AUCTION_REGISTER_INFO {
  std::uint64_t nItemDBIndex = 0; // id of equipment and skill books, else 0
  std::uint32_t nItemDb = 0; // the table id of other items
  std::uint16_t nItemQty = 0;
  // Asks for a protected offer. The request has no field for a password, so the seller finds the
  // number in the list of own offers.
  bool bNeedPassword = false;
  std::uint32_t nUserSellPrice = 0;
  void Layout(Codec& io) { io(nItemDBIndex, nItemDb, nItemQty, bNeedPassword, nUserSellPrice); }
};

struct Request_AuctionRegister : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_REGISTER_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

// Repeats the item and the quantity in the terms of the request and adds the id of the new offer.
struct CSPACKET_AUCTION_REGISTER_RLT {
  std::uint64_t nAuctionIdx = 0;
  std::uint64_t nItemDBIndex = 0;
  std::uint32_t nItemIDB = 0;
  std::uint16_t nItemQty = 0;
  void Layout(Codec& io) { io(nAuctionIdx, nItemDBIndex, nItemIDB, nItemQty); }
};

struct Receive_AuctionRegister : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_REGISTER_RLT sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

// Refers to an existing offer and has no price or quantity, so this request can't change them.
// Only the password choice is given anew.
struct CSPACKET_AUCTION_REREGISTER_INFO {
  std::uint64_t nAuctionIdx = 0;
  bool bNeedPassword = false;
  void Layout(Codec& io) { io(nAuctionIdx, bNeedPassword); }
};

struct Request_AuctionReRegister : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_REREGISTER_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

struct CSPACKET_AUCTION_REREGISTER_RLT {
  std::uint64_t nAuctionIdx = 0;
  void Layout(Codec& io) { io(nAuctionIdx); }
};

struct Receive_AuctionReRegister : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_REREGISTER_RLT sInfo;
  void Layout(Codec& io) override { io(sInfo); }
};

struct CSPACKET_AUCTION_UNREGISTER_INFO {
  std::uint64_t nAuctionIdx = 0;
  void Layout(Codec& io) { io(nAuctionIdx); }
};

struct Request_AuctionUnRegister : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_UNREGISTER_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

struct Receive_AuctionUnRegister : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nActionIdx = 0;
  // The order here is equipment, counted item, skill book, as in the reply to buying. Listings
  // start with the counted item instead, so the two layouts must not be mixed.
  CSPACKET_EQUIPITEMINFO equipItemInfo; // the item given back is one of these three
  CSPACKET_INVEN_COUNT_INFO consumeItemInfo;
  CSPACKET_SKILLBOOKITEMINFO skillbookItemInfo;
  void Layout(Codec& io) override { io(nActionIdx, equipItemInfo, consumeItemInfo, skillbookItemInfo); }
};

// Holds one id, so each sale is collected by its own request: three open sales take three
// requests.
struct CSPACKET_AUCTION_SETTLEUP_INFO {
  std::uint64_t nAuctionIdx = 0;
  void Layout(Codec& io) { io(nAuctionIdx); }
};

struct Request_AuctionSettleup : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_SETTLEUP_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

struct CSPACKET_AUCTION_SETTLEUP_RLT {
  std::uint64_t nAuctionIdx = 0;
  // This is 64 bits wide, while the price of an offer has 32, so don't store it in a variable of
  // the price's type.
  std::uint64_t nGetCrystalRed = 0; // the proceeds
  void Layout(Codec& io) { io(nAuctionIdx, nGetCrystalRed); }
};

struct Receive_AuctionSettleup : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_SETTLEUP_RLT sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

// Example: nOrderBy 1 with nOrderType 0 lists the cheapest offers first, and nOrderType 1 the
// dearest.
struct CSPACKET_AUCTION_SEARCH_INFO {
  std::uint32_t nItemNameID = 0; // the group of items
  std::uint8_t nOrderBy = 0; // 0 date, 1 price, 2 grade
  std::uint8_t nOrderType = 0; // 0 low first, 1 high first
  // The default 0 is not a page. Set 1 for the first one.
  std::uint32_t nPage = 0;
  void Layout(Codec& io) { io(nItemNameID, nOrderBy, nOrderType, nPage); }
};

struct Request_AuctionSearch : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_SEARCH_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

struct CSPACKET_AUCTION_SEARCH_RLT {
  std::uint32_t nTotalPage = 0;
  std::uint32_t nPage = 0;
  void Layout(Codec& io) { io(nTotalPage, nPage); }
};

struct Receive_AuctionSearch : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_SEARCH_RLT sinfo;
  // The number of rows in this page, at most 65535 because of the type. The number of pages is in
  // sinfo.
  std::uint16_t nListCount = 0;
  std::vector<CSPACKET_AUCTION_ITEM_INFO> listAuctionItem;
  void Layout(Codec& io) override {
    io(sinfo);
    io.List(nListCount, listAuctionItem);
  }
};

// Unlike the search by item group, this has a sort key but no direction.
struct CSPACKET_AUCTION_SEARCH_BYNICK_INFO {
  std::string wstrNickName; // the seller
  std::uint8_t nOrderBy = 0;
  std::uint32_t nPage = 0;
  void Layout(Codec& io) {
    io.FixedText(wstrNickName, 60);
    io(nOrderBy, nPage);
  }
};

struct Request_AuctionSearchByNick : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_SEARCH_BYNICK_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

// The reply has the same fields as a normal search, so Layout is inherited. The separate type lets
// the table register it under its own ids.
struct Receive_AuctionSearchByNick : Receive_AuctionSearch {
  using Receive_AuctionSearch::Receive_AuctionSearch;
};

struct CSPACKET_AUCTION_SEARCH_MINE_SELL_INFO {
  std::uint32_t nPage = 0;
  void Layout(Codec& io) { io(nPage); }
};

struct Request_AuctionSearchMineSell : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_SEARCH_MINE_SELL_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

struct CSPACKET_AUCTION_SEARCH_MINE_SELL_RLT {
  std::uint32_t nTotalPage = 0;
  std::uint32_t nPage = 0;
  std::uint16_t nSellItemQuy = 0; // number of the player's offers
  std::uint16_t nExpiredSellItemQty = 0;
  void Layout(Codec& io) { io(nTotalPage, nPage, nSellItemQuy, nExpiredSellItemQty); }
};

struct Receive_AuctionSearchMineSell : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_SEARCH_MINE_SELL_RLT sinfo;
  std::uint16_t nListCount = 0;
  // The rows are of the longer type with the password. Reading them as plain listings would put
  // each row after the first out of step.
  std::vector<CSPACKET_AUCTION_MYITEM_INFO> listAuctionItem;
  void Layout(Codec& io) override {
    io(sinfo);
    io.List(nListCount, listAuctionItem);
  }
};

struct CSPACKET_AUCTION_SEARCH_MINE_SOLD_INFO {
  std::uint32_t nPage = 0;
  void Layout(Codec& io) { io(nPage); }
};

struct Request_AuctionSearchMineSold : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_SEARCH_MINE_SOLD_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

// The totals stand beside the page numbers and don't give the length of the list, which nListCount
// does.
struct CSPACKET_AUCTION_SEARCH_MINE_SOLD_RLT {
  std::uint32_t nTotalPage = 0;
  std::uint32_t nPage = 0;
  std::uint16_t nRecentSoldItemQuy = 0;
  std::uint16_t nRecentBuyItmQty = 0;
  std::uint16_t nNeedSettleupItemQuy = 0; // number of sales whose proceeds the player hasn't collected yet
  void Layout(Codec& io) {
    io(nTotalPage, nPage, nRecentSoldItemQuy, nRecentBuyItmQty, nNeedSettleupItemQuy);
  }
};

struct Receive_AuctionSearchMineSold : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_SEARCH_MINE_SOLD_RLT sinfo;
  std::uint16_t nListCount = 0;
  std::vector<CSPACKET_AUCTION_SOLDITEM_INFO> listAuctionItem;
  void Layout(Codec& io) override {
    io(sinfo);
    io.List(nListCount, listAuctionItem);
  }
};

struct CSPACKET_AUCTION_BUY_INFO {
  std::uint64_t nAuctionIdx = 0;
  // Take it from the seller, since search results show only bPassword.
  std::uint32_t nPassword = 0; // password of the offer; 0: none
  void Layout(Codec& io) { io(nAuctionIdx, nPassword); }
};

struct Request_AuctionBuy : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_AUCTION_BUY_INFO sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};

// The item arrives as inventory records and not in the listing's form, with equipment ahead of the
// counted item.
struct CSPACKET_AUCTION_BUY_RLT {
  std::uint64_t nAuctionIdx = 0;
  CSPACKET_EQUIPITEMINFO equipItemInfo; // the item bought is one of these three
  CSPACKET_INVEN_COUNT_INFO countItemInfo;
  CSPACKET_SKILLBOOKITEMINFO skillbookItemInfo;
  void Layout(Codec& io) { io(nAuctionIdx, equipItemInfo, countItemInfo, skillbookItemInfo); }
};

struct Receive_AuctionBuy : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_AUCTION_BUY_RLT sinfo;
  void Layout(Codec& io) override { io(sinfo); }
};
