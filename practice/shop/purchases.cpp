// Purchases in the shop. Wares for real money are delivered when the store has reported the payment.
#include <charconv>

#include "practice/file_order.h"
#include "practice/guilds/guilds.h"
#include "practice/items/storage.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/shop/special_buffs.h"
#include "practice/world/events/events.h"
#include "practice/world/hero/mounts.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/status_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const TwoKeyTable<TableDataWorldBuffEvent> eventBuffTable("Common/MMO_Buff_Event");

constexpr std::uint8_t packageMail = 12;

// The number comes from the client unchecked. The code tests only for Free and Money, so any other
// value is handled like Price.
enum class PayType : std::uint8_t { Price = 1, Free, Money };

// `fits` selects the wares. `pack` runs before payment and `deliver` after it, and either may be
// null.
struct Kind {
  bool (*fits)(const Ware&);
  SpecialWares::Act pack, deliver;
};
// The list is a local static, so it exists as soon as the first SpecialWares constructor needs it.
// Those constructors run during static initialization, whose order across files isn't fixed.
auto& Kinds() {
  static InFileOrder<Kind> kinds;
  return kinds;
}

// `step` selects `pack` or `deliver`, so both phases share one loop. Every kind that fits runs,
// not just the first, and a refusal by one doesn't stop those after it.
void Run(SpecialWares::Act Kind::* step, Sale& sale) {
  for (const auto& [file, kind] : Kinds()) {
    if (kind.fits(sale.ware) && kind.*step) (kind.*step)(sale);
  }
}

// Returns the price, which an event may have lowered.
ItemAmount PriceOf(WorldClient& client, const Ware& ware, std::uint32_t count) {
  ItemAmount price = ware.price;
  // The discount applies to the total, not to one piece. Three items at 20 crystals cost 60, and a
  // buffValue of 1000 takes off 60 * 1000 / 10'000 = 6, which leaves 54.
  price.count *= count;
  const bool isLowered =
      WealthType{price.id} == WealthType::Crystal && HasSpecialBuff(*client.player, discountBuff);
  if (isLowered) price.count -= price.count * eventBuffTable->GetDataTwoKey(discountBuff)->buffValue / 10'000;
  return price;
}

// Returns nothing if the purchase may go on. The version is compared first, because the other
// checks only make sense if the client chose from the present catalogue. An unknown ware fails
// `isPriced`, so the lines after that test can use the pointer.
std::optional<Refusal> WhyNot(WorldService& world, WorldClient& client, const Request_Shop_Buy& request) {
  if (request.m_nShopVersion != ShopVersion(world)) return Refusal::ShopChanged;
  const Ware* ware = FindWare(request.m_nShopID);
  const bool isPriced =
      ware && IsSoldIn(world, *ware) && ware->won == 0 && PayType{request.m_nPayType} != PayType::Money;
  // A number must be sent exactly when the player chooses it. Ware 23001 has count 0 and needs a
  // quantity above 0, while ware 23004 has count 5 and needs quantity 0.
  const bool isCounted = ware && (ware->count == 0) == (request.m_nBuyQty > 0);
  if (!isPriced || !isCounted) return Refusal::NotOnSale;
  if (client.player->Leader().Level() < ware->level) return Refusal::LevelTooLow;
  const auto guild = client.player->guild.lock();
  // A player without a guild counts as guild level 0, which is enough for wares that ask for none.
  if (ware->guildLevel > (guild ? guild->Level() : 0)) return Refusal::NotOnSale;
  const bool isFree = PayType{request.m_nPayType} == PayType::Free;
  if (isFree && LeftForFree(world, client, *ware) == 0) return Refusal::NothingFree;
  const std::uint32_t count = std::max(request.m_nBuyQty, 1u);
  // For wares with a chosen number, the limit counts items. For the others `count` is 1, so it
  // counts purchases.
  if (ware->limit > 0 && LeftToBuy(world, client, *ware) < count) return Refusal::SoldOut;
  return {};
}

// Only wares with count 0 use the chosen number: 4 of ware 23001 give 4 potions, but ware 23003
// gives 10. A package that has missions and no contents yields an empty list.
std::vector<ItemAmount> GoodsOf(const Ware& ware, std::uint32_t count) {
  if (ware.IsPackage()) return ware.contents;
  return {ItemAmount(ware.item, ware.count == 0 ? count : ware.count)};
}

