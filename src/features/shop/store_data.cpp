/*
 * Holds the shop's data in static members and answers questions about it. A message from the
 * server goes through Init(shop) to Take(), which merges it into the stored packet, and on to
 * ListGoods(), which builds the goods by category from that packet. The Find functions and the
 * ticket checks read only this finished map, so they find nothing until a message has arrived.
 * Signing in empties the lists again.
 */
#include "features/shop/store_data.h"

#include "core/events/popup_types.h"
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "player/account/user_info.h"
#include "player/reset_on_sign_in.h"
#include "protocol/shop/shop_catalogue.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/table_manager.h"

using namespace std::chrono;

namespace {

// Both ends belong to the sale.
bool IsOnSale(DateTime start, DateTime end, DateTime now) {
  return start <= now && now <= end;
}

// Returns the chosen field of the row with this index, or 0 if no row has it.
double AmountIn(const auto& prices, std::int32_t id, auto amount) {
  const auto price =
      std::ranges::find(prices, static_cast<std::uint32_t>(id), [](const auto& row) { return row.index; });
  return price == prices.end() ? 0 : std::invoke(amount, *price);
}

const ResetOnSignIn noGoods([] { StoreData::Init(); });

} // namespace

void StoreData::Init() {
  version = 0;
  _packet_result.reset();
  dic_store_item.clear();
  lst_popular_item.clear();
  lst_limit_item.clear();
  listFerlStorePurchaseItem.clear();
  freeUses.clear();
  openOrders.clear();
  Clicked_Select_Goods = nullptr;
}

void StoreData::Init(const Receive_Shop_All_Infos& shop) {
  // Only a message with a new version replaces the popular goods and the Ferl prices. The purchase
  // limits are replaced by every message.
  const bool isNew = shop.nNewVersion != 0;
  Take(RES_ShopSaleListDataContainer(shop));
  if (isNew) {
    lst_popular_item.clear();
    for (const auto& item : shop.listPopularItem)
      lst_popular_item.push_back({item.m_nId, item.m_nGoodsGetType, item.m_nGoodsID, item.m_wstrImage});
    if (shop.nIAPExist == 1)
      std::erase_if(lst_popular_item, [](const PopularItem& item) {
        return item.m_nGoodsGetType == PopularItem::leadsToRealMoney;
      });
    InitFerlStoreData(shop);
  }
  lst_limit_item.clear();
  for (const auto& limit : shop.listPurchaseLimit)
    lst_limit_item.push_back({static_cast<std::int32_t>(limit.m_nID), limit.m_nBuyQty, limit.m_nBuyMaxQty,
                              CommonMethod::ConvertTimeStampToDateTime(limit.m_nLastBuyDate)});
}

// Stores a message from the server. Keeps the old goods if the message has none and only updates the player's
// data.
void StoreData::Take(RES_ShopSaleListDataContainer received) {
  nextRefillTime = CommonMethod::ConvertTimeStampToDateTime(received.nextRefillTime);
  // The first message is stored whole even if it isn't marked as having goods, since there is
  // nothing yet to merge it into.
  if (received.isTrue || !_packet_result) {
    _packet_result = std::move(received);
    TableManager::instance->LoadPurchaseID(_packet_result->purchaseIdEntity);
  } else {
    // Only the player's part is replaced. The goods, their version and the purchase ids stay those
    // of the last full message.
    _packet_result->isTrue = false;
    _packet_result->nextRefillTime = received.nextRefillTime;
    _packet_result->FreeTicketEntity = std::move(received.FreeTicketEntity);
    _packet_result->purchasePackageEntity = std::move(received.purchasePackageEntity);
    _packet_result->purchasePackageMissionList = std::move(received.purchasePackageMissionList);
  }
  version = _packet_result->shopVersion;
  freeUses.clear();
  for (const auto& ticket : _packet_result->FreeTicketEntity)
    freeUses[ticket.ticketId] = {ticket.ticketId, ticket.ticketValue, ticket.useTime};
  // Has to run before ListGoods(), which looks at the purchases to decide which packages stay
  // listed.
  DropOldPurchases();
  ListGoods();
}

