/*
 * Defines the packets for buying from the shop and for the changes that follow a purchase. A buy
 * request names the goods by id and list, and the reply returns the client's new belongings as one
 * list per kind, including packages and their missions. Later, a mission is claimed with the id of
 * the purchase, and the reply gives the new state of both package and mission. Two further
 * messages arrive without a request, for changed missions and for a free ticket that is ready.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/packet.h"

// Buying goods of the shop, and the state of bought packages, purchase limits and free tickets.
void AddShopPurchaseMessages(MessageTable& table);

// The list of the catalogue that contains a goods id.
enum class ShopType : std::uint8_t { NONE = 0, NORMAL = 1, PACKAGE = 2 };

// The package row of the catalogue reply, extended by the hero. The base part must go first in
// Layout, because the hero's id follows the complete row.
struct CSPACKET_SHOPPACKAGEINFO : CSPACKET_SHOP_PURCHASEPACKAGE {
  std::uint64_t nCharIdx = 0; // the hero that bought it
  void Layout(Codec& io) {
    CSPACKET_SHOP_PURCHASEPACKAGE::Layout(io);
    io(nCharIdx);
  }
};

// Adds no fields and inherits Layout, so it reads exactly like a mission row of the catalogue.
struct CSPACKET_SHOPMISSIONINFO : CSPACKET_SHOP_PURCHASEPACKAGEMISSION {};

// Names the package and the mission only; progress and completion aren't included.
struct CSPACKET_SHOP_MISSION_PACKAGE_CHANGE_INFO {
  std::uint32_t m_nPackageId = 0;
  std::uint32_t m_nMissionId = 0;
  void Layout(Codec& io) { io(m_nPackageId, m_nMissionId); }
};

struct Request_Shop_Buy : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nShopVersion = 0; // version of the client's catalogue
  std::uint32_t m_nShopID = 0;
  // Needed beside the id to tell the lists apart: NORMAL stands for the shop rows and PACKAGE for
  // the package rows. The default is NONE, so set it before sending.
  ShopType m_nShopType{};
  std::uint8_t m_nPayType = 0; // 1 the price's currency, 2 a free ticket, 3 an app store
  std::uint32_t m_nBuyQty = 0; // 0 for a single one
  void Layout(Codec& io) override { io(m_nShopVersion, m_nShopID, m_nShopType, m_nPayType, m_nBuyQty); }
};

// One purchase can bring several kinds of things at once, so each kind has its own list with its
// own count. The auction's buy reply, in contrast, has room for a single item.
struct Receive_Shop_Buy : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nShopVersion = 0;
  std::uint16_t nCountWealth = 0;
  std::vector<CSPACKET_WEALTHINFO> listWealth;
  std::uint16_t nCountEquips = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquips;
  std::uint16_t nCountCosts = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> listCost;
  std::uint16_t nCountBooks = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  std::uint16_t nCountPackages = 0;
  std::vector<CSPACKET_SHOPPACKAGEINFO> listPackage;
  std::uint16_t nCountMissions = 0;
  std::vector<CSPACKET_SHOPMISSIONINFO> listPackageMissions;
  void Layout(Codec& io) override {
    io(m_nShopVersion);
    io.List(nCountWealth, listWealth);
    io.List(nCountEquips, listEquips);
    io.List(nCountCosts, listCost);
    io.List(nCountBooks, listBooks);
    // These rows are longer than those of the catalogue reply by the hero's id, so the two list
    // types aren't interchangeable.
    io.List(nCountPackages, listPackage);
    io.List(nCountMissions, listPackageMissions);
  }
};

// The client never sends this: repeating a draw for real money starts a new payment.
struct Request_Shop_Buy_Billing : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nShopID = 0;
  ShopType m_nShopType{};
  std::uint8_t m_nServerType = 0; // the platform of the sign-in
  std::string strPurchaseToken; // from the app store
  void Layout(Codec& io) override {
    io(m_nShopID, m_nShopType, m_nServerType);
    // The token takes a fixed length of 2050 and comes last.
    io.FixedText(strPurchaseToken, 2050);
  }
};

struct Request_Shop_Buy_Pre_Check : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nShopVersion = 0;
  std::uint32_t m_nShopID = 0;
  ShopType m_nShopType{};
  void Layout(Codec& io) override { io(m_nShopVersion, m_nShopID, m_nShopType); }
};

// Returns the same three fields as the request, which lets the client match the answer to the
// goods it asked about.
struct Receive_Shop_Buy_Pre_Check : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nShopVersion = 0;
  std::uint32_t m_nShopID = 0;
  ShopType m_nShopType{};
  void Layout(Codec& io) override { io(m_nShopVersion, m_nShopID, m_nShopType); }
};

struct Request_Shop_Mission_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  // The id of the purchase, not of the goods, so that two purchases of one package stay apart.
  std::uint64_t m_nPackageIdx = 0;
  std::uint32_t m_nMissionID = 0;
  void Layout(Codec& io) override { io(m_nPackageIdx, m_nMissionID); }
};

// The package and the mission after the reward is claimed.
struct Receive_Shop_Mission_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t m_nPackageIdx = 0;
  std::uint16_t m_nPackageCurValue = 0;
  std::uint8_t m_nPackageIsGetReward = 0;
  std::uint64_t m_nPackageCompleteDate = 0;
  std::uint32_t m_nMissionID = 0;
  std::uint32_t m_nMissionValue = 0;
  std::uint8_t m_nMissionIsComplete = 0;
  std::uint64_t m_nMissionUpdateDate = 0;
  void Layout(Codec& io) override {
    io(m_nPackageIdx, m_nPackageCurValue, m_nPackageIsGetReward, m_nPackageCompleteDate, m_nMissionID,
       m_nMissionValue, m_nMissionIsComplete, m_nMissionUpdateDate);
  }
};

struct Receive_Shop_MissionPackage_Info_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_SHOP_MISSION_PACKAGE_CHANGE_INFO> listMissions;
  void Layout(Codec& io) override { io.List(count, listMissions); }
};

struct Request_Shop_PPurChaseLimit_Init : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t shopID = 0;
  void Layout(Codec& io) override { io(shopID); }
};

// The buff's id comes before the goods id, and the two differ in width, so their order matters.
struct Receive_Shop_PPurchaseLimit_Init : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t specialBuffID = 0;
  std::uint32_t shopID = 0;
  void Layout(Codec& io) override { io(specialBuffID, shopID); }
};

// Has no fields or Layout of its own: its arrival is the whole news.
struct Receive_Shop_Refill_Ticket_Can_Use : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};
