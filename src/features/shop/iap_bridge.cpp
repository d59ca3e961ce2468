/*
 * Passes the outcome of a channel payment on to the shop. A paid order is logged and reported to
 * the server through the one lasting bridge. An unpaid order is logged and taken off the list of
 * open orders.
 */
#include "features/shop/iap_bridge.h"

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "features/shop/store_data.h"
#include "net/send_request.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"

COMPONENT(IapBridge);

namespace {

const DefineHook paid(HandlePaid, [](const ChannelPayment& payment) {
  if (!IapBridge::instance) return;
  IapBridge::ResultBuyItemIdentifier(payment.extras);
  IapBridge::instance->BuyProductId(payment.orderId, payment.extras);
});

const DefineHook unpaid(HandleUnpaid, [](const ChannelPayment& payment, const std::string& result) {
  IapBridge::ResultBuyItem(result);
  // While the order stays in this list, Buy refuses the same goods until the payment times out.
  std::erase_if(StoreData::openOrders, [&](const auto& order) { return order.id == payment.orderId; });
});

} // namespace

void IapBridge::OnCreate() {
  // A later bridge that can't become the lasting instance removes its own object, so the hooks
  // keep using the first one.
  if (!BecomeLastingInstance(*this, instance)) Object().Destroy();
}

void IapBridge::BuyProductId(const std::string& orderId, const std::string& productId) {
  Request_Shop_InApp_Complete request(WorldMap_CM_Protocol::CM_SHOP_INAPP_COMPLETE);
  // The receipt field carries the product id, which the paid hook takes from the payment's extras.
  request.info = {.wstrOrderID = orderId, .wstrReceipt = productId};
  SendRequest(request);
}

void IapBridge::ResultBuyItem(const std::string& result) {
  LogMgr::Log(LogEnum::Default, "{}",
              result == "faileIAP"    ? "Fail"
              : result == "cancelIAP" ? "Cancle"
                                      : result);
}

void IapBridge::ResultBuyItemIdentifier(const std::string& productId) {
  LogMgr::Log(LogEnum::Default, "BuyItemIdentifier : {}", productId);
}

void IapBridge::ResultRestoreItem(const std::string& productId) {
  LogMgr::Log(LogEnum::Default, "ResultRestoreItem : {}", productId);
}
