// What was paid for through a store has been handed out.
#include "core/common_method.h"
#include "core/events/event_manager.h"
#include "net/packet_handlers.h"
#include "net/packet_process_result.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"

namespace {

constexpr int rewardReceived = 16; // of the store's events

void CompletePurchase(const std::shared_ptr<Receive_Shop_InApp_Complete>& reply) {
  PacketProcessResult::RecvResult(reply);
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalText("IDS_Shop_Success_Msg", ""));
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_STORE, rewardReceived);
}

const PacketFamily purchases(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Shop_InApp_Complete>({WorldMap_SM_Protocol::SM_SHOP_INAPP_COMPLETE}, CompletePurchase);
});

} // namespace
