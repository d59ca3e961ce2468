/*
 * Turns chosen messages into log lines, each set tagged with the log group it belongs to. TraceOf
 * looks up the dynamic class of a packet in a table of functions; the one it finds casts the
 * packet back to its class and calls the Describe overload for it. The overloads build their texts
 * with Line, and those that also log byte positions keep a running Position, which has to be
 * advanced in the order in which the fields are counted. A message whose class isn't in the table
 * yields no lines.
 */
#include "protocol/wire/message_trace.h"

#include <fmt/format.h>

#include <iterator>
#include <typeindex>

#include "engine/base/unicode.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using Lines = std::vector<std::string>;

// Joins the pieces to a log line. Don't pass signatures, access tokens or purchase tokens.
template <class... Pieces>
std::string Line(const Pieces&... pieces) {
  // The fold appends the pieces from left to right, each with its own "{}". Braces inside a logged
  // text are therefore printed as they are and never read as a format.
  std::string line;
  (fmt::format_to(std::back_inserter(line), "{}", pieces), ...);
  return line;
}

// Counts the bytes of a message up to a field, because some lines include this position.
class Position {
 public:
  template <class... Fields>
  std::size_t After(Fields... fields) {
    // Measures the fields by encoding them with a writer of their own and adding the number of
    // bytes to the running total. The result is the position behind these fields, not the one
    // where they begin. The fields are taken by value, so the writer works on copies and a const
    // message can be passed.
    ByteWriter writer;
    writer(fields...);
    return position += writer.bytes.size();
  }
  // Steps over the count in front of a list, which is measured as a 16-bit number. Right behind
  // the header this moves the position from 8 to 10.
  std::size_t AfterCount() { return After(std::uint16_t{}); }

 private:
  // Starts behind the header, because positions are counted from the first byte of the whole
  // message.
  std::size_t position = PACKETHEADER::size;
};

// The length is the one that the header states, not one measured here. The start point is the same
// for each message, since the fields begin right behind the header.
std::string FirstLine(const ReceivePacket& message) {
  return Line(" protocol : ", NameOf(message.protocol), " length : ", message.header.m_size,
              " startPoint : ", PACKETHEADER::size);
}

Lines Describe(const Request_Shop_Buy& message) {
  // The shop type is converted to int so that the line shows it as a number.
  return {Line("_protocol : ", NameOf(message.protocol), ", m_nShopVersion_ : ", message.m_nShopVersion,
               ", m_nShopID_ : ", message.m_nShopID, ", m_nShopType_ : ",
               static_cast<int>(message.m_nShopType), ", m_nPayType_ : ", message.m_nPayType)};
}

Lines Describe(const Request_Shop_Buy_Billing& message) {
  return {Line("_protocol : ", NameOf(message.protocol), ", m_nShopID_ : ", message.m_nShopID,
               ", m_nShopType_ : ", static_cast<int>(message.m_nShopType))};
}

Lines Describe(const Request_Shop_Buy_Pre_Check& message) {
  return {Line("_protocol : ", NameOf(message.protocol), ", m_nShopVersion_ : ", message.m_nShopVersion,
               ", m_nShopID_ : ", message.m_nShopID,
               ", m_nShopType_ : ", static_cast<int>(message.m_nShopType))};
}

Lines Describe(const Request_Shop_Mission_Complete& message) {
  return {Line("_protocol : ", NameOf(message.protocol), ", m_nPackageIdx_ : ", message.m_nPackageIdx,
               ", m_nMissionID_ : ", message.m_nMissionID)};
}

Lines Describe(const Receive_Inven_MegaPhone& message) {
  return {Line(" protocol : ", NameOf(message.protocol)), Line(" itemID : ", message.nItemID)};
}

Lines Describe(const RequestAdWatch& message) {
  return {Line(" protocol : ", NameOf(message.protocol), " rewardID : ", message.nAdvertisementRewardID)};
}

Lines Describe(const RequestAdReward& message) {
  return {Line(" protocol : ", NameOf(message.protocol), " rewardID : ", message.nAdvertisementRewardID)};
}

