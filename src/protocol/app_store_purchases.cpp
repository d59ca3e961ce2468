/*
 * Registers the messages for purchases through app stores. Unlike the sign-in messages, requests
 * and answers are added one by one, so the table gets no pairing from here and the order of the
 * calls does not show which answer belongs to which request.
 */
#include "protocol/app_store_purchases.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAppStorePurchaseMessages(MessageTable& table) {
  table.Add<Request_Shop_InApp_Reserve>({CM_SHOP_INAPP_RESERVE});
  table.Add<Receive_Shop_InApp_Reserve>({SM_SHOP_INAPP_RESERVE});
  table.Add<Request_Shop_InApp_Complete>({CM_SHOP_INAPP_COMPLETE});
  table.Add<Receive_Shop_InApp_Complete>({SM_SHOP_INAPP_COMPLETE});
  table.Add<Request_Shop_InApp_Huawei_Sdk_Complete>({CM_SHOP_INAPP_HUAWEISDK_COMPLETE});
  table.Add<Receive_Shop_InApp_Huawei_Sdk_Complete>({SM_SHOP_INAPP_HUAWEISDK_COMPLETE});
  table.Add<Request_Shop_InApp_NoConsume>({CM_SHOP_INAPP_NOCONSUME});
  table.Add<Receive_Shop_InApp_NoConsumeFailedReceipt>({SM_SHOP_INAPP_NOCONSUME_FAILEDRECEIPT});
  // This request has an id of its own, apart from CM_SHOP_INAPP_NOCONSUME above.
  table.Add<Request_Iap_OneStore_NoConsume>({CM_IAP_ONESTORE_NOCONSUME});
}
