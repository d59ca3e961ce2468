#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "tables/table_data.h"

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

// An offer of the shop that a level brings up.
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
  std::int32_t cashKR = 0; // told by the server only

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

// A slot for boxes found in the field: what it costs, and what opening a box in it costs.
struct TableDataBoxSlotInfo : ITableData {
  std::int32_t lock_state = 0;
  std::int32_t buy_wealth = 0;
  std::int32_t buy_cost = 0;
  std::int32_t open_wealth = 0;
  std::int32_t open_cost = 0;
  void Columns(Cells& cells) override;
};

// What the market sorts items by: a tree, four levels deep. The second key is the node's own number.
struct TableDataTradeCategory : ITableDataTwokey {
  std::int32_t Index = 0;
  std::int32_t Req_Job = 0;
  std::int32_t Category = 0;
  std::int32_t Category_Group = 0; // the parent's Category; at depth 1, the last row of depth 0 is it
  std::int32_t Category_Depth = 0;
  std::string Category_Name;
  std::int32_t Item_Group_Idx = 0; // item group that the market searches, 0 for none
  std::int32_t Item_Group_Sub_Idx = 0;
  std::int32_t OnOff = 0;
  std::int32_t Grade_Min = 0;
  std::int32_t Grade_Max = 0;
  void Columns(Cells& cells) override;
};
