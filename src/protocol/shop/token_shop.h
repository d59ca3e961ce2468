/*
 * Describes the fields of the token shop's messages and the order in which they travel. Each
 * message with fields of its own overrides Layout and hands them to a Codec, and the same list
 * serves for writing and for reading. The two price records are not packets; they travel as list
 * elements inside the price replies. Requests without fields consist of what the base class
 * provides.
 */
#pragma once
#include "protocol/wire/packet.h"

// Buying Ferl (the token edition's currency), red rubies, and goods for Ferl; the recent prices.
void AddTokenShopMessages(MessageTable& table);

struct CSPACKET_KESTRIX_FERL_MARKETPRICE {
  std::uint64_t candleTime = 0; // seconds since 1970
  double ferlUnitPrice = 0;
  // Lists of this record run this Layout once for each element, so a field added here changes
  // every element of the price reply.
  void Layout(Codec& io) { io(candleTime, ferlUnitPrice); }
};

struct CSPACKET_REDRUBY_MARKETPRICE {
  std::uint64_t candleTime = 0;
  double redrubyUnitPrice = 0;
  void Layout(Codec& io) { io(candleTime, redrubyUnitPrice); }
};

struct Request_Ferl_Market_Price_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Ferl_Market_Price_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  double todayFerlUnitPrice = 0;
  // The list comes after today's price, which is a field of its own and not an element of the
  // list.
  std::vector<CSPACKET_KESTRIX_FERL_MARKETPRICE> listFerlUnitPrice;
  void Layout(Codec& io) override { io(todayFerlUnitPrice, listFerlUnitPrice); }
};

struct Request_Redruby_Market_Price_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Redruby_Market_Price_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  double todayRedrubyUnitPrice = 0;
  // The elements are red ruby price records, although the name also mentions Ferl.
  std::vector<CSPACKET_REDRUBY_MARKETPRICE> listRedrubyFerlUnitPrice;
  void Layout(Codec& io) override { io(todayRedrubyUnitPrice, listRedrubyFerlUnitPrice); }
};

struct Request_Shop_Buy_Ferl : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t ferlPurchaseID = 0;
  std::string userSignature;
  std::string contractAddress;
  std::string userWalletAddress;
  std::string userNonce;
  void Layout(Codec& io) override {
    // The last four fields are all strings, so swapping two of them still compiles but puts each
    // text into the other's field at the receiver.
    io(ferlPurchaseID, userSignature, contractAddress, userWalletAddress, userNonce);
  }
};

struct Receive_Shop_Buy_Ferl : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t ferlPurchaseID = 0;
  void Layout(Codec& io) override { io(ferlPurchaseID); }
};

struct Request_Shop_Buy_ByFerl : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t ferlPurchaseID = 0;
  std::string userSignature;
  std::string contractAddress;
  std::string userWalletAddress;
  std::string userNonce;
  // The one field that Request_Shop_Buy_Ferl lacks; it goes last, after the five that both
  // requests share.
  std::string column;
  void Layout(Codec& io) override {
    io(ferlPurchaseID, userSignature, contractAddress, userWalletAddress, userNonce, column);
  }
};

struct Receive_Shop_Buy_ByFerl : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t ferlPurchaseID = 0;
  void Layout(Codec& io) override { io(ferlPurchaseID); }
};

struct Request_Shop_Buy_Ferl_Amount : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t buyFerlPurchaseID = 0;
  void Layout(Codec& io) override { io(buyFerlPurchaseID); }
};

struct Receive_Shop_Buy_Ferl_Amount : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t buyFerlPurchaseID = 0;
  // Text, unlike the unit prices, which are doubles. A double keeps about 15 to 17 significant
  // digits, so converting a longer amount to one would round it.
  std::string amount;
  void Layout(Codec& io) override { io(buyFerlPurchaseID, amount); }
};

// Inherits the fields and Layout, so a change to the Ferl request changes this one too. An object
// of this type also passes as a Request_Shop_Buy_Ferl_Amount, so code that tells the two apart
// must test for this type first.
struct Request_Shop_Buy_ByFerl_Amount : Request_Shop_Buy_Ferl_Amount {
  using Request_Shop_Buy_Ferl_Amount::Request_Shop_Buy_Ferl_Amount;
};

struct Receive_Shop_Buy_ByFerl_Amount : Receive_Shop_Buy_Ferl_Amount {
  using Receive_Shop_Buy_Ferl_Amount::Receive_Shop_Buy_Ferl_Amount;
};

struct Request_Shop_Buy_Redruby : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t buyRedrubyPurchaseID = 0;
  void Layout(Codec& io) override { io(buyRedrubyPurchaseID); }
};

struct Receive_Shop_Buy_Redruby : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t buyRedrubyPurchaseID = 0;
  void Layout(Codec& io) override { io(buyRedrubyPurchaseID); }
};
