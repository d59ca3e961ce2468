// The events that run, the costume shop's goods, and the answers to what the settings window asks for.
#include "core/settings/edition.h"
#include "features/costume_shop/ui_costume_shop.h"
#include "protocol/account/account.h"
#include "protocol/content/events.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"
#include "ui/popups/tell_player.h"
#include "world/messages/receivers.h"

namespace {

namespace CM = CommonMethod;
using enum WorldMap_SM_Protocol;

// Takes the content before the title, the reverse of the popup's own order. Both are text keys,
// and swapping them would still compile.
void Announce(std::string_view content, std::string_view title) {
  CM::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text(title), .text = Text(content), .hasCloseButton = false});
}

void AddShared(PacketHandlers& handlers) {
  handlers.On<Receive_Shop_Costume_Infos>({SM_SHOP_COSTUME_INFOS}, UI_CostumeShop::Hear);
  // Nothing in this message is read, nor in the next one: their arrival alone triggers the notice.
  handlers.On<ReceivePacket>({SM_COUPON_USE},
                             [](const auto&) { Announce("IDS_Coupon_Message", "IDS_Option_Coupon"); });
  handlers.On<ReceivePacket>({SM_FT_AIRDROP_RECV},
                             [](const auto&) { TellPlayer("IDS_Ordeal_Term_Recieved"); });
  handlers.On<Receive_Supporter_Set>({SM_SUPPORTER_SET}, [](const auto& referrer) {
    // Other editions ignore the message completely, so neither the referrer nor the popup appears
    // there.
    if (!IsKwEdition()) return;
    CM::CreateEventAddReferrerSuccess(referrer.strUserNickName);
    Announce("후견인테스트 123", "후견인 테스트 456");
  });
}

// Registers for towns and fields alike, so these handlers can't count on either scene's objects
// being there.
const PacketFamily shared(PacketFamily::TownAndField, AddShared);

} // namespace