// Returns the number of the week. Weeks begin on Monday, while days since 1970 begin with a Thursday.
std::uint64_t WeekOf(std::uint64_t day) {
  // Day 3 is a Sunday, and (3 + 3) / 7 = 0. Day 4 is a Monday, and (4 + 3) / 7 = 1, so the number
  // changes between them.
  return (day + 3) / 7;
}

// Derives the new count from what is left instead of adding to the stored one, so an expired entry
// starts afresh. With a limit of 5 and 3 left, buying one stores 5 - 3 + 1 = 3. After a reset 5
// are left, and it stores 1.
void Note(WorldService& world, WorldClient& client, const Ware& ware, std::uint32_t count, bool isFree) {
  ShopRecord& record = client.player->Of<ShopRecord>();
  const std::uint64_t now = MomentOfToday(world);
  if (isFree) record.hadFree[ware.id] = {ware.freeUses - LeftForFree(world, client, ware) + 1, now};
  if (ware.limit > 0) record.bought[ware.id] = {ware.limit - LeftToBuy(world, client, ware) + count, now};
}

void NoteLessons(Hero& hero, const Ware& ware) {
  if (ware.scene != 0) NeedsNoLesson(hero, Lesson::DrawCard);
  const auto* item = materialTable->GetData(ware.item);
  if (item && ItemKind{item->type} == ItemKind::POTION_INSTANT) NeedsNoLesson(hero, Lesson::BuyPotion);
}

void Sell(WorldService& world, WorldClient& client, const Request_Shop_Buy& request) {
  if (const auto refusal = WhyNot(world, client, request)) return world.Refuse(client, request, *refusal);
  // WhyNot has refused unknown ids already, so the pointer can't be null here.
  const Ware& ware = *FindWare(request.m_nShopID);
  const std::uint32_t count = std::max(request.m_nBuyQty, 1u);
  Sale sale{world, client, ware, count, GoodsOf(ware, count), Receive_Shop_Buy(SM_SHOP_BUY)};
  // Must come before the trade, because it may change the goods that are traded, or refuse while
  // the player still has his money.
  Run(&Kind::pack, sale);
  if (sale.refusal) return world.Refuse(client, request, *sale.refusal);
  const bool isFree = PayType{request.m_nPayType} == PayType::Free;
  Bargain bargain{.goods = sale.goods};
  if (!isFree) bargain.price = {PriceOf(client, ware, count)};
  const auto gains = Trade(world, client, request, bargain);
  // After a failed trade nothing is noted, counted or delivered, so a limit is only used up by
  // goods the player got.
  if (!gains) return;
  Note(world, client, ware, count, isFree);
  NoteLessons(client.player->Leader(), ware);
  // Ferl can be sold again, so buying them doesn't count.
  if (!isFree && ware.item != static_cast<std::int32_t>(WealthType::Ferl))
    CountPurchase(world, *client.player, bargain.price);
  if (const std::uint32_t points = MileageOf(ware); !isFree && points > 0)
    Give(world, client, {ItemAmount(WealthType::Mileage, points * count)});
  // Runs before the answer is completed. What it writes to the version or the four lists below is
  // overwritten, while its other changes to the answer reach the client.
  Run(&Kind::deliver, sale);
  sale.answer.m_nShopVersion = ShopVersion(world);
  sale.answer.listWealth = gains->wealth;
  sale.answer.listEquips = gains->pieces;
  sale.answer.listCost = gains->stacks;
  sale.answer.listBooks = gains->books;
  world.Send(client, sale.answer);
}

// Compares only the version. Level, limit and price are judged by Sell when the purchase itself
// arrives.
void Allow(WorldService& world, WorldClient& client, const Request_Shop_Buy_Pre_Check& request) {
  if (request.m_nShopVersion != ShopVersion(world))
    return world.Refuse(client, request, Refusal::ShopChanged);
  Receive_Shop_Buy_Pre_Check answer(SM_SHOP_BUY_PRE_CHECK);
  answer.m_nShopVersion = request.m_nShopVersion;
  answer.m_nShopID = request.m_nShopID;
  answer.m_nShopType = request.m_nShopType;
  world.Send(client, answer);
}

