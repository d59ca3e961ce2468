#pragma once
#include <array>
#include <vector>

#include "engine/base/date.h"
#include "net/web/result_records.h"
#include "protocol/shop/shop_records.h"

struct CSPACKET_SHOP_FREETICKET;
struct CSPACKET_SHOP_PURCHASEPACKAGE;
struct CSPACKET_SHOP_PURCHASEPACKAGEMISSION;
struct CSPACKET_SHOP_TBL_MISSIONPACKAGE;
struct CSPACKET_SHOP_TBL_PACKAGEGOODS;
struct CSPACKET_SHOP_TBL_SHOP;
struct CSPACKET_SHOPPACKAGEINFO;
struct Receive_Shop_All_Infos;
struct Receive_Shop_Mission_Complete;

// Products of the shop, and the player's purchases. All dates are in universal time.

// A product that costs a currency, a ticket, real money, or nothing.
struct RES_ShopItemEntity {
  RES_ShopItemEntity() = default;
  explicit RES_ShopItemEntity(const CSPACKET_SHOP_TBL_SHOP& row);

  std::int32_t shopId = 0;
  std::int32_t category = 0;
  std::int32_t goodsOder = 0; // position in its category
  DateTime StartDay;
  DateTime EndDay;
  std::int32_t goodsTag = 0;
  std::string goodsName;
  std::string goodsStringName;
  std::string goodsDesc;
  std::string goodsStringDesc;
  std::int32_t productItemType = 0;
  std::int32_t sellItemId = 0;
  std::int32_t sellItemCount = 0;
  std::int32_t mileage = 0;
  std::int32_t freeResetTime = 0;
  std::int32_t freeCount = 0; // free uses per day
  std::int32_t freeCoolTime = 0;
  std::int32_t materialItemId = 0; // item that can pay instead of the currency
  std::int32_t materialItemCount = 0;
  std::int32_t wealthType = 0;
  std::int32_t wealthValue = 0;
  std::uint32_t saleCost = 0; // the usual price while the product is reduced, or else 0
  std::string goodsImage;
  std::int32_t playOpenScene = 0;
  std::int32_t purchaseId = 0; // id of its price in real money; 0: none
  std::int32_t onOff = 0;
  // For a ticket: the categoryId of the products from which the player can choose.
  std::int32_t choiceGroupId = 0;
  std::int32_t categoryId = 0;
  std::uint8_t m_nLimitUse = 0;
  std::uint16_t m_nLimitCount = 0;
  std::uint16_t m_nLimitCountResetTime = 0; // days until the limit is reset; 0: never
  std::string m_strLimitTypeDesc;
  std::string m_strLimitValueDesc;
  std::uint16_t m_nNeedLevel = 0;
  std::uint16_t GuildLevel = 0;
  std::uint32_t orderGruop = 0;
  std::uint32_t orderList = 0;
  std::uint16_t m_nRepurchaseType = 0;
  std::uint16_t m_nRepurchaseDay = 0;
  std::array<std::uint8_t, 7> saleWeeks{}; // not 0 on the weekdays of sale, Sunday first
};

// A package: several products in one, or missions with rewards.
struct RES_ShopPackageGoodsEntity {
  static constexpr std::size_t slots = 7;

  RES_ShopPackageGoodsEntity() = default;
  explicit RES_ShopPackageGoodsEntity(const CSPACKET_SHOP_TBL_PACKAGEGOODS& row);

  std::int32_t id = 0;
  std::int32_t category = 0;
  std::int32_t packageOrder = 0;
  std::string name;
  std::string desc;
  // The contents. If the first type is -1, the package has none.
  std::array<std::int32_t, slots> goodsType{};
  std::array<std::int32_t, slots> goodsValue{};
  std::array<std::int32_t, slots> goodsCount{};
  std::int32_t mileage = 0;
  std::int32_t wealthType = 0;
  std::int32_t wealthValue = 0;
  std::string packageImage;
  std::string bgImage;
  std::uint32_t saleCost = 0;
  std::int32_t onOff = 0;
  std::int32_t missionPackageId = 0; // package whose missions it opens; 0: none
  DateTime startSalesDate;
  DateTime endSalesDate;
  std::int32_t packageTag = 0;
  std::int32_t purchaseId = 0;
  std::int32_t repurchaseType = 0;
  std::int32_t repurchaseDay = 0;
  std::int32_t limitUserType = 0;
  std::int32_t limitUserDate = 0;
  std::int32_t buyType = 0;
  std::string rewardMailTitle;
  std::string rewardMailDesc;
  std::uint8_t m_nLimitUse = 0;
  std::uint16_t m_nLimitCount = 0;
  std::uint16_t m_nLimitCountResetTime = 0;
  std::string m_strLimitTypeDesc;
  std::string m_strLimitValueDesc;
  std::uint16_t needLevel = 0;
  std::uint16_t GuildLevel = 0;
  std::uint32_t orderGruop = 0;
  std::uint32_t orderList = 0;
  std::array<std::uint8_t, 7> saleWeeks{};
};

