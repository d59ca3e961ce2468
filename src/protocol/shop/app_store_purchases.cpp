/*
 * Registers the purchase messages and lays out the two reservation records, which share one rule
 * for the product id. The other records have their layouts in the header.
 */
#include "protocol/shop/app_store_purchases.h"

#include "engine/base/unicode.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAppStorePurchaseMessages(MessageTable& table) {
  table.Add<Request_Shop_InApp_Reserve, Receive_Shop_InApp_Reserve>(
      {{CM_SHOP_INAPP_RESERVE, SM_SHOP_INAPP_RESERVE}});
  table.Add<Request_Shop_InApp_Complete, Receive_Shop_InApp_Complete>(
      {{CM_SHOP_INAPP_COMPLETE, SM_SHOP_INAPP_COMPLETE}});
  table.Add<Request_Shop_InApp_Huawei_Sdk_Complete, Receive_Shop_InApp_Huawei_Sdk_Complete>(
      {{CM_SHOP_INAPP_HUAWEISDK_COMPLETE, SM_SHOP_INAPP_HUAWEISDK_COMPLETE}});
  table.Add<Request_Shop_InApp_NoConsume>({CM_SHOP_INAPP_NOCONSUME});
  table.Add<Receive_Shop_InApp_NoConsumeFailedReceipt>({SM_SHOP_INAPP_NOCONSUME_FAILEDRECEIPT});
  table.Add<Request_Iap_OneStore_NoConsume>({CM_IAP_ONESTORE_NOCONSUME});
}

namespace {

// Other texts that are too long can't be sent, but a product id is cut to the length of its field.
void ProductID(Codec& io, std::string& id) {
  constexpr std::size_t units = 65;
  // The cut is made in UTF-16 because the field is measured in its units: 65 units fill 130 bytes.
  // An id of 80 units loses its last 15, also in the caller's record, while a shorter one stays as
  // it is.
  id = ToUtf8(ToUtf16(id).substr(0, units));
  io.FixedText(id, units * 2);
}

} // namespace

void CSPACKET_SHOP_INAPP_RESERVE_INFO::Layout(Codec& io) {
  io(nAppStoreCd);
  ProductID(io, wstrProductID);
}

void CSPACKET_SHOP_INAPP_RESERVE_INFO_VY3::Layout(Codec& io) {
  io(nAppStoreCd, nOStype);
  ProductID(io, wstrProductID);
}
