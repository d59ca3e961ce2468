/*
 * Turns the shop packets into the records that the player's side keeps: goods, packages, missions,
 * free tickets and purchases. The container's constructor drives the work, sending each packet
 * list through ListOf, which calls the matching entity constructor for each row. Small helpers
 * convert dates, reward slots and missing entries along the way. Later, the Update methods change
 * purchases and missions in place, either from a newer record or from the message about a
 * mission's progress.
 */
#include "player/records/shop_records.h"

#include "core/helpers/dates.h"
#include "core/helpers/log_mgr.h"
#include "protocol/shop/shop_purchases.h"

namespace {

// All dates in this file go through here, so a change of the conversion affects sale periods,
// tickets, purchases and missions alike. A zero isn't treated specially.
DateTime DateOf(std::uint64_t seconds) {
  return CommonMethod::ConvertTimeStampToDateTime(seconds);
}

using Slots = std::array<std::int32_t, RES_ShopPackageGoodsEntity::slots>;

// Copies element by element because arrays of unsigned and signed numbers are different types.
// Both sizes come from the same constant, so the copy can't run past the end. Numbers above
// 2147483647 turn negative: 4294967295 becomes -1.
Slots SlotsOf(const std::array<std::uint32_t, RES_ShopPackageGoodsEntity::slots>& numbers) {
  Slots copy{};
  std::ranges::copy(numbers, copy.begin());
  return copy;
}

// Reads an entry that may not exist and returns `missing` instead of reaching past the end. With
// two entries, index 1 gives the second one and index 2 gives `missing`.
std::int32_t At(const auto& numbers, std::size_t index, std::int32_t missing) {
  return index < numbers.size() ? static_cast<std::int32_t>(numbers[index]) : missing;
}

// The caller has to name Entity, which can't be deduced from the rows. Entity needs a constructor
// that takes a row; an explicit one works too, since emplace_back constructs in place. The order
// of the rows is kept, and no rows give an empty vector.
template <class Entity>
std::vector<Entity> ListOf(const auto& rows) {
  std::vector<Entity> entities;
  entities.reserve(rows.size());
  for (const auto& row : rows) entities.emplace_back(row);
  return entities;
}

// Fills the record by member name, so the names have to follow the order of their declaration in
// the struct. The casts are needed because braces reject implicit narrowing, such as from an
// integer variable to double.
RES_ShopPurchaseIdEntity ProductOf(const CSPACKET_SHOP_TBL_PURCHASEID& row) {
  return {.tableId = static_cast<std::int32_t>(row.m_nId),
          .shopId = row.m_nShop_ID,
          .name = row.m_wstrName,
          .cashAOS = static_cast<double>(row.m_nCash_AOS),
          .cashIOS = static_cast<double>(row.m_nCash_IOS),
          .puchaseCodeAOS = row.m_sPurchase_Code_AOS,
          .puchaseCodeIOS = row.m_sPurchase_Code_IOS,
          .cashONESTORE = static_cast<double>(row.m_nCash_ONESTORE),
          .puchaseCodeONESTORE = row.m_sPurchase_Code_ONESTORE,
          .cashKR = static_cast<double>(row.m_nCash_KR)};
}

} // namespace

// Copies the row and converts just StartDay and EndDay to dates; times such as freeResetTime and
// freeCoolTime stay plain numbers. Members are initialized in the order of their declaration,
// whatever the order of this list, so no initializer should rely on another member.
RES_ShopItemEntity::RES_ShopItemEntity(const CSPACKET_SHOP_TBL_SHOP& row)
    : shopId(row.nID),
      category(row.nCategory),
      goodsOder(row.nGoods_Order),
      StartDay(DateOf(row.nStartDay)),
      EndDay(DateOf(row.nEndDay)),
      goodsTag(row.nGoods_Tag),
      goodsName(row.m_strGoodsName),
      goodsStringName(row.m_strGoodsStringName),
      goodsDesc(row.m_strGoodsDesc),
      goodsStringDesc(row.m_strGoodsStringDesc),
      productItemType(row.nProduct_ItemType),
      sellItemId(row.nSell_Item_Id),
      sellItemCount(row.nSell_Item_Count),
      mileage(row.nMileage),
      freeResetTime(row.m_nFree_ResetTime),
      freeCount(row.m_nFree_Count),
      freeCoolTime(row.m_nFree_CoolTime),
      materialItemId(row.m_nMaterialItem_ID),
      materialItemCount(row.m_nMaterialItem_Count),
      wealthType(row.m_nWealth_Type),
      wealthValue(row.m_nWealth_Value),
      saleCost(row.m_nSale_Cost),
      goodsImage(row.m_strGoodsImage),
      playOpenScene(row.m_nPlayOpenScene),
      purchaseId(row.m_nPurchase_Id),
      onOff(row.m_nOnOff),
      choiceGroupId(row.m_nChoiceGroupID),
      categoryId(row.m_nCategoryID),
      m_nLimitUse(row.m_nLimitUse),
      m_nLimitCount(row.m_nLimitCount),
      m_nLimitCountResetTime(row.m_nLimitCountResetTime),
      m_strLimitTypeDesc(row.m_strLimitTypeDesc),
      m_strLimitValueDesc(row.m_strLimitValueDesc),
      m_nNeedLevel(row.m_nNeedLevel),
      GuildLevel(row.m_nGuildLevel),
      orderGruop(row.m_nOrder_Group),
      orderList(row.m_nOrder_List),
      m_nRepurchaseType(row.m_nRepurchaseType),
      m_nRepurchaseDay(row.m_nRepurchaseDay),
      saleWeeks(row.saleWeeks) {
  // Runs once for each row, so a shop with 200 goods writes 200 lines to the log.
  LogMgr::Log(LogEnum::Default, "RES_ShopItemEntity shopId : {}, purchaseId : {}", shopId, purchaseId);
}

