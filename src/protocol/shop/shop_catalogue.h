/*
 * Describes what the shop sells and what the player has bought, as rows of two catalogue replies.
 * The client sends the version it holds, and the reply tells by nNewVersion whether its goods
 * replace the old ones. Rows refer to each other by id: a bought package leads to its goods and
 * its missions, and goods lead to their mission package and to their app store entry. The main
 * reply keeps the player's state outside the compressed block and the goods tables inside.
 * Costumes come in their own reply, which reuses the package row and needs AfterRead before the
 * ids fit the class.
 */
#pragma once
#include "protocol/wire/packet.h"

// The goods of the shop and the costume shop, and the player's purchases. Dates are seconds since 1970.
void AddShopCatalogueMessages(MessageTable& table);

struct CSPACKET_SHOP_FREETICKET {
  std::uint32_t nTicketID = 0;
  std::uint32_t nTicketValue = 0;
  std::uint64_t nTicketUseTime = 0;
  void Layout(Codec& io) { io(nTicketID, nTicketValue, nTicketUseTime); }
};

// A package that the player bought, with its missions and which of them are done.
struct CSPACKET_SHOP_PURCHASEPACKAGE {
  // Joins the package to its rows in the mission list. Two purchases of the same goods share
  // nPackageId but differ here, so search for missions with this id.
  std::uint64_t nPackageIdx = 0; // id of the purchase
  std::uint32_t nPackageId = 0; // id of the goods
  std::uint16_t nMaxValue = 0;
  std::uint16_t nCurValue = 0;
  std::uint8_t nIsGetReward = 0;
  std::uint64_t nBuyDate = 0;
  std::uint64_t nCompleteDate = 0;
  void Layout(Codec& io) {
    io(nPackageIdx, nPackageId, nMaxValue, nCurValue, nIsGetReward, nBuyDate, nCompleteDate);
  }
};

struct CSPACKET_SHOP_PURCHASEPACKAGEMISSION {
  // Equals nPackageIdx of the bought package that the mission belongs to.
  std::uint64_t nPackageIdx = 0;
  std::uint32_t nMissonId = 0;
  std::uint32_t nMissionValue = 0; // progress
  std::uint8_t nIsComplete = 0;
  std::uint64_t nUpdateDate = 0;
  void Layout(Codec& io) { io(nPackageIdx, nMissonId, nMissionValue, nIsComplete, nUpdateDate); }
};

// The player's state for a limit on purchases. It comes apart from the goods rows, so it can be
// sent even when the catalogue itself is unchanged.
struct CSPACKET_SHOP_PURCHASE_LIMIT {
  std::uint32_t m_nID = 0;
  std::uint16_t m_nBuyQty = 0;
  std::uint16_t m_nBuyMaxQty = 0;
  std::uint64_t m_nLastBuyDate = 0;
  void Layout(Codec& io) { io(m_nID, m_nBuyQty, m_nBuyMaxQty, m_nLastBuyDate); }
};