// Needs a stored packet. Builds new objects instead of changing the old ones, so windows may keep
// their Goods, but every reference from GoodsOf() is invalid afterwards.
void StoreData::ListGoods() {
  dic_store_item.clear();
  const DateTime now = UI_ServerTime::UniversalNow();
  for (const auto& row : _packet_result->shopItemEntities) {
    if (IsOnSale(row.StartDay, row.EndDay, now))
      dic_store_item[row.category].push_back(std::make_shared<StoreItem>(row));
  }
  for (const auto& row : _packet_result->packageGoodsEntities) {
    const auto* purchase = row.missionPackageId != 0 ? PurchaseOf(row) : nullptr;
    // A bought mission package stays listed after its sale has ended as long as getReward is 0, so
    // that its owner can still reach the rewards.
    const bool hasRewardsLeft = purchase && purchase->getReward == 0;
    if (IsOnSale(row.startSalesDate, row.endSalesDate, now) || hasRewardsLeft)
      dic_store_item[row.category].push_back(std::make_shared<StoreItem>(row));
  }
}

void StoreData::InitFerlStoreData(const Receive_Shop_All_Infos& shop) {
  listFerlStorePurchaseItem.clear();
  const auto add = [&shop](const auto& row) {
    const auto id = static_cast<std::int32_t>(row.index);
    // Both lists may name the same id. The first row wins, and prices come from the separate lists
    // by that id.
    if (std::ranges::count(listFerlStorePurchaseItem, id, &FerlStorePurchaseItem::id) > 0) return;
    constexpr double rubiesInOne = 100'000;
    using Price = CSPACKET_SHOP_FERL_PURCHASEID_PRICE;
    using Ferl = CSPACKET_SHOP_BUYFERL_PURCHASEID_PRICE;
    using Rubies = CSPACKET_SHOP_BUYREDRUBY_PURCHASEID_PRICE;
    // The server's ruby amount is scaled: 0.5 becomes 50'000.
    listFerlStorePurchaseItem.push_back(
        {id, static_cast<std::int32_t>(row.shopId), AmountIn(shop.listShopFerlPurchaseID, id, &Price::price),
         AmountIn(shop.listShopBuyFerlPurchaseID, id, &Ferl::ferlAmount),
         AmountIn(shop.listShopBuyRedrubyPurchaseID, id, &Rubies::redrubyAmount) * rubiesInOne});
  };
  std::ranges::for_each(shop.listShopTableFerlPurchaseID, add);
  std::ranges::for_each(shop.listShopTableBuyFerlPurchaseID, add);
}

// The reference for an unknown category points to a shared empty list, so callers can loop without
// a check. Copy the list if it must outlive the next message.
const std::vector<StoreData::Goods>& StoreData::GoodsOf(std::int32_t category) {
  static const std::vector<Goods> none;
  const auto found = dic_store_item.find(category);
  return found == dic_store_item.end() ? none : found->second;
}

StoreData::Goods StoreData::Find(std::int32_t category, std::int32_t goodsId) {
  const auto& goods = GoodsOf(category);
  const auto found = std::ranges::find(goods, goodsId, &StoreItem::id);
  return found == goods.end() ? nullptr : *found;
}

// Goes through the categories in ascending order, so the lowest one wins if an id occurs twice.
StoreData::Goods StoreData::Find(std::int32_t goodsId) {
  for (const auto& [category, goods] : dic_store_item) {
    if (const Goods found = Find(category, goodsId)) return found;
  }
  return nullptr;
}

StoreData::Goods StoreData::FindMissionPackage(std::int32_t missionPackageId) {
  const auto& packages = GoodsOf(MISSION_PACKAGE_CATEGORY_INDEX);
  const auto found = std::ranges::find(packages, missionPackageId, &StoreItem::mission_package_id);
  return found == packages.end() ? nullptr : *found;
}

bool StoreData::IsTicketItems() {
  return std::ranges::any_of(dic_store_item, [](const auto& goods) { return IsTicketItems(goods.first); });
}

bool StoreData::IsTicketItems(std::int32_t category) {
  const std::int32_t level = UserInfo::instance().GetLevel();
  // Goods above the hero's level don't count, even if they are free.
  return std::ranges::any_of(GoodsOf(category), [level](const Goods& goods) {
    return goods->GetCostType() == CostType::Ticket && level >= goods->needLevel;
  });
}

// Returns the last refill of free uses. They are refilled once a day, at the time that the server has sent.
DateTime StoreData::RefillStart() {
  // floor rounds down for negative spans too. If the next refill is on the 10th at 6:00 and it is
  // the 9th at 20:00, the difference of -10 hours becomes -1 day, which gives the 9th at 6:00. On
  // the 12th at 7:00 it becomes 2 days, which gives the 12th at 6:00, so an old message still
  // yields the right start.
  return nextRefillTime + floor<days>(UI_ServerTime::UniversalNow() - nextRefillTime);
}
