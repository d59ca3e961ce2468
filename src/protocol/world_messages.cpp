#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/adverts_and_coupons.h"
#include "protocol/app_store_purchases.h"
#include "protocol/auction.h"
#include "protocol/channels.h"
#include "protocol/equipment_wearing.h"
#include "protocol/friends.h"
#include "protocol/gacha_box.h"
#include "protocol/mail.h"
#include "protocol/party.h"
#include "protocol/rankings.h"
#include "protocol/rivals.h"
#include "protocol/session.h"
#include "protocol/shop_catalogue.h"
#include "protocol/shop_purchases.h"
#include "protocol/sign_in.h"
#include "protocol/token_shop.h"
#include "protocol/token_wallet.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddSignInMessages(table);
    AddSessionMessages(table);
    AddAccountMessages(table);
    AddEquipmentWearingMessages(table);
    AddShopCatalogueMessages(table);
    AddAppStorePurchaseMessages(table);
    AddTokenShopMessages(table);
    AddPartyMessages(table);
    AddFriendMessages(table);
    AddChannelMessages(table);
    AddRankingMessages(table);
    AddRivalMessages(table);
    AddShopPurchaseMessages(table);
    AddGachaBoxMessages(table);
    AddAdvertAndCouponMessages(table);
    AddTokenWalletMessages(table);
    AddMailMessages(table);
    AddAuctionMessages(table);
    return table;
  }();
  return messages;
}
