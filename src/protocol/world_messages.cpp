#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/account_storage.h"
#include "protocol/castles.h"
#include "protocol/collections.h"
#include "protocol/equipment_upgrade.h"
#include "protocol/equipment_wearing.h"
#include "protocol/guild_info.h"
#include "protocol/guild_membership.h"
#include "protocol/guild_raid.h"
#include "protocol/guild_rankings.h"
#include "protocol/guild_strength.h"
#include "protocol/guild_war.h"
#include "protocol/hostile_guilds.h"
#include "protocol/inventory.h"
#include "protocol/item_making.h"
#include "protocol/session.h"
#include "protocol/sign_in.h"
#include "protocol/skill_books.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddAccountMessages(table);
    AddAccountStorageMessages(table);
    AddCastlesMessages(table);
    AddCollectionsMessages(table);
    AddEquipmentUpgradeMessages(table);
    AddEquipmentWearingMessages(table);
    AddGuildInfoMessages(table);
    AddGuildMembershipMessages(table);
    AddGuildRaidMessages(table);
    AddGuildRankingsMessages(table);
    AddGuildStrengthMessages(table);
    AddGuildWarMessages(table);
    AddHostileGuildsMessages(table);
    AddInventoryMessages(table);
    AddItemMakingMessages(table);
    AddSessionMessages(table);
    AddSignInMessages(table);
    AddSkillBooksMessages(table);
    return table;
  }();
  return messages;
}
