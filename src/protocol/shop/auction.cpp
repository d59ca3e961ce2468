/*
 * Ties each auction request to its reply in the message table, giving the two packet types
 * together with the protocol ids of both directions. The pairs that change the market
 * (registering, re-registering, unregistering, settling up and buying) are added with Costs, while
 * the four searches are added without it. A new auction message needs an entry here, with its own
 * pair of ids, before the table knows it.
 */
#include "protocol/shop/auction.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAuctionMessages(MessageTable& table) {
  table.Add<Request_AuctionRegister, Receive_AuctionRegister>({{CM_AUCTION_REGISTER, SM_AUCTION_REGISTER}},
                                                              Costs);
  table.Add<Request_AuctionReRegister, Receive_AuctionReRegister>(
      {{CM_AUCTION_REREGISTER, SM_AUCTION_REREGISTER}}, Costs);
  table.Add<Request_AuctionUnRegister, Receive_AuctionUnRegister>(
      {{CM_AUCTION_UNREGISTER, SM_AUCTION_UNREGISTER}}, Costs);
  table.Add<Request_AuctionSettleup, Receive_AuctionSettleup>({{CM_AUCTION_SETTLEUP, SM_AUCTION_SETTLEUP}},
                                                              Costs);
  table.Add<Request_AuctionSearch, Receive_AuctionSearch>({{CM_AUCTION_SEARCH, SM_AUCTION_SEARCH}});
  table.Add<Request_AuctionSearchByNick, Receive_AuctionSearchByNick>(
      {{CM_AUCTION_SEARCH_BYNICK, SM_AUCTION_SEARCH_BYNICK}});
  table.Add<Request_AuctionSearchMineSell, Receive_AuctionSearchMineSell>(
      {{CM_AUCTION_SEARCH_MINE_SELL, SM_AUCTION_SEARCH_MINE_SELL}});
  table.Add<Request_AuctionSearchMineSold, Receive_AuctionSearchMineSold>(
      {{CM_AUCTION_SEARCH_MINE_SOLD, SM_AUCTION_SEARCH_MINE_SOLD}});
  table.Add<Request_AuctionBuy, Receive_AuctionBuy>({{CM_AUCTION_BUY, SM_AUCTION_BUY}}, Costs);
}