Lines Describe(const ReceiveAdRewardList& message) {
  // Only the count gets a position here, so a temporary Position is enough. The rows below are
  // logged without one.
  Lines lines = {FirstLine(message),
                 Line(" [listAdvertisementInfo] equipsCount : ", message.listAdvertisementInfo.size(),
                      " startPoint : ", Position().AfterCount())};
  for (std::size_t index = 0; const auto& [advert, time] : message.listAdvertisementInfo)
    lines.push_back(Line(" index : ", index++, " nAdvertisementID : ", advert, " nGetTime : ", time));
  return lines;
}

Lines Describe(const ReceiveAdReward& message) {
  Position position;
  // Both lines advance the same position. The elements of a braced list are evaluated from left to
  // right, so the second line includes the bytes of the first field. Within one call of Line the
  // order of the arguments isn't fixed, which is why a line should advance the position only once.
  return {
      FirstLine(message),
      Line(" nAdvertisementRewardID : ", message.nAdvertisementRewardID,
           " startPoint : ", position.After(message.nAdvertisementRewardID)),
      Line(" nRewardTime : ", message.nRewardTime, " startPoint : ", position.After(message.nRewardTime))};
}

Lines Describe(const RequestNftTokensOfOwnerInfo& message) {
  return {Line(" protocol : ", NameOf(message.protocol), " wstrUser : ", message.wstrUser)};
}

Lines Describe(const RequestNftMintInfo& message) {
  return {Line(" protocol : ", NameOf(message.protocol),
               " wstrContractAddress : ", message.wstrContractAddress, " wstrUser : ", message.wstrUser,
               " wstrNonce : ", message.wstrNonce, " nItemDBIdx : ", message.nItemDBIdx)};
}

Lines Describe(const RequestNftInfo& message) {
  return {Line(" protocol : ", NameOf(message.protocol),
               " wstrContractAddress : ", message.wstrContractAddress, " wstrUser : ", message.wstrUser,
               " wstrNonce : ", message.wstrNonce, " wstrNFTTokenID : ", message.wstrNFTTokenID,
               " nItemDBIdx : ", message.nItemDBIdx)};
}

Lines Describe(const RequestInvenEquipEnchantNFT& message) {
  const auto& [item, resources] = message.invenEquipEnchantInfo;
  // Entries of 0 are left out of the count: resources of 7, 9, 0, 0 are logged as 2.
  return {Line(" protocol : ", NameOf(message.protocol), " itemID : ", item,
               " resourceItemIDs Count : ", resources.size() - std::ranges::count(resources, 0u),
               " wstrContractAddress : ", message.wstrContractAddress, " wstrUser : ", message.wstrUser,
               " wstrNonce : ", message.wstrNonce, " wstrNFTTokenID : ", message.wstrNFTTokenID)};
}

Lines Describe(const Request_Contracts_Address_Info& message) {
  return {Line(" protocol : ", NameOf(message.protocol), " contractType : ", message.contractType)};
}

Lines Describe(const ReceiveInvenEquipNftUnlockInfo& message) {
  const auto& items = message.mapEquipInvenItemsNFTUnlock;
  const auto& tokens = message.mapTokens;
  // One position runs through both lists: first count, items, second count, tokens. Leaving out or
  // swapping a step would shift each later start point. With both lists empty the lines show 10
  // for the items and 12 for the tokens.
  Position position;
  Lines lines = {FirstLine(message), Line(" [mapEquipInvenItemsNFTUnlock] equipsCount : ", items.size(),
                                          " startPoint : ", position.AfterCount())};
  // The whole item is measured, although only its unique ID is logged; otherwise the positions
  // behind it would be too small.
  for (std::size_t index = 0; const auto& item : items)
    lines.push_back(
        Line(" index : ", index++, " uniqueID : ", item.uniqueID, " startPoint : ", position.After(item)));
  lines.push_back(Line(" [mapTokens] tokenCount : ", tokens.size(), " startPoint : ", position.AfterCount()));
  // The key and the token are measured together, so the start point of a row lies behind both.
  for (std::size_t index = 0; const auto& [item, token] : tokens)
    lines.push_back(Line(" index : ", index++, " itemID : ", item, " token : ", token,
                         " startPoint : ", position.After(item, token)));
  return lines;
}

Lines Describe(const ReceiveNftTokensInfo& message) {
  // This reply is logged without length and positions, so it needs neither FirstLine nor a
  // Position.
  Lines lines = {Line(" protocol : ", NameOf(message.protocol)),
                 Line(" [mapTokens] tokenCount : ", message.mapTokens.size())};
  for (std::size_t index = 0; const auto& [item, token] : message.mapTokens)
    lines.push_back(Line(" index : ", index++, " itemID : ", item, " token : ", token));
  return lines;
}

