#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "tables/rows/table_data.h"

struct RES_ShopPurchaseIdEntity;

// A tab of the shop.
struct TableDataShopCategory : ITableData {
  std::string category_name;
  std::int32_t order = 0;
  std::string btn_image;
  std::string btn_icon;
  std::int32_t category_id = 0;
  std::int32_t goods_id = 0;
  std::int32_t on_off = 0;
  std::int32_t wealth_id = 0;
  std::int32_t display_type = 0;
  std::int32_t redruby_display_onoff = 0;
  std::int32_t wealth_id2 = 0;
  std::int32_t npc_job = 0;
  void Columns(Cells& cells) override;
};

// An offer of the shop that appears at a level.
struct TableDataProductNotice : ITableData {
  std::int32_t noticeLevel = 0;
  std::string noticeIcon;
  std::string noticeDesc;
  std::int32_t moveShopCategory = 0;
  std::int32_t itemOn = 0;
  std::string itemName;
  std::string itemIcon;
  std::string itemDesc;
  std::int32_t noticeType = 0;
  std::int32_t noticeStartLevel = 0;
  bool IsLevelUpProductNotice(std::int32_t level) const;
  bool IsLevelUpRewardNotice(std::int32_t level) const;
  void Columns(Cells& cells) override;
};

// A product for real money: its prices and its codes in each store.
struct TableDataPurchaseID : ITableData {
  std::string shopID;
  std::string name;
  std::int32_t cashLocalStore = 0;
  std::string purchaseCodeLocalStore;
  std::int32_t cashGooglePlayStore = 0;
  std::string purchaseCodeGooglePlayStore;
  float cashAppleAppStore = 0;
  std::string purchaseCodeAppleAppStore;
  std::int32_t cashKR = 0; // not in the table: the server sends it

  TableDataPurchaseID() = default;
  explicit TableDataPurchaseID(const RES_ShopPurchaseIdEntity& record);
  void Columns(Cells& cells) override;
};

// One thing in a box or package. All rows of a group are its contents, and its id is the box.
struct TableDataGachaPackageReward : ITableData {
  std::int32_t group_id = 0;
  std::int32_t product_type = 0;
  std::int32_t item_id = 0;
  std::int32_t item_count = 0;
  std::int32_t item_group_id = 0;
  void Columns(Cells& cells) override;
};

// A slot for boxes found in the field: its price, and the price of opening a box in it.
struct TableDataBoxSlotInfo : ITableData {
  std::int32_t lock_state = 0;
  std::int32_t buy_wealth = 0;
  std::int32_t buy_cost = 0;
  std::int32_t open_wealth = 0;
  std::int32_t open_cost = 0;
  void Columns(Cells& cells) override;
};

// The categories of the market: a tree with four levels. The second key is the node's own number.
struct TableDataTradeCategory : ITableDataTwokey {
  std::int32_t Index = 0;
  std::int32_t Req_Job = 0;
  std::int32_t Category = 0;
  std::int32_t Category_Group = 0; // the parent's Category; at depth 1 the parent is the last row of depth 0
  std::int32_t Category_Depth = 0;
  std::string Category_Name;
  std::int32_t Item_Group_Idx = 0; // item group that the market searches, 0 for none
  std::int32_t Item_Group_Sub_Idx = 0;
  std::int32_t OnOff = 0;
  std::int32_t Grade_Min = 0;
  std::int32_t Grade_Max = 0;
  void Columns(Cells& cells) override;
};

// The tokens of an event that each store counts.
struct TableDataAdjust : ITableData {
  std::string onestoreToken;
  std::string googleToken;
  std::string iosToken;
  std::string desc;
  // The token for the store in which this client was installed; empty for any other source.
  std::string getToken() const;
  void Columns(Cells& cells) override;
};

// The tabs of the older shop.
enum class E_StoreItemType : std::int32_t {
  Equipment,
  AdventurePoint,
  Gold,
  Cash,
  StoreAvatar,
  Supplies,
  Costume
};

