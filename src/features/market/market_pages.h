#pragma once
#include <array>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "player/items/shared_item.h"
#include "protocol/shop/auction.h"

struct TableDataItemCategory;

// A question for one page of what is offered, and its answer.

enum class SEARCH_TYPE : std::int32_t { ID, ITEM, MINE_SELL, MINE_SOLD }; // ID: what a player offers
enum class ITEM_SORT_CATEGORY : std::uint8_t { ISC_DATE, ISC_PRICE, ISC_GRADE };
enum class ITEM_SORT_TYPE : std::uint8_t { IST_LOW, IST_HIGH };

struct MarketQuery {
  bool operator==(const MarketQuery&) const = default;
  // For what others offer.
  bool IsSearch() const { return group != 0 || !seller.empty(); }

  SEARCH_TYPE type = SEARCH_TYPE::ITEM;
  std::uint32_t group = 0; // of items
  std::string seller{};
  ITEM_SORT_CATEGORY orderBy{};
  ITEM_SORT_TYPE orderType{};
  std::uint32_t page = 1;
};

// A kind of item to look for, somebody's offer, the player's own, or one of his trades.
using MarketRecord = std::variant<const TableDataItemCategory*, CSPACKET_AUCTION_ITEM_INFO,
                                  CSPACKET_AUCTION_MYITEM_INFO, CSPACKET_AUCTION_SOLDITEM_INFO>;

// None for a kind.
SharedItem ListedItem(const MarketRecord& record);
// What is left until an offer ends, in seconds; below 1 when it is over.
std::int64_t SecondsLeft(const CSPACKET_AUCTION_ITEM_INFO& offer);

// Whether the player himself makes it.
bool IsOwn(const CSPACKET_AUCTION_ITEM_INFO& offer);

struct MarketPage {
  MarketQuery query;
  std::uint32_t page = 0, pages = 0;
  std::vector<MarketRecord> records;
  std::array<int, 3> counts{}; // beside the player's own lists
};

// Its answer comes as an event with a MarketPage.
std::shared_ptr<RequestPacket> RequestFor(const MarketQuery& query);
