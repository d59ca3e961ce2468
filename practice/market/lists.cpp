// Lists of the market, page by page.
#include "practice/market/market.h"
#include "practice/names.h"
#include "practice/world/quests/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Offers = std::vector<const Offer*>;

constexpr std::size_t perPage = 10;
// The request's order number is compared with these values. Any other number leaves the list as
// Select returns it, newest first.
enum Order : std::uint8_t { ByDate, ByPrice, ByGrade };

// Fills the fields that the three kinds of record share. Foreign, Own and Traded each add what
// their own list needs.
template <class Record>
Record RecordOf(const Offer& offer) {
  Record record;
  record.nAuctionIdx = offer.id;
  record.countItemInfo = offer.stack;
  record.equipItemInfo = {offer.piece.itemID,
                          offer.piece.quality_grade,
                          offer.piece.level,
                          offer.piece.exp,
                          offer.piece.enchant_level,
                          offer.piece.equipType,
                          offer.piece.list_random_option,
                          offer.piece.attribute,
                          offer.piece.list_jewel};
  record.skillbookItemInfo = {offer.book.nID, offer.book.nPercent, offer.book.nLifeTime, offer.book.nValue};
  record.wstrNickName = offer.seller->nickname;
  record.nSellPrice = offer.price;
  return record;
}

// Tells other players only that there is a password; just Own, for the seller's list, contains the
// password itself. The unused player is there so that Send can call Foreign, Own and Traded in the
// same way.
CSPACKET_AUCTION_ITEM_INFO Foreign(const Offer& offer, const Player&) {
  auto record = RecordOf<CSPACKET_AUCTION_ITEM_INFO>(offer);
  record.nExpireDatatime = offer.endsAt;
  record.bPassword = offer.password != 0;
  return record;
}

CSPACKET_AUCTION_MYITEM_INFO Own(const Offer& offer, const Player&) {
  auto record = RecordOf<CSPACKET_AUCTION_MYITEM_INFO>(offer);
  record.nExpireDatatime = offer.endsAt;
  record.bPassword = offer.password != 0;
  record.nPassword = offer.password;
  return record;
}

// Needs an offer with a buyer, since it reads the buyer's name without a check. ListTrades selects
// only such offers.
CSPACKET_AUCTION_SOLDITEM_INFO Traded(const Offer& offer, const Player& reader) {
  auto record = RecordOf<CSPACKET_AUCTION_SOLDITEM_INFO>(offer);
  record.bMySell = offer.seller.get() == &reader;
  record.wstrBuyerNickName = offer.buyer->nickname;
  record.bSettleup = offer.isSettled;
  return record;
}

// The pointers lead into the market's own offers. Use them before the next call of MarketOf, which
// can erase offers when it restocks or forgets old trades.
Offers Select(WorldService& world, const WorldClient& client, const auto& isMeant) {
  Offers chosen;
  for (const auto& [id, offer] : MarketOf(world, *client.player).offers) {
    if (isMeant(offer)) chosen.push_back(&offer);
  }
  // Market::Add counts the ids up. A renewed offer keeps its id, and so its old place in this
  // order.
  std::ranges::reverse(chosen); // newest first
  return chosen;
}

// Sorts the offers. If `turned`, the order begins with the offers that end first, or with the most expensive
// or best ones.
void Sort(Offers& offers, std::uint8_t order, bool turned) {
  // Swaps the comparison instead of reversing the sorted list: the sort is stable, so offers with
  // equal keys stay newest first in both directions.
  const auto by = [&](auto key) {
    std::ranges::stable_sort(offers, [&](const Offer* left, const Offer* right) {
      return turned ? key(*left) > key(*right) : key(*left) < key(*right);
    });
  };
  // The last digit of the group number serves as the grade: group 1234 has grade 4.
  const auto grade = [](const Offer& offer) { return GroupOf(offer.Item()) % 10; };
  // By date, an order that isn't turned needs no sorting, because Select has already put the
  // newest first.
  if (order == ByDate && turned) std::ranges::stable_sort(offers, {}, &Offer::endsAt);
  if (order == ByPrice) by([](const Offer& offer) { return offer.price; });
  if (order == ByGrade) by(grade);
}

// Sends one page. A number after the last page means the last page.
template <class Answer>
void Send(WorldService& world, WorldClient& client, Answer answer, const Offers& offers, std::uint32_t page,
          auto toRecord) {
  // Rounds up: 21 offers give (21 + 9) / 10 = 3 pages, and no offers give 0.
  const auto pages = static_cast<std::uint32_t>((offers.size() + perPage - 1) / perPage);
  answer.sinfo.nTotalPage = pages;
  // An empty list has 0 pages but is sent as page 1, since std::clamp needs an upper limit that
  // isn't below the lower one. Page 0 also becomes 1, or the subtraction below would wrap around.
  answer.sinfo.nPage = std::clamp(page, 1u, std::max(pages, 1u));
  // Page 3 of 21 offers skips 20 and sends the last one.
  for (const Offer* offer :
       offers | std::views::drop((answer.sinfo.nPage - 1) * perPage) | std::views::take(perPage))
    answer.listAuctionItem.push_back(toRecord(*offer, *client.player));
  world.Send(client, answer);
}

