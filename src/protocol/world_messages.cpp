#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/adverts_and_coupons.h"
#include "protocol/app_store_purchases.h"
#include "protocol/arena.h"
#include "protocol/auction.h"
#include "protocol/buffs.h"
#include "protocol/channels.h"
#include "protocol/combat.h"
#include "protocol/equipment_wearing.h"
#include "protocol/events.h"
#include "protocol/field_dungeons.h"
#include "protocol/field_objects.h"
#include "protocol/free_battle.h"
#include "protocol/friends.h"
#include "protocol/gacha_box.h"
#include "protocol/hero.h"
#include "protocol/hero_load.h"
#include "protocol/hero_look.h"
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
#include "protocol/skills.h"
#include "protocol/story.h"
#include "protocol/token_shop.h"
#include "protocol/token_wallet.h"
#include "protocol/travel.h"
#include "protocol/trial_tower.h"
#include "protocol/weekly_trials.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddSignInMessages(table);
    AddSessionMessages(table);
    AddAccountMessages(table);
    AddEquipmentWearingMessages(table);
    AddArenaMessages(table);
    AddBuffMessages(table);
    AddCombatMessages(table);
    AddEventMessages(table);
    AddFieldDungeonMessages(table);
    AddFieldObjectMessages(table);
    AddFreeBattleMessages(table);
    AddHeroMessages(table);
    AddHeroLoadMessages(table);
    AddHeroLookMessages(table);
    AddMoveMessages(table);
    AddQuestMessages(table);
    AddRouletteMessages(table);
    AddSealedMemoryMessages(table);
    AddSinglePlayMessages(table);
    AddSkillMessages(table);
    AddStoryMessages(table);
    AddTravelMessages(table);
    AddTrialTowerMessages(table);
    AddWeeklyTrialMessages(table);
    AddShopCatalogueMessages(table);
    AddShopPurchaseMessages(table);
    AddAppStorePurchaseMessages(table);
    AddTokenShopMessages(table);
    AddTokenWalletMessages(table);
    AddGachaBoxMessages(table);
    AddAdvertAndCouponMessages(table);
    AddPartyMessages(table);
    AddFriendMessages(table);
    AddMailMessages(table);
    AddChannelMessages(table);
    AddRankingMessages(table);
    AddRivalMessages(table);
    AddAuctionMessages(table);
    AddPlayerKillMessages(table);
    return table;
  }();
  return messages;
}