// Resets the limit of a ware, which an event allows once.
void ResetLimit(WorldService& world, WorldClient& client, const Request_Shop_PPurChaseLimit_Init& request) {
  auto& bought = client.player->Of<ShopRecord>().bought;
  const Ware* ware = FindWare(request.shopID);
  // EndSpecialBuff uses up the buff, so it must stay last: if an earlier condition refuses, the
  // player keeps it. HasForGood is tested for having a value, not for true, because LeftToBuy
  // ignores the record for such wares and erasing it would change nothing.
  if (!ware || HasForGood(*client.player, *ware) || !bought.contains(request.shopID) ||
      !EndSpecialBuff(*client.player, limitBuff))
    return world.Refuse(client, request, Refusal::NotOnSale);
  bought.erase(request.shopID);
  Receive_Shop_PPurchaseLimit_Init answer(SM_SHOP_PPURCHASELIMIT_INIT);
  answer.specialBuffID = limitBuff;
  answer.shopID = request.shopID;
  world.Send(client, answer);
}

// Orders of all players. An order is placed by Reserve, then marked as paid by HandlePayment and
// as claimed by Claim or ClaimAll, in either order. Settle delivers it once both marks are set.
struct Orders {
  static constexpr std::string_view savedAs = "store orders";
  void Layout(StateCodec& io) {
    io(open, count);
    // Comes after the codec call, so that entries just read are covered. Orders without a buyer
    // can't be delivered to anyone.
    std::erase_if(open, [](const auto& order) { return !order.second.buyer; });
  }

  struct Order {
    std::shared_ptr<Player> buyer;
    std::string product;
    bool isPaid = false;
    std::uint64_t placedAt = 0;
    bool isClaimed = false; // true if the buyer's client has reported the purchase, too
    std::uint32_t hero = 0; // class of the hero for whom it was ordered; 0 in old files
    bool isDelivered = false;
    void Layout(StateCodec& io) { io(buyer, product, isPaid, placedAt, isClaimed, hero, isDelivered); }
  };
  std::map<std::string, Order> open; // by id
  // Reserve makes the ids from this number. It must not drop when old orders are erased, or an id
  // would be used twice.
  int count = 0; // number of all orders
};

// Returns the ware, or null if it isn't sold for real money.
const Ware* WareOfProduct(std::string_view product) {
  constexpr std::string_view prefix = "ware-";
  std::uint32_t id = 0;
  // "ware-7001" gives 7001. Without the prefix or a readable number, `id` stays 0.
  if (product.starts_with(prefix))
    std::from_chars(product.data() + prefix.size(), product.data() + product.size(), id);
  const Ware* ware = FindWare(id);
  return ware && ware->won > 0 ? ware : nullptr;
}

void Reserve(WorldService& world, WorldClient& client, const Request_Shop_InApp_Reserve& request) {
  const Ware* ware = WareOfProduct(request.info.wstrProductID);
  if (!ware) return world.Refuse(client, request, Refusal::NotOnSale);
  if (ware->limit > 0 && LeftToBuy(world, client, *ware) == 0)
    return world.Refuse(client, request, Refusal::SoldOut);
  // This sale is only a trial, and its goods are discarded. DeliverPaid packs anew once the order
  // is paid, and only then does the purchase count towards the limit.
  Sale sale{world, client, *ware, 1, GoodsOf(*ware, 1), Receive_Shop_Buy(SM_SHOP_BUY)};
  Run(&Kind::pack, sale); // may refuse, such as for a pass that is still running
  if (sale.refusal) return world.Refuse(client, request, *sale.refusal);
  Orders& orders = world.Of<Orders>();
  const std::uint64_t now = world.SecondsSince1970();
  // Cancelled payments aren't reported, and some payments take days. Delivered orders stay as long, because
  // stores and clients may report them again.
  std::erase_if(orders.open, [now](const auto& order) {
    // The two flags are equal if the order is unpaid, or paid and delivered. An order that is paid
    // but not delivered is kept however old it is.
    return order.second.isPaid == order.second.isDelivered && order.second.placedAt + 30 * day < now;
  });
  Receive_Shop_InApp_Reserve answer(SM_SHOP_INAPP_RESERVE);
  answer.result = {request.info.wstrProductID, "order-" + std::to_string(++orders.count)};
  orders.open[answer.result.wstrOrderID] = {.buyer = client.player,
                                            .product = answer.result.wstrProductID,
                                            .placedAt = now,
                                            .hero = client.player->leader};
  world.Send(client, answer);
}