// A group contains all groups whose numbers begin with its own number.
void Search(WorldService& world, WorldClient& client, const Request_AuctionSearch& request) {
  NeedsNoLesson(client.player->Leader(), Lesson::Market);
  const std::string group = std::to_string(request.sinfo.nItemNameID);
  // Compares the numbers as text: 12 finds the groups 12, 120 and 1234, but not 312.
  Offers offers = Select(world, client, [&group](const Offer& offer) {
    return offer.IsOnSale() && std::to_string(GroupOf(offer.Item())).starts_with(group);
  });
  Sort(offers, request.sinfo.nOrderBy, request.sinfo.nOrderType != 0);
  Send(world, client, Receive_AuctionSearch(SM_AUCTION_SEARCH), offers, request.sinfo.nPage, Foreign);
}

void SearchSeller(WorldService& world, WorldClient& client, const Request_AuctionSearchByNick& request) {
  const std::string& name = request.sinfo.wstrNickName;
  const Market& market = MarketOf(world, *client.player);
  const bool isTrader = std::ranges::any_of(
      market.traders, [&name](const auto& trader) { return IsSameName(trader->nickname, name); });
  // Only an unknown name is refused. A trader or player who has nothing on sale gets an empty
  // list.
  if (!isTrader && !world.realm.IsTaken(client.player->world, name))
    return world.Refuse(client, request, MarketRefusal::NoSuchSeller);
  Offers offers = Select(world, client, [&name](const Offer& offer) {
    return offer.IsOnSale() && IsSameName(offer.seller->nickname, name);
  });
  Sort(offers, request.sinfo.nOrderBy, false);
  Send(world, client, Receive_AuctionSearchByNick(SM_AUCTION_SEARCH_BYNICK), offers, request.sinfo.nPage,
       Foreign);
}

std::uint16_t Count(const Offers& offers, const auto& isMeant) {
  return static_cast<std::uint16_t>(
      std::ranges::count_if(offers, [&isMeant](const Offer* offer) { return isMeant(*offer); }));
}

void ListOwn(WorldService& world, WorldClient& client, const Request_AuctionSearchMineSell& request) {
  const Offers offers = Select(
      world, client, [&client](const Offer& offer) { return offer.seller == client.player && !offer.buyer; });
  Receive_AuctionSearchMineSell answer(SM_AUCTION_SEARCH_MINE_SELL);
  answer.sinfo.nSellItemQuy = Count(offers, [](const Offer& offer) { return offer.IsOnSale(); });
  // Select has left out sold offers, so those that aren't on sale have expired: 12 offers with 9
  // on sale leave 3. Both numbers cover the whole list, not just the page.
  answer.sinfo.nExpiredSellItemQty = static_cast<std::uint16_t>(offers.size() - answer.sinfo.nSellItemQuy);
  Send(world, client, std::move(answer), offers, request.sinfo.nPage, Own);
}

void ListTrades(WorldService& world, WorldClient& client, const Request_AuctionSearchMineSold& request) {
  const auto isMine = [&client](const Offer& offer) { return offer.seller == client.player; };
  const Offers offers = Select(world, client, [&](const Offer& offer) {
    return offer.buyer && (isMine(offer) || offer.buyer == client.player);
  });
  Receive_AuctionSearchMineSold answer(SM_AUCTION_SEARCH_MINE_SOLD);
  answer.sinfo.nRecentSoldItemQuy = Count(offers, isMine);
  // The rest are purchases. No trade counts as both, because Buy refuses a player's own offers.
  answer.sinfo.nRecentBuyItmQty = static_cast<std::uint16_t>(offers.size() - answer.sinfo.nRecentSoldItemQuy);
  // Sales whose money the seller hasn't collected yet; Settle marks them as settled.
  answer.sinfo.nNeedSettleupItemQuy =
      Count(offers, [&](const Offer& offer) { return isMine(offer) && !offer.isSettled; });
  Send(world, client, std::move(answer), offers, request.sinfo.nPage, Traded);
}

// The handlers keep no list between requests. Each page is selected, sorted and cut anew, so an
// offer can move to another page when others are added or end.
const WorldFeature lists([](WorldService& world) {
  world.On(CM_AUCTION_SEARCH, Search);
  world.On(CM_AUCTION_SEARCH_BYNICK, SearchSeller);
  world.On(CM_AUCTION_SEARCH_MINE_SELL, ListOwn);
  world.On(CM_AUCTION_SEARCH_MINE_SOLD, ListTrades);
});

} // namespace
} // namespace practice