// One article of the normal shop. Its field order differs from the package row's: here the sale
// dates and days come before the price, there after it, so a change to one Layout can't be copied
// to the other.
struct CSPACKET_SHOP_TBL_SHOP {
  std::uint32_t nID = 0;
  std::uint16_t nCategory = 0;
  std::uint16_t nGoods_Order = 0; // place in the category
  std::uint64_t nStartDay = 0;
  std::uint64_t nEndDay = 0;
  // Example: {0, 1, 0, 0, 0, 0, 1} means on sale on Monday and Saturday.
  std::array<std::uint8_t, 7> saleWeeks{}; // not 0 on the days of sale, Sunday first
  std::uint16_t nGoods_Tag = 0;
  std::uint16_t nProduct_ItemType = 0;
  std::uint32_t nSell_Item_Id = 0;
  std::uint32_t nSell_Item_Count = 0;
  std::uint32_t nMileage = 0;
  std::uint32_t m_nFree_ResetTime = 0;
  std::uint16_t m_nFree_Count = 0;
  std::uint16_t m_nFree_CoolTime = 0;
  std::uint32_t m_nMaterialItem_ID = 0; // item that pays for the goods, such as a ticket; 0: none
  std::uint16_t m_nMaterialItem_Count = 0;
  std::uint32_t m_nWealth_Type = 0; // the price's currency
  std::uint32_t m_nWealth_Value = 0;
  std::uint32_t m_nSale_Cost = 0;
  std::uint16_t m_nOnOff = 0;
  std::uint16_t m_nPlayOpenScene = 0; // 1 gacha reveal, 2 gold-gacha reveal
  // Leads to CSPACKET_SHOP_TBL_PURCHASEID::m_nId. It has 16 bits here but 32 in that table and in
  // the package row, so normal goods can't refer to an id above 65535.
  std::uint16_t m_nPurchase_Id = 0; // 0 unless an app store sells it
  std::uint16_t m_nChoiceGroupID = 0;
  std::uint16_t m_nCategoryID = 0;
  std::uint8_t m_nLimitUse = 0;
  std::uint16_t m_nLimitCount = 0;
  std::uint16_t m_nLimitCountResetTime = 0;
  // From here to m_strLimitValueDesc come seven texts in a row. Two of the same type swapped in
  // Layout would still compile, but would show the wrong text.
  std::string m_strGoodsName;
  std::string m_strGoodsStringName;
  std::string m_strGoodsDesc;
  std::string m_strGoodsStringDesc;
  std::string m_strGoodsImage;
  std::string m_strLimitTypeDesc;
  std::string m_strLimitValueDesc;
  std::uint16_t m_nNeedLevel = 0;
  std::uint16_t m_nGuildLevel = 0;
  // This field and the next are sent in KW mode only and are 0 otherwise. The package row has them
  // in each mode.
  std::uint16_t m_nRepurchaseType = 0;
  std::uint16_t m_nRepurchaseDay = 0;
  std::uint32_t m_nOrder_Group = 0;
  std::uint32_t m_nOrder_List = 0;
  void Layout(Codec& io);
};

// Used for two lists: the packages of the main catalogue and the rows of the costume shop.
struct CSPACKET_SHOP_TBL_PACKAGEGOODS {
  std::uint32_t nID = 0;
  std::uint16_t nCategory = 0;
  std::uint16_t m_nPackage_Order = 0;
  // The three arrays belong together by index: place 2 of the contents is m_nGoods_Type[2],
  // m_nGoods_Value[2] and m_nGoods_Count[2]. Each array is passed whole, with all 7 places.
  std::array<std::uint32_t, 7> m_nGoods_Type{}; // the contents: kinds, ids and counts
  // In costume rows the first four places are the costume's parts, whose ids AfterRead moves to
  // those of the class.
  std::array<std::uint32_t, 7> m_nGoods_Value{};
  std::array<std::uint32_t, 7> m_nGoods_Count{};
  std::uint32_t m_nMileage = 0;
  std::uint32_t m_nWealth_Type = 0;
  std::uint32_t m_nWealth_Value = 0;
  std::uint32_t m_nSale_Cost = 0;
  std::uint16_t m_nOnOff = 0;
  // Otherwise the m_nMissionPackageId of a row in listMissionPackage.
  std::uint32_t m_nMission_Package_Id = 0; // 0: the package has no missions
  std::uint64_t m_nStart_Sales_Date = 0;
  std::uint64_t m_nEnd_Sales_Date = 0;
  std::array<std::uint8_t, 7> saleWeeks{};
  std::uint32_t m_nPackage_Tag = 0;
  // AfterRead also uses this to choose the shift for costume ids, so it has to be read before that
  // runs.
  std::uint32_t m_nBuy_Job = 0; // the hero class that may buy it
  std::uint32_t m_nPurchase_Id = 0;
  std::uint16_t m_nRepurchaseType = 0;
  std::uint16_t m_nRepurchaseDay = 0;
  std::uint32_t m_nLimit_User_Type = 0;
  std::uint32_t m_nLimit_User_Date = 0;
  std::uint16_t m_nBuyType = 0;
  std::string m_wstrName;
  std::string m_wstrDesc;
  std::string m_wstrPackageImage;
  std::string m_wstrGBImage;
  std::string m_strReward_Mail_Title;
  std::string m_strReward_Mail_Desc;
  std::uint8_t m_nLimitUse = 0;
  std::uint16_t m_nLimitCount = 0;
  std::uint16_t m_nLimitCountResetTime = 0;
  std::string m_strLimitTypeDesc;
  std::string m_strLimitValueDesc;
  std::uint16_t m_nNeedLevel = 0;
  std::uint16_t m_nGuildLevel = 0;
  std::uint32_t m_nOrder_Group = 0;
  std::uint32_t m_nOrder_List = 0;
  void Layout(Codec& io);
};

