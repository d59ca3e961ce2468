#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "player/records/refill_ticket.h"
#include "player/records/shop_records.h"

struct Receive_Shop_All_Infos;
struct Receive_Shop_Buy;
struct Receive_Shop_Mission_Complete;
enum class ShopType : std::uint8_t;

// The shop's data as the server last sent it: the goods, what the player has bought, and what he gets for
// free. All dates are in universal time. Goods are never changed but replaced, so a pointer to old goods
// stays valid.
class StoreData {
 public:
  static constexpr std::int32_t NO_DP = 0; // category of goods that no list shows
  static constexpr std::int32_t GACHA_CATEGORY = 13;
  static constexpr std::int32_t POSTION_CATEGORY = 23;
  static constexpr std::int32_t FERLSTORE_CATEGORY = 30;
  static constexpr std::int32_t MISSION_PACKAGE_CATEGORY_INDEX = 100;
  // Tickets with which the player chooses from several goods.
  static constexpr std::int32_t DP_CATEGORY = 1000;
  static constexpr std::int32_t NO_PRODUCT = 8; // product type of goods whose contents are drawn

  // Kinds of payment: a currency or an item, free of charge, or real money.
  enum class CostType : std::int32_t { Normal = 1, Ticket, Cash };

  struct StoreItem {
    enum class SaleType : std::int32_t { Normal, Sale, Free };

    StoreItem() = default;
    explicit StoreItem(const RES_ShopItemEntity& row);
    explicit StoreItem(const RES_ShopPackageGoodsEntity& row);

    CostType GetCostType() const;
    std::int32_t GetCostValue() const; // 0 if a free use is left
    std::int32_t PaidWith() const { return ticket_id != 0 ? ticket_id : cost_id; }
    bool HasPrice() const;
    std::string GetProductID() const; // product's id in the app store

    double GetFerlStoreCostValue() const;
    double GetFerlStoreAmountValue() const;

    int FreeUsesLeft() const;
    // Returns the seconds until free uses are refilled, or 0 if some are left or there are never any.
    std::int64_t SecondsToFreeUse() const;
    std::string RemainedTicketCountToString() const;

    bool IsLimited() const { return m_nLimitUse == 1; }
    bool IsSoldOut() const;

    std::int32_t id = 0;
    std::int32_t category = 0;
    std::int32_t order = 0; // position in the category
    std::string title; // key of a text
    std::string desc;
    std::string icon;
    std::string icon_bg;
    std::int32_t cost_id = 0;
    std::int32_t cost = 0;
    std::uint32_t sale_cost = 0; // regular price during a sale; otherwise 0
    std::int32_t ticket_id = 0; // item that is used for payment instead of the currency
    std::int32_t ticket_count = 0;
    std::int32_t free_ticket_count = 0; // free uses per day
    std::int32_t mileage = 0;
    std::int32_t tag = 0;
    std::int32_t play_open_scene = 0; // 1: reveals its items as cards; 2: from a golden stone
    ShopType shop_type{};
    SaleType sale_type = SaleType::Normal;
    // Contents of a package.
    std::array<std::int32_t, RES_ShopPackageGoodsEntity::slots> goodsType{};
    std::array<std::int32_t, RES_ShopPackageGoodsEntity::slots> goodsValue{};
    std::array<std::int32_t, RES_ShopPackageGoodsEntity::slots> goodsCount{};
    std::int32_t purchase_id = 0; // row of its price in real money; 0: none
    std::int32_t mission_package_id = 0;
    std::int32_t choice_group_id = 0; // for tickets: category_id of the goods to choose from
    std::int32_t category_id = 0;
    std::int32_t product_type = 0;
    std::int32_t product_id = 0;
    std::int32_t product_amount = 0; // 0: the player chooses the amount
    std::uint8_t m_nLimitUse = 0;
    std::uint16_t m_nLimitCount = 0;
    std::uint16_t m_nLimitCountResetTime = 0; // days; 0: the limit is never reset
    std::string m_strLimitTypeDesc;
    std::string m_strLimitValueDesc;
    std::uint16_t needLevel = 0;
    std::int32_t onOff = 0;
    std::uint16_t GuildLevel = 0;
    std::uint32_t orderGroup = 0; // only the first goods of a group that aren't sold out are shown
    std::uint32_t orderList = 0;
    std::array<std::uint8_t, 7> saleWeeks{}; // not 0 on the days of sale, from Sunday on
  };
  using Goods = std::shared_ptr<const StoreItem>;