// How often the player has used a product for free.
struct RES_ShopFreeTicketEntity {
  RES_ShopFreeTicketEntity() = default;
  explicit RES_ShopFreeTicketEntity(const CSPACKET_SHOP_FREETICKET& ticket);

  std::int64_t charIdx = 0;
  std::int32_t ticketId = 0; // id of the product
  std::int32_t ticketValue = 0; // number of uses
  DateTime useTime; // time of the last use
};

struct RES_ShopEventPopupEntity {
  std::int32_t tableId = 0;
  std::int32_t type = 0;
  std::int32_t order = 0;
  std::string popupImg;
  std::string moveDepth;
};

// A package of missions, or one of its missions. Only the ids distinguish them.
struct RES_ShopMissionPackageEntity {
  RES_ShopMissionPackageEntity() = default;
  explicit RES_ShopMissionPackageEntity(const CSPACKET_SHOP_TBL_MISSIONPACKAGE& row);

  std::int32_t missionPackageId = 0;
  std::int32_t packageType = 0;
  std::int32_t missionNum = 0;
  std::string korName;
  std::string desc;
  std::int32_t missionMinId = 0; // for a package: id of its first mission
  std::int32_t missionMaxId = 0;
  std::int32_t clearType = 0;
  std::int32_t clearValue = 0;
  std::int32_t productId1 = 0; // product type of the reward; -1: none
  std::int32_t rewardId1 = 0;
  std::int32_t rewardCount1 = 0;
  std::int32_t productId2 = 0;
  std::int32_t rewardId2 = 0;
  std::int32_t rewardCount2 = 0;
  std::int32_t productId3 = 0;
  std::int32_t rewardId3 = 0;
  std::int32_t rewardCount3 = 0;
  std::int32_t rewardGetType = 0;
  std::string rewardItemImg1;
  std::string rewardItemImg2;
  std::string rewardItemImg3;
  std::string rewardMailTitle;
  std::string rewardMailDesc;
  std::uint32_t rewradBuffId = 0;
  std::uint32_t rewradBuffTime = 0;
};

// A package that the player has bought.
struct RES_ShopPurchasePackageEntity {
  RES_ShopPurchasePackageEntity() = default;
  explicit RES_ShopPurchasePackageEntity(const CSPACKET_SHOP_PURCHASEPACKAGE& purchase);
  explicit RES_ShopPurchasePackageEntity(const CSPACKET_SHOPPACKAGEINFO& purchase);
  // These update the progress.
  void Update(const RES_ShopPurchasePackageEntity& newer);
  void Update(const Receive_Shop_Mission_Complete& update);

  std::int64_t idx = 0; // id of the purchase
  std::int64_t charIdx = 0; // hero who bought it, if the server sends that
  std::int32_t packageId = 0; // id of the package
  std::int32_t maxCount = 0;
  std::int32_t currentCount = 0;
  std::int32_t getReward = 0; // not 0 once the player has taken the last reward
  DateTime buyDate;
  DateTime completeDate{std::chrono::milliseconds(0)};
};

// Progress of a mission in a bought package.
struct RES_ShopPurchasePackageMissionEntity {
  RES_ShopPurchasePackageMissionEntity() = default;
  explicit RES_ShopPurchasePackageMissionEntity(const CSPACKET_SHOP_PURCHASEPACKAGEMISSION& mission);
  void Update(const RES_ShopPurchasePackageMissionEntity& newer);
  void Update(const Receive_Shop_Mission_Complete& update);

  std::int64_t packageIdx = 0; // id of the purchase
  std::int64_t charIdx = 0;
  std::int32_t missionId = 0;
  std::int32_t missionValue = 0;
  std::int16_t isComplete = 0; // not 0 once the player has taken the reward
  DateTime updateDate;
};

// Content of a message about the shop.
struct RES_ShopSaleListDataContainer : RES_BASEEntity {
  RES_ShopSaleListDataContainer() = default;
  explicit RES_ShopSaleListDataContainer(const Receive_Shop_All_Infos& shop);

  std::int32_t shopVersion = 0;
  std::uint64_t nextRefillTime = 0; // when the free uses are refilled, in seconds since 1970
  std::vector<RES_ShopItemEntity> shopItemEntities;
  bool isTrue = false; // the message contains the products, not only the player's own data
  std::vector<RES_ShopPackageGoodsEntity> packageGoodsEntities;
  std::vector<RES_ShopMissionPackageEntity> missionPackageEntities;
  std::vector<RES_ShopEventPopupEntity> eventPopupEntity; // never sent
  std::vector<RES_ShopPurchaseIdEntity> purchaseIdEntity;
  std::vector<RES_ShopFreeTicketEntity> FreeTicketEntity;
  std::vector<RES_ShopPurchasePackageEntity> purchasePackageEntity;
  std::vector<RES_ShopPurchasePackageMissionEntity> purchasePackageMissionList;
};
