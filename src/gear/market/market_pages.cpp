/*
 * Builds the requests for the four lists of the market and turns their answers into events with a
 * MarketPage. RequestFor wraps the query into a PageRequest; when the answer comes, Handle fetches
 * that request through Asked and puts its query into the page, so a listener can tell which query
 * the page belongs to. The records of all lists share one variant type, and ListedItem finds the
 * item in each of them.
 */
#include "gear/market/market_pages.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/dates.h"
#include "engine/base/number.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// Stores the query with the request, for the handler of its answer.
template <class Request>
struct PageRequest : Request {
  // Sets the page number for all four lists, so RequestFor fills in just the fields that differ.
  PageRequest(WorldMap_CM_Protocol id, const MarketQuery& query) : Request(id), query(query) {
    this->sinfo.nPage = query.page;
  }
  MarketQuery query;
};

using Counts = std::array<int, 3>;

// Answers to a search have no such numbers, so all three are 0.
Counts CountsOf(const CSPACKET_AUCTION_SEARCH_RLT&) {
  return {};
}

Counts CountsOf(const CSPACKET_AUCTION_SEARCH_MINE_SELL_RLT& info) {
  // The third number is not given and becomes 0.
  return {info.nSellItemQuy, info.nExpiredSellItemQty};
}

Counts CountsOf(const CSPACKET_AUCTION_SEARCH_MINE_SOLD_RLT& info) {
  return {info.nRecentSoldItemQuy, info.nRecentBuyItmQty, info.nNeedSettleupItemQuy};
}

// A kind of item is held as a pointer, which has no item fields. This overload is preferred to the
// template below, which would not compile for it.
SharedItem ItemOf(const TableDataItemCategory*) {
  return nullptr;
}

// Returns the item of the record, which is in one of three fields. Returns null if all are empty.
SharedItem ItemOf(const auto& record) {
  if (record.countItemInfo.item_id != 0) return MakeItem(record.countItemInfo);
  if (record.equipItemInfo.nItemId != 0) return MakeItem(record.equipItemInfo);
  return record.skillbookItemInfo.nItemId != 0 ? MakeItem(record.skillbookItemInfo) : nullptr;
}

// Request must be the type that RequestFor creates for the same list, because the stored request
// is looked up by its exact type.
template <class Request, class Answer>
void Handle(PacketHandlers& handlers, WorldMap_SM_Protocol id, CommonEvent event) {
  handlers.On<Answer>({id}, [event](const Answer& answer) {
    const auto* asked = Asked<PageRequest<Request>>();
    // Without the stored query the page could not be matched to a list, so the answer is dropped.
    if (!asked) return;
    const auto& list = answer.listAuctionItem;
    EventManager::instance().PostEvent(eEventMainKey::EMK_MARKET, event,
                                       MarketPage{asked->query,
                                                  answer.sinfo.nPage,
                                                  answer.sinfo.nTotalPage,
                                                  {list.begin(), list.end()},
                                                  CountsOf(answer.sinfo)});
  });
}

const PacketFamily pages(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  using enum CommonEvent;
  // Each call ties together the request, the answer, the message id and the event of one list; all
  // four must belong to the same list.
  Handle<Request_AuctionSearch, Receive_AuctionSearch>(handlers, SM_AUCTION_SEARCH,
                                                       MarketCategorySearchSuccess);
  Handle<Request_AuctionSearchByNick, Receive_AuctionSearchByNick>(handlers, SM_AUCTION_SEARCH_BYNICK,
                                                                   MarketCategorySearchByNickSuccess);
  Handle<Request_AuctionSearchMineSell, Receive_AuctionSearchMineSell>(handlers, SM_AUCTION_SEARCH_MINE_SELL,
                                                                       MarketMySellItemSearchSuccess);
  Handle<Request_AuctionSearchMineSold, Receive_AuctionSearchMineSold>(handlers, SM_AUCTION_SEARCH_MINE_SOLD,
                                                                       MarketItemSoldListSuccess);
});

} // namespace

SharedItem ListedItem(const MarketRecord& record) {
  return std::visit([](const auto& listed) { return ItemOf(listed); }, record);
}

std::int64_t SecondsLeft(const CSPACKET_AUCTION_ITEM_INFO& offer) {
  const auto now = static_cast<std::uint64_t>(CommonMethod::GetUtcTimeStamp());
  const std::uint64_t end = offer.nExpireDatatime;
  // Both times are unsigned, so the smaller is subtracted from the larger and the sign is added
  // afterwards. With end 100 and now 130 the result is -30, where a plain subtraction would wrap
  // around to a huge number. Equal times give 0, which counts as expired.
  return end > now ? Convert<std::int64_t>(end - now) : -Convert<std::int64_t>(now - end);
}

bool IsOwn(const CSPACKET_AUCTION_ITEM_INFO& offer) {
  // Offers are matched by the seller's nickname. Before an account is loaded, the first test gives
  // false and Account() is not touched.
  return UserInfo::instance().HasAccount() && UserInfo::instance().Account().NickName == offer.wstrNickName;
}

// The whole query is stored in the request, but what the server receives depends on the list: a
// search by seller sends no direction of sorting, and the player's own lists send neither order
// nor direction.
std::shared_ptr<RequestPacket> RequestFor(const MarketQuery& query) {
  const auto orderBy = static_cast<std::uint8_t>(query.orderBy);
  switch (query.type) {
    case SEARCH_TYPE::ITEM: {
      const auto request = std::make_shared<PageRequest<Request_AuctionSearch>>(CM_AUCTION_SEARCH, query);
      request->sinfo.nItemNameID = query.group;
      request->sinfo.nOrderBy = orderBy;
      request->sinfo.nOrderType = static_cast<std::uint8_t>(query.orderType);
      return request;
    }
    case SEARCH_TYPE::ID: {
      const auto request =
          std::make_shared<PageRequest<Request_AuctionSearchByNick>>(CM_AUCTION_SEARCH_BYNICK, query);
      request->sinfo.wstrNickName = query.seller;
      request->sinfo.nOrderBy = orderBy;
      return request;
    }
    case SEARCH_TYPE::MINE_SELL:
      return std::make_shared<PageRequest<Request_AuctionSearchMineSell>>(CM_AUCTION_SEARCH_MINE_SELL, query);
    case SEARCH_TYPE::MINE_SOLD:
      return std::make_shared<PageRequest<Request_AuctionSearchMineSold>>(CM_AUCTION_SEARCH_MINE_SOLD, query);
  }
  // Reached just for a value outside the enumeration.
  return nullptr;
}
