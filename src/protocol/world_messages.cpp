/*
 * Collects the message classes of all the families listed here in one table, which is filled on
 * first use and shared by every caller. Each Add function extends the table it is given, so a
 * family takes part only if it is called here. Afterwards the table serves lookups: an id leads to
 * a factory, and the factory returns a new message that already carries this id in its protocol
 * field and its header.
 */
#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/account_storage.h"
#include "protocol/adverts_and_coupons.h"
#include "protocol/app_store_purchases.h"
#include "protocol/arena.h"
#include "protocol/auction.h"
#include "protocol/buffs.h"
#include "protocol/castles.h"
#include "protocol/channels.h"
#include "protocol/collections.h"
#include "protocol/combat.h"
#include "protocol/equipment_upgrade.h"
#include "protocol/equipment_wearing.h"
#include "protocol/events.h"
#include "protocol/field_dungeons.h"
#include "protocol/field_objects.h"
#include "protocol/free_battle.h"
#include "protocol/friends.h"
#include "protocol/gacha_box.h"
#include "protocol/guild_info.h"
#include "protocol/guild_membership.h"
#include "protocol/guild_raid.h"
#include "protocol/guild_rankings.h"
#include "protocol/guild_strength.h"
#include "protocol/guild_war.h"
#include "protocol/hero.h"
#include "protocol/hero_load.h"
#include "protocol/hero_look.h"
#include "protocol/hostile_guilds.h"
#include "protocol/inventory.h"
#include "protocol/item_making.h"
#include "protocol/mail.h"
#include "protocol/moves.h"
#include "protocol/party.h"
#include "protocol/player_kills.h"
#include "protocol/quests.h"
#include "protocol/rankings.h"
#include "protocol/rivals.h"
#include "protocol/roulettes.h"
#include "protocol/sealed_memories.h"
#include "protocol/session.h"
#include "protocol/shop_catalogue.h"
#include "protocol/shop_purchases.h"
#include "protocol/sign_in.h"
#include "protocol/single_play.h"
#include "protocol/skill_books.h"
#include "protocol/skills.h"
#include "protocol/story.h"
#include "protocol/token_shop.h"
#include "protocol/token_wallet.h"
#include "protocol/travel.h"
#include "protocol/trial_tower.h"
#include "protocol/weekly_trials.h"

const MessageTable& WorldMessages() {
  // The lambda lets the table be filled while it is still a modifiable local and be const from
  // then on. It runs during the first call only, so that call bears the cost of all the
  // registrations.
  static const MessageTable messages = [] {
    MessageTable table;
    // Registration never replaces a class: the maps keep the first entry for an id and report the
    // second. The same holds for the answer to a request, where a second pair is dropped without a
    // log entry. Take care when moving a call if its family shares ids with another.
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
  // Returns the shared table itself. Its factories make a new object for each message, so callers
  // don't share messages even though they share the table.
  return messages;
}
