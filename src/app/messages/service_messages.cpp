// Messages about current events, the products of the costume shop, and answers for the settings window.
#include "core/settings/edition.h"
#include "features/costume_shop/ui_costume_shop.h"
#include "protocol/account/account.h"
#include "protocol/content/events.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"
#include "world/messages/receivers.h"

namespace {

namespace CM = CommonMethod;
using enum WorldMap_SM_Protocol;

void AddServices(PacketHandlers& handlers) {
  handlers.On<Receive_Shop_Costume_Infos>({SM_SHOP_COSTUME_INFOS}, UI_CostumeShop::Handle);
  // Nothing is read from the answer: its arrival is enough to show the fixed text. That is why the
  // plain ReceivePacket will do as its type, as it does for the airdrop below.
  handlers.On<ReceivePacket>({SM_COUPON_USE}, [](const auto&) {
    CM::CreateEventOpenTitlePopup_OneBtn(
        {.title = Text("IDS_Option_Coupon"), .text = Text("IDS_Coupon_Message"), .hasCloseButton = false});
  });
  handlers.On<ReceivePacket>({SM_FT_AIRDROP_RECV},
                             [](const auto&) { ShowTooltipText("IDS_Ordeal_Term_Recieved"); });
  handlers.On<Receive_Supporter_Set>({SM_SUPPORTER_SET}, [](const auto& referrer) {
    // Outside this edition the answer is ignored, so neither the popup nor the registration notice
    // below appears.
    if (!IsKwEdition()) return;
    CM::CreateEventAddReferrerSuccess(referrer.strUserNickName);
    NotifyRegistered();
  });
}

// Active in towns and fields. The handlers are handed over by constructing this constant, although
// nothing reads it.
const PacketFamily services(PacketFamily::TownAndField, AddServices);

} // namespace
