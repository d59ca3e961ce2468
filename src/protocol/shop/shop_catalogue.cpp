/*
 * Registers the two catalogue messages and holds the long field layouts of the shop's rows. The
 * main reply gives the player's own state first and then the goods tables in a compressed block,
 * where the reward count has to come ahead of the rows that need it. The costume rows are adjusted
 * after reading.
 */
#include "protocol/shop/shop_catalogue.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddShopCatalogueMessages(MessageTable& table) {
  table.Add<Request_Shop_All_Infos, Receive_Shop_All_Infos>({{CM_SHOP_ALLINFOS, SM_SHOP_ALLINFOS}});
  table.Add<Request_Shop_Costume_Infos, Receive_Shop_Costume_Infos>(
      {{CM_SHOP_COSTUME_INFOS, SM_SHOP_COSTUME_INFOS}});
}

void CSPACKET_SHOP_TBL_SHOP::Layout(Codec& io) {
  io(nID, nCategory, nGoods_Order, nStartDay, nEndDay, saleWeeks, nGoods_Tag, nProduct_ItemType,
     nSell_Item_Id, nSell_Item_Count, nMileage, m_nFree_ResetTime, m_nFree_Count, m_nFree_CoolTime,
     m_nMaterialItem_ID, m_nMaterialItem_Count, m_nWealth_Type, m_nWealth_Value, m_nSale_Cost, m_nOnOff,
     m_nPlayOpenScene, m_nPurchase_Id, m_nChoiceGroupID, m_nCategoryID, m_nLimitUse, m_nLimitCount,
     m_nLimitCountResetTime, m_strGoodsName, m_strGoodsStringName, m_strGoodsDesc, m_strGoodsStringDesc,
     m_strGoodsImage, m_strLimitTypeDesc, m_strLimitValueDesc, m_nNeedLevel, m_nGuildLevel);
  // Only KW mode has these two fields in the row. In other modes they keep their 0, and passing
  // them anyway would shift the order fields behind them.
  if (io.servermode == e_Server_Mode::KW) io(m_nRepurchaseType, m_nRepurchaseDay);
  io(m_nOrder_Group, m_nOrder_List);
}

void CSPACKET_SHOP_TBL_PACKAGEGOODS::Layout(Codec& io) {
  io(nID, nCategory, m_nPackage_Order, m_nGoods_Type, m_nGoods_Value, m_nGoods_Count, m_nMileage,
     m_nWealth_Type, m_nWealth_Value, m_nSale_Cost, m_nOnOff, m_nMission_Package_Id, m_nStart_Sales_Date,
     m_nEnd_Sales_Date, saleWeeks, m_nPackage_Tag, m_nBuy_Job, m_nPurchase_Id, m_nRepurchaseType,
     m_nRepurchaseDay, m_nLimit_User_Type, m_nLimit_User_Date, m_nBuyType, m_wstrName, m_wstrDesc,
     m_wstrPackageImage, m_wstrGBImage, m_strReward_Mail_Title, m_strReward_Mail_Desc, m_nLimitUse,
     m_nLimitCount, m_nLimitCountResetTime, m_strLimitTypeDesc, m_strLimitValueDesc, m_nNeedLevel,
     m_nGuildLevel, m_nOrder_Group, m_nOrder_List);
}

void CSPACKET_SHOP_TBL_MISSIONPACKAGE::Layout(Codec& io, std::uint8_t rewards) {
  io(m_nMissionPackageId, m_nPackageType, m_nMissionNum, m_nMissionMinId, m_nMissionMaxId, m_nClearType,
     m_nClearValue);
  // The rewards come as three columns, not one by one. With 2 rewards the order is type, type, id,
  // id, count, count.
  io.Elements(m_nRewardType, rewards);
  io.Elements(m_nRewardItemID, rewards);
  io.Elements(m_nRewardCount, rewards);
  io(m_nReward_Get_Type, m_wstrKorName, m_wstrQDesc, m_wstrRewardItemImg1, m_wstrRewardItemImg2,
     m_wstrRewardItemImg3, m_strReward_Mail_Title, m_strReward_Mail_Desc, nRewardBuffId, nRewardBuffTime);
}

void Receive_Shop_All_Infos::Layout(Codec& io) {
  io(nShopVersion, nNewVersion, nIAPExist, nextRefillTime);
  io.List(nCount_listFreeTicket, listFreeTicket);
  io.List(nCount_listPurchasePackage, listPurchasePackage);
  io.List(nCount_listPurchasePackageMission, listPurchasePackageMission);
  io.List(nCount_listPurchaseLimit, listPurchaseLimit);
  // The inner io hides the outer one on purpose of scope: fields of the block must go through the
  // codec that the lambda receives.
  io.Compressed([this](Codec& io) {
    io(MAX_PACKAGE_COUNT, MAX_MISSION_PACKAGE_REWARD_COUNT);
    io.List(nCount_listShop, listShop);
    io.List(nCount_listPackageGoods, listPackageGoods);
    // Passes the reward count on to the Layout of each row, so it must already have been read at
    // the top of the block.
    io.List(nCount_listMissionPackage, listMissionPackage, MAX_MISSION_PACKAGE_REWARD_COUNT);
    io.List(nCount_listShopPurchaseID, listShopPurchaseID);
    io.List(nCount_listPopularItem, listPopularItem);
  });
}

// Must run once, after the rows are filled: a second run would add the shift again.
void Receive_Shop_Costume_Infos::AfterRead() {
  // The server sends the ids of the first class's costumes. Those of each further class are 10000 higher.
  static const std::map<std::uint32_t, std::uint32_t> shifts = {
      {10102001, 10000}, {10103001, 20000}, {10104001, 30000}};
  for (auto& costume : listCostume) {
    const auto shift = shifts.find(costume.m_nBuy_Job);
    // A class without an entry, such as the first one, keeps the ids as sent.
    if (shift == shifts.end()) continue;
    // Example: for class 10103001 the id 500 becomes 20500. Only places 0 to 3 are shifted, and 4
    // to 6 stay as they are.
    for (std::size_t part = 0; part < 4; ++part) costume.m_nGoods_Value[part] += shift->second;
  }
}