// The missions and rewards of a package. Its Layout takes an extra argument, so a row can't be
// read on its own: the message has to supply the number of rewards.
struct CSPACKET_SHOP_TBL_MISSIONPACKAGE {
  std::uint32_t m_nMissionPackageId = 0;
  std::uint16_t m_nPackageType = 0;
  std::uint16_t m_nMissionNum = 0;
  std::uint32_t m_nMissionMinId = 0;
  std::uint32_t m_nMissionMaxId = 0;
  std::uint16_t m_nClearType = 0;
  std::uint16_t m_nClearValue = 0;
  // Parallel to the two vectors below: reward 1 is index 1 in all three. They are vectors because
  // their length is known only when the message is read.
  std::vector<std::int32_t> m_nRewardType;
  // Unsigned, while the types above are signed. Comparing a type of -1 with an unsigned 32-bit
  // number would turn it into 4294967295.
  std::vector<std::uint32_t> m_nRewardItemID;
  std::vector<std::uint32_t> m_nRewardCount;
  std::uint32_t m_nReward_Get_Type = 0;
  std::string m_wstrKorName;
  std::string m_wstrQDesc;
  std::string m_wstrRewardItemImg1;
  std::string m_wstrRewardItemImg2;
  std::string m_wstrRewardItemImg3;
  std::string m_strReward_Mail_Title;
  std::string m_strReward_Mail_Desc;
  std::uint32_t nRewardBuffId = 0;
  std::uint32_t nRewardBuffTime = 0;
  // The message contains the number of rewards only once, for all rows.
  void Layout(Codec& io, std::uint8_t rewards);
};

// Goods that an app store sells, with its price and product code in each store.
struct CSPACKET_SHOP_TBL_PURCHASEID {
  // The value that m_nPurchase_Id of the goods refers to.
  std::uint32_t m_nId = 0;
  std::uint32_t m_nCash_ONESTORE = 0;
  std::uint32_t m_nCash_AOS = 0;
  std::uint32_t m_nCash_IOS = 0;
  std::uint32_t m_nCash_KR = 0;
  // A text in spite of its prefix, so it can't be compared with the numeric shop ids elsewhere.
  std::string m_nShop_ID;
  std::string m_wstrName;
  std::string m_sPurchase_Code_ONESTORE;
  std::string m_sPurchase_Code_AOS;
  std::string m_sPurchase_Code_IOS;
  void Layout(Codec& io) {
    io(m_nId, m_nCash_ONESTORE, m_nCash_AOS, m_nCash_IOS, m_nCash_KR, m_nShop_ID, m_wstrName,
       m_sPurchase_Code_ONESTORE, m_sPurchase_Code_AOS, m_sPurchase_Code_IOS);
  }
};

struct CSPACKET_SHOP_TBL_POPULARITEM {
  std::uint32_t m_nId = 0;
  // The id alone isn't enough to find the goods, so read the two fields together.
  std::uint16_t m_nGoodsGetType = 0; // kind of the goods with the id `m_nGoodsID`
  std::uint32_t m_nGoodsID = 0;
  std::string m_wstrImage;
  void Layout(Codec& io) { io(m_nId, m_nGoodsGetType, m_nGoodsID, m_wstrImage); }
};

