/*
 * Builds the table from which messages of the game server and its client are created by id. The
 * Add functions each receive the same table and register the classes of their family: factories
 * for requests and replies, the reply that answers a request, and the requests that count as
 * costly. The first call of WorldMessages runs them all; later calls return the finished table,
 * which is const, so callers can create messages from it but not register more.
 */
#include "protocol/wire/world_messages.h"

#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/account/channels.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/content/arena.h"
#include "protocol/content/events.h"
#include "protocol/content/free_battle.h"
#include "protocol/content/quests.h"
#include "protocol/content/rivals.h"
#include "protocol/content/roulettes.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/single_play.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/field/player_kills.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/collections.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/items/item_making.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/auction.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/shop/token_shop.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/social/friends.h"
#include "protocol/social/mail.h"
#include "protocol/social/party.h"
#include "protocol/social/rankings.h"

const MessageTable& WorldMessages() {
  // A local static is initialised once, even if several threads make the first call together; the
  // others wait until the table is complete.
  static const MessageTable messages = [] {
    MessageTable table;
    // The order decides who keeps an id that two families register. If both add request 500, the
    // earlier call keeps it, and the later one only causes a log entry through ReportSecondClass.
    // A request 500 and a reply 500 don't collide, because they are stored in separate maps. A new
    // family needs its header above and its call in this list, or MakeRequest and MakeReply return
    // null for its ids.
    AddAccountMessages(table);
    AddAccountStorageMessages(table);
    AddAdvertAndCouponMessages(table);
    AddAppStorePurchaseMessages(table);
    AddArenaMessages(table);
    AddAuctionMessages(table);
    AddBuffMessages(table);
    AddCastleMessages(table);
    AddChannelMessages(table);
    AddCollectionMessages(table);
    AddCombatMessages(table);
    AddEquipmentUpgradeMessages(table);
    AddEquipmentWearingMessages(table);
    AddEventMessages(table);
    AddFieldDungeonMessages(table);
    AddFieldObjectMessages(table);
    AddFreeBattleMessages(table);
    AddFriendMessages(table);
    AddGachaBoxMessages(table);
    AddGuildInfoMessages(table);
    AddGuildMembershipMessages(table);
    AddGuildRaidMessages(table);
    AddGuildRankingMessages(table);
    AddGuildStrengthMessages(table);
    AddGuildWarMessages(table);
    AddHeroLoadMessages(table);
    AddHeroLookMessages(table);
    AddHeroMessages(table);
    AddHostileGuildMessages(table);
    AddInventoryMessages(table);
    AddItemMakingMessages(table);
    AddMailMessages(table);
    AddMoveMessages(table);
    AddPartyMessages(table);
    AddPlayerKillMessages(table);
    AddQuestMessages(table);
    AddRankingMessages(table);
    AddRivalMessages(table);
    AddRouletteMessages(table);
    AddSealedMemoryMessages(table);
    AddSessionMessages(table);
    AddShopCatalogueMessages(table);
    AddShopPurchaseMessages(table);
    AddSignInMessages(table);
    AddSinglePlayMessages(table);
    AddSkillBookMessages(table);
    AddSkillMessages(table);
    AddStoryMessages(table);
    AddTokenShopMessages(table);
    AddTokenWalletMessages(table);
    AddTravelMessages(table);
    AddTrialTowerMessages(table);
    AddWeeklyTrialMessages(table);
    return table;
  }();
  // The reference stays valid until the program shuts down, so callers can keep it instead of
  // copying the maps.
  return messages;
}