// Stores that the client has reported the purchase. It may do so before the store, whose report decides.
void Claim(WorldService& world, WorldClient& client, const Request_Shop_InApp_Complete& request) {
  auto& open = world.Of<Orders>().open;
  const auto order = open.find(request.info.wstrOrderID);
  if (order == open.end() || order->second.buyer != client.player)
    return world.Refuse(client, request, Refusal::NotOnSale);
  // Nothing is answered here. The client hears from Settle when the goods are delivered.
  order->second.isClaimed = true;
}

// Delivers orders that were paid while the player was away.
void ClaimAll(WorldService& world, WorldClient& client) {
  for (auto& [id, order] : world.Of<Orders>().open) {
    // Unpaid orders are marked too, so a payment that arrives later needs no further report from
    // the client.
    if (order.buyer == client.player) order.isClaimed = true;
  }
}

// Runs with the updates, so an order that is skipped for now is tried again later.
void Settle(WorldService& world, WorldClient& client, double) {
  for (auto& [id, order] : world.Of<Orders>().open) {
    if (!order.isPaid || !order.isClaimed || order.isDelivered || order.buyer != client.player) continue;
    const Ware* ware = WareOfProduct(order.product);
    if (!ware) continue; // the shop doesn't sell the product at present
    // A package that was ordered twice begins again when it is finished, or its unclaimed rewards would be
    // lost.
    if (IsRunning(*client.player, *ware)) continue;
    // The order stays in the map, and this flag alone keeps later updates from delivering it
    // again.
    order.isDelivered = true;
    DeliverPaid(world, client, *ware, order.hero == 0 || order.hero == client.player->leader);
    Receive_Shop_InApp_Complete answer(SM_SHOP_INAPP_COMPLETE);
    answer.wstrProductID = order.product;
    answer.wstrOrderID = id;
    world.Send(client, answer);
  }
}

// Notifies a client of free goods that the player can still get today: after he has signed in, and after
// midnight.
void SendFreeUses(WorldService& world, WorldClient& client, double) {
  struct LastDay {
    std::chrono::local_days day{};
  };
  // The place is tested first, so the day isn't used up while the hero is nowhere. The exchange
  // stores today and compares the former day at once, which lets the search below run once a day.
  // A new client starts with the default day and passes.
  if (!client.place || std::exchange(client.Of<LastDay>().day, world.Today()) == world.Today()) return;
  const bool isAnyLeft = std::ranges::any_of(Wares(), [&](const Ware& ware) {
    return ware.freeUses > 0 && ware.level <= client.player->Leader().Level() && IsSoldIn(world, ware) &&
           LeftForFree(world, client, ware) > 0;
  });
  if (isAnyLeft) world.Send(client, SM_SHOP_REFILLTICKET_CANUSE);
}

const WorldFeature purchases([](WorldService& world) {
  world.On(CM_SHOP_BUY, Sell);
  world.On(CM_SHOP_BUY_PRE_CHECK, Allow);
  world.On(CM_SHOP_PPURCHASELIMIT_INIT, ResetLimit);
  world.On(CM_SHOP_INAPP_RESERVE, Reserve);
  world.On(CM_SHOP_INAPP_COMPLETE, Claim);
  world.OnEntry(ClaimAll);
  world.OnUpdate(Settle);
  world.OnEntry([](WorldService& server, WorldClient& client) { SendFreeUses(server, client, 0); });
  world.OnUpdate(SendFreeUses);
});

} // namespace

// `where` defaults to the place of the declaration, so kinds are ordered by the file that declares
// them. The object itself keeps nothing.
SpecialWares::SpecialWares(bool (*fits)(const Ware&), Act pack, Act deliver, std::source_location where) {
  Kinds().emplace(FileOf(where), Kind{fits, pack, deliver});
}

std::chrono::local_days DayOf(const WorldService& world, std::uint64_t secondsSince1970) {
  // The age is taken from the clock in seconds and then subtracted from the calendar's time, which
  // carries the moment over to local days. The signed type makes a moment in the future a negative
  // age.
  const auto ago = static_cast<std::int64_t>(world.SecondsSince1970() - secondsSince1970);
  return std::chrono::floor<std::chrono::days>(world.Now() - std::chrono::seconds(ago));
}