struct CSPACKET_SHOP_TBL_SHOPGACHAGROUP {
  std::uint32_t m_nId = 0;
  std::uint16_t m_nGroup_Type = 0;
  std::uint32_t m_nGroup_ID_Common = 0;
  // Keeps its 0, because Layout skips it. Passing it there would make each row longer than the one
  // that is sent.
  std::array<std::uint32_t, 1> m_nGroup_ID_Job{}; // never sent
  void Layout(Codec& io) { io(m_nId, m_nGroup_Type, m_nGroup_ID_Common); }
};

// Ten numbers of the same type, so the compiler can't notice two swapped arguments. Keep Layout in
// step with the declarations.
struct CSPACKET_SHOP_TBL_GACHAITEMLIST {
  std::uint32_t m_nId = 0;
  std::uint32_t m_nGroup_ID = 0;
  std::uint32_t m_nJob = 0;
  std::uint32_t m_nGet_Item_Type = 0;
  std::uint32_t m_nGet_Item = 0;
  std::uint32_t m_nGet_Item_Count = 0;
  std::uint32_t m_nGet_Item_Grade = 0;
  std::uint32_t m_nGet_Prob = 0;
  std::uint32_t m_nTotal_Prob = 0;
  std::uint32_t m_nBelongProb = 0;
  void Layout(Codec& io) {
    io(m_nId, m_nGroup_ID, m_nJob, m_nGet_Item_Type, m_nGet_Item, m_nGet_Item_Count, m_nGet_Item_Grade,
       m_nGet_Prob, m_nTotal_Prob, m_nBelongProb);
  }
};

// The id and two short numbers come first, followed by four texts.
struct CSPACKET_SHOP_TBL_EVENTPOPUP {
  std::uint32_t m_nId = 0;
  std::uint16_t m_nType = 0;
  std::uint16_t m_nOrder = 0;
  std::string m_wstrNameEng;
  std::string m_wstrNameKor;
  std::string m_wstrPopup_Img;
  std::string m_wstrMove_Depth;
  void Layout(Codec& io) {
    io(m_nId, m_nType, m_nOrder, m_wstrNameEng, m_wstrNameKor, m_wstrPopup_Img, m_wstrMove_Depth);
  }
};

// Has the same fields as the next type, but the two are separate so that a row of one table can't
// end up in the list of the other.
struct CSPACKET_SHOP_TBL_FERL_PURCHASEID {
  std::uint32_t index = 0;
  std::uint32_t shopId = 0;
  void Layout(Codec& io) { io(index, shopId); }
};

struct CSPACKET_SHOP_TBL_BUYFERL_PURCHASEID {
  std::uint32_t index = 0;
  std::uint32_t shopId = 0;
  void Layout(Codec& io) { io(index, shopId); }
};

// The price rows have an index but no shop id; the shop id is in the table rows.
struct CSPACKET_SHOP_FERL_PURCHASEID_PRICE {
  std::uint32_t index = 0;
  // A floating-point number, unlike the whole-number prices of the catalogue, so compare it with a
  // tolerance.
  double price = 0;
  void Layout(Codec& io) { io(index, price); }
};

struct CSPACKET_SHOP_BUYFERL_PURCHASEID_PRICE {
  std::uint32_t index = 0;
  double ferlAmount = 0;
  void Layout(Codec& io) { io(index, ferlAmount); }
};

struct CSPACKET_SHOP_BUYREDRUBY_PURCHASEID_PRICE {
  std::uint32_t index = 0;
  double redrubyAmount = 0;
  void Layout(Codec& io) { io(index, redrubyAmount); }
};

struct Request_Shop_All_Infos : RequestPacket {
  using RequestPacket::RequestPacket;
  // Send the version of the last reply, so that the server can tell whether the client's goods are
  // out of date.
  std::uint32_t nShopVersion = 0; // version of the client's catalogue; 0: it has none
  void Layout(Codec& io) override { io(nShopVersion); }
};

