/*
 * Describes the messages of a purchase through an app store. A reservation names the product and
 * its reply brings an order id; the completion then sends that order id together with the store's
 * receipt. Purchases that are still open are reported separately, either as one query result or as
 * a list of receipts. The reservation also exists in a second form with more fields, whose bytes
 * can't be read by the classes of the first.
 */
#pragma once
#include "protocol/wire/packet.h"

// Goods paid through an app store: the server's order, the receipt, and purchases whose goods were never
// delivered.
void AddAppStorePurchaseMessages(MessageTable& table);

struct CSPACKET_SHOP_INAPP_RESERVE_INFO {
  std::uint8_t nAppStoreCd = 0; // 4: Google Play
  std::string wstrProductID;
  void Layout(Codec& io);
};

struct Request_Shop_InApp_Reserve : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SHOP_INAPP_RESERVE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SHOP_INAPP_RESERVE_RESULT {
  // An ordinary text here, without the cut and the fixed width that the product id has in the
  // request.
  std::string wstrProductID;
  std::string wstrOrderID;
  void Layout(Codec& io) { io(wstrProductID, wstrOrderID); }
};

struct Receive_Shop_InApp_Reserve : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SHOP_INAPP_RESERVE_RESULT result;
  void Layout(Codec& io) override { io(result); }
};

// The regional platform's form of the reservation. It has the same ids as the common form, and only the
// common form is read.
struct CSPACKET_SHOP_INAPP_RESERVE_INFO_VY3 {
  std::uint8_t nAppStoreCd = 0;
  std::uint8_t nOStype = 0;
  std::string wstrProductID;
  void Layout(Codec& io);
};

// Has to be created by name. A table keyed by id holds one class for each id, and the common form
// takes that place.
struct Request_Shop_InApp_Reserve_VY3 : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SHOP_INAPP_RESERVE_INFO_VY3 info;
  void Layout(Codec& io) override { io(info); }
};

// Starts with numbers, where the common result starts with the product id. Read as the common
// form, the account id would be taken for the beginning of a text.
struct CSPACKET_SHOP_INAPP_RESERVE_RESULT_VY3 {
  std::uint64_t nAccountID = 0;
  std::uint64_t nGameUserID = 0;
  std::uint32_t nWorldID = 0;
  std::uint32_t nPrice = 0;
  std::string wstrProductID;
  std::string wstrOrderID;
  std::string wstrSign; // the order's signature for the platform
  void Layout(Codec& io) {
    io(nAccountID, nGameUserID, nWorldID, nPrice, wstrProductID, wstrOrderID, wstrSign);
  }
};

struct Receive_Shop_InApp_Reserve_VY3 : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SHOP_INAPP_RESERVE_RESULT_VY3 result;
  void Layout(Codec& io) override { io(result); }
};

struct CSPACKET_SHOP_INAPP_COMPLETE_INFO {
  std::int32_t appID = 0;
  // The order id from the reservation's reply, which ties the receipt to that order.
  std::string wstrOrderID;
  std::string wstrReceipt;
  void Layout(Codec& io) { io(appID, wstrOrderID, wstrReceipt); }
};

struct Request_Shop_InApp_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_SHOP_INAPP_COMPLETE_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_SHOP_INAPP_COMPLETE_RESULT {
  void Layout(Codec&) {}
};

struct Receive_Shop_InApp_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string wstrProductID;
  std::string wstrOrderID;
  void Layout(Codec& io) override {
    // The reply may end right after its header, and then both texts stay empty. If anything
    // follows, both texts are expected.
    if (!io.AtEnd()) io(wstrProductID, wstrOrderID);
  }
};

// Identifies the purchase by its token and carries no order id. The reply returns only the token,
// so that is what a caller can match it by.
struct Request_Shop_InApp_Huawei_Sdk_Complete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrPurchaseToken;
  std::string wstrDevelopPayload;
  std::string wstrProductID;
  void Layout(Codec& io) override { io(wstrPurchaseToken, wstrDevelopPayload, wstrProductID); }
};

struct Receive_Shop_InApp_Huawei_Sdk_Complete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string wstrPurchaseToken;
  void Layout(Codec& io) override { io(wstrPurchaseToken); }
};

struct Request_Shop_InApp_NoConsume : RequestPacket {
  using RequestPacket::RequestPacket;
  std::int32_t appID = 0;
  // The whole result of the query as a single text, not split into purchases.
  std::string wstrQueryResult;
  void Layout(Codec& io) override { io(appID, wstrQueryResult); }
};

// Has the same two texts as the reply to a completion, but here they are required: a message
// without them can't be read.
struct Receive_Shop_InApp_NoConsumeFailedReceipt : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string wstrProductID;
  std::string wstrOrderID;
  void Layout(Codec& io) override { io(wstrProductID, wstrOrderID); }
};

struct IAP_ONESTORE_NOCONSUME_INFO {
  std::string wstrReceipt;
  std::string wstrProductID;
  void Layout(Codec& io) { io(wstrReceipt, wstrProductID); }
};

struct Request_Iap_OneStore_NoConsume : RequestPacket {
  using RequestPacket::RequestPacket;
  // Several purchases fit into one message, each with its own receipt and product id.
  std::vector<IAP_ONESTORE_NOCONSUME_INFO> listNoConsume;
  void Layout(Codec& io) override { io(listNoConsume); }
};
