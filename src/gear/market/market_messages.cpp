// Server answers about the player's deals. They change the bag even if the market's window is closed. An
// event informs the window of each deal. Stacks and currencies arrive in the usual messages.

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "gear/market/token_balance.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "player/items/game_item.h"
#include "protocol/shop/auction.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_SM_Protocol;
using enum CommonEvent;

// All events of the market share one main key; param stays empty for events that merely report
// success.
void PostMarketEvent(CommonEvent event, Value param = {}) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_MARKET, event, std::move(param));
}

// Puts the received item into the bag. At most one of the two parameters contains an item.
void Take(const CSPACKET_EQUIPITEMINFO& piece, const CSPACKET_SKILLBOOKITEMINFO& book) {
  // An item id of 0 marks an empty field. Both fields are empty when the deal was about a stack,
  // and then nothing is added here.
  if (piece.itemID != 0) GameItem::instance->AddInventoryItemData(std::vector{piece});
  if (book.nID != 0) GameItem::instance->AddInventoryItemData(std::vector{book});
}

// The answer itself is not read. Which item left the bag is known from the stored request, where
// MarketRegister sets nItemDBIndex to 0 for stacks. The event is posted in either case.
void GiveAway(const Receive_AuctionRegister&) {
  const auto* offered = Asked<Request_AuctionRegister>();
  if (offered && offered->sinfo.nItemDBIndex != 0)
    GameItem::instance->RemoveInventoryItemData(static_cast<std::int64_t>(offered->sinfo.nItemDBIndex));
  PostMarketEvent(MarketItemRegisterSuccess);
}

// The item enters the bag before the event is posted, so a listener that reads the bag finds it
// there.
void TakeBought(const Receive_AuctionBuy& answer) {
  Take(answer.sinfo.equipItemInfo, answer.sinfo.skillbookItemInfo);
  PostMarketEvent(MarketItemBuySuccess);
}

// Unlike the answer to a purchase, this one has its item fields directly in the packet, not in
// sinfo.
void TakeBack(const Receive_AuctionUnRegister& answer) {
  Take(answer.equipItemInfo, answer.skillbookItemInfo);
  PostMarketEvent(MarketItemUnRegisterSuccess);
}

const PacketFamily deals(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_AuctionRegister>({SM_AUCTION_REGISTER}, GiveAway);
  handlers.On<Receive_AuctionBuy>({SM_AUCTION_BUY}, TakeBought);
  handlers.On<Receive_AuctionUnRegister>({SM_AUCTION_UNREGISTER}, TakeBack);
  // The item stays on the market, so the bag needs no change.
  handlers.On<Receive_AuctionReRegister>({SM_AUCTION_REREGISTER}, [](const Receive_AuctionReRegister&) {
    PostMarketEvent(MarketItemReRegisterSuccess);
  });
  // Passes the server's data on as the parameter of the event; the money itself is not booked
  // here.
  handlers.On<Receive_AuctionSettleup>({SM_AUCTION_SETTLEUP}, [](const Receive_AuctionSettleup& answer) {
    PostMarketEvent(MarketitemSoldSuccess, answer.sinfo);
  });
});

const PacketFamily tokens(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_FT_Exchange_Base_Info>({SM_FT_EXCHANGE_BASE_INFO},
                                             [](const Receive_FT_Exchange_Base_Info& answer) {
                                               PostMarketEvent(MarketFTExchangeBaseInfoSuccess, answer);
                                             });
  // The balance goes straight to its own handler, and no market event is posted from here.
  handlers.On<Receive_BalanceOf_Info>({SM_BALANCEOF_INFO}, ReceiveBalanceOfFerl);
  // Both messages lead to the same event and their contents are not read, so the base packet type
  // is enough.
  handlers.On<ReceivePacket>({SM_FT_EXCHANGE_INFO, SM_FT_CONSUME_INFO},
                             [](const ReceivePacket&) { PostMarketEvent(MarketFTExchangeSuccess); });
});

} // namespace
