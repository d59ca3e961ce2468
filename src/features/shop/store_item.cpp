// Prices and free uses of the shop's goods.
#include "core/helpers/ui_server_time.h"
#include "core/settings/edition.h"
#include "features/shop/store_data.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/shop/shop_purchases.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"

using Item = StoreData::StoreItem;

namespace {

constexpr std::int32_t ofTheirOwnFrame = 6; // category whose goods have the frame of their contents
constexpr std::string_view usualFrame = "UI/prefab/ATL_Common/Frame_Bg_04";

// Returns null for purchase id 0, which marks goods without a money price, so callers must test
// the result.
const TableDataPurchaseID* MoneyPrice(const Item& goods) {
  return goods.purchase_id == 0 ? nullptr
                                : TableManager::instance->tableDataPurchaseID.GetData(goods.purchase_id);
}

// Returns a pointer into the shared list, so use it at once and don't keep it while the list may
// change. Null means that the list has no entry for these goods.
const StoreData::FerlStorePurchaseItem* TokenPrice(const Item& goods) {
  const auto& prices = StoreData::listFerlStorePurchaseItem;
  const auto found = std::ranges::find(prices, goods.id, &StoreData::FerlStorePurchaseItem::shopId);
  return found == prices.end() ? nullptr : &*found;
}

std::string FrameOf(std::int32_t category, std::int32_t product) {
  using Shown = CommonClass::ItemInfo;
  // Decides by category first, so that the product's type is looked up only for goods that show
  // the frame of their contents.
  if (category != ofTheirOwnFrame) return std::string(usualFrame);
  return GameItem::GetItemIconPath(GameItem::GetItemType_ProductType(product), product,
                                   Shown::IconProperty::Background, Shown::IconSize::Big);
}

// Returns the equipment's own icon, since a table row has one picture for the pieces of all classes.
std::string IconOf(const RES_ShopItemEntity& row) {
  // Both conditions must hold before the equipment table is searched. A picture outside of "icon/"
  // is kept as it is, and so is the row's picture if no equipment is found.
  const bool isEquipment =
      ProductType{row.productItemType} == ProductType::Equip && row.goodsImage.starts_with("icon/");
  const auto* equipment = isEquipment ? EquipmentRow(CommonMethod::GetItemID(row.sellItemId)) : nullptr;
  return equipment ? equipment->spriteName : row.goodsImage;
}

} // namespace

// Free uses take precedence over a sale: a row with freeCount 1 and saleCost 500 becomes
// SaleType::Free. This type comes from the row alone and stays the same when the free uses are
// spent, whereas GetCostType follows what is left.
Item::StoreItem(const RES_ShopItemEntity& row)
    : id(row.shopId),
      category(row.category),
      order(row.goodsOder),
      title(row.goodsName),
      desc(row.goodsDesc),
      icon(IconOf(row)),
      icon_bg(FrameOf(row.category, row.sellItemId)),
      cost_id(row.wealthType),
      cost(row.wealthValue),
      sale_cost(row.saleCost),
      ticket_id(row.materialItemId),
      ticket_count(row.materialItemCount),
      free_ticket_count(row.freeCount),
      mileage(row.mileage),
      tag(row.goodsTag),
      play_open_scene(row.playOpenScene),
      shop_type(ShopType::NORMAL),
      sale_type(row.freeCount > 0   ? SaleType::Free
                : row.saleCost != 0 ? SaleType::Sale
                                    : SaleType::Normal),
      purchase_id(row.purchaseId),
      choice_group_id(row.choiceGroupId),
      category_id(row.categoryId),
      product_type(row.productItemType),
      product_id(row.sellItemId),
      product_amount(row.sellItemCount),
      m_nLimitUse(row.m_nLimitUse),
      m_nLimitCount(row.m_nLimitCount),
      m_nLimitCountResetTime(row.m_nLimitCountResetTime),
      m_strLimitTypeDesc(row.m_strLimitTypeDesc),
      m_strLimitValueDesc(row.m_strLimitValueDesc),
      needLevel(row.m_nNeedLevel),
      onOff(row.onOff),
      GuildLevel(row.GuildLevel),
      orderGroup(row.orderGruop),
      orderList(row.orderList),
      saleWeeks(row.saleWeeks) {}