  struct PopularItem {
    // Effect of a touch: buy, ask the server for permission to buy, open another page, or nothing.
    enum Use : std::uint16_t { buys = 1, buysToo, asksFirst, leadsToCategory, leadsToRealMoney, onlyShows };

    bool IsBoughtHere() const { return m_nGoodsGetType <= asksFirst; }

    std::uint32_t m_nId = 0;
    std::uint16_t m_nGoodsGetType = 0; // a value of Use
    std::uint32_t m_nGoodsID = 0;
    std::string m_wstrImage;
  };

  // Purchases of limited goods in the present period.
  struct LimitItem {
    std::int32_t m_nID = 0;
    std::uint16_t m_nBuyQty = 0;
    std::uint16_t m_nBuyMaxQty = 0;
    DateTime m_nLastBuyDate;
  };

  struct FerlStorePurchaseItem {
    std::int32_t id = 0;
    std::int32_t shopId = 0; // id of the goods
    double ferlPrice = 0;
    double ferlAmount = 0;
    double redrubyAmount = 0;
  };

  // An order whose payment isn't complete yet.
  struct Order {
    std::string id;
    Goods goods;
    double placedAt = 0; // time of RealTime()
  };

  // Called at sign-in. Clears the data of the last account.
  static void Init();
  static void Init(const Receive_Shop_All_Infos& shop);
  static bool IsInit() { return !dic_store_item.empty(); }

  static const std::vector<Goods>& GoodsOf(std::int32_t category);
  static Goods Find(std::int32_t goodsId); // searches all categories
  static Goods Find(std::int32_t category, std::int32_t goodsId);
  static Goods FindMissionPackage(std::int32_t missionPackageId);
  static bool Sells(std::int32_t category, std::int32_t goodsId) {
    return Find(category, goodsId) != nullptr;
  }
  // Returns true if the hero can get something for free.
  static bool IsTicketItems();
  static bool IsTicketItems(std::int32_t category);

  // The player's purchases (package_purchases.cpp).
  enum class PackageState : std::int32_t { EnablePurchase, EnableReceive, None };
  enum class RepurchaseType : std::int32_t { Never, Daily, Weekly, Monthly, AfterDays };
  enum class MissionType : std::int32_t { Type1 = 1, Type2, Type3, Type4, Type5, Type6, Type7 };

  static void Update(const Receive_Shop_Buy& bought);
  static void Update(const Receive_Shop_Mission_Complete& update);
  static void UpdateAfterBuyItem(const StoreItem& goods, int count, CostType paid);
  static int RemainValue(const StoreItem& goods); // how many the player may still buy
  static void ResetLimitItemBuyQuantity(std::int32_t goodsId);
  static std::chrono::seconds GetLimitResetTime(std::int32_t goodsId); // 0 if the goods aren't a package
  static bool IsEnablePurchase(std::int32_t missionPackageId);
  static PackageState CheckPackageState(std::int32_t missionPackageId);
  static const RES_ShopMissionPackageEntity* FindMission(std::int32_t id); // also finds mission packages
  static const RES_ShopPackageGoodsEntity* PackageOf(std::int32_t missionPackageId);
  static const RES_ShopPackageGoodsEntity* PackageById(std::int32_t goodsId);
  static const RES_ShopPurchasePackageEntity* PurchaseOf(const RES_ShopPackageGoodsEntity& package);
  static const RES_ShopPurchasePackageMissionEntity* ProgressOf(std::int32_t missionId);
  // Return texts about the package's next sale and its kind of purchase. Empty if `package` is null.
  static std::string GetLabelRepurcahse(const RES_ShopPackageGoodsEntity* package);
  static std::string GetLabelBuyType(const RES_ShopPackageGoodsEntity* package);

  static inline std::map<std::int32_t, std::vector<Goods>> dic_store_item; // by category
  static inline std::vector<PopularItem> lst_popular_item;
  static inline std::vector<LimitItem> lst_limit_item;
  static inline std::vector<FerlStorePurchaseItem> listFerlStorePurchaseItem;
  static inline std::optional<RES_ShopSaleListDataContainer> _packet_result; // last data from the server
  static inline std::int32_t version = 0; // version of the client's goods
  static inline Goods Clicked_Select_Goods; // goods that the player has chosen with a ticket
  static inline std::vector<Order> openOrders; // oldest first

 private:
  static void Take(RES_ShopSaleListDataContainer received);
  static void ListGoods();
  static void InitFerlStoreData(const Receive_Shop_All_Infos& shop);
  static void DropOldPurchases();
  static DateTime RefillStart();

  static inline std::map<std::int32_t, RefillTicket> freeUses; // by id of the goods
  static inline DateTime nextRefillTime;
};
