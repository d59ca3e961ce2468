// Offering, withdrawing, buying and settling. A trader buys an offer of a player if it has the least price:
// some time later, or when a debug command says so.
#include "practice/chat_service.h"
#include "practice/market/market.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t soldText = 1018, expiredText = 1019; // texts for the seller of an offer

ItemAmount Fee(std::int32_t variable, std::uint32_t price) {
  return ItemAmount(WealthType::Gold,
                    std::uint64_t{price} * static_cast<std::uint64_t>(variables.Row(variable).value));
}

// Returns the fee that the seller pays for an offer. Some tables ask for a fixed number of an item.
ItemAmount ListingFee(std::uint32_t price) {
  const auto value = [](std::int32_t variable) { return variables.Row(variable).value; };
  return value(VariableId::hasFixedFee) == 1
             ? ItemAmount(value(VariableId::fixedFeeItem), std::uint64_t(value(VariableId::fixedFeeCount)))
             : Fee(VariableId::listingFee, price);
}

ItemAmount Price(std::uint64_t amount) {
  return ItemAmount(variables.Row(VariableId::marketCurrency).value, amount);
}

// Returns null if there is no such offer, or if it belongs to another player.
Offer* OwnOffer(WorldService& world, const WorldClient& client, std::uint64_t id) {
  auto& offers = MarketOf(world, *client.player).offers;
  const auto found = offers.find(id);
  return found == offers.end() || found->second.seller != client.player ? nullptr : &found->second;
}

// Returns a bargain in which the player gets what was offered.
Bargain Receiving(const Offer& offer) {
  Bargain bargain;
  if (offer.piece.itemID != 0) bargain.pieces = {offer.piece};
  if (offer.book.nID != 0) bargain.books = {offer.book};
  if (offer.stack.item_id != 0) bargain.goods = {ItemAmount(offer.stack.item_id, offer.stack.item_qty)};
  return bargain;
}

// Returns a bargain in which the player gives away what he offers.
Bargain Giving(const Offer& offer) {
  Bargain bargain;
  if (offer.piece.itemID != 0) bargain.spares = {offer.piece.uniqueID};
  if (offer.book.nID != 0) bargain.spares = {offer.book.nSkillBookIdx};
  if (offer.stack.item_id != 0) bargain.price = {ItemAmount(offer.stack.item_id, offer.stack.item_qty)};
  return bargain;
}

// Returns an offer of the item in the request, which stays in the bag. Returns `nullopt` if the item can't be
// given away.
std::optional<Offer> Offered(const WorldClient& client, const CSPACKET_AUCTION_REGISTER_INFO& wish) {
  const Hero& hero = client.player->Leader();
  Offer offer{.seller = client.player, .price = wish.nUserSellPrice};
  PutOnSale(offer);
  if (const auto piece = hero.bag.pieces.find(wish.nItemDBIndex); piece != hero.bag.pieces.end()) {
    offer.piece = piece->second;
    return hero.bag.IsSpare(offer.piece) && !offer.piece.belong ? std::optional(offer) : std::nullopt;
  }
  if (const auto book = hero.bag.books.find(wish.nItemDBIndex); book != hero.bag.books.end()) {
    offer.book = book->second;
    return hero.skills.HoldsBook(wish.nItemDBIndex) || offer.book.belong ? std::nullopt
                                                                         : std::optional(offer);
  }
  if (wish.nItemQty == 0 || hero.bag.Count(wish.nItemDb) < wish.nItemQty) return std::nullopt;
  offer.stack = {wish.nItemDb, wish.nItemQty};
  return offer;
}

void Register(WorldService& world, WorldClient& client, const Request_AuctionRegister& request) {
  auto offer = Offered(client, request.sinfo);
  if (!offer) {
    const bool isThere = client.player->Leader().bag.pieces.contains(request.sinfo.nItemDBIndex);
    return world.Refuse(client, request, isThere ? Refusal::ItemLocked : Refusal::NotOwned);
  }
  if (offer->price == 0 || offer->price < LeastPrice(offer->Item()) * offer->Count())
    return world.Refuse(client, request, Refusal::NotUsable);
  Bargain bargain = Giving(*offer);
  bargain.price.push_back(ListingFee(offer->price));
  if (!Trade(world, client, request, bargain)) return;
  Market& market = MarketOf(world, *client.player);
  if (request.sinfo.bNeedPassword) offer->password = 1000 + static_cast<std::uint32_t>(NewToken() % 9000);
  const std::uint64_t id = market.Add(*offer).id;
  Receive_AuctionRegister answer(SM_AUCTION_REGISTER);
  answer.sInfo = {id, request.sinfo.nItemDBIndex, request.sinfo.nItemDb, request.sinfo.nItemQty};
  world.Send(client, answer);
}

void Renew(WorldService& world, WorldClient& client, const Request_AuctionReRegister& request) {
  Offer* offer = OwnOffer(world, client, request.sinfo.nAuctionIdx);
  if (!offer || offer->buyer || offer->IsOnSale()) return world.Refuse(client, request, Refusal::NotOwned);
  if (!Trade(world, client, request, {.price = {Fee(VariableId::renewalFee, offer->price)}})) return;
  PutOnSale(*offer);
  offer->isReported = false;
  Receive_AuctionReRegister answer(SM_AUCTION_REREGISTER);
  answer.sInfo.nAuctionIdx = offer->id;
  world.Send(client, answer);
}