struct Receive_Shop_All_Infos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nShopVersion = 0;
  // If it is 0, the client must keep the goods it has and not take empty lists for an empty shop.
  std::uint8_t nNewVersion = 0; // not 0 when the catalogue replaces the one that the client holds
  std::uint8_t nIAPExist = 0;
  std::uint64_t nextRefillTime = 0; // when the player gets new free tickets
  std::uint16_t nCount_listFreeTicket = 0;
  std::vector<CSPACKET_SHOP_FREETICKET> listFreeTicket;
  std::uint16_t nCount_listPurchasePackage = 0;
  std::vector<CSPACKET_SHOP_PURCHASEPACKAGE> listPurchasePackage;
  std::uint16_t nCount_listPurchasePackageMission = 0;
  std::vector<CSPACKET_SHOP_PURCHASEPACKAGEMISSION> listPurchasePackageMission;
  std::uint16_t nCount_listPurchaseLimit = 0;
  std::vector<CSPACKET_SHOP_PURCHASE_LIMIT> listPurchaseLimit;

  std::uint8_t MAX_PACKAGE_COUNT = 0;
  // Read before the rows, whose three reward vectors get this length. With 3, each row has 3
  // types, 3 ids and 3 counts.
  std::uint8_t MAX_MISSION_PACKAGE_REWARD_COUNT = 0; // number of rewards in each row of listMissionPackage
  std::uint16_t nCount_listShop = 0;
  std::vector<CSPACKET_SHOP_TBL_SHOP> listShop;
  std::uint16_t nCount_listPackageGoods = 0;
  std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> listPackageGoods;
  std::uint16_t nCount_listMissionPackage = 0;
  std::vector<CSPACKET_SHOP_TBL_MISSIONPACKAGE> listMissionPackage;
  std::uint16_t nCount_listShopPurchaseID = 0;
  std::vector<CSPACKET_SHOP_TBL_PURCHASEID> listShopPurchaseID;
  std::uint16_t nCount_listPopularItem = 0;
  std::vector<CSPACKET_SHOP_TBL_POPULARITEM> listPopularItem;

  // The store of the token currency reads these; the server doesn't send them yet.
  std::vector<CSPACKET_SHOP_FERL_PURCHASEID_PRICE> listShopFerlPurchaseID;
  std::vector<CSPACKET_SHOP_BUYFERL_PURCHASEID_PRICE> listShopBuyFerlPurchaseID;
  std::vector<CSPACKET_SHOP_BUYREDRUBY_PURCHASEID_PRICE> listShopBuyRedrubyPurchaseID;
  std::vector<CSPACKET_SHOP_TBL_FERL_PURCHASEID> listShopTableFerlPurchaseID;
  std::vector<CSPACKET_SHOP_TBL_BUYFERL_PURCHASEID> listShopTableBuyFerlPurchaseID;

  // Leaves out the five token currency lists above, so reading a message doesn't fill them.
  void Layout(Codec& io) override;
};

struct Request_Shop_Costume_Infos : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nShopVersion = 0;
  void Layout(Codec& io) override { io(nShopVersion); }
};

// Needs two steps: Layout reads the rows with the ids as sent, then AfterRead corrects them. Using
// a row between the two would show the first class's costume for another class.
struct Receive_Shop_Costume_Infos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nShopVersion = 0;
  std::uint8_t nNewVersion = 0;
  std::uint16_t nCount_listPurchaseLimit = 0;
  std::vector<CSPACKET_SHOP_PURCHASE_LIMIT> listPurchaselimit;
  std::uint16_t nCountlistCostume = 0;
  std::vector<CSPACKET_SHOP_TBL_PACKAGEGOODS> listCostume;
  void Layout(Codec& io) override {
    // Nothing here is compressed, unlike the goods of the main catalogue. The limits come before
    // the costumes.
    io(nShopVersion, nNewVersion);
    io.List(nCount_listPurchaseLimit, listPurchaselimit);
    io.List(nCountlistCostume, listCostume);
  }
  // Replaces the costumes in each row by those of the class that can buy it.
  void AfterRead() override;
};