// A package's row has no ticket, free uses or single product, so those members keep the defaults
// of the class. It brings goodsType, goodsValue and goodsCount instead, along with the mission
// package.
Item::StoreItem(const RES_ShopPackageGoodsEntity& row)
    : id(row.id),
      category(row.category),
      order(row.packageOrder),
      title(row.name),
      desc(row.desc),
      icon(row.bgImage),
      icon_bg(usualFrame),
      cost_id(row.wealthType),
      cost(row.wealthValue),
      sale_cost(row.saleCost),
      mileage(row.mileage),
      tag(row.packageTag),
      shop_type(ShopType::PACKAGE),
      sale_type(row.saleCost != 0 ? SaleType::Sale : SaleType::Normal),
      goodsType(row.goodsType),
      goodsValue(row.goodsValue),
      goodsCount(row.goodsCount),
      purchase_id(row.purchaseId),
      mission_package_id(row.missionPackageId),
      m_nLimitUse(row.m_nLimitUse),
      m_nLimitCount(row.m_nLimitCount),
      m_nLimitCountResetTime(row.m_nLimitCountResetTime),
      m_strLimitTypeDesc(row.m_strLimitTypeDesc),
      m_strLimitValueDesc(row.m_strLimitValueDesc),
      needLevel(row.needLevel),
      onOff(row.onOff),
      GuildLevel(row.GuildLevel),
      orderGroup(row.orderGruop),
      orderList(row.orderList),
      saleWeeks(row.saleWeeks) {}

StoreData::CostType Item::GetCostType() const {
  // Goods of the token store are kept out of Cash even if they have a purchase id. They go on to
  // the test for free uses like goods without one.
  if (purchase_id != 0 && category != FERLSTORE_CATEGORY) return CostType::Cash;
  return FreeUsesLeft() > 0 ? CostType::Ticket : CostType::Normal;
}

// For Normal goods a ticket replaces the currency: with ticket_id set, the result is ticket_count
// and cost is ignored. For the Ticket type price stays null, so the result is 0. Cash goods also
// give 0 if the table lacks their purchase id.
std::int32_t Item::GetCostValue() const {
  const CostType type = GetCostType();
  if (type == CostType::Normal) return ticket_id != 0 ? ticket_count : cost;
  const auto* price = type == CostType::Cash ? MoneyPrice(*this) : nullptr;
  if (!price) return 0;
  return IsKwEdition() ? price->cashKR : price->cashGooglePlayStore;
}

// Returns true for goods with a price, even if they are free at the moment.
bool Item::HasPrice() const {
  // Ticket has to be tested separately, because GetCostValue returns 0 while a free use is left.
  return GetCostType() == CostType::Ticket || GetCostValue() != 0;
}

// Gives an empty string for goods without a money price.
std::string Item::GetProductID() const {
  const auto* price = MoneyPrice(*this);
  return price ? price->purchaseCodeGooglePlayStore : "";
}

// Falls back to the row's own price if the server has sent no price for today.
double Item::GetFerlStoreCostValue() const {
  const auto* price = TokenPrice(*this);
  // The server's price counts only for goods paid in Ferl. Goods with another currency use
  // GetCostValue, even if the list has an entry for them.
  return price && WealthType{cost_id} == WealthType::Ferl ? price->ferlPrice : GetCostValue();
}

// Reads product_id as a currency, which fits only goods that sell one. Returns 0 for other
// currencies and for goods without an entry.
double Item::GetFerlStoreAmountValue() const {
  const auto* price = TokenPrice(*this);
  if (!price) return 0;
  const WealthType product{product_id};
  return product == WealthType::Cash   ? price->redrubyAmount
         : product == WealthType::Ferl ? price->ferlAmount
                                       : 0;
}

// A record from before the last refill counts as no use at all, so nothing has to reset freeUses
// each day. With 3 free uses, 2 used since the refill leave 1, while the same record from the day
// before leaves 3. The result never falls below 0, even if the record exceeds the row's count.
int Item::FreeUsesLeft() const {
  if (free_ticket_count == 0) return 0;
  const auto used = freeUses.find(id);
  const bool isOfToday = used != freeUses.end() && used->second.LastUseUtcTime >= RefillStart();
  return isOfToday ? std::max(free_ticket_count - used->second.Value, 0) : free_ticket_count;
}

std::int64_t Item::SecondsToFreeUse() const {
  using namespace std::chrono;
  if (free_ticket_count == 0 || FreeUsesLeft() > 0) return 0;
  // The next refill is one day after the last one: if that was 20 hours ago, 14400 seconds remain.
  // Rounding up keeps the result at 1 or more until the refill is due, so 0.2 seconds count as 1.
  return ceil<seconds>(RefillStart() + days(1) - UI_ServerTime::UniversalNow()).count();
}

std::string Item::RemainedTicketCountToString() const {
  const std::string text = Text("IDS_SingleIndun_FreeCoin");
  // A single free use needs no counter. With 2 of 3 left, "(2/3)" follows the text.
  return free_ticket_count == 1 ? text : fmt::format("{} ({}/{})", text, FreeUsesLeft(), free_ticket_count);
}

bool Item::IsSoldOut() const {
  // IsLimited comes first, so goods without a limit don't count as sold out, whatever RemainValue
  // gives for them.
  return IsLimited() && RemainValue(*this) == 0;
}