// The older shop sells several products together.
struct TableDataShop : ITableData {
  std::string Desc;
  std::string ShopTakePlace;
  E_StoreItemType ShopMenuType = E_StoreItemType::Equipment;
  std::string PackageType;
  std::array<std::int32_t, 10> ShopID{};
  std::array<std::int32_t, 10> ShopCount{};
  std::string ShopCondition;
  std::int32_t BuyType = 0;
  std::int32_t BuyCost = 0;
  std::int32_t BuyType_Bonus = 0;
  std::int32_t BuyCost_Bonus = 0;
  std::int32_t ShopNum = 0;
  std::int32_t BuySale = 0;
  std::string ShopName;
  std::string ShopDesc;
  std::string ResourceIcon;
  std::int32_t PeriodStart = 0;
  std::int32_t PeriodStart_Time = 0;
  std::int32_t PeriodEnd = 0;
  std::int32_t PeriodEnd_Time = 0;
  std::int32_t PlayOpenScene = 0;
  static E_StoreItemType ParsingToMenuType(std::string_view text);
  void Columns(Cells& cells) override;
};

// Goods of the older shop.
struct TableDataShopItem : ITableData {
  std::string Purchase_Code;
  std::int32_t Category = 0;
  std::int32_t Goods_Oder = 0;
  std::int32_t Start_Day = 0;
  std::int32_t End_Day = 0;
  std::int32_t Good_Status_Type = 0;
  std::int32_t Goods_Tag = 0;
  std::string Goods_Name;
  std::int32_t Goods_Type = 0;
  std::int32_t Goods_Value = 0;
  std::int32_t Goods_Count = 0;
  std::int32_t Mileage = 0;
  std::int32_t Free_ResetTime = 0;
  std::int32_t Free_Count = 0;
  std::int32_t Free_CoolTime = 0;
  std::int32_t Wealth_Type = 0;
  std::int32_t Wealth_Value = 0;
  std::int32_t Sale_Cost = 0;
  std::int32_t cashGooglePlayStore = 0;
  std::int32_t cashAppleAppStore = 0;
  std::string Goods_Image;
  void Columns(Cells& cells) override;
};

// A package of the older shop.
struct TableDataShopPackage : ITableData {
  std::int32_t Category = 0;
  std::int32_t Package_Oder = 0;
  std::string Purchase_Code;
  std::int32_t limit_Count = 0;
  std::string Name;
  std::string Desc;
  std::int32_t Limit_Lv_Min = 0;
  std::int32_t Limit_Lv_Max = 0;
  std::int32_t Provide_Type = 0;
  std::int32_t Provide_Value1 = 0;
  std::int32_t Provide_Value2 = 0;
  std::int32_t Goods_Type_1 = 0;
  std::int32_t Goods_Value_1 = 0;
  std::int32_t Goods_Count_1 = 0;
  std::int32_t Goods_Type_2 = 0;
  std::int32_t Goods_Value_2 = 0;
  std::int32_t Goods_Count_2 = 0;
  std::int32_t Goods_Type_3 = 0;
  std::int32_t Goods_Value_3 = 0;
  std::int32_t Goods_Count_3 = 0;
  std::int32_t Goods_Type_4 = 0;
  std::int32_t Goods_Value_4 = 0;
  std::int32_t Goods_Count_4 = 0;
  std::int32_t Goods_Type_5 = 0;
  std::int32_t Goods_Value_5 = 0;
  std::int32_t Goods_Count_5 = 0;
  std::int32_t Goods_Type_6 = 0;
  std::int32_t Goods_Value_6 = 0;
  std::int32_t Goods_Count_6 = 0;
  std::int32_t Goods_Type_7 = 0;
  std::int32_t Goods_Value_7 = 0;
  std::int32_t Goods_Count_7 = 0;
  std::int32_t Mileage = 0;
  std::int32_t Wealth_Type = 0;
  std::int32_t Wealth_Value = 0;
  std::int32_t cashGooglePlayStore = 0;
  std::int32_t cashAppleAppStore = 0;
  std::string BG_Image;
  void Columns(Cells& cells) override;
};

// A product of the older shop.
struct TableDataShopProduct : ITableData {
  std::string Desc;
  std::int32_t ProductType = 0;
  std::int32_t ItemID = 0;
  void Columns(Cells& cells) override;
};

// The price of opening this many boxes.
struct TableDataItemBoxOpenCost : ITableData {
  std::int32_t purchase_Type = 0;
  std::int32_t purchase_Value = 0;
  void Columns(Cells& cells) override;
};

// The price of a place for a box; some are open from the start.
struct TableDataItemBoxSlotOpenCost : ITableData {
  std::int32_t open = 0;
  std::int32_t purchase_Type = 0;
  std::int32_t purchase_Value = 0;
  void Columns(Cells& cells) override;
};