// The three goods arrays keep their positions, so the same index in goodsType, goodsValue and
// goodsCount refers to the same slot. The start and end of sales become dates, but limitUserDate
// stays a plain number.
RES_ShopPackageGoodsEntity::RES_ShopPackageGoodsEntity(const CSPACKET_SHOP_TBL_PACKAGEGOODS& row)
    : id(row.nID),
      category(row.nCategory),
      packageOrder(row.m_nPackage_Order),
      name(row.m_wstrName),
      desc(row.m_wstrDesc),
      goodsType(SlotsOf(row.m_nGoods_Type)),
      goodsValue(SlotsOf(row.m_nGoods_Value)),
      goodsCount(SlotsOf(row.m_nGoods_Count)),
      mileage(row.m_nMileage),
      wealthType(row.m_nWealth_Type),
      wealthValue(row.m_nWealth_Value),
      packageImage(row.m_wstrPackageImage),
      bgImage(row.m_wstrGBImage),
      saleCost(row.m_nSale_Cost),
      onOff(row.m_nOnOff),
      missionPackageId(row.m_nMission_Package_Id),
      startSalesDate(DateOf(row.m_nStart_Sales_Date)),
      endSalesDate(DateOf(row.m_nEnd_Sales_Date)),
      packageTag(row.m_nPackage_Tag),
      purchaseId(row.m_nPurchase_Id),
      repurchaseType(row.m_nRepurchaseType),
      repurchaseDay(row.m_nRepurchaseDay),
      limitUserType(row.m_nLimit_User_Type),
      limitUserDate(row.m_nLimit_User_Date),
      buyType(row.m_nBuyType),
      rewardMailTitle(row.m_strReward_Mail_Title),
      rewardMailDesc(row.m_strReward_Mail_Desc),
      m_nLimitUse(row.m_nLimitUse),
      m_nLimitCount(row.m_nLimitCount),
      m_nLimitCountResetTime(row.m_nLimitCountResetTime),
      m_strLimitTypeDesc(row.m_strLimitTypeDesc),
      m_strLimitValueDesc(row.m_strLimitValueDesc),
      needLevel(row.m_nNeedLevel),
      GuildLevel(row.m_nGuildLevel),
      orderGruop(row.m_nOrder_Group),
      orderList(row.m_nOrder_List),
      saleWeeks(row.saleWeeks) {}

RES_ShopFreeTicketEntity::RES_ShopFreeTicketEntity(const CSPACKET_SHOP_FREETICKET& ticket)
    : ticketId(ticket.nTicketID), ticketValue(ticket.nTicketValue), useTime(DateOf(ticket.nTicketUseTime)) {}

// Spreads the reward lists over three numbered sets of members. Each list is checked by its own
// length: if m_nRewardType has one entry, productId2 and productId3 become -1, while ids and
// counts that are missing become 0. The different default keeps a missing reward apart from one of
// type 0. Entries after the third are ignored.
RES_ShopMissionPackageEntity::RES_ShopMissionPackageEntity(const CSPACKET_SHOP_TBL_MISSIONPACKAGE& row)
    : missionPackageId(row.m_nMissionPackageId),
      packageType(row.m_nPackageType),
      missionNum(row.m_nMissionNum),
      korName(row.m_wstrKorName),
      desc(row.m_wstrQDesc),
      missionMinId(row.m_nMissionMinId),
      missionMaxId(row.m_nMissionMaxId),
      clearType(row.m_nClearType),
      clearValue(row.m_nClearValue),
      productId1(At(row.m_nRewardType, 0, -1)),
      rewardId1(At(row.m_nRewardItemID, 0, 0)),
      rewardCount1(At(row.m_nRewardCount, 0, 0)),
      productId2(At(row.m_nRewardType, 1, -1)),
      rewardId2(At(row.m_nRewardItemID, 1, 0)),
      rewardCount2(At(row.m_nRewardCount, 1, 0)),
      productId3(At(row.m_nRewardType, 2, -1)),
      rewardId3(At(row.m_nRewardItemID, 2, 0)),
      rewardCount3(At(row.m_nRewardCount, 2, 0)),
      rewardGetType(row.m_nReward_Get_Type),
      rewardItemImg1(row.m_wstrRewardItemImg1),
      rewardItemImg2(row.m_wstrRewardItemImg2),
      rewardItemImg3(row.m_wstrRewardItemImg3),
      rewardMailTitle(row.m_strReward_Mail_Title),
      rewardMailDesc(row.m_strReward_Mail_Desc),
      rewradBuffId(row.nRewardBuffId),
      rewradBuffTime(row.nRewardBuffTime) {}