std::uint64_t MomentOfToday(const WorldService& world) {
  // Positive only if the clock is behind the start of today. At 23:50 on the day before, it is
  // 600, and the result is moved forward to midnight. Otherwise nothing is added.
  const auto early = std::chrono::ceil<std::chrono::seconds>(DateTime(world.Today()) - world.Now()).count();
  return world.SecondsSince1970() + static_cast<std::uint64_t>(std::max<std::int64_t>(early, 0));
}

std::optional<bool> HasForGood(Player& player, const Ware& ware) {
  Hero& hero = player.Leader();
  if (ware.limit != 1) return std::nullopt;
  // Has a value only if the ware is a mount. One that still lies in the bag as an item counts as
  // owned, too.
  if (const auto hasMount = HasMountOf(hero, ware.item))
    return *hasMount || hero.bag.Count(static_cast<std::uint32_t>(ware.item)) > 0;
  if (ware.category != costumeCategory || ClassOfCostume(ware) != hero.heroClass) return std::nullopt;
  // Each piece is looked up in the variant for this hero, in storage and in the bag. One missing
  // piece makes the result false.
  return std::ranges::all_of(ware.contents, [&](const ItemAmount& part) {
    const std::int32_t own = hero.VariantOf(part.id);
    return IsInStorage(player, own) || std::ranges::any_of(hero.bag.pieces, [own](const auto& held) {
             return std::cmp_equal(held.second.itemID, own);
           });
  });
}

// Possession goes before the record. Callers test `limit > 0` first, because a ware without a
// limit gives 0 here as well.
std::uint32_t LeftToBuy(WorldService& world, WorldClient& client, const Ware& ware) {
  if (const auto has = HasForGood(*client.player, ware)) return *has ? 0 : ware.limit;
  auto& bought = client.player->Of<ShopRecord>().bought;
  const auto had = bought.find(ware.id);
  if (had == bought.end()) return ware.limit;
  had->second.last = std::min(had->second.last, MomentOfToday(world)); // in case the clock was wrong before
  const std::uint64_t today = world.SecondsSince1970() / day, lastDay = had->second.last / day;
  // A weekly package bought on day 10, a Sunday, is available again on day 11, since the week goes
  // from 1 to 2. Another ware with limitDays 7 has to wait until day 17.
  const bool isOver = ware.IsPackage() && ware.limitDays == 7
                          ? WeekOf(today) > WeekOf(lastDay)
                          : ware.limitDays > 0 && today >= lastDay + ware.limitDays;
  // The minimum keeps the unsigned subtraction from wrapping if the count exceeds the limit.
  return isOver ? ware.limit : ware.limit - std::min<std::uint32_t>(had->second.count, ware.limit);
}

std::uint32_t LeftForFree(WorldService& world, WorldClient& client, const Ware& ware) {
  const auto& hadFree = client.player->Of<ShopRecord>().hadFree;
  const auto had = hadFree.find(ware.id);
  // An entry from an earlier day is ignored rather than erased, and Note overwrites it at the next
  // free use.
  const bool isToday = had != hadFree.end() && DayOf(world, had->second.last) == world.Today();
  return ware.freeUses - (isToday ? std::min<std::uint32_t>(had->second.count, ware.freeUses) : 0);
}

bool HandlePayment(WorldService& world, const std::string& order) {
  auto& open = world.Of<Orders>().open;
  const auto placed = open.find(order);
  if (placed == open.end()) return false;
  // Only marks the order. A repeated report sets the same flag and returns true again, without a
  // second delivery.
  placed->second.isPaid = true;
  return true;
}

void DeliverPaid(WorldService& world, WorldClient& client, const Ware& ware, bool isForLeader) {
  Sale sale{world, client, ware, 1, GoodsOf(ware, 1), Receive_Shop_Buy(SM_SHOP_BUY)};
  Run(&Kind::pack, sale);
  for (const ItemAmount& goods : sale.goods) {
    const bool isSent = Purse::IsCurrency(goods.id) || Bag::IsStacked(goods.id);
    // Each item is tried alone and after the earlier ones were given, so one that the hero can't
    // take goes by mail while the rest still arrive directly.
    if (isForLeader && isSent && !WhyNoTrade(client.player->Leader(), {.goods = {goods}})) {
      Give(world, client, {goods});
    } else {
      PostParcels(world, *client.player, {{packageMail, goods, NameKeyOf(ware)}}, PostBox::Purchases);
    }
  }
  Note(world, client, ware, 1, false);
  CountPurchase(world, *client.player, {});
  Run(&Kind::deliver, sale);
}

} // namespace practice
