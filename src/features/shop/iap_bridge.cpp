#include "features/shop/iap_bridge.h"

#include "core/helpers/lasting_instance.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/tell_player.h"

COMPONENT(IapBridge);

void IapBridge::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) Remove();
}

void IapBridge::BuyProductId(const std::string& orderId, const std::string& productId) {
  Request_Shop_InApp_Complete request(WorldMap_CM_Protocol::CM_SHOP_INAPP_COMPLETE);
  request.info = {.wstrOrderID = orderId, .wstrReceipt = productId};
  SendRequest(request);
  PacketProcessResult::RegisterCallBack("SM_SHOP_INAPP_COMPLETE", std::nullopt, [](const auto&) {
    TellPlayer("IDS_Trade_Right_Away_Success_Message");
  });
}