// Doesn't set charIdx, which the packet of this overload isn't asked for; the overload below adds
// it.
RES_ShopPurchasePackageEntity::RES_ShopPurchasePackageEntity(const CSPACKET_SHOP_PURCHASEPACKAGE& purchase)
    : idx(purchase.nPackageIdx),
      packageId(purchase.nPackageId),
      maxCount(purchase.nMaxValue),
      currentCount(purchase.nCurValue),
      getReward(purchase.nIsGetReward),
      buyDate(DateOf(purchase.nBuyDate)),
      completeDate(DateOf(purchase.nCompleteDate)) {}

// The cast picks the constructor above; without it this constructor would delegate to itself.
// charIdx is assigned in the body because a delegating constructor can't initialize members as
// well.
RES_ShopPurchasePackageEntity::RES_ShopPurchasePackageEntity(const CSPACKET_SHOPPACKAGEINFO& purchase)
    : RES_ShopPurchasePackageEntity(static_cast<const CSPACKET_SHOP_PURCHASEPACKAGE&>(purchase)) {
  charIdx = purchase.nCharIdx;
}

// Takes over just what changes after buying: progress, reward state and completion date. The ids,
// maxCount, buyDate and charIdx stay. The ids aren't compared, so the caller has to pass a record
// of the same purchase.
void RES_ShopPurchasePackageEntity::Update(const RES_ShopPurchasePackageEntity& newer) {
  currentCount = newer.currentCount;
  getReward = newer.getReward;
  completeDate = newer.completeDate;
}

// Changes the same three members, but from the package half of the message. The mission half
// belongs to the mission record's Update, so both records need the message to stay in step.
void RES_ShopPurchasePackageEntity::Update(const Receive_Shop_Mission_Complete& update) {
  currentCount = update.m_nPackageCurValue;
  getReward = update.m_nPackageIsGetReward;
  completeDate = DateOf(update.m_nPackageCompleteDate);
}

RES_ShopPurchasePackageMissionEntity::RES_ShopPurchasePackageMissionEntity(
    const CSPACKET_SHOP_PURCHASEPACKAGEMISSION& mission)
    : packageIdx(mission.nPackageIdx),
      missionId(mission.nMissonId),
      missionValue(mission.nMissionValue),
      isComplete(mission.nIsComplete),
      updateDate(DateOf(mission.nUpdateDate)) {}

// packageIdx and missionId stay as they are and aren't compared, so the caller has to find the
// matching mission first.
void RES_ShopPurchasePackageMissionEntity::Update(const RES_ShopPurchasePackageMissionEntity& newer) {
  missionValue = newer.missionValue;
  isComplete = newer.isComplete;
  updateDate = newer.updateDate;
}

// Reads the m_nMission members of the message; those of the package are left to the purchase
// record.
void RES_ShopPurchasePackageMissionEntity::Update(const Receive_Shop_Mission_Complete& update) {
  missionValue = update.m_nMissionValue;
  isComplete = update.m_nMissionIsComplete;
  updateDate = DateOf(update.m_nMissionUpdateDate);
}

// Any nNewVersion other than 0 makes isTrue true. nextRefillTime is taken over directly, without
// DateOf. Lists that are empty in the packet give empty lists here.
RES_ShopSaleListDataContainer::RES_ShopSaleListDataContainer(const Receive_Shop_All_Infos& shop)
    : shopVersion(shop.nShopVersion),
      nextRefillTime(shop.nextRefillTime),
      shopItemEntities(ListOf<RES_ShopItemEntity>(shop.listShop)),
      isTrue(shop.nNewVersion != 0),
      packageGoodsEntities(ListOf<RES_ShopPackageGoodsEntity>(shop.listPackageGoods)),
      missionPackageEntities(ListOf<RES_ShopMissionPackageEntity>(shop.listMissionPackage)),
      FreeTicketEntity(ListOf<RES_ShopFreeTicketEntity>(shop.listFreeTicket)),
      purchasePackageEntity(ListOf<RES_ShopPurchasePackageEntity>(shop.listPurchasePackage)),
      purchasePackageMissionList(
          ListOf<RES_ShopPurchasePackageMissionEntity>(shop.listPurchasePackageMission)) {
  // The product record is an aggregate without a constructor for a row, so ListOf can't build it
  // and ProductOf does so instead.
  for (const auto& row : shop.listShopPurchaseID) purchaseIdEntity.push_back(ProductOf(row));
}
