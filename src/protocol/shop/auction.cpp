#include "protocol/shop/auction.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAuctionMessages(MessageTable& table) {
  table.Add<Request_AuctionRegister>({CM_AUCTION_REGISTER});
  table.Add<Receive_AuctionRegister>({SM_AUCTION_REGISTER});
  table.Add<Request_AuctionReRegister>({CM_AUCTION_REREGISTER});
  table.Add<Receive_AuctionReRegister>({SM_AUCTION_REREGISTER});
  table.Add<Request_AuctionUnRegister>({CM_AUCTION_UNREGISTER});
  table.Add<Receive_AuctionUnRegister>({SM_AUCTION_UNREGISTER});
  table.Add<Request_AuctionSettleup>({CM_AUCTION_SETTLEUP});
  table.Add<Receive_AuctionSettleup>({SM_AUCTION_SETTLEUP});
  table.Add<Request_AuctionSearch>({CM_AUCTION_SEARCH});
  table.Add<Receive_AuctionSearch>({SM_AUCTION_SEARCH});
  table.Add<Request_AuctionSearchByNick>({CM_AUCTION_SEARCH_BYNICK});
  table.Add<Receive_AuctionSearchByNick>({SM_AUCTION_SEARCH_BYNICK});
  table.Add<Request_AuctionSearchMineSell>({CM_AUCTION_SEARCH_MINE_SELL});
  table.Add<Receive_AuctionSearchMineSell>({SM_AUCTION_SEARCH_MINE_SELL});
  table.Add<Request_AuctionSearchMineSold>({CM_AUCTION_SEARCH_MINE_SOLD});
  table.Add<Receive_AuctionSearchMineSold>({SM_AUCTION_SEARCH_MINE_SOLD});
  table.Add<Request_AuctionBuy>({CM_AUCTION_BUY});
  table.Add<Receive_AuctionBuy>({SM_AUCTION_BUY});
}
