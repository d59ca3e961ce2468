// Debug commands that send the announcements of the chat server.
#include "practice/chat_service.h"
#include "practice/world/debug_commands.h"
#include "practice/world_service.h"
#include "protocol/social/chat_notices.h"

namespace practice {

namespace {

// Sample ids that several of the announcements below share.
constexpr std::uint32_t sword = 11015001, gem = 41001001, scroll = 53001001, wolf = 20010003;

// Builds a message, lets `fill` set its fields and sends it to the player who gave the command,
// and to nobody else. Callers name `Message` explicitly, which is what allows a lambda to convert
// to the `std::function` parameter.
template <class Message>
void SendChatMessage(WorldService& world, WorldClient& client, Chat_SM_Protocol id,
                     const std::function<void(Message&)>& fill = {}) {
  Message message(id);
  // Calling an empty `std::function` throws, so messages without a `fill` skip this step and go
  // out with their defaults.
  if (fill) fill(message);
  world.chat.SendTo(*client.player, message);
}

// Id and kind are template arguments, so that each combination is a function of its own with the
// parameters that a command expects.
template <std::uint32_t id, std::uint8_t kind>
void SendSystemMessages(WorldService& world, WorldClient& client) {
  world.chat.SendSystemMessage(*client.player, id, kind);
}

// Only shows the notice, with 5 seconds left. The player's account and connection are not touched
// here.
void Ban(WorldService& world, WorldClient& client) {
  using enum Chat_SM_Protocol;
  SendChatMessage<Receive_ChatSystemPunishmentInfo>(world, client, SM_CHAT_SYSTEM_PUNISHMENT_INFO,
                                                    [](auto& ban) { ban.rest_second = 5; });
}

// Sends one sample of each item announcement in a row. No item is created or changed. The message
// types spell their fields differently, such as `user_nickname`, `nickName` and `wstrNickname`, so
// a block can't simply be copied for another type.
void AnnounceItems(WorldService& world, WorldClient& client) {
  using enum Chat_SM_Protocol;
  SendChatMessage<Receive_ChatSystemGetItem>(world, client, SM_CHAT_SYSTEM_GET_ITEM, [](auto& find) {
    find.user_nickname = "Rowan";
    find.itemId = sword;
    find.monsterID = wolf;
  });
  // Unlike the message before, this one carries an amount and no monster.
  SendChatMessage<Receive_System_Get_Item_Consume>(world, client, SM_CHAT_SYSTEM_GET_ITEM_CONSUME,
                                                   [](auto& find) {
                                                     find.nickname = "Rowan";
                                                     find.itemID = scroll;
                                                     find.itemValue = 5;
                                                   });
  // Names a roulette by its id instead of an item.
  SendChatMessage<Receive_System_Get_Roulette_Reward>(world, client, SM_CHAT_SYSTEM_GET_ROULETTE_REWARD,
                                                      [](auto& win) {
                                                        win.nickname = "Rowan";
                                                        win.rouletteID = 11;
                                                      });
  // This and the next message use the same sword, so the client's texts for the two kinds of
  // change can be compared directly.
  SendChatMessage<Receive_System_Enchant_Item>(world, client, SM_CHAT_SYSTEM_ENCHANT_ITEM, [](auto& change) {
    change.nickName = "Rowan";
    change.itemID = sword;
    change.enchantLevel = 7;
    change.enchantResultType = 20;
  });
  SendChatMessage<Receive_System_Transcend_Item>(world, client, SM_CHAT_SYSTEM_TRANSCEND_ITEM,
                                                 [](auto& change) {
                                                   change.nickName = "Rowan";
                                                   change.itemID = sword;
                                                   change.transcendType = 1;
                                                 });
  // The jewel has its own id and grade fields, hence the gem instead of the sword.
  SendChatMessage<Receive_System_Jewel_Upgrade>(world, client, SM_CHAT_SYSTEM_JEWEL_UPGRADE,
                                                [](auto& change) {
                                                  change.wstrNickname = "Rowan";
                                                  change.jewelItemID = gem;
                                                  change.jewelGrade = 4;
                                                });
  // Grade and level are separate announcements: this one reports grade 5, the next one level 9.
  SendChatMessage<Receive_System_Item_Upgrade>(world, client, SM_CHAT_SYSTEM_ITEM_UPGRADE, [](auto& change) {
    change.wstrNickname = "Rowan";
    change.itemID = sword;
    change.itemGrade = 5;
  });
  SendChatMessage<Receive_System_Item_LevelUp>(world, client, SM_CHAT_SYSTEM_ITEM_LEVELUP, [](auto& change) {
    change.wstrNickname = "Rowan";
    change.itemID = sword;
    change.itemLevel = 9;
  });
}

// Sends the guild notices one after another, without regard to the player's real guild. They
// contradict one another on purpose of coverage: the same guild accepts the player and then expels
// him.
void AnnounceGuild(WorldService& world, WorldClient& client) {
  using enum Chat_SM_Protocol;
  // The same message type that `Announce` sends when a real guild member signs in.
  SendChatMessage<Receive_ChatSystemGuildMemberConnect>(world, client, SM_CHAT_GUILD_MEMBER_CONNECT,
                                                        [](auto& online) { online.nick = "Rowan"; });
  SendChatMessage<Receive_ChatSystem_Guild_Approval_OK>(world, client, SM_CHAT_SYSTEM_GUILD_APPROVAL_OK,
                                                        [](auto& guild) { guild.m_wstrGuildName = "Owls"; });
  // Uses another guild name than the approval above, so that the two results can be told apart on
  // the screen.
  SendChatMessage<Receive_ChatSystem_Guild_Approval_Refuse>(
      world, client, SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE,
      [](auto& guild) { guild.m_wstrGuildName = "Foxes"; });
  SendChatMessage<Receive_ChatSystem_Guild_Member_Exile>(world, client, SM_CHAT_SYSTEM_GUILD_MEMBER_EXILE,
                                                         [](auto& guild) { guild.m_wstrGuildName = "Owls"; });
  // Carries 1006 as a field of its own message type, whereas the command "chat-auction" sends the
  // same number as a system message.
  SendChatMessage<Receive_Castle_Auction_Rank_Change>(world, client,
                                                      SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE,
                                                      [](auto& change) { change.messageID = 1006; });
}

// Plays through the notices of a guild war with two sample guilds and two sample fighters. No war
// is started, and no score is stored.
void AnnounceWar(WorldService& world, WorldClient& client) {
  using enum Chat_SM_Protocol;
  SendChatMessage<Receive_ChatSystemGuildWarInfo>(world, client, SM_CHAT_SYSTEM_GUILD_WAR_INFO,
                                                  [](auto& war) { war.guild_war_state = 4; });
  // The start and the result below name the same attacker and defender, so they read as one fight.
  SendChatMessage<Receive_ChatSystemGuildWarUserBattleStart>(
      world, client, SM_CHAT_SYSTEM_GUILD_WAR_USER_BATTLE_START, [](auto& fight) {
        fight.attacker = "Rowan";
        fight.defender = "Aru";
      });
  // A won attack with 3 stars. These stars are independent of the totals in the report that
  // follows.
  SendChatMessage<Receive_ChatSystemGuildWarUserWinLose>(
      world, client, SM_CHAT_SYSTEM_GUILD_WAR_USER_WIN_LOSE, [](auto& fight) {
        fight.isSuccess = true;
        fight.attacker_nick = "Rowan";
        fight.defender_nick = "Aru";
        fight.stars = 3;
      });
  // The suffixes 1 and 2 pair each guild with its own total, here 12 against 9.
  SendChatMessage<Receive_ChatSystemGuildWarRegularReport>(
      world, client, SM_CHAT_SYSTEM_GUILD_WAR_REGULAR_REPORT, [](auto& report) {
        report.guild_name_1 = "Owls";
        report.total_star_1 = 12;
        report.guild_name_2 = "Foxes";
        report.total_star_2 = 9;
      });
  // Has no fields to set here, so `fill` is left out.
  SendChatMessage<Receive_ChatSystem_Guild_War_NoMatching>(world, client,
                                                           SM_CHAT_SYSTEM_GUILD_WAR_NOMATCHING);
  SendChatMessage<ReceiveChatSystemGuildHostileSet>(world, client, SM_CHAT_SYSTEM_GUILD_HOSTILE_SET,
                                                    [](auto& war) {
                                                      war.guildName = "Owls";
                                                      war.hostileGuildName = "Foxes";
                                                    });
  // Names a killer and a victim and, unlike the fight messages above, has no result or stars.
  SendChatMessage<ReceiveChatSystemPKKill>(world, client, SM_CHAT_SYSTEM_PK_KILL, [](auto& kill) {
    kill.killerName = "Rowan";
    kill.killedName = "Aru";
  });
}

// Sends the notices that belong to neither items nor guilds: a friend's arrival, a word from the
// administrators and a full mailbox.
void AnnounceNotices(WorldService& world, WorldClient& client) {
  using enum Chat_SM_Protocol;
  SendChatMessage<Receive_ChatSystemFriendConnect>(world, client, SM_CHAT_FRIEND_CONNECT,
                                                   [](auto& online) { online.nick = "Rowan"; });
  // The lambda needs the world for the translation. Capturing it by reference is enough, because
  // `SendChatMessage` calls the lambda before it returns.
  SendChatMessage<Receive_Chat_System_Admin_Notice>(
      world, client, SM_CHAT_SYSTEM_ADMIN_NOTICE, [&world](auto& notice) {
        notice.noticeMsg = world.realm.InItsTongue("Maintenance begins in ten minutes.");
      });
  SendChatMessage<Receive_POST_DEST_SIZE_FULL>(world, client, SM_CHAT_SYSTEM_POST_DEST_SIZE_FULL);
}

// The first argument is the message id and the second its kind. The two boss commands differ in
// both, with 1001 and kind 1 against 1002 and kind 2.
const DebugCommand auction("chat-auction", SendSystemMessages<1006, 0>);
const DebugCommand raid("chat-raid", SendSystemMessages<1102, 0>);
const DebugCommand bossInMinutes("chat-boss", SendSystemMessages<1001, 1>);
const DebugCommand boss("chat-boss-soon", SendSystemMessages<1002, 2>);
// These commands pass a function directly because they build whole messages instead of sending a
// bare id.
const DebugCommand ban("chat-ban", Ban);
const DebugCommand items("chat-items", AnnounceItems);
const DebugCommand guild("chat-guild", AnnounceGuild);
const DebugCommand war("chat-war", AnnounceWar);
const DebugCommand notices("chat-notices", AnnounceNotices);

} // namespace

} // namespace practice