void Withdraw(WorldService& world, WorldClient& client, const Request_AuctionUnRegister& request) {
  const Offer* offer = OwnOffer(world, client, request.sinfo.nAuctionIdx);
  if (!offer) return world.Refuse(client, request, Refusal::NotOwned);
  if (offer->buyer) return world.Refuse(client, request, MarketRefusal::SoldMeanwhile);
  if (!Trade(world, client, request, Receiving(*offer))) return;
  if (offer->IsOnSale()) Give(world, client, {ListingFee(offer->price)}); // returns the fee
  Receive_AuctionUnRegister answer(SM_AUCTION_UNREGISTER);
  answer.nActionIdx = offer->id;
  answer.equipItemInfo = offer->piece;
  answer.consumeItemInfo = offer->stack;
  answer.skillbookItemInfo = offer->book;
  MarketOf(world, *client.player).offers.erase(offer->id);
  world.Send(client, answer);
}

void Buy(WorldService& world, WorldClient& client, const Request_AuctionBuy& request) {
  auto& offers = MarketOf(world, *client.player).offers;
  const auto found = offers.find(request.sinfo.nAuctionIdx);
  if (found == offers.end() || !found->second.IsOnSale())
    return world.Refuse(client, request, MarketRefusal::Gone);
  Offer& offer = found->second;
  if (offer.seller == client.player) return world.Refuse(client, request, Refusal::Oneself);
  if (offer.password != request.sinfo.nPassword)
    return world.Refuse(client, request, MarketRefusal::WrongPassword);
  Bargain bargain = Receiving(offer);
  bargain.price = {Price(offer.price)};
  if (!Trade(world, client, request, bargain)) return;
  offer.buyer = client.player;
  Receive_AuctionBuy answer(SM_AUCTION_BUY);
  answer.sinfo = {offer.id, offer.piece, offer.stack, offer.book};
  world.Send(client, answer);
}

struct SalesReport {
  double waited = 0; // seconds since the server last checked the player's offers
};

// Notifies the seller of new sales and expired offers, including those from the time when he was offline.
void ReportSales(WorldService& world, WorldClient& client, double seconds) {
  constexpr double interval = 10; // also gives a new client time to enter the chat
  double& waited = client.Of<SalesReport>().waited;
  if (!client.place || (waited += seconds) < interval) return;
  waited = 0;
  Market* market = OpenMarketOf(world, *client.player);
  if (!market) return;
  bool isSold = false, isExpired = false;
  for (auto& [id, offer] : market->offers) {
    if (offer.seller != client.player || offer.isSettled || offer.IsOnSale()) continue;
    (offer.buyer ? isSold : isExpired) |= !std::exchange(offer.isReported, true);
  }
  if (isSold) world.chat.SendSystemMessage(*client.player, soldText);
  if (isExpired) world.chat.SendSystemMessage(*client.player, expiredText);
}

void Settle(WorldService& world, WorldClient& client, const Request_AuctionSettleup& request) {
  Offer* offer = OwnOffer(world, client, request.sinfo.nAuctionIdx);
  if (!offer || !offer->buyer || offer->isSettled) return world.Refuse(client, request, Refusal::NotOwned);
  const auto percent = static_cast<std::uint64_t>(variables.Row(VariableId::saleFeePercent).value);
  const std::uint64_t paid = offer->price - offer->price * percent / 100;
  if (!Trade(world, client, request, {.goods = {Price(paid)}})) return;
  offer->isSettled = true;
  Receive_AuctionSettleup answer(SM_AUCTION_SETTLEUP);
  answer.sinfo = {offer->id, paid};
  world.Send(client, answer);
}

void ForEachOwn(WorldService& world, const WorldClient& client, const auto& change) {
  Market& market = MarketOf(world, *client.player);
  for (auto& [id, offer] : market.offers) {
    if (offer.seller == client.player && !offer.buyer) change(market, offer);
  }
}

const WorldFeature deals([](WorldService& world) {
  world.On(CM_AUCTION_REGISTER, Register);
  world.On(CM_AUCTION_REREGISTER, Renew);
  world.On(CM_AUCTION_UNREGISTER, Withdraw);
  world.On(CM_AUCTION_BUY, Buy);
  world.On(CM_AUCTION_SETTLEUP, Settle);
  world.OnUpdate(ReportSales);
  world.OnDeletion([](WorldService& service, const std::shared_ptr<Player>& deleted) {
    Market& market = MarketOf(service, *deleted);
    std::erase_if(market.offers, [&deleted](const auto& entry) { return entry.second.seller == deleted; });
    // Items that the player has bought stay sold, and their sellers can still collect the money.
    for (auto& [id, offer] : market.offers) {
      if (offer.buyer == deleted) offer.buyer = market.traders.front();
    }
  });
});
const DebugCommand sale("market-sale", [](WorldService& world, WorldClient& client) {
  ForEachOwn(world, client, [](Market& market, Offer& offer) {
    if (offer.IsOnSale()) offer.buyer = market.traders.front(); // also buys what traders don't want
  });
});
const DebugCommand end("market-end", [](WorldService& world, WorldClient& client) {
  ForEachOwn(world, client, [](Market&, Offer& offer) { offer.endsAt = SecondsSince1970(); });
});

} // namespace
} // namespace practice
