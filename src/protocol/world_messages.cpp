#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/account_storage.h"
#include "protocol/adverts_and_coupons.h"
#include "protocol/app_store_purchases.h"
#include "protocol/auction.h"
#include "protocol/castles.h"
#include "protocol/channels.h"
#include "protocol/collections.h"
#include "protocol/equipment_upgrade.h"
#include "protocol/equipment_wearing.h"
#include "protocol/friends.h"
#include "protocol/gacha_box.h"
#include "protocol/guild_info.h"
#include "protocol/guild_membership.h"
#include "protocol/guild_raid.h"
#include "protocol/guild_rankings.h"
#include "protocol/guild_strength.h"
#include "protocol/guild_war.h"
#include "protocol/hostile_guilds.h"
#include "protocol/inventory.h"
#include "protocol/item_making.h"
#include "protocol/mail.h"
#include "protocol/party.h"
#include "protocol/rankings.h"
#include "protocol/rivals.h"
#include "protocol/session.h"
#include "protocol/shop_catalogue.h"
#include "protocol/shop_purchases.h"
#include "protocol/sign_in.h"
#include "protocol/skill_books.h"
#include "protocol/token_shop.h"
#include "protocol/token_wallet.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddAccountMessages(table);
    AddAccountStorageMessages(table);
    AddAdvertAndCouponMessages(table);
    AddAppStorePurchaseMessages(table);
    AddAuctionMessages(table);
    AddCastleMessages(table);
    AddChannelMessages(table);
    AddCollectionMessages(table);
    AddEquipmentUpgradeMessages(table);
    AddEquipmentWearingMessages(table);
    AddFriendMessages(table);
    AddGachaBoxMessages(table);
    AddGuildInfoMessages(table);
    AddGuildMembershipMessages(table);
    AddGuildRaidMessages(table);
    AddGuildRankingMessages(table);
    AddGuildStrengthMessages(table);
    AddGuildWarMessages(table);
    AddHostileGuildMessages(table);
    AddInventoryMessages(table);
    AddItemMakingMessages(table);
    AddMailMessages(table);
    AddPartyMessages(table);
    AddRankingMessages(table);
    AddRivalMessages(table);
    AddSessionMessages(table);
    AddShopCatalogueMessages(table);
    AddShopPurchaseMessages(table);
    AddSignInMessages(table);
    AddSkillBookMessages(table);
    AddTokenShopMessages(table);
    AddTokenWalletMessages(table);
    return table;
  }();
  return messages;
}