Lines Describe(const ReceiveNftMintAndBurnInfo& message) {
  return {Line(" protocol : ", NameOf(message.protocol)),
          Line(" itemID : ", message.nItemDBIdx, " token : ", message.wstrNFTTokenID)};
}

Lines Describe(const ReceiveNftLockAndUnlockInfo& message) {
  return {Line(" protocol : ", NameOf(message.protocol)), Line(" itemID : ", message.nItemDBIdx)};
}

// Logs only the counts of the texts.
Lines Describe(const Request_Shop_InApp_Huawei_Sdk_Complete& message) {
  Position position;
  // Logs the length in UTF-16 units plus one, then the position behind the text; a text of 24
  // plain letters gives 25. The text itself stays out of the line, which matters for the purchase
  // token. The position is captured by reference, so the three calls below add up in their order.
  const auto tell = [&position](std::string_view name, const std::string& text) {
    return Line(name, " : ", Utf16Length(text) + 1, ", ", position.After(text));
  };
  return {tell("wstrPurchaseToken", message.wstrPurchaseToken),
          tell("wstrDevelopPayload", message.wstrDevelopPayload),
          tell("wstrProductID", message.wstrProductID)};
}

Lines Describe(const Receive_Shop_InApp_Huawei_Sdk_Complete& message) {
  // Here too only the length of the purchase token is logged, never its content.
  return {Line("Receive_Shop_InApp_Huawei_Sdk_Complete : ", Utf16Length(message.wstrPurchaseToken) + 1)};
}

using Describers = std::map<std::type_index, std::function<MessageTrace(const Packet&)>>;

// Makes the table entry for one class. The cast is valid because TraceOf calls the function only
// for a packet whose dynamic class equals the key. The group is kept as a view, so it must outlive
// the table, as string literals do. Put a new Describe overload above this template, or the call
// in it won't find that overload.
template <class Message>
Describers::value_type Traced(std::string_view group) {
  return {typeid(Message), [group](const Packet& message) {
            return MessageTrace{group, Describe(static_cast<const Message&>(message))};
          }};
}

} // namespace

// The table is built on the first call and then reused. To trace another message, write a Describe
// overload for it and add a line here with its group.
MessageTrace TraceOf(const Packet& message) {
  static const Describers describers = {
      Traced<Request_Shop_Buy>("Default"),
      Traced<Request_Shop_Buy_Billing>("Default"),
      Traced<Request_Shop_Buy_Pre_Check>("Default"),
      Traced<Request_Shop_Mission_Complete>("Default"),
      Traced<Receive_Inven_MegaPhone>("KestrixSdk"),
      Traced<RequestAdWatch>("KestrixSdk"),
      Traced<RequestAdReward>("KestrixSdk"),
      Traced<ReceiveAdRewardList>("AdPopcornSdk"),
      Traced<ReceiveAdReward>("AdPopcornSdk"),
      Traced<RequestNftTokensOfOwnerInfo>("KestrixSdk"),
      Traced<RequestNftMintInfo>("KestrixSdk"),
      Traced<RequestNftInfo>("KestrixSdk"),
      Traced<RequestInvenEquipEnchantNFT>("KestrixSdk"),
      Traced<Request_Contracts_Address_Info>("KestrixSdk"),
      Traced<ReceiveInvenEquipNftUnlockInfo>("KestrixSdk"),
      Traced<ReceiveNftTokensInfo>("KestrixSdk"),
      Traced<ReceiveNftMintAndBurnInfo>("KestrixSdk"),
      Traced<ReceiveNftLockAndUnlockInfo>("KestrixSdk"),
      Traced<Request_Shop_InApp_Huawei_Sdk_Complete>("HuaweiSdk"),
      Traced<Receive_Shop_InApp_Huawei_Sdk_Complete>("HuaweiSdk"),
  };
  // Since Packet has virtual functions, typeid gives the class of the actual object, not Packet.
  // The match is exact: a class derived from a listed one isn't found and needs an entry of its
  // own. Without an entry the caller gets an empty group and no lines.
  const auto teller = describers.find(typeid(message));
  return teller == describers.end() ? MessageTrace{} : teller->second(message);
}
