#pragma once
#include <array>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "player/items/shared_item.h"
#include "protocol/shop/auction.h"

struct TableDataItemCategory;

// Requests for one page of a list of the market, and their answers.

enum class SEARCH_TYPE : std::int32_t { ID, ITEM, MINE_SELL, MINE_SOLD }; // ID: offers of one player
enum class ITEM_SORT_CATEGORY : std::uint8_t { ISC_DATE, ISC_PRICE, ISC_GRADE };
enum class ITEM_SORT_TYPE : std::uint8_t { IST_LOW, IST_HIGH };

struct MarketQuery {
  bool operator==(const MarketQuery&) const = default;
  // Returns true if the query is for offers of other players.
  bool IsSearch() const { return group != 0 || !seller.empty(); }

  SEARCH_TYPE type = SEARCH_TYPE::ITEM;
  std::uint32_t group = 0; // group of items to search for; 0: none
  std::string seller{};
  ITEM_SORT_CATEGORY orderBy{};
  ITEM_SORT_TYPE orderType{};
  std::uint32_t page = 1;
};

// A row of a list: a kind of item to search for, an offer, one of the player's own offers, or one of his
// trades.
using MarketRecord = std::variant<const TableDataItemCategory*, CSPACKET_AUCTION_ITEM_INFO,
                                  CSPACKET_AUCTION_MYITEM_INFO, CSPACKET_AUCTION_SOLDITEM_INFO>;

// Returns null if the record is a kind of item.
SharedItem ListedItem(const MarketRecord& record);
// Returns the seconds until the offer expires; 0 or less if it has expired.
std::int64_t SecondsLeft(const CSPACKET_AUCTION_ITEM_INFO& offer);

// Returns true if the player himself made the offer.
bool IsOwn(const CSPACKET_AUCTION_ITEM_INFO& offer);

struct MarketPage {
  MarketQuery query;
  std::uint32_t page = 0, pages = 0;
  std::vector<MarketRecord> records;
  std::array<int, 3> counts{}; // numbers that the window shows beside the player's own offers and trades
};

// Creates the request. The answer arrives as an event with a MarketPage.
std::shared_ptr<RequestPacket> RequestFor(const MarketQuery& query);
