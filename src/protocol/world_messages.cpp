#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/app_store_purchases.h"
#include "protocol/channels.h"
#include "protocol/equipment_wearing.h"
#include "protocol/friends.h"
#include "protocol/party.h"
#include "protocol/rankings.h"
#include "protocol/rivals.h"
#include "protocol/session.h"
#include "protocol/shop_catalogue.h"
#include "protocol/sign_in.h"
#include "protocol/token_shop.h"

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
    return table;
  }();
  return messages;
}
